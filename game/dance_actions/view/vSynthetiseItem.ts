import type { Image, Label, Node2D } from '../../../engine/2d';
import { Ease, Tween } from '../../../engine/core';
import { CustomTween, loadImg, mgrCfg, type ScaleButton } from '../../../script/qzframework';
import { type Point, ViewBase } from '../../../script/qzframework/view';
import { mgrMerge } from '../mgrMerge';

export interface SynthetiseItemData {
  /** Its owner's number for the place that it stands for. */
  index: number;
  /** 0 for an empty tile. */
  actionId: number;
  bShowClose: boolean;
  fOnClickClose?(actionId: number, index: number): void;
  /** `place` is the tile's middle on the stage. A true answer lets the tile pop. */
  fOnClickAction?(actionId: number, index: number, place: Point): unknown;
}

const MIDDLE = { x: 35, y: 35 };
const POP_MS = 300;
const PULSE_MS = 200;
const LIFTED = 1.2;
const LIFT_MS = 120;

/** A dance action with its level, as a tile. Its content has a scale of its own, so that it can pop while it moves. */
export class vSynthetiseItem<Data extends SynthetiseItemData = SynthetiseItemData> extends ViewBase {
  override sourceName = 'node/vSynthetiseItem';
  override exportNodeNames: readonly string[] = [
    'CC_buttonBg',
    'CC_imageIconBg',
    'CC_imageIcon',
    'CC_buttonClose',
    'CC_spriteLevelTip',
    'CC_labelLevel',
  ];
  buttonBg!: ScaleButton;
  imageIconBg!: Image;
  imageIcon!: Image;
  buttonClose!: ScaleButton;
  spriteLevelTip!: Node2D;
  labelLevel!: Label;
  protected data: Data | null = null;

  constructor() {
    super({});
    this.size(70, 70);
  }

  get soilIndex(): number {
    return this.data?.index ?? -1;
  }
  set soilIndex(index: number) {
    if (this.data) this.data.index = index;
  }

  get actionId(): number {
    return this.data?.actionId ?? 0;
  }

  override onOpened(): void {
    this.buttonClose.fOnClick = () => this.data?.fOnClickClose?.(this.actionId, this.soilIndex);
    this.buttonBg.fOnClick = () => this.onClickAction();
    this.show();
  }

  override fillByData(data: Data): void {
    this.data = data;
    if (this.bResLoaded) this.show();
  }

  protected show(): void {
    if (!this.data) return;
    this.buttonClose.__node.visible = this.data.bShowClose;
    this.refresh();
  }

  refresh(): void {
    const action = mgrCfg.get_from_dance_action_db(this.actionId);
    for (const node of [this.imageIcon, this.imageIconBg, this.spriteLevelTip])
      node.visible = Boolean(action);
    if (!action) return;
    loadImg(this.imageIcon, action.icon);
    loadImg(this.imageIconBg, action.bgIcon);
    this.labelLevel.text = String(mgrMerge.getLevelByPartId(action.id) ?? '');
  }

  protected onClickAction(): void {
    const place = this.nodeResource!.localToStage({ ...MIDDLE });
    if (this.data?.fOnClickAction?.(this.actionId, this.soilIndex, place)) this.grow(POP_MS, POP_MS);
  }

  // ---- its content's size

  /** The content comes out of nothing, after a while. */
  grow(ms: number, after = 0): void {
    const content = this.nodeResource!;
    content.scale(0);
    const tween = new CustomTween(content);
    if (after > 0) tween.delayTime(after);
    tween.to({ scaleX: 1, scaleY: 1 }, ms, Ease.backOut).start();
  }

  /** Gone at once, until it grows. */
  shrink(): void {
    Tween.clear(this.nodeResource!);
    this.nodeResource!.scale(0);
  }

  /** Whether it waits for `grow`. */
  get isGone(): boolean {
    return this.nodeResource!.scaleX === 0;
  }

  /** As large as it is, whatever was under way. */
  rest(): void {
    Tween.clear(this.nodeResource!);
    this.nodeResource!.scale(1);
  }

  /** Swells twice, to say that it could do something. */
  pulse(): void {
    new CustomTween(this.nodeResource!)
      .to({ scaleX: 1.1, scaleY: 1.1 }, PULSE_MS)
      .to({ scaleX: 1, scaleY: 1 }, PULSE_MS)
      .start(2);
  }

  /** Comes up to the finger, with a shadow below, or lies down again. */
  lift(bUp: boolean): void {
    const scale = bUp ? LIFTED : 1;
    this.nodeResource!.getChildByName('shadow')!.visible = bUp && this.actionId > 0;
    CustomTween.to(this.nodeResource!, { scaleX: scale, scaleY: scale }, LIFT_MS, Ease.backOut).start();
  }
}
