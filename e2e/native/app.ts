import { type Method, Plugin, type System } from './plugin.ts';

/** The app's place on the phone: in front or away, and Android's back key. */
export class App extends Plugin {
  readonly name = 'App';
  readonly methods: Record<string, Method> = {
    getInfo: () => ({ id: 'app.vendaro', name: 'Vendaro', version: '9.8.7', build: '1' }),
  };
  isInFront = true;
  private readonly system: System;

  constructor(system: System) {
    super();
    this.system = system;
  }

  leave(): Promise<void> {
    return this.setActive(false);
  }

  comeBack(): Promise<void> {
    return this.setActive(true);
  }

  pressBack(): Promise<void> {
    if (this.system === 'ios') throw new Error('An iPhone has no back key.');
    return this.emit('backButton', { canGoBack: false }, { keep: true });
  }

  /** A question of the system comes and goes. Android tells only its end. */
  async systemDialog(): Promise<void> {
    if (this.system === 'ios') await this.leave();
    await this.comeBack();
  }

  private setActive(isActive: boolean): Promise<void> {
    this.isInFront = isActive;
    return this.emit('appStateChange', { isActive });
  }
}
