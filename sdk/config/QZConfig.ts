import { isPlainObject } from '../core/json';
import { QZConst } from '../core/QZConst';
import { type QZEvent, QZEventDispatcher } from '../core/QZEventDispatcher';
import { QZTools } from '../core/QZTools';
import { configSection } from '../panel/configSection';
import { appendSection } from '../panel/items';
import { cConfig, type SdkConfig } from './cConfig';

/**
 * The current configuration: a copy of `cConfig` with the remote switches written over it. Ask for it each
 * time a value is used, so that a switch counts from then on.
 */
export class QZConfig {
  static bInit = false;
  static currConfig: SdkConfig | null = null;

  static init(): void {
    QZConfig.bInit = true;
    QZEventDispatcher.getInstance().addListener(
      QZConst.CMD_SDK_COLLECTION_MODULE_CHECKER_CONFIG,
      QZConst.PRIORITY_NONE,
      QZConfig.onCmdSdkCollectionModuleCheckerConfig,
    );
  }

  static getConfig(): SdkConfig {
    if (!QZConfig.bInit) QZConfig.init();
    QZConfig.currConfig ??= QZTools.clone(cConfig);
    return QZConfig.currConfig;
  }

  /** A setting as text; a missing one is empty. */
  static getText(key: string): string {
    const value = QZConfig.getConfig()[key];
    return value === null || value === undefined ? '' : QZTools.format('%s', value);
  }

  /** A setting as number. When a switch made it something else, the built-in value counts. */
  static getNumber(key: string): number {
    const value = Number.parseFloat(QZConfig.getText(key));
    return Number.isFinite(value) ? value : Number(cConfig[key]);
  }

  /** A setting as table, empty when it is none. */
  static getTable<T>(key: string): Record<string, T> {
    const value = QZConfig.getConfig()[key];
    return isPlainObject(value) ? (value as Record<string, T>) : {};
  }

  /** Starts from `cConfig` each time, so a switch that is gone gives its key the built-in value back. */
  static updateValueByCop(cop: Record<string, unknown>): void {
    const config = QZTools.clone(cConfig);
    QZTools.forEachMap(cop, (key, value) => {
      config[key] = value === 'nil' ? '' : value;
    });
    QZConfig.currConfig = config;
    QZConfig.updateInnerDebug();
  }

  static updateInnerDebug(): void {
    const mode = Number(QZConfig.getConfig()['i_sdk_debug_mode']);
    QZConst.B_INNER_DEBUG = mode >= QZConst.CONSOLE_OUTPUT_LEVEL_INNER_DEBUG;
  }

  static onCmdSdkCollectionModuleCheckerConfig(event: QZEvent): void {
    appendSection(event, configSection());
  }
}
