/*
 * Tests the feet and inches field through a real form control, in both directions: what the boxes
 * show for a written value, and what number the form gets when text is typed.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { HInputFeetInchComponent } from './h-input-feet-inch.component';

@Component({
  template: '<h-input-feet-inch [formControl]="length" />',
  imports: [HInputFeetInchComponent, ReactiveFormsModule],
  changeDetection: ChangeDetectionStrategy.Eager,
})
class FormOfOneLength {
  readonly length = new FormControl<unknown>(null);
}

function start() {
  const fixture = TestBed.createComponent(FormOfOneLength);
  fixture.detectChanges();
  const { length } = fixture.componentInstance;
  const boxes: HTMLInputElement[] = [...fixture.nativeElement.querySelectorAll('input')];
  return {
    shown: () => boxes.map((box) => box.value),
    write(value: unknown) {
      length.setValue(value);
      fixture.detectChanges();
    },
    // Assigning `value` fires no event, so the input event is sent by hand. Box 0 is feet and box
    // 1 inches.
    type(text: string, box = 0) {
      boxes[box].value = text;
      boxes[box].dispatchEvent(new Event('input'));
      fixture.detectChanges();
      return length.value;
    },
  };
}

describe('a length in feet and inches', () => {
  it.each([
    [30, ['2', '6']],
    [24, ['2', '']],
    [7, ['', '7']],
  ])('of %i written by the form shows as %j, and nothing empties it again', (value, texts) => {
    const { write, shown } = start();
    write(value);
    expect(shown()).toEqual(texts);
    write(null);
    expect(shown()).toEqual(['', '']);
  });

  it('shows the feet that it counts, and does not carry inches over', () => {
    const { type, shown } = start();
    // The point is removed from the text, leaving 55 feet, and 55 * 12 = 660.
    expect(type('5.5')).toBe(660);
    expect(shown()).toEqual(['55', '']);
    type('1');
    // One foot and 15 inches make 12 + 15 = 27, while the boxes keep 1 and 15 as typed.
    expect(type('15', 1)).toBe(27);
    expect(shown()).toEqual(['1', '15']);
    type('');
    expect(type('', 1)).toBe(0);
  });
});
