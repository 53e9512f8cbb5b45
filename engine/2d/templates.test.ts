import { readFileSync } from 'node:fs';
import { afterAll, expect, it, vi } from 'vitest';
import { registerClass, Script } from '../core';
import { frameOf } from './atlasMap';
import { buildScene, Image, type Node2D, type Template, useAtlasMap, useStyles, useTemplates } from './index';

const read = (file: string) =>
  JSON.parse(readFileSync(new URL(`../../res/${file}`, import.meta.url), 'utf8'));
const templates: Record<string, Template> = read('ui/templates.json');
useAtlasMap(read('fileconfig.json'));
useStyles(read('ui/styles.json'));
useTemplates(templates);
for (const name of ['Arrive', 'Backdrop', 'Pulse', 'Turn'])
  registerClass(`script/qzframework/component/${name}`, Script);

const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
afterAll(() => warn.mockRestore());

const pictures = (node: Node2D): string[] => [
  ...(node instanceof Image && node.skin && node.skin !== 'none' ? [node.skin] : []),
  ...node.children.flatMap(pictures),
];

it.each(Object.keys(templates))('the template %s stands on pictures and styles that exist', (use) => {
  for (const size of [
    [576, 1024],
    [768, 1280],
  ] as [number, number][]) {
    const root = buildScene({ size, children: [{ use, text: '你好' }] }, use);
    expect(root.numChildren).toBe(1);
    expect(pictures(root).filter((skin) => !frameOf(skin))).toEqual([]);
  }
  expect(warn.mock.calls).toEqual([]);
});

it('dialogs take the widest frame that the stage has room for', () => {
  const width = (stageWidth: number, w: number) =>
    buildScene({ size: [stageWidth, 1024], children: [{ use: 'dialog', w }] }).getChildAt(0)!.width;
  expect([width(576, 690), width(660, 690), width(768, 690), width(768, 530)]).toEqual([530, 610, 690, 530]);
});
