/*
 * Reads the last route from AppService at each change detection and turns it into an arrival time
 * and up to two turns. No event announces a new route, so the check itself does the polling.
 */
import { ChangeDetectionStrategy, Component, DoCheck, Input } from '@angular/core';
import { format } from 'date-fns';
import type { DirectionStep } from '@core/services/places/google-geocode.service';
import { AppService } from '@core/services/ui/app.service';
import { Turn, turnOf } from './turns';

/** How far away the driver's next address is, and the first two turns there, as the last route tells. */
@Component({
  selector: 'h-driver-google-maps-direction-steps',
  templateUrl: './h-driver-google-maps-direction-steps.component.html',
  styleUrl: './h-driver-google-maps-direction-steps.component.scss',
  host: { class: 'rows flush' },
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class HDriverGoogleMapsDirectionStepsComponent implements DoCheck {
  @Input() isShowDuration = true;
  @Input() isShowSteps = true;
  @Input() isDisposal = false;
  @Input() isNew = false;
  @Input() isWaste = false;
  /** Changes nothing: yellow is what is left. */
  @Input() isUsed = false;

  protected turns: Turn[] = [];
  protected arrival = '';
  private steps?: DirectionStep[];

  constructor(protected readonly app: AppService) {}

  /**
   * Waste outranks new, and new outranks disposal: new with waste gives "waste", while new with
   * disposal gives "new".
   */
  protected get kitClass(): string {
    if (this.isNew && !this.isWaste) return 'new';
    return this.isWaste || this.isDisposal ? 'waste' : 'used';
  }

  ngDoCheck(): void {
    const seconds = this.app.durationInTraffic?.value ?? 0;
    // Computed anew at each check, since the arrival moves with the clock even if the duration
    // doesn't. Zero or a missing duration shows dashes.
    this.arrival = seconds > 0 ? format(Date.now() + seconds * 1000, 'h:mm aaa') : '--:--';
    // Parsing HTML at each check would be wasteful, so the turns are rebuilt only for another
    // array. Steps changed in place would go unnoticed.
    if (this.steps === this.app.steps) return;
    this.steps = this.app.steps;
    this.turns = (this.steps ?? []).slice(0, 2).map(turnOf);
  }
}
