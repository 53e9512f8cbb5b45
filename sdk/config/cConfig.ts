import { QZBase64 } from '../core/QZBase64';
import { builtInConfig } from './builtIn';
import { buildSettings } from './settings';

export type SdkConfig = Record<string, unknown>;

/** The configuration before any remote switch. */
export const cConfig: SdkConfig = builtInWithSettings();

/** It is read from Base64 text, the form in which a build may also keep it. */
export function builtInWithSettings(): SdkConfig {
  const text = QZBase64.encode(JSON.stringify({ ...builtInConfig(), ...buildSettings() }));
  return JSON.parse(QZBase64.decode(text));
}
