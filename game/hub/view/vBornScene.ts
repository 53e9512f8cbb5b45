/*
 * Plays the opening scene as one long chain in which each step starts the next through a callback
 * or timer. It begins in the dark with the avatar loading, goes on with the bag, its burst and the
 * spotlight, then lets her turn, dance and pose while the sun comes up. Two presses by the player
 * drive the rest: one on her shoulder, one on the button that leads to vDanceScene. Buttons are
 * enabled only when their step is reached, so a step cannot be skipped or started twice by
 * tapping.
 */
import type { Node2D } from '../../../engine/2d';
import { Color, type Node3D, Vector3 } from '../../../engine/3d';
import { Ease } from '../../../engine/core';
import {
  ANIMATION_ID,
  CustomTween,
  findNode,
  Layout,
  MODEL_ID,
  mgrLoader,
  mgrSound,
  registerTouchHander,
  type ScaleButton,
  TaskManager,
  Timer,
  unRegisterTouchHander,
} from '../../../script/qzframework';
import { mgrDirector, mgrGuide, SceneBase } from '../../../script/qzframework/view';
import {
  addHubStage,
  addHubSurroundings,
  FAR_LOOK,
  glideCamera,
  reflectOnFloor,
  waitForLight,
} from '../../avatar/hubStage';
import type { ReflectionMaterial } from '../../avatar/material/reflectionMaterial';
import { RoleAvatar } from '../../avatar/roleAvatar';
import { mgrSdk } from '../../platform/mgrSdk';

const BAG = 'xinshoubao';
const CLIPS = {
  waiting: 'pose_zjm_xinshou-xinshou_idle',
  turning: 'pose_zjm_xinshou-xinshou_zhuanshen',
  dancing: 'dance_xiandai-dance_xiandai03',
  shoulder: 'pose_zjm_body-pose_zjm_body02',
};
const MUSIC = 1;
const BURST_SOUND = 103;
const STAGE_NAME = '10011';
const GUIDE = 101;
const FIRST_LOOK = { position: { x: 0, y: 1.2, z: 6 }, endRotation: { x: -3.34, y: 0, z: 0 } };
/**
 * The sun's level while the bag waits. It is also where lightUp starts from and the limit for the
 * halos, so the three stay in step.
 */
const DIM = 0.1;
const SPOT = { light: 0.8, range: 0.5 };
const FLASH = { light: 0.97, hold: 450, fade: 900 };
const OUT_OF_SIGHT = 500;
/** After this the way out opens without the guide. */
const GUIDE_SECONDS = 3;

/**
 * Her birth, once in the player's life: a bag on a dark stage bursts, and there she is. The guide leads to her
 * shoulder and then to the button that ends the scene.
 */
export class vBornScene extends SceneBase<{ bFromLoading?: boolean }> {
  override sourceName = 'scene/vBornScene';
  override exportNodeNames = [
    'CC_spriteBg',
    'CC_spriteMoonlight',
    'CC_boxGuideBag',
    'CC_spriteBottom',
    'CC_buttonInteraction',
    'CC_buttonGuideShouder',
    'CC_boxEffect',
    'CC_spriteDawn',
  ];
  spriteBg!: Node2D;
  spriteMoonlight!: Node2D;
  boxGuideBag!: Node2D;
  spriteBottom!: Node2D;
  buttonInteraction!: ScaleButton;
  buttonGuideShouder!: ScaleButton;
  boxEffect!: Node2D;
  /** A sheet of light over everything. */
  spriteDawn!: Node2D;

  avatar!: RoleAvatar;
  floorMaterial!: ReflectionMaterial;
  bagModel: Node3D | null = null;
  guideEffect: Node3D | null = null;
  /**
   * Set by the first call that opens the way out, since both a message and a timer ask for it.
   */
  private bWayOut = false;

  override getPreLoadModelIds(): string[] {
    return [MODEL_ID.map01_01, BAG];
  }

  override getPreLoadAnimationIds(): string[] {
    return [CLIPS.waiting];
  }

  override onOpened(): void {
    this.init();
    // Wanted when the lights go on, which is soon.
    mgrLoader.loadModeWithModeId(MODEL_ID.effect.map01_fx2, () => {}, this, 1);
    mgrSound.play(MUSIC);
    mgrSdk.statisOnStageStart(STAGE_NAME, '', true);
  }

  /** The dark comes with her in it. */
  override customWait(endCallback: () => void): void {
    // Two waits in a row: first her model, then the light. The avatar must exist by now, which
    // init sees to through buildScene.
    this.avatar.registerLoadEndCallback(() => waitForLight(this, endCallback));
  }

