/*
 * Runs the room while the player is at the desk, as a small state machine that shows either a
 * question panel or an upgrade dialog. Arriving registers the states and enters init, messages
 * from elsewhere switch to upgrade or settlement, and both find their way back to init. At most
 * one question panel is held, so each state that shows something closes the old one first.
 */
import { ANIMATION_ID, Const, type ListenerMap, mgrSound } from '../../../script/qzframework';
import { mgrDirector, type ViewBase } from '../../../script/qzframework/view';
import { isPotionVideo } from '../../needs/view/potionButton';
import { mgrSdk } from '../../platform/mgrSdk';
import { mgrLearn } from '../../quiz/mgrLearn';
import { vLearnDialog } from '../../quiz/view/vLearnDialog';
import { E_LEARN_STATE, E_MERGE_STATE } from '../roomStates';
import { RoomSpot } from './roomSpot';

const ARRIVE_SOUND = 221;
const STATIS_STUDY = '10014';
const PANEL_ZORDER = 10;

/** The desk: questions to practise, and now and then an exam. */
export class LearnSpot extends RoomSpot {
  private learnPanel: ViewBase | null = null;

  arrive(): void {
    const { room, machine } = this;
    mgrSound.play(ARRIVE_SOUND);
    machine.registerState(E_LEARN_STATE.init, () => this.inLearnInit());
    machine.registerState(E_LEARN_STATE.upgrade, () => this.inLearnUpgrade());
    // Settlement shows nothing of its own; it passes straight on to init, which builds a fresh
    // panel.
    machine.registerState(E_LEARN_STATE.settlement, () => machine.setNextState(E_LEARN_STATE.init));
    machine.setNextState(E_LEARN_STATE.init);
    room.mainNodeIn();
    room.buttonBackIn();
    room.topBarIn();
  }

  private inLearnInit(): void {
    const { room } = this;
    room.stage.aimCamera(E_MERGE_STATE.learn);
    room.stage.avatar.playAnimation(ANIMATION_ID.idle, 0);
    // Init is entered again after a cancelled or finished exam, so without this a second panel
    // would lie over the first.
    this.closePanel();
    const panel = new vLearnDialog({ roleAvatar: room.stage.avatar });
    panel.zOrder = PANEL_ZORDER;
    const root = room.nodeResource!;
    this.learnPanel = root.addChild(panel).pos(root.width / 2, root.height / 2);
  }

  private inLearnUpgrade(): void {
    this.closePanel();
    const oldLevel = mgrLearn.getLevel();
    // With a next level, 3 gives 3 and 4; at the last level both numbers are the same.
    const newLevel = mgrLearn.hasNextLevel(oldLevel) ? oldLevel + 1 : oldLevel;
    const fOnCancle = () => {
      mgrLearn.cancleUpgradeGame();
      this.machine.setNextState(E_LEARN_STATE.init);
    };
    const { avatar: roleAvatar } = this.room.stage;
    mgrDirector.openDialog('vLearnUPgradeTipDialog', { oldLevel, newLevel, roleAvatar, fOnCancle });
  }

  private closePanel(): void {
    // Does nothing when no panel is open, and clearing the field keeps a later call from
    // destroying the same panel twice.
    this.learnPanel?.destroy();
    this.learnPanel = null;
  }

  override leave(): void {
    const { room } = this;
    this.closePanel();
    room.mainNodeOut();
    room.buttonBackOut();
    room.topBarOut();
  }

  /** While an exam is on offer, or just over, it is that which ends. */
  override back(): void {
    const state = this.machine.getCurState();
    // In these two states the base class is not asked to go back, so she stays at the desk and no
    // study end is reported.
    if (state === E_LEARN_STATE.upgrade || state === E_LEARN_STATE.settlement)
      this.room.sendMsg('MSG_END_UPGRADE');
    else {
      mgrSdk.statisOnStageEnd(STATIS_STUDY, 1);
      super.back();
    }
  }

  override get listeners(): ListenerMap {
    return {
      MSG_MERGE_SCENE_IN_LEARN_UPGRADE: () => this.machine.setNextState(E_LEARN_STATE.upgrade),
      MSG_MERGE_SCENE_IN_LEARN_SETTLEMENT: () => this.machine.setNextState(E_LEARN_STATE.settlement),
      // The panel that asked for the video may have made way for the exam since.
      MSG_AD_EVENT_SUCCESSD: (video) => {
        if (isPotionVideo(video, Const.ITEM_ID_INTERACTION_LEARN)) mgrLearn.reduceProgress(true);
      },
    };
  }
}
