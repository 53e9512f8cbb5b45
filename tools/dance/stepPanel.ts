import type { Label, Node2D } from '../../engine/2d';
import type { DanceAni, DanceCameraKey } from '../../game/dance/danceTemplate';
import {
  type CameraFollow,
  mgrCfg,
  registerAsHSlider,
  registerTouchHander,
  type ScaleButton,
  unRegisterTouchHander,
} from '../../script/qzframework';
import { DialogBase, type ReuseList } from '../../script/qzframework/view';
import { animationIds } from '../common/animationIds';
import { listIn } from '../common/listIn';
import { pickId } from '../common/pickId';
import { type CameraEntry, type EffectEntry, vCameraFollowItem, vEffectItem } from './danceCells';
import { addCameraKey, DanceEdit, lookAsRecorded } from './danceEdit';

const NOTHING_PICKED = '点击选取';
const LINK_POINTS = ['Bip001 R Finger0'];
const ROWS = 10;

/** Ids of all models that are effects. */
function effectIds(): string[] {
  const ids: string[] = [];
  mgrCfg.forDb_from_model_db((_key, { id }) => {
    if (id.includes('eff')) ids.push(id);
  });
  return ids;
}

/** Binds a slider to one number of a record, which it writes as a text with two decimals. */
function bindSlider<Field extends string>(
  node: Node2D,
  caption: string,
  record: { [field in Field]?: number | string | null },
  field: Field,
  range = 1,
  onChange?: () => void,
): void {
  const write = (value: number | string) => {
    record[field] = value;
    onChange?.();
  };
  registerAsHSlider(node, record[field] ?? 0, caption, write, range, 2);
}

function onClickOf(label: Label, call: () => void): void {
  unRegisterTouchHander(label);
  registerTouchHander(label, (touch) => {
    if (touch.isClick) call();
  });
}

/** The part of the dance template editor that tunes one step: its speeds, face, effects, camera keys and marks. */
export abstract class StepPanel extends DialogBase {
  imageSliderAnimationSpeed!: Node2D;
  imageSliderAnimationCrossFade!: Node2D;
  imageSliderFaceAnimationSpeed!: Node2D;
  imageSliderFaceAnimationDelay!: Node2D;
  imageEffectStartTime!: Node2D;
  imageEffectDuration!: Node2D;
  imageCameraFollowDelay!: Node2D;
  imageCameraFollowSpeed!: Node2D;
  labelFaceAnimationName!: Label;
  labelEffectLinkPoint!: Label;
  labelOperationBegin!: Label;
  labelOperationEnd!: Label;
  buttonAddEffect!: ScaleButton;
  buttonDeleteEffect!: ScaleButton;
  buttonAddCameraFollow!: ScaleButton;
  buttonDeleteCameraFollow!: ScaleButton;
  buttonSetOperationBegin!: ScaleButton;
  buttonSetOperationEnd!: ScaleButton;
  spriteEffectList!: Node2D;
  spriteCameraList!: Node2D;

  readonly edit = new DanceEdit();
  _cameraFollow!: CameraFollow;
  private effectList!: ReuseList<EffectEntry>;
  private cameraList!: ReuseList<CameraEntry>;

  protected buildStepPanel(): void {
    this.effectList = listIn(this.spriteEffectList, vEffectItem, ROWS);
    this.cameraList = listIn(this.spriteCameraList, vCameraFollowItem, ROWS);
    this.showCameraSliders(false);
  }

