/*
 * Replaces the page's storage with the record that the window's name carries, if any, and then
 * offers the trials by name through window.trial. A caller gets either the trial's result or one
 * error that lists all the flaws.
 */
import { RECORD_DATA_KEY } from '../../../script/qzframework/recordStore';
import { leaveOutPixels } from '../../leaveOutPixels';
import type { Start } from '../plan';
import { comeIn, flaws, resume } from './child';
import { PAID_ACTIONS } from './paid';
import { collect, playAction } from './reloads';
import { cutInPractice, cutInSong, tapInSavedDance } from './replays';
import { visit, wholeRecord } from './visits';

const trials = {
  actionNames: () => comeIn().then(() => Object.keys(PAID_ACTIONS)),
  resume,
  playAction,
  collect,
  wholeRecord,
  visit,
  cutInSong,
  cutInPractice,
  tapInSavedDance,
};
export type Trials = typeof trials;

// The window's name outlasts a reload, and is there before the game's first line runs.
const { record } = JSON.parse(window.name) as Start;
localStorage.clear();
if (record) localStorage.setItem(RECORD_DATA_KEY, record);
leaveOutPixels();

async function trial(name: keyof Trials, values: unknown[]): Promise<unknown> {
  // A failure is noted rather than thrown on, so that it is reported together with the flaws
  // gathered since the page began. This needs trials that return promises.
  const result = await Reflect.apply(trials[name], null, values).catch((error: Error) => {
    flaws.add(error.message);
  });
  if (flaws.size > 0) throw new Error([...flaws].join('\n'));
  return result;
}
Object.assign(window, { trial });
