import { KeyCode, type KeyInfo } from '../../../engine/2d';
import { drawing } from '../drawing';
import { Manager } from '../manager';
import { mgrDirector } from './mgrDirector';
import { mgrGuide } from './mgrGuide';

/** The first name of each code. */
const keyNames = () =>
  new Map(
    Object.entries(KeyCode)
      .reverse()
      .map(([name, code]) => [code, name.toLowerCase()]),
  );

const SHORTCUTS: Record<string, () => void> = {
  ctrl_i: () => mgrDirector.openDialog('vTestDialog'),
  ctrl_g: () => mgrGuide.endGuide(),
};

/** Keys of the tools that a browser would take too: to change its tab, to search, to show the page's data. */
const BROWSER_KEYS = ['ctrl_number_1', 'ctrl_number_2', 'ctrl_g', 'ctrl_i'];

/**
 * Tells the developers' keys to whoever listens: MSG_DEBUG_KEY_DOWN and MSG_DEBUG_KEY_UP carry a text such as "a",
 * "number_1", "left" or "ctrl_v", the held keys in the order ctrl, alt, shift.
 */
export class mgrDebug extends Manager {
  static bPressedCtrl = false;
  static bPressedAlt = false;
  static bPressedShift = false;
  /** While true every stage counts as unlocked. */
  static bUnlockAllStage = false;
  private static names: Map<number, string>;

  static override onLoad(): void {
    super.onLoad();
    mgrDebug.registerKeyboardListener();
  }

  static registerKeyboardListener(): void {
    drawing.stage.on('keydown', mgrDebug, mgrDebug.onSystemKeyDown);
    drawing.stage.on('keyup', mgrDebug, mgrDebug.onSystemKeyUp);
  }

  static onSystemKeyDown({ keyCode, preventDefault }: Pick<KeyInfo, 'keyCode'> & Partial<KeyInfo>): void {
    if (mgrDebug.holdModifier(keyCode, true)) return;
    const keyDesc = mgrDebug._genKeyDesc(keyCode);
    if (BROWSER_KEYS.includes(keyDesc)) preventDefault?.();
    mgrDebug.onKeyDown(keyDesc);
  }

  static onSystemKeyUp({ keyCode }: Pick<KeyInfo, 'keyCode'>): void {
    if (mgrDebug.holdModifier(keyCode, false)) return;
    mgrDebug.sendMsg('MSG_DEBUG_KEY_UP', mgrDebug._genKeyDesc(keyCode));
  }

  private static holdModifier(keyCode: number, bHeld: boolean): boolean {
    if (keyCode === KeyCode['CONTROL']) mgrDebug.bPressedCtrl = bHeld;
    else if (keyCode === KeyCode['ALTERNATE']) mgrDebug.bPressedAlt = bHeld;
    else if (keyCode === KeyCode['SHIFT']) mgrDebug.bPressedShift = bHeld;
    else return false;
    return true;
  }

  static _genKeyDesc(keyCode: number): string {
    const { bPressedCtrl, bPressedAlt, bPressedShift } = mgrDebug;
    const held = `${bPressedCtrl ? 'ctrl_' : ''}${bPressedAlt ? 'alt_' : ''}${bPressedShift ? 'shift_' : ''}`;
    mgrDebug.names ??= keyNames();
    return held + (mgrDebug.names.get(keyCode) ?? '');
  }

  static onKeyDown(keyDesc: string): void {
    console.log(keyDesc);
    if (Object.hasOwn(SHORTCUTS, keyDesc)) SHORTCUTS[keyDesc]();
    mgrDebug.sendMsg('MSG_DEBUG_KEY_DOWN', keyDesc);
  }
}
