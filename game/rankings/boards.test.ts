import { afterAll, expect, test, vi } from 'vitest';
import { seeded } from '../../dev/chance';
import { Const, mgrCfg, mgrRecord, rowsOf, toolsState } from '../../script/qzframework';
import { PartType } from '../avatar/partType';
import { mgrPlayer } from '../economy/mgrPlayer';
import { mgrRole } from '../economy/mgrRole';
import { freshGame } from '../testing/freshGame';
import { mgrPart } from '../wardrobe/mgrPart';
import { mgrStage } from '../wardrobe/mgrStage';
import { mgrOfflineArena } from './mgrOfflineArena';
import { mgrOfflineDanceRank } from './mgrOfflineDanceRank';
import { mgrOfflineLevelRank } from './mgrOfflineLevelRank';
import { mgrOfflineNearbyRank, type NearbyRankPlayer } from './mgrOfflineNearbyRank';
import { mgrOfflinePartRank } from './mgrOfflinePartRank';
import { mgrOfflinePvp } from './mgrOfflinePvp';

afterAll(() => vi.restoreAllMocks());

const DAY = 24 * 60 * 60;
const UID = 'me';
const MANAGERS = [
  mgrPlayer,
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

/** The game as a start finds it, for a player whom the platform knows. */
function start(record: object = {}, uid: string | undefined = UID, chance = seeded(7)) {
  const game = freshGame([], { player: { uid, playerName: '小雨' }, ...record });
  toolsState.chance = chance;
  for (const manager of MANAGERS) manager.__init();
  for (const manager of MANAGERS) manager.onLoad();
  return game;
}

/** Starts again with what is stored, some seconds later. */
function restart(game: ReturnType<typeof freshGame>, seconds = 0, chance?: () => number) {
  const record = game.saved();
  const after = toolsState._debugTime! + seconds;
  const next = freshGame([], record);
  toolsState._debugTime = after;
  // By the day of the month: it is the same in every time zone.
  toolsState.chance = chance ?? seeded(new Date(after * 1000).getDate());
  for (const manager of MANAGERS) manager.__init();
  for (const manager of MANAGERS) manager.onLoad();
  return next;
}

const scores = (rows: { score: number }[]) => rows.map(({ score }) => score);
const isFalling = (values: number[]) => values.every((value, i) => i === 0 || values[i - 1] >= value);

test('the pool grows once a day, never beyond 100, and its players are dressed', () => {
  let game = start();
  const { dailyInitCountMin, dailyInitCountMax } = mgrCfg.get_from_arena_config_db(1)!;
  const first = structuredClone(mgrOfflineArena.pvpDatas);
  expect(first.length).toBeGreaterThanOrEqual(dailyInitCountMin);
  expect(first.length).toBeLessThanOrEqual(dailyInitCountMax);
  expect(new Set(first.map(({ name }) => name)).size).toBe(first.length);
  expect(first.map(({ uid }) => uid).sort()[0]).toBe('random_000001');
  for (const { partIds } of first) {
    const types = partIds.map((partId) => mgrCfg.get_from_part_db(partId, 'type'));
    expect(new Set(types).size).toBe(types.length);
    expect(types).toEqual(expect.arrayContaining([PartType.hair, PartType.dress, PartType.shoeAndSock]));
  }
  game = restart(game);
  expect(mgrOfflineArena.pvpDatas).toEqual(first);
  for (let day = 0; day < 8; day++) game = restart(game, DAY);
  expect(mgrOfflineArena.pvpDatas).toHaveLength(100);
  expect(isFalling(scores(mgrOfflineArena.pvpDatas))).toBe(true);
});

test('a band that no trial meets leaves the needed parts only', () => {
  start();
  const level = { ...mgrCfg.get_from_arena_level_db(1)!, offlineScoreRangeMin: 0, offlineScoreRangeMax: 0 };
  vi.spyOn(mgrCfg, 'get_from_arena_level_db').mockReturnValue(level);
  const types = mgrOfflineArena
    .createRandomPartIds(1, 1001)
    .map((partId) => mgrCfg.get_from_part_db(partId, 'type'));
  expect(types).toEqual([PartType.hair, PartType.dress, PartType.shoeAndSock, PartType.backDec]);
});

test.each([
  {
    board: mgrOfflineLevelRank,
    field: 'level',
    most: () => rowsOf('role_level_db').length,
  },
  { board: mgrOfflinePartRank, field: 'partNum', most: () => mgrPart.getMaxPartNum() },
] as const)(
  'the board of $field rises daily up to its cap, with the player in her place',
  ({ board, field, most }) => {
    let game = start();
    const isOther = ({ uid }: { uid: string }) => uid !== UID;
    const { uid, [field]: first = 0 } = board.getAllDatas().findLast(isOther)!;
    const read = () => board.getAllDatas().find((row) => row.uid === uid)![field]!;
    game = restart(game);
    expect(read()).toBe(first);
    game = restart(game, DAY);
    expect(read()).toBeGreaterThanOrEqual(first);
    expect(read()).toBeLessThanOrEqual(first + 5);
    for (let day = 0; day < 20; day++) game = restart(game, DAY);
    const rows = board.getAllDatas();
    const values = rows.filter(isOther).map((row) => row[field]!);
    expect(isFalling(values)).toBe(true);
    expect(values[0]).toBe(most());
    expect(rows[board.getOwnData()!.rank - 1]).toMatchObject({ uid: UID, name: '小雨' });
  },
);

test('nobody begins below the first level', () => {
  start();
  mgrOfflineLevelRank['rows'] = {};
  mgrOfflineLevelRank['lastRefreshTime'] = 0;
  toolsState.chance = () => 0;
  mgrOfflineLevelRank.tryUpdateDatas();
  expect(mgrOfflineLevelRank.getAllDatas().at(-1)!.level).toBe(1);
});

test('new clothes and experience count at once; a player without an id has no row', () => {
  start();
  const before = mgrOfflinePartRank.getOwnData()!.partNum!;
  const partId = rowsOf('part_db').find(({ id }) => !mgrPlayer.getItemAmount(id))!.id;
  mgrPlayer.addItemAmount(partId, 1, '');
  expect(mgrOfflinePartRank.getOwnData()!.partNum).toBe(before + 1);
  mgrPlayer.addItemAmount(Const.ITEM_ID_INTERACTION_EXP, 5000, '');
  mgrRole.sendMsg('MSG_ROLE_EXP_CHANGED');
  expect(mgrRole.level).toBeGreaterThan(1);
  expect(mgrOfflineLevelRank.getOwnData()!.level).toBe(mgrRole.level);

  start({ player: { playerName: '小雨' } });
  expect(mgrOfflineLevelRank.getOwnData()).toBeUndefined();
  expect(mgrOfflineLevelRank.getAllDatas().every(({ uid }) => uid.startsWith('random_'))).toBe(true);
  mgrPlayer.setUid(UID);
  mgrPlayer.sendMsg('MSG_SDK_CHANNEL_INFO_RESULT');
  expect(mgrOfflineLevelRank.getOwnData()).toBeDefined();
});

test('her outfit stays on the boards while her wardrobe is not loaded yet', () => {
  const game = start();
  mgrPart.setLastClothes([11000]);
  mgrOfflinePartRank.updateOwnData();
  restart(game, DAY);
  expect(mgrOfflinePartRank.getOwnData()!.partIds).toEqual([11000]);
});

test('dancers start at the first update and drift towards the highest score', () => {
  start();
  const { initMaxScore, minScore, maxScore } = mgrCfg.get_from_dance_offline_rank_db(1)!;
  expect(new Set(scores(mgrOfflineDanceRank.pvpDatas))).toEqual(new Set([0]));
  mgrOfflineDanceRank.tryUpdateRank();
  const first = scores(mgrOfflineDanceRank.getPvpDatas());
  expect(isFalling(first)).toBe(true);
  expect(first[0]).toBeLessThanOrEqual(initMaxScore);
  expect(first.at(-1)!).toBeGreaterThanOrEqual(minScore);
  for (let i = 0; i < 1500; i++) mgrOfflineDanceRank.tryUpdateRank();
  expect(scores(mgrOfflineDanceRank.pvpDatas).every((score) => score > maxScore - 21)).toBe(true);
});

test('her dance entry keeps its best score and its first outfit; so does each song', () => {
  const game = start();
  expect(mgrOfflineDanceRank.getPlayerData()).toBeNull();
  mgrOfflineDanceRank.replacePlayerData([11000], 900);
  mgrOfflineDanceRank.replacePlayerData([11001], 400);
  mgrOfflineDanceRank.setChallengeRecord(3, 500);
  mgrOfflineDanceRank.setChallengeRecord(3, 300);
  // Above 0.8 a score would move at a start, also hers.
  restart(game, 0, () => 0.5);
  const better = scores(mgrOfflineDanceRank.pvpDatas).filter((score) => score > 900);
  expect(mgrOfflineDanceRank.getPlayerData()).toMatchObject({
    score: 900,
    data: [11000],
    rank: better.length + 1,
  });
  expect([3, 4].map((song) => mgrOfflineDanceRank.getChallengeRecord(song))).toEqual([500, 0]);
});

test('a listed outfit waits for one part only', () => {
  start();
  const partsOf = (type: PartType) => mgrOfflineArena.getPartIdsByPartType(type);
  const [dress, hair, neck] = [PartType.dress, PartType.hair, PartType.neckDec].map(partsOf);
  const loadedOf = (partIds: number[]) => ({ hash: { [partIds[1]]: true }, array: [partIds[1]] });
  vi.spyOn(mgrPart, 'getAllLoadedPartIds').mockReturnValue({
    [PartType.hair]: loadedOf(hair),
    [PartType.dress]: loadedOf(dress),
  });
  expect(mgrOfflinePvp.randomMatchHavedParts([hair[0], neck[0], 5, dress[0]])).toEqual([dress[0], hair[1]]);
  expect(mgrOfflinePvp.randomMatchHavedParts([hair[1], dress[0]])).toEqual([dress[0], hair[1]]);
});

test('likes go to fine outfits, and only trickle in beyond 150', () => {
  const game = start();
  const updates = game.hear('MSG_PVP_RANK_UPDATE');
  mgrOfflinePvp.replacePlayerData([], 0);
  mgrOfflinePvp.tryUpdateRank();
  const total = () => scores(mgrOfflinePvp.pvpDatas).reduce((sum, score) => sum + score, 0);
  expect(updates).toHaveLength(1);
  expect(total()).toBe(mgrOfflinePvp.pvpDatas.length);
  expect(mgrOfflinePvp.getPlayerData()!.score).toBe(0);
  mgrOfflinePvp.pvpDatas = [{ uid: 'a', name: 'a', data: [], weight: 1, rank: 0, score: 149 }];
  for (let i = 0; i < 100; i++) mgrOfflinePvp.doRandomLike(1);
  const [{ score }] = mgrOfflinePvp.pvpDatas;
  expect(score).toBeGreaterThan(150);
  expect(score).toBeLessThan(170);
  mgrOfflinePvp.pvpDatas[0].weight = 0;
  mgrOfflinePvp.doRandomLike(1);
  expect(mgrOfflinePvp.pvpDatas[0].score).toBe(score);
});

test('a vote costs a like, lifts the contestant and counts towards the reward', () => {
  const game = start();
  const [left] = mgrOfflinePvp.getLikeCount();
  expect(mgrOfflinePvp.getBadgeCount()).toBe(left);
  const [chosen, other] = mgrOfflinePvp.getPkList();
  expect(chosen.uid).not.toBe(other.uid);
  const likes = game.hear('MSG_LIKE');
  mgrOfflinePvp.like(chosen.uid, 5);
  expect(mgrOfflinePvp.pvpDatas[0]).toMatchObject({ uid: chosen.uid, score: 5 });
  expect(mgrOfflinePvp.getLikeCount()[0]).toBe(left - 1);
  expect(likes).toHaveLength(1);
  mgrPlayer._setItemAmount(Const.ITEM_ID_PVP_REWARD_CURR_NUM, 16);
  mgrOfflinePvp.resetRewardCount();
  expect(mgrOfflinePvp.getRewardCount()).toEqual([1, 15]);
});

test('joining again changes the outfit and keeps the score; the first join brings more votes', () => {
  const game = start();
  mgrOfflinePvp.replacePlayerData([11000], 3);
  mgrOfflinePvp.getPlayerData()!.score += 7;
  mgrOfflinePvp.replacePlayerData([11001], 4);
  expect(mgrOfflinePvp.getPlayerData()).toMatchObject({ data: [11001], weight: 4, score: 7, rank: 1 });
  expect(game.takeShown('showMsgTip')).toEqual([[' 参赛成功 '], [' 参赛成功 ']]);
  const votes = [mgrOfflinePvp.getRanomVoteCount(), mgrOfflinePvp.getRanomVoteCount()];
  toolsState._debugTime! += 301;
  votes.push(mgrOfflinePvp.getRanomVoteCount());
  toolsState._debugTime! -= 24 * 3600;
  expect([...votes, mgrOfflinePvp.getRanomVoteCount()]).toEqual([4, 1, 4, 4]);
});

test('a reset record brings new boards', () => {
  const game = start();
  mgrOfflineDanceRank.setChallengeRecord(3, 500);
  mgrRecord.resetRecord();
  expect(mgrOfflinePvp.pvpDatas).toEqual([]);
  expect(mgrOfflineDanceRank.pvpDatas).toEqual([]);
  expect(mgrOfflinePvp.getPkList()).toEqual([]);
  expect(mgrOfflineDanceRank.getChallengeRecord(3)).toBe(0);
  game.wait(61);
  expect(mgrOfflinePvp.pvpDatas.length).toBeGreaterThan(1);
});

test('neighbours never get worse, stay near, and know her name', () => {
  const game = start();
  const boards = () =>
    (game.saved().mgrOfflineNearbyRank as { players: Record<number, NearbyRankPlayer[]> }).players;
  expect(Object.values(boards()).map((rows) => rows.length)).toEqual([49, 49, 49, 49, 49]);
  const before = new Map(boards()[3].map((row) => [row.uid, row.score]));
  const refreshed = game.hear('MSG_NEARBY_RANK_REFRESH');
  mgrPlayer.setName('小晴');
  expect(refreshed).toHaveLength(1);
  for (let i = 0; i < 30; i++) mgrOfflineNearbyRank['refresh']();
  const most = mgrStage.getTotalStageCount();
  for (const { uid, name, score, distance } of boards()[3]) {
    if (uid === UID) {
      expect(name).toBe('小晴');
      expect(score).toBe(0);
      expect(distance).toBe(0);
      continue;
    }
    expect(score).toBeGreaterThanOrEqual(before.get(uid)!);
    expect(score).toBeLessThanOrEqual(most);
    expect(distance).toBeGreaterThanOrEqual(500);
    expect(distance).toBeLessThanOrEqual(55730);
  }
  expect(new Set(scores(boards()[1]))).toEqual(new Set([0]));
});
