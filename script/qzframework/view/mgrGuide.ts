import type { Node2D } from '../../../engine/2d';
import { mgrCfg } from '../cfg/mgrCfg';
import { drawing } from '../drawing';
import { Manager } from '../manager';
import { mgrRecord } from '../mgrRecord';
import { mgrSound } from '../mgrSound';
import type { Message } from '../msgHandler';
import { stored } from '../stored';
import { Timer } from '../timer';
import type { DialogBase } from './dialogBase';
import { mgrDirector } from './mgrDirector';
import { neighbours } from './neighbours';

type GuideId = number;

/** The step that stands for the whole tutorial. */
const LAST_GUIDE = 501;

/**
 * Leads the player through the first steps. A step points at a node that its screen has registered, and ends
 * with the events that the screens send (MSG_GUIDE_EVENT) when the player does what it asks.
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
  static guideMaskDialog: DialogBase | null = null;
  /** Stands in the middle of the screen for a step that points at nothing. */
  private static middle: Node2D | null = null;

  static override onLoad(): void {
    super.onLoad();
    mgrGuide.loadRecord();
    mgrGuide.registerListeners({ MSG_GUIDE_EVENT: mgrGuide.onGuideMsgEvent });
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

  // ---- nodes that steps point at

  /** A node that comes where there was none may be what the current step waits for. */
  static registerGuideNode(name: string, node: Node2D): void {
    const before = mgrGuide.bindedGuideNode.get(name);
    mgrGuide.bindedGuideNode.set(name, node);
    if (before && !before.destroyed) return;
    const row = mgrCfg.get_from_guide_db(mgrGuide.curExecutingGuideId ?? -1);
    if (!mgrGuide.bStartGuide) mgrGuide.tryResumeGuide();
    else if (row?.bindNodeName === name) {
      // Its screen was left and is there again.
      mgrGuide.dropMask();
      mgrGuide.openMask(row);
    }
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
    mgrGuide.curExecutingGuideId = guideId;
    mgrGuide.showWhenReady('当前引导');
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
      const state = mgrGuide.bindedGuideNode.get(bindNodeName) ? '已失效' : '尚未注册';
      console.log(`${complaint}${guideId}所需要的绑定节点${state}, 等待...`);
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
    const guideId = mgrGuide.curExecutingGuideId;
    const row = guideId === null ? null : mgrCfg.get_from_guide_db(guideId);
    if (mgrGuide.bStartGuide || !row) return;
    mgrGuide.bStartGuide = true;
    mgrGuide.finisedEventIds = [];
    console.log(`创建新手引导:${guideId}`);
    if (row.statisPoint) neighbours.mgrSdk.statisGuideEvent(row.statisPoint);
    if (row.bindNodeName || row.tipContent) mgrGuide.openMask(row);
    if (row.soundId) {
      const play = () => mgrSound.play(row.soundId);
      if (row.tipDelayTime > 0) Timer.callLater(row.tipDelayTime, play);
      else play();
    }
    mgrGuide.bWaittingFinishEvent = true;
  }

  private static openMask(row: NonNullable<ReturnType<typeof mgrCfg.get_from_guide_db>>): void {
    console.log(`打开mask弹框:${row.id}`);
    mgrGuide.guideMaskDialog =
      mgrDirector.openDialog(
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
      ) ?? null;
  }

  /** What the step points at is gone: the step goes on unseen, until its node comes back. */
  static dropMask(): void {
    mgrGuide.guideMaskDialog?.closeDialog();
    mgrGuide.guideMaskDialog = null;
  }

  private static addMiddle(): Node2D {
    mgrGuide.middle = mgrDirector.getTipRoot().addChild(new drawing.Node2D());
    return mgrGuide.middle;
  }

  private static closeGuide(): void {
    mgrGuide.dropMask();
    mgrGuide.middle?.destroy();
    mgrGuide.middle = null;
    mgrGuide.bStartGuide = false;
    mgrGuide.bWaittingFinishEvent = false;
    mgrGuide.curExecutingGuideId = null;
    mgrGuide.finisedEventIds = [];
  }

  /** The player has done something that a step may wait for. */
  static onGuideMsgEvent(e: { id: string }): void {
    mgrGuide.finisedEventIds.push(e.id);
    const guideId = mgrGuide.curExecutingGuideId;
    if (guideId === null) return;
    if (!mgrGuide.bStartGuide) {
      mgrGuide.tryResumeGuide();
      return;
    }
    const row = mgrCfg.get_from_guide_db(guideId)!;
    const missing = (row.finishEventId ?? []).find((id: string) => !mgrGuide.finisedEventIds.includes(id));
    if (missing !== undefined) {
      console.log(`尝试完成引导:${guideId}: 事件${missing}尚未完成`);
      return;
    }
    mgrGuide.closeGuide();
    if (row.bSave) mgrGuide.finishedGuideIds.push(row.id);
    mgrGuide.saveRecord();
    if (row.nextId) mgrGuide.startGuide(row.nextId);
    if (row.willTriggerAdEvent) mgrGuide.sendMsg(...([row.willTriggerAdEvent] as Message));
  }

  /** Ends the tutorial for good. */
  static endGuide(): void {
    mgrGuide.closeGuide();
    mgrCfg.forDb_from_guide_db((_id, row) => {
      if (row.bSave) mgrGuide.finishedGuideIds.push(row.id);
    });
    mgrGuide.saveRecord();
  }
}
