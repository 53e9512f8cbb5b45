/*
 * Takes an order through the room's work states: it offers the order, starts the packing game,
 * keeps the boxes in step with that game and sends them off at the end. The machine runs the
 * handlers set in registerStates(), and the game dialog reports back through the messages in
 * listeners, each of which sets the next state. What a message carries is kept in bFirstCustomer
 * or bOrderSuccessful, because the state handlers take no arguments. Cancelling, lacking energy
 * and finishing the send-off all lead back to E_WORK_STATE.init.
 */
import {
  ANIMATION_ID,
  type FSMObject,
  type ListenerMap,
  mgrSound,
  Timer,
} from '../../../../script/qzframework';
import { mgrDirector, mgrGuide } from '../../../../script/qzframework/view';
import { hasSeenAll } from '../../../economy/hasSeenAll';
import { mgrWork } from '../../mgrWork';
import { E_MERGE_STATE, E_WORK_STATE } from '../../roomStates';
import { offerToEat } from '../counter';
import { ROLE_POS_PARAM } from '../roomPlaces';
import type { vMergeScene } from '../vMergeScene';
import { DeliverySign } from './deliverySign';
import { BOX_CLIP, OrderBoxes } from './orderBoxes';

const PACKING_PLACE = { x: 4, y: 0, z: 0 };
const PACKING_LOOK = {
  position: { x: 4.93, y: 1.66, z: 4.96 },
  rotation: { x: -11, y: 6, z: 0 },
  lerp: 0.05,
};
const SEND_SOUND = 115;
const BOX_ICON = 'res/icon/task_work.png';
/** Seconds of the spell until the boxes rise, and until all have left. */
const SPELL_SECONDS = 1;
const SEND_SECONDS = 2;

/** Customers' orders at the counter: offered, packed in the order game, sent off by a spell. */
export class OrderWork {
  bFirstCustomer = false;
  bOrderSuccessful = false;
  readonly boxes: OrderBoxes;
  private readonly sign: DeliverySign;

  constructor(
    private readonly room: vMergeScene,
    private readonly machine: FSMObject,
  ) {
    this.boxes = new OrderBoxes(room);
    this.sign = new DeliverySign(room);
  }

  registerStates(): void {
    this.machine.registerState(E_WORK_STATE.orderConfim, () => this.inOrderConfirm());
    this.machine.registerState(E_WORK_STATE.orderIn, () => this.inOrderIn());
    this.machine.registerState(E_WORK_STATE.orderSettlement, () => this.inOrderSettlement());
  }

  get listeners(): ListenerMap {
    return {
      MSG_MERGE_SCENE_ORDER_IN: (bFirst) => this.onMsgOrderIn(bFirst),
      MSG_MERGE_SCENE_ORDER_EXE: () => this.onMsgOrderExe(),
      MSG_MERGE_SCENE_ORDER_OUT: () => this.onMsgOrderOut(),
      MSG_MERGE_SCENE_ORDER_SETTLEMENT: ({ bSuccessful }) => this.onMsgOrderSettlement(bSuccessful),
    };
  }

  // ---- an order is on offer

  private inOrderConfirm(): void {
    this.room.sendMsg('MSG_GUIDE_EVENT', { id: 'vMergeScene.startOrder' });
    mgrDirector.openDialog(
      'vOrderPreviewDialog',
      {
        wPos: this.boxes.getOperateBoxScreenPos(),
        cancleCallback: () => this.machine.setNextState(E_WORK_STATE.init),
        sureCallback: () => this.start(),
      },
      true,
    );
  }

  /**
   * The energy check comes before anything changes: when it fails, food is offered and neither the
   * camera, the avatar nor mgrWork.takeOrder() is reached.
   */
  private start(): void {
    // A new player is hungry, and the tutorial has just told her to take the order.
    if (!mgrWork.isOrderEnergyEnough() && !mgrGuide.isGuiding()) {
      offerToEat(this.room, '体力不足!');
      this.machine.setNextState(E_WORK_STATE.init);
      return;
    }
    this.room.stage.moveCamera(PACKING_LOOK.position, PACKING_LOOK.rotation, PACKING_LOOK.lerp);
    this.room.setAvatarTarget(PACKING_PLACE);
    mgrWork.takeOrder();
    mgrDirector.openDialog(
      'vOrderGameDialog',
      {
        // Asked for anew at each flight, not fixed when the dialog opens, so a piece flies to
        // where the box stands at that moment.
        fGetOperateBoxScreenPos: () => this.boxes.getOperateBoxScreenPos(),
        fPlayOperateBoxOpenFang: (bFinish: boolean) => this.playOperateBoxOpenFang(bFinish),
      },
      true,
    );
  }

  // ---- customers come, one after another

  private onMsgOrderIn(bFirst: boolean): void {
    this.bFirstCustomer = bFirst;
    this.machine.setNextState(E_WORK_STATE.orderIn);
  }

  private onMsgOrderExe(): void {
    this.machine.setNextState(E_WORK_STATE.orderExe);
  }

  private onMsgOrderOut(): void {
    this.machine.setNextState(E_WORK_STATE.orderOut);
  }

  /** A piece has landed in the box; with the customer's last one the lid closes. */
  private playOperateBoxOpenFang(bFinish: boolean): void {
    if (bFinish) this.boxes.play(BOX_CLIP.close);
    else this.boxes.gulp();
  }

  /**
   * The first customer gets the box that is already there; for each later one the boxes move on
   * before the lid opens.
   */
  private inOrderIn(): void {
    if (this.bFirstCustomer) this.boxes.play(BOX_CLIP.open);
    else this.boxes.next(BOX_CLIP.open);
  }

  // ---- all are served, or the time is over

  private onMsgOrderSettlement(bSuccessful: boolean): void {
    this.bOrderSuccessful = bSuccessful;
    this.machine.setNextState(E_WORK_STATE.orderSettlement);
  }

  /**
   * Runs after a failed order too: only bWin differs, and the boxes are sent off either way.
   */
  private inOrderSettlement(): void {
    this.boxes.play(BOX_CLIP.close);
    this.boxes.next(BOX_CLIP.waiting);
    this.sign.show();
    mgrDirector.openDialog('vOrderSettlementDialog', { bWin: this.bOrderSuccessful });
    // The send-off waits until hasSeenAll() holds and then one second more, so that the spell is
    // not cast behind what the player still has to look at.
    Timer.callWhen(hasSeenAll, () => Timer.callLater(1, () => this.sendOff(), this.room), this.room);
  }

  /**
   * The steps are written from last to first. Counted from the start of the avatar's animation,
   * the boxes leave after 1 second and goBack() runs 2 seconds later, at second 3.
   */
  private sendOff(): void {
    const send = () => {
      for (const point of this.boxes.sendOff()) this.sign.playBoxFly(BOX_ICON, 1, point);
      mgrSound.play(SEND_SOUND);
      Timer.callLater(SEND_SECONDS, () => this.goBack(), this.room);
    };
    const cast = () => Timer.callLater(SPELL_SECONDS, send, this.room);
    this.room.stage.avatar.perform(ANIMATION_ID.shifa, { begun: cast });
  }

  /**
   * The machine returns to init only through the callback given along with the walk, not as soon
   * as the sign is hidden.
   */
  private goBack(): void {
    this.sign.hide();
    const rest = () => this.machine.setNextState(E_WORK_STATE.init);
    this.room.setAvatarTarget(ROLE_POS_PARAM[E_MERGE_STATE.work], rest);
  }
}
