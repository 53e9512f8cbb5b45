import type { Node2D } from '../../../engine/2d';
import { loader } from '../../../engine/core';
import type { Row } from '../cfg/accessors';
import { mgrCfg } from '../cfg/mgrCfg';
import { ScaleButton } from '../component/ScaleButton';
import { drawing } from '../drawing';
import { Manager } from '../manager';
import { mgrRecord } from '../mgrRecord';
import { mgrSound } from '../mgrSound';
import type { Message } from '../msgHandler';
import { stored } from '../stored';
import { Timer } from '../timer';
import { chainOf } from '../tools/touch';
import { mgrDirector } from './mgrDirector';
import { mgrTip } from './mgrTip';
import { neighbours } from './neighbours';
import type { vGuideMaskDialog } from './vGuideMaskDialog';
import { SceneBase } from './viewBase';

type GuideId = number;
type Step = Row<'guide_db'>;

/** The step that stands for the whole tutorial. */
const LAST_GUIDE = 501;
const LOCK = 'mgrGuide';
const FRAME = 1 / 60;
/** Seconds for which a step may keep every touch away while no file is on its way: what it points at never comes. */
const PATIENCE = 8;

/**
 * Leads the player through the first steps. A step points at a node that its screen has registered, and ends
 * with the events that the screens send (MSG_GUIDE_EVENT) when the player does what it asks.
 *
 * While a step is current only what it points at takes a touch. So that this never traps anybody, a lesson is
 * over when its scene is left all the same, and rests when its step can't be done: it goes on if she does it yet,
 * and comes again at the next start if she doesn't.
 */
export class mgrGuide extends Manager {
  static finishedGuideIds: GuideId[] = [];
  static readonly bindedGuideNode = new Map<string, Node2D | null>();
  /** Events seen since a step was last shown or finished. */
  static finisedEventIds: string[] = [];
  /** The current step; it waits until `bStartGuide`. */
  static curExecutingGuideId: GuideId | null = null;
  static bStartGuide = false;
  static bWaittingFinishEvent = false;
  static guideMaskDialog: vGuideMaskDialog | null = null;
  /** The step that could not be done. */
  private static restingStep: Step | null = null;
  /** Stands in the middle of the screen for a step that points at nothing. */
  private static middle: Node2D | null = null;
  /** Runs while a step is current. */
  private static watcher: Timer | null = null;
  /** For how long nothing at all has taken a touch. */
  private static secondsShut = 0;

  static override onLoad(): void {
    super.onLoad();
    mgrGuide.loadRecord();
    mgrGuide.registerListeners({ MSG_GUIDE_EVENT: mgrGuide.onGuideMsgEvent });
    ScaleButton.isBarred = mgrGuide.bars;
  }

  static override loadRecord(): void {
    mgrGuide.finishedGuideIds =
      mgrRecord.read('mgrGuide', { finishedGuideIds: stored.listOf(stored.count) }).finishedGuideIds ?? [];
  }

  static override saveRecord(): void {
    mgrRecord.setData('mgrGuide', { finishedGuideIds: mgrGuide.finishedGuideIds });
  }

  static isFinished(guideId: GuideId): boolean {
    return mgrGuide.finishedGuideIds.includes(guideId);
  }

  /** Whether a step is current, shown or waiting. */
  static isGuiding(): boolean {
    return mgrGuide.curExecutingGuideId !== null;
  }

  static isAllGuideFinished(): boolean {
    return mgrGuide.isFinished(LAST_GUIDE);
  }

  private static get step(): Step | null {
    const guideId = mgrGuide.curExecutingGuideId;
    return guideId === null ? null : mgrCfg.get_from_guide_db(guideId)!;
  }

  // ---- nodes that steps point at

  /** A node that comes where there was none may be what the current step waits for. */
  static registerGuideNode(name: string, node: Node2D): void {
    const before = mgrGuide.bindedGuideNode.get(name);
    mgrGuide.bindedGuideNode.set(name, node);
    if (before === node) return;
    if (mgrGuide.bStartGuide && mgrGuide.step?.bindNodeName === name) mgrGuide.waitAgain();
    else if (!before || before.destroyed) mgrGuide.tryResumeGuide();
  }

  static unregisterGuideNode(name: string): void {
    mgrGuide.bindedGuideNode.set(name, null);
  }

