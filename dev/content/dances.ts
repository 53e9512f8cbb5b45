/*
 * Checks the dances of danceInfo.json against the tables, and the clips that something waits for
 * against their files. Both checks return their findings as text instead of throwing, so one run
 * reports every fault they meet. They read rows through the table functions, so the tables must be
 * loaded first.
 */
import type { ClipFile } from '../../engine/clipFile';
import { loader } from '../../engine/core/loader';
import { ANIMATION_ID } from '../../script/qzframework/cfg/ids';
import { mgrCfg } from '../../script/qzframework/cfg/mgrCfg';
import { rowsOf } from '../../script/qzframework/cfg/rows';
import type { Finding } from './finding';
import { fileExists, readJson } from './resources';

interface DanceTemplate {
  name: string;
  danceAnis: {
    animationId: string;
    faceAnimationId: string;
    bOperationStart: boolean;
    bOperationEnd: boolean;
  }[];
}

/** The composer counts on so many steps: it takes its camera moves from the step of the same number. */
const LEAST_STEPS = 15;

const readDances = (): DanceTemplate[] => readJson('res/cfg/danceInfo.json');

export function checkDances(): Finding[] {
  const found: Finding[] = [];
  const dances = readDances();
  const names = dances.map(({ name }) => name);
  // Rows of dance_db point to a dance by its name, so a name that occurs twice would leave open
  // which one is meant.
  if (new Set(names).size < names.length) found.push('danceInfo.json: two dances of one name');
  for (const { id, editorDanceId } of rowsOf('dance_db')) {
    if (!names.includes(editorDanceId))
      found.push(`dance_db ${id}, editorDanceId: danceInfo.json has no dance "${editorDanceId}"`);
  }
  for (const { name, danceAnis } of dances) {
    if (danceAnis.length < LEAST_STEPS)
      found.push(`danceInfo.json, ${name}: ${danceAnis.length} steps, needs ${LEAST_STEPS}`);
    for (const id of danceAnis.flatMap((step) => [step.animationId, step.faceAnimationId])) {
      // An empty id is passed over: a step may do without a body clip or a face clip.
      if (id && !mgrCfg.get_from_animation_db(id))
        found.push(`danceInfo.json, ${name}: art/clips/clips.csv has no clip "${id}"`);
    }
    // Keeps the indexes of the marked steps: a start at step 3 and an end at step 9 give [3] and
    // [9], which passes. Both at step 3 fail, as the end must come later. The lengths are tested
    // first, so the comparison only ever sees one index on each side.
    const starts = danceAnis.flatMap((step, index) => (step.bOperationStart ? index : []));
    const ends = danceAnis.flatMap((step, index) => (step.bOperationEnd ? index : []));
    if (starts.length !== 1 || ends.length !== 1 || starts[0] >= ends[0]) {
      found.push(
        `danceInfo.json, ${name}: notes must begin at one step (bOperationStart) and end at one later (bOperationEnd)`,
      );
    }
  }
  return found;
}

/** A looping clip reports no end: whatever waits for it would wait for ever. */
export function checkClipEnds(): Finding[] {
  // A set, because the same clip may be awaited in several places and should be reported once.
  // Code that begins to wait for the end of another clip needs its id added here, unless one of
  // these tables or groups already brings it.
  const awaited = new Set([
    ...readDances().flatMap(({ danceAnis }) => danceAnis.map(({ animationId }) => animationId)),
    ...rowsOf('dance_action_db').map(({ animationId }) => animationId),
    ...rowsOf('dance_practice_db').map(({ animationId }) => animationId),
    ...rowsOf('click_feedback_db').map(({ animationId }) => animationId),
    ...rowsOf('food_db').map(({ eatingAnimation }) => eatingAnimation),
    ...rowsOf('suit_db').map(({ showAnimationId }) => showAnimationId),
    ...Object.values(ANIMATION_ID.room),
    ...Object.values(ANIMATION_ID.PVP),
    ANIMATION_ID.hub_come,
    ANIMATION_ID.pose1,
    ANIMATION_ID.stage_show,
    ANIMATION_ID.win,
    ANIMATION_ID.lose,
    ANIMATION_ID.sikao,
    ANIMATION_ID.xuanze,
    ANIMATION_ID.eating.full,
    'pose_zjm_xinshou-xinshou_zhuanshen',
    'dance_xiandai-dance_xiandai03',
  ]);
  return [...awaited].flatMap((id) => {
    // Clips without a row, a path or a file are passed over here, for this check is only about
    // loops, and reading a file that isn't there would end the whole run. An empty list adds
    // nothing to the result of flatMap, a string adds one finding.
    const path = mgrCfg.get_from_animation_db(id, 'path');
    if (!path || !fileExists(path) || !readJson<ClipFile>(loader.resolve(path)).loop) return [];
    return `clip ${id} loops, but something waits for its end: make it anew in art/ without its loop`;
  });
}
