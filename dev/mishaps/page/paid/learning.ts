/*
 * Covers practice, songs, questions and the exams of dancing and studying. Two factories build the
 * exams: each supplies the setup, the play and the stake, and the table spreads the result and
 * adds the prize that fits a pass or a failure. Exam setups raise the star count before entering
 * the place where the exam is offered, and end with the tip dialog handled by `takeAll`, so that
 * `earn` can start at its join button.
 */
import { mgrDance } from '../../../../game/dance/mgrDance';
import { mgrLearn } from '../../../../game/quiz/mgrLearn';
import { arrived, enter, go, opened, takeAll, wait } from '../child';
import { answerAtDesk, desk, hall, hitNotes, inTurn, practise, sitExam, taps } from '../deeds';
import { beginner, DIAMONDS, GOLD, item, type PaidAction, SATIETY, THREAD, VIDEO } from './action';

const practice = inTurn(taps('3D/function1'), practise);
/**
 * The caller decides the outcome by what it passes as `dance`: `hitNotes` to pass, a bare wait to
 * fail. `result` must name the matching dialog, since `earn` finishes only when that one opens.
 */
const danceExam = (
  dance: () => Promise<unknown>,
  result: 'vDacneUpgradeSuccessful' | 'vDacneUpgradeFailed',
) => ({
  given: inTurn(
    () => Object.assign(mgrDance, { curStarCount: 99 }),
    hall,
    practice,
    () => takeAll(['vDanceUpgradeTipDialog']),
  ),
  earn: inTurn(
    taps('buttonJoin'),
    () => arrived('vDanceUpgradeGameScene'),
    dance,
    () => opened(result),
  ),
  stake: [item(GOLD), 'mgrDance.curStarCount'],
});
/**
 * `bRight` goes straight to `sitExam` and so settles whether the exam is passed. Unlike the dance
 * exam, no result dialog is awaited, only a short pause.
 */
const studyExam = (bRight: boolean) => ({
  given: inTurn(
    () => Object.assign(mgrLearn, { curStarCount: 99 }),
    () => enter('vMergeScene', { sceneName: 'learn' }),
    () => wait(5),
    () => takeAll(['vLearnUPgradeTipDialog']),
  ),
  earn: inTurn(
    taps('buttonJoin'),
    () => sitExam(bRight),
    () => wait(1),
  ),
  stake: [item(GOLD), 'mgrLearn.curStarCount'],
});
const song = inTurn(() => arrived('vDanceChallengeGameScene'), hitNotes);

/**
 * For 'study gift' the progress is set one below the level's practice count, so a single answer
 * completes it: with a count of 5 it starts at 4.
 */
export const learning: Record<string, PaidAction> = {
  practice: {
    given: hall,
    earn: practice,
    stake: [SATIETY],
    steps: ['mgrDance.curStarCount'],
    prize: [item(THREAD), 'mgrDance.progress'],
  },
  'dance exam, passed': {
    ...danceExam(hitNotes, 'vDacneUpgradeSuccessful'),
    prize: ['mgrDance.relevel', item(DIAMONDS)],
  },
  'dance exam, failed': { ...danceExam(() => wait(1), 'vDacneUpgradeFailed'), prize: [item(THREAD)] },
  song: {
    given: () => go('vDanceChallengeScene'),
    earn: inTurn(taps('buttonPlaySelected'), song),
    prize: ['mgrOfflineDanceRank.challengeRecord'],
  },
  'song by a video': {
    given: inTurn(beginner, () => go('vDanceChallengeScene')),
    earn: inTurn(taps('buttonPlayAd'), song),
    stake: [VIDEO],
    prize: ['mgrOfflineDanceRank.challengeRecord'],
  },

  question: {
    given: desk,
    earn: inTurn(answerAtDesk, () => wait(0.6)),
    prize: ['mgrLearn.curStarCount', SATIETY],
  },
  'study gift': {
    given: inTurn(
      () => Object.assign(mgrLearn, { rewardProgress: mgrLearn['level'].practiceCount - 1 }),
      desk,
    ),
    earn: inTurn(answerAtDesk, () => wait(0.6)),
    collect: inTurn(desk, takeAll),
    prize: ['mgrLearn.rewardProgress', 'player.items'],
  },
  'study exam, passed': { ...studyExam(true), prize: ['mgrLearn.relevel', item(DIAMONDS)] },
  'study exam, failed': { ...studyExam(false), prize: [item(THREAD)] },
};
