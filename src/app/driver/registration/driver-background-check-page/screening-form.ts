/*
 * Collects a driver's answers, licenses and document photos for the background check, warns of
 * what is missing and builds the request. The stored profile flows in through `fillAnswers` and
 * `fillDocuments`, which may come after the driver has begun to type, so control values pass
 * through `offer`. Each license keeps its own form group, which the whole form nests, while photos
 * stand beside the controls. `checks` has to pass before `body`, since the latter takes required
 * values as given.
 */
import { AbstractControl, FormControl, FormGroup, Validators } from '@angular/forms';
import type { DriverLicense, DriverProfile, Json, State } from '@core/models';
import { dayText, readDay } from '@core/models/dates';
import { futureDateValidator } from '@core/models/future-date-validator';
import { newestCurrent } from '@core/services/drivers/background-check';
import { FormCheck } from '@shared/field-warning/field-warning';
import { FormPhoto } from '@shared/photo-slot/form-photo';

const flag = () => new FormControl(false, { nonNullable: true });
const boxes = () => new FormControl<readonly string[]>([], { nonNullable: true });

/** What arrives late fills only what the driver hasn't touched. */
function offer<T>(control: AbstractControl<T>, value: T): void {
  // `setValue` leaves the control pristine, so a later offer may still replace an earlier one;
  // only an edit that marks it dirty stops this.
  if (control.pristine) control.setValue(value);
}

/** A part that is no number, as a masked one, leaves its box empty. */
function digitParts(stored: string | null | undefined, count: number): string[] {
  const parts = String(stored ?? '').split('-');
  // With a count of 3, '***-**-6789' gives ['', '', '6789'] and null gives three empty strings, so
  // the result has one entry for each box whatever is stored.
  return Array.from({ length: count }, (_, i) => (/^\d+$/.test(parts[i] ?? '') ? parts[i] : ''));
}

/** Both sides of a document. The back end lists them back first. */
export class PhotoPair {
  readonly front: FormPhoto;
  readonly back: FormPhoto;

  /** The keys name the tiles, for warnings and in the picture cache. */
  constructor(
    readonly frontKey: string,
    readonly backKey: string,
  ) {
    this.front = new FormPhoto(frontKey);
    this.back = new FormPhoto(backKey);
  }

  get paths(): (string | null)[] {
    // `load` reads the same order, index 0 for the back and 1 for the front; changing one without
    // the other would swap the sides.
    return [this.back.url, this.front.url];
  }

  load(paths: readonly string[] | null | undefined): void {
    this.back.load(paths?.[0]);
    this.front.load(paths?.[1]);
  }

  checks(): FormCheck[] {
    return [
      { at: this.frontKey, fails: !this.front.url, text: 'Please add photo Front Side.' },
      { at: this.backKey, fails: !this.back.url, text: 'Please add photo Back Side.' },
    ];
  }
}

export class LicenseForm {
  /**
   * The control names serve three times: `checks` looks them up, the warnings' keys end in them,
   * and `body` sends them on as they are.
   */
  readonly group = new FormGroup({
    number: new FormControl('', Validators.required),
    stateId: new FormControl<number | null>(null, Validators.required),
    expiryDate: new FormControl<Date | null>(null, [Validators.required, futureDateValidator('expiryDate')]),
    class: new FormControl<string | null>(null, Validators.required),
  });
  readonly photos: PhotoPair;
  /**
   * Kept by `fill` until `fillState` gets the list. Before that it matches no state, so
   * `fillState` has to run after `fill`.
   */
  private storedStateId?: number;

  constructor(
    readonly name: 'driverLicense' | 'commercialDriverLicense',
    readonly type: DriverLicense['type'],
  ) {
    this.photos = new PhotoPair(`${name}.imagePathFrontSide`, `${name}.imagePathBackSide`);
  }

  fill(license: DriverLicense | undefined, classes: readonly { value: string }[]): void {
    if (!license) return;
    const { controls } = this.group;
    offer(controls.number, license.number);
    offer(controls.expiryDate, readDay(license.expiryDate));
    // A class the list doesn't offer becomes null, so the required check makes the driver choose
    // again.
    offer(controls.class, classes.some(({ value }) => value === license.class) ? license.class : null);
    this.storedStateId = Number(license.stateId);
    this.photos.load(license.licenseImages);
  }

  /** The stored state counts only once the list has a name to show for it. */
  fillState(states: readonly State[]): void {
    this.offerState(states.find(({ id }) => Number(id) === this.storedStateId));
  }

  offerState(state: State | null | undefined): void {
    if (state?.id) offer(this.group.controls.stateId, state.id);
  }

  checks(): FormCheck[] {
    // The day may have passed since it was set.
    this.group.controls.expiryDate.updateValueAndValidity();
    const texts = {
      number: this.type === 'normal' ? 'Please enter Driver License.' : 'Please enter License Number.',
      stateId: 'Please enter State.',
      expiryDate: 'Please enter expiry Date.',
      class: 'Please select license class.',
    };
    const fields = Object.entries(texts).map(([field, text]) => ({
      at: `${this.name}.${field}`,
      fails: this.group.get(field)!.invalid,
      text,
    }));
    return [...fields, ...this.photos.checks()];
  }

