import { Animator, MeshRenderer, Node3D } from '../../engine/3d';
import {
  findNode,
  link2Node,
  MODEL_ID,
  mgrCfg,
  mgrLoader,
  type Row,
  rowsOf,
  setSprite3dLayer,
  syncNodeA2NodeB,
  type Task,
  TaskManager,
  Timer,
} from '../../script/qzframework';
import { mgrMaterial } from './material/mgrMaterial';
import { PartType } from './partType';

/** One model of a worn part. */
export interface WornModel {
  node: Node3D;
  animator: Animator;
}

export interface WornPart {
  partId: number;
  /** In the order of the part's models. */
  nodes: WornModel[];
}

/** Walks go by ascending part type. */
export type ByType<Value> = Record<number, Value>;

/** Names of nodes that only mark a place to hang something on. */
const LINK_POINTS = /Guadian/;
const POLL_SECONDS = 0.001;
const CALLBACK_DELAY = 0.1;

const partOf = (partId: number) => mgrCfg.get_from_part_db(partId)!;

const partTypes = () => rowsOf('part_type_db');

const defaultPartIds = () => partTypes().flatMap(({ defaultPartId }) => defaultPartId || []);

/** Whether a part hangs on one node of the body instead of having the body's skeleton. */
export function linkPointOf(part: Row<'part_db'>): string {
  return part.assignLinkPoint || mgrCfg.get_from_part_type_db(part.type)?.linkPoint || '';
}

/**
 * The heroine's figure, put together from a body and one part a type. Callers ask for parts at any time and never
 * wait: requests queue up and load in batches, those first without which she isn't shown. Add the figure to a scene
 * in the same run of code that makes it. All models come from the pool and go back there.
 */
export abstract class AvatarAssembly extends Node3D {
  parts: ByType<WornPart | null> = {};
  unloadedPartIds: ByType<number> = {};
  loadingPartIds: ByType<number | null> = {};
  bLoadingPart = false;
  bLoadingNakedness = false;
  loadEndCallBacks: (() => void)[] = [];
  allLoadEndCallBacks: (() => void)[] = [];
  baseBody: Node3D | null = null;
  baseBodyAnimator: Animator | null = null;
  /** The point on which each linked model hangs, in the order in which they came. */
  readonly linkedModel2Point = new Map<Node3D, string>();
  /** Switches off the skeletons of models that nothing swings in. Set it before parts are attached. */
  bOperitizeDynamicBone = true;
  /** The body's skeleton as it came, to complete those of the parts: by then hats and snacks hang on the live one. */
  private skeleton: Node3D | null = null;
  private _renderLayer = 0;
  private _wingScale?: number;
  private _wingOffset?: number;

  abstract playAnimation(animationId: string): void;

  // ---- what she wears

  /** Of several parts of a type the last one counts. */
  fillByPartIds(partIds: readonly number[]): void {
    for (const partId of partIds) {
      const type = mgrCfg.get_from_part_db(partId, 'type');
      // An outfit of an older save may hold parts that are gone.
      if (type) this.unloadedPartIds[type] = partId;
    }
    console.log(JSON.stringify(this.unloadedPartIds));
  }

  /** Calls once when everything is on that she can't be shown without. */
  registerLoadEndCallback(callback: () => void): this {
    this.loadEndCallBacks.push(callback);
    return this;
  }

  /** Calls once when every part is on. */
  registerAllLoadEndCallback(callback: () => void): this {
    this.allLoadEndCallBacks.push(callback);
    return this;
  }

  get bLoading(): boolean {
    return this.bLoadingNakedness || this.bLoadingPart || Object.keys(this.unloadedPartIds).length > 0;
  }

  /** The outfit as it will be; parts for types that are bare so far come in only once they are on. */
  getPartIds(bAll = false): number[] {
    const partIds = this.wornParts().map(([type, { partId }]) => this.unloadedPartIds[type] ?? partId);
    return bAll ? [-1, -2, ...partIds] : partIds;
  }

  /** Takes off what is worn in the part's type. */
  removePart(partId: number): void {
    const type = mgrCfg.get_from_part_db(partId, 'type');
    const worn = type && this.parts[type];
    if (!worn) return;
    console.log(`移除部件: ${worn.partId}`);
    this.emptySlot(type);
  }

  /** Back to the default outfit. While parts are loading this does nothing. */
  clear(): void {
    if (this.bLoadingPart) return;
    const defaults = defaultPartIds();
    for (const [type, { partId }] of this.wornParts()) if (!defaults.includes(partId)) this.emptySlot(type);
    this.fillByPartIds(defaults);
    this.loadPart();
  }

