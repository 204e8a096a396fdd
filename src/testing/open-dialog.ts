import { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { DialogContext } from '@platform/dialogs';
import { findButton } from './buttons';
import { fakeCore, FakeCoreOptions } from './fakes';

/** A dialog as its opener sees it: taps on its buttons, by their words, and what it answered so far. */
export function openDialog<T>(type: Type<T>, context: object = {}, options: FakeCoreOptions = {}) {
  const answers: unknown[] = [];
  const dialog = new DialogContext<unknown, unknown>(context, (answer) => answers.push(answer));
  const providers = [{ provide: DialogContext, useValue: dialog }, ...(options.providers ?? [])];
  const core = fakeCore({ ...options, providers });
  const fixture = TestBed.createComponent(type);
  const element: HTMLElement = fixture.nativeElement;
  const button = (words: string) => findButton(element, words);
  const tap = (words: string) => {
    button(words).click();
    fixture.detectChanges();
  };
  fixture.detectChanges();
  return { ...core, fixture, element, answers, button, tap };
}
