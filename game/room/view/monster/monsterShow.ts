/*
 * Leads a monster's show through a chain of work states: the poster, getting ready, the meadow,
 * her spell, the monster's answer and the way home. Timers, clip ends and dialog callbacks move it
 * on by calling go, which holds a state back until she stands at the counter. The fight, the two
 * loaded models and the ground materials are shared between the states, and the last one returns
 * the models to the pool. A special task arrives by message and joins at the preparation, without
 * the poster.
 */
import type { Node3D, Vector3 } from '../../../../engine/3d';
import {
  ANIMATION_ID,
  ConvertToScreenPos,
  CustomTween,
  type FSMObject,
  findNode,
  forward,
  type ListenerMap,
  MODEL_ID,
  mgrCfg,
  mgrLoader,
  mgrSound,
  syncNodeWith3DPos,
  Timer,
} from '../../../../script/qzframework';
import { mgrDirector, mgrGuide, mgrTip } from '../../../../script/qzframework/view';
import type { LightMapMaterial } from '../../../avatar/material/lightMapMaterial';
import { castFootShadow, useBakedLight } from '../../../avatar/material/scenery';
import { recordVideo } from '../../../platform/recordVideo';
import { isOwned } from '../../../wardrobe/mgrPart';
import { type MonsterFight, mgrWork } from '../../mgrWork';
import { E_MERGE_STATE, E_WORK_STATE } from '../../roomStates';
import { offerToEat } from '../counter';
import type { OrderBoxes } from '../order/orderBoxes';
import { lookAtGettingReady, lookAtPlace, ROLE_POS_PARAM } from '../roomPlaces';
import type { vMergeScene } from '../vMergeScene';
import { DISSOLVE_MS, MONSTER_CLIP, MonsterModel } from './monsterModel';
import { vMonsterBloodBar } from './vMonsterBloodBar';

const LAUGH_SOUND = 236;
const JOY_SOUND = 237;
const MONSTER_PLACE = { x: 8, y: 0, z: 0 };
const LEVEL = { x: 0, y: 0, z: 0 };
const MEADOW_LIGHT = 0.6;
const MONSTER_SHADOW = { fakeShadowInnerRadius: 0.3, fakeShadowOuterRadius: 0.8, fakeShadowFactor: 0.3 };
const RIGHT_HAND = 'Bip001 R Hand';
const SPELL_MS = 1500;
const COUNT_MS = 1000;
const HIT_SECONDS = 2.5;
/** So long a monster is seen laughing before it begins to vanish. */
const JOY_SECONDS = 1;
const SPARKLE_SECONDS = 3;

/** From the poster to the stage on the meadow, and back: she dances for a monster until it is happy. */
export class MonsterShow {
  /** Whether her dance has won the monster over. */
  bMonsterWin = false;
  /**
   * Filled by prepare and read by the later states; id 0 is only the value before a first fight.
   */
  private fight: MonsterFight = { monsterId: 0, bSpecial: false };
  /**
   * This and the sky box are null except during a show, and their being filled is the sign that
   * loading is done.
   */
  private monster: MonsterModel | null = null;
  private monsterFightingSkyBox: Node3D | null = null;
  /** The ground has one shadow, for whom the camera shows. */
  private ground: LightMapMaterial[] = [];
  /** She stands at the counter. */
  private bThere = false;
  /** The special task's show is being prepared, perhaps while she is still on her way. */
  private bPreparing = false;
  /**
   * A state asked for while she was still on her way. It is entered by begin and forgotten by
   * leave.
   */
  private firstState: E_WORK_STATE | null = null;

  constructor(
    private readonly room: vMergeScene,
    private readonly machine: FSMObject,
    private readonly boxes: OrderBoxes,
  ) {}

  registerStates(): void {
    this.machine.registerState(E_WORK_STATE.monsterConfirm, () => this.inMonsterConfirm());
    this.machine.registerState(E_WORK_STATE.monsterSceneOut, () => this.inMonsterSceneOut());
    this.machine.registerState(E_WORK_STATE.roleMagic, () => this.inRoleMagic());
    this.machine.registerState(E_WORK_STATE.monsterBlow, () => this.inMonsterBlow());
    this.machine.registerState(E_WORK_STATE.monsterSceneBack, () => this.inMonsterSceneBack());
  }

  get listeners(): ListenerMap {
    return {
      MSG_START_SPECIAL_MONSTER_TASK: () => this.onStartSpecialMonsterTask(),
      MSG_MONSTER_READY_SELECT_SUIT: (suit) => this.onMsgMonsterReadySelectSuit(suit),
    };
  }