  /** Only after the checks have passed. */
  body(): Json {
    const value = this.group.getRawValue();
    const expiryDate = dayText(value.expiryDate!);
    // The text `expiryDate` stands after the spread to replace the Date of the same name.
    return { ...value, expiryDate, imagePaths: this.photos.paths, isCurrent: true, type: this.type };
  }
}

/** The entries of the screening form, their checks and the request made of them. Make it where Angular injects. */
export class ScreeningForm {
  readonly driverLicense = new LicenseForm('driverLicense', 'normal');
  readonly commercialDriverLicense = new LicenseForm('commercialDriverLicense', 'commercial');
  readonly licenses = [this.driverLicense, this.commercialDriverLicense];
  readonly clearance = new PhotoPair('mediaMilitaryIdPathsFront', 'mediaMilitaryIdPathsBack');
  readonly photos = [...this.licenses.map(({ photos }) => photos), this.clearance].flatMap(({ front, back }) => [
    front,
    back,
  ]);
  readonly group = new FormGroup({
    ssn: boxes(),
    ein: boxes(),
    hasCommercialDriverLicense: flag(),
    hasMilitaryId: flag(),
    hasDui: flag(),
    driverLicense: this.driverLicense.group,
    commercialDriverLicense: this.commercialDriverLicense.group,
  });
  private stored?: DriverProfile;

  /** The number can't be changed once a background check has been made with it. */
  get isEnableSSN(): boolean {
    return !this.stored?.checkrId;
  }

  get isEdited(): boolean {
    // Photos are no form controls, so `group.dirty` knows nothing of them.
    return this.group.dirty || this.photos.some(({ isChanged }) => isChanged);
  }

  fillAnswers(driver: DriverProfile): void {
    const { controls } = this.group;
    this.stored = driver;
    // With a check on record the typed digits give way: made pristine, the control accepts the
    // stored number below. `stored` must be set first, as `isEnableSSN` reads it.
    if (!this.isEnableSSN) controls.ssn.markAsPristine();
    offer(controls.ssn, digitParts(driver.ssn, 3));
    offer(controls.ein, digitParts(driver.ein, 2));
    offer(controls.hasMilitaryId, !!driver.hasMilitaryId);
    offer(controls.hasDui, driver.hasDui);
  }

  fillDocuments(driver: DriverProfile, classes: readonly { value: string }[]): void {
    for (const license of this.licenses) license.fill(newestCurrent(driver.licenses, license.type), classes);
    offer(this.group.controls.hasCommercialDriverLicense, !!newestCurrent(driver.licenses, 'commercial'));
    this.clearance.load(driver.hasMilitaryIdImages);
  }

  checks(): FormCheck[] {
    const { ssn, hasMilitaryId } = this.group.getRawValue();
    // ['123', '45', '6789'] joins to '123-45-6789' and passes; a short or empty part fails. A
    // locked number isn't tested, since its boxes may be empty where it is masked.
    const lacksSsn = this.isEnableSSN && !/^\d{3}-\d{2}-\d{4}$/.test(ssn.join('-'));
    return [
      { at: 'ssn', fails: lacksSsn, text: 'Please enter Social Number.' },
      ...this.heldLicenses.flatMap((license) => license.checks()),
      ...(hasMilitaryId ? this.clearance.checks() : []),
    ];
  }

  /** Only after the checks have passed. */
  body(): Json {
    const { ssn, hasDui, hasMilitaryId } = this.group.getRawValue();
    // A locked number is sent as stored, not from the boxes, which may have lost masked parts.
    // Without a military ID the spread of false adds no keys at all.
    return {
      ssn: this.isEnableSSN ? ssn.join('-') : this.stored?.ssn,
      ein: this.ein,
      hasTrailerHitch: !!this.stored?.hasTrailerHitch,
      hasDui,
      licenses: this.heldLicenses.map((license) => license.body()),
      ...(hasMilitaryId && { hasMilitaryId, mediaMilitaryIdPaths: this.clearance.paths }),
    };
  }

  private get heldLicenses(): LicenseForm[] {
    return this.group.controls.hasCommercialDriverLicense.value ? this.licenses : [this.driverLicense];
  }

  /** An untouched number goes back as it is stored, also a masked one; a partial one is none. */
  private get ein(): string | null {
    const { pristine, value } = this.group.controls.ein;
    const ein = (pristine ? this.stored?.ein : value.join('-')) ?? '';
    // ['12', '3456789'] joins to the 10 characters of '12-3456789' and is sent; ['12', '345']
    // makes 6 and gives null, as do empty boxes, which join to '-'.
    return ein.length >= 10 ? ein : null;
  }
}
