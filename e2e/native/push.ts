import type { App } from './app.ts';
import { Plugin } from './plugin.ts';

export interface Notification {
  title?: string;
  body?: string;
  data: Record<string, string>;
}

/** Push messages, on a phone whose user allows them when asked. */
export class Push extends Plugin {
  readonly name = 'FirebaseMessaging';
  readonly token = 'push-token-of-the-phone';
  readonly methods = {
    checkPermissions: () => ({ receive: this.permission }),
    requestPermissions: async () => {
      if (this.permission === 'prompt') await this.app.systemDialog();
      this.permission = 'granted';
      return { receive: this.permission };
    },
    getToken: () => ({ token: this.token }),
  };
  private permission = 'prompt';
  private readonly app: App;

  constructor(app: App) {
    super();
    this.app = app;
  }

  /** A message comes while the app is open. */
  receive(notification: Notification): Promise<void> {
    return this.emit('notificationReceived', { notification }, { keep: true });
  }

  /** The user taps a notification that the system shows, which brings the app to the front. */
  async tap(notification: Notification): Promise<void> {
    await this.emit('notificationActionPerformed', { actionId: 'tap', notification }, { keep: true });
    if (!this.app.isInFront) await this.app.comeBack();
  }
}