  /** She has arrived. True when the special task's monster keeps her from other work. */
  begin(): boolean {
    this.bThere = true;
    if (this.firstState) this.machine.setNextState(this.firstState);
    // Either the dialog is still open, or it was answered on her way and the answer has just been
    // entered. A cancelled dialog counts too, since it leaves init as the first state.
    return this.bPreparing || this.firstState !== null;
  }

  leave(): void {
    this.bThere = false;
    this.firstState = null;
  }

  /**
   * If the fight button is pressed while she is still walking, monsterSceneOut is only stored, and
   * begin enters it on arrival.
   */
  private go(state: E_WORK_STATE): void {
    if (this.bThere) this.machine.setNextState(state);
    else this.firstState = state;
  }

  // ---- a monster is on offer

  private inMonsterConfirm(): void {
    // The poster is looked up by its node name in the room model, and its place in the world is
    // turned into a place on the screen for the dialog.
    const poster = findNode('renwu', this.room.stage.roomModel)!;
    mgrDirector.openDialog(
      'vMonsterPreviewDialog',
      {
        wPos: ConvertToScreenPos(this.room.cameraBack, poster.transform.position),
        cancleCallback: () => this.go(E_WORK_STATE.init),
        sureCallback: () => this.accept(),
      },
      true,
    );
  }

  private accept(): void {
    // While the guide is running, the energy is not checked, so a guided show goes ahead even
    // without enough of it.
    if (!mgrWork.isMonsterEnergyEnough() && !mgrGuide.isGuiding()) {
      offerToEat(this.room, '体力不足');
      // The stop in inMonsterSceneBack is not reached on this path, so the recording has to be
      // ended here.
      recordVideo('stop');
      this.go(E_WORK_STATE.init);
      return;
    }
    // Only a monster from the poster starts a fight in mgrWork; the special task goes to prepare
    // directly.
    mgrWork.startFight();
    this.prepare({ monsterId: mgrWork.getCurMonsterId(), bSpecial: false });
  }

  private prepare(fight: MonsterFight): void {
    this.fight = fight;
    this.bPreparing = true;
    const { position, rotation, lerpValue } = lookAtGettingReady();
    this.room.stage.moveCamera(position, rotation, lerpValue);
    // Makes the callback for either button. The preparation is marked as over before the state is
    // asked for, and if she has not arrived yet, go keeps that state for begin.
    const end = (state: E_WORK_STATE) => () => {
      this.bPreparing = false;
      this.go(state);
    };
    mgrDirector.openDialog(
      'vMonsterReadyDialog',
      {
        monsterId: fight.monsterId,
        fightCallback: end(E_WORK_STATE.monsterSceneOut),
        cancleCallback: end(E_WORK_STATE.init),
      },
      true,
    );
  }

  private onStartSpecialMonsterTask(): void {
    // Without an id there is no special monster left to dance for, and a tip is all that happens.
    const monsterId = mgrWork.getSpecialTaskMonsterId();
    if (monsterId) this.prepare({ monsterId, bSpecial: true });
    else mgrTip.showMsgTip('它已经回家了，下次再来吧！');
  }

  /** She puts on what she has of a suit, until the room is left. */
  private onMsgMonsterReadySelectSuit({ suitId }: { suitId: number }): void {
    // An unknown suit gives an empty list. Pieces she does not own are left out, so four owned of
    // seven puts on four.
    const partIds = mgrCfg.get_from_suit_db(suitId)?.partIds ?? [];
    this.room.stage.avatar.fillByPartIds(partIds.filter(isOwned));
  }

  // ---- out to the meadow

  private inMonsterSceneOut(): void {
    const { room } = this;
    const modelId = mgrCfg.get_from_monster_db(this.fight.monsterId)!.modelId;
    // Called after each of the two loads, whichever comes first. The first call finds the other
    // field still null and does nothing; the second enters the meadow.
    const begin = () => this.monster && this.monsterFightingSkyBox && this.enterMeadow();
    room.add3DEffectAtBack(MODEL_ID.map01Skybox, 0, (model) => {
      // Hidden until both models are there, or one would appear in the middle of the room.
      model.active = false;
      this.monsterFightingSkyBox = model;
      begin();
    });
    room.add3DEffectAtBack(modelId, 0, (model) => {
      model.active = false;
      model.transform.localPosition = MONSTER_PLACE;
      model.transform.localRotationEuler = LEVEL;
      this.monster = new MonsterModel(model);
      begin();
    });
  }

