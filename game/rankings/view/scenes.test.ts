import { beforeEach, expect, test, vi } from 'vitest';
import { Box, type Image, stage } from '../../../engine/2d';
import { Const, toolsState } from '../../../script/qzframework';
import { mgrDirector, type SceneBase } from '../../../script/qzframework/view';
import { mgrPlayer } from '../../economy/mgrPlayer';
import { mgrRole } from '../../economy/mgrRole';
import { mgrAd } from '../../platform/mgrAd';
import { freshStage, press } from '../../testing/freshStage';
import { mgrPart } from '../../wardrobe/mgrPart';
import { mgrStage } from '../../wardrobe/mgrStage';
import { BarrageManager } from '../../widgets/barrageManager';
import { mgrOfflineArena } from '../mgrOfflineArena';
import { mgrOfflineDanceRank } from '../mgrOfflineDanceRank';
import { mgrOfflineLevelRank } from '../mgrOfflineLevelRank';
import { mgrOfflineNearbyRank } from '../mgrOfflineNearbyRank';
import { mgrOfflinePartRank } from '../mgrOfflinePartRank';
import { mgrOfflinePvp } from '../mgrOfflinePvp';
import { ERankSceneTag } from '../rankSceneTag';
import { vIntitleDialog } from './vIntitleDialog';
import { vPvpScene } from './vPvpScene';
import { vRankItem } from './vRankItem';
import { vRankScene } from './vRankScene';

// Who walks there needs a graphics card.
vi.mock('./contestants', () => ({
  Contestants: class {
    enter = (_partIds: number[], arrived: () => void) => arrived();
    react = (_vote: number, ended: () => void) => ended();
    leave = (gone: () => void) => gone();
    faceViewer() {}
  },
}));

const {
  ITEM_ID_PVP_LIKE_COUNT: LIKES,
  ITEM_ID_PVP_REWARD_CURR_NUM: VOTES,
  ITEM_ID_DIAMONDS: DIAMONDS,
} = Const;

let game: ReturnType<typeof freshStage>;

beforeEach(() => {
  const managers = [
    mgrPlayer,
    mgrAd,
    mgrStage,
    mgrOfflineArena,
    mgrOfflinePartRank,
    mgrOfflinePvp,
    mgrOfflineLevelRank,
    mgrPart,
    mgrOfflineNearbyRank,
    mgrRole,
    mgrOfflineDanceRank,
  ];
  game = freshStage(managers, { vIntitleDialog, vPvpScene, vRankItem, vRankScene });
  toolsState.chance = Math.random;
  mgrPlayer.setUid('me');
  mgrPlayer.playerName = '小雨';
  mgrPlayer.bRenamePlayerName = true;
});

function open<Scene extends SceneBase>(scene: Scene): Scene {
  for (const child of [...stage.root.children])
    if (child instanceof vRankScene || child instanceof vPvpScene) child.destroy();
  stage.root.addChild(scene);
  game.wait(2);
  return scene;
}

const listOf = (scene: vRankScene) => scene['tabs'].find(({ tag }) => tag === scene['curTag'])!.list.datas;

test('the ranking begins with levels: three on the podium, the others below, and her own place', () => {
  const scene = open(new vRankScene());
  const players = mgrOfflineLevelRank.getAllDatas();
  expect([1, 2, 3].map((place) => scene[`labelName${place}` as 'labelName1'].text)).toEqual(
    players.slice(0, 3).map(({ name }) => name),
  );
  expect(listOf(scene)).toHaveLength(players.length - 3);
  expect([scene.labelName.text, scene.labelRank.text, scene.labelMyScore.text]).toEqual([
    '小雨',
    '未上榜',
    '1',
  ]);
  press(scene.buttonBack);
  expect(game.takeShown('warpSceneWidthEffect')).toEqual([['vHubScene', undefined]]);
});

