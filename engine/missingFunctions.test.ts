import { expect, test } from 'vitest';
import { FUNCTIONS } from './missingFunctions';

const [[, globals], [, ofObject], [, ofArray], [, ofNumbers], [, ofString]] = FUNCTIONS;
const list = [4, 7, 4, 1];
const isFour = (entry: number) => entry === 4;
const isNine = (entry: number) => entry === 9;

test.each<[name: string, functions: object, owner: unknown, given: unknown[]]>([
  ['at', ofArray, list, [-1]],
  ['at', ofArray, list, [1]],
  ['at', ofArray, [], [-1]],
  ['findLast', ofArray, list, [isFour]],
  ['findLast', ofArray, list, [isNine]],
  ['findLastIndex', ofArray, list, [isFour]],
  ['findLastIndex', ofArray, list, [isNine]],
  ['at', ofNumbers, Uint8Array.of(4, 7), [-1]],
  ['at', ofString, 'a.b.c', [-1]],
  ['replaceAll', ofString, 'a.b.c', ['.', '-']],
  ['replaceAll', ofString, 'a.b.c', [/[ac]/g, '<$&>']],
  ['hasOwn', ofObject, Object, [{ a: undefined }, 'a']],
  ['hasOwn', ofObject, Object, [{}, 'toString']],
  ['structuredClone', globals, globalThis, [{ list: [1, { deep: null }] }]],
])('%s does what that of new browsers does', (name, functions, owner, given) => {
  const call = (place: object) => Reflect.apply(Reflect.get(place, name), owner, given);
  expect(call(functions)).toEqual(call(Object(owner)));
});
