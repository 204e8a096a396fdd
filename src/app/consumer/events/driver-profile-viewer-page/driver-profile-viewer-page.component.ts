/*
 * Loads one driver by the id in the page's parameters and offers his details to the template
 * through getters. All of them read `userDriver`, which is unset until the answer comes, so each
 * has a value for that time: a dash, an empty list or undefined.
 */
import { ChangeDetectionStrategy, Component, OnInit } from '@angular/core';
import { formatUtc, User, type Vehicle } from '@core/models';
import { JobService } from '@core/services/jobs/job.service';
import { AppService } from '@core/services/ui/app.service';
import { PageContext } from '@platform/page-stack';
import { StarsComponent } from '@shared/job/stars/stars.component';
import { PageFrame } from '@shared/page-frame';
import { RemoteImageComponent } from '@shared/remote-image/remote-image.component';

/** A driver's public profile. It never takes the app's loader, so that it can be closed at any moment. */
@Component({
  selector: 'driver-profile-viewer-page',
  templateUrl: './driver-profile-viewer-page.component.html',
  styleUrl: './driver-profile-viewer-page.component.scss',
  imports: [PageFrame, RemoteImageComponent, StarsComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class DriverProfileViewerPageComponent implements OnInit {
  userDriver?: User;
  protected isLoading = false;

  constructor(
    private readonly page: PageContext,
    private readonly appService: AppService,
    private readonly jobService: JobService,
  ) {}

  /**
   * Without an id nothing is requested, and the page stays with its dashes.
   */
  ngOnInit(): void {
    const uuid = this.page.params['uuidDriver'];
    if (uuid) void this.load(uuid);
  }

  get driverRating(): number | null | undefined {
    return this.userDriver?.driver?.rating;
  }

  get joinedVendaroSinceValue(): string {
    return formatUtc(this.userDriver?.created_at, 'MMMM yyyy') ?? '-';
  }

  get hasTrailerValue(): string {
    return this.yesOrNo('hasTrailer');
  }

  get hasPickupRacksValue(): string {
    return this.yesOrNo('hasRacks');
  }

  get gallery(): string[] {
    return this.vehicle?.vehicleImages ?? [];
  }

  goPrev(): void {
    this.appService.goBack();
  }

  /**
   * The first vehicle speaks for the driver, in the gallery as in both yes-or-no lines. An empty
   * list gives undefined.
   */
  private get vehicle(): Vehicle | undefined {
    return this.userDriver?.driver?.vehicles[0];
  }

  /**
   * A dash means that no vehicle is known, `No` that the known one lacks the feature.
   */
  private yesOrNo(feature: 'hasTrailer' | 'hasRacks'): string {
    if (!this.vehicle) return '-';
    return this.vehicle[feature] ? 'Yes' : 'No';
  }

  private async load(uuid: string): Promise<void> {
    this.isLoading = true;
    // The request has reported its failure.
    const json = await this.jobService.getDriverDetail(uuid).catch(() => null);
    // Reached after a failure too, because the `catch` has turned it into null.
    this.isLoading = false;
    if (json) this.userDriver = new User(json);
  }
}