  private init(): void {
    this.spriteBg.zOrder = -2;
    Layout.widget(0.5, mgrDirector.height, this.spriteBottom, { x: 0.5, y: 1 });
    // Moved down from the place that the layout gave it. onMsgGuideBornPopInteraction takes off
    // the same 500, so both have to use the same constant.
    this.spriteBottom.y += OUT_OF_SIGHT;
    this.buttonInteraction.enabled = false;
    this.buttonGuideShouder.enabled = false;
    this.buttonGuideShouder.__node.visible = false;
    this.buildScene();
  }

  private buildScene(): void {
    this.initScene3DBack();
    glideCamera(this, FIRST_LOOK, FAR_LOOK, 0.025);
    // Sun and spot both start at black, so that nothing is lit before her model is there.
    this.setSun(0);
    this.setSpot(0);
    this.spotLight.active = true;
    this.avatar = this.scene3DBack!.addChild(new RoleAvatar());
    const tasks = new TaskManager();
    tasks.push([
      (done) =>
        this.avatar.registerLoadEndCallback(() => {
          this.avatar.playAnimation(CLIPS.waiting, 0);
          CustomTween.actionFloat(this.nodeResource!, 0, DIM, 500, (value) => this.setSun(value)).start();
          done();
        }),
    ]);
    tasks.start(() => this.showBag());
    this.floorMaterial = addHubStage(this);
  }

  private setSun(grey: number): void {
    this.directitonLight.color = new Color(grey, grey, grey);
    // The moonlight runs against the sun: at 0.1 its alpha is 0.9, in full day it is 0. Values are
    // expected between 0 and 1.
    this.spriteMoonlight.alpha = 1 - grey;
    // In the dark the halos of the lamps would be stains.
    const halos = findNode('taizi02_glow', this.scene3DBack!.root);
    // The comparison is strict, so the halos stay off at exactly DIM and come on with the first
    // brighter step of lightUp.
    if (halos) halos.active = grey > DIM;
  }
  private setSpot(grey: number): void {
    this.scene3DBack!.shaderValues.set('u_SpotLight.color', new Vector3(grey, grey, grey));
  }

  // ---- the bag

  private showBag(): void {
    this.add3DEffectAtBack(BAG, 0, (bag) => {
      this.bagModel = bag;
      bag.transform.localPositionZ = 2;
      this.showGuideEffect();
    });
  }

  private showGuideEffect(): void {
    this.add3DEffectAtBack(MODEL_ID.effect.eff_ui_giftbag_glow, 0, (glow) => {
      this.guideEffect = glow;
      // The glow sits at the bag's second child, or at the bag itself if there is none.
      glow.transform.position = (this.bagModel!.getChildAt(1) ?? this.bagModel!).transform.position;
      glow.transform.setLocalScale(0.5);
      this.loadFloorMaterial();
      // It hops until somebody comes: the next tween on it ends this one.
      new CustomTween(this.bagModel!.transform)
        .to({ localPositionY: 0.1 }, 150, Ease.sineOut)
        .to({ localPositionY: 0 }, 150, Ease.sineIn)
        .to({ localPositionY: 0.05 }, 100, Ease.sineOut)
        .to({ localPositionY: 0 }, 100, Ease.sineIn)
        .delayTime(1000)
        .start(0);
      // Registered only when both bag and glow are there, so bombBag can count on them; a touch
      // before that has no effect.
      registerTouchHander(this.boxGuideBag, (touch) => {
        if (touch.isClick) this.onTouchBag();
      });
    });
  }

  private loadFloorMaterial(): void {
    reflectOnFloor(this, this.floorMaterial, this.avatar);
  }

  onTouchBag(): void {
    // Comes first, so that a second tap cannot burst the bag again. The shoulder button becomes
    // visible here but stays disabled until startShouderGuide.
    unRegisterTouchHander(this.boxGuideBag);
    this.buttonGuideShouder.__node.visible = true;
    this.bombBag();
  }

  private bombBag(): void {
    mgrLoader.Pool.recoverModel(this.guideEffect);
    // The glow has gone back to the pool, where it may be handed out again, so no reference to it
    // is kept.
    this.guideEffect = null;
    // Flings the bag far away within 200 ms; the burst begins when it is gone.
    CustomTween.to(this.bagModel!.transform, { localPositionZ: -10000 }, 200)
      .callback(() => this.openSpotLight())
      .start();
  }

