import { dirname } from 'node:path';
import { rowsOf } from '../../script/qzframework/cfg/rows';
import type { Source } from './code';
import { type Finding, missing } from './finding';

/**
 * Whether code knows a name such as "vDanceScene.clickMusic": it stands there whole, or a file puts it together from
 * its beginning and a word of its folder. Some names end in an id that the code puts there itself.
 */
function isKnown(name: string, code: Source[]): boolean {
  const stem = name.replace(/\d+$/, '');
  return code.some(({ path, text }) => {
    if (text.includes(stem)) return true;
    return [...text.matchAll(/`(v\w+\.\w*)\$\{/g)].some(([, start]) => {
      if (!stem.startsWith(start)) return false;
      const word = new RegExp(`\\b${stem.slice(start.length)}(?![a-z])`);
      return code.some((other) => dirname(other.path) === dirname(path) && word.test(other.text));
    });
  });
}

/** The nodes and events that steps of the tutorial wait for must be known to the code, or a step never ends. */
export function checkGuide(code: Source[]): Finding[] {
  return rowsOf('guide_db').flatMap(({ id, bindNodeName, dragNodeName, preEventId, finishEventId }) =>
    [bindNodeName, dragNodeName, ...preEventId, ...finishEventId]
      .filter((name) => name && !isKnown(name, code))
      .map((name) => missing(`guide name ${name}`, `guide_db ${id}`)),
  );
}
