import type { Page } from '@playwright/test';
import { test as base } from '../app.ts';
import { App } from './app.ts';
import { connectBridge } from './bridge.ts';
import { Keystore } from './keystore.ts';
import { Location } from './location.ts';
import { Http, Network } from './network.ts';
import { PlainPlugin, type System } from './plugin.ts';
import { Push } from './push.ts';

const DEVICES = {
  android: { platform: 'android', manufacturer: 'Test', model: 'Phone', osVersion: '14', androidSDKVersion: 34 },
  ios: { platform: 'ios', manufacturer: 'Test', model: 'Phone', osVersion: '17.5', iOSVersion: 170500 },
};

const done = () => {};

/** A plugin or method that is missing here rejects in the app as "not implemented". */
function pluginsOf(system: System, page: Page) {
  const app = new App(system);
  const network = new Network();
  return {
    app,
    network,
    http: new Http(network),
    keystore: new Keystore(),
    location: new Location(system, app, page),
    push: new Push(app),
    device: new PlainPlugin('Device', {
      getId: () => ({ identifier: 'abcdef0123456789' }),
      getInfo: () => DEVICES[system],
      getBatteryInfo: () => ({ batteryLevel: 0.5, isCharging: false }),
    }),
    keyboard: new PlainPlugin('Keyboard', system === 'ios' ? { setAccessoryBarVisible: done } : {}),
    // An iPhone shows the page within the app.
    browser: new PlainPlugin('Browser', { open: () => (system === 'android' ? app.leave() : undefined) }),
    settings: new PlainPlugin('NativeSettings', { open: () => app.leave() }),
    keepAwake: new PlainPlugin('KeepAwake', { keepAwake: done, allowSleep: done }),
  };
}

async function simulate(system: System, page: Page) {
  const plugins = pluginsOf(system, page);
  await plugins.network.serveWebView(page);
  const calls = await connectBridge(page, system, Object.values(plugins));
  return {
    ...plugins,
    /** The options of each call of a method, such as "Geolocation.getCurrentPosition". */
    calls: (method: string) =>
      calls.filter(({ pluginId, methodName }) => `${pluginId}.${methodName}` === method).map(({ options }) => options),
    /** Ends the app and starts it again; only what the native side holds is left. */
    restart: async (whileClosed?: () => unknown) => {
      await page.evaluate(() => sessionStorage.clear());
      await page.goto('about:blank');
      for (const { listeners } of Object.values(plugins)) listeners.clear();
      await whileClosed?.();
      plugins.app.isInFront = true;
      await page.goto('/');
    },
  };
}

export type NativeSide = Awaited<ReturnType<typeof simulate>>;

/** A test that takes `android` or `iphone` has its `phone` run as the installed app, and steers the native side. */
export const test = base.extend<{ android: NativeSide; iphone: NativeSide }>({
  android: async ({ phone }, use) => use(await simulate('android', phone.page)),
  iphone: async ({ phone }, use) => use(await simulate('ios', phone.page)),
});