  /** Takes everything off and puts the same outfit on again. */
  reload(): void {
    const partIds = this.wornParts().map(([, { partId }]) => partId);
    this.undress();
    this.loadDefault();
    this.fillByPartIds(partIds);
  }

  getNodeByType(type: PartType): Node3D | null {
    return this.parts[type]?.nodes[0]?.node ?? null;
  }

  protected wornParts(): [type: number, worn: WornPart][] {
    return Object.entries(this.parts).flatMap(([type, worn]) => (worn ? [[Number(type), worn]] : []));
  }

  private emptySlot(type: number): void {
    for (const { node } of this.parts[type]?.nodes ?? []) mgrLoader.Pool.recoverModel(node);
    this.parts[type] = null;
  }

  /** Gives every model back, the body last. */
  private undress(): void {
    this.removeAllLinkModel();
    for (const [type] of this.wornParts()) this.emptySlot(type);
    mgrLoader.Pool.recoverModel(this.baseBody);
    this.baseBody = null;
    this.baseBodyAnimator = null;
  }

  // ---- loading

  protected loadDefault(finish?: () => void): void {
    this.bLoadingNakedness = true;
    // By then the caller has said what she wears.
    Timer.callLater(0, () => this.fetchAhead(), this);
    const tasks = new TaskManager();
    tasks.push([(done) => mgrLoader.loadModeWithModeId(MODEL_ID.role_body, done, this)]);
    tasks.start(() => {
      this.addBody(mgrLoader.Pool.getModel(MODEL_ID.role_body));
      const isFree = (partId: number) => this.unloadedPartIds[partOf(partId).type] === undefined;
      this.fillByPartIds(defaultPartIds().filter(isFree));
      this.bLoadingNakedness = false;
      finish?.();
    });
  }

  /** What she can't be shown without comes beside the body, not after it. */
  private fetchAhead(): void {
    if (this.baseBody) return;
    for (const { id, bRequired, defaultPartId } of partTypes()) {
      const partId = this.unloadedPartIds[id] ?? defaultPartId;
      if (!bRequired || !partId) continue;
      for (const modelId of partOf(partId).modelId) mgrLoader.loadModeWithModeId(modelId, () => {}, this);
    }
  }

  private addBody(body: Node3D): void {
    body.active = true;
    this.baseBody = this.addChild(body);
    this.baseBodyAnimator = body.getComponent(Animator) ?? body.addComponent(Animator);
    // Her predecessor may have been paused.
    this.baseBodyAnimator.speed = 1;
    this.skeleton ??= body.getChildAt(0)?.clone() ?? null;
    mgrMaterial.setCartonShader(body, MODEL_ID.role_body);
  }

  protected startPolling(): void {
    Timer.callLoop(POLL_SECONDS, () => this.loadPart(), this);
  }

  /** Tells who waits for parts that are in, and begins the next batch when there is one. */
  loadPart(): void {
    if (!this.baseBody) return;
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
    for (const callback of callbacks.splice(0)) Timer.callLater(CALLBACK_DELAY, callback, this);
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
    const load = (modelId: string): Task => {
      return (loaded) => mgrLoader.loadModeWithModeId(modelId, loaded, this);
    };
    const tasks = new TaskManager();
    tasks.push(partOf(partId).modelId.map(load));
    tasks.start(() => {
      this.replaceLoadedPart(partId);
      done();
    });
  }

  /** Puts on a part whose models are loaded, in place of the one worn in its type. */
  private replaceLoadedPart(partId: number): void {
    const part = partOf(partId);
    this.loadingPartIds[part.type] = null;
    this.emptySlot(part.type);
    console.log(`添加部件: ${part.name}`);
    const worn: WornPart = { partId, nodes: [] };
    this.parts[part.type] = worn;
    for (const modelId of part.modelId) worn.nodes.push(this.attachModel(part, modelId));
  }

