/*
 * Plays whole rhythm games on a test floor and compares what happened with the design tables, the
 * music's score files and the player's items. The helper dance drives a scene from its first clip
 * to its last, with all fingers or none, and returns its times in clock steps. The helper musicOf
 * gives the beat and length in the same steps, so the two can be compared directly. The later
 * groups use the same helper to reach an exam's result or the end of a song, and check what is
 * paid, kept and shown.
 */
import { readFileSync } from 'node:fs';
import { beforeAll, beforeEach, describe, expect, test, vi } from 'vitest';
import { seeded } from '../../../dev/chance';
import { loadDesignTables } from '../../../dev/tables/loadDesignTables';
import { frame } from '../../../engine/core';
import { Const, mgrCfg, mgrLoader, rowsOf, toolsState } from '../../../script/qzframework';
import { DialogBase, mgrDirector, mgrTip } from '../../../script/qzframework/view';
import { duePrizes } from '../../economy/duePrizes';
import { mgrPlayer } from '../../economy/mgrPlayer';
import { mgrAd } from '../../platform/mgrAd';
import { mgrChannel } from '../../platform/mgrChannel';
import { mgrOfflineDanceRank } from '../../rankings/mgrOfflineDanceRank';
import { freshDanceFloor } from '../../testing/freshDanceFloor';
import { press } from '../../testing/freshStage';
import { MUSIC_OPERATION } from '../danceEnums';
import { mgrDance } from '../mgrDance';
import type { MusicNote } from '../musicNote';
import type { ExamResultDialog } from './examResultDialog';
import type { vDanceChallengeGameScene } from './vDanceChallengeGameScene';
import type { vDanceChallengeSettlementDialog } from './vDanceChallengeSettlementDialog';
import type { vDanceUpgradeGameScene } from './vDanceUpgradeGameScene';

type Floor = ReturnType<typeof freshDanceFloor>;
type Scene = vDanceUpgradeGameScene | vDanceChallengeGameScene;

const { click, press: held, left_slider, right_slider } = MUSIC_OPERATION;
/**
 * Positive while the note is still above its check point, and shrinking as it falls.
 */
const heightOf = (note: MusicNote) => note.transform.position.y - note.checkPoint.transform.position.y;

/**
 * Plays to the end of the dance, with every note hit on its mark or with none. Tells when notes reached their marks,
 * when clips began and when the dance was over, in steps since her first movement.
 */
function dance(game: Floor, scene: Scene, bHits = true) {
  // The dancer is made only after the curtain and the loading, and the callback below needs her.
  game.playUntil(() => scene.dancePlayer);
  const clips: number[] = [];
  scene.dancePlayer!.registerAniPlayBeginCallback(() => clips.push(frame.steps));
  const arrivals = new Map<MusicNote, number>();
  game.playUntil(() => {
    const driver = scene.musicManager;
    // There is no driver until the countdown is over, so the list is empty before that.
    const due = Object.values(driver?.allMusicNotes ?? {})
      .flat()
      .filter((note) => heightOf(note) < 0.02 - note.speed / 120);
    // A note can stay due for many steps, as a held one does; only the first of them is its
    // arrival.
    for (const note of due) if (!arrivals.has(note)) arrivals.set(note, frame.steps);
    // Every operation is offered at once, so a due note finds its own whatever its kind. When no
    // hits are wanted the list stays empty and each note goes by.
    const fingers = bHits && due.length > 0 ? [click, held, left_slider, right_slider] : [];
    // A thumb comes down for a note on its own road, or on both.
    for (const road of driver ? [1, 2] : [])
      driver!.allOperations[road] = due.some((note) => note.musicRoad === road || 'musicRoadOther' in note)
        ? [...fingers]
        : [];
    // The scene sets its dancer to null when the dance ends, which stops the loop.
    return !scene.dancePlayer;
  });
  // The first clip is step zero: if it began at step 500, a note that arrived at step 860 is given
  // as 360.
  const since = (step: number) => step - clips[0];
  return { notes: [...arrivals.values()].map(since), clips: clips.map(since), end: since(frame.steps) };
}

