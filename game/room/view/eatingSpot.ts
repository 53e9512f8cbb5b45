/*
 * Runs a meal at the table as a circle of states. From init she passes through thinking_favorite
 * to watting_operate; a tap on a food leads to talbe_round, then eating_food, and the end of the
 * clip leads back to init. The spot's own machine holds these states, while room.machine tells
 * which place of the room she is at. tableLinkPoint carries the tapped plate from one state to the
 * next, and inHand and table.foodInHand describe the food between plate and mouth. Loads, clips
 * and timers can outlast a visit, so their callbacks check that she is still at it.
 */
import type { Node3D } from '../../../engine/3d';
import {
  AD_EVENT_ID,
  ANIMATION_ID,
  active3dObjectRayCheck,
  Const,
  CustomTween,
  type HitResult,
  mgrCfg,
  mgrLoader,
  mgrSound,
  pickOne,
  type Row,
  random,
  syncNodeWith3DPos,
  Timer,
  unactive3dObjectRayCheck,
} from '../../../script/qzframework';
import { DialogBase, mgrDirector, mgrGuide, type Point } from '../../../script/qzframework/view';
import { hasSeenAll } from '../../economy/hasSeenAll';
import { gauges } from '../../needs/interactionGauge';
import { offerPotion } from '../../needs/view/practice';
import { vInteractionMostTipDialog } from '../../needs/view/vInteractionMostTipDialog';
import { mgrAd } from '../../platform/mgrAd';
import { reportOffer } from '../../platform/view/videoOffer';
import { mgrEating } from '../mgrEating';
import { E_EATING_STATE, E_MERGE_STATE } from '../roomStates';
import { FoodTable } from './foodTable';
import { RoomSpot } from './roomSpot';
import { ADD_BUTTON } from './roomStage';
import { vEatingFavoteNode } from './vEatingFavoteNode';

const ARRIVE_SOUND = 217;
const EATEN_SOUNDS = [218, 219];
const FULL_SOUND = 220;
const EATING_GUIDE = 1301;
/** Percent of a full belly. */
const HUNGRY = 50;
/**
 * Up to and including this percentage she may be offered free food.
 */
const CONTENT = 80;
const FIDGET_SECONDS = 8;
/** When she has taken the food from its plate. */
const TAKEN_SECONDS = 0.666;
const FACING = 13.722;
const BUBBLE_LIFT = 150;
const BUBBLE_FADE = 1000;
const TICK = 0.016;
/**
 * Part of the names by which a tapped object counts as food.
 */
const FOOD = 'shiwu';
const GUIDE_PLATE = 'shiwu_panzi01';
/** The lesson's finger is over the first food; a tap on its neighbours counts too. */
const GUIDED_FOODS = { width: 300, height: 120, anchorY: 0.5 };

/** The table: a tap on a food brings it round to her, and she eats it. */
export class EatingSpot extends RoomSpot {
  /**
   * Made once for the spot and kept between visits: leave empties her hand but not the plates.
   */
  readonly table = new FoodTable(this.room);
  /** The plate that was tapped last. */
  private tableLinkPoint = '';
  private favoriteTipNode: vEatingFavoteNode | null = null;
  /**
   * Number of the latest clip at the table, by which playAtTable tells its callbacks from those of
   * an older one.
   */
  private bites = 0;
  private eatingTimer: Timer | null = null;
  private inHand: Node3D | null = null;
  /** What she needs is said once she has seen what she got. */
  private prompt: Timer | null = null;

  override prepare(): void {
    this.room.buttonEatingShop.fOnClick = () => this.onTouchButtonEatingShop();
  }

  arrive(): void {
    const { room, machine } = this;
    mgrSound.play(ARRIVE_SOUND);
    machine.registerState(E_EATING_STATE.init, () => this.inEatingInit());
    machine.registerState(E_EATING_STATE.thinking_favorite, () => this.inThinkingFavorite());
    machine.registerState(
      E_EATING_STATE.watting_operate,
      () => this.inWattingOperate(),
      null,
      () => this.outWattingOperate(),
    );
    machine.registerState(E_EATING_STATE.talbe_round, () => this.inTableRound());
    machine.registerState(E_EATING_STATE.eating_food, () => this.inEatingFood());
    // The states have to be registered before the first of them is entered.
    machine.setNextState(E_EATING_STATE.init);
    room.eatingButtonsIn();
    room.mainNodeIn();
    room.buttonBackIn();
    room.topBarIn();
  }

  /**
   * She can leave in the middle of any state, so this also ends what belongs to waiting. The
   * bubble goes at once here, without the fade of outWattingOperate.
   */
  override leave(): void {
    const { room } = this;
    this.favoriteTipNode?.destroy();
    this.favoriteTipNode = null;
    this.prompt?.stop();
    this.eatingTimer?.stop();
    unactive3dObjectRayCheck(room.scene3DBack!);
    // Also calls off a pending take, which finds another value in inHand. With foodInHand back at
    // 0, an unfinished food that is still in stock can return to a plate at the next refresh.
    this.emptyHand();
    room.spotButtonsOut();
    room.mainNodeOut();
    room.topBarOut();
    room.buttonBackOut();
  }