  private enterMeadow(): void {
    const { room } = this;
    const monster = this.monster!;
    this.showRoom(false);
    this.monsterFightingSkyBox!.active = true;
    // The ground's materials are kept because the shadow on them has to be moved later;
    // castMonsterShadow below needs them already filled.
    this.ground = useBakedLight(this.monsterFightingSkyBox!, MEADOW_LIGHT);
    this.castMonsterShadow();
    monster.node.active = true;
    room.stage.avatar.transform.localPosition = LEVEL;
    room.stage.avatar.transform.setLocalRotationEuler(0, 90, 0);
    room.stage.avatar.playAnimation(ANIMATION_ID.idle);
    room.stage.avatar.playAnimation(ANIMATION_ID.fight.idle, 0);
    // A share of 1 puts the camera there at once, and the forced update applies it before the next
    // call sets a new goal. From there a share of 0.03 lets it creep from z 3.66 to 3.16; without
    // the update the first place would be overwritten unused.
    room.stage.moveCamera({ x: 8, y: 0.75, z: 3.66 }, LEVEL, 1);
    room.stage.cameraFollow.onLateUpdate();
    room.stage.moveCamera({ x: 8, y: 0.75, z: 3.16 }, LEVEL, 0.03);
    monster.play(MONSTER_CLIP.idle, 0);
    mgrSound.play(LAUGH_SOUND);
    // This local go is the end of the teasing clip; it calls the method of the same name to change
    // the state.
    const go = () => {
      monster.play(MONSTER_CLIP.idle, 0);
      this.go(E_WORK_STATE.roleMagic);
    };
    Timer.callLater(1, () => monster.play(MONSTER_CLIP.tease, 0.1, go), room);
  }

  private castMonsterShadow(): void {
    const { node } = this.monster!;
    // Radii and strength are set along with the place, since castFootShadow uses the same
    // materials for her in between. Both points are the monster's own node.
    for (const material of this.ground) {
      Object.assign(material, MONSTER_SHADOW);
      material.setFakeShadowPoint(node, node);
    }
  }

  /**
   * The order boxes are not part of the scenery, so they are hidden and shown along with it.
   */
  private showRoom(bShown: boolean): void {
    this.room.stage.showScenery(bShown);
    this.boxes.visible = bShown;
  }

  // ---- she casts her spell

  private inRoleMagic(): void {
    const { room } = this;
    castFootShadow(this.ground, room.stage.avatar);
    room.stage.moveCamera({ x: 3.25, y: 0.83, z: 2.11 }, { x: 1, y: 57, z: 0 }, 1);
    room.stage.cameraFollow.fov = 50;
    Timer.callLater(1, () => this.cast(), room);
  }

  private cast(): void {
    const { room } = this;
    const { avatar } = room.stage;
    // The camera has stood at its last place for a second; the small share makes it glide to the
    // new one instead of jumping.
    room.stage.moveCamera({ x: -1.6, y: 1.33, z: 4.3 }, { x: -4, y: -24, z: 0 }, 0.03);
    room.add3DEffectAtBack(MODEL_ID.effect.e_skill_shifa_1, 0.9, (magicEffect1) => {
      magicEffect1.transform.position = avatar.transform.position;
    });
    avatar.playFaceAnimation(ANIMATION_ID.face.gongji02);
    // The 0.9 seconds count from the moment the clip has begun, so the spell leaves her hand in
    // time with the movement.
    const takeAim = () => Timer.callLater(0.9, () => this.throwSpell(), room);
    avatar.perform(ANIMATION_ID.fight.hit, { begun: takeAim, bIdle: false });
  }

  private throwSpell(): void {
    const { room } = this;
    room.add3DEffectAtBack(MODEL_ID.effect.e_skill_shifa_2, 0, (magicEffect2) => {
      // Linked to the hand only to find the starting point. It is then hung into the scene so that
      // it no longer follows her arm, and fly(0) puts it back where the hand was.
      room.link2Node(room.stage.avatar, magicEffect2, RIGHT_HAND);
      const start = magicEffect2.transform.position;
      const end = start.clone().set(MONSTER_PLACE.x, MONSTER_PLACE.y + 0.5, MONSTER_PLACE.z);
      room.scene3DBack!.addChild(magicEffect2);
      // Works on a copy of the start, so each share is measured from the hand and not from the
      // last place: 0.5 is halfway.
      const fly = (share: number) => {
        magicEffect2.transform.position = start.clone().lerp(end, share);
      };
      fly(0);
      // The camera turns to the monster while the spell is still in the air. The state changes
      // after 0.5 seconds and settles 1 second later, just as the flight of 1500 ms ends; the
      // burst follows 0.1 seconds after that.
      Timer.callLater(0.5, () => this.go(E_WORK_STATE.monsterBlow), room);
      CustomTween.actionFloat(magicEffect2, 0, 1, SPELL_MS, fly)
        .callback(() => Timer.callLater(0.1, () => this.hit(magicEffect2, end), room))
        .start();
    });
  }

