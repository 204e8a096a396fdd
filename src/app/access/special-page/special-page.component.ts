/*
 * Leads to the rebate confirmation in two ways: signIn sends the login form, while claim checks
 * the long form, resolves address and state and registers the claim. goRunLogin chooses by type,
 * and both end in enter, which sets up the session. Places found for the zip code fill in state
 * and city, and stay in resultsGeo, where they later decide which state is sent. Sign-in, claim
 * and photo uploads share one runOnce runner.
 */
import { ChangeDetectionStrategy, Component, DestroyRef, ElementRef, OnInit, ViewContainerRef } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, FormsModule, ReactiveFormsModule, Validators } from '@angular/forms';
import { State } from '@core/models';
import { AuthToken } from '@core/models/auth-token';
import { User } from '@core/models/user';
import { AppService } from '@core/services/ui/app.service';
import { FeedbackNotifier } from '@core/services/ui/feedback-notifier';
import { GeocodeResult, GoogleGeocodeService } from '@core/services/places/google-geocode.service';
import { LoadService } from '@core/services/session/load.service';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { runOnce } from '@core/services/ui/run-once';
import { SessionService } from '@core/services/session/session.service';
import { CLIENT_ID, SignedIn, UserService } from '@core/services/session/user.service';
import { scrollToField } from '@shared/field-warning/field-warning';
import { HInputComponent } from '@shared/h-input/h-input.component';
import { PhotoSlot, PhotoUpload } from '@shared/photo-slot/photo-slot';
import { PageFrame } from '@shared/page-frame';
import { AcceptTermsComponent } from '../accept-terms/accept-terms.component';
import { zipLookup } from '../zip-lookup/zip-lookup';
import { bankFields, claimBody, claimFields, firstWrongField, newClaimForm } from './claim-form';

