/*
 * Tests how ModalService opens dialogs, marks the app while they are up and clears away after
 * them. Each test calls start(), which empties the shared list `shown` and builds a core, a page
 * with hand-driven events and a record of what modalClosed emits. The service gets TestDialog as
 * its component, and each instance puts its DialogContext into `shown`, so a test can close a
 * dialog from outside by its index. Opening is asynchronous, so a test has to await settled()
 * before it reads `shown`.
 */
import { ChangeDetectionStrategy, Component, ViewContainerRef } from '@angular/core';
import { Subject } from 'rxjs';
import { fakeCore } from '@testing/fakes';
import { DialogContext, Dialogs } from '@platform/dialogs';
import { AppService } from './app.service';
import { ModalService } from './modal.service';

let shown: DialogContext<unknown, unknown>[] = [];

/**
 * The context picks the behaviour: 'broken' throws while Angular is still creating the component,
 * 'hasty' answers before the constructor has returned, and anything else stays open until it is
 * closed from outside.
 */
@Component({ selector: 'test-dialog', template: '', changeDetection: ChangeDetectionStrategy.Eager })
class TestDialog {
  constructor(dialog: DialogContext<unknown, unknown>) {
    shown.push(dialog);
    if (dialog.context === 'broken') throw new Error('broken');
    if (dialog.context === 'hasty') dialog.close('at once');
  }
}

function start() {
  shown = [];
  const core = fakeCore();
  const page = { inView: true, left: new Subject<void>(), destroyed: new Subject<void>() };
  // The injector returns this page for whatever token is asked, so the PageContext lookup in the
  // service's open() gets it as the owner.
  const vcRef = { injector: { get: () => page } } as unknown as ViewContainerRef;
  const modal = core.get(ModalService);
  const closed: unknown[] = [];
  modal.modalClosed.subscribe((result) => closed.push(result));
  return { ...core, page, vcRef, modal, closed, app: core.get(AppService), dialogs: core.get(Dialogs) };
}

/**
 * A timer callback runs after the promise callbacks already queued, which gives the dialog's code
 * time to load and its component to be created.
 */
const settled = () => new Promise((resolve) => setTimeout(resolve));

