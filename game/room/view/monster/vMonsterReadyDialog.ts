/*
 * Prepares a dance for a monster in two steps: the player picks a suit, then a friend whose places
 * are filled with dance actions. The choices are kept partly here (suitId, companionId) and partly
 * in mgrWork, which holds the distribution and the suit's score. After a choice, showPower adds
 * both up and counts the label towards the sum. The panels follow each other: selectSuit brings up
 * the next button, goOnToDance swaps the panels, and matchAll brings up the fight button. The
 * dialog ends through one of the two callbacks of its context.
 */
import type { Image, Label, Node2D } from '../../../../engine/2d';
import { Ease } from '../../../../engine/core';
import {
  CustomTween,
  Layout,
  loadImg,
  mgrCfg,
  mgrLoader,
  type QZProgressBar,
  rowsOf,
  type ScaleButton,
} from '../../../../script/qzframework';
import { DialogBase, mgrGuide, nodeNames, ReuseList } from '../../../../script/qzframework/view';
import { recordVideo } from '../../../platform/recordVideo';
import { pinBackButton } from '../../../widgets/backButton';
import { mgrWork } from '../../mgrWork';
import { popUp } from '../counter';
import { type CompanionData, vCompanionHeadIcon } from './vCompanionHeadIcon';
import { type DanceContainerData, vDanceContainerItem } from './vDanceContainerItem';
import { ownedPartsOf, type SuitCardData, scoreOfSuit, vMonsterSuitCard } from './vMonsterSuitCard';

const MONSTER_Y = 8;
/**
 * How far a panel travels sideways: it leaves by this much to the right and comes in from this
 * much to the left.
 */
const OUTSIDE = 768;
const SLIDE_MS = 500;
const COUNT_MS = 500;
const SMALL = 0.1;
/** Pieces of a suit without which she can't dance in it. */
const LEAST_PARTS = 4;
const MOST_SHOWN = 10;
const PLACES_PER_ROW = 3;
const PLACE_ROWS = 2;
const PLACE_SPACE = 10;
/** A friend's places fill the room below her name, by the number of their rows. */
const PLACES_LOOK = { oneRow: { scale: 1.1, y: 92 }, more: { scale: 0.86, y: 68 } };

interface MonsterReadyContext {
  monsterId: number;
  fightCallback(): void;
  cancleCallback(): void;
}

/**
 * Before she dances for a monster: a suit that it may like, then friends who dance along.
 */
export class vMonsterReadyDialog extends DialogBase<MonsterReadyContext> {
  override sourceName = 'dialog/vMonsterReadyDialog';
  override exportNodeNames = nodeNames(`
    CC_buttonBack CC_boxMonster CC_imageHead CC_labelName CC_progressBarPower CC_labelPower CC_boxSuits
    CC_boxSuitList CC_buttonNext CC_boxDance CC_imageCompanion CC_labelCompanion CC_boxContainerList
    CC_boxCompanionList CC_buttonAuto CC_buttonFight
  `);
  buttonBack!: ScaleButton;
  boxMonster!: Node2D;
  imageHead!: Image;
  labelName!: Label;
  progressBarPower!: QZProgressBar;
  labelPower!: Label;
  boxSuits!: Node2D;
  boxSuitList!: Node2D;
  buttonNext!: ScaleButton;
  boxDance!: Node2D;
  imageCompanion!: Image;
  labelCompanion!: Label;
  boxContainerList!: Node2D;
  boxCompanionList!: Node2D;
  buttonAuto!: ScaleButton;
  buttonFight!: ScaleButton;

  /**
   * 0 until a suit is picked; selectSuit uses that to recognise the first pick.
   */
  private suitId = 0;
  private companionId = 0;
  /**
   * The number the label shows now, updated on each step of the count. A new count starts from
   * here: if the label stands at 120 on its way to 200 and the target becomes 150, it goes on from
   * 120.
   */
  private shownPower = 0;
  private suits!: ReuseList<SuitCardData>;
  private companions!: ReuseList<CompanionData>;
  private containers!: ReuseList<DanceContainerData>;

  override isShowShadow(): boolean {
    return false;
  }

  private get monster() {
    return mgrCfg.get_from_monster_db(this.context.monsterId)!;
  }

