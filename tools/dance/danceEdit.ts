import type { DanceAni, DanceCameraKey, DanceTemplate, Written3 } from '../../game/dance/danceTemplate';
import { mgrDance } from '../../game/dance/mgrDance';
import type { CameraFollow, Numbers3 } from '../../script/qzframework';

const FORBIDDEN = /[!@#$%^&*()~<>,./?;:'[\]{}\\|\-=_+`" \t\n\r\b]/;

type CameraLook = Pick<CameraFollow, 'distance' | 'endRotation' | 'offset' | 'lerpValue'>;

const copy = ({ x, y, z }: Written3): Numbers3 => ({ x: Number(x), y: Number(y), z: Number(z) });

/** Whether a place in a list is chosen and there. */
const isIn = (list: readonly unknown[], index: number | null): index is number =>
  index !== null && index < list.length;

/** What is wrong with the name of a new dance; empty when nothing is. */
export function faultOfName(name: string): string {
  if (name === '') return '输入错误';
  if (FORBIDDEN.test(name)) return '非法字符!';
  return mgrDance.isExist(name) ? '舞蹈已存在!!!' : '';
}

function newStep(animationId: string): DanceAni {
  return {
    animationId,
    speed: 1,
    crossFade: 0.1,
    faceAnimationId: '',
    faceSpeed: 1,
    faceDelay: 0,
    effects: [],
    cameraTransforms: [],
    bOperationStart: false,
    bOperationEnd: false,
  };
}

/**
 * What is chosen in the dance template editor, and what its buttons do to the dances. They are the game's own, so
 * each change counts at once in the running game. Selections are places in lists, and may outlast what stood there.
 */
export class DanceEdit {
  curDanceId: number | null = null;
  curEditAnimationIdIndex: number | null = null;
  curEditorEffectIndex: number | null = null;
  curEditorCameraIndex: number | null = null;

  get dance(): DanceTemplate | null {
    return this.curDanceId === null ? null : mgrDance.getDanceInfoById(this.curDanceId);
  }

  get steps(): DanceAni[] {
    return this.dance?.danceAnis ?? [];
  }

  get step(): DanceAni | null {
    return this.steps[this.curEditAnimationIdIndex ?? -1] ?? null;
  }

  selectDance(id: number): void {
    this.curDanceId = id;
    this.curEditAnimationIdIndex = null;
  }

  /** Adds a step at the end, or before the selected one; false when there is none. */
  addStep(animationId: string, bBeforeSelected: boolean): boolean {
    const { steps, curEditAnimationIdIndex } = this;
    if (!bBeforeSelected) steps.push(newStep(animationId));
    else if (isIn(steps, curEditAnimationIdIndex))
      steps.splice(curEditAnimationIdIndex, 0, newStep(animationId));
    else return false;
    this.curEditAnimationIdIndex = null;
    return true;
  }

  /** Deletes the selected step, or the whole dance when none is selected. */
  deleteSomething(): 'step' | 'dance' | null {
    const { dance, curEditAnimationIdIndex } = this;
    if (!dance) return null;
    if (curEditAnimationIdIndex !== null) {
      dance.danceAnis.splice(curEditAnimationIdIndex, 1);
      this.curEditAnimationIdIndex = null;
      return 'step';
    }
    const dances = mgrDance.getDanceTemplates();
    dances.splice(dances.indexOf(dance), 1);
    this.curDanceId = null;
    return 'dance';
  }

  deleteEffect(): void {
    const effects = this.step?.effects ?? [];
    if (isIn(effects, this.curEditorEffectIndex)) effects.splice(this.curEditorEffectIndex, 1);
  }

  /** The places of the selected step's camera keys, by the time at which they count. */
  cameraKeysByTime(): number[] {
    const keys = this.step?.cameraTransforms ?? [];
    return [...keys.keys()].sort((a, b) => Number(keys[a].time) - Number(keys[b].time));
  }

  deleteCameraKey(): void {
    const keys = this.step?.cameraTransforms ?? [];
    if (isIn(keys, this.curEditorCameraIndex)) keys.splice(this.curEditorCameraIndex, 1);
    this.curEditorCameraIndex = null;
  }
}

/** Records where a camera is going as a new key of a step. */
export function addCameraKey(step: DanceAni, camera: CameraLook): DanceCameraKey {
  const key = {
    time: 0,
    distance: camera.distance,
    roatation: copy(camera.endRotation),
    offset: copy(camera.offset),
    lerpFactor: camera.lerpValue,
  };
  step.cameraTransforms ??= [];
  step.cameraTransforms.push(key);
  return key;
}

/** Sends a camera to where a key was recorded. */
export function lookAsRecorded(
  camera: CameraLook,
  { distance, roatation, offset, lerpFactor }: DanceCameraKey,
): void {
  camera.distance = Number(distance);
  camera.endRotation = copy(roatation);
  camera.offset = copy(offset);
  camera.lerpValue = Number(lerpFactor);
}
