import type { Page } from '@playwright/test';
import type { App } from './app.ts';
import { Plugin, type System } from './plugin.ts';

/** Only Android tells "approximate" from "precise". */
type Choice = 'precise' | 'approximate' | 'refused';

/** Asks as the real plugin does. The position is the browser's, so it is set as in any other journey. */
export class Location extends Plugin {
  readonly name = 'Geolocation';
  readonly methods = {
    checkPermissions: () => this.permissions(),
    requestPermissions: () => this.requestPermissions(),
    getCurrentPosition: (options: { enableHighAccuracy: boolean }) => this.read(options.enableHighAccuracy),
  };
  /** The phone's switch for location services. Asked to turn them on, the user says no. */
  isOn = true;
  /** What the user says when the system asks. */
  answer: Choice = 'precise';
  /** What stands in the phone's settings; nothing until the user was asked. */
  choice?: Choice;
  /** How often the system has asked the user. */
  prompts = 0;
  private readonly system: System;
  private readonly app: App;
  private readonly page: Page;

  constructor(system: System, app: App, page: Page) {
    super();
    this.system = system;
    this.app = app;
    this.page = page;
  }

  private permissions() {
    if (!this.isOn) throw new Error('Location services are not enabled.');
    const refused = this.system === 'ios' ? 'denied' : 'prompt-with-rationale';
    const state = (isGranted: boolean) => (isGranted ? 'granted' : this.choice ? refused : 'prompt');
    return { location: state(this.allows(true)), coarseLocation: state(this.allows(false)) };
  }

  private async requestPermissions() {
    if (this.isOn) await this.askFor(true);
    return this.permissions();
  }

  private async read(precise: boolean) {
    await this.askFor(precise);
    if (!this.allows(false)) throw new Error('Location permission request was denied.');
    if (!this.isOn) {
      if (this.system === 'android') await this.prompt();
      throw new Error('Location services are not enabled.');
    }
    return this.page.evaluate(async () => {
      const { coords } = await new Promise<GeolocationPosition>((resolve, reject) =>
        navigator.geolocation.getCurrentPosition(resolve, reject, { maximumAge: Infinity }),
      );
      return { coords: coords.toJSON(), timestamp: Date.now() };
    });
  }

  private allows(precise: boolean): boolean {
    return this.choice === 'precise' || (this.choice === 'approximate' && (!precise || this.system === 'ios'));
  }

  /** An iPhone asks only once; Android whenever something is missing. */
  private async askFor(precise: boolean): Promise<void> {
    if (this.allows(precise) || (this.system === 'ios' && this.choice)) return;
    this.choice = this.answer;
    await this.prompt();
  }

  private prompt(): Promise<void> {
    this.prompts++;
    return this.app.systemDialog();
  }
}