  override onOpened(): void {
    // Both are shared through mgrWork and would carry over from an earlier fight. They are cleared
    // before makeLists, because choosing the first friend there already calls showPower.
    mgrWork.clearCurDistribution();
    mgrWork.curStageFightValue = 0;
    pinBackButton(this.buttonBack.__node);
    Layout.widget(-1, MONSTER_Y, this.boxMonster);
    this.showMonster();
    this.bindButtons();
    this.makeLists();
    // The friends' panel is filled by now but stays hidden until goOnToDance.
    this.boxDance.visible = false;
    this.buttonNext.__node.visible = false;
    slideFromLeft(this.boxSuits);
    this.registerListeners({ MSG_MONSTER_READY_DIALOG_REFRESH: () => this.showPower() });
  }

  private showMonster(): void {
    mgrLoader.loadFont('fightFactor', this.labelPower);
    loadImg(this.imageHead, this.monster.headIcon);
    this.labelName.text = this.monster.name;
    this.labelPower.text = '0';
    this.progressBarPower.progress = 0;
  }

  private bindButtons(): void {
    // Backing out stops the recording; the handler of the fight button doesn't call recordVideo.
    this.buttonBack.fOnClick = () => {
      recordVideo('stop');
      this.closeDialog();
      this.context.cancleCallback();
    };
    this.buttonNext.fOnClick = () => this.goOnToDance();
    this.buttonAuto.fOnClick = () => this.matchAll();
    this.buttonFight.fOnClick = () => {
      this.tellGuide('clickButtonFight');
      this.closeDialog();
      this.context.fightCallback();
    };
    for (const name of ['buttonNext', 'buttonAuto', 'buttonFight'] as const)
      mgrGuide.registerGuideNode(`vMonsterReadyDialog.${name}`, this[name].__node);
  }

  private tellGuide(event: string): void {
    this.sendMsg('MSG_GUIDE_EVENT', { id: `vMonsterReadyDialog.${event}` });
  }

  // ---- lists

  private makeLists(): void {
    const { boxSuitList, boxCompanionList, boxContainerList } = this;
    // Made before the friends' list, since selectCompanion below already puts data into it.
    this.containers = fill(boxContainerList, new ReuseList(PLACES_PER_ROW, 0, PLACE_ROWS));
    this.containers.setItemClass(vDanceContainerItem);
    this.containers.setSpaceX(PLACE_SPACE);
    this.containers.setSpaceY(PLACE_SPACE);
    this.containers.setVerticalMoveEnable(true);

    this.companions = fill(boxCompanionList, new ReuseList(0, 1, MOST_SHOWN));
    this.companions.setItemClass(vCompanionHeadIcon);
    this.companions.setHorizontalMoveEnable(true);
    // Reads companionId when asked, so a refresh moves the mark without new data.
    const fIsSelected = (id: number) => id === this.companionId;
    const all = mgrWork.getAllCompanions();
    this.companions.setDatas(
      all.map(({ id }) => ({ roleId: id, fIsSelected, fOnClick: (roleId) => this.selectCompanion(roleId) })),
    );
    // The first friend is chosen at once, so the list must hold at least one. Both lists above
    // have to exist by now.
    this.selectCompanion(all[0].id);

    this.suits = fill(boxSuitList, new ReuseList(0, 1, MOST_SHOWN));
    this.suits.setItemClass(vMonsterSuitCard);
    // While a guide runs, the cards can't be scrolled sideways.
    this.suits.setHorizontalMoveEnable(!mgrGuide.isGuiding());
    this.suits.setDatas(this.wearableSuits());
  }

  private wearableSuits(): SuitCardData[] {
    const { stageId } = this.monster;
    const fOnClick = (suitId: number) => this.selectSuit(suitId);
    const fIsSelected = (suitId: number) => suitId === this.suitId;
    // A suit gets a card from four owned pieces on; with three it is left out.
    return rowsOf('suit_db')
      .filter(({ id }) => ownedPartsOf(id).length >= LEAST_PARTS)
      .map(({ id }) => ({ suitId: id, stageId, fOnClick, fIsSelected }));
  }

  // ---- a suit

