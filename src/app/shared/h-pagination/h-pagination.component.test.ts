/*
 * Checks which page the pager asks for, by clicking its rendered buttons and by submitting typed
 * text. The pager only emits a wish and doesn't move by itself, so one rendering can serve a whole
 * row of clicks from the same current page.
 */
import { TestBed } from '@angular/core/testing';
import { fakeCore } from '@testing/fakes';
import { HPaginationComponent } from './h-pagination.component';

function open(current_page: number, last_page: number) {
  fakeCore();
  const fixture = TestBed.createComponent(HPaginationComponent);
  const asked: number[] = [];
  fixture.componentInstance.envRunPage.subscribe((page) => asked.push(page));
  // Runs the meta setter, which works out the two number buttons.
  fixture.componentRef.setInput('meta', { current_page, last_page });
  fixture.detectChanges();
  return { fixture, asked, element: fixture.nativeElement as HTMLElement };
}

describe('pager', () => {
  // Buttons from left to right: previous, two numbers, last, next; what each asks for.
  it.each([
    [1, 2, '12', [undefined, undefined, 2, undefined, 2]],
    [2, 2, '12', [1, 1, undefined, undefined, undefined]],
    [3, 5, '235', [2, 2, undefined, 5, 4]],
    [5, 5, '45', [4, 4, undefined, undefined, undefined]],
    [1, 1, '', []],
  ])('page %i of %i shows "%s" and asks for %j', (current, last, numbers, pages) => {
    const { element, asked } = open(current, last);
    // The labels run together: on page 3 of 5, '235' is the number buttons 2 and 3 followed by the
    // last page, 5. With a single page there is nothing to show.
    expect(element.textContent!.replace(/\s/g, '')).toBe(numbers);
    const answers = [...element.querySelectorAll('button')].map((button) => {
      // Emptied before each click, so a button that asks for nothing yields undefined and not the
      // answer of the one before.
      asked.length = 0;
      button.click();
      return asked[0];
    });
    expect(answers).toEqual(pages);
  });

  // On page 2 of 5, 'p3' counts as 3, while 7 lies past the end, 2 is the current page, and '0'
  // and '' give no usable page.
  it.each([
    ['4', [4]],
    ['p3', [3]],
    ['7', []],
    ['2', []],
    ['0', []],
    ['', []],
  ])('"%s" typed on page 2 of 5 asks for %j', (text, pages) => {
    const { fixture, asked } = open(2, 5);
    fixture.componentInstance.valueSearch = text;
    fixture.componentInstance.onReturnPress();
    expect(asked).toEqual(pages);
    // The typed text stays until a new paging record arrives, which clears it even if it names
    // another page than the one typed.
    expect(fixture.componentInstance.valueSearch).toBe(text);
    fixture.componentRef.setInput('meta', { current_page: 4, last_page: 5 });
    expect(fixture.componentInstance.valueSearch).toBe('');
  });
});
