/*
 * Tests the picker through the two AppService events that screens use: one opens it with a
 * configuration, the other carries its answer. The cases cover preselecting an option by value or
 * by position, the time wheel, cancelling, and a screen that lies covered by another.
 */
import { SelectedModalOptions } from '@core/models/dialogs';
import { AppService } from '@core/services/ui/app.service';
import { PageContext } from '@platform/page-stack';
import { openDialog } from '@testing/open-dialog';
import { HSelectedModalComponent } from './h-selected-modal.component';

/**
 * Each value equals the option's position, so 'Yes' has the value 0, which the second case below
 * depends on.
 */
const options = ['Yes', 'No', 'Other'].map((text, value) => ({ text, value }));
const list = (more: object): SelectedModalOptions => ({ type: 'ListPicker', listPicker: { options, ...more } });

describe('picker inside a screen', () => {
  function open(configuration: SelectedModalOptions, page = { inView: true }) {
    // The stub stands in for the page that holds the picker; inView is the only field the
    // component reads.
    const dialog = openDialog(HSelectedModalComponent, {}, { providers: [{ provide: PageContext, useValue: page }] });
    const app = dialog.get(AppService);
    const heard: unknown[] = [];
    app.envCloseSelectedModal.subscribe((answer) => heard.push(answer));
    // The component subscribes in its constructor, so it has to exist before this emit, and the
    // answer listener has to be in place before a button is tapped.
    app.envOpenSelectedModal.emit(configuration);
    dialog.fixture.detectChanges();
    return { ...dialog, heard };
  }

  // A selectedValue of 2 finds 'Other'. A selectedValue of 0 is falsy, so selectedIndex 1 decides
  // and 'No' is answered, although 'Yes' has the value 0.
  it.each([
    { picked: 'by value', configuration: list({ selectedValue: 2 }), option: options[2] },
    {
      picked: 'by position, since 0 is no value',
      configuration: list({ selectedIndex: 1, selectedValue: 0 }),
      option: options[1],
    },
  ])('DONE answers the option $picked', ({ configuration, option }) => {
    const { heard, tap, element } = open(configuration);
    tap('DONE');
    expect(heard).toEqual([{ selectedPicker: option }]);
    // No button is left, which shows that the picker has hidden itself.
    expect(element.querySelector('button')).toBeNull();
  });

  it('DONE answers the time that is shown', () => {
    const { heard, tap } = open({ type: 'TimePicker', timePicker: { hour: 14, minute: 30 } });
    tap('DONE');
    const { selectTime } = heard[0] as { selectTime: Date };
    expect([selectTime.getHours(), selectTime.getMinutes()]).toEqual([14, 30]);
  });

  it('CANCEL answers nothing', () => {
    const { heard, tap } = open(list({}));
    tap('CANCEL');
    // Exactly one event comes, with undefined, so the opener learns that the picker closed without
    // a choice.
    expect(heard).toEqual([undefined]);
  });

  it('stays hidden on a screen that another one covers', () => {
    expect(open(list({}), { inView: false }).element.querySelector('button')).toBeNull();
  });
});