/** Buyers of marked bags claim their rebate: with the account they have, or with a new one. */
@Component({
  selector: 'special-page',
  templateUrl: './special-page.component.html',
  styleUrl: './special-page.component.scss',
  imports: [AcceptTermsComponent, FormsModule, HInputComponent, ReactiveFormsModule, PageFrame],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class SpecialPageComponent implements OnInit {
  /**
   * Unset until goLogin or goSighUp picks a form.
   */
  type?: 'login' | 'sigh';
  hasAcceptedTerms = false;
  readonly formLogin = new FormGroup({
    email: new FormControl('', { nonNullable: true, validators: Validators.required }),
    password: new FormControl('', { nonNullable: true, validators: Validators.required }),
  });
  readonly formSigh = newClaimForm();
  /** The whole screen waits for an upload, so that a claim never leaves without its photos. */
  private readonly upload: PhotoUpload = { register: true, run: (upload) => this.once(upload) };
  /** The receipt. */
  readonly imgData1 = new PhotoSlot(this.upload);
  /** The barcode on the bags' box. */
  readonly imgData2 = new PhotoSlot(this.upload);
  /** The places of the zip code that stands in the form. */
  resultsGeo: GeocodeResult[] = [];

  protected readonly fieldGroups = [{ fields: claimFields }, { title: 'BANK ACCOUNT FOR REFUND', fields: bankFields }];
  protected readonly photos = [
    { slot: 'imgData1', name: 'Photo of your receipt' },
    { slot: 'imgData2', name: 'Photo of the UPC barcode' },
  ] as const;
  private readonly feedback = new FeedbackNotifier();
  /**
   * The upload object above refers to this field before it is set. That works because its arrow
   * function reads the field only when an upload runs.
   */
  private readonly once = runOnce(this.loadingIndicator);

  constructor(
    private readonly appService: AppService,
    private readonly sessionService: SessionService,
    private readonly userService: UserService,
    private readonly loadingIndicator: LoadingIndicatorService,
    private readonly geocode: GoogleGeocodeService,
    private readonly loadService: LoadService,
    private readonly vcRef: ViewContainerRef,
    private readonly element: ElementRef<HTMLElement>,
    private readonly destroyRef: DestroyRef,
  ) {}

  ngOnInit(): void {
    const { ZipCode, Password, PasswordScore } = this.formSigh.controls;
    // Subscribed before the lookup, so each change drops the old places first. A claim sent before
    // new ones arrive then falls back on the state of the geocoded address, not on that of the
    // previous zip code.
    ZipCode.valueChanges.pipe(takeUntilDestroyed(this.destroyRef)).subscribe(() => (this.resultsGeo = []));
    zipLookup(ZipCode.valueChanges, this.geocode)
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe((places) => {
        this.resultsGeo = places;
        this.formSigh.patchValue({ State: this.geocode.getState(places), City: this.geocode.getCity(places) });
      });
    // Angular reruns a control's validators when that control changes, not when another one does.
    // Without this, a confirmation that matched would still count as valid after the first
    // password was altered.
    Password.valueChanges
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe(() => PasswordScore.updateValueAndValidity());
  }

  goLogin(): void {
    this.type = 'login';
  }

  goSighUp(): void {
    this.type = 'sigh';
  }

  goForgotPassword(): void {
    void this.appService.goRoute(['consumer_forgot_password']);
  }

  goBack(): void {
    this.appService.goBack();
  }

  onGetImgData(slot: 'imgData1' | 'imgData2'): void {
    void this[slot].take(this.vcRef);
  }

  goRunLogin(): Promise<void> {
    // Any type but 'sigh', an unset one included, runs the sign-in.
    return this.type === 'sigh' ? this.claim() : this.signIn();
  }

  private async signIn(): Promise<void> {
    const { email, password } = this.formLogin.controls;
    // The control has only a required validator, since a username is accepted as well as an email
    // address.
    if (email.invalid) return this.feedback.warning('Please provide a valid username or email address.');
    if (password.invalid) return this.feedback.warning('Your password does not appear to be valid.');
    await this.once(async () =>
      this.enter(
        await this.userService.sendLoginRequest({
          username: email.value,
          password: password.value,
          client_id: CLIENT_ID,
        }),
      ),
    );
  }

  /**
   * Checks fields, photos, address and state in this order, and the first failure warns and ends
   * the attempt. Fields and photos need no request, so they are checked before the runner starts.
   */
  private async claim(): Promise<void> {
    const wrong = firstWrongField(this.formSigh);
    if (wrong) return this.warn(wrong.warning ?? wrong.label, wrong.name);
    // Read once, so the request carries the very photos that were checked, whatever happens to the
    // slots in the meantime.
    const photos = { receipt: this.imgData1.url, barcode: this.imgData2.url };
    if (!photos.receipt || !photos.barcode) return this.warn('No photo uploaded.', 'photos');

    await this.once(async () => {
      const place = await this.getGeocode(this.addressText());
      if (!place) return this.warn('Address 1', 'Address1');
      // The state found for the zip code takes precedence over that of the geocoded address. If
      // the zip code has no places and the address lies in AZ, the second call gives 'AZ', and
      // getStateObj looks for the state with that postal code.
      const state = await this.getStateObj(this.getStateShortName(this.resultsGeo) || this.getStateShortName([place]));
      // An unknown code yields a blank State, not undefined, so the missing id is what tells.
      if (!state.id) return this.warn('State', 'State');
      await this.enter(await this.userService.registerRedeem(claimBody(this.formSigh, photos, place, state)));
    });
  }

  private addressText(): string {
    const { Address1, Address2, ZipCode, City, State } = this.formSigh.getRawValue();
    // The typed state is used only when the zip code's places give no short name. The result is
    // one line, such as '1 Main St Unit 2 85001 Phoenix AZ'.
    return [Address1, Address2, ZipCode, City, this.getStateShortName(this.resultsGeo) || State].join(' ');
  }

  /**
   * A failed search is treated like one without results: both give undefined, and claim then warns
   * about Address 1. Of several places the first is taken.
   */
  private async getGeocode(address: string): Promise<GeocodeResult | undefined> {
    const places = await this.geocode.searchForAddress(address).catch(() => undefined);
    return places?.[0];
  }

  /**
   * Looks only at the first place. An empty list or a place without a state gives an empty string,
   * so callers can go on to their next source with ||.
   */
  private getStateShortName([place]: GeocodeResult[]): string {
    return (place && this.geocode.findAddressComponent(place, 'administrative_area_level_1')?.short_name) ?? '';
  }

  private async getStateObj(shortName: string): Promise<State> {
    const states = await this.userService.getStates();
    return states.find(({ postalCode }) => postalCode === shortName) ?? new State();
  }

  /**
   * name goes into the message, field into the selector. They differ where the label isn't the
   * control's name, and 'photos' isn't a control at all. If no element carries that data-field,
   * the message still appears and only the scrolling is left out.
   */
  private warn(name: string, field: string): void {
    this.feedback.warning(`Not a right field is a "${name}"`);
    const input = this.element.nativeElement.querySelector<HTMLElement>(`[data-field="${field}"]`);
    if (input) scrollToField(input);
  }

  /**
   * Expects the answer of a successful sign-in or claim. The token comes first, then the user and
   * the login type are saved, and both saves are awaited before the connection is opened. The
   * route changes last, so a save that rejects keeps the user on this page.
   */
  private async enter(answer: SignedIn): Promise<void> {
    this.sessionService.startSession(new AuthToken(answer.token));
    await this.sessionService.saveCurrentUser(new User(answer));
    await this.sessionService.saveTypeLogin('consumer');
    this.loadService.connect();
    await this.appService.goRoute(['consumer-special-login-confirmation'], null, true);
  }
}
