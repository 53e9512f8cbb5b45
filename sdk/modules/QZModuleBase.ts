import { QZConst } from '../core/QZConst';
import { type QZEvent, QZEventDispatcher } from '../core/QZEventDispatcher';
import { appendSection, type PanelItem } from '../panel/items';

/** A module listens for its commands from `init` on; nothing calls its handlers but the bus. */
export class QZModuleBase {
  init(): void {
    QZEventDispatcher.getInstance().addListener(
      QZConst.CMD_SDK_COLLECTION_MODULE_CHECKER_CONFIG,
      this.getCollectionModuleCheckerPriority(),
      (event) => this.onCmdSdkCollectionModuleCheckerConfig(event),
    );
  }

  /** Modules that this one brings along. */
  loadSubModules(): QZModuleBase[] {
    return [];
  }

  /** This module's section of the debug panel. */
  loadModuleCheckerConfig(): PanelItem[] {
    return [];
  }

  onCmdSdkCollectionModuleCheckerConfig(event: QZEvent): void {
    appendSection(event, this.loadModuleCheckerConfig());
  }

  getCollectionModuleCheckerPriority(): number {
    return QZConst.PRIORITY_NONE;
  }
}