/** Steps of the clock that a beat of a dance's music lasts, and all of it. */
function musicOf(danceId: number) {
  // The file name serves twice: as the key in the loop table, and, with folder and ending
  // exchanged, as the path of the score.
  const file = mgrCfg.get_from_sound_db(mgrCfg.get_from_dance_db(danceId)!.musicSoundId)!.fileName;
  const score = file.replace('res/music', 'art/sound/data/scores').replace('mp3', 'json');
  const [start, end] = JSON.parse(readFileSync('res/music/loops.json', 'utf8'))[file];
  // The clock makes 60 steps a second, so 120 beats a minute give 3600 / 120 = 30 steps a beat,
  // and a loop of 10 seconds lasts 600 steps.
  return { beat: 3600 / JSON.parse(readFileSync(score, 'utf8')).bpm, length: (end - start) * 60 };
}

// Has to run while the tests are being declared, because test.each below reads its rows at that
// moment.
loadDesignTables();

describe('the tables', () => {
  let game: Floor;
  beforeAll(() => {
    game = freshDanceFloor();
  });
  // The same notes in every run.
  beforeEach(() => {
    toolsState.chance = seeded(7);
  });

  test.each(rowsOf('dance_upgame_game_db').map(({ id, danceId }) => [id, danceId]))(
    'keep game %i on the beat of its song, and end it with the song',
    (gameId, danceId) => {
      const scene = game.openScene<Scene>('vDanceUpgradeGameScene', { gameId });
      const { notes, clips, end } = dance(game, scene);
      const { beat, length } = musicOf(danceId);
      // The largest distance to the nearest beat. With a beat of 30 steps, step 95 belongs to beat
      // 3 at step 90 and is 5 off.
      const furthest = (steps: number[]) =>
        Math.max(...steps.map((step) => Math.abs(step - Math.round(step / beat) * beat)));
      // Also guards the next check: the maximum of an empty list is minus infinity, which would
      // pass as perfectly on the beat.
      expect(notes.length).toBeGreaterThan(15);
      expect(furthest(notes)).toBeLessThan(beat / 4);
      // Clips are held to the beat more strictly than notes: less than one step, against a quarter
      // of a beat.
      expect(furthest(clips)).toBeLessThan(1);
      // The dance may stop up to a beat before its music does, but not after it.
      expect(length - end).toSatisfy((left: number) => left >= 0 && left < beat);
      expect(Object.values(scene.musicManager!.allMusicNotes).flat()).toEqual([]);
    },
  );

  test('ask for more at each exam: a third of the full score at first, 60 % at the end', () => {
    const [, ...levels] = rowsOf('dance_level_db');
    const scores = levels.map(({ upgradePassScore }) => upgradePassScore);
    // Passes only for strictly rising scores: a repeated one is dropped by the set, so the lists
    // differ in length.
    expect(scores).toEqual([...new Set(scores)].sort((a, b) => a - b));
    const shareOf = ({ upgradeGameId: gameId, upgradePassScore }: (typeof levels)[number]) => {
      // The notes vary with chance, so the full score is the mean of three games played without a
      // miss.
      const fullScores = Array.from({ length: 3 }, () => {
        const scene = game.openScene<Scene>('vDanceUpgradeGameScene', { gameId });
        dance(game, scene);
        return scene.score;
      });
      return upgradePassScore / (fullScores.reduce((a, b) => a + b) / fullScores.length);
    };
    // One digit of precision allows a difference below 0.05, so the first share may lie between
    // 0.27 and 0.37.
    expect([levels[0], levels.at(-1)!].map(shareOf)).toEqual([
      expect.closeTo(0.32, 1),
      expect.closeTo(0.6, 1),
    ]);
  });
});

test('a dance has asked for all its files when it begins: a network that goes then costs her no notes', () => {
  const game = freshDanceFloor();
  const scene = game.openScene<Scene>('vDanceUpgradeGameScene');
  game.playUntil(() => scene.dancePlayer);
  // Flattening twice opens the calls and then their arguments, which leaves the single ids in one
  // list. The callbacks and scenes among them do no harm to the search.
  const asked: unknown[] = vi.mocked(mgrLoader.batchLoadResources).mock.calls.flat(2);
  const needed = scene.danceTemplate.danceAnis.flatMap(({ animationId, faceAnimationId, effects }) => [
    animationId,
    faceAnimationId,
    ...effects.map(({ effectId }) => effectId),
  ]);
  // A step without a face clip has no id to look for, so empty ids are passed over.
  expect(needed.filter((id) => id && !asked.includes(id))).toEqual([]);
});

