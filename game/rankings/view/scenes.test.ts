/*
 * Drives the ranking scene, the detail dialog, the contest scene and the comment stream through a
 * game that is set up afresh before each test. The tests press buttons, let time pass with
 * game.wait, and then check labels, item amounts and the recorded calls to tips and scene changes.
 * Private members are reached by bracket access, so renaming one breaks tests here. The waits are
 * fitted to the lengths of timers and animations in the scenes and have to follow when those
 * change.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { Box, type Image, type Label, stage } from '../../../engine/2d';
import { Const, mgrRecord, toolsState } from '../../../script/qzframework';
import { mgrDirector } from '../../../script/qzframework/view';
import { mgrPlayer } from '../../economy/mgrPlayer';
import { press } from '../../testing/freshStage';
import { freshWardrobe } from '../../testing/freshWardrobe';
import { BarrageManager } from '../../widgets/barrageManager';
import { mgrOfflineArena } from '../mgrOfflineArena';
import { mgrOfflineDanceRank } from '../mgrOfflineDanceRank';
import { mgrOfflineLevelRank } from '../mgrOfflineLevelRank';
import { mgrOfflineNearbyRank } from '../mgrOfflineNearbyRank';
import { mgrOfflinePartRank } from '../mgrOfflinePartRank';
import { mgrOfflinePvp } from '../mgrOfflinePvp';
import { ERankSceneTag } from '../rankSceneTag';
import type { vIntitleDialog } from './vIntitleDialog';
import { vPlayerDetailDialog } from './vPlayerDetailDialog';
import { vPvpScene } from './vPvpScene';
import { vRankScene } from './vRankScene';

const {
  ITEM_ID_PVP_LIKE_COUNT: LIKES,
  ITEM_ID_PVP_REWARD_CURR_NUM: VOTES,
  ITEM_ID_DIAMONDS: DIAMONDS,
} = Const;
/** Seconds until the first contestant waits for her vote, and from a vote until the next one does. */
const WALK_ON = 2;
const CHANGE = 12;

let game: ReturnType<typeof freshWardrobe>;

// Chance is truly random here, so the tests compare with values read while they run instead of
// fixed names or scores.
beforeEach(() => {
  const boards = [mgrOfflinePartRank, mgrOfflineLevelRank, mgrOfflineNearbyRank, mgrOfflineDanceRank];
  game = freshWardrobe([mgrOfflineArena, ...boards]);
  toolsState.chance = Math.random;
  mgrPlayer.playerName = '小雨';
});

const listOf = (scene: vRankScene) => scene['tabs'].find(({ tag }) => tag === scene['curTag'])!.list.datas;
const textOf = (scene: vRankScene, label: string) => scene.member<Label>(label).text;

test('the ranking begins with levels: three on the podium, the others below, and her own place', () => {
  const scene = game.open(new vRankScene());
  const players = mgrOfflineLevelRank.getAllDatas();
  expect([1, 2, 3].map((place) => textOf(scene, `labelName${place}`))).toEqual(
    players.slice(0, 3).map(({ name }) => name),
  );
  // The podium takes the first three players, so the list below holds the rest.
  expect(listOf(scene)).toHaveLength(players.length - 3);
  expect(scene.labelName.text).toBe('小雨');
  // She has no place on this board, which the text says, but her score is still shown: it is her
  // own level, 1, and does not come from a board entry.
  expect(scene.labelRank.text).toBe('未上榜');
  expect(scene.labelMyScore.text).toBe('1');
  press(scene.buttonBack);
  expect(game.takeShown('warpSceneWidthEffect')).toEqual([['vHubScene', undefined]]);
});

test('a board that moves is shown anew only while it is looked at; nobody stands where nobody is', () => {
  const scene = game.open(new vRankScene({ tag: ERankSceneTag.pvp }));
  // The board shrinks behind the scene's back. Pressing the tab that is already open must not
  // rebuild the list; the message must.
  mgrOfflinePvp.pvpDatas = mgrOfflinePvp.pvpDatas.slice(0, 1);
  press(scene.buttonTagPvp);
  expect(listOf(scene).length).toBeGreaterThan(0);
  game.send('MSG_PVP_RANK_UPDATE');
  // The one player left stands on the podium, so the list is empty and the second place shows
  // neither name nor score.
  expect(listOf(scene)).toHaveLength(0);
  expect(textOf(scene, 'labelName2')).toBe('');
  expect(textOf(scene, 'labelScore2')).toBe('');
  const openDialog = vi.spyOn(mgrDirector, 'openDialog');
  press(scene.member('buttonRank2'));
  expect(openDialog).not.toHaveBeenCalled();
  press(scene.member('buttonRank1'));
  expect(openDialog).toHaveBeenCalledOnce();
});

