import { ChangeDetectionStrategy, Component, ViewContainerRef } from '@angular/core';
import { Layers } from '@platform/layers';
import { PageContext } from '@platform/page-stack';
import { openDialog } from '@testing/open-dialog';
import { confirm, Question } from './confirm';

@Component({ template: '', changeDetection: ChangeDetectionStrategy.Eager })
class Caller {
  constructor(readonly vcRef: ViewContainerRef) {}
}

const QUESTION: Question = { type: 'ok&cancel', okLabelBtn: 'YES' };

function start(ofDialog?: Layers) {
  const page = new PageContext('cards', {}, {}, {}, () => true);
  const providers = [
    { provide: PageContext, useValue: page },
    { provide: Layers, useValue: ofDialog },
  ];
  const view = openDialog(Caller, {}, { providers });
  return { ...view, page, vcRef: view.fixture.componentInstance.vcRef };
}

describe('confirm', () => {
  it.each<[string, boolean, (view: ReturnType<typeof start>) => void]>([
    ['OK', true, ({ tap }) => tap('YES')],
    ['the cancel button', false, ({ tap }) => tap('BACK')],
    ['the back key', false, ({ page }) => page.layers.dismissTop()],
    ['the end of its page', false, ({ fixture }) => fixture.destroy()],
  ])('after %s answers %s and leaves no layer', async (_, expected, act) => {
    const view = start();
    const answer = confirm(view.vcRef, QUESTION);
    act(view);
    expect([await answer, view.page.layers.size]).toEqual([expected, 0]);
  });

  it('stays until its text is accepted', async () => {
    const { vcRef, tap, element } = start();
    const answer = confirm(vcRef, { ...QUESTION, isTextField: true, textFieldValue: 'a', accepts: (text) => !text });
    tap('YES');
    const field = element.querySelector('textarea')!;
    field.value = '';
    field.dispatchEvent(new Event('input'));
    tap('YES');
    expect([await answer, element.childElementCount]).toEqual(['', 0]);
  });

  it('when fixed, keeps the back key from what lies below', () => {
    const { vcRef, page } = start();
    void confirm(vcRef, QUESTION);
    void confirm(vcRef, { ...QUESTION, fixed: true });
    page.layers.dismissTop();
    expect(page.layers.size).toBe(2);
  });

  it('belongs to the dialog in which it is asked', () => {
    const ofDialog = new Layers();
    const { vcRef, page } = start(ofDialog);
    void confirm(vcRef, QUESTION);
    expect([ofDialog.size, page.layers.size]).toEqual([1, 0]);
  });
});
