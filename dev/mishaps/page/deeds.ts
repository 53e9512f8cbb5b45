/*
 * Builds longer deeds from the taps, drags and waits of the child module. Practice, notes,
 * questions and orders read the game's own managers and views to find the right move, and then
 * play it by touch. Functions such as tapAll start at once, whereas taps and inTurn merely build a
 * function to be run later, so that they can be nested in one another.
 */
import { stage } from '../../../engine/2d';
import { OPERATION_TYPE_2_PICTURE } from '../../../game/dance/dancePracticePlayer';
import { MusicManager } from '../../../game/dance/musicManager';
import { vDanceScene } from '../../../game/dance/view/vDanceScene';
import { managers } from '../../../game/managers';
import { mgrLearn } from '../../../game/quiz/mgrLearn';
import { vLearnUpgradeDialog } from '../../../game/quiz/view/vLearnUpgradeDialog';
import { vOrderGameDialog } from '../../../game/room/view/order/vOrderGameDialog';
import { DialogBase, mgrDirector } from '../../../script/qzframework/view';
import { GESTURES } from '../../monkey/page/hand';
import { drag, find, go, isOpen, opened, shown, tap, until, wait, world } from './child';

/** What takes more than a tap. */

export const hall = () => go('vDanceScene');
export const table = () => go('vMergeScene', { sceneName: 'eating' });
export const desk = () => go('vMergeScene', { sceneName: 'learn' });
export const counter = () => go('vMergeScene', { sceneName: 'work' });
export const middle = () => ({ name: 'the middle', x: stage.width / 2, y: stage.height / 2 });

export async function tapAll(...names: string[]): Promise<void> {
  for (const name of names) await tap(name);
}

export const taps =
  (...names: string[]) =>
  () =>
    tapAll(...names);
/** Things to do one after the other. */
export const inTurn =
  (...deeds: (() => unknown)[]) =>
  async () => {
    // Each deed is awaited, because the next may need the view that this one opens. If one throws,
    // the rest are left undone.
    for (const deed of deeds) await deed();
  };

export function saveAll(): void {
  for (const manager of Object.values(managers)) manager.saveRecord();
}

/** Swipes as the arrows show, so many times or until the gift comes. */
export async function practise(exercises = Number.POSITIVE_INFINITY): Promise<void> {
  // The dance scene must already show, or this throws. Its player may still be missing, which the
  // wait below allows for.
  const player = () => shown(vDanceScene)!['practicePlayer'];
  for (let done = 0; done < exercises; done++) {
    await until(() => player()?.myCurPic || isOpen('vGiftOpenDialog'), 'an exercise');
    if (isOpen('vGiftOpenDialog')) return;
    // curIndex is already one past the exercise on show: at 3, the arrow to follow is that of
    // actions[2].
    const { operationType } = player()!['actions'][player()!['curIndex'] - 1];
    const { axis, mirror } = OPERATION_TYPE_2_PICTURE[operationType as keyof typeof OPERATION_TYPE_2_PICTURE];
    const from = middle();
    // The stroke is 150 long, on one axis. A mirror.x of -1 ends it at x - 150; for y the sign is
    // turned, so a mirror.y of 1 ends it at y - 150.
    await drag(from, { ...from, [axis]: from[axis] + 150 * (axis === 'x' ? mirror.x : -mirror.y) });
  }
}

/** Hits the notes on their marks, for some seconds or until a dialog comes. */
export async function hitNotes(seconds = 200): Promise<void> {
  // One pass is one frame, so 200 seconds allow at most 12,000 passes.
  for (let left = seconds * 60; left > 0 && !DialogBase.isAnyOpen(); left--) {
    const notes = mgrDirector.get2DSceneLayer().children[0]?.getScript(MusicManager)?.allMusicNotes;
    // The road's number serves as the pointer's too, so both fingers can be down at once.
    for (const road of [1, 2] as const) {
      const note = notes?.[road][0];
      const isHeld = note && Reflect.get(note, 'state');
      const [x, y] = [stage.width * (road === 1 ? 0.2 : 0.8), stage.height * 0.8];
      // While a note is held, neither branch runs and the finger stays down; a release here would
      // cut the hold short.
      if (note && !isHeld && note.preCheckOperation()) stage.pointers.press(road, x, y);
      else if (!isHeld) stage.pointers.release(road, x, y);
    }
    await wait(1 / 60);
  }
}

const side = (isLeft: boolean) => (isLeft ? 'buttonLeftClick' : 'buttonRightClick');

export async function answerAtDesk(): Promise<void> {
  const question = await until(() => mgrLearn.lastQuestion);
  // The left button stands for answer 1: she taps it if 1 is right, and the other one if not.
  await tap(side(mgrLearn.answerQuestionByQuestion(question, 1)));
}

/** Answers all questions rightly, or the first one wrongly, until the result opens. */
export async function sitExam(bRight: boolean): Promise<void> {
  const exam = await until(() => shown(vLearnUpgradeDialog));
  // The exam's view may be gone before the result opens, so either ends the loop, and the result
  // is awaited afterwards.
  while (!exam.destroyed && !isOpen('vLearnSettlementDialog')) {
    // She taps only while the time shows and nothing is chosen yet, so a question gets one answer.
    // Comparing with bRight turns the side round: if 1 is right and bRight is false, she taps
    // right, which is wrong.
    if (exam.boxTime?.visible && !exam.curSelectAnswerIndex)
      await tap(side(mgrLearn.answerQuestionByQuestion(exam.curQuestion, 1) === bRight));
    await wait(0.5);
  }
  await opened('vLearnSettlementDialog');
}

export async function packOrder(): Promise<void> {
  const game = await until(() => shown(vOrderGameDialog));
  // Nothing is tapped here; finding the button waits until the dialog has come to rest.
  await find('vOrderGameDialog/buttonBack');
  for (const { partIds } of game.curOrder.customers)
    for (const { partId } of partIds) {
      await wait(2);
      const datas: { partId: number }[] = game['shelf'].getDatas();
      // The shelf scrolls by rows of two, so the part at index 5 is in row 2. Without this the tap
      // could wait for a cell out of reach.
      game['shelf'].scrollTo(Math.floor(datas.findIndex((data) => data.partId === partId) / 2));
      await tap<{ partId: number }>('vOrderWareHousePart/buttonBg', (data) => data.partId === partId);
    }
}

export const prepareFight = () =>
  tapAll('vMonsterSuitCard/buttonBg', 'buttonNext', 'buttonAuto', 'buttonFight');

export async function drawWish(): Promise<void> {
  await opened('vWishDialog');
  await wait(2);
  // This bypasses the child module's drag, so `deed` keeps naming what she did before.
  await GESTURES.drag(world, middle(), { ...middle(), y: middle().y + 100 });
}
