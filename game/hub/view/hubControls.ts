/*
 * Wires the hub's buttons to the dialogs, scenes and SDK calls behind them, and keeps what they
 * show up to date. Control comes in by two ways: bindButtons hangs a handler on the buttons, and
 * refresh asks the managers anew and writes the answers into the nodes. The class itself stores no
 * game state, just the two rocking tweens, so a change made elsewhere shows with the next refresh.
 * The node fields have to be filled before either way is used, as nothing here checks them.
 */
import type { Image, Label, Node2D } from '../../../engine/2d';
import { host } from '../../../engine/core/host';
import {
  Const,
  CustomTween,
  formatTime,
  layoutH,
  mgrCfg,
  type QZProgressBar,
  type ScaleButton,
} from '../../../script/qzframework';
import { mgrDirector, mgrTip } from '../../../script/qzframework/view';
import { mgrBubbleGame } from '../../bubble/mgrBubbleGame';
import { mgrPlayer } from '../../economy/mgrPlayer';
import { mgrRole } from '../../economy/mgrRole';
import { mgrSign, SignState } from '../../economy/mgrSign';
import { mgrTask } from '../../economy/mgrTask';
import { mgrAd } from '../../platform/mgrAd';
import { mgrChannel } from '../../platform/mgrChannel';
import { mgrCop } from '../../platform/mgrCop';
import { mgrSdk } from '../../platform/mgrSdk';
import { vWebViewDialog } from '../../platform/view/vWebViewDialog';
import { mgrOfflinePvp } from '../../rankings/mgrOfflinePvp';
import { ERankSceneTag } from '../../rankings/rankSceneTag';
import { mgrWork } from '../../room/mgrWork';
import { mgrPart } from '../../wardrobe/mgrPart';
import { mgrStage } from '../../wardrobe/mgrStage';
import { mgrWishPool } from '../../wardrobe/mgrWishPool';
import { HubMoods } from '../hubMoods';

const TOP_ROW_SPACE = 30;
/** From one button of the right column to the next. */
const RIGHT_LIST_STEP = 98;
/**
 * The jar's box needs its mark nodes at child indexes 1 to 5. A number higher than the nodes that
 * exist would make refreshJar fail on a missing child.
 */
const JAR_MARKS = 5;
/**
 * On the same scale as the marks, where 1 lights all of them. It lies below the first mark at 0.2,
 * so the jar can already rock while no mark is lit.
 */
const JAR_WIGGLES_FROM = 0.1;

/**
 * Event numbers for statisCommonEvent: this one goes out with a press on the jar, the next one
 * with a press on buttonInteraction.
 */
const STATIS_JAR = 700;
const STATIS_ROOM = 6000;

/** The hub's buttons: where they lead, which of them are there, and what calls for attention. */
export abstract class HubControls extends HubMoods {
  /**
   * The exclamation marks only silence the compiler: a node that was not filled in shows up as a
   * failure at its first use, not here.
   */
  buttonLevel!: ScaleButton;
  progressBarLevel!: QZProgressBar;
  labelLevel!: Label;
  buttonBottle!: ScaleButton;
  boxBottle!: Node2D;
  imageGold!: Image;
  spriteJumpOtherGame!: Node2D;
  sprite4399!: Node2D;
  boxTopButtonLayout!: Node2D;
  buttonShop!: ScaleButton;
  buttonRank!: ScaleButton;
  buttonSign!: ScaleButton;
  buttonWishPool!: ScaleButton;
  boxRightList!: Node2D;
  buttonNotice!: ScaleButton;
  buttonRewardMoreGame!: ScaleButton;
  buttonShortCut!: ScaleButton;
  buttonAdH5!: ScaleButton;
  buttonFindeMe!: ScaleButton;
  buttonMoreGame!: ScaleButton;
  buttonShare!: ScaleButton;
  spriteBottom!: Node2D;
  buttonBubbleGame!: ScaleButton;
  buttonIllustrateHandbook!: ScaleButton;
  buttonSynthetise!: ScaleButton;
  buttonPvp!: ScaleButton;
  buttonInteraction!: ScaleButton;
  buttonTask!: ScaleButton;
  buttonStage!: ScaleButton;
  buttonDanceSaved!: ScaleButton;
  buttonSpecialTask!: ScaleButton;
  labelMonsterTime!: Label;
  labelDiamondAmount!: Label;
  buttonChallenge!: ScaleButton;
  buttonFreeWear!: ScaleButton;
  buttonDanceEditor!: ScaleButton;
  /**
   * The tweens that are rocking now. A missing key means that the node is at rest, which is how
   * wiggle tells a start from a repeat.
   */
  private readonly wiggles: { bottleTween?: CustomTween; wishTween?: CustomTween } = {};

