/*
 * Checks which answer the dialog closes with for its buttons, for its terms link and for a close
 * request from the app. Contexts are opened through a shared helper that records the answers, so
 * an empty list means that the dialog is still open.
 */
import { AppService } from '@core/services/ui/app.service';
import { openDialog } from '@testing/open-dialog';
import { HMessageModalNativeComponent } from './h-message-modal-native.component';

const open = (context: object) => openDialog(HMessageModalNativeComponent, context);

// The button labels are the defaults where the context gives none. 'YES CANCEL' is therefore the
// OK answer and 'BACK' the cancel answer.
describe('native message dialog', () => {
  it.each([
    { context: { cancelLabelBtn: 'ok' }, tap: 'ok', answer: 'CANCEL' },
    { context: { type: 'ok&cancel' }, tap: 'YES CANCEL', answer: 'OK' },
    { context: { type: 'ok&cancel' }, tap: 'BACK', answer: 'CANCEL' },
    { context: {}, tap: 'Close', answer: 'CLOSE-BTN' },
    { context: { isAccerpNewTermsDriver: true }, tap: 'Terms of Use', answer: 'goTerms' },
  ])('"$tap" answers $answer', ({ context, tap, answer }) => {
    const { answers, tap: press } = open(context);
    press(tap);
    expect(answers).toEqual([answer]);
  });

  it.each([{ hideCloseBtn: true }, { isAccerpNewTermsDriver: true }])(
    'has no way out of its title strip: %o',
    (context) => {
      const { element, answers } = open({ title: 'Notice', ...context });
      // A click on the strip itself must not close the dialog either.
      element.querySelector('header')!.click();
      expect(answers).toEqual([]);
      expect(element.querySelector('header button')).toBeNull();
    },
  );

  it('accepts new terms only while the box is ticked', () => {
    const { element, fixture, answers, tap } = open({ isAccerpNewTermsDriver: true, cancelLabelBtn: 'Accept' });
    const tick = () => {
      element.querySelector('label')!.click();
      fixture.detectChanges();
    };
    tap('Accept');
    tick();
    // Two ticks leave the box empty again, so the second 'Accept' must be ignored like the first.
    // The third tick lets it through.
    tick();
    tap('Accept');
    expect(answers).toEqual([]);
    tick();
    tap('Accept');
    expect(answers).toEqual(['AcceptedTerms']);
  });

  it('goes when the app closes its dialogs', () => {
    const { get, answers } = open({});
    get(AppService).envCloseCurrentModal.emit();
    expect(answers).toEqual(['SYSTEM']);
  });
});
