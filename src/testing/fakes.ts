import { Provider, Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { Device } from '@platform/device';
import { HttpAnswer, HttpRequest, HttpRequests } from '@platform/http';
import { MapEngine } from '@platform/map-view/map-engine';
import { ConnectionType, Network } from '@platform/network';
import { GoOptions, PageStack } from '@platform/page-stack';
import { SecureStorage, Vault } from '@platform/storage';
import { FakeMaps } from './fake-maps';

/** The real storage, without a phone or a browser behind it. */
export function fakeStorage(values: Record<string, string> = {}): SecureStorage {
  const storage = new SecureStorage();
  const vault: Vault = { load: async () => [], set: async () => {}, remove: async () => {}, clear: async () => {} };
  void storage.load(vault);
  for (const [key, value] of Object.entries(values)) void storage.set(key, value);
  return storage;
}

/** What a server says: a status with a JSON body or a text, or an error for no answer at all. */
export type FakeAnswer = { status?: number; json?: unknown; text?: string } | Error;
type Answerer = FakeAnswer | ((request: HttpRequest) => FakeAnswer | Promise<FakeAnswer>);

/**
 * A server: answers by the end of the address, with the method before it where that matters ("POST login"). What is
 * not listed is answered with an empty 200.
 */
export class FakeHttp extends HttpRequests {
  readonly sent: HttpRequest[] = [];

  constructor(public answers: Record<string, Answerer> = {}) {
    super();
  }

  /** The requests to addresses that end so. */
  to(end: string): HttpRequest[] {
    return this.sent.filter(({ method, url }) => `${method} ${url}`.endsWith(end));
  }

  override async send(request: HttpRequest): Promise<HttpAnswer> {
    this.sent.push(request);
    const end = Object.keys(this.answers).find((key) => `${request.method} ${request.url}`.endsWith(key));
    const answerer = end === undefined ? {} : this.answers[end];
    const answer = typeof answerer === 'function' ? await answerer(request) : answerer;
    if (answer instanceof Error) throw answer;
    const { status = 200, json, text = json === undefined ? '' : JSON.stringify(json) } = answer;
    return { status, text, headers: new Headers() };
  }
}

export function fakeHttp(answers?: Record<string, Answerer>): FakeHttp {
  return new FakeHttp(answers);
}

export interface FakeCoreOptions {
  answers?: Record<string, Answerer>;
  stored?: Record<string, string>;
  providers?: Provider[];
}

/** The app's real services on a phone without a screen, with a server that answers as told. */
export function fakeCore({ answers, stored, providers = [] }: FakeCoreOptions = {}) {
  const http = fakeHttp(answers);
  const storage = fakeStorage(stored);
  const network = { type: 'wifi' as ConnectionType, changes: new Subject<ConnectionType>() };
  /** Where the app went, as paths. */
  const visited: string[] = [];
  const pages = {
    current: undefined as { path: string } | undefined,
    size: 1,
    go: async (commands: unknown[], _options?: GoOptions) => {
      const path = commands.join('/');
      pages.current = { path };
      visited.push(path);
      return true;
    },
    has: (path: string) => pages.current?.path === path,
    back: async () => true,
  };
  const device = {
    isIos: false,
    isAndroid: true,
    versionText: '2.3.1',
    info: async () => ({ id: 'phone-1', manufacturer: 'Maker', model: 'Model', system: 'Android 14 - SDK 34' }),
  };
  const maps = new FakeMaps();
  TestBed.resetTestingModule().configureTestingModule({
    providers: [
      { provide: HttpRequests, useValue: http },
      { provide: SecureStorage, useValue: storage },
      { provide: Network, useValue: network },
      { provide: PageStack, useValue: pages },
      { provide: Device, useValue: device },
      { provide: MapEngine, useValue: maps },
      ...providers,
    ],
  });
  return {
    http,
    storage,
    network,
    device,
    visited,
    maps: maps.opened,
    get: <T>(service: Type<T>): T => TestBed.inject(service),
  };
}

/** The texts of the toasts on screen. */
export function toastTexts(): string[] {
  return [...document.querySelectorAll('.toast')].map((toast) => toast.textContent ?? '');
}
