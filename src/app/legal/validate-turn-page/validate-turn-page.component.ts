/*
 * Shows a fixed title and offers the driver one action, which starts the driver check of the load
 * service again. Nothing here routes by itself, so the page that comes next is up to that check.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { LoadService } from '@core/services/session/load.service';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { runOnce } from '@core/services/ui/run-once';
import { PageFrame } from '@shared/page-frame';

/** Tells a new driver that the background check is under way. It has no way back. */
@Component({
  selector: 'validate-turn-page',
  templateUrl: './validate-turn-page.component.html',
  styleUrl: './validate-turn-page.component.scss',
  host: { class: 'scenery' },
  imports: [PageFrame],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class ValidateTurnPageComponent {
  readonly titlePage = 'INFORMATION';

  /**
   * Needs the loader at construction time, so it relies on the constructor parameters being
   * assigned before the field initializers run.
   */
  private readonly once = runOnce(this.loader);

  constructor(
    private readonly loadService: LoadService,
    private readonly loader: LoadingIndicatorService,
  ) {}

  async onBackToCorrect(): Promise<void> {
    await this.once(() => this.loadService.goCheckDriverErrorRegitry());
  }
}
