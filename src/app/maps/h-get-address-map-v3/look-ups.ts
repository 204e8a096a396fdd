import type { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';

/** Look-ups of a place, behind the loader. Only the latest counts, and only it is waited for. */
export class LookUps {
  private latest = 0;
  private releaseLoader?: () => void;

  constructor(private readonly loader: Pick<LoadingIndicatorService, 'hold'>) {}

  get isRunning(): boolean {
    return !!this.releaseLoader;
  }

  /** `work` asks `counts` after each wait. A failure ends it without a word. Resolves with whether it still counted. */
  async run(work: (counts: () => boolean) => Promise<void>): Promise<boolean> {
    const ticket = ++this.latest;
    const counts = () => ticket === this.latest;
    this.holdLoader();
    await work(counts).catch(() => {});
    if (!counts()) return false;
    this.drop();
    return true;
  }

  /** Makes the one that is under way old. */
  drop(): void {
    this.latest++;
    this.releaseLoader?.();
    this.releaseLoader = undefined;
  }

  /** No loader shows over the full map, so a look-up that began there needs it once the map has gone. */
  showLoaderAgain(): void {
    if (this.isRunning) this.holdLoader();
  }

  private holdLoader(): void {
    const releaseFormer = this.releaseLoader;
    this.releaseLoader = this.loader.hold();
    releaseFormer?.();
  }
}
