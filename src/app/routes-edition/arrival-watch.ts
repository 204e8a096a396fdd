import { inject } from '@angular/core';
import { EnvironmentManagerService } from '@core/environment/environment-manager.service';
import type { RouteAddress } from '@core/models';
import { GoogleGeocodeService } from '@core/services/places/google-geocode.service';
import type { MapPoint } from '@platform/map-view/map-engine';
import { latLng, pointOf } from '../maps/job-map/map-plan';

const ARRIVAL_METRES = 200;

/** Whether the driver stands at a target, by the last position that it was told. */
export class ArrivalWatch {
  private readonly geocode = inject(GoogleGeocodeService);
  private readonly environment = inject(EnvironmentManagerService);

  position?: MapPoint;

  constructor(private readonly address: () => RouteAddress | null | undefined) {}

  get target(): MapPoint | undefined {
    return pointOf(this.address());
  }

  get hasArrived(): boolean {
    const { position, target } = this;
    // Nobody could ever come near an address without coordinates.
    if (!target) return true;
    if (!position) return false;
    if (this.environment.envType !== 'prod') return true;
    return this.geocode.getDistanse([latLng(position), latLng(target)]) < ARRIVAL_METRES;
  }
}
