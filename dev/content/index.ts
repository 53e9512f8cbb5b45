import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import * as fontkit from 'fontkit';
import type { WebFont } from '../../engine/2d/fonts';
import { buildTables } from '../tables';
import { loadDesignTables } from '../tables/loadDesignTables';
import { PROJECT } from '../tables/readTables';
import { checkCode, codeTexts, readSources } from './code';
import { checkClipEnds, checkDances } from './dances';
import { type Finding, missing } from './finding';
import { checkGuide } from './guide';
import { checkFiles, checkReferences } from './references';
import { readJson } from './resources';
import { checkNamedRows, checkPlay, checkQuestions } from './rules';
import { checkBubbleStages, readScenes } from './scenes';
import { checkScoring } from './scoring';
import { checkStories } from './stories';
import { checkTexts, tableTexts } from './texts';
import { allViews, checkMembers, checkScreens, checkViews, registeredViews } from './views';
import { checkWardrobe } from './wardrobe';

/** Loads the tables as the game does; what it would complain about is a fault here. */
function checkTables(): Finding[] {
  const { warn, log } = console;
  const complaints: string[] = [];
  console.warn = (...words: unknown[]) => complaints.push(words.join(' '));
  try {
    loadDesignTables((line) => {
      if (line.startsWith('[警告]') && !line.endsWith('数据为空')) complaints.push(line);
    });
  } finally {
    Object.assign(console, { warn, log });
  }
  return complaints;
}

/** Vowels with the marks of the four tones, as questions write them, and signs of arithmetic. */
const PINYIN_SIGNS = 'āáǎàōóǒòēéěèīíǐìūúǔùüǖǘǚǜ×÷';

/**
 * Whatever a player may read must be in the fonts that the game brings from the start, in both weights. Rare signs
 * of another font come too late for the game's own texts.
 */
function checkFonts(written: { path: string; text: string }[]): Finding[] {
  const { first, game } = readJson<Record<'first' | 'game', WebFont[]>>('res/font/fonts.json');
  const drawnBy = (weight: number) =>
    new Set(
      [...first, ...game]
        .filter((font) => font.weight === weight)
        .flatMap(
          ({ file }) => (fontkit.create(readFileSync(join(PROJECT, file))) as fontkit.Font).characterSet,
        ),
    );
  const [read, shouted] = [drawnBy(700), drawnBy(900)];
  const lacking = new Map<string, string>();
  const check = (text: string, where: string) => {
    for (const character of text) {
      const code = character.codePointAt(0)!;
      if (character > ' ' && !(read.has(code) && shouted.has(code))) lacking.set(character, where);
    }
  };
  tableTexts(check);
  check(PINYIN_SIGNS, 'pinyin questions');
  for (const { path, text } of written) check(text, path);
  return [...lacking].map(([character, where]) => missing(`character "${character}"`, where));
}

/** Everything that one part of the game names and another must hold, by subject. A fresh clone has no built tables yet. */
export function checkContent(): Record<string, Finding[]> {
  buildTables();
  const tables = checkTables();
  const { scenes, found } = readScenes();
  const code = readSources();
  const sceneTexts = [...scenes.values()].flatMap(({ path, texts }) => texts.map((text) => ({ path, text })));
  return {
    'tables build without a complaint': tables,
    'what tables name exists': [...checkReferences(), ...checkNamedRows()],
    'files behind the tables exist': checkFiles(),
    'clothes can be had, and suits are whole': checkWardrobe(),
    'stages, tasks and boards can be played': checkPlay(),
    'commissions are fair': checkScoring(),
    'dances have steps, and clips end where something waits for it': [...checkDances(), ...checkClipEnds()],
    'the tutorial points at what exists': checkGuide(code),
    'stories can be read to their end': checkStories(),
    'questions have one right answer': checkQuestions(),
    'texts fit where they stand': checkTexts(),
    'scene files name what exists': [...found, ...checkBubbleStages(scenes)],
    'views find their nodes': [...checkViews(scenes, allViews), ...checkMembers(code, allViews)],
    'every scene and dialog can be looked at': checkScreens(registeredViews),
    'what code names exists': checkCode(code),
    'fonts hold every character': checkFonts([...sceneTexts, ...codeTexts(code)]),
  };
}
