/*
 * Gives the maps that extend it a shared view, pins and line width, and answers a tap for the
 * driver's position by storing it in the subclass's `ownPosition` and centring the view on it.
 */
import { Directive, inject, ViewChild } from '@angular/core';
import { EnvironmentManagerService } from '@core/environment/environment-manager.service';
import { AppService } from '@core/services/ui/app.service';
import type { MapPin, MapPoint } from '@platform/map-view/map-engine';
import { MapViewComponent } from '@platform/map-view/map-view.component';

/** What the map of all stops and the map of one have in common. */
@Directive()
export abstract class RouteMap {
  /**
   * Static, so it is set before the first change detection; the map must not stand inside a
   * conditional block of the template.
   */
  @ViewChild(MapViewComponent, { static: true }) view!: MapViewComponent;

  protected readonly app = inject(AppService);
  protected readonly tiles = inject(EnvironmentManagerService).env;
  protected readonly lineWidth = 5;
  protected pins: MapPin[] = [];

  abstract ownPosition?: MapPoint;

  protected async onLocationTapped(): Promise<void> {
    // A failed lookup ends like an empty one: position and view stay as they were.
    const centre = await this.app.getLocation().catch(() => undefined);
    if (!centre) return;
    this.ownPosition = centre;
    this.view.moveTo({ centre });
  }
}
