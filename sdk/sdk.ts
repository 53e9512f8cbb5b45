import type { QZSdkManager } from './QZSdkManager';

let manager: QZSdkManager | null = null;

export function setSdkManager(sdkManager: QZSdkManager): void {
  manager = sdkManager;
}

/**
 * The manager, for the modules and services that it owns. They reach it here rather than through its class,
 * which imports them.
 */
export function sdkManager(): QZSdkManager {
  if (!manager) throw new Error('The SDK layer has not been created');
  return manager;
}
