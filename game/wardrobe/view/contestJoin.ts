import type { Label, Node2D } from '../../../engine/2d';
import { CustomTween, MODEL_ID, pickOne, random, Timer } from '../../../script/qzframework';
import { mgrDirector, type ViewBase } from '../../../script/qzframework/view';
import { mgrPlayer } from '../../economy/mgrPlayer';
import { mgrPart } from '../mgrPart';

/** What dressing for the weekly contest needs of it. */
export interface Contest {
  replacePlayerData(partIds: number[], weight: number): void;
  getPlayerData(): { score: number } | null | undefined;
  getRanomVoteCount(): number;
  saveRecord(): void;
}

const PLAYER = '*玩家名*';
/** What viewers say when she joins the contest. */
const COMMENTS = [
  '嗯,好漂亮呀！',
  '应该还能再美一些！',
  '不错！',
  '很棒呀！',
  '还好吧，我就觉得一般般！',
  '我也要打扮得美美的！',
  '只比我的好看那么一点点。',
  '哇！这样搭配出来，真好看。',
  '这样搭配真的很不错！',
  '和我自己的一对比真的差别好大！',
  '外表不代表一切，内在的自我肯定才是最重要的。',
  '我也想打扮成这样！',
  '真的超喜欢这种装扮。',
  '强力支持！',
  '好漂亮！我好喜欢！',
  '怎么看怎么好看。',
  '你的打扮最美丽！',
  '今天又美了！',
  'Posiel不管怎样都很美！',
  '我是来参观学习的！',
  '还是很不错的嘛，就比我的差一点！',
  '明天、后天，我还来看你！',
  '漂亮小裙子谁不喜欢呢？',
  '喜欢能多点Posiel的套装。',
  `${PLAYER}给你点了一个赞`,
];

/** Comments cross below her face, each on a line of its own: shares of the screen's height. */
const LINES = { first: 0.5, step: 0.05 };

const BURSTS = [
  { delay: 0, at: { x: 0, y: 1.7, z: 0 } },
  { delay: 0.2, at: { x: -0.1, y: 1.5, z: 0 } },
  { delay: 0.4, at: { x: 0.1, y: 1.5, z: 0 } },
];

/** Three bursts of paper streamers behind the panel. */
export function throwStreamers(view: ViewBase): void {
  const burst = (at: (typeof BURSTS)[number]['at']) =>
    view.add3DEffectAtBack(MODEL_ID.effect.e_caidai, 2, (model) => {
      model.transform.localPosition = at;
      model.transform.setLocalScale(2);
    });
  for (const { delay, at } of BURSTS) Timer.callLater(delay, () => burst(at), view);
}

/** Enters the outfit in the contest, and counts up the first votes for it. */
export function enterContest(
  contest: Contest,
  partIds: number[],
  boxLike: Node2D,
  labelLikeCount: Label,
): void {
  contest.replacePlayerData(partIds, mgrPart.calcWeight(partIds));
  const entry = contest.getPlayerData();
  if (!entry) return;
  const { score: before } = entry;
  // Hers at once: a count that is cut short must leave no fraction of a vote on the board.
  entry.score += contest.getRanomVoteCount();
  contest.saveRecord();
  const show = (score: number) => {
    labelLikeCount.text = String(Math.floor(score));
  };
  show(before);
  boxLike.visible = true;
  boxLike.scale(0);
  const count = () => CustomTween.actionFloat(labelLikeCount, before, entry.score, 300, show).start();
  CustomTween.to(boxLike, { scaleX: 1.3, scaleY: 1.3 }, 300)
    .callback(count)
    .delayTime(550)
    .to({ scaleX: 1, scaleY: 1 }, 300)
    .delayTime(500)
    .start();
}

/** Sends comments across the screen, from the right to the left. */
export function flyComments(labels: Label[]): void {
  const { width, height } = mgrDirector;
  const shift = random(labels.length);
  for (const [index, label] of labels.entries()) {
    const line = (index + shift) % labels.length;
    label.text = pickOne(COMMENTS).replace(PLAYER, `*${mgrPlayer.calcRandomName()}*`);
    label.visible = true;
    const place = { x: width, y: height * (LINES.first + line * LINES.step) };
    label.parent?.stageToLocal(place);
    label.pos(place.x + label.pivotX, place.y);
    CustomTween.delayTime(label, random(0, 2000))
      .to({ x: label.x - 1000 }, random(5000, 7000))
      .start();
  }
}
