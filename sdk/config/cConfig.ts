import { QZBase64 } from '../core/QZBase64';
import { builtInConfig } from './builtIn';
import { buildSettings } from './settings';

export type SdkConfig = Record<string, unknown>;

/**
 * The configuration before any remote switch. It is read from Base64 text, the form in which a build may
 * also keep it.
 */
export const cConfig: SdkConfig = readConfig(
  QZBase64.encode(JSON.stringify({ ...builtInConfig(), ...buildSettings() })),
);

function readConfig(text: string): SdkConfig {
  return JSON.parse(QZBase64.decode(text));
}
