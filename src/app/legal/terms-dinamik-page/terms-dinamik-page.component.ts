/*
 * Looks up one disclosure by the key in its path and keeps the title and HTML for the template.
 * The lookup happens once, in the constructor, so a form that arrives later does not fill an open
 * page.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { DriverService } from '@core/services/drivers/driver.service';
import { AppService } from '@core/services/ui/app.service';
import { PageContext } from '@platform/page-stack';
import { OutsideHtmlComponent } from '@shared/outside-html/outside-html.component';
import { PageFrame } from '@shared/page-frame';

/** One disclosure of the consent form in full. */
@Component({
  selector: 'terms-dinamik-page',
  templateUrl: './terms-dinamik-page.component.html',
  styleUrl: './terms-dinamik-page.component.scss',
  host: { class: 'scenery' },
  imports: [PageFrame, OutsideHtmlComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class TermsDinamikPageComponent {
  readonly title?: string;
  readonly termHtml?: string;

  constructor(
    page: PageContext,
    driverService: DriverService,
    private readonly appService: AppService,
  ) {
    // Undoes the encodeURIComponent with which the consents page builds this path.
    const index = driverService.getTurnFormByKey(decodeURIComponent(page.params['key']));
    // With no form held, or no disclosure at that index, both fields are undefined.
    const disclosure = driverService.turnGetFormData?.disclosures[index];
    this.title = disclosure?.title;
    this.termHtml = disclosure?.copy_html;
  }

  goBack(): void {
    this.appService.goBack();
  }
}