test('who has no name yet chooses one, and stands under it at once', () => {
  mgrPlayer.bRenamePlayerName = false;
  const scene = game.open(new vRankScene());
  const dialog = game.shownDialog<vIntitleDialog>();
  // Copied before the press, so the drawn name can be compared once the dialog is done with.
  const { text } = dialog.labelName;
  expect(text).not.toBe('');
  press(dialog.buttonSure);
  expect(mgrPlayer.getName()).toBe(text);
  expect(mgrPlayer.bRenamePlayerName).toBe(true);
  expect(scene.labelName.text).toBe(text);
});

test('a vote counts once, and none is cast without a like', () => {
  const scene = game.open(new vPvpScene());
  // Until the contestant has walked on, the vote panel is still closed.
  game.wait(WALK_ON);
  const { uid } = scene['playerInfo']!;
  const before = mgrOfflinePvp.getPvpDataByUid(uid)!.score;
  const [left, most] = mgrOfflinePvp.getLikeCount();
  press(scene.buttonLikePerfact);
  // The first press disables all three buttons at once, so this one must change nothing: the score
  // rises by 5, not 10, and one like is spent.
  press(scene.buttonLikePerfact);
  expect(mgrOfflinePvp.getPvpDataByUid(uid)!.score).toBe(before + 5);
  expect(scene.labelLeftLikeCount.text).toBe(`${left - 1}/${most}`);
  // Long enough for the reaction, the walk off and the next walk on, after which the buttons are
  // enabled again.
  game.wait(CHANGE);
  mgrPlayer._setItemAmount(LIKES, 0);
  // Clears what has been recorded so far, so that the next check sees just the tip of the coming
  // press.
  game.takeShown();
  const votes = mgrPlayer.getItemAmount(VOTES);
  press(scene.buttonLikeGood);
  expect(game.takeShown('showMsgTip')).toEqual([['正在努力恢复中, 请稍后...']]);
  expect(mgrPlayer.getItemAmount(VOTES)).toBe(votes);
  // Without likes the vote is turned down before the buttons are locked, so she can try again as
  // soon as she has some.
  expect(scene.buttonLikeGood.enabled).toBe(true);
});

test('likes that a video adds to full ones leave their maximum as it is', () => {
  const scene = game.open(new vPvpScene());
  const [, most] = mgrOfflinePvp.getLikeCount();
  // Starting from full, this doubles the stock: with a maximum of 10 the label would read 20/10.
  mgrPlayer.addItemAmount(LIKES, most, 'test');
  expect(scene.labelLeftLikeCount.text).toBe(`${2 * most}/${most}`);
});

test('fifteen votes open the box, which pays once and keeps what was beyond', () => {
  const scene = game.open(new vPvpScene());
  const diamonds = mgrPlayer.getItemAmount(DIAMONDS);
  press(scene.buttonReward);
  expect(game.takeShown('showMsgTip')).toEqual([['投票次数不够哦']]);
  // One more than the box costs, to see that the surplus survives the claim.
  mgrPlayer._setItemAmount(VOTES, 16);
  press(scene.buttonReward);
  // The press came before the box had opened, so nothing is paid yet.
  expect(mgrPlayer.getItemAmount(DIAMONDS)).toBe(diamonds);
  game.wait(1.8);
  // Nothing that changes during the jump makes it jump again.
  mgrPlayer._setItemAmount(LIKES, 1);
  game.wait(2);
  // Double size and the visible light are the signs of an open box.
  expect(scene.spriteRewardBg.scaleX).toBe(2);
  expect(scene.spriteLight.visible).toBe(true);
  press(scene.buttonReward);
  // The second press must not pay again: 15 diamonds are added, not 30, and 16 votes less 15 leave
  // 1.
  press(scene.buttonReward);
  expect(mgrPlayer.getItemAmount(DIAMONDS)).toBe(diamonds + 15);
  expect(mgrPlayer.getItemAmount(VOTES)).toBe(1);
  game.wait(3);
  expect(scene.spriteRewardBg.scaleX).toBe(1);
  expect(scene.labelRewardcount.text).toBe('1/15');
});

