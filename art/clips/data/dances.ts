/** The dances to the songs. Tempo, bars and parts come from the scores. */

export interface Dance {
  /** Its name in danceInfo.json. */
  name: string;
  /** A file of `sound/data/scores`. */
  score: string;
  /** Bars that the steps of a part take, over and over. */
  phrase: number[];
  /** Clips for steps of one bar, and of two. */
  short: string[];
  long: string[];
  /** The last step, which ends with the song, and its bars. */
  last: [clip: string, bars: number];
  /** Fills the air around her in the part named `chorus`, and at the end. */
  effect: string;
  chorus: string;
}

const pop = (...numbers: number[]): string[] => numbers.map((n) => `dance_pop-dance_pop${String(n).padStart(2, '0')}`);
const waltz = (...numbers: number[]): string[] => numbers.map((n) => `dance_waltz-dance_waltz0${n}`);
const final = (n: number, bars = 2): Dance['last'] => [`dance_final-dance_final0${n}`, bars];
/** Actions of the merge board. */
const own = (...numbers: number[]): string[] => numbers.map((n) => `dance_${n}-dance_${n}`);
const ownLast = (n: number): Dance['last'] => [own(n)[0], 2];

/** The board's actions are too slow for a quick song; the short ones fit two of its bars. */
const QUICK = { phrase: [1, 1, 1, 1, 1, 1, 2], long: own(4301, 4312, 4101), chorus: 'B' };
const WALTZ = { phrase: [2], short: [], chorus: 'B' };
/**
 * The dances of `dance_preview_db`, which counts how many of their steps the player has: they are made of the board's
 * actions alone, each of higher ones than the dance before.
 */
const OWNED = { phrase: [2], short: [], chorus: 'B' };

export const dances: Dance[] = [
  { name: 'dance01', score: 'song07', ...WALTZ, long: waltz(1, 2, 6, 3, 7, 4, 8, 5), last: final(3, 4), effect: 'e_wt_huaban' },
  { name: 'dance02', score: 'song05', ...QUICK, short: pop(1, 11, 6, 7, 3, 9, 10), last: final(1), effect: 'e_wt_paopao' },
  { name: 'dance03', score: 'song16', ...QUICK, short: pop(12, 5, 1, 8, 3, 2, 9), last: final(2), effect: 'e_wt_star' },
  { name: 'dance04', score: 'song20', ...QUICK, short: pop(4, 8, 2, 5, 7, 3, 11), last: final(4), effect: 'e_wt_paopao' },
  { name: 'dance05', score: 'song11', ...QUICK, short: pop(10, 9, 4, 3, 7, 6, 12), last: final(1), effect: 'e_wt_yumao' },
  { name: 'dance06', score: 'song08', ...OWNED, phrase: [2, 1, 1, 2], short: own(4101, 4201, 4301), long: own(4102, 4202, 4302), last: ownLast(4102), effect: 'e_wt_heart' },
  { name: 'dance07', score: 'song15', ...QUICK, short: pop(9, 4, 2, 1, 8, 12, 5), last: final(2), effect: 'e_wt_yumao' },
  { name: 'dance08', score: 'song10', ...OWNED, long: own(4103, 4203, 4303, 4104, 4204, 4304, 4202), last: ownLast(4303), effect: 'e_wt_huaban' },
  { name: 'dance09', score: 'song17', ...OWNED, phrase: [2, 2, 1, 1, 2], short: own(4201, 4301), long: own(4105, 4205, 4305, 4106, 4206), last: ownLast(4306), effect: 'e_wt_star' },
  { name: 'dance10', score: 'song13', ...WALTZ, long: waltz(8, 6, 3, 1, 5, 7), last: final(5), effect: 'e_wt_snow' },
  { name: 'dance11', score: 'song09', ...OWNED, phrase: [1, 2, 2, 2, 1], short: own(4201, 4101), long: own(4107, 4207, 4307, 4108, 4208), last: ownLast(4308), effect: 'e_wt_yumao' },
  { name: 'dance12', score: 'song06', ...OWNED, long: own(4109, 4209, 4309, 4110, 4210, 4306, 4207), last: ownLast(4310), effect: 'e_wt_star' },
  { name: 'dance13', score: 'song14', ...OWNED, phrase: [1, 2, 2, 2, 1], short: own(4201, 4312), long: own(4111, 4211, 4311, 4112, 4212), last: ownLast(4111), effect: 'e_wt_snow' },
  { name: 'dance14', score: 'song19', ...QUICK, short: pop(8, 4, 5, 10, 2, 7, 1), last: final(6), effect: 'e_wt_paopao' },
  { name: 'dance15', score: 'song18', ...OWNED, long: own(4113, 4213, 4313, 4114, 4214, 4314, 4109), last: ownLast(4113), effect: 'e_wt_star' },
  { name: 'dance16', score: 'song21', ...OWNED, phrase: [2, 2, 1, 1, 2], short: own(4312, 4301), long: own(4114, 4215, 4315, 4113, 4214), last: ownLast(4115), effect: 'e_wt_huaban' },
  { name: 'dance17', score: 'song12', ...QUICK, short: pop(8, 2, 12, 4, 7, 5, 10), last: final(2), effect: 'e_wt_star', chorus: 'D' },
  { name: 'dance18', score: 'song22', ...QUICK, short: pop(1, 6, 3, 7, 11, 8, 12), last: final(3, 3), effect: 'e_wt_heart' },
];
