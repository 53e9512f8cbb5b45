/*
 * Shows the ranking boards one at a time, each with its own tab button and list, while the podium
 * and the player's own line are shared and refilled on every change. Opening builds the tabs,
 * raises the podium and selects the first board; from then on taps and messages go through
 * selectTag, which marks the tab, shows its list and lets fillData read the board. A tap on a
 * ranked player opens the detail dialog, and the back button returns to the scene named in the
 * context.
 */
import type { Image, Label, Node2D } from '../../../engine/2d';
import { Ease } from '../../../engine/core';
import {
  CustomTween,
  Layout,
  loadImg,
  MODEL_ID,
  mgrSound,
  type ScaleButton,
  Timer,
} from '../../../script/qzframework';
import {
  chooseTab,
  mgrDirector,
  nodeNames,
  ReuseList,
  SceneBase,
  type WayBack,
} from '../../../script/qzframework/view';
import { hasSeenAll } from '../../economy/hasSeenAll';
import { mgrPlayer } from '../../economy/mgrPlayer';
import { mgrSdk } from '../../platform/mgrSdk';
import { pinBackButton } from '../../widgets/backButton';
import { showShare } from '../../widgets/shareButton';
import { ERankSceneTag } from '../rankSceneTag';
import { type RankedPlayer, rankTabs } from './rankTabs';
import { type RankItemData, vRankItem } from './vRankItem';

const PLACES = [1, 2, 3] as const;
const MOST_LINES = 30;
const LINE_SPACE = 5;
const SOUND_OPEN = 210;
const STATIS_OPEN = 500;
const NOT_LISTED = '未上榜';
/** When each place of the podium grows: the winner comes last. */
const ENTRANCE = { 1: 800, 2: 550, 3: 300 };
/**
 * The third place is fully grown at 300 + 500 = 800 ms, just when the winner starts; the podium is
 * complete at 1300 ms.
 */
const GROWTH = 500;

/** Four boards: the first three on a podium, the others in a list, and the player's own place below. */
export class vRankScene extends SceneBase<WayBack & { tag?: ERankSceneTag }> {
  override sourceName = 'scene/vRankScene';
  override exportNodeNames = nodeNames(`
    CC_spriteTitle CC_buttonBack CC_buttonTagLevel CC_buttonTagPart CC_buttonTagPvp CC_buttonTagDance CC_buttonRank1
    CC_buttonRank2 CC_buttonRank3 CC_spriteRankIcon1 CC_spriteRankIcon2 CC_spriteRankIcon3 CC_labelScore1
    CC_labelScore2 CC_labelScore3 CC_labelName1 CC_labelName2 CC_labelName3
    CC_boxList CC_imageMineInfoBg CC_labelRank CC_labelName CC_labelMyScore CC_spriteRankIcon
    CC_buttonShare CC_labelGo CC_spriteShareIcon CC_labelShareAmount
  `);
  spriteTitle!: Node2D;
  buttonBack!: ScaleButton;
  buttonTagLevel!: ScaleButton;
  buttonTagPart!: ScaleButton;
  buttonTagPvp!: ScaleButton;
  buttonTagDance!: ScaleButton;
  boxList!: Node2D;
  labelRank!: Label;
  labelName!: Label;
  labelMyScore!: Label;
  spriteRankIcon!: Image;
  buttonShare!: ScaleButton;
  spriteShareIcon!: Node2D;
  labelShareAmount!: Label;
  /**
   * Empty until onOpened fills it. Every board keeps its own list in the same box, and selectTag
   * shows just one of them.
   */
  private tabs: { tag: ERankSceneTag; button: ScaleButton; list: ReuseList<RankItemData> }[] = [];
  /**
   * Null until the first selectTag, so that the first choice is never taken for a repeat of the
   * current board.
   */
  private curTag: ERankSceneTag | null = null;

  override onOpened(): void {
    pinBackButton(this.buttonBack.__node);
    for (const node of [this.spriteTitle, this.buttonShare.__node]) Layout.widget(-1, 16, node);
    this.buttonBack.fOnClick = () => this.onTouchButtonBack();
    this.buttonShare.fOnClick = () => mgrSdk.openShare();
    const { level, part, pvp, dance } = ERankSceneTag;
    this.tabs = [
      this.makeTab(level, this.buttonTagLevel),
      this.makeTab(part, this.buttonTagPart),
      this.makeTab(pvp, this.buttonTagPvp),
      this.makeTab(dance, this.buttonTagDance),
    ];
    this.raisePodium();
    // Needs the tabs made above, since fillData looks up the list of the board in them. A tag of 0
    // in the context would count too, because ?? replaces only null and undefined.
    this.selectTag(this.context.tag ?? level);
    this.registerListeners({
      MSG_PVP_RANK_UPDATE: () => {
        // Forced, because the board is already current and an unforced call would return at once.
        // With another board open nothing needs doing: choosing the pvp tab later reads the data
        // anew.
        if (this.curTag === pvp) this.selectTag(pvp, true);
      },
      MSG_SHARE_SUCCESSFUL: () => showShare(this),
    });
    if (!mgrPlayer.bRenamePlayerName)
      Timer.callWhen(hasSeenAll, () => mgrDirector.openDialog('vIntitleDialog'), this);
    // The assertion on curTag holds because selectTag has run above, before this listener exists.
    this.registerListeners({ MSG_NEARBY_RANK_REFRESH: () => this.selectTag(this.curTag!, true) });
    showShare(this);
    mgrSound.play(SOUND_OPEN);
    mgrSdk.statisCommonEvent(STATIS_OPEN);
  }

