/*
 * Listens for a code tapped in the upper corners of the stage and then opens a panel whose
 * sections are collected by events. `init` puts a root node on the stage, and the panel, the
 * dialogs and the red lines of debug text hang below it. The panel object is made on first use and
 * kept; closing it removes its nodes alone. Where there is no panel host, the calls that need a
 * panel log a warning and do nothing else.
 */
import { QZConst } from '../core/QZConst';
import { QZEventDispatcher } from '../core/QZEventDispatcher';
import { QZTools } from '../core/QZTools';
import { getPanelHost, type PanelLabel } from '../panelHost';
import { type PromptCallback, ROOT_NAME } from './dialogs';
import { button, label, newLine, type PanelItem, type PickerEntry } from './items';
import { MCPanelMain } from './MCPanelMain';

/**
 * Both corners reach this far inwards from their side and `TOUCH_AREA_HEIGHT` down from the top; a
 * tap exactly on the edge still counts.
 */
const TOUCH_AREA_WIDTH = 100;
const TOUCH_AREA_HEIGHT = 200;
/** A pause of so many seconds between two taps starts the code anew. */
const TOUCH_GAP = 2;
/** Taps in the top left and top right corners that open the panel. */
const RIGHT_CODE = 'rrrlrrrr';
const ROOT_Z_ORDER = 40000;

/** The hidden debug panel: a tap code opens it, every service of the SDK layer brings its section. */
export class QZModuleCheckerManager {
  /**
   * The corners tapped so far, "l" or "r" for each tap.
   */
  private inputCode = '';
  /**
   * In seconds, like `QZTools.time()`. It moves on with taps in a corner, not with taps elsewhere.
   */
  private lastInputTime = 0;
  /**
   * Kept apart from the node, so lines added before there is a root node are not lost and appear
   * with a later refresh.
   */
  private debugInfos = new Map<string, string>();
  private debugInfoRenderNode: PanelLabel | null = null;
  private panel: MCPanelMain | null = null;

  /** The game starts without its developers' panel rather than not at all. */
  init(): void {
    try {
      // This comes first because it makes the root node that `refreshDebugInfo` needs for its
      // label.
      this.registerTouchListener();
      this.refreshDebugInfo();
    } catch (error) {
      console.error('QZModuleCheckerManager.init', error);
    }
  }

  showPanel(config: PanelItem[] | null): void {
    // `MCPanelMain.show` overwrites its reference to the old layer, which would otherwise stay on
    // the stage with nothing left to remove it.
    this.closePanel();
    // The SDK's clock counts seconds, while Date takes milliseconds.
    const year = new Date(QZTools.time() * 1000).getFullYear();
    this.getOrCreatePanel()?.show([
      newLine(),
      newLine(),
      label('小游戏模块调试器'),
      button('关闭', () => this.closePanel()),
      newLine(),
      ...(config ?? []),
      newLine(),
      newLine(),
      newLine(),
      label(`Twirlvale ${year}`),
    ]);
  }

  closePanel(): void {
    this.panel?.close();
  }

  getItemText(name: string): string | undefined {
    // Undefined until a panel object has been made; after that an unknown name gives an empty
    // text.
    return this.panel?.getItemText(name);
  }

  setItemText(name: string, text: string): void {
    this.panel?.setItemText(name, text);
  }

  showMsgTip(text: string): void {
    this.getOrCreatePanel()?.showMsgTip(text);
  }

  alertPrompt(title: string, content: string, btnText: string, callback?: PromptCallback): void {
    this._alertPrompt(title, content, [btnText], [callback]);
  }

  alertPrompt2(
    title: string,
    content: string,
    btnText1: string,
    btnText2: string,
    callback1?: PromptCallback,
    callback2?: PromptCallback,
  ): void {
    this._alertPrompt(title, content, [btnText1, btnText2], [callback1, callback2]);
  }

  _alertPrompt(title: string, content: string, btnTexts: string[], callbacks: PromptCallback[]): void {
    // Texts and callbacks are given in the same order, so a button and its callback share an
    // index. A callback may be undefined.
    this.getOrCreatePanel()?.showPromptDialog(title, content, btnTexts, callbacks);
  }

  showPickerDialog(
    title: string,
    conf: PickerEntry[],
    callback: (value: unknown) => void,
    bKeepDialogOpen?: boolean,
  ): void {
    this.getOrCreatePanel()?.showPickerDialog(title, conf, callback, bKeepDialogOpen);
  }

  /** A long text as a list of pieces; a tap shows one piece in full. */
  showBigTextWithPickerDialog(title: string, text: string, lineCharNumber: number): void {
    const entries: PickerEntry[] = [];
    // A text of 25 characters with `lineCharNumber` 10 gives pieces of 10, 10 and 5. The number
    // has to be above 0, or the loop would not advance.
    for (let i = 0; i < text.length; i += lineCharNumber) {
      const piece = text.slice(i, i + lineCharNumber);
      entries.push({ text: piece, value: piece });
    }
    // The list is opened with `bKeepDialogOpen` set, so further pieces can be read after the
    // first.
    const showPiece = (piece: unknown) => this.alertPrompt('完整内容', String(piece), '好的');
    this.showPickerDialog(title, entries, showPiece, true);
  }