  private onTouchButtonEatingShop(): void {
    mgrDirector.openDialog('vFoodShopDialog', { fOnClose: () => this.table.tryRefreshFood() });
  }

  // ---- she comes to the table, and back to herself after each meal

  private inEatingInit(): void {
    const { avatar } = this.room.stage;
    const { eating, face } = ANIMATION_ID;
    avatar.transform.setLocalRotationEuler(0, FACING, 0);
    const isFull = mgrEating.isFull();
    avatar.playAnimation(isFull ? eating.full_idle : eating.idle, 0.15);
    avatar.playFaceAnimation(isFull ? face.eating_full_idle : face.eating_idle);
    // Runs again after each meal, so the plate that was just emptied gets the next food or the way
    // to the shop.
    this.table.tryRefreshFood();
    mgrGuide.startGuide(EATING_GUIDE);
    if (mgrGuide.isGuiding()) this.pointAtFood();
    this.machine.setNextState(E_EATING_STATE.thinking_favorite);
    if (mgrGuide.isAllGuideFinished() && !mgrGuide.isGuiding())
      this.prompt = Timer.callWhen(hasSeenAll, () => this.sayWhatSheNeeds(), this.room);
  }

  /** The tutorial's finger follows the first food. */
  private pointAtFood(): void {
    const { room, table } = this;
    Object.assign(room.boxGuidemonster, GUIDED_FOODS);
    mgrGuide.registerGuideNode('vMergeScene.boxGuideApple', room.boxGuidemonster);
    const follow = (timer: Timer) => {
      // The loop ends itself, either with the lesson or when she goes to another place in the
      // room.
      if (!mgrGuide.isGuiding() || room.machine.getCurState() !== E_MERGE_STATE.eating) {
        timer.stop();
        return;
      }
      const food = table.linkPoint2Food.get(GUIDE_PLATE)?.model;
      // The model is missing while it loads; the next tick tries again.
      if (!food) return;
      const point = food.transform.position;
      point.y += 0.05;
      syncNodeWith3DPos(room.boxGuidemonster, point, room.cameraBack);
    };
    Timer.callLoop(TICK, follow, room);
  }

  private sayWhatSheNeeds(): void {
    // At 49 percent she is offered the potion; from 50 on, one of the two dialogs opens instead.
    if (gauges.eating.getPercent() < HUNGRY) offerPotion(Const.ITEM_ID_INTERACTION_ENERGY);
    else if (vInteractionMostTipDialog.canShow()) mgrDirector.openDialog('vInteractionMostTipDialog');
    else mgrDirector.openDialog('vOtherGameTipDialog');
  }

  private inThinkingFavorite(): void {
    const { free_food } = AD_EVENT_ID.VIDEO;
    // The bubble needs both an available video and a gauge of at most 80 percent. Without it she
    // goes on to wait just the same.
    if (mgrAd.preCheckCanTriggerAdEvent(free_food) && gauges.eating.getPercent() <= CONTENT) {
      this.favoriteTipNode?.destroy();
      const tip = new vEatingFavoteNode({ fOnClose: () => this.table.tryRefreshFood() });
      tip.zOrder = -1;
      const root = this.room.nodeResource!;
      // Screen y grows downwards, so subtracting the lift puts the bubble above the middle.
      root.addChild(tip).pos(root.width / 2, root.height / 2 - BUBBLE_LIFT);
      this.favoriteTipNode = tip;
      reportOffer(free_food);
    }
    this.machine.setNextState(E_EATING_STATE.watting_operate);
  }

  // ---- she waits

  private inWattingOperate(): void {
    // What starts here, the ray check and the fidget timer, is ended by outWattingOperate.
    const { scene3DBack, cameraBack } = this.room;
    unactive3dObjectRayCheck(scene3DBack!);
    active3dObjectRayCheck(scene3DBack!, cameraBack, (hit, point) => this.onTap(hit, point));
    this.eatingTimer = Timer.callLoop(FIDGET_SECONDS, () => this.fidget(), this.room);
  }

  private onTap({ collider }: HitResult, point: Point): void {
    if (!collider || DialogBase.isAnyOpen()) return;
    const { name } = collider.owner;
    // The add button does not count during a lesson, so that a tap on it cannot lead away to the
    // shop.
    if (!name.includes(FOOD) && (name !== ADD_BUTTON || mgrGuide.isGuiding())) return;
    // The hit object only shows that food was meant. Which plate it was is decided by the distance
    // on the screen, because the tap boxes overlap.
    const plate = this.table.plateNearest(point);
    // A foodId of 0, which marks the add button, and a plate without an entry both lead to the
    // shop.
    if (!this.table.linkPoint2Food.get(plate)?.foodId) this.onTouchButtonEatingShop();
    else {
      this.tableLinkPoint = plate;
      this.machine.setNextState(E_EATING_STATE.talbe_round);
    }
  }