  /**
   * Each arrow looks its method up at the moment of the press, so an override in a subclass takes
   * effect, and `this` stays the hub.
   */
  protected bindButtons(): void {
    this.buttonLevel.fOnClick = () => this.onTouchbuttonLevel();
    this.buttonSign.fOnClick = () => this.onTouchButtonSign();
    this.buttonWishPool.fOnClick = () => this.onTouchButtonWish();
    this.buttonShop.fOnClick = () => this.onTouchButtonShop();
    this.buttonFreeWear.fOnClick = () => this.onTouchButtonFreeWear();
    this.buttonTask.fOnClick = () => this.onTouchButtonTask();
    this.buttonFindeMe.fOnClick = () => this.onTouchButtonFindMe();
    this.buttonRank.fOnClick = () => this.onTouchButtonRank();
    this.buttonIllustrateHandbook.fOnClick = () => this.onTouchButtonIllustrateHandbook();
    this.buttonMoreGame.fOnClick = () => this.onTouchButtonMoreGame();
    this.buttonRewardMoreGame.fOnClick = () => this.onTouchButtonRewardMoreGame();
    this.buttonShortCut.fOnClick = () => this.onTouchButtonShortcut();
    this.buttonSynthetise.fOnClick = () => this.onTouchButtonSynthetise();
    this.buttonInteraction.fOnClick = () => this.onTouchButtonInteraction();
    this.buttonBubbleGame.fOnClick = () => this.onTouchButtonBubbleGame();
    this.buttonDanceSaved.fOnClick = () => this.onTouchButtonDanceSaved();
    this.buttonStage.fOnClick = () => this.onTouchButtonStage();
    this.buttonSpecialTask.fOnClick = () => this.onTouchButtonSpecialTask();
    this.buttonBottle.fOnClick = () => this.onTouchButtonBottle();
    this.buttonChallenge.fOnClick = () => this.onTouchButtonChallenge();
    this.buttonDanceEditor.fOnClick = () => this.onTouchButtonDanceEditor();
    this.buttonShare.fOnClick = () => this.onTouchButtonShare();
    this.buttonPvp.fOnClick = () => this.onTouchButtonPvp();
    this.buttonAdH5.fOnClick = () => this.onTouchButtonAdH5();
    this.buttonNotice.fOnClick = () => this.onTouchButtonNotice();
    // Both this button and its handler are inherited; they are bound here with the rest so that
    // one call wires everything.
    this.buttonTipIcon.fOnClick = () => this.onTouchButtonTipIcon();
  }

  // ---- ways out of the hub