  private static nodeOf(name: string | undefined): Node2D | null {
    const node = name ? mgrGuide.bindedGuideNode.get(name) : null;
    return node && !node.destroyed ? node : null;
  }

  // ---- steps

  static startGuide(guideId: GuideId): void {
    if (mgrGuide.isFinished(guideId)) {
      console.log(`引导已完成: ${guideId}, 请勿重复触发!`);
      return;
    }
    if (mgrGuide.isGuiding()) {
      console.log(`正在执行新手引导: ${mgrGuide.curExecutingGuideId}`);
      return;
    }
    if (!mgrCfg.get_from_guide_db(guideId)) {
      console.warn(`警告] mgrGuide.startGuide: there is no step ${guideId}`);
      return;
    }
    // It has held her up once.
    if (mgrGuide.restingStep?.id === guideId) return;
    mgrGuide.curExecutingGuideId = guideId;
    mgrGuide.watcher = Timer.callLoop(FRAME, () => mgrGuide.watch(), true);
    mgrGuide.showWhenReady('当前引导');
    mgrGuide.lockWhileWaiting();
  }

  /** Shows the current step if it waits and all that it waits for is there. */
  static tryResumeGuide(): void {
    mgrGuide.showWhenReady('尝试恢复失败: ');
  }

  private static showWhenReady(complaint: string): void {
    const guideId = mgrGuide.curExecutingGuideId;
    if (guideId === null || mgrGuide.bStartGuide) return;
    const { bindNodeName, preEventId } = mgrCfg.get_from_guide_db(guideId)!;
    if (bindNodeName && !mgrGuide.nodeOf(bindNodeName)) {
      const state = mgrGuide.bindedGuideNode.get(bindNodeName)
        ? '所需要的绑定节点已失效, 等待...'
        : '所需要的绑定节点尚未注册, 等待...';
      console.log(`${complaint}${guideId}${state}`);
      return;
    }
    const missing = (preEventId ?? []).find((id: string) => !mgrGuide.finisedEventIds.includes(id));
    if (missing !== undefined) {
      console.log(`当前引导的前置事件尚未完成: ${missing}`);
      return;
    }
    mgrGuide.createGuide();
  }

  static createGuide(): void {
    const row = mgrGuide.step;
    if (mgrGuide.bStartGuide || !row) return;
    mgrGuide.bStartGuide = true;
    mgrGuide.finisedEventIds = [];
    console.log(`创建新手引导:${row.id}`);
    if (row.statisPoint) neighbours.mgrSdk.statisGuideEvent(row.statisPoint);
    if (row.bindNodeName || row.tipContent) mgrGuide.openMask(row);
    if (row.soundId) {
      const play = () => mgrSound.play(row.soundId);
      if (row.tipDelayTime > 0) Timer.callLater(row.tipDelayTime, play);
      else play();
    }
    mgrGuide.bWaittingFinishEvent = true;
    mgrGuide.lockWhileWaiting();
  }

  private static openMask(row: Step): void {
    console.log(`打开mask弹框:${row.id}`);
    mgrGuide.guideMaskDialog = mgrDirector.openDialog(
      'vGuideMaskDialog',
      {
        target: mgrGuide.nodeOf(row.bindNodeName) ?? mgrGuide.addMiddle(),
        dragTarget: mgrGuide.nodeOf(row.dragNodeName),
        content: row.tipContent,
        widget: { x: row.tipWidgetX, y: row.tipWidgetY },
        type: row.tipStyle,
        tipDelayTime: row.tipDelayTime,
      },
      true,
    ) as vGuideMaskDialog;
  }

  private static addMiddle(): Node2D {
    mgrGuide.middle = mgrDirector.getTipRoot().addChild(new drawing.Node2D());
    return mgrGuide.middle;
  }

  /** The step stays current, but no longer shows. */
  private static takeDown(): void {
    mgrGuide.guideMaskDialog?.closeDialog();
    mgrGuide.guideMaskDialog = null;
    mgrGuide.middle?.destroy();
    mgrGuide.middle = null;
    mgrGuide.bStartGuide = false;
    mgrGuide.bWaittingFinishEvent = false;
  }