  private attachModel(part: Row<'part_db'>, modelId: string): WornModel {
    const node = mgrLoader.Pool.getModel(modelId);
    node.active = true;
    setSprite3dLayer(node, this._renderLayer);
    const animator = node.getComponent(Animator) ?? node.addComponent(Animator);
    this.useCartonMaterial(node, part.modelId);
    const linkPoint = linkPointOf(part);
    const root = node.getChildAt(0);
    if (linkPoint) link2Node(linkPoint, this.baseBody!, node);
    else {
      this.addChild(node);
      if (root && this.skeleton) syncNodeA2NodeB(this.skeleton, root, LINK_POINTS);
    }
    const bSwings = mgrMaterial.useDynamicBone(node, modelId);
    if (!bSwings && this.bOperitizeDynamicBone && root && !hasRenderer(root)) root.active = false;
    if (part.assignAnimation) this.playAnimation(part.assignAnimation);
    // Wings fan and records turn by themselves.
    if (animator.hasState('idle')) animator.play('idle');
    return { node, animator };
  }

  /** The records of all of a part's models count for each of them; of two for one slot, the later one. */
  private useCartonMaterial(node: Node3D, modelIds: readonly string[]): void {
    for (const modelId of modelIds) mgrMaterial.setCartonShader(node, modelId);
  }

  // ---- things that she holds or wears for a while

  get linkedModels(): Node3D[] {
    return [...this.linkedModel2Point.keys()];
  }

  linkModel(model: Node3D | null | undefined, linkPoint: string): void {
    if (!model || model.destroyed || !this.baseBody) return;
    this.linkedModel2Point.delete(model);
    this.linkedModel2Point.set(model, linkPoint);
    link2Node(linkPoint, this.baseBody, model);
  }

  unlinkModel(model: Node3D | null | undefined): void {
    if (model && this.linkedModel2Point.delete(model)) mgrLoader.Pool.recoverModel(model);
  }

  removeAllLinkModel(): void {
    for (const model of this.linkedModels) this.unlinkModel(model);
  }

  linkMode2UpperArm(model: Node3D): void {
    this.linkModel(model, 'Bip001 R UpperArm');
  }
  linkMode2RHand(model: Node3D): void {
    this.linkModel(model, 'Bip001 R Hand');
  }
  linkMode2LHand(model: Node3D): void {
    this.linkModel(model, 'Bip001 L Hand');
  }
  linkMode2RFoot(model: Node3D): void {
    this.linkModel(model, 'Bip001 R Foot');
  }
  linkMode2LFoot(model: Node3D): void {
    this.linkModel(model, 'Bip001 L Foot');
  }
  linkMode2FoodLeft(model: Node3D): void {
    this.linkModel(model, 'FoodLeft');
  }
  linkMode2FoodRight(model: Node3D): void {
    this.linkModel(model, 'FoodRight');
  }
  linMode2LeftToe(model: Node3D): void {
    this.linkModel(model, 'Bip001 L Toe0');
  }
  linMode2RightToe(model: Node3D): void {
    this.linkModel(model, 'Bip001 R Toe0');
  }
  linMode2HeadTop(model: Node3D): void {
    this.linkModel(model, 'Head_top');
  }
  /** Directly under the body's root: the model moves with her, but not with a bone. */
  linkMode2BaseBody(model: Node3D): void {
    if (this.baseBody) this.linkModel(model, this.baseBody.name);
  }

  getRFoot(): Node3D | null {
    return this.baseBody && findNode('Bip001 R Foot', this.baseBody);
  }
  getLFoot(): Node3D | null {
    return this.baseBody && findNode('Bip001 L Foot', this.baseBody);
  }

  // ---- looks

  get renderLayer(): number {
    return this._renderLayer;
  }
  set renderLayer(layer: number) {
    this._renderLayer = layer;
    setSprite3dLayer(this, layer);
  }

  private get wings(): Node3D[] {
    return this.parts[PartType.backDec]?.nodes.map(({ node }) => node) ?? [];
  }

  get wingScale(): number | undefined {
    return this._wingScale;
  }
  set wingScale(scale: number) {
    this._wingScale = scale;
    for (const wing of this.wings) wing.transform.setLocalScale(scale);
  }

  get wingOffset(): number | undefined {
    return this._wingOffset;
  }
  set wingOffset(height: number) {
    this._wingOffset = height;
    for (const wing of this.wings) wing.transform.localPositionY = height;
  }

  hideWings(): void {
    for (const wing of this.wings) wing.active = false;
  }
  showWings(): void {
    for (const wing of this.wings) wing.active = true;
  }

  /** Her shadow is the floor's affair; these are for callers that still ask. */
  hideShadow(): void {}
  showShadow(): void {}
  set randomDiscardFactor(_factor: number) {}

  override destroy(): void {
    if (this.destroyed) return;
    this.undress();
    this.skeleton?.destroy();
    super.destroy(false);
  }
}

const hasRenderer = (node: Node3D) => node.getComponent(MeshRenderer) !== null;
