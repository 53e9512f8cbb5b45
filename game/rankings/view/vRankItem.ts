/*
 * Draws one row of a ranking list: place number, name, score and the icon of its board. Data comes
 * in through show, while the click handler, set once in onOpened, reads this.data at the moment of
 * the click, so a row that was given other data reports the player it holds by then.
 */
import type { Image, Label } from '../../../engine/2d';
import { loadImg, mgrLoader, type ScaleButton } from '../../../script/qzframework';
import { CellView } from '../../../script/qzframework/view';
import { mgrPlayer } from '../../economy/mgrPlayer';
import { type RankedPlayer, rankTabOf } from './rankTabs';

export interface RankItemData {
  data: RankedPlayer;
  offlineRankId: number;
  fOnClick(player: RankedPlayer): void;
}

/** Rows in turn cream and blush: the eye keeps to its line. */
const ROW_TINTS = ['#FFFFFF', '#FFE6EE'];

/** A place of a board, from the fourth on. */
export class vRankItem extends CellView<RankItemData> {
  override sourceName = 'node/vRankItem';
  override exportNodeNames = [
    'CC_buttonBg',
    'CC_labelRankNormalRank',
    'CC_labelName',
    'CC_labelScore',
    'CC_spriteRankIcon',
  ];
  buttonBg!: ScaleButton;
  labelRankNormalRank!: Label;
  labelName!: Label;
  labelScore!: Label;
  spriteRankIcon!: Image;

  constructor() {
    super(521, 82);
  }

  override onOpened(): void {
    this.buttonBg.fOnClick = () => this.data?.fOnClick(this.data.data);
    mgrLoader.loadFont('rank', this.labelRankNormalRank);
    super.onOpened();
  }

  protected show({ data, offlineRankId }: RankItemData): void {
    // Even places are white and odd ones pink: place 4 gives 4 % 2 = 0, place 5 gives 1.
    (this.buttonBg.__node as Image).tint = ROW_TINTS[data.rank % 2];
    // The player's own row takes its name from mgrPlayer, whatever name the board entry holds.
    this.labelName.text = data.uid === mgrPlayer.getUid() ? mgrPlayer.getName() : data.name;
    this.labelRankNormalRank.text = String(data.rank);
    this.labelScore.text = `: ${data.score}`;
    loadImg(this.spriteRankIcon, rankTabOf(offlineRankId).icon);
  }
}
