import { QZConst } from './QZConst';
import { QZEventDispatcher } from './QZEventDispatcher';

/**
 * The SDK layer's memory from one run to the next. The channel module decides where it lives; what was read
 * or written in this run stays at hand here, also when the channel can keep nothing.
 */
export class QZStorageManager {
  private static instance: QZStorageManager | null = null;
  cacheStorage = new Map<string, unknown>();

  static getInstance(): QZStorageManager {
    QZStorageManager.instance ??= new QZStorageManager();
    return QZStorageManager.instance;
  }

  getStorage(key: string): unknown {
    const value = QZEventDispatcher.getInstance().dispatchWithReturn(QZConst.CMD_SDK_GET_STORAGE, { key });
    console.log(`QZStorageManager.getStorage(${key}) => [${value}]`);
    if (value === null || value === undefined) return this.cacheStorage.get(key);
    this.cacheStorage.set(key, value);
    return value;
  }

  setStorage(key: string, data: unknown): void {
    this.cacheStorage.set(key, data);
    const kept = QZEventDispatcher.getInstance().dispatch(QZConst.CMD_SDK_SET_STORAGE, { key, data });
    if (!kept) console.warn('QZStorageManager.setStorage 未找到实现！');
  }
}