test('a board that moves is shown anew only while it is looked at; nobody stands where nobody is', () => {
  const scene = open(new vRankScene({ tag: ERankSceneTag.pvp }));
  mgrOfflinePvp.pvpDatas = mgrOfflinePvp.pvpDatas.slice(0, 1);
  press(scene.buttonTagPvp);
  expect(listOf(scene).length).toBeGreaterThan(0);
  game.send('MSG_PVP_RANK_UPDATE');
  expect([listOf(scene).length, scene.labelName2.text, scene.labelScore2.text]).toEqual([0, '', '']);
  const openDialog = vi.spyOn(mgrDirector, 'openDialog').mockReturnValue(undefined as any);
  press(scene.buttonRank2);
  expect(openDialog).not.toHaveBeenCalled();
  press(scene.buttonRank1);
  expect(openDialog).toHaveBeenCalledOnce();
});

test('who has no name yet chooses one, and stands under it at once', () => {
  mgrPlayer.bRenamePlayerName = false;
  const scene = open(new vRankScene());
  const dialog = game.shownDialog<vIntitleDialog>();
  const { text } = dialog.labelName;
  expect(text).not.toBe('');
  press(dialog.buttonSure);
  expect([mgrPlayer.getName(), mgrPlayer.bRenamePlayerName, scene.labelName.text]).toEqual([
    text,
    true,
    text,
  ]);
});

test('a vote counts once, and none is cast without a like', () => {
  const scene = open(new vPvpScene());
  const { uid } = scene['playerInfo']!;
  const before = mgrOfflinePvp.getPvpDataByUid(uid)!.score;
  const [left] = mgrOfflinePvp.getLikeCount();
  press(scene.buttonLikePerfact);
  press(scene.buttonLikePerfact);
  expect(mgrOfflinePvp.getPvpDataByUid(uid)!.score).toBe(before + 5);
  expect(scene.labelLeftLikeCount.text).toBe(`${left - 1}/${left}`);
  game.wait(4);
  mgrPlayer._setItemAmount(LIKES, 0);
  game.takeShown();
  const votes = mgrPlayer.getItemAmount(VOTES);
  press(scene.buttonLikeGood);
  expect(game.takeShown('showMsgTip')).toEqual([['正在努力恢复中, 请稍后...']]);
  expect([mgrPlayer.getItemAmount(VOTES), scene.buttonLikeGood.enabled]).toEqual([votes, true]);
});

test('fifteen votes open the box, which pays once and keeps what was beyond', () => {
  const scene = open(new vPvpScene());
  const diamonds = mgrPlayer.getItemAmount(DIAMONDS);
  press(scene.buttonReward);
  expect(game.takeShown('showMsgTip')).toEqual([['投票次数不够哦']]);
  mgrPlayer._setItemAmount(VOTES, 16);
  press(scene.buttonReward);
  expect(mgrPlayer.getItemAmount(DIAMONDS)).toBe(diamonds);
  game.wait(1.8);
  // Nothing that changes during the jump makes it jump again.
  mgrPlayer._setItemAmount(LIKES, 1);
  game.wait(2);
  expect([scene.spriteRewardBg.scaleX, scene.spriteLight.visible]).toEqual([2, true]);
  press(scene.buttonReward);
  press(scene.buttonReward);
  expect([mgrPlayer.getItemAmount(DIAMONDS), mgrPlayer.getItemAmount(VOTES)]).toEqual([diamonds + 15, 1]);
  game.wait(3);
  expect([scene.spriteRewardBg.scaleX, scene.labelRewardcount.text]).toEqual([1, '1/15']);
});

test('comments come twice a second, cross the box and are used again', () => {
  const box = stage.root.addChild(new Box());
  box.size(600, 200);
  const stream = box.addScript(BarrageManager);
  game.wait(0.1);
  expect(stream.activeBarrages).toHaveLength(1);
  stream.sendBarrage(1, 1, 0, true);
  const own = box.children.at(-1) as Image;
  expect([own.skin, own.x - own.width / 2]).toEqual(['ui/rank/self.png', 600]);
  game.wait(20);
  const made = box.children.length;
  expect(own.x).not.toBe(600);
  game.wait(10);
  expect(box.children.length).toBeLessThanOrEqual(made + 1);
  box.destroy();
});
