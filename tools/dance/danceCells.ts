/*
 * Cells for the lists of dances, clips, effects and camera keys. Each entry brings its own
 * callback, so a cell knows nothing of the editor: it shows a text and, when clicked, reports the
 * entry's id or its place.
 */
import { TextCell } from '../common/textCell';

const WIDTH = 124;

export interface DanceEntry {
  id: number;
  name: string;
  fOnClick: (id: number) => void;
}

export class vDanceItem extends TextCell<DanceEntry> {
  constructor() {
    super(WIDTH);
  }
  protected override textOf({ name }: DanceEntry): string {
    return name;
  }
  protected override onPick({ id, fOnClick }: DanceEntry): void {
    fOnClick(id);
  }
}

export interface AnimationEntry {
  animationId: string;
  /** Its place in the list. */
  index: number;
  fOnClick: (animationId: string, index: number) => void;
}

export class vDanceAnimationItem extends TextCell<AnimationEntry> {
  constructor() {
    super(160, 16);
  }
  protected override textOf({ animationId }: AnimationEntry): string {
    // Shows what follows the last hyphen: `girl-dance-01` becomes `01`. Without a hyphen
    // `lastIndexOf` gives -1, so the slice starts at 0 and keeps the whole id.
    return animationId.slice(animationId.lastIndexOf('-') + 1);
  }
  protected override onPick({ animationId, index, fOnClick }: AnimationEntry): void {
    // The place goes along with the id, since the same clip can stand in a list more than once.
    fOnClick(animationId, index);
  }
}

export interface EffectEntry {
  effectId: string;
  index: number;
  fOnClick: (index: number) => void;
}

export class vEffectItem extends TextCell<EffectEntry> {
  constructor() {
    super(WIDTH);
  }
  protected override textOf({ effectId }: EffectEntry): string {
    return effectId;
  }
  protected override onPick({ index, fOnClick }: EffectEntry): void {
    fOnClick(index);
  }
}

/**
 * A camera key has no id to show, so its place serves both as its text and as what a click
 * reports.
 */
export type CameraEntry = Omit<EffectEntry, 'effectId'>;

export class vCameraFollowItem extends TextCell<CameraEntry> {
  constructor() {
    super(WIDTH);
  }
  protected override textOf({ index }: CameraEntry): string {
    return `index${index}`;
  }
  protected override onPick({ index, fOnClick }: CameraEntry): void {
    fOnClick(index);
  }
}
