import { expect, it } from 'vitest';
import { usePlayer } from './player';

const { getPage, getErrors, play, playUntil, closeDialogs, saved, untilScene, tap, startInHub } = usePlayer();

/** The lesson of this game; all others are over. */
const GUIDE = 1201;
const OTHER_GUIDES = [...Array(2000).keys()].filter((id) => id !== GUIDE);
/** The first stage as she left it: two bubbles are still there. */
const LEFT_STAGE = {
  curStageId: 1,
  curUnlockedStageIds: [1],
  curstageState: [0, 0, 0, 1, 1].map((curBlood) => ({ curBlood, maxBlood: 1 })),
};
/** Pulls of the slingshot that reach them, to the right and down. */
const PULLS = [
  [55, 85],
  [-60, 85],
];

/** The price tag has grown when the slingshot may be pulled. */
const isReady = () => getPage().evaluate(() => (window.twirlvale.rect('CC_spritePriceBg')?.width ?? 0) > 100);

async function shoot([right, down]: number[]): Promise<void> {
  const ball = (await getPage().evaluate(() => window.twirlvale.rect('fakePaodan')))!;
  const [x, y] = [ball.x + ball.width / 2, ball.y + ball.height / 2];
  const { mouse } = getPage();
  await mouse.move(x, y);
  await mouse.down();
  await mouse.move(x + right / 2, y + down / 2);
  await mouse.move(x + right, y + down);
  await mouse.up();
}

it('wins a stage of the bubble game that was left half played, and finds the next', async () => {
  await startInHub((record) => {
    record.mgrGuide = { finishedGuideIds: OTHER_GUIDES };
    record.stage.stageProgress = 1;
    record.mgrBubbleGame = LEFT_STAGE;
  });
  await tap('CC_buttonBubbleGame');
  await untilScene('vBubbleGame');
  await playUntil(isReady);
  for (const [index, pull] of PULLS.entries()) {
    await play(0.5);
    await shoot(pull);
    const bubble = index + 3;
    await playUntil(async () => (await saved()).mgrBubbleGame.curstageState[bubble].curBlood === 0);
    await closeDialogs();
  }
  await play(2);
  await closeDialogs();
  await tap('CC_buttonContinue');
  await playUntil(async () => (await saved()).mgrBubbleGame.curStageId === 2);
  expect((await saved()).mgrBubbleGame.todayPlayCount).toBe(PULLS.length);
  expect(getErrors()).toEqual([]);
});
