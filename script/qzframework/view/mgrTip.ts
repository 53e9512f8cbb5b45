import type { Image, Node2D, Texture2D } from '../../../engine/2d';
import { host, loader } from '../../../engine/core';
import { mgrCfg } from '../cfg/mgrCfg';
import { CustomTween } from '../customTween';
import { drawing } from '../drawing';
import { GotItemQueues, type GotItemTipData } from '../gotItemQueues';
import { Layout } from '../layout';
import { Manager } from '../manager';
import { Timer } from '../timer';
import { widget } from '../tools/placement';
import { Blocker } from './blocker';
import type { DialogBase } from './dialogBase';
import { mgrDirector } from './mgrDirector';
import { mgrGuide } from './mgrGuide';
import { neighbours } from './neighbours';
import { addOnce, addSpinner } from './tipNodes';
import type { ViewBase, ViewContext } from './viewBase';
import type { Point } from './viewModels';
import { newView } from './viewRegistry';

/** A true answer keeps the prompt open. */
export type PromptCallback = (() => unknown) | null;

const BADGE = 'res/ui/common/redPoint.png';
const WEAK_NET = 'week_net_tip';
/** Distance of the banner of other games from the foot of the screen. */
const BANNER_LIFT = 190;
/** How much of the drawer of other games stands out of the screen. */
const DRAWER_HIDDEN = 115;

/** Seconds by which files come again when the network is back. */
const BACK_AGAIN = 2;

type Badged = Node2D & { __badge?: Image | null };

/** Flies what the player gets to where it is counted; it is made once and hides between uses. */
type GotItemEffect = Node2D & { playAction(itemId: number, amount: number, from: Point): void };

/** The small things that every screen uses: tips, red dots, prompts, and what blocks touches meanwhile. */
export class mgrTip extends Manager {
  static ReconnectDialog: DialogBase | null = null;
  static waitingDialog: DialogBase | null = null;
  static nativeAdBanner: Node2D | null = null;
  static vItemGotEffect: GotItemEffect | null = null;

  static override onLoad(): void {
    super.onLoad();
    mgrTip.initItemGotEffectTip();
  }

  private static initItemGotEffectTip(): void {
    const effect = newView('vItemGotEffectDialog');
    effect.visible = false;
    mgrTip.vItemGotEffect = mgrDirector.get2DDialogLayer().addChild(effect);
  }

  // ---- floating tips

  /** Answers the tip, for whoever has to take it away before its time. */
  static showMsgTip(content: string): Node2D {
    return mgrDirector.getTipRoot().addChild(newView('vMsgTip', { content }));
  }

  /** `pointStr` takes the amount's place. */
  static showItemTip(itemId: number, amount: number, pointStr?: string): void {
    mgrDirector.getTipRoot().addChild(newView('vItemTip', { itemId, amount, pointStr }));
  }

  // ---- red dots

  /** Puts a red dot on the upper right corner of a node; true when it had none. The count is not shown. */
  static showBadge(node: Badged, offset: Point = { x: 5, y: 5 }, _count = 1): boolean {
    const isNew = !node.__badge;
    if (!node.__badge) {
      const badge = new drawing.Image();
      badge.anchorX = 0.5;
      badge.anchorY = 0.5;
      badge.skin = BADGE;
      node.__badge = node.addChild(badge);
      CustomTween.scaleForever(badge, 1.25, 1, 500);
    }
    node.__badge.pos(node.width - offset.x, offset.y);
    return isNew;
  }

  static showBadgeWithNumber(node: Badged, count: number, offset?: Point): boolean {
    if (count > 0) return mgrTip.showBadge(node, offset, count);
    mgrTip.hideBadge(node);
    return false;
  }

  static hideBadge(node: Badged): void {
    node.__badge?.destroy();
    node.__badge = null;
  }

  // ---- prompts

  static _alertPrompt(
    title: string,
    content: string,
    btnTexts: readonly (string | null | undefined)[],
    callbacks: readonly (PromptCallback | undefined)[],
    bShowAd = false,
    fOnClose?: () => void,
  ): DialogBase | undefined {
    return mgrDirector.openDialog('vPromptDialog', {
      title,
      content,
      btnTexts,
      callbacks,
      bShowAd,
      fOnClose,
    });
  }

  static alertPrompt1(
    title: string,
    content: string,
    btnText2: string,
    callback2?: PromptCallback,
    bShowAd = false,
  ): DialogBase | undefined {
    return mgrTip._alertPrompt(title, content, [btnText2], [callback2], bShowAd);
  }

  static alertPrompt2(
    title: string,
    content: string,
    btnText1: string,
    btnText2: string,
    callback1?: PromptCallback,
    callback2?: PromptCallback,
    bShowAd = false,
  ): DialogBase | undefined {
    return mgrTip._alertPrompt(title, content, [btnText1, btnText2], [callback1, callback2], bShowAd);
  }