  private openSpotLight(): void {
    mgrSound.play(BURST_SOUND);
    this.add3DEffectAtFront(MODEL_ID.effect.eff_ui_giftbag_cc, this, 0, 1, () => {
      this.setSpot(SPOT.light);
      this.scene3DBack!.shaderValues.set('u_SpotLight.range', SPOT.range);
      Timer.callLater(1, () => this.turnAround(), this);
    });
  }

  // ---- she wakes up

  private turnAround(): void {
    const { avatar } = this;
    // The three steps are written last to first, as each needs the one after it. `begun` hands
    // over seconds, and the next clip starts a little before they are over, to blend without a
    // stop: 5 seconds of dancing lead to the pose after 4.67, and 3 seconds of turning to the
    // dance after 2.3. Math.max keeps a very short clip from giving a negative delay.
    const pose = () =>
      avatar.perform(ANIMATION_ID.pose1, { mixFactor: 0.05, ended: () => this.startShouderGuide() });
    const dance = () => {
      const then = (seconds: number) => Timer.callLater(Math.max(seconds - 0.33, 0), pose, this);
      avatar.perform(CLIPS.dancing, { mixFactor: 0.05, begun: then, bIdle: false });
    };
    const turned = (seconds: number) => {
      this.lightUp();
      Timer.callLater(Math.max(seconds - 0.7, 0), dance, this);
    };
    avatar.perform(CLIPS.turning, { mixFactor: 0, begun: turned, bIdle: false });
  }

  /** The night goes in a flash, behind which the sun rises: the day's sky would be grey before. */
  private lightUp(): void {
    addHubSurroundings(this);
    this.spriteDawn.alpha = FLASH.light;
    CustomTween.delayTime(this.spriteDawn, FLASH.hold).to({ alpha: 0 }, FLASH.fade, Ease.sineIn).start();
    // The spot fades as the sun rises: at 0.1 of sun it has 0.9, at 1 it has nothing left and can
    // be switched off unseen. This takes 1000 ms, while the flash lasts 450 + 900 = 1350 ms and so
    // covers all of it.
    CustomTween.actionFloat(this.nodeResource!, DIM, 1, 1000, (value) => {
      this.setSun(value);
      this.setSpot(1 - value);
    })
      .callback(() => {
        this.spotLight.active = false;
      })
      .start();
  }

  private startShouderGuide(): void {
    // Node, handler and enabling are ready before the guide starts, so its first step finds a
    // button that works.
    mgrGuide.registerGuideNode('vBornScene.buttonGuideShouder', this.buttonGuideShouder.__node);
    this.buttonGuideShouder.fOnClick = () => this.onTouchButtonShouder();
    this.buttonGuideShouder.enabled = true;
    mgrGuide.startGuide(GUIDE);
  }

  onTouchButtonShouder(): void {
    this.buttonGuideShouder.enabled = false;
    this.sendMsg('MSG_GUIDE_EVENT', { id: 'vBornScene.clickButtonGuideShouder' });
    const ended = () => {
      // Listening starts before the message goes out, as the guide may answer it at once. The
      // timer below does the same job if no answer comes.
      this.registerListeners({ MSG_GUIDE_BORN_POP_INTERACTION: () => this.onMsgGuideBornPopInteraction() });
      this.sendMsg('MSG_GUIDE_EVENT', { id: 'vBornScene.finishedPlayTurnAnim' });
      Timer.callLater(GUIDE_SECONDS, () => this.onMsgGuideBornPopInteraction(), this);
    };
    this.avatar.perform(CLIPS.shoulder, { ended });
  }

  // ---- the way out

  onMsgGuideBornPopInteraction(): void {
    // Without this the message and the timer would each lift the bar by 500, and it would end up
    // too high.
    if (this.bWayOut) return;
    this.bWayOut = true;
    CustomTween.to(this.spriteBottom, { y: this.spriteBottom.y - OUT_OF_SIGHT }, 500, Ease.backOut)
      .callback(() => {
        // The button works only once the bar has arrived, so it cannot be pressed on the way up.
        this.buttonInteraction.fOnClick = () => this.onTouchButtonInteraction();
        this.buttonInteraction.enabled = true;
        mgrGuide.registerGuideNode('vBornScene.buttonInteraction', this.buttonInteraction.__node);
      })
      .start();
  }

  onTouchButtonInteraction(): void {
    // Disabled at once, so that a second tap cannot start the change of scene again.
    this.buttonInteraction.enabled = false;
    this.sendMsg('MSG_GUIDE_EVENT', { id: 'vBornScene.clickButtonInteraction' });
    mgrDirector.warpSceneWidthEffect('vDanceScene');
  }
}