  /** Her tummy speaks. */
  private fidget(): void {
    if (mgrEating.isFull()) return;
    const { avatar } = this.room.stage;
    const { eating, face } = ANIMATION_ID;
    // Body and face share one clip name, so the two match.
    const which = random(2) === 1 ? 'ele01' : 'ele02';
    avatar.playFaceAnimation(face[which], 0.1, null, () => avatar.playFaceAnimation(face.eating_idle));
    const rest = () => avatar.playAnimation(eating.idle, 0.15);
    avatar.playAnimation(eating[which], 0.1, null, rest, true, false);
  }

  private outWattingOperate(): void {
    unactive3dObjectRayCheck(this.room.scene3DBack!);
    this.prompt?.stop();
    this.eatingTimer?.stop();
    const tip = this.favoriteTipNode;
    // Let go before the fade, so that a new bubble can take the field while the old one destroys
    // itself at the end.
    this.favoriteTipNode = null;
    // The bubble may have been closed already while she waited.
    if (!tip || tip.destroyed) return;
    tip.touchEnabled = false;
    CustomTween.to(tip, { alpha: 0 }, BUBBLE_FADE)
      .callback(() => tip.destroy())
      .start();
  }

  // ---- she eats

  private inTableRound(): void {
    this.room.sendMsg('MSG_GUIDE_EVENT', { id: 'vMergeScene.eatFood' });
    this.table.turnTo(this.tableLinkPoint, () => this.machine.setNextState(E_EATING_STATE.eating_food));
  }

  private inEatingFood(): void {
    const again = () => this.machine.setNextState(E_EATING_STATE.init);
    // A plate without an entry gives id 0. If no row is found, she simply starts over.
    const food = mgrCfg.get_from_food_db(this.table.linkPoint2Food.get(this.tableLinkPoint)?.foodId ?? 0);
    if (!food) again();
    else if (mgrEating.isFull()) {
      // When she is full, only the clip plays: the food stays on its plate and eatFood is not
      // called.
      this.playAtTable(ANIMATION_ID.eating.full, again);
      mgrSound.play(FULL_SOUND);
    } else {
      const clips = [food.eatingAnimation, food.eatingFaceAnimation];
      mgrLoader.batchLoadResources([food.handModelId], clips, () => {
        // She may have gone while it loaded.
        if (this.machine.getCurState() === E_EATING_STATE.eating_food) this.eat(food, again);
      });
    }
  }

  private eat(food: Row<'food_db'>, again: () => void): void {
    const { avatar } = this.room.stage;
    const finish = () => {
      this.emptyHand();
      // The stock has to shrink before again leads to init, because tryRefreshFood there would put
      // a food that is still owned back on a plate.
      mgrEating.eatFood(food.id);
      mgrSound.play(pickOne(EATEN_SOUNDS));
      again();
    };
    avatar.playFaceAnimation(food.eatingFaceAnimation);
    this.playAtTable(food.eatingAnimation, finish, () => this.takeInHand(food));
  }

  /** Plays a clip of the meal. Of one that she has walked away from, nobody hears. */
  private playAtTable(animationId: string, ended: () => void, begun?: () => void): void {
    const bite = ++this.bites;
    // The state alone is not enough: she may have left and begun another meal. If clip 4 ends
    // after clip 5 has started, 4 no longer equals bites and its callback is dropped.
    const isAtIt = () => bite === this.bites && this.machine.getCurState() === E_EATING_STATE.eating_food;
    this.room.stage.avatar.perform(animationId, {
      begun: () => isAtIt() && begun?.(),
      ended: () => isAtIt() && ended(),
      bIdle: false,
    });
  }

  /** The food goes from its plate into her hand. */
  private takeInHand({ id, handModelId, bLeftHand }: Row<'food_db'>): void {
    // The plate is fixed now, so the delayed take clears the right one even if tableLinkPoint has
    // changed since.
    const { room, table, tableLinkPoint } = this;
    const model = mgrLoader.Pool.getModel(handModelId);
    // Has to come before the assignment, since emptyHand resets inHand.
    this.emptyHand();
    this.inHand = model;
    model.active = true;
    room.link2Node(room.stage.avatar, model, bLeftHand ? 'FoodLeft' : 'FoodRight');
    // The model is attached but has no size until TAKEN_SECONDS have passed. Then it appears in
    // the same step in which the plate is cleared, so the food is not seen twice.
    model.transform.setLocalScale(0);
    const take = () => {
      // She may have gone meanwhile.
      if (this.inHand !== model) return;
      model.transform.setLocalScale(1);
      table.clearPlate(tableLinkPoint);
      // The food is still in stock while she eats; this id keeps tryRefreshFood from serving it
      // again.
      table.foodInHand = id;
    };
    Timer.callLater(TAKEN_SECONDS, take, room);
  }

  private emptyHand(): void {
    this.room.unlink(this.inHand);
    this.inHand = null;
    this.table.foodInHand = 0;
  }
}
