import { QZConst } from '../core/QZConst';
import { QZEventDispatcher } from '../core/QZEventDispatcher';
import { QZModuleBase } from './QZModuleBase';

/**
 * The SDK's own cloud save is switched off: at this priority its commands are not registered, so that the
 * channel alone answers them.
 */
export class QZModuleUserData extends QZModuleBase {
  override init(): void {
    super.init();
    const bus = QZEventDispatcher.getInstance();
    bus.addListener(QZConst.CMD_SAVE_USER_DATA, QZConst.PRIORITY_DISABLE, () => {});
    bus.addListener(QZConst.CMD_GET_USER_DATA, QZConst.PRIORITY_DISABLE, () => {});
  }
}
