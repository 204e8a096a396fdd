import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import type { Page } from '@playwright/test';
import type { Plugin, System } from './plugin.ts';

const SCRIPTS = {
  android: '@capacitor/android/capacitor/src/main/assets/native-bridge.js',
  ios: '@capacitor/ios/Capacitor/Capacitor/assets/native-bridge.js',
};

export interface NativeCall {
  callbackId: string;
  pluginId: string;
  methodName: string;
  options: Record<string, unknown>;
}

interface WebView {
  Capacitor: { fromNative(result: object): void };
  appStarted(): void;
  toNative(json: string): void;
}

/** Runs Capacitor's own bridge script in the page and hands its calls to the plugins. The list it returns gets every call. */
export async function connectBridge(page: Page, system: System, plugins: Plugin[]): Promise<NativeCall[]> {
  const calls: NativeCall[] = [];
  await page.exposeFunction('appStarted', () => plugins.forEach(({ listeners }) => listeners.clear()));
  await page.exposeFunction('toNative', async (json: string) => {
    const call: NativeCall = JSON.parse(json);
    // The bridge also posts the console and uncaught errors, which the test has from the browser.
    const plugin = plugins.find(({ name }) => name === call.pluginId);
    if (!plugin) return;
    calls.push(call);
    await carryOut(page, plugin, call);
  });

  const headers = plugins.map(({ name, methods }) => ({
    name,
    methods: [
      ...['addListener', 'removeListener'].map((name) => ({ name, rtype: 'callback' })),
      ...Object.keys(methods).map((name) => ({ name, rtype: 'promise' })),
    ],
  }));
  const script = readFileSync(createRequire(import.meta.url).resolve(SCRIPTS[system]), 'utf8');
  // One script, since the order of several is not promised.
  await page.addInitScript(`if (window === top) {
    (${prepareWebView})(${JSON.stringify(system)}, ${JSON.stringify(headers)});
    ${script}
  }`);
  return calls;
}

async function carryOut(page: Page, plugin: Plugin, { callbackId, methodName, options }: NativeCall): Promise<void> {
  const reply = (result: object) =>
    page
      .evaluate((result) => (window as unknown as WebView).Capacitor.fromNative(result), { callbackId, ...result })
      // The app may have ended meanwhile.
      .catch(() => {});

  if (methodName === 'addListener') {
    await plugin.addListener(callbackId, String(options['eventName']), (data) => reply({ success: true, data }));
  } else if (methodName === 'removeListener') {
    plugin.listeners.delete(String(options['callbackId']));
  } else {
    try {
      await reply({ success: true, data: await plugin.methods[methodName](options as never) });
    } catch (error) {
      await reply({ success: false, error: { message: (error as Error).message } });
    }
  }
}

/** Runs in the page: what the native app puts there before the bridge script. */
function prepareWebView(system: System, PluginHeaders: object[]): void {
  const { appStarted, toNative } = window as unknown as WebView;
  const ports = {
    android: {
      androidBridge: { postMessage: toNative },
      CapacitorHttpAndroidInterface: { isEnabled: () => true },
    },
    ios: {
      webkit: { messageHandlers: { bridge: { postMessage: (call: object) => toNative(JSON.stringify(call)) } } },
      CapacitorNativeConfig: { httpEnabled: true },
    },
  };
  Object.assign(window, ports[system], {
    // Not the page's real address, or the bridge would take the back end for the app's own files.
    WEBVIEW_SERVER_URL: 'https://localhost',
    Capacitor: { Plugins: {}, PluginHeaders },
  });
  appStarted();
}
