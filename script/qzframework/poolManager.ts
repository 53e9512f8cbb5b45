import type { Node3D } from '../../engine/3d';
import { drawing } from './drawing';
import { mgrLoader } from './mgrLoader';
import { Timer } from './timer';
import { gameExecuteTime } from './tools/clock';
import { sortArrayByField } from './tools/collections';

interface Pool {
  poolId: string;
  /** Copies made and not destroyed, in use or at home. */
  allocCount: number;
  /** Copies at home, the one that came back first in front. */
  objs: Node3D[];
  /** Running time of the last `getModel`. */
  lastGetTime: number;
}

/** Seconds of play after which a pool that nobody asks may be emptied. */
const LONGEST_REST = 100;
const MOST_POOLS = 100;
const SHOW_TIME = 0.5;

/**
 * Keeps the copies of models that are not in use. Load a model first, take a copy with `getModel`, hand it
 * back with `recoverModel`. A copy comes out as its last user left it, but at the origin and with scale 1.
 */
export class PoolManager {
  static readonly loadedModelIds: string[] = [];
  private readonly pool = new Map<string, Pool>();
  /** How often each copy was handed out. */
  private readonly uses = new WeakMap<Node3D, number>();

  getModel(modelId: string): Node3D {
    let pool = this.pool.get(modelId);
    if (!pool) {
      pool = { poolId: modelId, allocCount: 0, objs: [], lastGetTime: 0 };
      this.pool.set(modelId, pool);
    }
    pool.lastGetTime = gameExecuteTime();
    if (pool.objs.length === 0) {
      pool.objs.push(mgrLoader.getModeWithModeId(modelId));
      pool.allocCount++;
    }
    const model = pool.objs.shift()!;
    model.transform.setLocalPosition(0, 0, 0);
    model.transform.setLocalScale(1, 1, 1);
    this.uses.set(model, this.useOf(model) + 1);
    return model;
  }

  /** Number of the copy's present use: who hands it back later, by a timer, notes it. */
  useOf(node: Node3D): number {
    return this.uses.get(node) ?? 0;
  }

  /**
   * Takes a copy home; other nodes, and copies that are home already, are left alone. With the number of a
   * use that has ended, nothing happens: the copy may be somebody else's by now.
   */
  recoverModel(node: Node3D | null | undefined, use?: number): void {
    const pool = this.pool.get(node?.__modelId ?? '');
    if (!node || !pool || pool.objs.includes(node)) return;
    if (use !== undefined && use !== this.useOf(node)) return;
    node.removeSelf();
    pool.objs.push(node);
  }

  /** Shows a copy for half a second, the first time in a run, so that it is ready when it is needed. */
  preAllocModel(modelId: string, _count: number, finishCallback: () => void): void {
    if (this.isHaveClone(modelId)) {
      finishCallback();
      return;
    }
    const model = this.getModel(modelId);
    drawing.root3D?.addChild(model);
    const finish = () => {
      this.recoverModel(model);
      finishCallback();
    };
    if (PoolManager.loadedModelIds.includes(modelId)) {
      finish();
      return;
    }
    PoolManager.loadedModelIds.push(modelId);
    Timer.callLater(SHOW_TIME, finish, this);
  }

  getAllocCount(poolId: string): number {
    return this.pool.get(poolId)?.allocCount ?? 0;
  }

  isHaveClone(poolId: string): boolean {
    return this.getAllocCount(poolId) > 0;
  }

  /** Destroys all copies at home, except where some of a model are still in use. */
  clearAll(): void {
    for (const { poolId, allocCount, objs } of this.pool.values()) {
      if (allocCount > objs.length) {
        const counts = `${poolId}:${allocCount}/${objs.length}`;
        console.warn(`warning resource isn't full recover, please checkout alloc/cur: ${counts}`);
      } else this._releaseResourceWithPoolId(poolId);
    }
  }

  /** Empties pools that nobody has asked for a while, and all beyond the hundred that rested longest. */
  autoRelease(): void {
    let kept = 0;
    for (const { poolId, allocCount, objs } of sortArrayByField([...this.pool.values()], 'lastGetTime')) {
      if (allocCount > objs.length) continue;
      if (kept > MOST_POOLS) this._releaseResourceWithPoolId(poolId);
      else if (this._autoReleaseWithPoolId(poolId)) kept++;
    }
  }

  /** True when the pool stays because it was used not long ago. */
  _autoReleaseWithPoolId(poolId: string): boolean {
    const pool = this.pool.get(poolId);
    if (!pool || pool.allocCount === 0) return false;
    if (gameExecuteTime() - pool.lastGetTime < LONGEST_REST) return true;
    this._releaseResourceWithPoolId(poolId);
    return false;
  }

  _releaseResourceWithPoolId(poolId: string, leftCount = 0): void {
    const pool = this.pool.get(poolId);
    if (!pool) return;
    for (const node of pool.objs.splice(leftCount)) node.destroy();
    pool.allocCount = leftCount;
  }
}
