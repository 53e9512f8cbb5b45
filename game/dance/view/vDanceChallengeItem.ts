import type { Image, Label, Node2D } from '../../../engine/2d';
import { loadImg, mgrCfg, type ScaleButton } from '../../../script/qzframework';
import { CellView, nodeNames } from '../../../script/qzframework/view';
import { mgrRole } from '../../economy/mgrRole';
import { mgrOfflineDanceRank } from '../../rankings/mgrOfflineDanceRank';
import { starsOf } from '../../widgets/danceLevel';

export interface SongData {
  /** Row of `can_select_music_game_db`. */
  index: number;
  fOnClick(index: number): void;
  fOnPlay(index: number): void;
  fIsSelected(index: number): boolean;
  /** A song beyond her level that a video opens for once. */
  bCanAdFree: boolean;
}

/** The rows are pale in these colours by turns. */
const ROW_TINTS = ['#F0E9FF', '#E2F3FF', '#E0F8EE', '#FFF4D6', '#FFE8F0'];
const WIDTH = 564;
const HEIGHT = 140;

/** A song of the list. */
export class vDanceChallengeItem extends CellView<SongData> {
  override sourceName = 'node/vDanceChallengeItem';
  override exportNodeNames = nodeNames(`
    CC_buttonBg CC_spriteSelected CC_spriteIcon CC_spriteStar1 CC_spriteStar2 CC_spriteStar3 CC_spriteStar4
    CC_spriteStar5 CC_spriteScoreTag CC_buttonPlay CC_spritePlaying1 CC_spritePlaying2 CC_spritePlaying3
    CC_labelName CC_labelMaxScore CC_buttonPlaySelected CC_spriteUnlock CC_labelUnlockCondition
    CC_buttonPlayAd
  `);
  buttonBg!: ScaleButton;
  spriteSelected!: Node2D;
  spriteIcon!: Image;
  spriteScoreTag!: Node2D;
  buttonPlay!: ScaleButton;
  spritePlaying1!: Node2D;
  spritePlaying2!: Node2D;
  spritePlaying3!: Node2D;
  labelName!: Label;
  labelMaxScore!: Label;
  buttonPlaySelected!: ScaleButton;
  spriteUnlock!: Node2D;
  labelUnlockCondition!: Label;
  buttonPlayAd!: ScaleButton;

  constructor() {
    super(WIDTH, HEIGHT);
  }

  override onOpened(): void {
    this.buttonBg.bTween = false;
    this.buttonBg.fOnClick = () => this.data?.fOnClick(this.data.index);
    for (const button of [this.buttonPlay, this.buttonPlaySelected, this.buttonPlayAd])
      button.fOnClick = () => this.data?.fOnPlay(this.data.index);
    super.onOpened();
  }

  protected show(data: SongData): void {
    const song = mgrCfg.get_from_can_select_music_game_db(data.index);
    if (!song) return;
    const { index, bCanAdFree } = data;
    loadImg(this.spriteIcon, song.icon);
    const row = this.buttonBg.__node.getChildByName('row') as Image;
    row.tint = ROW_TINTS[index % ROW_TINTS.length];
    this.labelName.text = song.name;
    for (const [star, node] of starsOf(this, 'spriteStar').entries()) node.visible = star < song.level;
    const best = mgrOfflineDanceRank.getChallengeRecord(index);
    this.spriteScoreTag.visible = best > 0;
    this.labelMaxScore.visible = best > 0;
    this.labelMaxScore.text = String(best);

    const bSelected = data.fIsSelected(index);
    for (const node of [this.spriteSelected, this.spritePlaying1, this.spritePlaying2, this.spritePlaying3])
      node.visible = bSelected;
    const bUnlocked = mgrRole.level >= song.reqBaseLevel;
    this.buttonPlaySelected.__node.visible = bUnlocked && bSelected;
    this.buttonPlay.__node.visible = bUnlocked && !bSelected;
    this.buttonPlayAd.__node.visible = !bUnlocked && bCanAdFree;
    this.spriteUnlock.visible = !bUnlocked && !bCanAdFree;
    this.labelUnlockCondition.visible = !bUnlocked && !bCanAdFree;
    this.labelUnlockCondition.text = `${song.reqBaseLevel}级解锁`;
  }
}
