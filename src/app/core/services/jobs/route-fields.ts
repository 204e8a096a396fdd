import { Injectable } from '@angular/core';
import { SessionService } from '../session/session.service';
import { AppService } from '../ui/app.service';
import type { Coordinates, RouteSummary } from '../places/google-geocode.service';

/** Owns the steps, distance and durations that `AppService` holds: they belong to one destination. */
@Injectable({ providedIn: 'root' })
export class RouteFields {
  private destination?: string;

  constructor(
    private readonly app: AppService,
    session: SessionService,
  ) {
    session.envSessionWiped.subscribe(() => {
      this.destination = undefined;
      this.clear();
    });
  }

  /**
   * Clears what was another destination's; the same door is another one in the next job. Returns what writes a route
   * there, until somebody heads elsewhere.
   */
  headFor(point: Coordinates | undefined, jobUuid?: string): (route: RouteSummary) => void {
    const destination = [jobUuid, point?.latitude, point?.longitude].join();
    if (destination !== this.destination) this.clear();
    this.destination = destination;
    return (route) => {
      if (destination === this.destination) this.write(route);
    };
  }

  clear(): void {
    const { app } = this;
    app.steps = app.distance = app.duration = app.durationInTraffic = undefined;
  }

  private write({ steps, distance, duration, durationInTraffic }: RouteSummary): void {
    if (!steps) return;
    this.app.steps = steps;
    this.app.distance = distance ?? undefined;
    this.app.duration = duration ?? undefined;
    // Null: the answer has none. Left out: the caller doesn't tell it.
    if (durationInTraffic !== undefined) this.app.durationInTraffic = durationInTraffic ?? undefined;
  }
}
