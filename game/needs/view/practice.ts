import type { Node2D } from '../../../engine/2d';
import { CustomTween, type QZProgressBar, Timer } from '../../../script/qzframework';
import { mgrDirector, type ViewBase } from '../../../script/qzframework/view';
import { hasSeenAll } from '../../economy/hasSeenAll';
import { mgrPlayer } from '../../economy/mgrPlayer';
import { gauges } from '../interactionGauge';
import { vInteractionMostTipDialog } from './vInteractionMostTipDialog';

/** What practice at the desk and in the dance hall have in common. */

/** Percent of the gauges. */
const HUNGRY = 20;
const TIRED = 85;

const TO_MIDDLE_MS = 300;
const ROCK = { degrees: 8, ms: 100, times: 5 };

export function offerPotion(potionId: number): void {
  mgrDirector.openDialog('vPotionTipDialog', { potionId });
}

/** When she comes, perhaps with a prize from elsewhere: is she fit for it, or what would help her? */
export function sayWhatSheNeeds(need: 'learn' | 'dance' | 'work', potionId: number, view: ViewBase): Timer {
  return Timer.callWhen(hasSeenAll, () => askWhatSheNeeds(need, potionId), view);
}

function askWhatSheNeeds(need: 'learn' | 'dance' | 'work', potionId: number): void {
  if (gauges.eating.getPercent() < HUNGRY)
    mgrDirector.openDialog('vInteractionMostTipDialog', { willGoName: 'eating' });
  else if (gauges[need].getPercent() < TIRED) return;
  else if (mgrPlayer.getItemAmount(potionId) > 0) offerPotion(potionId);
  else if (vInteractionMostTipDialog.canShow()) mgrDirector.openDialog('vInteractionMostTipDialog');
  else mgrDirector.openDialog('vOtherGameTipDialog');
}

/**
 * The badge of her level comes to the middle, where it can't wait any longer, and gives its stars away. The caller
 * adds what follows, and starts it.
 */
export function callForExam(badge: Node2D, stars: QZProgressBar): CustomTween {
  const { width, height } = mgrDirector;
  const drain = () => {
    stars.progress = 1;
    CustomTween.to(stars, { progress: 0 }, 2 * ROCK.times * ROCK.ms).start();
  };
  const call = CustomTween.to(badge, { x: width / 2, y: height / 2 }, TO_MIDDLE_MS).callback(drain);
  for (let i = 0; i < ROCK.times; i++)
    call.to({ rotation: -ROCK.degrees }, ROCK.ms).to({ rotation: ROCK.degrees }, ROCK.ms);
  return call;
}
