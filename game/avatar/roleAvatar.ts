import { Animator, MeshRenderer, Node3D } from '../../engine/3d';
import {
  findNode,
  link2Node,
  MODEL_ID,
  mgrCfg,
  mgrLoader,
  type Row,
  setSprite3dLayer,
  syncNodeA2NodeB,
  TaskManager,
  Timer,
} from '../../script/qzframework';
import { ClipPlayers, type Performance } from './clipPlayers';
import { GRIP } from './grip';
import { mgrMaterial } from './material/mgrMaterial';
import { PartQueue } from './partQueue';
import { type ByType, defaultPartIds, linkPointOf, partOf } from './partTables';
import { PartType } from './partType';
import { syncAnimationCom } from './syncAnimationCom';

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

/** Names of nodes that only mark a place to hang something on. */
const LINK_POINTS = /Guadian/;

/**
 * The heroine's figure, put together from a body and one part a type. Callers ask for parts at any time and never
 * wait. Add the figure to a scene in the same run of code that makes it. All models come from the pool and go back
 * there.
 */
export class RoleAvatar extends Node3D {
  parts: ByType<WornPart | null> = {};
  bLoadingNakedness = false;
  baseBody: Node3D | null = null;
  baseBodyAnimator: Animator | null = null;
  /** The point on which each linked model hangs, in the order in which they came. */
  readonly linkedModel2Point = new Map<Node3D, string>();
  /** Switches off the skeletons of models that nothing swings in. Set it before parts are attached. */
  bOperitizeDynamicBone = true;
  /** The body's skeleton as it came, to complete those of the parts: by then hats and snacks hang on the live one. */
  private skeleton: Node3D | null = null;
  private fingers: Node3D | null = null;
  private _renderLayer = 0;
  private _wingScale?: number;
  private _wingOffset?: number;
  private readonly queue = new PartQueue(this);
  private readonly players = new ClipPlayers(this);

  constructor() {
    super();
    this.loadDefault(() => this.queue.startPolling());
    this.addScript(syncAnimationCom);
  }

  // ---- what she wears

  /** Of several parts of a type the last one counts. */
  fillByPartIds(partIds: readonly number[]): void {
    this.queue.fillByPartIds(partIds);
  }

  /** Calls once when everything is on that she can't be shown without. */
  registerLoadEndCallback(callback: () => void): this {
    this.queue.loadEndCallBacks.push(callback);
    return this;
  }

  /** Calls once when every part is on. */
  registerAllLoadEndCallback(callback: () => void): this {
    this.queue.allLoadEndCallBacks.push(callback);
    return this;
  }

  get bLoading(): boolean {
    return this.bLoadingNakedness || this.queue.isBusy;
  }

  get bLoadingPart(): boolean {
    return this.queue.bLoadingPart;
  }

  /** The outfit as it will be; parts for types that are bare so far come in only once they are on. */
  getPartIds(bAll = false): number[] {
    const partIds = this.wornParts().map(([type, { partId }]) => this.queue.unloadedPartIds[type] ?? partId);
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
    this.queue.loadPart();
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

  private wornParts(): [type: number, worn: WornPart][] {
    return Object.entries(this.parts).flatMap(([type, worn]) => (worn ? [[Number(type), worn]] : []));
  }

  private emptySlot(type: number): void {
    for (const { node } of this.parts[type]?.nodes ?? []) mgrLoader.Pool.recoverModel(node);
    this.parts[type] = null;
    if (type === PartType.handDec) this.fingers?.transform.setLocalRotation(0, 0, 0, 1);
    this.fitHairToHat();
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

  private loadDefault(finish?: () => void): void {
    this.bLoadingNakedness = true;
    // By then the caller has said what she wears.
    Timer.callLater(0, () => this.queue.fetchAhead(), this);
    const tasks = new TaskManager();
    tasks.push([(done) => mgrLoader.loadModeWithModeId(MODEL_ID.role_body, done, this)]);
    tasks.start(() => {
      this.addBody(mgrLoader.Pool.getModel(MODEL_ID.role_body));
      const isFree = (partId: number) => this.queue.unloadedPartIds[partOf(partId).type] === undefined;
      this.fillByPartIds(defaultPartIds().filter(isFree));
      this.bLoadingNakedness = false;
      finish?.();
    });
  }

  private addBody(body: Node3D): void {
    body.active = true;
    this.baseBody = this.addChild(body);
    this.baseBodyAnimator = body.getComponent(Animator) ?? body.addComponent(Animator);
    // Her predecessor may have been paused.
    this.baseBodyAnimator.speed = 1;
    this.fingers = findNode('Bip001 R Finger0', body);
    this.skeleton ??= body.getChildAt(0)?.clone() ?? null;
    // Tights and sleeves lie so close on her skin that it would show as light dots along their edges.
    for (const skin of mgrMaterial.setCartonShader(body, MODEL_ID.role_body)) if (skin) skin.setBack = 0.5;
  }

  /** Puts on a part whose models are loaded, in place of the one worn in its type. */
  replaceLoadedPart(partId: number): void {
    const part = partOf(partId);
    this.emptySlot(part.type);
    console.log(`添加部件: ${part.name}`);
    const worn: WornPart = { partId, nodes: [] };
    this.parts[part.type] = worn;
    for (const modelId of part.modelId) worn.nodes.push(this.attachModel(part, modelId));
    this.fitHairToHat();
  }

  /** What stands out above her head is hidden in a closed hat, unless the hat has an opening for this very hair. */
  private fitHairToHat(): void {
    const hair = this.getNodeByType(PartType.hair);
    const above = hair?.getChildByName('above');
    if (!above) return;
    const hat = this.getNodeByType(PartType.headDec);
    above.active = !hat?.findNode('Closed') || hat.findNode(`Opening_${hair!.__modelId}`) !== null;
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

  /** Around a thing in her hand her fingers close, whatever her clip does with them. */
  closeHand(): void {
    if (this.parts[PartType.handDec]) this.fingers?.transform.setLocalRotation(...GRIP);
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

  // ---- how she moves

  playAnimation(...request: Parameters<ClipPlayers['playAnimation']>): void {
    this.players.playAnimation(...request);
  }
  perform(animationId: string, performance: Performance): void {
    this.players.perform(animationId, performance);
  }
  playFaceAnimation(...request: Parameters<ClipPlayers['playFaceAnimation']>): void {
    this.players.playFaceAnimation(...request);
  }
  playWingAnimation(...request: Parameters<ClipPlayers['playWingAnimation']>): void {
    this.players.playWingAnimation(...request);
  }
  isCurAnimationId(animationId: string): boolean {
    return this.players.isCurAnimationId(animationId);
  }
  isPlayFinished(): boolean {
    return this.players.isPlayFinished();
  }

  /** Speed of the body's clips; face and wings keep their own. */
  get timeScale(): number {
    return this.baseBodyAnimator?.speed ?? 1;
  }
  set timeScale(speed: number) {
    if (this.baseBodyAnimator) this.baseBodyAnimator.speed = speed;
  }
  pause(): void {
    this.timeScale = 0;
  }
  resume(): void {
    this.timeScale = 1;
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