  private makeTab(tag: ERankSceneTag, button: ScaleButton) {
    const list = this.boxList.addChild(new ReuseList<RankItemData>(1, 0, MOST_LINES));
    list.size(this.boxList.width, this.boxList.height);
    list.setItemClass(vRankItem);
    list.setSpaceY(LINE_SPACE);
    list.setVerticalMoveEnable(true);
    button.fOnClick = () => this.selectTag(tag);
    return { tag, button, list };
  }

  private raisePodium(): void {
    for (const place of PLACES) {
      // The podium nodes have no declared fields; they are found by names built from the place, so
      // these must match the entries in exportNodeNames.
      const { __node } = this.member<ScaleButton>(`buttonRank${place}`);
      // Starts from nothing; backOut carries the scale a little past 1 before it settles there.
      __node.scale(0);
      CustomTween.delayTime(__node, ENTRANCE[place])
        .to({ scaleX: 1, scaleY: 1 }, GROWTH, Ease.backOut)
        .start();
      this.add3DEffectAtFront(MODEL_ID.effect.eff_ui_wg_loop, __node, 0, place === 1 ? 1 : 0.8);
    }
  }

  // ---- boards

  selectTag(tag: ERankSceneTag, bForce = false): void {
    // A forced call repeats everything below: it reads the board, scrolls its list to the top and
    // sends the statistics event again.
    if (tag === this.curTag && !bForce) return;
    this.curTag = tag;
    chooseTab(
      this.tabs.map(({ button }) => button.__node),
      this.tabs.findIndex((tab) => tab.tag === tag),
    );
    for (const tab of this.tabs) tab.list.visible = tab.tag === tag;
    this.fillData(tag);
    mgrSdk.statisCommonEvent(rankTabs[tag].statis);
  }

  private fillData(tag: ERankSceneTag): void {
    const { icon, offlineRankId, read } = rankTabs[tag];
    const { players, ownRank, ownScore } = read();
    loadImg(this.spriteRankIcon, icon);
    this.labelName.text = mgrPlayer.getName();
    // A null or undefined ownRank means that the player has no place on this board.
    this.labelRank.text = String(ownRank ?? NOT_LISTED);
    this.labelMyScore.text = String(Math.floor(ownScore));
    // On a board with two players, players[2] is undefined, and fillPlace still runs for place 3
    // to wipe what the previous board left there.
    for (const place of PLACES) this.fillPlace(place, players[place - 1], icon);
    const fOnClick = (player: RankedPlayer) => this.onClickEnemy(player);
    const { list } = this.tabs.find((tab) => tab.tag === tag)!;
    // The first three stand on the podium, so the list starts with players[3]. With three players
    // or fewer it gets an empty array.
    list.setDatas(players.slice(PLACES.length).map((data) => ({ data, offlineRankId, fOnClick })));
    list.setScroll(0);
  }

  /** On a short board a place stays empty. */
  private fillPlace(place: number, player: RankedPlayer | undefined, icon: string): void {
    loadImg(this.member<Image>(`spriteRankIcon${place}`), icon);
    this.member<Label>(`labelName${place}`).text = player?.name ?? '';
    this.member<Label>(`labelScore${place}`).text = player ? `:  ${Math.floor(player.score)}` : '';
    // Set anew with every fill, so that a tap opens the player of the board now shown. On an empty
    // place the handler does nothing, instead of keeping the player from before.
    this.member<ScaleButton>(`buttonRank${place}`).fOnClick = () => {
      if (player) this.onClickEnemy(player);
    };
  }

  private onClickEnemy(player: RankedPlayer): void {
    mgrDirector.openDialog('vPlayerDetailDialog', { player }, true);
  }

  // ---- buttons

  private onTouchButtonBack(): void {
    const { backSceneName = 'vHubScene', backSceneContext } = this.context;
    mgrDirector.warpSceneWidthEffect(backSceneName, backSceneContext);
  }
}
