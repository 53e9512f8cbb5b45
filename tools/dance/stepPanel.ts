/*
 * Binds the controls of a dialog straight to the record of one dance step, so that a drag or a
 * pick changes the record at once, with nothing to confirm. Effects and camera keys go through the
 * shared DanceEdit: a click on a list entry stores its index there, and the sliders are then bound
 * to that entry. A subclass has to call buildStepPanel before the first refresh, because it
 * creates both lists, and has to set _cameraFollow before camera keys are added or looked at.
 */
import type { Label, Node2D } from '../../engine/2d';
import type { DanceAni, DanceCameraKey, Written } from '../../game/dance/danceTemplate';
import {
  type CameraFollow,
  registerAsHSlider,
  registerTouchHander,
  rowsOf,
  type ScaleButton,
  unRegisterTouchHander,
} from '../../script/qzframework';
import { DialogBase, type ReuseList } from '../../script/qzframework/view';
import { listIn } from '../common/listIn';
import { pickId } from '../common/pickId';
import { clipsFor } from '../common/rows';
import { type CameraEntry, type EffectEntry, vCameraFollowItem, vEffectItem } from './danceCells';
import { addCameraKey, DanceEdit, lookAsRecorded } from './danceEdit';

/**
 * Shown by a choice whose field holds no id; it goes to the label alone and never into the record.
 */
const NOTHING_PICKED = '点击选取';
const LINK_POINTS = [{ id: 'Bip001 R Finger0' }];
const ROWS = 10;
const DECIMALS = 2;
/** Seconds at the right end of their sliders; all others end at 1. */
const LONGEST_EFFECT = 15;
const LATEST_CAMERA = 10;

/**
 * Names of the nodes behind the StepPanel fields, each with CC_ in front. The subclass spreads
 * them into its exportNodeNames, so a new control needs both a field and an entry here.
 */
export const STEP_PANEL_NODES = [
  ...['CC_imageSliderAnimationSpeed', 'CC_imageSliderAnimationCrossFade'],
  ...['CC_imageSliderFaceAnimationSpeed', 'CC_imageSliderFaceAnimationDelay', 'CC_labelFaceAnimationName'],
  ...['CC_spriteEffectList', 'CC_buttonAddEffect', 'CC_buttonDeleteEffect'],
  ...['CC_imageEffectStartTime', 'CC_imageEffectDuration', 'CC_labelEffectLinkPoint'],
  ...['CC_spriteCameraList', 'CC_buttonAddCameraFollow', 'CC_buttonDeleteCameraFollow'],
  ...['CC_imageCameraFollowDelay', 'CC_imageCameraFollowSpeed'],
  ...['CC_buttonSetOperationBegin', 'CC_labelOperationBegin'],
  ...['CC_buttonSetOperationEnd', 'CC_labelOperationEnd'],
];

/**
 * Reads the table anew at each call, and accepts "eff" anywhere in the id, not just at its start.
 */
const effectModels = () => rowsOf('model_db').filter(({ id }) => id.includes('eff'));

/** Binds a slider to one number of a record, which a drag writes as a text. */
function __registerAsSlider<Field extends string>(
  node: Node2D,
  caption: string,
  record: { [field in Field]?: Written | null },
  field: Field,
  range = 1,
  onChange?: () => void,
): void {
  // The record is written before onChange runs, so a callback that redraws a list already reads
  // the new value.
  const write = (value: Written) => {
    record[field] = value;
    onChange?.();
  };
  // Only a null or missing field becomes 0; a text such as "0.25" is passed on as it stands.
  registerAsHSlider(node, record[field] ?? 0, caption, write, range, DECIMALS);
}

