/*
 * Walks from a stage to its part types, from a type to its ranked parts, and from a part to an
 * outfit whose score is shown at once. Each click refills the next list, and `selectStageId` ties
 * them together, since ranking and scoring both read it. The outfit is held twice, in `curPartIds`
 * and `curHashPartIds`, which have to change together. Typed weights are written into the stage's
 * row, and the stage is then selected again to show their effect.
 */
import type { Input, Label, Node2D } from '../../engine/2d';
import { mgrStage } from '../../game/wardrobe/mgrStage';
import { mgrCfg, registerAsHSlider, rowsOf, type ScaleButton } from '../../script/qzframework';
import { type ReuseList, SceneBase } from '../../script/qzframework/view';
import { listIn } from '../common/listIn';
import {
  type CurrentPartEntry,
  type PartEntry,
  type StageEntry,
  type TypeEntry,
  vStageCheckCurrentPart,
  vStageCheckPart,
  vStageCheckStage,
  vStageCheckType,
  vStageSolution,
} from './stageCells';
import { rankedParts, readWeights, type Solution, scored, solutions, weightText } from './stageScores';

const ROWS = 20;
const TAGS = 11;
const TYPES = 8;
/**
 * A share, not a score: 2 stands for 200% of the pass score.
 */
const MAX_SHARE = 2;

/**
 * Shows whether a stage's pass score fits the clothes that there are: the best outfits beside it, and one put
 * together by hand. Its weights can be changed for the rest of the run.
 */
export class vEditorStagePassCheck extends SceneBase {
  override sourceName = 'scene/vEditorStagePassCheck';
  override exportNodeNames = [
    'CC_boxStageList',
    'CC_boxTypeList',
    'CC_boxPartList',
    'CC_boxCurrentPartList',
    'CC_boxSolutionList',
    'CC_imageSliderTargeScore',
    'CC_labelStagePassScore',
    'CC_labelTargetScore',
    'CC_labelCurScore',
    'CC_inputTagWeight',
    'CC_inputTypeWeight',
    'CC_buttonUseParam',
  ];
  boxStageList!: Node2D;
  boxTypeList!: Node2D;
  boxPartList!: Node2D;
  boxCurrentPartList!: Node2D;
  boxSolutionList!: Node2D;
  imageSliderTargeScore!: Node2D;
  labelStagePassScore!: Label;
  labelTargetScore!: Label;
  labelCurScore!: Label;
  inputTagWeight!: Input;
  inputTypeWeight!: Input;
  buttonUseParam!: ScaleButton;

  selectStageId = 0;
  /** Share of the pass score that an outfit should reach. */
  targePersenValue = 1;
  /** The outfit put together by hand, in the order in which its parts came. */
  curPartIds: number[] = [];
  /** The same by part type. */
  curHashPartIds: Record<number, number> = {};
  private stageList!: ReuseList<StageEntry>;
  private typeList!: ReuseList<TypeEntry>;
  private partList!: ReuseList<PartEntry>;
  private currentPartList!: ReuseList<CurrentPartEntry>;
  private solutionList!: ReuseList<Solution>;

  override onOpened(): void {
    // The lists have to exist before `fillData` hands rows to the first of them.
    this.buidUi();
    this.fillData();
  }

  private buidUi(): void {
    this.buttonUseParam.fOnClick = () => this.onTouchButtonParam();
    this.stageList = listIn(this.boxStageList, vStageCheckStage, ROWS);
    this.typeList = listIn(this.boxTypeList, vStageCheckType, ROWS);
    this.partList = listIn(this.boxPartList, vStageCheckPart, ROWS);
    this.currentPartList = listIn(this.boxCurrentPartList, vStageCheckCurrentPart, ROWS);
    this.solutionList = listIn(this.boxSolutionList, vStageSolution, ROWS);
  }

  private fillData(): void {
    const fClickStage = (stageId: number) => this.selectStage(stageId);
    this.stageList.setDatas(rowsOf('stage_db').map(({ id }) => ({ stageId: id, fClickStage })));
  }