  static showReconnectDialog(): void {
    if (mgrTip.ReconnectDialog) return;
    const forget = () => {
      // The player has closed it: hidden ones are forgotten already.
      if (mgrTip.ReconnectDialog !== dialog) return;
      mgrTip.ReconnectDialog = null;
      void mgrTip.restartIfItHelps();
    };
    const content = '网络可能出问题了, 请检查网络并重启游戏...';
    const dialog = mgrTip._alertPrompt('提示', content, ['取消'], [], false, forget) ?? null;
    mgrTip.ReconnectDialog = dialog;
    // Curtains and the loading tip wait for the network too: the prompt has to stand above them.
    if (dialog?.__dialogRoot) mgrDirector.getTipRoot().addChild(dialog.__dialogRoot);
  }

  /** Where the old files no longer come because the site has a new version, a new start brings that. */
  private static async restartIfItHelps(): Promise<void> {
    if (!(await loader.hasNewVersion())) return;
    // What only waited for the network goes on now, and the prompt is gone.
    Timer.callLater(BACK_AGAIN, () => {
      if (mgrTip.isReconnectDialogShowed()) host.restart();
    });
  }

  static hideReconnectDialog(): void {
    const dialog = mgrTip.ReconnectDialog;
    mgrTip.ReconnectDialog = null;
    dialog?.closeDialog();
  }

  static isReconnectDialogShowed(): boolean {
    return mgrTip.ReconnectDialog !== null;
  }

  /** Nothing is shown while the platform works on a payment; it shows a window of its own. */
  static openWaitingDialog(_title: string, _content: string): void {}

  static isWaitingDialogOpened(): boolean {
    return mgrTip.waitingDialog !== null;
  }

  static closeWaitingDialog(): void {
    mgrTip.waitingDialog?.closeDialog();
    mgrTip.waitingDialog = null;
  }

  static showItemDetailDialog(
    itemId: number,
    ignoreRouter?: boolean,
    fOnRouter?: () => void,
    fOnClose?: () => void,
  ): void {
    if (mgrCfg.get_from_part_db(itemId)) {
      mgrDirector.openDialog('vPartDetailDialog', { itemId, ignoreRouter, fOnClose, fOnRouter });
    } else mgrTip.showMsgTip('暂未实现!!!');
  }

  static showAdGetDialog(param: ViewContext): void {
    mgrDirector.openByName('AdRewardDialog', param);
  }

  static showPicker(title: string, conf: unknown, callback: unknown): void {
    mgrDirector.openByName('DebugPickerDialog', { title, datas: conf, fOnClick: callback });
  }

  static showWeekNetTip(url: string): void {
    const root = mgrDirector.getTipRoot();
    if (root.getChildByName(WEAK_NET)) return;
    const label = root.addChild(new drawing.Label());
    label.name = WEAK_NET;
    label.fontSize = 20;
    label.color = '#ffffff';
    label.stroke = 2;
    label.strokeColor = '#222222';
    label.text = `网络好像丢失了, res:${url}`;
    label.pivotX = label.width / 2;
    widget(0.5, 0.5, label);
  }

  static hideWeekNetTip(): void {
    mgrDirector.getTipRoot().getChildByName(WEAK_NET)?.destroy();
  }

  // ---- what blocks touches

  private static readonly loadingTip = new Blocker(
    ' touch loading mask ',
    () => mgrDirector.getTipRoot(),
    (root) => {
      root.y -= 30;
      // Short loads are not worth a flash; touches are blocked all the same.
      root.alpha = 0;
      Timer.callLater(0.2, () => CustomTween.to(root, { alpha: 1 }, 100).start(), root);
    },
  );
  private static readonly guidingTip = new Blocker(' touch guiding mask ', () => mgrDirector.getTipRoot());

  static get __loadingTipRouters(): readonly string[] {
    return mgrTip.loadingTip.routers;
  }
  static get __loadingTipNode(): Node2D | null {
    return mgrTip.loadingTip.node;
  }
  static get __guidingTipRouters(): readonly string[] {
    return mgrTip.guidingTip.routers;
  }
  static get __guidingTipNode(): Node2D | null {
    return mgrTip.guidingTip.node;
  }

  /** Blocks all touches until the same name hides it; a spinner appears when it takes longer. */
  static showLoadingTip(router: string, offset: Point = { x: 0, y: 0 }, alpha = 0): void {
    const root = mgrTip.loadingTip.show(router, alpha);
    if (root) addSpinner(root, offset);
  }

  static hideLoadingTip(router: string): true | undefined {
    return mgrTip.loadingTip.hide(router);
  }

  static isShowingLoadingTip(): boolean {
    return mgrTip.loadingTip.node !== null;
  }

