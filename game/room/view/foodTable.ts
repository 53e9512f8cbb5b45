import type { Node3D } from '../../../engine/3d';
import { Ease } from '../../../engine/core';
import {
  ConvertToScreenPos,
  CustomTween,
  findNode,
  LookAtCamera,
  mgrCfg,
  mgrLoader,
  rowsOf,
} from '../../../script/qzframework';
import { type Point, withModel } from '../../../script/qzframework/view';
import { mgrMaterial } from '../../avatar/material/mgrMaterial';
import { mgrPlayer } from '../../economy/mgrPlayer';
import { ADD_BUTTON } from './roomStage';
import type { vMergeScene } from './vMergeScene';

const TURNTABLE = 'zhuomian';
const PLATES = 9;
const PLATE_DEGREES = 360 / PLATES;
const TURN_MS = 3000;
const POP_MS = 300;
const SMALL = 0.01;
const FOOD_LIFT = 0.01;
const BUTTON_LIFT = 0.05;
/** About the middle of whatever stands on a plate. */
const MIDDLE = 0.045;

/** What stands on a plate. */
interface PlateEntry {
  /** 0: the button that leads to the shop. */
  foodId: number;
  /** Missing while it loads. */
  model?: Node3D;
}

/** The dining table: each food that the player owns stands on a plate of the turntable. */
export class FoodTable {
  /** The plates, in the order in which they are filled. */
  readonly allLinkPoints = Array.from({ length: PLATES }, (_, i) => `shiwu_panzi0${i + 1}`);
  readonly linkPoint2Food = new Map<string, PlateEntry>();

  /** She is eating it: it has left its plate, and leaves the stock with the last bite. */
  foodInHand = 0;

  /** How far the table is turned, once it has been; a node knows its angle only within a circle. */
  private angle: number | null = null;

  constructor(private readonly room: vMergeScene) {}

  private get table(): Node3D {
    return findNode(TURNTABLE, this.room.stage.roomModel)!;
  }

  /** Fills plates that hold no food, or one that is gone, and offers more on the first one that stays free. */
  tryRefreshFood(): void {
    const isOwned = (foodId: number) => mgrPlayer.getItemAmount(foodId) > 0;
    const foodId2used = new Set([...this.linkPoint2Food.values()].map(({ foodId }) => foodId));
    const foodIds = rowsOf('food_db')
      .map(({ id }) => id)
      .filter((id) => isOwned(id) && !foodId2used.has(id) && id !== this.foodInHand);
    let bOffered = false;
    for (const plate of this.allLinkPoints) {
      if (isOwned(this.linkPoint2Food.get(plate)?.foodId ?? 0)) continue;
      this.clearPlate(plate);
      const foodId = foodIds.shift();
      if (foodId) this.serve(plate, foodId);
      else if (!bOffered) {
        bOffered = true;
        this.offerMore(plate);
      }
    }
  }

  private serve(plate: string, foodId: number): void {
    const modelId = mgrCfg.get_from_food_db(foodId)!.tableModelId;
    this.put(plate, { foodId }, modelId, FOOD_LIFT, (model) => mgrMaterial.setCartonShader(model, modelId));
  }

  private offerMore(plate: string): void {
    this.put(plate, { foodId: 0 }, ADD_BUTTON, BUTTON_LIFT, (model) => {
      const face = model.getScript(LookAtCamera) ?? model.addScript(LookAtCamera);
      face.__target = this.room.cameraBack;
    });
  }

  private put(
    plate: string,
    entry: PlateEntry,
    modelId: string,
    lift: number,
    dress: (model: Node3D) => void,
  ): void {
    this.linkPoint2Food.set(plate, entry);
    withModel(modelId, this.room, 0, (model) => {
      // Something else may stand there by now.
      if (this.linkPoint2Food.get(plate) !== entry) {
        mgrLoader.Pool.recoverModel(model);
        return;
      }
      entry.model = model;
      dress(model);
      this.room.link2Node(this.room.stage.roomModel, model, plate);
      const { transform } = model;
      transform.setLocalPosition(0, lift, 0);
      transform.setLocalScale(SMALL);
      const full = { localScaleX: 1, localScaleY: 1, localScaleZ: 1 };
      CustomTween.to(transform, full, POP_MS, Ease.backOut).start();
    });
  }

  /** The plate that a finger means. The boxes that feel taps are larger than the foods, and overlap on the screen. */
  plateNearest({ x, y }: Point): string {
    const distanceOf = (plate: string) => {
      const middle = findNode(plate, this.table)!.transform.position;
      middle.y += MIDDLE;
      const seen = ConvertToScreenPos(this.room.cameraBack, middle);
      return Math.hypot(seen.x - x, seen.y - y);
    };
    return [...this.linkPoint2Food.keys()].sort((a, b) => distanceOf(a) - distanceOf(b))[0];
  }

  clearPlate(plate: string): void {
    this.room.unlink(this.linkPoint2Food.get(plate)?.model);
    this.linkPoint2Food.delete(plate);
  }

  /**
   * Brings a plate before her. It takes as long as the short way would, but the angle runs to its number, so that
   * from the last plate to the first the table whirls round.
   */
  turnTo(plate: string, done: () => void): void {
    const { transform } = this.table;
    const from = this.angle ?? transform.localRotationEulerY;
    const target = this.allLinkPoints.indexOf(plate) * PLATE_DEGREES;
    const way = Math.min(Math.abs(target - from), Math.abs(from + 360 - target));
    const turn = (angle: number) => {
      this.angle = angle;
      transform.setLocalRotationEuler(0, angle, 0);
    };
    CustomTween.actionFloat(transform, from, target, (way / 360) * TURN_MS, turn)
      .callback(done)
      .start();
  }
}
