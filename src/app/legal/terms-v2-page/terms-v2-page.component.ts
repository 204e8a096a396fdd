/*
 * Lists the consent form's disclosures and lets the driver go on to signing once the mandatory
 * boxes are ticked. The form lives in DriverService and the rows change it in place, so this page
 * keeps no copy and has nothing to save. ConsentChain supplies the mode, the check for a held form
 * and the once wrapper around navigation.
 */
import { ChangeDetectionStrategy, Component, ElementRef, OnInit } from '@angular/core';
import type { Disclosure } from '@core/services/drivers/consent-form';
import { DriverService } from '@core/services/drivers/driver.service';
import { UserService } from '@core/services/session/user.service';
import { AppService } from '@core/services/ui/app.service';
import { checkForm } from '@shared/field-warning/field-warning';
import { OutsideHtmlComponent } from '@shared/outside-html/outside-html.component';
import { PageFrame } from '@shared/page-frame';
import { TopFirstPipe } from '@shared/top-first/top-first.pipe';
import { ConsentChain } from '../consent-chain';
import { ConsentRowComponent } from '../consent-row/consent-row.component';

const SPACE_ABOVE_WARNING = 60;

/** Every disclosure of the form but the welcome, each with its beginning and its boxes. */
@Component({
  selector: 'terms-v2-page',
  templateUrl: './terms-v2-page.component.html',
  styleUrl: './terms-v2-page.component.scss',
  host: { class: 'scenery' },
  imports: [PageFrame, ConsentRowComponent, OutsideHtmlComponent, TopFirstPipe],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class TermsV2PageComponent implements OnInit {
  /**
   * Built in a field because ConsentChain calls inject, which works only while Angular creates the
   * page.
   */
  private readonly chain = new ConsentChain();

  constructor(
    private readonly element: ElementRef<HTMLElement>,
    private readonly appService: AppService,
    private readonly driverService: DriverService,
    private readonly userService: UserService,
  ) {}

  /**
   * Read afresh each time, so a form that arrives after opening appears; until then the list is
   * empty.
   */
  get disclosures(): Disclosure[] {
    return this.driverService.turnGetFormData?.disclosures.filter(({ key }) => key !== 'welcome') ?? [];
  }

  ngOnInit(): void {
    this.chain.checkFormIsHeld();
  }

  async seeFullDocument(key: string): Promise<void> {
    // Encoding keeps a key with a slash within one path segment.
    await this.chain.once(() => this.appService.goRoute([`terms-dinamik/${encodeURIComponent(key)}`]));
  }

  async onGoNext(): Promise<void> {
    // The form comes first: without one the list is empty and the box check would have nothing to
    // fail on.
    if (!this.chain.checkFormIsHeld() || this.warningChekbox()) return;
    await this.chain.once(() => {
      this.userService.isAccerpNewTermsDriver = true;
      return this.chain.isOldDriver
        ? this.appService.goRoute(['driver-accept-sign-old-drv'])
        : this.appService.goRoute(['driver_background_check_page-sign_ip'], null, false, { type: 'driver' });
    });
  }

  /** Points at the first mandatory box that is open, and tells whether there is one. */
  warningChekbox(): boolean {
    // Places count after the welcome is left out, so the second box of the first disclosure shown
    // is box-0-1.
    const checks = this.disclosures.flatMap(({ title, checkboxes }, place) =>
      checkboxes.map(({ mandatory, value }, index) => ({
        at: `box-${place}-${index}`,
        fails: mandatory && !value,
        text: `You must accept ${title ?? ''} to continue`,
      })),
    );
    return !checkForm(this.element.nativeElement, checks, SPACE_ABOVE_WARNING);
  }

  goBack(): void {
    this.appService.goBack();
  }
}