  selectStage(stageId: number): void {
    const stage = mgrCfg.get_from_stage_db(stageId)!;
    const { passScore, tagWeights, typeWeights } = stage;
    this.selectStageId = stageId;
    this.labelStagePassScore.text = `通关分数: ${passScore}`;
    // `Number` is needed because the value may come as text. For a pass score of 5000, a share of
    // 1.25 is written as "125% = 6250", both figures rounded down. Only the share is stored here;
    // the solutions are worked out when a stage is selected.
    const setTarget = (value: number | string) => {
      const share = Number(value);
      this.labelTargetScore.text = `${Math.floor(share * 100)}% = ${Math.floor(passScore * share)}`;
      this.targePersenValue = share;
    };
    registerAsHSlider(this.imageSliderTargeScore, this.targePersenValue, '', setTarget, MAX_SHARE);
    this.inputTagWeight.text = weightText(tagWeights);
    this.inputTypeWeight.text = weightText(typeWeights);

    const fClickType = (typeId: number) => this.selectType(typeId);
    // Type ids count from 1 and the weights from 0, so type 3 takes `typeWeights[2]`. A type past
    // the end of the weights is shown with 0.
    this.typeList.setDatas(
      rowsOf('part_type_db').map(({ id }) => ({ typeId: id, weight: typeWeights[id - 1] ?? 0, fClickType })),
    );
    this.solutionList.setDatas(solutions(stage, this.targePersenValue));
    this.solutionList.setScroll(0);
  }

  /**
   * Ranks for the selected stage, so one has to be picked first; `selectStageId` is 0 until then.
   * Each part is spread into a new entry, which leaves the ranked objects without the callback.
   */
  selectType(typeId: number): void {
    const fClickPart = (partId: number) => this.selectPartId(partId);
    const parts = rankedParts(this.selectStageId, typeId);
    this.partList.setDatas(parts.map((part) => ({ ...part, fClickPart })));
    this.partList.setScroll(0);
  }

  /** Puts a part on, in place of the one of its type. */
  selectPartId(partId: number): void {
    // Has to come before the push. With 11 and 12 worn, picking 13 of the same type as 11 takes
    // `curPartIds` from [11, 12] to [12] and then to [12, 13]. Otherwise 11 would still count in
    // the score, though the map had forgotten it.
    this.takeOut(partId);
    this.curPartIds.push(partId);
    this.curHashPartIds[mgrCfg.get_from_part_db(partId, 'type')!] = partId;
    this.showOutfit('当前分数:');
  }

  selectCurrentPart(partId: number): void {
    this.takeOut(partId);
    this.showOutfit('当前分数: ');
  }

  /** Takes out the part that has the type of the given one. */
  private takeOut(partId: number): void {
    const type = mgrCfg.get_from_part_db(partId, 'type')!;
    // When nothing of this type is worn, `worn` is undefined: the filter then keeps every id and
    // the delete changes nothing.
    const worn = this.curHashPartIds[type];
    this.curPartIds = this.curPartIds.filter((id) => id !== worn);
    delete this.curHashPartIds[type];
  }

  /**
   * Scores the outfit as a whole for the label, and each part on its own for the list. Both
   * changes to the outfit end here, so that label and list keep in step with `curPartIds`.
   */
  private showOutfit(prefix: string): void {
    this.labelCurScore.text = prefix + mgrStage.calcScore(this.selectStageId, this.curPartIds);
    const fClickCurrentPart = (partId: number) => this.selectCurrentPart(partId);
    this.currentPartList.setDatas(
      this.curPartIds.map((partId) => ({ ...scored(this.selectStageId, partId), fClickCurrentPart })),
    );
  }

  /** Until the game starts anew, the stage counts by the weights that were typed. */
  onTouchButtonParam(): void {
    const stage = mgrCfg.get_from_stage_db(this.selectStageId);
    if (!stage) return;
    stage.tagWeights = readWeights(this.inputTagWeight.text, TAGS);
    stage.typeWeights = readWeights(this.inputTypeWeight.text, TYPES);
    // Reads the changed row back, so that the two fields, the weights in the type list and the
    // solutions all follow what was typed.
    this.selectStage(this.selectStageId);
  }
}
