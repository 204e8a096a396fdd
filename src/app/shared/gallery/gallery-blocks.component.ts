/*
 * Feeds the template with one made-up job, a short route and its map pins, so that the address,
 * map, rating, picture and signature blocks can be shown without loading a job. The data is fixed
 * when the component is created. The two maps get their camera only after the view exists, and
 * from then on `turn` and `keep` answer to the user.
 */
import { AfterViewInit, ChangeDetectionStrategy, Component, ViewChild } from '@angular/core';
import { EnvironmentManagerService } from '@core/environment/environment-manager.service';
import { Job } from '@core/models';
import { jpegDataUrl } from '@platform/images';
import { MapPin } from '@platform/map-view/map-engine';
import { MapViewComponent } from '@platform/map-view/map-view.component';
import { SignaturePadComponent } from '@platform/signature-pad.component';
import { HButtonComponent } from '../h-button/h-button.component';
import { DollarsPipe } from '../job/dollars';
import { ItemRowComponent } from '../job/item-row/item-row.component';
import { JobAddressComponent } from '../job/job-address/job-address.component';
import { jobKind } from '../job/job-kind';
import { StarsComponent } from '../job/stars/stars.component';
import { RemoteImageComponent } from '../remote-image/remote-image.component';

/**
 * The three points form a right angle: `FROM` and `CORNER` share a latitude, `CORNER` and `TO` a
 * longitude. The route thus runs west and then north.
 */
const FROM = { latitude: 33.4803, longitude: -112.0632 };
const CORNER = { latitude: 33.4803, longitude: -112.0738 };
const TO = { latitude: 33.4949, longitude: -112.0738 };
const PHOENIX = { city: 'Phoenix', state: { postalCode: 'AZ' } };

/** The blocks that the screens of a job are made of. */
@Component({
  selector: 'gallery-blocks',
  templateUrl: './gallery-blocks.component.html',
  styleUrl: './gallery-section.scss',
  styles: `
    .blue {
      background: var(--blue);
      color: var(--text-light);
    }
    signature-pad {
      border: 1px solid var(--text);
    }
  `,
  imports: [
    DollarsPipe,
    HButtonComponent,
    ItemRowComponent,
    JobAddressComponent,
    MapViewComponent,
    RemoteImageComponent,
    SignaturePadComponent,
    StarsComponent,
  ],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class GalleryBlocksComponent implements AfterViewInit {
  @ViewChild('small') small!: MapViewComponent;
  @ViewChild('picker') picker!: MapViewComponent;

  /**
   * The two addresses fill different optional parts: the first a business name, suite, note and
   * gate code, the second an apartment, floor and elevator.
   */
  readonly job = new Job({
    subtype: { name: 'retail' },
    consumer: { name: 'Carla Reyes' },
    startpointAddress: {
      ...PHOENIX,
      businessName: 'Saguaro Market',
      lineOne: '731 E Thomas Rd',
      suite: '4',
      zipcode: '85014',
      additionalInfoByVendaro: 'Loading dock behind the store',
      gateCode: '77',
    },
    endpointAddress: {
      ...PHOENIX,
      lineOne: '4100 N Central Ave',
      apartment: '12',
      zipcode: '85012',
      floor: 3,
      elevator: 0,
    },
  });
  /**
   * Computed once from `job`, which therefore has to be declared above it.
   */
  readonly kind = jobKind(this.job);
  /** Stored pictures need a session. */
  readonly photo = '/media/get/sofa.png';
  readonly route = [FROM, CORNER, TO];
  readonly pins: MapPin[] = [
    { id: 'A', title: 'A', at: FROM, image: 'assets/img/map/startPoint.png', width: 40 },
    { id: 'B', title: 'B', at: TO, image: 'assets/img/map/endPoint.png', width: 40 },
    { id: 'D', title: 'D', at: CORNER, image: 'assets/img/map/driverPoint.png', width: 48, anchor: 'middle' },
  ];
  /**
   * The added pin has the word 'centre' where the others have coordinates.
   */
  readonly pickerPins: MapPin[] = [
    ...this.pins,
    { id: 'Ad', title: 'Ad', at: 'centre', image: 'assets/img/map/addressPoint.png', width: 40 },
  ];
  mapEvent = 'Drag the map, or tap a pin.';
  signature: string | null = null;

  constructor(readonly envService: EnvironmentManagerService) {}

  ngAfterViewInit(): void {
    this.small.fit(this.route);
    this.picker.moveTo({ centre: { latitude: 33.484, longitude: -112.069 }, zoom: 14 });
  }

  /**
   * Turns 45 degrees further from the present bearing: 0, 45, 90 and so on. Without a camera it
   * counts from 0.
   */
  turn(): void {
    this.picker.moveTo({ bearing: (this.picker.camera?.bearing ?? 0) + 45 });
  }

  /**
   * An untouched pad gives null, not a picture of an empty sheet.
   */
  keep(pad: SignaturePadComponent): void {
    this.signature = pad.isEmpty ? null : jpegDataUrl(pad.picture());
  }
}