  private hit(magicEffect2: Node3D, place: Vector3): void {
    // Undoes the link to her hand that throwSpell made.
    this.room.unlink(magicEffect2);
    this.room.add3DEffectAtBack(MODEL_ID.effect.e_skill_hit, HIT_SECONDS, (effect) => {
      effect.transform.position = place;
      // The burst is flat: it faces the camera, as the monster does.
      effect.transform.setLocalRotationEuler(0, -90, 0);
    });
  }

  // ---- the monster makes up its mind

  private inMonsterBlow(): void {
    this.castMonsterShadow();
    // Three units in front of the monster, which stands at x 8 and is turned to face the camera.
    this.room.stage.moveCamera({ x: 5, y: 0.6, z: 0 }, { x: 0, y: -90, z: 0 }, 1);
    this.monster!.node.transform.setLocalRotationEuler(0, -90, 0);
    Timer.callLater(1, () => this.settle(), this.room);
  }

  private settle(): void {
    const { room, fight } = this;
    const monster = this.monster!;
    const bar = room.nodeResource!.addChild(new vMonsterBloodBar({ monsterId: fight.monsterId }));
    syncNodeWith3DPos(bar, monster.node.transform.position.setY(1.5), room.cameraBack);
    // The outcome is settled before the clip is played, from what the friends dance and what her
    // suit is worth. The clip's end only chooses between the two reactions.
    const { bSuccessful, hurtValue } = mgrWork.settlementMonster(
      mgrWork.curDistributionResult,
      mgrWork.curStageFightValue,
      fight,
    );
    // Kept in a field because inMonsterSceneBack needs it after the state has changed.
    this.bMonsterWin = bSuccessful;
    bar.blow(hurtValue, COUNT_MS);
    // Both reactions must call this once they are over; otherwise the bar stays and the show never
    // goes home.
    const end = () => {
      bar.destroy();
      this.go(E_WORK_STATE.monsterSceneBack);
    };
    monster.play(MONSTER_CLIP.blow, 0.1, () => (bSuccessful ? this.sayThanks(end) : this.shrugOff(end)));
  }

  /** Happy at last, it goes home in a cloud of sparks. */
  private sayThanks(end: () => void): void {
    const monster = this.monster!;
    mgrSound.play(JOY_SOUND);
    // The clips are named from the monster's side: it plays lose when her dance has won it over,
    // and win when it is unmoved.
    monster.play(MONSTER_CLIP.lose, 0.1, () => monster.play(MONSTER_CLIP.idle));
    const vanish = () => {
      this.room.add3DEffectAtBack(MODEL_ID.effect.e_fire, SPARKLE_SECONDS, (effect) => {
        effect.transform.position = monster.node.transform.position;
        effect.transform.rotation = monster.node.transform.rotation;
      });
      monster.dissolve(end);
      // The shadow fades in the same time as the body, or it would lie on the ground without a
      // monster. The next castMonsterShadow sets the strength back to 0.3.
      for (const material of this.ground)
        CustomTween.to(material, { fakeShadowFactor: 0 }, DISSOLVE_MS).start();
    };
    Timer.callLater(JOY_SECONDS, vanish, this.room);
  }

  private shrugOff(end: () => void): void {
    const monster = this.monster!;
    mgrSound.play(LAUGH_SOUND);
    monster.play(MONSTER_CLIP.win, 0.1, () => {
      monster.play(MONSTER_CLIP.idle);
      end();
    });
  }

  // ---- home again

  private inMonsterSceneBack(): void {
    // Taken out now, because the settlement may open only after the share dialog, when a new
    // preparation could have replaced the fight.
    const { room, fight, bMonsterWin } = this;
    this.showRoom(true);
    for (const model of [this.monsterFightingSkyBox, this.monster?.node]) mgrLoader.Pool.recoverModel(model);
    // The next inMonsterSceneOut waits for both fields. Left filled, they would let it enter the
    // meadow after the first load, with a model already given back to the pool.
    this.monsterFightingSkyBox = null;
    this.monster = null;
    const { transform } = room.stage.avatar;
    transform.localPosition = ROLE_POS_PARAM[E_MERGE_STATE.work];
    const { x, y, z } = lookAtPlace(E_MERGE_STATE.work).position;
    forward(transform, transform.position.set(x, y, z));
    room.stage.avatar.playAnimation(ANIMATION_ID.idle, 0);
    room.stage.bFirstIn = true;
    this.go(E_WORK_STATE.init);
    const settle = () => mgrDirector.openDialog('vMonsterSettlementDialog', { bWin: bMonsterWin, fight });
    // The special task has no film that could be shared.
    if (fight.bSpecial) {
      settle();
      return;
    }
    // The settlement is handed to the share dialog as a callback, so the two do not open together.
    recordVideo('stop');
    mgrTip.showVideoShareDialog(null, settle);
  }
}
