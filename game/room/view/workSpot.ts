import type { Texture2D } from '../../../engine/2d';
import { MeshRenderer, type Node3D, type Texture } from '../../../engine/3d';
import { loader } from '../../../engine/core';
import {
  active3dObjectRayCheck,
  Const,
  ConvertToScreenPos,
  findNode,
  type HitResult,
  type ListenerMap,
  mgrCfg,
  mgrLoader,
  mgrSound,
  Timer,
  unactive3dObjectRayCheck,
} from '../../../script/qzframework';
import { DialogBase, mgrGuide } from '../../../script/qzframework/view';
import type { LightMapMaterial } from '../../avatar/material/lightMapMaterial';
import { sayWhatSheNeeds } from '../../needs/view/practice';
import { mgrWork } from '../mgrWork';
import { E_MERGE_STATE, E_WORK_STATE } from '../roomStates';
import { MonsterShow } from './monster/monsterShow';
import { BOX_CLIP } from './order/orderBoxes';
import { OrderWork } from './order/orderWork';
import { RoomSpot } from './roomSpot';

const POSTER = 'renwu';
const ORDER_BOX = 'orderBoxOperate';
const MONSTER_GUIDE = 401;
const ORDER_GUIDE = 1501;
const ORDER_SOUND = 226;
const MONSTER_SOUND = 225;
const TICK = 0.016;
/** Where poster and box lie about their points on the largest stage: a tap anywhere on them counts. */
const POSTER_AREA = { width: 150, height: 200, anchorY: 0.5 };
const BOX_AREA = { width: 210, height: 190, anchorY: 0.8 };

/** The counter: a box for customers' orders, and a poster with a monster that would like to see a dance. */
export class WorkSpot extends RoomSpot {
  private readonly orders = new OrderWork(this.room, this.machine);
  private readonly monsters = new MonsterShow(this.room, this.machine, this.orders.boxes);

  /** What she needs is said once she has seen what she got. */
  private prompt: Timer | null = null;

  override get listeners(): ListenerMap {
    return { ...this.orders.listeners, ...this.monsters.listeners };
  }

  /** The poster on the wall. */
  private get monsterTaskSprite(): Node3D {
    return findNode(POSTER, this.room.stage.roomModel)!;
  }

  // ---- she comes and goes

  override enter(): void {
    this.hangUpPoster();
    this.orders.boxes.putUp();
    // Who comes for the special monster finds it at once, and the lesson at her next visit.
    if (this.room.context.bStartSpecialMonsterTask) return;
    mgrGuide.startGuide(mgrGuide.isFinished(MONSTER_GUIDE) ? ORDER_GUIDE : MONSTER_GUIDE);
  }

  private hangUpPoster(): void {
    const path = mgrCfg.get_from_monster_db(mgrWork.getCurMonsterId(), '_3dPic');
    const renderer = this.monsterTaskSprite.getChildAt(0)?.getComponent(MeshRenderer);
    if (!path || !renderer) return;
    mgrLoader.Load2dRes<Texture2D>(path, 'texture', this.room, (picture) => {
      // The old one hangs there until the new one can be drawn.
      loader.load<Texture>(picture.frame?.file ?? path, 'texture3d', (texture) => {
        if (texture) (renderer.sharedMaterial as LightMapMaterial).albedoTexture = texture;
      });
    });
  }

  arrive(): void {
    const { machine } = this;
    machine.registerState(
      E_WORK_STATE.init,
      () => this.inWorkInit(),
      null,
      () => this.outWorkInit(),
    );
    this.orders.registerStates();
    this.monsters.registerStates();
    if (this.monsters.begin()) return;
    machine.setNextState(E_WORK_STATE.init);
    if (mgrGuide.isGuiding()) this.pointAtWork();
    else if (mgrGuide.isAllGuideFinished())
      this.prompt = sayWhatSheNeeds('work', Const.ITEM_ID_INTERACTION_WORK, this.room);
  }

  override leave(): void {
    this.prompt?.stop();
    this.monsters.leave();
    this.outWorkInit();
  }

  /** The tutorial's finger follows the poster, or the box. */
  private pointAtWork(): void {
    const { room } = this;
    const bMonster = !mgrGuide.isFinished(MONSTER_GUIDE);
    Object.assign(room.boxGuidemonster, bMonster ? POSTER_AREA : BOX_AREA);
    const follow = (timer: Timer) => {
      if (room.machine.getCurState() !== E_MERGE_STATE.work) timer.stop();
      const { x, y } = bMonster ? this.posterPoint : this.orders.boxes.getOperateBoxScreenPos();
      const place = room.boxGuidemonster.parent!.stageToLocal({ x, y });
      room.boxGuidemonster.pos(place.x, place.y);
    };
    Timer.callLoop(TICK, follow, room);
    const name = bMonster ? 'vMergeScene.boxGuideMonster' : 'vMergeScene.boxGuideOrder';
    mgrGuide.registerGuideNode(name, room.boxGuidemonster);
  }

  private get posterPoint() {
    return ConvertToScreenPos(this.room.cameraBack, this.monsterTaskSprite.transform.position);
  }

  // ---- she waits

  private inWorkInit(): void {
    const { room } = this;
    room.stage.aimCamera(E_MERGE_STATE.work);
    // A happy monster has made room for the next one.
    this.hangUpPoster();
    this.orders.boxes.play(BOX_CLIP.waiting);
    unactive3dObjectRayCheck(room.scene3DBack!);
    active3dObjectRayCheck(room.scene3DBack!, room.cameraBack, (hit) => this.onTap(hit));
    room.workButtonsIn();
    room.mainNodeIn();
    room.buttonBackIn();
    room.topBarIn();
    if (mgrWork.getOrderCd() <= 0) mgrSound.play(ORDER_SOUND);
    else if (mgrWork.getMonsterCd() <= 0) mgrSound.play(MONSTER_SOUND);
  }

  private outWorkInit(): void {
    const { room } = this;
    unactive3dObjectRayCheck(room.scene3DBack!);
    room.spotButtonsOut();
    room.mainNodeOut();
    room.topBarOut();
    room.buttonBackOut();
  }

  private onTap({ collider }: HitResult): void {
    if (!collider || DialogBase.isAnyOpen()) return;
    const bGuiding = mgrGuide.isGuiding();
    const { name } = collider.owner;
    if (name === POSTER && !(bGuiding && mgrGuide.isFinished(MONSTER_GUIDE))) {
      this.machine.setNextState(E_WORK_STATE.monsterConfirm);
      if (bGuiding) this.room.sendMsg('MSG_GUIDE_EVENT', { id: 'vMergeScene.clickMonster' });
    } else if (name === ORDER_BOX && !(bGuiding && mgrGuide.isFinished(ORDER_GUIDE)))
      this.machine.setNextState(E_WORK_STATE.orderConfim);
  }
}
