/** The dances to the songs: which music, which bars, which steps. */

export interface Dance {
  /** Number of the song as the tables count it. */
  song: number;
  bpm: number;
  /** Beats in a bar. */
  meter: number;
  /** Parts of the music and their bars; parts of one name are danced alike. */
  form: [string, number][];
  /** Bars on which a new step begins, counted from 0; the last one is the final pose. */
  steps: number[];
  /** Steps of one bar and of two bars that suit the music. */
  short: string[];
  long: string[];
  final: number;
}

const pop = (...numbers: number[]): string[] => numbers.map((n) => `dance_pop-dance_pop${String(n).padStart(2, '0')}`);
const waltz = (...numbers: number[]): string[] => numbers.map((n) => `dance_waltz-dance_waltz0${n}`);
const own = (...numbers: number[]): string[] => numbers.map((n) => `dance_${n}-dance_${n}`);

const bars = (first: number, last: number, left: (bar: number) => boolean = () => false): number[] =>
  Array.from({ length: last - first + 1 }, (_, i) => first + i).filter((bar) => !left(bar));
/** Every fourth bar belongs to the long step before it. */
const phrases = (first: number, last: number, until: number): number[] =>
  bars(first, last, (bar) => bar < until && (bar - first) % 4 === 3);

export const dances: Dance[] = [
  { song: 5, bpm: 138, meter: 3, form: [['I', 4], ['A', 16], ['B', 16], ['A', 16]], steps: [...bars(4, 48, (bar) => bar % 2 === 1), 51], short: [], long: waltz(1, 2, 6, 3, 7, 4, 8, 5), final: 3 },
  { song: 6, bpm: 120, meter: 4, form: [['I', 2], ['A', 8], ['B', 8], ['M', 4], ['B', 8], ['E', 2]], steps: phrases(2, 30, 10), short: [...pop(1, 11, 6, 7, 3), ...own(4101)], long: own(4107, 4106), final: 1 },
  { song: 7, bpm: 132, meter: 4, form: [['I', 2], ['A', 8], ['B', 8], ['A', 8], ['A', 8], ['E', 2]], steps: phrases(2, 35, 30), short: [...pop(12, 5, 1, 8), ...own(4201)], long: own(4210, 4206, 4305, 4202), final: 2 },
  { song: 8, bpm: 140, meter: 4, form: [['I', 2], ['A', 12], ['B', 12], ['A', 12]], steps: phrases(2, 37, 34).filter((bar) => bar !== 3), short: pop(4, 8, 2, 5, 7, 3), long: own(4303, 4205, 4208), final: 4 },
  { song: 9, bpm: 132, meter: 4, form: [['I', 2], ['A', 8], ['A', 8], ['B', 8], ['A', 8], ['E', 2]], steps: phrases(2, 35, 30), short: [...pop(10, 9, 4, 3, 7), ...own(4201)], long: own(4209, 4304, 4203, 4110), final: 1 },
  { song: 10, bpm: 108, meter: 4, form: [['I', 2], ['A', 8], ['B', 8], ['A', 8], ['E', 2]], steps: bars(2, 27), short: [...own(4301, 4312), ...pop(6, 11, 10, 7)], long: own(4112, 4307), final: 6 },
  { song: 11, bpm: 126, meter: 4, form: [['I', 4], ['A', 8], ['B', 8], ['A', 8], ['E', 2]], steps: bars(4, 29), short: [...pop(9, 4, 2, 1, 8, 12), ...own(4312)], long: own(4103, 4106), final: 2 },
  { song: 12, bpm: 116, meter: 4, form: [['I', 2], ['A', 8], ['B', 8], ['C', 4], ['A', 8], ['E', 2]], steps: phrases(2, 31, 14), short: [...pop(10, 7, 3, 9), ...own(4312, 4301)], long: own(4111, 4310), final: 4 },
  { song: 13, bpm: 106, meter: 4, form: [['I', 2], ['A', 8], ['B', 8], ['A', 8], ['E', 2]], steps: bars(2, 27), short: pop(9, 2, 4, 12, 10, 3, 5, 7), long: own(4110, 4203), final: 1 },
  { song: 14, bpm: 100, meter: 3, form: [['I', 4], ['A', 8], ['A', 8], ['B', 8], ['A', 8], ['E', 2]], steps: [...bars(4, 34, (bar) => bar % 2 === 1), 37], short: [], long: waltz(8, 6, 3, 1, 5, 7), final: 5 },
  { song: 15, bpm: 116, meter: 4, form: [['I', 2], ['A', 8], ['B', 8], ['A', 8], ['E', 2]], steps: bars(2, 27), short: [...pop(5, 8, 1, 12, 7), ...own(4201)], long: own(4214, 4207), final: 2 },
  { song: 16, bpm: 118, meter: 4, form: [['I', 4], ['A', 8], ['B', 8], ['C', 4], ['B', 8], ['E', 2]], steps: phrases(4, 33, 16), short: pop(3, 2, 1, 7, 4, 6, 8), long: own(4306, 4114), final: 1 },
  { song: 17, bpm: 116, meter: 4, form: [['I', 2], ['A', 8], ['B', 8], ['A', 8], ['E', 2]], steps: bars(2, 27), short: [...own(4201), ...pop(12, 8, 3, 7, 5)], long: own(4211, 4215), final: 4 },
  { song: 18, bpm: 134, meter: 4, form: [['I', 2], ['A', 8], ['B', 8], ['A', 8], ['B', 8], ['E', 2]], steps: phrases(2, 35, 30), short: pop(8, 4, 5, 10, 2, 7), long: own(4209, 4212, 4213, 4302), final: 2 },
  { song: 19, bpm: 116, meter: 4, form: [['I', 4], ['A', 8], ['B', 8], ['K', 4], ['B', 8], ['E', 2]], steps: phrases(4, 33, 16), short: [...pop(6, 10, 11, 9, 7), ...own(4301)], long: own(4109, 4115), final: 5 },
  { song: 20, bpm: 104, meter: 4, form: [['I', 2], ['A', 8], ['B', 8], ['A', 8], ['E', 2]], steps: bars(2, 27), short: [...own(4312, 4301, 4101), ...pop(6, 1, 10, 7)], long: own(4113, 4314), final: 6 },
  { song: 21, bpm: 128, meter: 4, form: [['I', 4], ['A', 8], ['U', 4], ['D', 8], ['K', 4], ['D', 8], ['E', 2]], steps: phrases(4, 36, 28), short: [...pop(8, 2, 12, 4, 7, 5), ...own(4312)], long: own(4311, 4315, 4309, 4213), final: 2 },
  { song: 22, bpm: 126, meter: 4, form: [['I', 4], ['A', 8], ['B', 8], ['K', 4], ['A', 8], ['E', 3]], steps: phrases(4, 34, 20), short: [...pop(1, 6, 3, 7, 11, 8), ...own(4101)], long: own(4114, 4106, 4208, 4115), final: 3 },
];

/** Over the first bars, before the tune begins. */
export const OPENING = own(4102, 4104);

/** Fills the three bars before the end of a waltz. */
export const LINGER = 'dance_4113-dance_4113';
