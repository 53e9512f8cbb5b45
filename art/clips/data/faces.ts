/** Faces: which expression she has when. Names are those of the heroine's list of expressions. */
import type { Look } from '../face';

/** Seconds and expression; it is reached a moment later. */
type Moments = [number, string][];

/**
 * Every look made by `moment` lasts this many seconds, far longer than its list of expressions
 * needs. The latest closing smile in the table comes at 5.2, so at least 6.8 seconds of smiling
 * are left for another clip to cut into. `moment` adds that smile itself as the final entry, at
 * `then`, so `then` has to lie after the last moment given. With [[0.1, 'wink']] and 0.9 the list
 * becomes wink at 0.1 and smile at 0.9, and the smile holds for 11.1 seconds.
 */
const CALM = 12;

/** Feels something, then smiles on and blinks until another clip comes. */
const moment = (moments: Moments, then = 2.8): Look => ({ seconds: CALM, loop: false, moments: [...moments, [then, 'smile']] });
/** Exactly as long as the movement that it goes with. */
const scene = (seconds: number, moments: Moments, after = 'smile'): Look => ({
  seconds,
  loop: false,
  moments: [...moments, [seconds - 0.4, after]],
});
/**
 * Goes round instead of ending, so nothing is added to the list, while `moment` and `scene` both
 * close it with an entry of their own. The seam is therefore up to the list: the last expression
 * runs until `seconds`, and the one at 0 follows it. Joy from 6 to 8 and joy again at 0 hides the
 * seam; sad at 0 and shy at 4.4, in a mood of 6 seconds, gives a change there in each round. All
 * the moods below begin at 0, so a round opens with an expression of its own.
 */
const mood = (seconds: number, moments: Moments): Look => ({ seconds, loop: true, moments });

/** Opens wide for a bite and chews with pleasure. */
const bite = (t: number, chewing = 1): Moments => [
  [t - 0.3, 'bite'],
  [t + 0.1, 'chew'],
  [t + 0.1 + chewing, 'joy'],
];

/**
 * Keys and expressions are plain strings here, so a misspelt one still compiles. `scene` is for
 * looks tied to a movement: its closing smile sits 0.4 seconds before the end and shifts with
 * `seconds`, but the times inside the list do not, so a new length means going over them by hand.
 * `bite` counts from the bite itself: in eat501, bite(1.7, 0.5) gives 'bite' at 1.4, 'chew' at 1.8
 * and 'joy' at 2.3, and the smile follows at 3.8 - 0.4 = 3.4.
 */
