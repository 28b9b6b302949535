import { readFileSync } from 'node:fs';
import type { HttpOptions } from '@capacitor/core';
import type { Page } from '@playwright/test';

export type System = 'android' | 'ios';

interface Call {
  pluginId: string;
  methodName: string;
  callbackId: string;
  options: Record<string, string>;
}

const BRIDGES = {
  android: 'node_modules/@capacitor/android/capacitor/src/main/assets/native-bridge.js',
  ios: 'node_modules/@capacitor/ios/Capacitor/Capacitor/assets/native-bridge.js',
};

/**
 * Runs the app behind Capacitor's own bridge script, with the native side imitated, and resolves to the growing
 * list of plugin calls. The web view itself gets no answer from the shop, as if that were on another origin.
 */
export async function putOnPhone(page: Page, system: System): Promise<Call[]> {
  const secrets = new Map<unknown, unknown>();
  const plugins: Record<string, Record<string, (options: Call['options']) => unknown>> = {
    CapacitorHttp: { request: (options) => request(page, system, options as unknown as HttpOptions) },
    App: {},
    Network: {},
    Device: {
      getInfo: () => ({ model: 'Phone', platform: system, osVersion: '17' }),
      getId: () => ({ identifier: 'phone-1' }),
    },
    SecureStorage: {
      internalGetItem: ({ prefixedKey }) => ({ data: secrets.get(prefixedKey) ?? null }),
      internalSetItem: ({ prefixedKey, data }) => void secrets.set(prefixedKey, data),
      internalRemoveItem: ({ prefixedKey }) => ({ success: secrets.delete(prefixedKey) }),
      internalGetPrefixedKeys: ({ prefix }) => ({
        keys: [...secrets.keys()].filter((key) => String(key).startsWith(prefix ?? '')),
      }),
    },
    SplashScreen: { hide: done },
    SystemBars: { setStyle: done },
    ScreenOrientation: { lock: done },
    PushNotifications: { register: done, checkPermissions: done, requestPermissions: done },
    SocialLogin: { initialize: done },
    FacebookAnalytics: { logEvent: done },
  };

  const calls: Call[] = [];
  await page.exposeFunction('toNative', async (call: Call) => {
    calls.push(call);
    try {
      return {
        ...call,
        success: true,
        data: await plugins[call.pluginId]?.[call.methodName]?.(call.options),
      };
    } catch (error) {
      return { ...call, success: false, error: { message: String(error) } };
    }
  });
  await page.route(/^[^?]*\/(API|velmora|web|corporate|content|gateway|integration|lender)\//, (route) =>
    ['fetch', 'xhr'].includes(route.request().resourceType()) ? route.abort() : route.fallback(),
  );

  const listening = ['addListener', 'removeListener'].map((name) => ({ name, rtype: 'callback' }));
  const headers = Object.entries(plugins).map(([name, methods]) => ({
    name,
    methods: [...Object.keys(methods).map((method) => ({ name: method, rtype: 'promise' })), ...listening],
  }));
  await page.addInitScript(`if (window === top) {
    window.Capacitor = { Plugins: {}, PluginHeaders: ${JSON.stringify(headers)} };
    window.WEBVIEW_SERVER_URL = location.origin;
    const send = (call) => /Listener$/.test(call.methodName) || toNative(call).then(Capacitor.fromNative);
    if (${system === 'ios'}) {
      window.webkit = { messageHandlers: { bridge: { postMessage: send } } };
      window.CapacitorNativeConfig = { httpEnabled: true };
      // WebKit opens a window only while it handles a touch, not after an answer.
      const { open } = window;
      window.open = () => null;
      addEventListener('click', () => {
        window.open = open;
        setTimeout(() => (window.open = () => null));
      }, true);
    } else {
      window.androidBridge = { postMessage: (text) => send(JSON.parse(text)) };
      window.CapacitorHttpAndroidInterface = { isEnabled: () => true };
    }
    ${readFileSync(BRIDGES[system], 'utf8')}
  }`);
  return calls;
}

const done = () => ({});

async function request(page: Page, system: System, { url, method, headers, data, readTimeout }: HttpOptions) {
  const response = await page.request.fetch(url, { method, headers, data, timeout: readTimeout });
  const text = await response.text();
  const isJson = response.headers()['content-type']?.includes('application/json');
  return {
    url,
    status: response.status(),
    headers: response.headers(),
    data: isJson ? parse(text, system) : text,
  };
}

/** What each system makes of a body that calls itself JSON. */
function parse(text: string, system: System): unknown {
  if (system === 'android' && /^".*"$/.test(text)) return text.slice(1, -1);
  try {
    return JSON.parse(text);
  } catch {
    return system === 'android' ? text : 'The data couldn’t be read because it isn’t in the correct format.';
  }
}
