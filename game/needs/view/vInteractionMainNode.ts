import type { Label, Node2D } from '../../../engine/2d';
import {
  CustomTween,
  QZPROGRESSBAR_STYLE,
  type QZProgressBar,
  type ScaleButton,
} from '../../../script/qzframework';
import { mgrGuide, ViewBase } from '../../../script/qzframework/view';
import { goToNeed } from '../goToNeed';
import { gauges, NEEDS, type Need } from '../interactionGauge';

const REDRAW_MS = 1600;
const FADE_MS = 300;
const SHOW_MS = 1000;
/** A change above this many percent calls for a look. */
const NOTICED = 2;
const LOW = 10;
/** The needs by the number that a context gives. */
const BY_TAG: Record<number, Need> = { 1: 'eating', 2: 'learn', 3: 'work', 4: 'dance' };

/** As nodes are named. */
const titled = (need: Need) => need[0].toUpperCase() + need.slice(1);

const NODE_NAMES = [
  'CC_imageBg',
  ...NEEDS.map(titled).flatMap((name) => [
    `CC_button${name}`,
    `CC_image${name}bgWarn`,
    `CC_progressBar${name}`,
    `CC_image${name}Fg`,
    `CC_imageSelected${name}`,
    `CC_labelProgress${name}`,
  ]),
];

/** The nodes of one gauge. */
interface Gauge {
  button: ScaleButton;
  warning: Node2D;
  bar: QZProgressBar;
  foreground: Node2D;
  selected: Node2D;
  label: Label;
  /** Percent that it shows now. */
  shown: number;
}

/**
 * The four gauges at the foot of the room and of the dance hall. Each is a way to what it tells of.
 * `tagIndex` is the one that is chosen at first; without it, dancing is.
 */
export class vInteractionMainNode extends ViewBase<{ tagIndex?: number }> {
  override sourceName = 'node/vInteractionMainNode';
  override exportNodeNames = NODE_NAMES;
  imageBg!: Node2D;
  private gauges!: Record<Need, Gauge>;
  private bRedrawing = false;

  constructor(context?: vInteractionMainNode['context']) {
    super(context);
    // So that a scene can place it before its file has come.
    this.size(768, 150);
  }

  override onOpened(): void {
    this.gauges = Object.fromEntries(NEEDS.map((need) => [need, this.bind(need)])) as Record<Need, Gauge>;
    this.refresh();
    for (const need of ['work', 'dance', 'eating', 'learn'] as const) this.blink(need);
    this.registerListeners({
      MSG_INTERACTION_PROGRESS_REFRESH: () => this.refresh(),
      MSG_MERGE_SCENE_WARP_TO_EATING: () => this.select('eating'),
      MSG_MERGE_SCENE_WARP_TO_LEARN: () => this.select('learn'),
      MSG_MERGE_SCENE_WARP_TO_WORK: () => this.select('work'),
    });
    this.select(BY_TAG[this.context.tagIndex ?? 4]);
    mgrGuide.registerGuideNode('vInteractionMainNode.buttonWork', this.gauges.work.button.__node);
  }

  private bind(need: Need): Gauge {
    const name = titled(need);
    const gauge: Gauge = {
      button: this.member(`button${name}`),
      warning: this.member(`image${name}bgWarn`),
      bar: this.member(`progressBar${name}`),
      foreground: this.member(`image${name}Fg`),
      selected: this.member(`imageSelected${name}`),
      label: this.member(`labelProgress${name}`),
      shown: 0,
    };
    gauge.bar.barName = gauge.bar.__node.name;
    gauge.bar.style = QZPROGRESSBAR_STYLE.ver;
    gauge.label.alpha = 0;
    gauge.button.fOnClick = () => this.onTouchGauge(need);
    return gauge;
  }

  /** Takes no notice while the gauges still move to what was read last. */
  refresh(): void {
    if (this.bRedrawing) return;
    const news = NEEDS.map((need) => ({
      need,
      gauge: this.gauges[need],
      value: gauges[need].getShownPercent(),
    }));
    for (const { need, gauge, value } of news) if (Math.abs(value - gauge.shown) > NOTICED) this.blink(need);
    this.bRedrawing = true;
    const draw = (share: number) => {
      for (const { gauge, value } of news)
        this.draw(gauge, Math.floor(value * share + gauge.shown * (1 - share)));
    };
    const end = () => {
      this.bRedrawing = false;
    };
    CustomTween.actionFloat(this.imageBg, 0, 1, REDRAW_MS, draw).callback(end).start();
  }

  private draw(gauge: Gauge, value: number): void {
    gauge.bar.progress = value / 100;
    gauge.label.text = `${value}%`;
    gauge.warning.visible = value <= LOW;
    gauge.foreground.visible = value > LOW;
    gauge.shown = value;
  }

  private select(chosen: Need): void {
    for (const need of NEEDS) this.gauges[need].selected.visible = need === chosen;
  }

  /** Chooses a gauge and shows its number for a moment. */
  private blink(need: Need): void {
    this.select(need);
    CustomTween.to(this.gauges[need].label, { alpha: 1 }, FADE_MS)
      .delayTime(SHOW_MS)
      .to({ alpha: 0 }, FADE_MS)
      .start();
  }

  private onTouchGauge(need: Need): void {
    if (need === 'work') this.sendMsg('MSG_GUIDE_EVENT', { id: 'vInteractionMainNode.clickButtonWork' });
    this.blink(need);
    goToNeed(need);
  }
}
