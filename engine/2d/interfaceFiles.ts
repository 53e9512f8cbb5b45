import { loader } from '../core/loader';
import { loadAtlasMap } from './atlasMap';
import { loadFonts, type WebFont } from './fonts';
import type { Template } from './sceneFile';
import { useTemplates } from './templates';
import { type StyleSheet, useStyles } from './textStyles';

const json = <T>(path: string) => loader.promise<T>(path, 'json');

/**
 * Loads a group of the game's fonts: 'first' (what the loading screen writes) or 'game' (all texts of the game).
 * Texts on the screen change over by themselves.
 */
export async function loadFontGroup(group: 'first' | 'game'): Promise<void> {
  const groups = await json<Record<string, WebFont[]>>('res/font/fonts.json');
  await loadFonts(Object.values(groups?.[group] ?? []));
}

/** Loads what scene files stand on: the map of pictures, text styles and templates. The first fonts follow. */
export async function loadInterface(): Promise<void> {
  void loadFontGroup('first');
  const atlasMap = new Promise<void>((done) => loadAtlasMap('res/fileconfig.json', done));
  const [styles, templates] = await Promise.all([
    json<StyleSheet>('res/ui/styles.json'),
    json<Record<string, Template>>('res/ui/templates.json'),
    atlasMap,
  ]);
  if (styles) useStyles(styles);
  if (templates) useTemplates(templates);
}