  /** Fills the panel for a step; all but what works on a selected entry stays with that step. */
  refreshAnimationParamPanel(step: DanceAni): void {
    bindSlider(this.imageSliderAnimationSpeed, '速度:', step, 'speed');
    bindSlider(this.imageSliderAnimationCrossFade, 'fade:', step, 'crossFade');
    bindSlider(this.imageSliderFaceAnimationSpeed, '表情播放速度:', step, 'faceSpeed');
    bindSlider(this.imageSliderFaceAnimationDelay, '表情播放延时:', step, 'faceDelay');
    this.bindFace(step);
    this.buttonAddEffect.fOnClick = () =>
      pickId(effectIds(), (effectId) => {
        step.effects.push({ starTime: 0, duration: 10, effectId, linkPoint: '' });
        this.refreshEffectList();
      });
    this.buttonDeleteEffect.fOnClick = () => {
      this.edit.deleteEffect();
      this.refreshEffectList();
    };
    this.buttonAddCameraFollow.fOnClick = () => {
      this.bindCameraSliders(addCameraKey(step, this._cameraFollow));
      this.refreshCameraList();
    };
    this.buttonDeleteCameraFollow.fOnClick = () => this.deleteCameraKey();
    this.refreshEffectList();
    this.refreshCameraList();
    this.bindMarks(step);
  }

  private bindFace(step: DanceAni): void {
    const label = this.labelFaceAnimationName;
    label.text = step.faceAnimationId || NOTHING_PICKED;
    onClickOf(label, () =>
      pickId(animationIds('bFace'), (id) => {
        step.faceAnimationId = id;
        label.text = id;
      }),
    );
  }

  private bindMarks(step: DanceAni): void {
    const show = () => {
      this.labelOperationBegin.text = `起始${step.bOperationStart ? '√' : 'x'}`;
      this.labelOperationEnd.text = `结束${step.bOperationEnd ? '√' : 'x'}`;
    };
    this.buttonSetOperationBegin.fOnClick = () => {
      step.bOperationStart = !step.bOperationStart;
      show();
    };
    this.buttonSetOperationEnd.fOnClick = () => {
      step.bOperationEnd = !step.bOperationEnd;
      show();
    };
    show();
  }

  // ---- effects

  refreshEffectList(): void {
    const { step } = this.edit;
    if (!step) return;
    const fOnClick = (index: number) => this.onClickEffectId(index);
    this.effectList.setDatas(step.effects.map(({ effectId }, index) => ({ effectId, index, fOnClick })));
  }

  onClickEffectId(index: number): void {
    this.edit.curEditorEffectIndex = index;
    const effect = this.edit.step?.effects[index];
    if (!effect) return;
    bindSlider(this.imageEffectStartTime, '特效开始时间:', effect, 'starTime');
    bindSlider(this.imageEffectDuration, '特效时长', effect, 'duration', 15);
    const label = this.labelEffectLinkPoint;
    label.text = effect.linkPoint || NOTHING_PICKED;
    onClickOf(label, () =>
      pickId(LINK_POINTS, (linkPoint) => {
        effect.linkPoint = linkPoint;
        label.text = linkPoint;
      }),
    );
  }

  // ---- camera keys

  refreshCameraList(): void {
    if (!this.edit.step) return;
    const fOnClick = (index: number) => this.onClickCamera(index);
    this.cameraList.setDatas(this.edit.cameraKeysByTime().map((index) => ({ index, fOnClick })));
    this.cameraList.setScroll(0);
  }

  onClickCamera(index: number): void {
    this.edit.curEditorCameraIndex = index;
    const key = this.edit.step?.cameraTransforms?.[index];
    if (!key) return;
    this.bindCameraSliders(key);
    lookAsRecorded(this._cameraFollow, key);
  }

  private bindCameraSliders(key: DanceCameraKey): void {
    const { imageCameraFollowDelay: delay, imageCameraFollowSpeed: speed } = this;
    bindSlider(delay, '摄像机延时', key, 'time', 10, () => this.refreshCameraList());
    bindSlider(speed, '摄像机速度', key, 'lerpFactor');
    this.showCameraSliders(true);
  }

  private deleteCameraKey(): void {
    if (this.edit.curEditorCameraIndex === null) return;
    this.edit.deleteCameraKey();
    this.showCameraSliders(false);
    this.refreshCameraList();
  }

  private showCameraSliders(visible: boolean): void {
    this.imageCameraFollowDelay.visible = visible;
    this.imageCameraFollowSpeed.visible = visible;
  }
}
