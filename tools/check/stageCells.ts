/*
 * Provides the text cells for the lists of stages, types, parts and solutions. Each cell builds
 * its caption from its entry, and all but the solution cell pass the picked id to the callback
 * that the entry carries. Scores come ready-made with the entries; nothing is calculated here
 * beyond rounding them for display.
 */
import { mgrCfg } from '../../script/qzframework';
import { TextCell } from '../common/textCell';
import type { ScoredPart, Solution } from './stageScores';

export interface StageEntry {
  stageId: number;
  fClickStage: (stageId: number) => void;
}
export interface TypeEntry {
  typeId: number;
  weight: number;
  fClickType: (typeId: number) => void;
}
export interface PartEntry extends ScoredPart {
  fClickPart: (partId: number) => void;
}
export interface CurrentPartEntry extends ScoredPart {
  fClickCurrentPart: (partId: number) => void;
}

const FONT_SIZE = 20;

/**
 * Gives the four clickable cells below the same constructor arguments, so a change here reaches
 * them all.
 */
abstract class NarrowCell<Data> extends TextCell<Data> {
  constructor() {
    super(100, FONT_SIZE);
  }
}

/**
 * Rounds down for the caption alone: a part 101 with a score of 59.9 shows as "101:59", while the
 * entry keeps the exact value.
 */
const scoreText = ({ partId, score }: ScoredPart) => `${partId}:${Math.floor(score)}`;

export class vStageCheckStage extends NarrowCell<StageEntry> {
  protected override textOf({ stageId }: StageEntry): string {
    return `第${stageId}关`;
  }
  protected override onPick({ stageId, fClickStage }: StageEntry): void {
    fClickStage(stageId);
  }
}

export class vStageCheckType extends NarrowCell<TypeEntry> {
  protected override textOf({ typeId, weight }: TypeEntry): string {
    return `${mgrCfg.get_from_part_type_db(typeId, 'name')} ${weight}`;
  }
  protected override onPick({ typeId, fClickType }: TypeEntry): void {
    fClickType(typeId);
  }
}

export class vStageCheckPart extends NarrowCell<PartEntry> {
  protected override textOf(part: PartEntry): string {
    return scoreText(part);
  }
  protected override onPick({ partId, fClickPart }: PartEntry): void {
    fClickPart(partId);
  }
}

export class vStageCheckCurrentPart extends NarrowCell<CurrentPartEntry> {
  protected override textOf(part: CurrentPartEntry): string {
    return scoreText(part);
  }
  protected override onPick({ partId, fClickCurrentPart }: CurrentPartEntry): void {
    fClickCurrentPart(partId);
  }
}

export class vStageSolution extends TextCell<Solution> {
  constructor() {
    super(510, FONT_SIZE);
    this.label.align = 'right';
    // A solution is only there to be read: it has no callback, and onPick does nothing.
    this.label.touchEnabled = false;
  }
  protected override textOf({ text }: Solution): string {
    return text;
  }
  protected override onPick(): void {}
}
