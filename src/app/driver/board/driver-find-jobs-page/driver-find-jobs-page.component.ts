import { ChangeDetectionStrategy, Component } from '@angular/core';
import { HDriverTabComponent } from '@shared/h-driver-tab/h-driver-tab.component';
import { PageFrame } from '@shared/page-frame';
import { HPointsRoutesMapComponent } from '../../../maps/h-points-routes-map/h-points-routes-map.component';

/** Stands in for a map of jobs to find; only its route leads to it. */
@Component({
  selector: 'driver-find-jobs-page',
  template: `
    <h1 class="visually-hidden">Find jobs</h1>
    <main><h-points-routes-map [isFullHeight]="true" [isDemo]="true" /></main>
    <h-driver-tab [tabSelectedIndex]="1" />
    <version-app-page />
  `,
  styles: `
    main {
      --map-top: var(--safe-top);

      display: flex;
      flex-direction: column;
      padding: 0;
      mask-image: none;
    }
  `,
  host: { class: 'scenery' },
  imports: [PageFrame, HDriverTabComponent, HPointsRoutesMapComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class DriverFindJobsPageComponent {}