describe('an exam', () => {
  function takeExam(bHits: boolean) {
    const game = freshDanceFloor();
    mgrDance.relevel = 2;
    // A copy, so that a later payment cannot change the amounts it is measured against.
    const before = structuredClone(mgrPlayer.items);
    dance(game, game.openScene('vDanceUpgradeGameScene'), bHits);
    const result = game.shownDialog<ExamResultDialog>();
    // A new garment brings experience of its own.
    const rewards = result.context.rewards.filter(({ itemId }) => itemId !== Const.ITEM_ID_INTERACTION_EXP);
    // Without any reward the comparisons of gains below would hold for an empty list and prove
    // nothing.
    expect(rewards.length).toBeGreaterThan(0);
    // Counted afresh at each call. An item she had 5 of and now has 8 of gives 3; one she had none
    // of counts from 0.
    const gained = () =>
      rewards.map(({ itemId }) => ({
        itemId,
        amount: mgrPlayer.getItemAmount(itemId) - (before[itemId] ?? 0),
      }));
    return { game, result, rewards, gained };
  }

  test.each([
    ['passed', true, 'vDacneUpgradeSuccessful', 3],
    ['failed', false, 'vDacneUpgradeFailed', 2],
  ])('that is %s pays by its button, once, and leads back to the hall', (_how, bHits, dialog, level) => {
    const { result, rewards, gained } = takeExam(bHits);
    expect(DialogBase.ShowingDialog).toEqual([dialog]);
    expect(mgrDance.relevel).toBe(level);
    // The result is on show, but nothing may be paid before the button is pressed.
    expect(gained().filter(({ amount }) => amount > 0)).toEqual([]);
    press(result.buttonSure);
    // The second press and the call to payAll both give the prize a chance to be paid again; the
    // gains must still equal one payment.
    press(result.buttonSure);
    duePrizes.payAll();
    expect(gained()).toEqual(rewards);
    expect(mgrDirector.warpSceneWidthEffect).toHaveBeenCalledWith('vDanceScene', { bFromUpgrade: true });
  });

  test('whose result is never confirmed has its prize in the record', () => {
    const { game, rewards, gained } = takeExam(true);
    // No button was pressed, so what she has after the restart can only come from what was
    // recorded before it.
    game.restart();
    expect(gained()).toEqual(rewards);
  });
});

describe('a song', () => {
  test('keeps its score before the offer to share, and the result tells how she stood until then', () => {
    const game = freshDanceFloor();
    vi.spyOn(mgrChannel, 'canUseVideoRecord').mockReturnValue(true);
    // The replaced dialog does nothing, so the game stands still at the offer until the test calls
    // its callback.
    const share = vi.spyOn(mgrTip, 'showVideoShareDialog').mockImplementation(() => {});
    const ends = game.hear('MSG_DANCE_CHALLENGE_END');
    // An old record that the song is sure to beat. The result must still show 90, although the new
    // score has been saved by then.
    mgrOfflineDanceRank.setChallengeRecord(1, 90);
    const scene = game.openScene<Scene>('vDanceChallengeGameScene', { gameId: 105, index: 1 });
    dance(game, scene);
    const { score } = scene;
    expect(score).toBeGreaterThan(1000);
    expect(ends).toEqual([{ score }]);
    expect(mgrOfflineDanceRank.getChallengeRecord(1)).toBe(score);

    // The second argument is the callback that leads on from the offer to the result.
    share.mock.calls[0][1]!();
    const result = game.shownDialog<vDanceChallengeSettlementDialog>();
    const texts = [result.labelCurScore, result.labelMaxScore, result.labelCurRank].map(({ text }) => text);
    // The last text says that she is not on the ranking list.
    expect(texts).toEqual([String(score), '90', '未上榜']);
    press(result.buttonClose);
    game.wait(1);
    expect(game.takeShown('warpSceneWidthEffect').map(([name]) => name)).toEqual(['vDanceChallengeScene']);
  });

  test('that the list offers for a video starts after it, although its chance would now say no', () => {
    const game = freshDanceFloor();
    const list = game.openScene<{ onPlay(index: number): void }>('vDanceChallengeScene');
    // Refused only once the list is open, so the offer made at opening stands while a new question
    // would get a no.
    vi.mocked(mgrAd.preCheckCanTriggerAdEvent).mockReturnValue(false);
    list.onPlay(3);
    game.watchVideo();
    expect(game.takeShown('warpSceneWidthEffect')).toMatchObject([
      ['vDanceChallengeGameScene', { gameId: 107, index: 3 }],
    ]);
  });
});
