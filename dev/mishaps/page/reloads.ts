import { storage } from '../../../engine/core';
import { mgrPlayer } from '../../../game/economy/mgrPlayer';
import { mgrRecord } from '../../../script/qzframework';
import { RECORD_DATA_KEY } from '../../../script/qzframework/recordStore';
import { describe } from '../../monkey/page/look';
import type { Course, Holdings, Moment } from '../plan';
import { comeIn, deed, go, see, takeAll, world } from './child';
import { saveAll } from './deeds';
import { PAID_ACTIONS, settleIn } from './paid';

/** What moves by itself, whatever she does: the generated players and their comments, and marks of what was last looked at. */
const NOT_HERS =
  /^(offline_arena|offline_part_rank|mgrOffline(Level|Nearby)Rank|review)\.|\.pvpDatas\.|[lL]astRefreshTime|RecommendFood|favoriteFoodId|recoverCostTimes|suitBarrageCounts/;

function flatten(value: unknown, path: string): [string, unknown][] {
  if (!(value instanceof Object)) return [[path, value]];
  return Object.entries(value).flatMap(([key, member]) => flatten(member, path ? `${path}.${key}` : key));
}

function holdingsIn(record: string): Holdings {
  const tree = JSON.parse(record);
  for (const board of [tree.offline_pvp, tree.mgrOfflineDanceRank])
    board.own = board.pvpDatas.find(({ uid }: { uid: string }) => uid === mgrPlayer.getUid())?.score;
  return Object.fromEntries(flatten(tree, '').filter(([place, value]) => value && !NOT_HERS.test(place)));
}

/** What the managers know, saved or not. */
function holdings(): Holdings {
  saveAll();
  return holdingsIn(JSON.stringify(mgrRecord.record));
}

/** What the storage holds if the page goes now. */
function hide(): string {
  dispatchEvent(new Event('pagehide'));
  document.dispatchEvent(new Event('visibilitychange'));
  return storage.getItem(RECORD_DATA_KEY)!;
}

/** After a start: she takes what is brought to the hub, and looks where this action's prize may wait. */
export async function collect(name: string): Promise<Holdings> {
  await comeIn();
  await takeAll([], 1);
  await PAID_ACTIONS[name].collect?.();
  return holdings();
}

export async function playAction(name: string): Promise<Course> {
  await comeIn();
  await takeAll([], 1);
  const { given, earn, claim, collect, prize, stake = [], steps = [] } = PAID_ACTIONS[name];
  settleIn();
  await given?.();
  saveAll();

  const moments: Moment[] = [];
  let [bEarned, lastRecord, lastSeen] = [false, '', ''];
  const note = () => {
    const record = hide();
    if (record === lastRecord) return;
    lastRecord = record;
    const seen = JSON.stringify(holdingsIn(record));
    if (seen !== lastSeen) moments.push({ record, when: `in ${describe(see())} after ${deed}`, bEarned });
    lastSeen = seen;
  };
  note();
  world.afterStep = note;
  await earn();
  note();
  bEarned = true;
  moments.push({ ...moments.at(-1)!, when: `in ${describe(see())} when the prize is earned`, bEarned });
  await claim?.();
  await takeAll();
  world.afterStep = () => {};
  if (collect) {
    await go('vHubScene');
    await collect();
  }
  // Goals count what she spends too.
  return { moments, end: holdings(), prize, stake, steps: [...steps, 'achievement'] };
}