/** Binds a label to one id of a record: it shows the id, and a click picks another from the rows. */
function registerAsChoice<Field extends string>(
  label: Label,
  rows: { id: string }[],
  record: { [field in Field]?: string | null },
  field: Field,
): void {
  const choose = (id: string) => {
    record[field] = id;
    label.text = id;
  };
  // An empty string has to show the prompt too, since new effects start with one as linkPoint and
  // clearing the face leaves one. With ?? in place of || the label would be blank.
  label.text = record[field] || NOTHING_PICKED;
  // The same label serves one record after another. The handler bound to the previous record is
  // taken off first, so that a click writes to the new record alone.
  unRegisterTouchHander(label);
  registerTouchHander(label, ({ isClick }) => {
    if (isClick) pickId(rows, choose);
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

  /**
   * The selection that this panel shares with its subclass: the step, and the indexes of the
   * chosen effect and camera key.
   */
  readonly edit = new DanceEdit();
  /**
   * Set by the subclass when it builds its scene, which may be after buildStepPanel, as that does
   * not use it.
   */
  _cameraFollow!: CameraFollow;
  private effectList!: ReuseList<EffectEntry>;
  private cameraList!: ReuseList<CameraEntry>;

  protected buildStepPanel(): void {
    this.effectList = listIn(this.spriteEffectList, vEffectItem, ROWS);
    this.cameraList = listIn(this.spriteCameraList, vCameraFollowItem, ROWS);
    // No camera key is bound yet, so there is nothing the two sliders could write to.
    this.showCameraSliders(false);
  }

  /** Fills the panel for a step; all but what works on a selected entry stays with that step. */
  refreshAnimationParamPanel(step: DanceAni): void {
    __registerAsSlider(this.imageSliderAnimationSpeed, '速度:', step, 'speed');
    __registerAsSlider(this.imageSliderAnimationCrossFade, 'fade:', step, 'crossFade');
    __registerAsSlider(this.imageSliderFaceAnimationSpeed, '表情播放速度:', step, 'faceSpeed');
    __registerAsSlider(this.imageSliderFaceAnimationDelay, '表情播放延时:', step, 'faceDelay');
    registerAsChoice(this.labelFaceAnimationName, clipsFor('bFace'), step, 'faceAnimationId');
    this.buttonAddEffect.fOnClick = () =>
      pickId(effectModels(), (effectId) => {
        // The duration of 10 lies within the 15 at which its slider ends, and the empty linkPoint
        // shows as the prompt.
        step.effects.push({ starTime: 0, duration: 10, effectId, linkPoint: '' });
        this.refreshEffectList();
      });
    this.buttonDeleteEffect.fOnClick = () => {
      this.edit.deleteEffect();
      this.refreshEffectList();
    };
    this.buttonAddCameraFollow.fOnClick = () => {
      // The sliders go straight to the key that addCameraKey returns, without a click on its row.
      this.bindCameraSliders(addCameraKey(step, this._cameraFollow));
      this.refreshCameraList();
    };
    this.buttonDeleteCameraFollow.fOnClick = () => this.deleteCameraKey();
    this.refreshEffectList();
    this.refreshCameraList();
    this.bindMarks(step);
  }

  /**
   * Both buttons flip a flag of the step and then redraw the labels from it. A flag that is not
   * set counts as off: the first click turns undefined into true, and x into √.
   */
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
    // Without a chosen step the list keeps its rows; it is not emptied.
    if (!step) return;
    const fOnClick = (index: number) => this.onClickEffectId(index);
    // The index is the effect's place in step.effects. Places shift when an effect is deleted, so
    // the rows are built again after every change to the array.
    this.effectList.setDatas(step.effects.map(({ effectId }, index) => ({ effectId, index, fOnClick })));
  }

  /**
   * Stores the index, which the edit keeps as the chosen effect, before looking the effect up. If
   * there is none at that place, the controls stay bound as they were.
   */
  onClickEffectId(index: number): void {
    this.edit.curEditorEffectIndex = index;
    const effect = this.edit.step?.effects[index];
    if (!effect) return;
    __registerAsSlider(this.imageEffectStartTime, '特效开始时间:', effect, 'starTime');
    __registerAsSlider(this.imageEffectDuration, '特效时长', effect, 'duration', LONGEST_EFFECT);
    registerAsChoice(this.labelEffectLinkPoint, LINK_POINTS, effect, 'linkPoint');
  }

  // ---- camera keys

  refreshCameraList(): void {
    if (!this.edit.step) return;
    const fOnClick = (index: number) => this.onClickCamera(index);
    // cameraKeysByTime gives places in cameraTransforms, and a row hands on that place, not its
    // own position. If it gives [1, 0], a click on the first row chooses cameraTransforms[1], and
    // the array itself needs no sorting.
    this.cameraList.setDatas(this.edit.cameraKeysByTime().map((index) => ({ index, fOnClick })));
    this.cameraList.setScroll(0);
  }

  /**
   * Besides binding the sliders, a click hands the key to lookAsRecorded together with the camera.
   * A step may have no cameraTransforms at all, in which case only the index is stored.
   */
  onClickCamera(index: number): void {
    this.edit.curEditorCameraIndex = index;
    const key = this.edit.step?.cameraTransforms?.[index];
    if (!key) return;
    this.bindCameraSliders(key);
    lookAsRecorded(this._cameraFollow, key);
  }

  private bindCameraSliders(key: DanceCameraKey): void {
    const { imageCameraFollowDelay: delay, imageCameraFollowSpeed: speed } = this;
    // A new time can change the order of the rows, so this slider alone rebuilds the list when it
    // writes.
    __registerAsSlider(delay, '摄像机延时', key, 'time', LATEST_CAMERA, () => this.refreshCameraList());
    __registerAsSlider(speed, '摄像机速度', key, 'lerpFactor');
    this.showCameraSliders(true);
  }

  private deleteCameraKey(): void {
    // The test is against null because 0 is a valid index, that of the first key.
    if (this.edit.curEditorCameraIndex === null) return;
    this.edit.deleteCameraKey();
    // The sliders are still bound to the deleted key, so they stay hidden until bindCameraSliders
    // gives them another.
    this.showCameraSliders(false);
    this.refreshCameraList();
  }

  private showCameraSliders(visible: boolean): void {
    this.imageCameraFollowDelay.visible = visible;
    this.imageCameraFollowSpeed.visible = visible;
  }
}