test.each([
  ['while the box jumps', 0, false],
  ['with the box open', 2, false],
  ['right after the claim', 2, true],
])('a page that is closed %s leaves her one reward', (_when, seconds, bClaimed) => {
  const diamonds = mgrPlayer.getItemAmount(DIAMONDS);
  const scene = game.open(new vPvpScene());
  mgrPlayer._setItemAmount(VOTES, 15);
  // Gives 1.7 seconds, still within the jump, or 3.7 seconds, when the box is open.
  game.wait(1.7 + seconds);
  if (bClaimed) press(scene.buttonReward);
  // The record is taken out before the new game replaces the old one and is then put into it,
  // which plays the part of loading the page again.
  const record = game.saved();
  game = freshWardrobe();
  mgrRecord.record = record;
  game.send('MSG_RECORD_RESET');
  const again = game.open(new vPvpScene());
  game.wait(1);
  press(again.buttonReward);
  // Counted from before the first visit, so the sum has to be 15 in all three cases, whether the
  // reward came before or after the page was closed.
  expect(mgrPlayer.getItemAmount(DIAMONDS)).toBe(diamonds + 15);
  expect(mgrPlayer.getItemAmount(VOTES)).toBe(0);
});

function openDetail(tag: ERankSceneTag): vPlayerDetailDialog {
  press(game.open(new vRankScene({ tag })).member('buttonRank1'));
  return game.shownDialog<vPlayerDetailDialog>();
}

test.each(['level', 'part', 'pvp', 'dance'] as const)(
  'the winner of the %s board shows her name and what she wears',
  (board) => {
    const detail = openDetail(ERankSceneTag[board]);
    const { name, partIds = [] } = detail.context.player;
    expect(detail instanceof vPlayerDetailDialog).toBe(true);
    expect(detail.labelTitle.text).toBe(name);
    expect(partIds.length).toBeGreaterThan(0);
    // The avatar may wear more than the board lists, so the listed parts need only be among its
    // own.
    expect(detail.avatar.getPartIds()).toEqual(expect.arrayContaining(partIds));
    expect(detail['reuseList'].datas.map(({ partId }) => partId)).toEqual(partIds);
    expect(detail.avatar.transform.localPosition.x).toBe(0);
    // The spelling has to match the loading name in the dialog letter for letter.
    expect(game.takeShown('hideLoadingTip')).toContainEqual(['vPlayerDetailDailog_loadingAvatar']);
    press(detail.buttonBack);
    expect(detail.destroyed).toBe(true);
  },
);

test('each opening of the comment bar lets her send one comment, which flies in her own bubble', () => {
  const detail = openDetail(ERankSceneTag.level);
  const sent = game.hear('MSG_COMMENT_OTHER_PLAYER');
  const choose = () => press(detail.member('buttonComment2'));
  const tapInput = () => {
    detail.spriteBarrageInputArena.event('click', {});
    game.wait(0.4);
  };
  // The bar is still closed here, and the two taps that follow open and close it again, so neither
  // choice sends anything.
  choose();
  tapInput();
  tapInput();
  choose();
  expect(sent).toHaveLength(0);
  expect(detail.boxComment.visible).toBe(false);
  // The third tap opens the bar. The first choice sends and the second must find it used up.
  tapInput();
  const { text } = detail.member<Label>('labelComment2');
  choose();
  choose();
  // Her own bubble is told from the others by its skin.
  const own = detail['barrageManager']!.activeBarrages.filter(({ root }) => root.skin);
  expect(sent).toHaveLength(1);
  expect(own.map(({ label }) => label.text)).toEqual([text]);
  expect(text).not.toBe('');
});

test('comments come twice a second, cross the box and are used again', () => {
  const box = stage.root.addChild(new Box());
  box.size(600, 200);
  const stream = box.addScript(BarrageManager);
  game.wait(0.1);
  expect(stream.activeBarrages).toHaveLength(1);
  stream.sendBarrage(1, 1, 0, true);
  const own = box.children.at(-1) as Image;
  expect(own.skin).toBe('res/ui/rank/self.png');
  // Measured from the middle of the bubble, this puts its left edge exactly on the right edge of
  // the box, so it starts just out of sight.
  expect(own.x - own.width / 2).toBe(600);
  game.wait(20);
  const made = box.children.length;
  expect(own.x).not.toBe(600);
  game.wait(10);
  // Ten more seconds bring about twenty more comments, yet at most one new node, because bubbles
  // that have crossed the box are taken again.
  expect(box.children.length).toBeLessThanOrEqual(made + 1);
  box.destroy();
});

test('no comment lies on another while a line is free', () => {
  const box = stage.root.addChild(new Box());
  box.size(600, 200);
  const stream = box.addScript(BarrageManager);
  for (let i = 0; i < 6; i++) stream.sendBarrage(1, 1, 0);
  expect(box.children.map(({ y }) => y).sort((a, b) => a - b)).toEqual([0, 36, 72, 108, 144, 180]);
  box.destroy();
});
