/// <reference types="vite/types/importMeta.d.ts" />
import { parseRecord } from '../core/json';
import { gameSwitches, type Switches } from './switches';

/**
 * What this build sets over the built-in configuration: the game's own switches, and the JSON object that
 * `VITE_SDK_SETTINGS` holds at build time (see ../README.md). A switch that it names leaves the others alone.
 * The bundler puts the value in only where it finds `import.meta.env` written out.
 */
export function buildSettings(text = import.meta.env?.VITE_SDK_SETTINGS): Record<string, unknown> {
  const settings = parseRecord(text);
  const switches = settings['t_sdk_cop_default_cop'] as Switches | undefined;
  return { ...settings, t_sdk_cop_default_cop: { ...gameSwitches(), ...switches } };
}