  private static closeGuide(): void {
    mgrGuide.takeDown();
    mgrGuide.curExecutingGuideId = null;
    mgrGuide.finisedEventIds = [];
    mgrGuide.watcher?.stop();
    mgrGuide.secondsShut = 0;
    mgrGuide.lockWhileWaiting();
  }

  /** The player has done something that a step may wait for. */
  static onGuideMsgEvent(e: { id: string }): void {
    mgrGuide.finisedEventIds.push(e.id);
    const row = mgrGuide.step ?? mgrGuide.restingStep;
    if (!row) return;
    if (mgrGuide.isGuiding() && !mgrGuide.bStartGuide) {
      mgrGuide.tryResumeGuide();
      return;
    }
    const missing = (row.finishEventId ?? []).find((id: string) => !mgrGuide.finisedEventIds.includes(id));
    if (missing !== undefined) {
      console.log(`尝试完成引导:${row.id}: 事件${missing}尚未完成`);
      return;
    }
    if (row === mgrGuide.restingStep) mgrGuide.restingStep = null;
    mgrGuide.finish(row);
    if (row.nextId) mgrGuide.startGuide(row.nextId);
    if (row.willTriggerAdEvent) mgrGuide.sendMsg(...([row.willTriggerAdEvent] as Message));
  }

  private static finish(row: Step): void {
    mgrGuide.closeGuide();
    if (row.bSave) mgrGuide.finishedGuideIds.push(row.id);
    mgrGuide.saveRecord();
  }

  // ---- nobody is trapped

  /** Before a step shows there is no mask yet, and a quick finger could take away what it is about to point at. */
  private static lockWhileWaiting(): void {
    if (mgrGuide.isLockedWhileWaiting) mgrTip.showGuidingTip(LOCK);
    else mgrTip.hideGuidingTip(LOCK);
  }

  private static get isLockedWhileWaiting(): boolean {
    const { step } = mgrGuide;
    return step !== null && !mgrGuide.bStartGuide && !step.bPlayBefore;
  }

  /** Whether a touch on these nodes is no part of any lesson, as on the prompt when the network is gone. */
  static isAboveMask(way: readonly Node2D[]): boolean {
    return way.includes(mgrDirector.getTipRoot());
  }

  /** A step without a mask lets her play, but not press the scene's buttons: in the shop she could spend the next fee. */
  private static bars(button: Node2D): boolean {
    const way = chainOf(button);
    if (mgrGuide.isAboveMask(way)) return false;
    if (mgrGuide.guideMaskDialog) return mgrGuide.guideMaskDialog.bars(button);
    return mgrGuide.bStartGuide && way.includes(mgrDirector.get2DSceneLayer());
  }

  private static watch(): void {
    const step = mgrGuide.step!;
    if (step.sceneNames?.length && !step.sceneNames.includes(SceneBase.showingSceneName ?? '')) {
      // Not finished: a lesson that was left at its first step comes again.
      mgrGuide.closeGuide();
      return;
    }
    const mask = mgrGuide.guideMaskDialog;
    if (mask?.context.target.destroyed) mgrGuide.waitAgain();
    const isLoading = mgrDirector.isChangingScene() || mgrTip.isShowingLoadingTip() || loader.isBusy;
    const isShut = mgrGuide.isLockedWhileWaiting || mask?.isShut;
    mgrGuide.secondsShut = isShut && !isLoading ? mgrGuide.secondsShut + FRAME : 0;
    if (mgrGuide.secondsShut >= PATIENCE || mask?.isInVain) mgrGuide.rest();
  }

  /** The current step can't be done: its lesson lets go of her. */
  static rest(): void {
    const { step } = mgrGuide;
    if (!step) return;
    console.warn(`mgrGuide: step ${step.id} can't be done; its lesson rests`);
    mgrGuide.closeGuide();
    mgrGuide.restingStep = step;
  }

  /** The shown step has lost its node: it shows again with the next one of that name. */
  private static waitAgain(): void {
    mgrGuide.takeDown();
    mgrGuide.tryResumeGuide();
    mgrGuide.lockWhileWaiting();
  }

  /** Ends the tutorial for good. */
  static endGuide(): void {
    mgrGuide.closeGuide();
    mgrGuide.restingStep = null;
    mgrCfg.forDb_from_guide_db((_id, row) => {
      if (row.bSave) mgrGuide.finishedGuideIds.push(row.id);
    });
    mgrGuide.saveRecord();
  }
}
