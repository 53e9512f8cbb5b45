import type { Row } from '../../script/qzframework/cfg/accessors';
import { mgrCfg } from '../../script/qzframework/cfg/mgrCfg';
import { rowsOf } from '../../script/qzframework/cfg/rows';
import { seeded } from '../chance';
import type { Finding } from './finding';

/**
 * Plays the commissions as children would, with the parts that one owns by then: who looks at the wanted icons
 * passes, who doesn't look passes seldom, and no score runs over the end of the result bar.
 */
const TRIES = 5000;
const BAR_END = 152;
/** How many of a hundred pass. */
const LEAST_FITTING = 95;
const MOST_THOUGHTLESS = 20;
const MOST_THOUGHTLESS_AT_FIRST = 25;

type Part = Row<'part_db'>;
type Stage = Row<'stage_db'>;

const TYPES = [1, 2, 3, 4, 5, 6, 7, 8];
const TAGS = [1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11] as const;
const scoreOf = (stage: Stage, part: Part): number =>
  TAGS.reduce((sum, tag) => sum + part[`score${tag}`] * stage.tagWeights[tag - 1], 0) *
  (stage.typeWeights[part.type - 1] ?? 0);
const sum = (numbers: number[]): number => numbers.reduce((total, number) => total + number, 0);

/** The two tags that weigh most: those whose icons the player sees. */
const topTwo = (weights: number[]): number[] =>
  [...weights.keys()].sort((a, b) => weights[b] - weights[a] || a - b).slice(0, 2);

/** How well the icons that a part shows meet the two wanted ones. */
function rankOf(stage: Stage, part: Part): number {
  const shown = topTwo(TAGS.slice(0, 10).map((tag) => part[`score${tag}`]));
  const [first, second] = topTwo(stage.tagWeights);
  return (shown.includes(first) ? 2 : 0) + (shown.includes(second) ? 1 : 0);
}

export function checkScoring(): Finding[] {
  const found: Finding[] = [];
  const chance = seeded(1);
  const pick = <T>(list: T[]): T => list[Math.floor(chance() * list.length)]!;
  const defaults = new Set(rowsOf('part_type_db').map(({ defaultPartId }) => defaultPartId));
  const parts = rowsOf('part_db').filter(({ type }) => TYPES.includes(type));
  const owned = new Set(parts.filter(({ bDefaultHave }) => bDefaultHave));

  for (const stage of rowsOf('stage_db').filter(({ id }) => id < 1000)) {
    const at = `stage_db ${stage.id}`;
    /** By part type: the scores of the parts to choose from, and that of going without. */
    const slots = TYPES.map((type) => {
      const mine = [...owned].filter((part) => part.type === type);
      const choices = mine.filter(({ id }) => !defaults.has(id));
      const best = Math.max(0, ...choices.map((part) => rankOf(stage, part)));
      const fitting = best ? choices.filter((part) => rankOf(stage, part) === best) : [];
      return {
        bare: sum(mine.filter(({ id }) => defaults.has(id)).map((part) => scoreOf(stage, part))),
        any: choices.map((part) => scoreOf(stage, part)),
        fitting: fitting.map((part) => scoreOf(stage, part)).sort((a, b) => b - a),
      };
    });
    const passes = (choose: (slot: (typeof slots)[number]) => number | undefined) => {
      let passed = 0;
      for (let count = 0; count < TRIES; count++) {
        if (sum(slots.map((slot) => choose(slot) ?? slot.bare)) >= stage.passScore) passed++;
      }
      return Math.round((100 * passed) / TRIES);
    };
    // She takes a part that shows the wanted icons, mostly the one that the panel lists first.
    const fitting = passes(({ fitting: list }) =>
      list.length < 2 || chance() < 0.65 ? list[0] : pick(list.slice(1)),
    );
    const thoughtless = passes(({ any }) => (any.length ? pick(any) : undefined));
    const top = sum(slots.map(({ bare, any }) => Math.max(bare, ...any)));
    if (fitting < LEAST_FITTING) {
      found.push(
        `${at}, passScore: who wears what is wanted passes in ${fitting} %, and must in ${LEAST_FITTING}: lower it`,
      );
    }
    const most = stage.id === 1 ? MOST_THOUGHTLESS_AT_FIRST : MOST_THOUGHTLESS;
    if (thoughtless > most) {
      found.push(
        `${at}, passScore: who wears anything passes in ${thoughtless} %, ${most} at most: raise it, or the wanted styles in tagWeights`,
      );
    }
    if (top > BAR_END)
      found.push(
        `${at}, tagWeights: the best score, ${Math.round(top)}, overshoots the bar, which ends at ${BAR_END}: lower them`,
      );
    for (const part of parts) if (stage.passReward.some(([item]) => item === part.id)) owned.add(part);
  }
  return [...found, ...checkWishes(), ...checkTutorial(parts)];
}

/** The words by which a wish names the styles, in the order of `part_tag_db`. */
const STYLE_WORDS = [
  /甜/,
  /优雅/,
  /活泼/,
  /帅/,
  /复古/,
  /清新|清爽|清清爽爽/,
  /高贵/,
  /可爱/,
  /运动|跑/,
  /星空/,
  /自然/,
];

/** She can only dress for what she is told. */
function checkWishes(): Finding[] {
  const nameOf = (index: number) => mgrCfg.get_from_part_tag_db(index + 1, 'name');
  return rowsOf('stage_db').flatMap(({ id, desc, tagWeights }) => {
    const named = [...STYLE_WORDS.keys()].filter((index) => STYLE_WORDS[index].test(desc));
    const heaviest = [...tagWeights.keys()].sort((a, b) => tagWeights[b] - tagWeights[a]);
    const counted = heaviest.slice(0, Math.max(named.length, id < 1000 ? 2 : 1));
    if (counted.every((index) => named.includes(index))) return [];
    return `stage_db ${id}, desc: it names ${named.map(nameOf).join(', ') || 'no style'}; tagWeights counts ${counted.map(nameOf).join(', ')} most`;
  });
}

/** The tutorial leads through these parts; each must be the first of its list, and together they must do. */
function checkTutorial(parts: Part[]): Finding[] {
  const stage = mgrCfg.get_from_stage_db(1)!;
  const led = [12001, 11001, 13001].map((id) => mgrCfg.get_from_part_db(id)!);
  const score = sum(led.map((part) => scoreOf(stage, part)));
  const found = score < stage.passScore ? ['the outfit of the tutorial fails'] : [];
  for (const part of led) {
    const others = parts.filter(({ type, bDefaultHave }) => type === part.type && bDefaultHave);
    if (others.some((other) => scoreOf(stage, other) > scoreOf(stage, part))) {
      found.push(`the tutorial points at part ${part.id}, which isn't the first of its list`);
    }
  }
  return found;
}
