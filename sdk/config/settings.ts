import { parseRecord } from '../core/json';
import { defaultSwitches, gameSwitches } from './switches';

/**
 * What this build sets over the built-in configuration: the game's own switches, and whatever
 * `VITE_SDK_SETTINGS` holds at build time, a JSON object of configuration keys. Server addresses and the
 * credentials of a platform come that way (from the environment, or from `.env.local`, which stays out of
 * version control). Without it they are empty. `{"i_sdk_debug_mode": 1}` keeps the console of a published game
 * to warnings and errors.
 */
export function buildSettings(): Record<string, unknown> {
  return {
    t_sdk_cop_default_cop: { ...defaultSwitches(), ...gameSwitches() },
    ...fromEnvironment(),
  };
}

function fromEnvironment(): Record<string, unknown> {
  const { env } = import.meta as { env?: Record<string, string | undefined> };
  return parseRecord(env?.['VITE_SDK_SETTINGS']);
}
