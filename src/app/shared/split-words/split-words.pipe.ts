import { Pipe, PipeTransform } from '@angular/core';

/** Words between single blanks; two blanks in a row give an empty word. */
@Pipe({ name: 'splitWords' })
export class SplitWordsPipe implements PipeTransform {
  transform(text: string | null | undefined): string[] {
    return text ? text.split(' ') : [];
  }
}
