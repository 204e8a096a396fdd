import { Directive, ElementRef, inject, OnDestroy, OnInit, ViewContainerRef } from '@angular/core';
import { DriverService } from '@core/services/drivers/driver.service';
import { VehicleEditorService, VehiclePart } from '@core/services/drivers/vehicle-editor.service';
import { newVehicleForm, validateDates, VehicleValues } from '@core/services/drivers/vehicle-form';
import { AppService } from '@core/services/ui/app.service';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { runOnce } from '@core/services/ui/run-once';
import { confirm, Question } from '@shared/confirm/confirm';
import { checkForm, FormCheck } from '@shared/field-warning/field-warning';
import { PageExit } from '@shared/page-exit';
import { FormPhoto } from '@shared/photo-slot/form-photo';

const cancelSubmission: Question = {
  title: 'Cancel submission',
  type: 'ok&cancel',
  typeColor: 'okWar',
  messages: [{ style: 'default', message: 'Are you sure you want to cancel? Unsaved progress will be lost.' }],
};

/** Takes no new photo while the stored one is on its way. */
class VehiclePhoto extends FormPhoto {
  override async take(view: ViewContainerRef): ReturnType<FormPhoto['take']> {
    return this.isLoading ? undefined : super.take(view);
  }
}

/** One of the four forms of the vehicle. It edits a copy of the shared form, and brings its fields, checks and body. */
@Directive()
export abstract class VehicleFormPage implements OnInit, OnDestroy {
  abstract readonly titlePage: string;
  /** Until then nothing shows and nothing is saved: a blank form would overwrite what is stored. */
  isFilled = false;

  protected readonly form = newVehicleForm();
  protected readonly editor = inject(VehicleEditorService);
  protected readonly driverService = inject(DriverService);
  private readonly app = inject(AppService);
  private readonly view = inject(ViewContainerRef);
  private readonly element: HTMLElement = inject(ElementRef).nativeElement;
  private readonly once = runOnce(inject(LoadingIndicatorService));
  private readonly exit = new PageExit(() => 'driver_status');
  private readonly photos = new Map<string, FormPhoto>();

  /** In the order in which they are told. */
  protected abstract checks(): FormCheck[];

  protected abstract part(values: VehicleValues): VehiclePart;

  ngOnInit(): void {
    if (this.editor.isReady) this.initForm();
    else void this.loadFirst();
  }

  ngOnDestroy(): void {
    for (const photo of this.photos.values()) photo.clear();
  }

  async onConfirmSubmit(): Promise<void> {
    if (!this.isFilled || this.exit.isClosing) return;
    this.app.hideKeyboard();
    for (const [path, photo] of this.photos) this.form.get(path)!.setValue(photo.url ?? '');
    validateDates(this.form);
    if (!checkForm(this.element, this.checks(), 60)) return;
    for (const photo of this.photos.values()) photo.keep();
    await this.once(async () => {
      await this.editor.save(this.part(this.form.getRawValue()));
      this.exit.close();
    });
  }

  async goPrev(): Promise<void> {
    if (!this.isEditForm || (await confirm(this.view, cancelSubmission))) this.exit.close();
  }

  protected initForm(): void {
    this.form.setValue(this.editor.form.getRawValue());
    for (const [path, photo] of this.photos) photo.load(this.form.get(path)!.value);
    this.isFilled = true;
  }

  /** The photo of the control at this path. Call it in a field. */
  protected photo(path: string): FormPhoto {
    const photo = new VehiclePhoto(path);
    this.photos.set(path, photo);
    return photo;
  }

  /** Fails with the control at this path, and points at the element that has the path as its `data-field`. */
  protected check(path: string, text: string): FormCheck {
    return { at: path, fails: this.form.get(path)!.invalid, text };
  }

  private get isEditForm(): boolean {
    return this.editor.isEdit && (this.form.dirty || [...this.photos.values()].some((photo) => photo.isChanged));
  }

  /** No hub has come before this page. */
  private async loadFirst(): Promise<void> {
    await this.once(async () => {
      await this.editor.ready();
      if (this.element.isConnected) this.initForm();
    });
    if (!this.isFilled) this.exit.close();
  }
}