  // Red lines over the game, by key.

  addDebugInfo(key: string, text: string): void {
    // Setting a known key again changes its text but keeps its place among the lines.
    this.debugInfos.set(key, text);
    this.refreshDebugInfo();
  }

  removeDebugInfo(key: string): void {
    this.debugInfos.delete(key);
    this.refreshDebugInfo();
  }

  refreshDebugInfo(): void {
    // Entries with an empty text take up no line. When nothing is left, the node is removed and
    // made anew for the next text.
    const text = [...this.debugInfos.values()].filter(Boolean).join('\n');
    if (text === '') {
      this.debugInfoRenderNode?.destroy();
      this.debugInfoRenderNode = null;
      return;
    }
    // While there is no root node this stays null, and the next refresh tries again.
    this.debugInfoRenderNode ??= this.createDebugInfoNode();
    if (this.debugInfoRenderNode) this.debugInfoRenderNode.text = text;
  }

  private createDebugInfoNode(): PanelLabel | null {
    const host = getPanelHost();
    const root = host?.stageChild(ROOT_NAME);
    if (!host || !root) return null;
    const wrapWidth = host.stageWidth - 10;
    const node = host.createLabel('', { fontSize: 24, color: '#ff0000ff', wrapWidth, centered: true });
    // The root node sits in the middle of the stage, so the label starts half its width to the
    // left. On a stage 750 wide it wraps at 740 and starts at -370, which leaves 5 free on both
    // sides.
    node.x = -wrapWidth / 2;
    root.addChild(node);
    return node;
  }

  // The tap code.

  registerTouchListener(): void {
    const host = getPanelHost();
    // An existing root node means that the listener is already in place; a second one would enter
    // every tap twice.
    if (!host || host.stageChild(ROOT_NAME)) return;
    const root = host.createBox(0, 0);
    root.x = host.stageWidth / 2;
    root.y = host.stageHeight / 2;
    host.addToStage(ROOT_NAME, root, ROOT_Z_ORDER);
    host.onStageClick((x, y) => {
      // Height is checked first, so a tap lower down empties the input even at the side of the
      // stage.
      if (y > TOUCH_AREA_HEIGHT) this.onTouchSpecialArea(null);
      else if (x <= TOUCH_AREA_WIDTH) this.onTouchSpecialArea('l');
      else if (x >= host.stageWidth - TOUCH_AREA_WIDTH) this.onTouchSpecialArea('r');
      else this.onTouchSpecialArea(null);
    });
  }

  /** A wrong tap stays in the input until a pause or a tap elsewhere empties it. */
  onTouchSpecialArea(id: 'l' | 'r' | null): void {
    const now = QZTools.time();
    // A gap of exactly 2 seconds already counts as a pause. The tap after it is not lost, but
    // becomes the first of a new code.
    if (now - this.lastInputTime >= TOUCH_GAP) this.emptyInput('touch gap is too long time');
    if (!id) {
      this.emptyInput('touch invalid area');
      return;
    }
    this.inputCode += id;
    this.lastInputTime = now;
    // The whole input has to match, not just its end, so one extra tap in front spoils the code.
    if (this.inputCode !== RIGHT_CODE) return;
    this.inputCode = '';
    // The sections are collected again at each opening, with those of the AB test on top.
    this.showPanel([...(this.moreGameAbTestConfig() ?? []), ...(this.collectionConfig() ?? [])]);
  }

  private emptyInput(reason: string): void {
    // Most taps of a game land elsewhere with nothing entered, and they should not fill the log.
    if (this.inputCode === '') return;
    if (QZConst.B_INNER_DEBUG) console.log(`QZModuleCheckerManager inputCode: ${reason}, cancel.`);
    this.inputCode = '';
  }

  collectionConfig(): PanelItem[] | null {
    return collect(QZConst.CMD_SDK_COLLECTION_MODULE_CHECKER_CONFIG);
  }

  moreGameAbTestConfig(): PanelItem[] | null {
    return collect(QZConst.CMD_SDK_COLLECTION_MODULE_CHECKER_MORE_GAME_AB_TEST_CONFIG);
  }

  private getOrCreatePanel(): MCPanelMain | null {
    const host = getPanelHost();
    // The host is asked for on each call, so a panel can still be made when the host appears late.
    if (!this.panel && host) this.panel = new MCPanelMain(host);
    if (!this.panel) console.warn('QZModuleCheckerManager.getOrCreatePanel unknown platform!');
    return this.panel;
  }
}

function collect(event: string): PanelItem[] | null {
  // The cast is not checked at run time. Null means that there is no section to add, and the
  // caller puts an empty list in its place.
  return QZEventDispatcher.getInstance().dispatchWithReturn(event, {}) as PanelItem[] | null;
}
