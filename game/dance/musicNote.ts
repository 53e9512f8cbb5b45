import { MeshRenderer, type Node3D } from '../../engine/3d';
import { delta, mgrLoader, Sprite3DEvent } from '../../script/qzframework';
import { MusicMaterial } from '../avatar/material/musicMaterial';
import type { SceneMaterial } from '../avatar/material/sceneMaterial';
import { MUSIC_EVALUATE, type MUSIC_NOTE_TYPE, type MUSIC_OPERATION } from './danceEnums';
import type { MusicManager } from './musicManager';

/** What fingers do on each road; a road that nobody has touched yet has no list. */
export type Operations = Partial<Record<number, MUSIC_OPERATION[]>>;

export type ScorePair = [perfect: number, good: number];

const RENDERMODE_TRANSPARENT = 4;

/**
 * A note that falls down a road to its mark and judges what the fingers do there. Lengths are those of the layer in
 * front of the scene, of which the screen is ten high. The driver makes it, runs it and destroys it.
 */
export abstract class MusicNote extends Sprite3DEvent {
  protected abstract readonly type: MUSIC_NOTE_TYPE;
  musicRoad = 0;
  /** How near the mark a hit is perfect, and how near it counts at all; that far below the mark a note is missed. */
  readonly checkPerfectRange = 0.25;
  readonly checkGoodRange = 0.4;
  perfectWillGetScore = 100;
  goodWillGetScore = 50;
  /** How often the note pays. */
  scoreStageCount = 1;
  /** It has paid or was missed. */
  bCanDestory = false;
  /** The models that it is made of. */
  childs: Node3D[] = [];

  constructor(readonly manager: MusicManager) {
    super();
    this.registerListeners({ MSG_MUSIC_NOTE_FORCE_REFRESH: this.onMsgMusicNoteForceRefresh });
  }

  // ---- hooks of the driver

  /** Puts the note on its way; returns for how many seconds its road takes no other. */
  create(_road: number, _otherRoad?: number): number {
    return 0;
  }

  /** A frame of falling. */
  update(): void {}

  checkOperation(_operations: Operations): void {}

  /** Whether a hit would be perfect now: the tutorial stops here. */
  preCheckOperation(): boolean {
    return this.evaluateHere() === MUSIC_EVALUATE.perfect;
  }

  // ---- what the kinds share

  get speed(): number {
    return this.manager.getSpeed();
  }
  get bornPoint(): Node3D {
    return this.manager.getBornPoint(this.musicRoad);
  }
  get checkPoint(): Node3D {
    return this.manager.getCheckPoint(this.musicRoad);
  }

  protected start(road: number, [perfect, good]: ScorePair): void {
    this.musicRoad = road;
    this.perfectWillGetScore = perfect;
    this.goodWillGetScore = good;
    this.transform.position = this.bornPoint.transform.position;
  }

  protected fall(): void {
    this.transform.localPositionY += this.speed * delta();
  }

  /** How far the note is above its mark. */
  protected get height(): number {
    return this.transform.position.y - this.checkPoint.transform.position.y;
  }

  protected evaluateHere(): MUSIC_EVALUATE {
    const distance = this.transform.position.distanceToSquared(this.checkPoint.transform.position);
    if (distance <= this.checkPerfectRange ** 2) return MUSIC_EVALUATE.perfect;
    return distance <= this.checkGoodRange ** 2 ? MUSIC_EVALUATE.good : MUSIC_EVALUATE.none;
  }

  /** Pays once, and cheers on each of the roads. */
  protected pay(evaluate: MUSIC_EVALUATE, ...roads: number[]): void {
    const bGood = evaluate === MUSIC_EVALUATE.good;
    this.manager.addScore(bGood ? this.goodWillGetScore : this.perfectWillGetScore);
    for (const road of roads) {
      if (bGood) this.manager.playGood(road);
      else this.manager.playPerfect(road);
    }
  }

  protected miss(...roads: number[]): void {
    this.bCanDestory = true;
    for (const road of roads) this.manager.playMiss(road);
  }

  // ---- looks

  /** Adds the model of that number, in the looks of the present combo. */
  protected addLook(index: number): Node3D {
    const model = mgrLoader.Pool.getModel(this.manager.getModelIdByTypeAndIndex(this.type, index));
    model.active = true;
    this.setMaterial(model, this.materialOf(index));
    this.childs.push(model);
    return this.addChild(model);
  }

  /** What the material of a model has beside the usual. */
  protected materialOf(_index: number): Partial<MusicMaterial> {
    return {};
  }

  /** Numbers of the models, in the order in which they were added. */
  protected get looks(): number[] {
    return this.childs.map((_, i) => i + 1);
  }

  /** Changes all models for those of the present combo; each stays where it is, and as long. */
  recreate(): void {
    const { looks, childs } = this;
    this.childs = [];
    for (const [i, old] of childs.entries()) {
      const { localPosition, localScale } = old.transform;
      mgrLoader.Pool.recoverModel(old);
      const { transform } = this.addLook(looks[i]);
      transform.localPosition = localPosition;
      transform.localScale = localScale;
    }
  }

  onMsgMusicNoteForceRefresh(): void {
    this.recreate();
  }

  /** Draws a model as a note. One that comes from the pool may be drawn so already. */
  setMaterial(model: Node3D, params: Partial<MusicMaterial> = {}, mode = RENDERMODE_TRANSPARENT): void {
    for (const child of model.children) {
      const renderer = child.getComponent(MeshRenderer);
      if (!renderer) continue;
      const old = renderer.sharedMaterial as SceneMaterial;
      if (old instanceof MusicMaterial) return;
      const material = new MusicMaterial();
      material.albedoTexture = old.albedoTexture;
      material.tilingOffset = old.tilingOffset;
      material.renderMode = mode;
      Object.assign(material, params);
      renderer.sharedMaterial = material;
    }
  }

  override destroy(): void {
    if (this.childs.length === 0) return;
    for (const model of this.childs.splice(0)) mgrLoader.Pool.recoverModel(model);
    super.destroy();
  }
}
