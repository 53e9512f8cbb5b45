import { type Plugin, runnerImport } from 'vite';

const SWITCHES = 't_sdk_cop_default_cop';

const kindOf = (value: unknown): string => {
  if (Array.isArray(value)) return 'a list';
  if (typeof value === 'object') return value ? 'a table' : 'null';
  return typeof value === 'string' ? 'a text' : `a ${typeof value}`;
};

/** What is wrong with the text of a build's settings; null when nothing is. */
export function settingsFault(text: string, builtIn: Record<string, unknown>): string | null {
  let settings: Record<string, unknown>;
  try {
    settings = JSON.parse(text);
  } catch (error) {
    // The rest of the message may quote a credential.
    const [place = ''] = (error as Error).message.match(/ at position \d+/) ?? [];
    return `is no JSON${place}`;
  }
  if (kindOf(settings) !== 'a table') return 'must be a JSON object of keys and values';
  for (const [key, value] of Object.entries(settings)) {
    if (!Object.hasOwn(builtIn, key)) return `has the unknown key "${key}" (switches go into "${SWITCHES}")`;
    // A key that is null until it is set takes a number.
    const wanted = kindOf(builtIn[key] ?? 0);
    if (kindOf(value) !== wanted) return `needs ${wanted} for "${key}", not ${kindOf(value)}`;
  }
  const wrong = Object.entries(settings[SWITCHES] ?? {}).find(([, value]) => typeof value !== 'string');
  return wrong ? `needs a text for the switch "${wrong[0]}"` : null;
}

/** Stops a build, and the server, whose `VITE_SDK_SETTINGS` would not do what their writer meant. */
export function sdkSettings(): Plugin {
  return {
    name: 'sdk-settings',
    async configResolved({ env, root }) {
      const text = env['VITE_SDK_SETTINGS'];
      if (!text) return;
      const { module } = await runnerImport<typeof import('../sdk/config/builtIn')>(
        `${root}/sdk/config/builtIn.ts`,
      );
      const fault = settingsFault(text, module.builtInConfig());
      if (!fault) return;
      // One line: a stack would only hide it.
      const line = `VITE_SDK_SETTINGS ${fault}. See sdk/README.md.`;
      throw Object.assign(new Error(line), { stack: line });
    },
  };
}