  static updateLoadingProgress(): void {}

  /** Blocks all touches, unseen. */
  static showGuidingTip(router: string): void {
    mgrTip.guidingTip.show(router);
  }

  static hideGuidingTip(router: string): true | undefined {
    return mgrTip.guidingTip.hide(router);
  }

  static isShowGuidingTip(): boolean {
    return mgrTip.guidingTip.node !== null;
  }

  // ---- other games, adverts, sharing

  /** Shows the strip of other games at the foot of a view, which gives way; `cop` names a remote switch that must be on. */
  static showJumpOtherGameBanner(parent: ViewBase, cop?: string): boolean | undefined {
    if (cop && neighbours.mgrSdk.getCopNumberValueByKey(cop) !== 1) return false;
    if (!neighbours.mgrChannel.canGameInterPushBanner()) return false;
    const banner = addOnce(parent, 'vJumpOtherGameBanner');
    if (!banner) return undefined;
    Layout.widget(0.5, mgrDirector.height - BANNER_LIFT, banner, { x: 0.5, y: 1 });
    parent.giveWay(banner.localToStage({ x: 0, y: 0 }).y);
    return true;
  }

  static hideJumpOtherGameBanner(parent: Node2D): void {
    parent.getChildByName('vJumpOtherGameBanner')?.destroy();
  }

  static showJumpOtherGameDrag(parent: Node2D): boolean | undefined {
    if (!neighbours.mgrChannel.canGameInterPushBannerDrag()) return false;
    const drawer = addOnce(parent, 'vJumpOtherDrag');
    if (drawer) Layout.widget(-DRAWER_HIDDEN, 0.5, drawer, { x: 0, y: 0.5 });
    return drawer ? true : undefined;
  }

  static hideJumpOtherGameDrag(parent: Node2D): void {
    parent.getChildByName('vJumpOtherDrag')?.destroy();
  }

  static showNativeBanner(adEventId: string, parent: Node2D, offset: Point = { x: 0, y: 0 }): void {
    if (!mgrTip.nativeAdBanner || mgrTip.nativeAdBanner.destroyed)
      mgrTip.nativeAdBanner = parent.addChild(newView('vNativeBanner', { adEventId }));
    const { width, height } = mgrDirector;
    Layout.widget(width / 2 + offset.x, height + offset.y, mgrTip.nativeAdBanner, { x: 0.5, y: 1 });
    mgrTip.nativeAdBanner.visible = true;
  }

  static hideNativeBanner(): void {
    mgrTip.nativeAdBanner?.destroy();
    mgrTip.nativeAdBanner = null;
  }

  /** Offers to share the recorded video; calls back at once where that can't be. */
  static showVideoShareDialog(texture2d?: Texture2D | null, endCallback?: () => void): void {
    if (neighbours.mgrChannel.canUseVideoRecord() && !mgrGuide.isGuiding()) {
      mgrDirector.openDialog('vVideoShareDialog', {
        texture2d,
        fOnCancle: endCallback,
        fOnSure: endCallback,
      });
    } else endCallback?.();
  }

  // ---- what the player has got

  private static readonly gotItems = new GotItemQueues({
    openDialog: (name, context) => {
      // What can't be shown must not hold back the tips behind it.
      if (!mgrDirector.openDialog(name, context)) context.fOnClose?.();
    },
    showItemTip: (itemId, amount) => mgrTip.showItemTip(itemId, amount),
    showGotItemEffect: (itemId, amount, at) => mgrTip.showGotItemEffect(itemId, amount, at),
  });

  /** Presents an item after all that wait. */
  static addGotItemTip(
    itemId: number,
    amount: number,
    amountSteps?: unknown[],
    customerContext?: GotItemTipData['customerContext'],
  ): void {
    mgrTip.gotItems.add({ itemId, amount, amountSteps, customerContext });
  }

  /** Presents an item next, before those that wait. */
  static insertGotItemTip(
    itemId: number,
    amount: number,
    amountSteps?: unknown[],
    customerContext?: GotItemTipData['customerContext'],
  ): void {
    mgrTip.gotItems.insert({ itemId, amount, amountSteps, customerContext });
  }

  static addGotItemTipGroup(tips: readonly GotItemTipData[]): void {
    mgrTip.gotItems.addGroup(tips);
  }

  /** Starts what waits, wherever nothing is being presented. */
  static _tryShowGotItemDialog(): void {
    mgrTip.gotItems._tryShowGotItemDialog();
  }

  static isAllGotItemTipDisplayed(): boolean {
    return mgrTip.gotItems.isAllDisplayed;
  }

  /** `wPos` is the stage point that the item comes from. */
  static showGotItemEffect(itemId: number, amount: number, wPos: Point): void {
    mgrTip.vItemGotEffect?.playAction(itemId, amount, wPos);
  }
}
