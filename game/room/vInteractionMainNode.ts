/*
 * Draws four needs as gauges and takes the player to the place where a need is met. Opening binds
 * the nodes, draws the first values and marks one gauge; later a MSG_INTERACTION_PROGRESS_REFRESH
 * leads to refresh, which reads the managers through readGauge and moves the bars. Gauge.shown
 * links one run to the next: the bars start from it, and new values are compared with it. A tap
 * goes through onTouchGauge to goToNeed, which depends on the open room alone and not on this
 * view.
 */
import type { Label, Node2D } from '../../engine/2d';
import { mgrCfg } from '../../script/qzframework/cfg/mgrCfg';
import { QZPROGRESSBAR_STYLE, type QZProgressBar } from '../../script/qzframework/component/QZProgressBar';
import type { ScaleButton } from '../../script/qzframework/component/ScaleButton';
import { CustomTween } from '../../script/qzframework/customTween';
import { mgrDirector } from '../../script/qzframework/view/mgrDirector';
import { mgrGuide } from '../../script/qzframework/view/mgrGuide';
import { ViewBase } from '../../script/qzframework/view/viewBase';
import { mgrDance } from '../dance/mgrDance';
import { mgrLearn } from '../learn/mgrLearn';
import { mgrEating } from './mgrEating';
import { mgrWork } from './mgrWork';
import { vMergeScene } from './vMergeScene';

/**
 * Equal to the whole life of a label in blink: 300 to fade in, 1000 to stay, 300 to fade out.
 */
const REDRAW_MS = 1600;
const FADE_MS = 300;
const SHOW_MS = 1000;
/** A change above this many percent calls for a look. */
const NOTICED = 2;
/**
 * The limit itself still warns: 10 shows the warning, 11 the normal foreground.
 */
const LOW = 10;

const NEEDS = ['Eating', 'Work', 'Learn', 'Dance'] as const;
type Need = (typeof NEEDS)[number];
/** In the order in which a context names them. */
const BY_TAG: Need[] = ['Eating', 'Learn', 'Work', 'Dance'];

/**
 * 30 of 120 gives 25. The result is neither rounded nor capped here; refresh rounds it down when
 * it draws.
 */
const percent = (progress: number, totalProgress: number) => (progress / totalProgress) * 100;

/** How she is, in percent; each read brings the gauge up to date. */
const readGauge: Record<Need, () => number> = {
  Eating: () => percent(mgrEating.getProgress(), mgrCfg.get('eat_config_db', 1).totalProgress),
  Work: () => percent(mgrWork.getProgress(), mgrCfg.get('work_config_db', 1).totalProgress),
  Learn: () => percent(mgrLearn.getProgress(), mgrCfg.get('learn_config_db', 1).totalProgress),
  Dance: () => percent(mgrDance.getProgress(), mgrCfg.get('dance_config_db', 1).totalProgress),
};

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

/** The four gauges at the foot of the room and of the dance hall. Each is a way to what it tells of. */
export class vInteractionMainNode extends ViewBase {
  override sourceName = 'node/vInteractionMainNode';
  /**
   * The names are built from NEEDS, and bind reads the same names without the CC_ prefix, so a
   * change to one pattern has to be made in both places.
   */
  override exportNodeNames = [
    'CC_imageBg',
    ...NEEDS.flatMap((need) => [
      `CC_button${need}`,
      `CC_image${need}bgWarn`,
      `CC_progressBar${need}`,
      `CC_image${need}Fg`,
      `CC_imageSelected${need}`,
      `CC_labelProgress${need}`,
    ]),
  ];
  imageBg!: Node2D;
  private gauges!: Record<Need, Gauge>;
  private bRedrawing = false;

  override onOpened(): void {
    // Has to come first, because refresh, blink and select all look up this.gauges.
    this.gauges = Object.fromEntries(NEEDS.map((need) => [need, this.bind(need)])) as Record<Need, Gauge>;
    this.refresh();
    for (const need of ['Work', 'Dance', 'Eating', 'Learn'] as const) this.blink(need);
    this.registerListeners({ MSG_INTERACTION_PROGRESS_REFRESH: () => this.refresh() });
    // Comes after the blinks, since each of them moves the mark to its own gauge. With the room
    // open, tagIndex 2 picks Learn, while a missing or unknown index falls back to Eating.
    this.select(vMergeScene.instance ? (BY_TAG[(this.context.tagIndex ?? 1) - 1] ?? 'Eating') : 'Dance');
    mgrGuide.registerGuideNode('vInteractionMainNode.buttonWork', this.gauges.Work.button.__node);
  }

  private bind(need: Need): Gauge {
    const nodes = this as unknown as Record<string, never>;
    const gauge: Gauge = {
      button: nodes[`button${need}`],
      warning: nodes[`image${need}bgWarn`],
      bar: nodes[`progressBar${need}`],
      foreground: nodes[`image${need}Fg`],
      selected: nodes[`imageSelected${need}`],
      label: nodes[`labelProgress${need}`],
      shown: 0,
    };
    gauge.bar.barName = gauge.bar.__node.name;
    gauge.bar.style = QZPROGRESSBAR_STYLE.ver;
    gauge.label.alpha = 0;
    gauge.button.fOnClick = () => this.onTouchGauge(need);
    return gauge;
  }

  // ---- what they show

  /** Takes no notice while the gauges still move to what was read last. */
  refresh(): void {
    if (this.bRedrawing) return;
    // Read once before the tween starts, so that its frames all aim at the same values.
    const news = NEEDS.map((need) => ({ need, gauge: this.gauges[need], value: readGauge[need]() }));
    for (const { need, gauge, value } of news) if (Math.abs(value - gauge.shown) > NOTICED) this.blink(need);
    this.bRedrawing = true;
    const draw = (share: number) => {
      for (const { gauge, value } of news)
        this.draw(gauge, Math.floor(value * share + gauge.shown * (1 - share)));
    };
    const end = () => {
      this.bRedrawing = false;
    };
    // The tween hangs on imageBg but changes nothing there; draw gets the running share from 0 to
    // 1. At 1 the old value drops out, and 42.7 ends as 42.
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

  private blink(need: Need): void {
    this.select(need);
    // The label is invisible between blinks, as bind sets its alpha to 0.
    CustomTween.to(this.gauges[need].label, { alpha: 1 }, FADE_MS)
      .delayTime(SHOW_MS)
      .to({ alpha: 0 }, FADE_MS)
      .start();
  }

  // ---- where they lead

  private onTouchGauge(need: Need): void {
    if (need === 'Work') this.sendMsg('MSG_GUIDE_EVENT', { id: 'vInteractionMainNode.clickButtonWork' });
    this.blink(need);
    goToNeed(need);
  }
}

/** Takes her to where a need is met: in the open room she walks, otherwise the scene changes. */
export function goToNeed(need: Need): void {
  // The need's name doubles as address: Eating becomes the sceneName eating, or the message ending
  // in EATING. Dance is tested first because it has a scene of its own, even while the room is
  // open.
  const sceneName = need.toLowerCase();
  const room = vMergeScene.instance;
  if (need === 'Dance') mgrDirector.warpSceneWidthEffect('vDanceScene');
  else if (room) room.sendMsg(`MSG_MERGE_SCENE_WARP_TO_${need.toUpperCase()}`);
  else mgrDirector.warpSceneWidthEffect('vMergeScene', { sceneName });
}
