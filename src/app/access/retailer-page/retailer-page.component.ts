/*
 * Collects a retailer's contact details and address, registers them and moves on to the
 * confirmation page. newForm defines the controls, and the fields table describes them by the same
 * names. While the page lives, changes of the zip code go through zipLookup, and the places it
 * emits fill in city and state.
 */
import { ChangeDetectionStrategy, Component, DestroyRef, OnInit } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { AppService } from '@core/services/ui/app.service';
import { GoogleGeocodeService } from '@core/services/places/google-geocode.service';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { runOnce } from '@core/services/ui/run-once';
import { UserService } from '@core/services/session/user.service';
import { HInputComponent } from '@shared/h-input/h-input.component';
import { PageFrame } from '@shared/page-frame';
import { AcceptTermsComponent } from '../accept-terms/accept-terms.component';
import { zipLookup } from '../zip-lookup/zip-lookup';

/** A shop that would like to offer deliveries leaves its address here. */
@Component({
  selector: 'retailer-page',
  templateUrl: './retailer-page.component.html',
  styleUrl: './retailer-page.component.scss',
  imports: [AcceptTermsComponent, HInputComponent, ReactiveFormsModule, PageFrame],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class RetailerPageComponent implements OnInit {
  /**
   * The type is derived from newForm, so controls are declared in one place. The form is unset
   * until ngOnInit runs.
   */
  form!: ReturnType<typeof newForm>;
  /**
   * Each name must be that of a control in newForm. The required flag validates nothing here; it
   * repeats the validators by hand, so both have to change together. Email, for example, has the
   * flag here and Validators.required there.
   */
  readonly fields = [
    { name: 'firstName', label: 'First Name', keyboard: 'done', required: true },
    { name: 'lastName', label: 'Last Name', keyboard: 'done', required: true },
    { name: 'companyName', label: 'Company Name', keyboard: 'done' },
    { name: 'companyWebsite', label: 'Company website', keyboard: 'url' },
    { name: 'companyTitle', label: 'Your title', keyboard: 'done' },
    { name: 'email', label: 'Email', keyboard: 'email', required: true },
    { name: 'phone', label: 'Phone', keyboard: 'phone', required: true },
    { name: 'address1', label: 'Address 1', keyboard: 'done' },
    { name: 'address2', label: 'Address 2', keyboard: 'done' },
    { name: 'zipCode', label: 'Zip Code', keyboard: 'number' },
    { name: 'city', label: 'City', keyboard: 'done' },
    { name: 'state', label: 'State', keyboard: 'done' },
  ];
  private readonly once = runOnce(this.loadingIndicator);

  constructor(
    private readonly appService: AppService,
    private readonly geocode: GoogleGeocodeService,
    private readonly userService: UserService,
    private readonly loadingIndicator: LoadingIndicatorService,
    private readonly destroyRef: DestroyRef,
  ) {}

  ngOnInit(): void {
    this.initForm();
  }

  initForm(): void {
    this.form = newForm();
    // The lookup listens to the zip code control of the form just built. Another form brings
    // another control, which is why both are set up in the same method. A result overwrites
    // whatever was typed as city and state.
    zipLookup(this.form.controls.zipCode.valueChanges, this.geocode)
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe((places) =>
        this.form.patchValue({ city: this.geocode.getCity(places), state: this.geocode.getState(places) }),
      );
  }

  async goSubmit(): Promise<void> {
    if (this.form.invalid) return;
    // The acceptance of the terms is split off under an unused name, so that the request carries
    // only the retailer's own data.
    const { hasAcceptedTerms: _, ...retailer } = this.form.getRawValue();
    await this.once(async () => {
      // A rejected registration skips the route change, and the user stays on the filled form.
      await this.userService.registerRetailers(retailer);
      await this.appService.goRoute(['consumer-retailers-confirmation'], null, true);
    });
  }

  goBack(): void {
    this.appService.goBack();
  }
}

/**
 * The return type is left to inference on purpose: the component takes its form type from here,
 * and a written one would have to repeat each control.
 */
function newForm() {
  // Being non-nullable, these controls hold plain strings and go back to an empty text on reset,
  // so the submitted values need no null checks.
  const text = (...validators: (typeof Validators.required)[]) =>
    new FormControl('', { nonNullable: true, validators });
  return new FormGroup({
    firstName: text(Validators.required),
    lastName: text(Validators.required),
    companyName: text(),
    companyWebsite: text(),
    companyTitle: text(),
    email: text(Validators.required, Validators.email),
    phone: text(Validators.required),
    address1: text(),
    address2: text(),
    zipCode: text(),
    city: text(),
    state: text(),
    hasAcceptedTerms: new FormControl(false, { nonNullable: true }),
  });
}
