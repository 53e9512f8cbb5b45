import type { Node3D } from '../../engine/3d';
import { mgrCfg, mgrLoader, type Row, type Task, TaskManager, Timer } from '../../script/qzframework';
import { type ByType, partOf, partTypes } from './partTables';

const POLL_SECONDS = 0.001;
const CALLBACK_DELAY = 0.1;

/** Who puts the parts on. Until the body is there, they wait. */
export interface Wearer extends Node3D {
  readonly baseBody: Node3D | null;
  replaceLoadedPart(partId: number): void;
}

/**
 * The parts that she is to put on. They are asked for at any time and load in batches, those first without which she
 * isn't shown.
 */
export class PartQueue {
  unloadedPartIds: ByType<number> = {};
  loadingPartIds: ByType<number | null> = {};
  bLoadingPart = false;
  readonly loadEndCallBacks: (() => void)[] = [];
  readonly allLoadEndCallBacks: (() => void)[] = [];

  constructor(private readonly wearer: Wearer) {}

  /** Of several parts of a type the last one counts. */
  fillByPartIds(partIds: readonly number[]): void {
    for (const partId of partIds) {
      const type = mgrCfg.get_from_part_db(partId, 'type');
      // An outfit of an older save may hold parts that are gone.
      if (type) this.unloadedPartIds[type] = partId;
    }
    console.log(JSON.stringify(this.unloadedPartIds));
  }

  get isBusy(): boolean {
    return this.bLoadingPart || Object.keys(this.unloadedPartIds).length > 0;
  }

  /** What she can't be shown without comes beside the body, not after it. */
  fetchAhead(): void {
    if (this.wearer.baseBody) return;
    for (const { id, bRequired, defaultPartId } of partTypes()) {
      const partId = this.unloadedPartIds[id] ?? defaultPartId;
      if (!bRequired || !partId) continue;
      for (const modelId of partOf(partId).modelId) this.loadModel(modelId, () => {});
    }
  }

  startPolling(): void {
    Timer.callLoop(POLL_SECONDS, () => this.loadPart(), this.wearer);
  }

  /** Tells who waits for parts that are in, and begins the next batch when there is one. */
  loadPart(): void {
    if (!this.wearer.baseBody) return;
    // Most of the time nobody wants anything.
    const isAwaited = this.loadEndCallBacks.length + this.allLoadEndCallBacks.length > 0;
    if (!isAwaited && Object.keys(this.unloadedPartIds).length === 0) return;
    const types = partTypes();
    const isSettled = ({ id }: Row<'part_type_db'>) => !this.loadingPartIds[id] && !this.unloadedPartIds[id];
    if (types.filter(({ bRequired }) => bRequired).every(isSettled)) this.callLater(this.loadEndCallBacks);
    if (types.every(isSettled)) this.callLater(this.allLoadEndCallBacks);
    if (this.bLoadingPart) return;
    const partIds = Object.values(this.unloadedPartIds);
    if (partIds.length > 0) this.loadBatch(partIds);
  }

  private callLater(callbacks: (() => void)[]): void {
    for (const callback of callbacks.splice(0)) Timer.callLater(CALLBACK_DELAY, callback, this.wearer);
  }

  private loadBatch(partIds: number[]): void {
    this.loadingPartIds = this.unloadedPartIds;
    this.unloadedPartIds = {};
    this.bLoadingPart = true;
    const isRequired = (partId: number) =>
      mgrCfg.get_from_part_type_db(partOf(partId).type, 'bRequired') === true;
    const loadParts = (wanted: boolean) =>
      partIds
        .filter((partId) => isRequired(partId) === wanted)
        .map(
          (partId): Task =>
            (done) =>
              this.loadModels(partId, done),
        );
    const tasks = new TaskManager();
    tasks.push(loadParts(true));
    tasks.push(loadParts(false));
    tasks.start(() => {
      this.bLoadingPart = false;
      this.loadingPartIds = {};
    });
  }

  private loadModels(partId: number, done: () => void): void {
    const tasks = new TaskManager();
    tasks.push(
      partOf(partId).modelId.map(
        (modelId): Task =>
          (loaded) =>
            this.loadModel(modelId, loaded),
      ),
    );
    tasks.start(() => {
      this.loadingPartIds[partOf(partId).type] = null;
      this.wearer.replaceLoadedPart(partId);
      done();
    });
  }

  private loadModel(modelId: string, loaded: () => void): void {
    mgrLoader.loadModeWithModeId(modelId, loaded, this.wearer);
  }
}