  onTouchbuttonLevel(): void {
    mgrDirector.openDialog('vSettingDialog');
  }
  onTouchButtonSign(): void {
    mgrDirector.openDialog('vSignDialog');
  }
  onTouchButtonWish(): void {
    mgrDirector.open2DScene('vWishPoolMianScene');
  }
  onTouchButtonShop(): void {
    mgrDirector.openDialog('vShopDialog', undefined, true);
  }
  onTouchButtonFreeWear(): void {
    // Leads to the same scene as buttonInteraction; the parameters make the difference, and
    // backSceneName names the hub as the place to return to.
    mgrDirector.warpSceneWidthEffect('vMergeScene', { sceneName: 'replacement', backSceneName: 'vHubScene' });
  }
  onTouchButtonTask(): void {
    mgrDirector.openDialog('vTaskDailog');
    // Sent after the dialog was asked for, so a listener to this id runs with the request already
    // made. The id is a plain string that has to match the one the listener expects.
    this.sendMsg('MSG_GUIDE_EVENT', { id: 'vHubScene.clickButtonTask' });
  }
  onTouchButtonFindMe(): void {
    // The first channel that matches decides. On a channel that is none of the three a press does
    // nothing; whether the button shows at all is decided apart from this, by canShowFindMe.
    if (mgrChannel.isChannelWeixin()) mgrDirector.openDialog('vFindMeDialogWeixin');
    else if (mgrChannel.isChannelHeadline()) mgrDirector.openDialog('vFindMeDialogToutiao');
    else if (mgrChannel.isChannelPlatformDouyin()) mgrDirector.openDialog('vFindMeDialogDouyin');
  }
  onTouchButtonRank(): void {
    mgrDirector.warpSceneWidthEffect('vRankScene', { tag: ERankSceneTag.level });
  }
  onTouchButtonIllustrateHandbook(): void {
    mgrDirector.warpSceneWidthEffect('vIllustrateScene');
  }
  onTouchButtonMoreGame(): void {
    if (host.native) mgrSdk.openQZMoreGame();
    else mgrDirector.openDialog('vMoreGameDialog');
  }
  onTouchButtonRewardMoreGame(): void {
    mgrDirector.openDialog('vRewardMoreGame');
  }
  onTouchButtonShortcut(): void {
    mgrSdk.installShortcut();
  }
  onTouchButtonSynthetise(): void {
    mgrDirector.warpSceneWidthEffect('vSynthetiseScene');
    this.sendMsg('MSG_GUIDE_EVENT', { id: 'vHubScene.clickButtonSynthetise' });
  }
  onTouchButtonInteraction(): void {
    mgrDirector.warpSceneWidthEffect('vMergeScene');
    mgrSdk.statisCommonEvent(STATIS_ROOM);
  }
  onTouchButtonBubbleGame(): void {
    mgrDirector.warpSceneWidthEffect('vBubbleGame');
  }
  onTouchButtonDanceSaved(): void {
    mgrDirector.openDialog('vDanceBagDialog');
  }
  onTouchButtonStage(): void {
    // The stage id is read at the press, so the preview starts from the stage that is current
    // then.
    mgrDirector.openDialog('vStagePreviewDialog', { stageId: mgrStage.getCurrentStageId() });
    this.sendMsg('MSG_GUIDE_EVENT', { id: 'vHubScene.clickButtonStage' });
  }
  onTouchButtonSpecialTask(): void {
    mgrDirector.openDialog('vSpecialTaskPreviewDialog');
  }
  onTouchButtonBottle(): void {
    // The jar's nodes are not touched here: the marks and the rocking follow with the next
    // refresh, which reads the progress again.
    mgrRole.setttlementOutput();
    mgrSdk.statisCommonEvent(STATIS_JAR);
  }
  onTouchButtonChallenge(): void {
    mgrDirector.warpSceneWidthEffect('vDanceChallengeScene');
  }
  onTouchButtonDanceEditor(): void {
    mgrDirector.warpSceneWidthEffect('vDanceEditorScene');
  }
  onTouchButtonShare(): void {
    mgrDirector.openDialog('vShareDilaog');
  }
  onTouchButtonPvp(): void {
    mgrDirector.warpSceneWidthEffect('vPvpScene');
  }
  onTouchButtonAdH5(): void {
    mgrAd.triggerAdEvent('ad_h5');
  }
  /** The address comes from the switch server: only a web page is opened. */
  onTouchButtonNotice(): void {
    const url = mgrSdk.getCopByKey('url_nortice');
    if (host.native && /^https?:\/\//.test(url)) vWebViewDialog.openWebView(url);
  }

  // ---- what there is to see, checked every second

  refresh(): void {
    // Order matters further down: fitRightList counts visible children, so refreshVisibility has
    // to run before it, or the list would be scaled for the buttons of the previous round.
    layoutH(this.boxTopButtonLayout, TOP_ROW_SPACE, 0.5, false);
    // Asked on each round, but the unlocking is done only while the output is still locked. It
    // comes before refreshJar, which reads the progress.
    if (!mgrRole.isUnlockedUnitOutput()) mgrRole.unlockUnitOutput();
    this.refreshJar();
    this.refreshSpecialTask();
    this.refreshVisibility();
    this.fitRightList();
    this.refreshBadges();
  }

  private refreshJar(): void {
    // With a progress of 0.5 the marks at 0.2 and 0.4 are shown and those at 0.6, 0.8 and 1 are
    // hidden. The comparison includes equality, so a progress of exactly 1 lights all five. Child
    // 0 is no mark and is left alone.
    const progress = mgrRole.getProgress();
    for (let mark = 1; mark <= JAR_MARKS; mark++)
      this.boxBottle.getChildAt(mark)!.visible = progress >= mark / JAR_MARKS;
    this.wiggle('bottleTween', this.boxBottle, progress >= JAR_WIGGLES_FROM);
  }

  /** Rocks what lies within a button: the button itself moves under the finger. */
  private wiggle(name: 'bottleTween' | 'wishTween', node: Node2D, bWiggle: boolean): void {
    // Meant to be called over and over with the same answer. While a tween is stored, `??=` does
    // not even create another, so repeated calls don't pile up tweens on one node. On the way back
    // the rotation is set to 0, since a tween stopped halfway can leave the node tilted, and the
    // key is deleted so that the next call can start afresh.
    const { wiggles } = this;
    if (bWiggle) wiggles[name] ??= CustomTween.roke(node, 7, 100, 1000);
    else if (wiggles[name]) {
      wiggles[name].stop();
      node.rotation = 0;
      delete wiggles[name];
    }
  }

  private refreshSpecialTask(): void {
    // An id of 0 stands for no special task. The button is then hidden and the labels keep their
    // old text, which nobody sees.
    const monsterId = mgrWork.getSpecialTaskMonsterId();
    this.buttonSpecialTask.__node.visible = monsterId !== 0;
    if (monsterId === 0) return;
    // Takes the second entry of the first reward: a specialReward of [[7, 20]] gives "+20". A
    // monster without a record, without rewards or with an empty list falls back to [0, 0] and
    // gives "+0" instead of failing.
    const [[, amount] = [0, 0]] = mgrCfg.get_from_monster_db(monsterId)?.specialReward ?? [];
    this.labelDiamondAmount.text = `+${amount}`;
    this.labelMonsterTime.text = formatTime(mgrWork.getSpecialLeftTime(), '%H:%M:%S');
  }

  private refreshVisibility(): void {
    const show = (button: ScaleButton, visible: boolean) => {
      button.__node.visible = visible;
    };
    this.sprite4399.visible = mgrChannel.isChannel4399();
    show(this.buttonMoreGame, mgrChannel.canGameInterPushMoreGame());
    show(this.buttonRewardMoreGame, mgrChannel.canGameInterPushRewardMoreGame());
    show(this.buttonNotice, mgrSdk.getCopByKey('url_nortice') !== '');
    show(this.buttonFindeMe, mgrChannel.canShowFindMe());
    // Needs both: a channel that can install a shortcut, and a reward for it that has not been
    // taken yet.
    show(
      this.buttonShortCut,
      mgrChannel._isSupportInstallShortcut && !mgrChannel.isTakedInstallShortCutReward(),
    );
    show(this.buttonSign, mgrSign.getState() !== SignState.signed);
    show(this.buttonShare, mgrChannel.getShareRewardAmount() > 0);
    // The channel has to allow the icon and the switch has to be exactly 1; any other value keeps
    // the button hidden.
    show(this.buttonAdH5, mgrChannel._isShowUrlAdIcon && mgrCop.getNumberValue('for_ad_h5') === 1);
  }

  /** Some channels have so many buttons that they would reach into those below. */
  private fitRightList(): void {
    // The room reaches from the top of the list to the upper edge of buttonChallenge, taking that
    // button's y as its middle. Six visible buttons need 6 * 98 = 588; with 441 of room the list
    // shrinks to 0.75. Math.min keeps it from growing beyond its natural size, also when no button
    // is visible and the division by zero gives Infinity.
    const list = this.boxRightList;
    const count = list.children.filter(({ visible }) => visible).length;
    const { y, height } = this.buttonChallenge.__node;
    list.scale(Math.min(1, (y - height / 2 - list.y) / (count * RIGHT_LIST_STEP)));
  }

  private refreshBadges(): void {
    // Read once and used twice, so the badge and the rocking of the wish button agree with each
    // other.
    const wishes = mgrWishPool.getBadegCount();
    const badges: [button: ScaleButton, count: number, inset: number][] = [
      [this.buttonSign, mgrSign.getBadgeCout(), 15],
      [this.buttonWishPool, wishes, 15],
      [this.buttonIllustrateHandbook, mgrPart.getBadgeCount(), 15],
      [this.buttonPvp, mgrOfflinePvp.getBadgeCount(), 15],
      [this.buttonStage, mgrPlayer.getItemAmount(Const.ITEM_ID_ENERGY), 10],
      [this.buttonTask, mgrTask.getBadgeCount(), 10],
      [this.buttonSynthetise, mgrPlayer.getItemAmount(Const.ITEM_ID_SYNTHETISE_MAT), 10],
      [this.buttonBubbleGame, mgrBubbleGame.getBadgeCount(), 10],
    ];
    // A count of 0 is handed over as well, so that a badge from an earlier round gets its update
    // too.
    for (const [{ __node }, count, inset] of badges)
      mgrTip.showBadgeWithNumber(__node, count, { x: inset, y: inset });
    // The first child of the wish button is what rocks, so that child has to exist.
    this.wiggle('wishTween', this.buttonWishPool.__node.getChildAt(0)!, wishes > 0);
  }
}