describe('ModalService', () => {
  // Some tests end with a dialog still up, and its element would otherwise be found by the next
  // test's document queries.
  afterEach(() => document.querySelectorAll('dialog').forEach((dialog) => dialog.remove()));

  it('hands the context over, marks the dialog while it is up, and brings its answer', async () => {
    const { modal, vcRef, app, closed, dialogs } = start();
    const answer = modal.showModal(vcRef, { hours: 1 }, TestDialog);
    await settled();
    expect([shown[0].context, app.isModalShowed, dialogs.size]).toEqual([{ hours: 1 }, true, 1]);
    shown[0].close(7);
    expect(await answer).toBe(7);
    // The answer 7 reaches the caller alone: modalClosed emits undefined for everything but the
    // native notice.
    expect([app.isModalShowed, dialogs.size, closed]).toEqual([false, 0, [undefined]]);
  });

  it.each([
    { context: 'broken', answer: 'failed' },
    { context: 'hasty', answer: 'at once' },
  ])('leaves nothing behind of a dialog that is $context', async ({ context, answer }) => {
    const { modal, vcRef, app, dialogs } = start();
    expect(await modal.showModal(vcRef, context, TestDialog).catch(() => 'failed')).toBe(answer);
    expect([app.isModalShowed, dialogs.size, document.querySelector('dialog')]).toEqual([false, 0, null]);
  });

  // Both dialogs on top end early, one with an answer and one with an error. Each has to take back
  // its own mark without clearing that of the dialog below.
  it('keeps the mark of a dialog while others come and go over it', async () => {
    const { modal, vcRef, app, dialogs } = start();
    const below = modal.showModal(vcRef, {}, TestDialog);
    await settled();
    await modal.showFixedModal(vcRef, 'hasty', TestDialog);
    await modal.showModal(vcRef, 'broken', TestDialog).catch(() => {});
    expect(app.isModalShowed).toBe(true);
    dialogs.back();
    await below;
    expect(app.isModalShowed).toBe(false);
  });

  it('closes by the back key only what may be dismissed', async () => {
    const { modal, vcRef, dialogs } = start();
    const dismissed = modal.showModal(vcRef, {}, TestDialog);
    await settled();
    // Opened without `cancelable`, so the back key leaves it, and the dismissable one beneath it,
    // in place: the size stays 2.
    void modal.showModalFullscreen(vcRef, {}, TestDialog);
    await settled();
    dialogs.back();
    expect(dialogs.size).toBe(2);
    shown[1].close();
    dialogs.back();
    expect([await dismissed, dialogs.size]).toEqual([undefined, 0]);
  });

  it('lets a dialog go with its page, also one whose code comes too late', async () => {
    const { modal, vcRef, page, dialogs } = start();
    const open = modal.showModal(vcRef, {}, TestDialog);
    await settled();
    // Not awaited on purpose: the page is destroyed while this dialog is still loading. It
    // resolves with undefined and no component is made, hence one entry in `shown`.
    const late = modal.showModal(vcRef, {}, TestDialog);
    page.inView = false;
    page.destroyed.next();
    expect([await open, await late, dialogs.size, shown.length]).toEqual([undefined, undefined, 0, 1]);
  });

  it('lets a choice go when another page covers its own, but not what was filled in', async () => {
    const { modal, vcRef, page, dialogs } = start();
    const choice = modal.showModal(vcRef, {}, TestDialog);
    void modal.showModalFullscreen(vcRef, {}, TestDialog);
    await settled();
    // showModal passes isBrief and showModalFullscreen doesn't, so leaving the page ends the first
    // dialog and keeps the second.
    page.left.next();
    expect([await choice, dialogs.size]).toEqual([undefined, 1]);
    shown[1].close();
  });

  it('puts no notice over another dialog, unless that one has been asked to go', async () => {
    const { modal, vcRef, app, closed } = start();
    void modal.showModal(vcRef, {}, TestDialog);
    // The first dialog was marked synchronously, before its code had loaded, so the notice is
    // turned away even without a settled() in between.
    expect(await modal.showMessageModalNativeModal(vcRef, { title: 'NOTICE' })).toBeUndefined();
    expect(closed).toEqual([]);
    // The service answers this event by resetting isModalShowed to isFullScreanMap, which lets the
    // next notice through although the first dialog hasn't been closed.
    app.envCloseCurrentModal.emit();
    const notice = modal.showMessageModalNativeModal(vcRef, { title: 'NOTICE' });
    const isShown = () => expect(document.querySelector('h-message-modal-native')).not.toBeNull();
    await vi.waitFor(isShown, { timeout: 4000 });
    // The same event now reaches the notice on screen, which closes with 'SYSTEM'. As a notice, it
    // passes that result on to modalClosed too.
    app.envCloseCurrentModal.emit();
    expect(await notice).toBe('SYSTEM');
    expect(closed).toEqual(['SYSTEM']);
  });

  it('shows no notice that was asked to go while its code was coming', async () => {
    const { modal, vcRef, app, dialogs } = start();
    const notice = modal.showMessageModalNativeModal(vcRef, { title: 'NOTICE' });
    // Emitted in the same tick as the call: open() has already subscribed, so isStillWanted turns
    // false before the import is done.
    app.envCloseCurrentModal.emit();
    expect([await notice, dialogs.size, app.isModalShowed]).toEqual([undefined, 0, false]);
  });

  it('opens nothing once the app is outdated', async () => {
    const { modal, vcRef, app } = start();
    app.isNewAppVersion = true;
    const openers = [
      modal.showModal(vcRef, {}, TestDialog),
      modal.showModalFullscreen(vcRef, {}, TestDialog),
      modal.showMessageModalV2(vcRef, 'NOTICE', []),
      modal.showMessageModalNativeModal(vcRef, {}),
      modal.openSelectPickV2(vcRef, {}),
    ];
    const results = await Promise.allSettled(openers);
    // The service throws undefined, so a caller's catch gets no error object. All five openers
    // reject, the notice by a check of its own ahead of the one in open().
    expect(results).toEqual(Array(5).fill({ status: 'rejected', reason: undefined }));
    expect([shown.length, app.isModalShowed]).toEqual([0, false]);
  });
});
