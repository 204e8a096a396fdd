export type System = 'android' | 'ios';

/** Gets the options of a call. What it returns is the answer; what it throws rejects the call. */
export type Method = (options: never) => unknown;

type Listener = (data: object) => Promise<void>;

/** The native half of a Capacitor plugin. Its state belongs to the phone, and outlives a restart of the app. */
export abstract class Plugin {
  /** The name under which the plugin's package registers it. */
  abstract readonly name: string;
  abstract readonly methods: Record<string, Method>;
  readonly listeners = new Map<string, { event: string; tell: Listener }>();
  private kept: { event: string; data: object }[] = [];

  async addListener(id: string, event: string, tell: Listener): Promise<void> {
    this.listeners.set(id, { event, tell });
    const due = this.kept.filter((one) => one.event === event);
    this.kept = this.kept.filter((one) => one.event !== event);
    for (const { data } of due) await tell(data);
  }

  /** With `keep`, an event that nobody listens to waits for the first listener: Capacitor's `retainUntilConsumed`. */
  protected async emit(event: string, data: object, { keep = false } = {}): Promise<void> {
    const listeners = [...this.listeners.values()].filter((one) => one.event === event);
    if (keep && !listeners.length) this.kept.push({ event, data });
    for (const { tell } of listeners) await tell(data);
  }
}

/** A plugin without state or events. */
export class PlainPlugin extends Plugin {
  readonly name: string;
  readonly methods: Record<string, Method>;

  constructor(name: string, methods: Record<string, Method>) {
    super();
    this.name = name;
    this.methods = methods;
  }
}
