import { readFileSync } from 'node:fs';
import { gunzipSync } from 'node:zlib';
import { expect, test } from 'vitest';
import { mgrDance } from '../../game/dance/mgrDance';
import { mgrPlayer } from '../../game/economy/mgrPlayer';
import { mgrStage } from '../../game/wardrobe/mgrStage';
import { rowsOf } from '../../script/qzframework';
import { Child } from './child';
import { missingClothes } from './clothes';
import { readProgress } from './diary';

/**
 * Records that the game saved with its first tables, after so many days of play, and what it showed then. Both
 * children had missed a piece of the sign-in; the second stood in a bubble stage that is gone, and in what was
 * the last turn of tasks.
 */
const RECORDS = [
  [
    3,
    { level: 20, clothes: 39, actions: 18, stories: 3, songs: 12, taskTurn: 11, gold: 12024, diamonds: 23 },
  ],
  [
    13,
    {
      level: 42,
      clothes: 80,
      actions: 45,
      stories: 14,
      songs: 18,
      taskTurn: 12,
      gold: 155853,
      diamonds: 201,
    },
  ],
] as const;

const readRecord = (day: number) =>
  JSON.parse(gunzipSync(readFileSync(`${import.meta.dirname}/records/day${day}.json.gz`)).toString());

test.each(RECORDS)(
  'a record of day %i loses nothing, and plays to the end',
  { timeout: 600_000 },
  (day, shown) => {
    const record = readRecord(day);
    const child = new Child({ minutes: 20, videos: 0 }, 1, record, day);
    child.arrive();
    expect(readProgress()).toMatchObject(shown);
    for (const [itemId, amount] of Object.entries<number>(record.player.items)) {
      expect(mgrPlayer.getItemAmount(Number(itemId)), `item ${itemId}`).toBeGreaterThanOrEqual(amount);
    }
    expect(mgrDance.getProgress(), 'she has rested').toBe(0);

    const { diary } = child.play(60);
    expect(missingClothes()).toEqual([]);
    const everything = {
      actions: rowsOf('dance_action_db').length,
      stories: mgrStage.getTotalStageCount(),
      taskTurn: rowsOf('task_round_db').length,
    };
    expect(diary.at(-1)!.progress).toMatchObject(everything);
    expect(diary.flatMap(({ warnings }) => warnings)).toEqual([]);
  },
);
