/*
 * Closes a job at its end point by posting `jobCompleted`. For a delivery, `onConfirm` first
 * demands a ready photo and then sends the driver to a proof page or dialog. The PIN or signature
 * comes back through streams of `DriverService`, which the constructor leads into `complete`.
 * Other jobs, and those already accepted, go there directly with a null PIN. Photo, name and proof
 * live together in `closing`, which is kept in `UnsentWork` so that a failed try can be repeated
 * without collecting them again.
 */
import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  EventEmitter,
  OnChanges,
  Output,
  ViewContainerRef,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormsModule } from '@angular/forms';
import type { ItemView } from '@core/models';
import { DriverService } from '@core/services/drivers/driver.service';
import { MediaService } from '@core/services/media/media.service';
import { fateOf } from '@core/services/session/http.service';
import { AppService } from '@core/services/ui/app.service';
import { PageContext, PageStack } from '@platform/page-stack';
import { checkForm } from '@shared/field-warning/field-warning';
import { HButtonComponent } from '@shared/h-button/h-button.component';
import { HInputComponent } from '@shared/h-input/h-input.component';
import { itemName } from '@shared/job/item-name';
import { JobAddressComponent } from '@shared/job/job-address/job-address.component';
import { PhotoSlot } from '@shared/photo-slot/photo-slot';
import { RemoteImageComponent } from '@shared/remote-image/remote-image.component';
import { filter, map, merge } from 'rxjs';
import { HPointsRoutesMapComponent } from '../../../maps/h-points-routes-map/h-points-routes-map.component';
import { StepCard } from '../step-card/step-card';
import { StepSheetComponent } from '../step-card/step-sheet.component';
import { UnsentWork } from '../unsent-work';

/**
 * Its fields are spread into the posted step as they are, so their names are those of the request.
 * A null `pin` stands for a job that was closed without asking for a proof.
 */
type Proof =
  { pin: number | null } | { jobCompleteJobConfirmationSign: string; jobCompleteJobConfirmationName: string };

interface Closing {
  imagesData: PhotoSlot;
  signedOffByEndpointStaffName: string;
  /** It was not refused, so that the customer needn't be fetched back for the next try. */
  proof?: Proof;
}

/** At the door or the way station: closes a delivery with a photo and the customer's proof, any other job without. */
@Component({
  selector: 'driver-job-arrived-at-endpoint',
  templateUrl: './driver-job-arrived-at-endpoint.component.html',
  styleUrl: './driver-job-arrived-at-endpoint.component.scss',
  imports: [
    FormsModule,
    HButtonComponent,
    HInputComponent,
    HPointsRoutesMapComponent,
    JobAddressComponent,
    RemoteImageComponent,
    StepSheetComponent,
  ],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class DriverJobArrivedAtEndpointComponent extends StepCard implements OnChanges {
  /** With the path of the proof photo. */
  @Output() readonly envViewJobCompletionModal = new EventEmitter<string>();
  @Output() readonly envViewerBase64Photo = new EventEmitter<string | null>();

  jobContentItems: ItemView[] = [];
  protected closing: Closing = { imagesData: new PhotoSlot({ keepsFormer: true }), signedOffByEndpointStaffName: '' };

  constructor(
    private readonly mediaService: MediaService,
    driverService: DriverService,
    protected readonly vcRef: ViewContainerRef,
    private readonly appService: AppService,
    private readonly element: ElementRef<HTMLElement>,
    private readonly unsentWork: UnsentWork,
    page: PageContext,
    pages: PageStack,
  ) {
    super();

    // Falsy values are dropped, so a stream that tells "nothing entered" doesn't complete the job.
    const pins = driverService.envJobCompletionModalHide.pipe(
      filter(Boolean),
      map((pin) => ({ pin: Number(pin) })),
    );
    const signatures = driverService.envJobWithSigh.pipe(
      map(({ img, customerName }) => ({
        jobCompleteJobConfirmationSign: img,
        jobCompleteJobConfirmationName: customerName,
      })),
    );
    // `takeUntilDestroyed` without an argument needs an injection context, so this subscription
    // has to be made in the constructor.
    merge(pins, signatures)
      .pipe(
        // A proof page tells every timeline in the history, and means the one that it goes back to.
        filter(() => pages.previous === page),
        takeUntilDestroyed(),
      )
      .subscribe((proof) => void this.complete(proof));

    // On a small phone "Confirm" would close a disposal before its question has been seen.
    afterNextRender(() => element.nativeElement.querySelector('h-input')?.scrollIntoView({ block: 'center' }));
  }

  ngOnChanges(): void {
    // What was left for this job and event wins over the fresh `closing`. This has to come before
    // the stored photo is looked at, because that fills the slot of whichever object was taken.
    this.closing = this.unsentWork.take(this.jobData.uuid, this.jobEvent.id, (left) => left ?? this.closing);
    this.jobContentItems = this.jobData.jobContentItems
      .filter((item) => !item.isRejected)
      .map((item) => ({ ...this.jobService.getViewItem(item), name: itemName(item) }));

    const stored = this.jobData.completionConfirmationMediaItemPaths?.[0];
    const { imagesData } = this.closing;
    // A reload must not replace a photo that the driver has just taken, so the stored one goes
    // only into an empty slot.
    if (stored && this.kind.isDelivery && imagesData.state === 'empty') {
      void imagesData.setStored(stored, this.mediaService.transportWeb(stored, null, false));
    }
  }

  async onConfirm(): Promise<void> {
    // A job that is closed already needs no second proof: only its reload is still owed.
    if (!this.kind.isDelivery || this.isAccepted) return this.complete({ pin: null });

    const { imagesData, proof } = this.closing;
    const check = { at: 'proof', fails: imagesData.state !== 'ready', text: 'Upload the proof delivery photo' };
    if (!checkForm(this.element.nativeElement, [check])) return;
    // A proof kept from a failed try is posted again at once. Otherwise this method ends without
    // posting, and `complete` runs when the proof arrives. The photo's `url` is relied on only
    // after the check for 'ready'.
    if (proof) await this.complete(proof);
    else if (this.jobData.contactless) await this.appService.goRoute(['job_with_pin']);
    else this.envViewJobCompletionModal.emit(imagesData.url!);
  }

  /**
   * Only a refusal throws the proof away, so that the next confirmation asks for a new one. After
   * a lost connection it stays. The error is passed on, so the caller still sees the failure.
   */
  protected override send(...step: Parameters<StepCard['send']>): ReturnType<StepCard['send']> {
    return super.send(...step).catch((error) => {
      if (fateOf(error) === 'refused') this.closing.proof = undefined;
      throw error;
    });
  }

  private async complete(proof: Proof): Promise<void> {
    const { kind, closing } = this;
    const { imagesData, signedOffByEndpointStaffName } = closing;
    // Stored before the request, since a failure would otherwise lose it.
    closing.proof = proof;
    // Spreading `false` or an empty value adds no field. A disposal without a photo, for example,
    // posts `pin: null` and the staff name, and no media paths.
    const answer = await this.postStep('jobCompleted', {
      ...proof,
      ...(kind.isDisposal && { signedOffByEndpointStaffName }),
      ...(imagesData.url && { completionConfirmationMediaItemPaths: [imagesData.url] }),
    });
    // With another answer, or an error, the work stays for the next try.
    if (answer === 'accepted') this.unsentWork.forget(this.jobData.uuid);
  }
}
