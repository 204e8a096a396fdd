import { Injectable } from '@angular/core';
import { firstValueFrom, Subject, takeUntil } from 'rxjs';
import { filter } from 'rxjs/operators';
import { Query } from '@platform/page-stack';
import { AppService, RobotStep } from '../ui/app.service';
import { DriverService } from '../drivers/driver.service';
import { SessionService } from '../session/session.service';

export interface EditTypeAuthValues {
  typeAuth?: unknown;
  /** "customer" is the consumer's side, anything else the driver's. */
  role?: unknown;
}

export interface GoRouteValues {
  routArr: readonly unknown[];
  animatedType: string | null;
  clearHistory: boolean;
  queryParams?: Query;
}

export type AlgorutmStep =
  | { type: 'editTypeAuth'; values: EditTypeAuthValues }
  | { type: 'goRoute'; values: GoRouteValues }
  | { type: 'openChat' }
  | { type: 'selectTabChat'; values: { chatId: unknown } };

/** Walks the app to what a tapped notification is about. Each step ends when its screen tells so. */
@Injectable({ providedIn: 'root' })
export class RobotService {
  /** The script. Set a new list, then run it. */
  algorutm: AlgorutmStep[] = [];
  private readonly ended = new Subject<void>();
  /** The notification is for the other side of the app: the pages of this one make way. */
  private hasChangedSide = false;

  constructor(
    private readonly sessionService: SessionService,
    private readonly driverService: DriverService,
    private readonly appService: AppService,
  ) {
    sessionService.envSessionWiped.subscribe(() => this.end());
    appService.envPublishNewVersionApp.subscribe(() => this.end());
  }

  /** A run that still waits for its screen ends here: the new script has taken its place. */
  async runAlgorutm(): Promise<void> {
    this.ended.next();
    this.hasChangedSide = false;
    const steps = this.algorutm;
    while (steps.length && this.algorutm === steps) {
      await this.run(steps[0], steps.length === 1);
      steps.shift();
    }
  }

  async editTypeAuth({ role }: EditTypeAuthValues): Promise<void> {
    const side = role === 'customer' ? 'consumer' : 'driver';
    this.hasChangedSide = (await this.sessionService.getTypeLogin()) !== side;
    if (side === 'driver') return this.driverService.enterDriverSide();
    if (!this.hasChangedSide) return;
    this.driverService.leaveDriverSide();
    await this.sessionService.saveTypeLogin('consumer');
  }

  async goRoute({ routArr, animatedType, clearHistory, queryParams }: GoRouteValues, isLast = false): Promise<void> {
    const steps = this.algorutm;
    const isDone = this.acknowledged((step) => step.type === 'goRoute' && this.arraysIdentical(step.routArr, routArr));
    const cleared = clearHistory && (this.hasChangedSide || 'aboveWork');
    const isOpen = await this.appService.goRoute(routArr, animatedType, cleared, queryParams).catch(() => false);
    if (!isOpen && this.algorutm === steps) this.end();
    // Not every screen tells that it stands, and after the last step nothing waits for it.
    if (!isLast) await isDone;
  }

  async openChat(): Promise<void> {
    const isDone = this.acknowledged((step) => step.type === 'openChat');
    this.appService.envGoItemRobot.emit({ type: 'openChat' });
    await isDone;
  }

  async selectTabChat({ chatId }: { chatId: unknown }): Promise<void> {
    const isDone = this.acknowledged((step) => step.type === 'selectTabChat');
    this.appService.envGoItemRobot.emit({ type: 'selectTabChat', chatId });
    await isDone;
  }

  arraysIdentical(a: readonly unknown[], b: readonly unknown[]): boolean {
    return a.length === b.length && a.every((value, i) => value === b[i]);
  }

  private async run(step: AlgorutmStep, isLast: boolean): Promise<void> {
    switch (step.type) {
      case 'editTypeAuth':
        return this.editTypeAuth(step.values);
      case 'goRoute':
        return this.goRoute(step.values, isLast);
      case 'openChat':
        return this.openChat();
      case 'selectTabChat':
        return this.selectTabChat(step.values);
    }
  }

  private acknowledged(fits: (step: RobotStep) => boolean): Promise<unknown> {
    const steps = this.appService.envEndItemRobot.pipe(filter(fits), takeUntil(this.ended));
    return firstValueFrom(steps, { defaultValue: undefined });
  }

  private end(): void {
    this.algorutm = [];
    this.ended.next();
  }
}