  private selectSuit(suitId: number): void {
    // Must come before suitId is set: only the first pick finds 0 here, so changing suits later
    // doesn't pop the button up again.
    if (!this.suitId) popUp(this.buttonNext.__node, SMALL);
    this.suitId = suitId;
    // The cards ask fIsSelected while drawing, so suitId has to be set first.
    this.suits.refresh();
    // Stored before showPower, which adds it to the value of the dances.
    mgrWork.curStageFightValue = scoreOfSuit(suitId, this.monster.stageId);
    this.showPower();
    this.sendMsg('MSG_MONSTER_READY_SELECT_SUIT', { suitId });
    this.tellGuide('selectSuit');
  }

  private goOnToDance(): void {
    this.tellGuide('clickButtonNext');
    const { boxSuits, boxDance } = this;
    // Keeps the cards from being tapped while the panel slides out.
    boxSuits.touchEnabled = false;
    CustomTween.to(boxSuits, { x: boxSuits.x + OUTSIDE }, SLIDE_MS)
      .callback(() => {
        boxSuits.visible = false;
        boxDance.visible = true;
        // Hidden until matchAll pops it up, so dances are distributed before the fight can start.
        this.buttonFight.__node.visible = false;
        slideFromLeft(boxDance);
      })
      .start();
  }

  // ---- friends

  private selectCompanion(companionId: number): void {
    this.companionId = companionId;
    this.companions.refresh();
    const { icon, name, danceContainers } = mgrCfg.get_from_companion_db(companionId)!;
    loadImg(this.imageCompanion, icon);
    this.labelCompanion.text = name;
    // Three places fit one row and are drawn at 1.1; from the fourth on there is a second row, and
    // the list shrinks to 0.86 and moves.
    const { scale, y } = danceContainers.length > PLACES_PER_ROW ? PLACES_LOOK.more : PLACES_LOOK.oneRow;
    this.boxContainerList.scale(scale).y = y;
    // Bound to the friend chosen now, so the places ask for this friend's actions.
    const fGetDanceActionId = (containerId: number) => mgrWork.getDanceActionIdBy(companionId, containerId);
    this.containers.setDatas(
      danceContainers.map((danceContainerId) => ({ danceContainerId, fGetDanceActionId })),
    );
    this.showPower();
  }

  private matchAll(): void {
    this.tellGuide('clickButtonAuto');
    // Distributes first: the two messages make the cells ask mgrWork again, and showPower reads
    // the new sum.
    mgrWork.autoDistributionDanceActions();
    this.sendMsg('MSG_REFRESH_DANCE_ACTION_ICON');
    this.sendMsg('MSG_DANCE_CONTAINER_REFRESH');
    this.showPower();
    const { __node } = this.buttonAuto;
    // One tap is enough; further ones are ignored while the button shrinks. The fight button pops
    // up only after that.
    __node.touchEnabled = false;
    CustomTween.to(__node, { scaleX: 0, scaleY: 0 }, 300)
      .callback(() => popUp(this.buttonFight.__node, SMALL))
      .start();
  }

  // ---- what it is all worth to the monster

  private showPower(): void {
    // Dances worth 300 and a suit worth 150 make 450; against a health of 600 the bar stands at
    // 0.75. The ratio is not capped here. The bar jumps to it at once, while the label counts up
    // or down.
    const power = mgrWork.calcCurDistributeFightValue() + mgrWork.curStageFightValue;
    this.progressBarPower.progress = power / this.monster.health;
    const show = (shown: number) => {
      this.shownPower = shown;
      // The count passes through fractions, which are cut off for display.
      this.labelPower.text = String(Math.floor(shown));
    };
    CustomTween.actionFloat(this.labelPower, this.shownPower, power, COUNT_MS, show).start();
  }
}

function fill<List extends ReuseList>(box: Node2D, list: List): List {
  // The list takes over the size of its box, so the box must have its final size by now.
  list.size(box.width, box.height);
  return box.addChild(list);
}

function slideFromLeft(panel: Node2D): void {
  // Runs from 768 to the left back to the present x, so the panel must already stand where it is
  // to end up.
  CustomTween.from(panel, { x: panel.x - OUTSIDE }, SLIDE_MS, Ease.backOut).start();
}
