import type { Source } from './code';
import { type Finding, missing } from './finding';
import { rows } from './rules';

/** The nodes and events that steps of the tutorial wait for must be known to the code, or a step never ends. */
export function checkGuide(code: Source[]): Finding[] {
  const all = code.map(({ text }) => text).join('\n');
  return rows('guide_db').flatMap(({ id, bindNodeName, dragNodeName, preEventId, finishEventId }) =>
    [bindNodeName, dragNodeName, ...preEventId, ...finishEventId]
      // Some names end in an id that the code puts there itself.
      .filter((name) => name && !all.includes(name.replace(/\d+$/, '')))
      .map((name) => missing(`guide name ${name}`, `guide_db ${id}`)),
  );
}
