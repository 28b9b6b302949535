interface Call {
  plugin: string;
  method: string;
  options: unknown;
}

interface Listener {
  plugin: string;
  event: string;
  callback: (data: unknown) => void;
}

export interface TestPhone {
  /** The app's plugin calls, in order. */
  calls: Call[];
  emit(plugin: string, event: string, data?: unknown): void;
  isListening(plugin: string, event: string): boolean;
}

declare global {
  interface Window {
    phone?: TestPhone;
  }
}

/**
 * Plays a phone for the app, as `window.phone`. Has to be called before the app starts. `answers` lists the phone's
 * plugins with the results of their methods, such as
 * `{ PushNotifications: { checkPermissions: { receive: 'granted' }, register: null } }`. A method whose result has an
 * `error` rejects.
 *
 * The function uses nothing from outside its own body: browser tests hand it to `addInitScript`, which sends only its
 * text into the page.
 */
export function installPhone(answers: Record<string, Record<string, unknown>>): TestPhone {
  const listeners = new Map<string, Listener>();
  const phone: TestPhone = {
    calls: [],
    isListening: (plugin, event) =>
      [...listeners.values()].some((listener) => listener.plugin === plugin && listener.event === event),
    emit(plugin, event, data) {
      for (const listener of [...listeners.values()])
        if (listener.plugin === plugin && listener.event === event) listener.callback(data);
    },
  };

  const bridge = {
    PluginHeaders: Object.entries(answers).map(([name, methods]) => ({
      name,
      methods: [
        ...Object.keys(methods).map((method) => ({ name: method, rtype: 'promise' })),
        { name: 'addListener', rtype: 'callback' },
        { name: 'removeListener', rtype: 'callback' },
      ],
    })),
    async nativePromise(plugin: string, method: string, options: unknown) {
      phone.calls.push({ plugin, method, options });
      const answer = answers[plugin]?.[method] as { error?: string } | null;
      if (answer?.error) throw new Error(answer.error);
      return answer;
    },
    nativeCallback(
      plugin: string,
      method: string,
      { eventName, callbackId }: { eventName: string; callbackId?: string },
      callback: Listener['callback'],
    ) {
      if (method === 'removeListener') return listeners.delete(callbackId ?? '');
      const id = crypto.randomUUID();
      listeners.set(id, { plugin, event: eventName, callback });
      return id;
    },
  };
  const page = window as unknown as { Capacitor?: object };
  page.Capacitor = Object.assign(page.Capacitor ?? {}, bridge);
  window.phone = phone;
  return phone;
}
