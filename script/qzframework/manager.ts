import { bindListeners, type ListenerMap, type Message, MsgHandler } from './msgHandler';

/**
 * Base of every feature's manager: a class with static members only. The loading scene initialises all
 * managers in a fixed order and then loads them. A manager that keeps state reads its member of the save
 * record in `loadRecord` (again after each reset) and writes it whole in `saveRecord`.
 */
export class Manager {
  static readonly _managerInstances: (typeof Manager)[] = [];

  static _msgHander: MsgHandler | null = null;
  static loadedCallback: (() => void) | null = null;
  static _bNetworkResponseRegistered = false;

  static __init(): void {
    Manager._managerInstances.push(this);
    this._msgHander = new MsgHandler();
    this._msgHander.startProcMsg();
  }

  /** Loads all managers in order. `finish` runs within the last one's base `onLoad`. */
  static loadAllManagers(finish: () => void): void {
    const managers = [...Manager._managerInstances];
    if (managers.length === 0) finish();
    let loaded = 0;
    for (const manager of managers) {
      let counted = false;
      const countOnce = () => {
        if (counted) return;
        counted = true;
        loaded++;
        if (loaded === managers.length) finish();
      };
      manager.loadedCallback = countOnce;
      guarded(() => manager.onLoad());
      // A manager that broke before it could report must not hold up the start for ever.
      guarded(countOnce);
    }
  }

  /** Overrides call this first, then load what is their own. */
  static onLoad(): void {
    this.registerListeners({ MSG_RECORD_RESET: () => this.loadRecord() });
    if (!this._bNetworkResponseRegistered) {
      this._bNetworkResponseRegistered = true;
      this.onRegisterNetworkResponseListeners();
    }
    this.loadedCallback?.();
  }

  static loadRecord(): void {}

  static saveRecord(): void {}

  static onRegisterNetworkResponseListeners(): void {}

  /** The listeners run with the manager as `this`. */
  static registerListeners(listeners: ListenerMap): void {
    this._msgHander?.registerListeners(bindListeners(listeners, this));
  }

  static startProcMsg(): void {
    this._msgHander?.startProcMsg();
  }

  static stopProcMsg(): void {
    this._msgHander?.stopProcMsg();
  }

  static sendMsg(...message: Message): void {
    this._msgHander?.sendMsg(...message);
  }
}

function guarded(load: () => void): void {
  try {
    load();
  } catch (error) {
    console.warn('Manager.loadAllManager has error', error);
  }
}