export const faces: Record<string, Look> = {
  'lian_anim-face_weixao': mood(9, [[0, 'smile']]),
  'lian_anim-face_kaixin': mood(8, [
    [0, 'joy'],
    [1.8, 'cheer'],
    [3, 'smile'],
    [6, 'joy'],
  ]),
  'lian_anim-face_show01': moment([[0, 'cheer'], [1.2, 'joy']]),
  'lian_anim-face_show02': moment([[0, 'wink'], [0.9, 'joy']]),
  'lian_anim-face_zhayan': moment([[0.1, 'wink']], 0.8),
  'face_zjm_come-face_zjm_come': moment([[0, 'surprised'], [0.7, 'smile'], [1.6, 'joy'], [3.2, 'smile'], [3.6, 'wink']], 4.3),
  'face_zhanshi-face_zhanshi': mood(9, [[0, 'smile'], [2.8, 'wink'], [3.8, 'smile'], [5.8, 'cheer'], [7.4, 'joy']]),
  'face_jiesuan-face_jiesuan': moment([[0, 'smile'], [1.4, 'think'], [2.4, 'surprised']], 3.6),
  'face_chenggong-face_chenggong': moment([[0, 'surprised'], [0.4, 'cheer'], [1.4, 'joy']], 3.4),
  'face_chenggong-face_shibai': moment([[0.1, 'surprised'], [0.5, 'sad'], [2.3, 'shy'], [3, 'brave']], 4),
  'face_chenggong-face_nanguo': mood(6, [[0, 'sad'], [4.4, 'shy']]),
  'face_chenggong-face_xihuan02': moment([[0, 'wink'], [1, 'joy']], 3),
  'face_gongji-pose_gongji01': mood(8, [[0, 'brave']]),
  'face_gongji-pose_gongji02': moment([[0, 'brave'], [0.8, 'shout'], [1.6, 'cheer']]),
  'face_haixiu-face_haixiu': moment([[0, 'shy'], [1.4, 'smile'], [1.9, 'shy']], 3.4),
  'face_phb-face_phb01': moment([[0, 'smile'], [1.4, 'wink'], [2.2, 'joy']], 3.6),
  'face_phb-face_phb02': moment([[0, 'cheer'], [1.2, 'smile'], [1.9, 'joy']], 3.2),
  'face_phb-face_phb03': moment([[0, 'cheer'], [1.4, 'joy'], [2.4, 'shy']], 3.6),
  'face_shengji-face_shengji': moment([[0, 'surprised'], [0.6, 'cheer'], [1.5, 'joy'], [2.5, 'cheer']], 3.6),
  'face_sikao-face_sikao': moment([[0, 'think'], [3.4, 'surprised'], [3.9, 'cheer']], 5.2),

  'face_chi-face_chi_idle': mood(9, [[0, 'smile'], [3, 'think'], [4.2, 'smile'], [6.4, 'joy'], [7.4, 'smile']]),
  'face_chi-face_baole_idle': mood(8, [[0, 'full'], [4.6, 'smile'], [6, 'full']]),
  'face_chi-face_ele01': scene(3.8, [[0, 'surprised'], [0.5, 'hungry'], [1.4, 'shy']]),
  'face_chi-face_ele02': scene(4.3, [[0, 'hungry'], [1.9, 'sad'], [3, 'think']]),

  'face_eat-eat501': scene(3.8, [[0, 'smile'], ...bite(1.7, 0.5)]),
  'face_eat-eat502': scene(4.3, [[0, 'smile'], [1.3, 'bite'], [1.55, 'chew'], [1.75, 'bite'], [2, 'chew'], [2.2, 'bite'], [2.45, 'chew'], [3, 'shy'], [3.5, 'joy']]),
  'face_eat-eat503': scene(4.3, [[0, 'think'], [1.8, 'smile'], ...bite(2.5, 0.4), [3, 'surprised'], [3.4, 'joy']]),
  'face_eat-eat504': scene(4.3, [[0, 'think'], ...bite(2.3, 0.5), [2.8, 'joy']]),
  'face_eat-eat505': scene(4.3, [[0, 'smile'], [1.3, 'surprised'], [1.7, 'sip'], [2.7, 'chew'], [3.1, 'full']]),
  'face_eat-eat506': scene(4.3, [[0, 'smile'], [1.1, 'surprised'], ...bite(2, 0.3), [2.3, 'surprised'], [3, 'joy']]),
  'face_eat-eat507': scene(4.3, [[0, 'smile'], [1.2, 'sip'], [1.7, 'hunt'], [2.7, 'surprised'], [3, 'joy']]),
  'face_eat-eat508': scene(4.3, [[0, 'smile'], [1.2, 'lick'], [1.5, 'cold'], [2.4, 'joy'], [2.8, 'lick'], [3.1, 'joy']]),
  'face_eat-eat509': scene(4.3, [[0, 'smile'], [1.3, 'cheer'], [2.1, 'smile'], ...bite(2.5, 0.6)]),
  'face_eat-eat510': scene(4.3, [[0, 'smile'], [1.2, 'bite'], [1.5, 'sip'], [2.5, 'surprised'], [2.8, 'chew'], [3.3, 'joy']]),
  'face_eat-eat511': scene(4.3, [[0, 'smile'], [1.25, 'open1'], [1.5, 'open2'], [1.75, 'bite'], [2.1, 'smile'], [2.45, 'bite'], [2.7, 'chew'], [3.4, 'joy']]),
  'face_eat-eat512': scene(4.3, [[0, 'smile'], [1.4, 'bite'], [1.75, 'chew'], [2.4, 'bite'], [2.65, 'bliss']]),

  'face_click-head01': moment([[0, 'surprised'], [0.7, 'shy'], [1.5, 'joy']], 2.6),
  'face_click-head02': moment([[0, 'bliss'], [2, 'joy']], 3),
  'face_click-head03': moment([[0, 'brave'], [1.1, 'wink']], 1.8),
  'face_click-body01': moment([[0, 'surprised'], [0.3, 'joy']], 2.9),
  'face_click-body02': moment([[0, 'cheer'], [1.2, 'joy']], 2.6),
  'face_click-body03': moment([[0, 'pout'], [1.5, 'joy']], 2.9),
  'face_click-foot01': moment([[0, 'surprised'], [1, 'joy']], 2.4),
  'face_click-foot02': moment([[0, 'brave'], [1, 'smile'], [2.2, 'wink']], 2.9),
  'face_click-foot03': moment([[0, 'think'], [0.9, 'surprised'], [2.3, 'shy'], [2.8, 'joy']], 3.5),

  'face_dance-dance01': moment([[0, 'joy']], 1.6),
  'face_dance-dance02': moment([[0, 'song'], [0.5, 'smile'], [0.9, 'song'], [1.5, 'joy']], 2.2),
  'face_dance-dance03': moment([[0.1, 'wink']], 0.9),
  'face_dance-dance04': moment([[0, 'surprised'], [0.6, 'cheer']], 1.8),
  'face_dance-dance05': moment([[0, 'shy']], 1.6),
  'face_dance-dance06': moment([[0, 'brave'], [1, 'shout']], 1.8),
  'face_dance-dance07': moment([[0, 'think'], [1, 'cheer']], 2),
  'face_dance-dance08': moment([[0, 'cheer'], [1, 'joy']], 2.4),
};
