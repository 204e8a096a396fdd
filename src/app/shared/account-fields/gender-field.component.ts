import { ChangeDetectionStrategy, Component, Input } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { HInputComponent } from '../h-input/h-input.component';
import { PickField } from '../pick-field';
import { genderTexts } from './account-form';

/** Its control holds one of `genderTexts`, or an empty text. */
@Component({
  selector: 'gender-field',
  template: '<h-input type="data-time" [label]="label" [ngModel]="text" (envOpenDataTime)="onTap()" />',
  imports: [FormsModule, HInputComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class GenderFieldComponent extends PickField<string> {
  @Input() override label = 'Gender';

  protected get text(): string {
    return this.value ?? '';
  }

  protected async pick(): Promise<string | undefined> {
    const selectedIndex = Math.max(genderTexts.indexOf(this.text), 0);
    const answer = await this.openWheel({ items: genderTexts, selectedIndex });
    return answer && genderTexts[answer.selectDatePickIndex];
  }
}
