/*
 * Shows contestants one after another in a view's back 3D scene, using two avatars that swap
 * roles. A round goes enter, react, leave, and each of these takes a callback that the caller uses
 * to begin the next step. The current figure does the acting while the other waits out of sight;
 * leave exchanges the two before it reports, so the following enter dresses the other one. Effects
 * appear where a bone of the current figure is at that moment.
 */
import { Vector3 } from '../../../engine/3d';
import {
  ANIMATION_ID,
  CameraFollow,
  CustomTween,
  findNode,
  MODEL_ID,
  Timer,
} from '../../../script/qzframework';
import type { ViewBase } from '../../../script/qzframework/view';
import { addGroundShadow } from '../../avatar/groundShadow';
import { RoleAvatar } from '../../avatar/roleAvatar';

export type Vote = 1 | 3 | 5;

const OUT_OF_VIEW = 10;
const TURN_MS = 300;
const FADE = 0.1;
const LEFT_TOE = 'Bip001 L Toe0';
const RIGHT_TOE = 'Bip001 R Toe0';
/** Where notes spring up as she walks on: seconds of the clip. */
const STEPS = [
  { at: 6 / 30, toe: RIGHT_TOE },
  { at: 25 / 30, toe: LEFT_TOE },
  { at: 47 / 30, toe: RIGHT_TOE },
];
const NOTE_SECONDS = 3;
const { PVP, idle, win, lose, xihuan02, face } = ANIMATION_ID;
const { e_yinfu, e_zhoubisai_1, e_zhoubisai_2 } = MODEL_ID.effect;
/**
 * Keyed by the vote's worth. A vote of 1 has neither face nor effect, which is why react tests for
 * these keys before it uses them.
 */
const REACTIONS = {
  1: { body: lose },
  3: { body: xihuan02, face: face.xihuan02, effect: e_zhoubisai_2, aside: 0 },
  5: { body: win, face: face.kaixin, effect: e_zhoubisai_1, aside: -0.1 },
};

/** Who walks on the contest's catwalk: two figures take turns. */
export class Contestants {
  private curRoleAvatar: RoleAvatar;
  private oldRoleAvatar: RoleAvatar;

  constructor(private readonly view: ViewBase) {
    view.initScene3DBack();
    Object.assign(view.cameraBack.getScript(CameraFollow)!, {
      distance: 4,
      offset: { x: 0, y: 0.8, z: 0 },
      fov: 45,
      endRotation: { x: -5, y: 0, z: 0 },
      lerpValue: 1,
    });
    this.curRoleAvatar = this.makeFigure();
    this.oldRoleAvatar = this.makeFigure();
  }

  private makeFigure(): RoleAvatar {
    const avatar = this.view.scene3DBack!.addChild(new RoleAvatar());
    avatar.transform.setLocalPosition(OUT_OF_VIEW, 0, 0);
    addGroundShadow(this.view, avatar);
    return avatar;
  }

  /** The next one walks on. What the outfit lacks stays from the figure's last one. */
  enter(partIds: readonly number[], arrived: () => void): void {
    // The callbacks below run later and go on addressing this figure, whatever the field holds by
    // then.
    const avatar = this.curRoleAvatar;
    avatar.fillByPartIds(partIds);
    // Until the walk begins she stays parked at x 10, so loading does not show on the stage. The
    // rotation is reset because the viewer may have turned this figure in an earlier round.
    const start = () => {
      avatar.transform.setLocalPosition(0, 0, 0);
      avatar.transform.setLocalRotationEuler(0, 0, 0);
      for (const { at, toe } of STEPS) {
        Timer.callLater(at, () => this.addAtBone(e_yinfu, toe, NOTE_SECONDS), this.view);
      }
    };
    const end = () => {
      avatar.playAnimation(idle);
      arrived();
    };
    avatar.registerLoadEndCallback(() =>
      avatar.perform(PVP.COME, { mixFactor: 0, begun: start, ended: end }),
    );
  }

  /** She is happy about a vote, each in its way. */
  react(vote: Vote, ended: () => void): void {
    const reaction = REACTIONS[vote];
    if ('face' in reaction) this.curRoleAvatar.playFaceAnimation(reaction.face);
    const started = () => {
      if (!('effect' in reaction)) return;
      const { effect, aside } = reaction;
      Timer.callLater(0.5, () => this.addAtBone(effect, 'Bip001 L Hand', 1, aside), this.view);
    };
    this.curRoleAvatar.perform(reaction.body, { mixFactor: FADE, begun: started, ended });
  }

  leave(gone: () => void): void {
    const end = () => {
      this.curRoleAvatar.transform.setLocalPosition(OUT_OF_VIEW, 0, 0);
      // The swap must come before gone, since the caller may enter the next contestant from there
      // and enter takes the current figure.
      [this.curRoleAvatar, this.oldRoleAvatar] = [this.oldRoleAvatar, this.curRoleAvatar];
      gone();
    };
    this.curRoleAvatar.perform(PVP.OUT, { mixFactor: FADE, ended: end, bIdle: false });
  }

  /** Puts an effect where a bone is now, or so far along the bone's own x axis beside it. */
  private addAtBone(effect: string, bone: string, seconds: number, aside = 0): void {
    const node = findNode(bone, this.curRoleAvatar);
    if (!node) return;
    // Computed before the effect is requested, so the model goes to the bone's place at the time
    // of the call, even if the bone has moved on when the callback runs.
    const place = new Vector3(aside, 0, 0).applyMatrix4(node.transform.worldMatrix);
    this.view.add3DEffectAtBack(effect, seconds, (model) => {
      model.transform.position = place;
    });
  }

  // ---- turning her

  /** Of the one on the stage. */
  get transform(): RoleAvatar['transform'] {
    // Read afresh at each access, so whoever turns this object by its transform follows the swap
    // without being told.
    return this.curRoleAvatar.transform;
  }

  faceViewer(bAtOnce = false): void {
    const { transform } = this;
    if (bAtOnce) transform.setLocalRotationEuler(0, 0, 0);
    else CustomTween.to(transform, { localRotationEulerY: 0 }, TURN_MS).start();
  }
}
