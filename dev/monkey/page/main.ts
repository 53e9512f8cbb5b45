import { leaveOutPixels } from '../../leaveOutPixels';
import type { Diary, Pause, Plan } from '../plan';
import { Monkey } from './monkey';

declare global {
  interface Window {
    /** Plays on until the next pause. */
    playOn(): Promise<{ pause: Pause; diary: Diary }>;
  }
}

// The window's name outlasts a reload, and is there before the game's first line runs.
const { plan, diary } = JSON.parse(window.name) as { plan: Plan; diary: Diary };
if (!plan.pictures) leaveOutPixels();
const play = new Monkey(plan, diary).play();
window.playOn = async () => ({ pause: (await play.next()).value, diary });
