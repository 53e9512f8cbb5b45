/*
 * Checks the line breaker alone, then the size and place that labels report right after a change.
 * The label numbers rest on a full-width sign being as wide as the font size.
 */
import { describe, expect, it } from 'vitest';
import { Box, Label } from './index';
import { wrapText } from './textWrap';

describe('wrapped text', () => {
  // Each sign counts as 1, so the room in each row is a number of signs.
  const width = (text: string) => [...text].length;
  it.each([
    ['ends a line after any Chinese sign', '今天想跳什么舞', 3, '今天想\n跳什么\n舞'],
    ['leaves no sign alone after a long line', '陪我亮一次，好吗？', 7, '陪我亮一次，\n好吗？'],
    ['never begins one with a closing sign', '今天，想跳', 2, '今\n天，\n想跳'],
    ['never ends one with an opening sign', '今天（想）', 3, '今天\n（想）'],
    ['keeps words whole, and drops the space between lines', 'put on shoes', 6, 'put on\nshoes'],
    ['keeps the breaks that are there', 'ab\ncd', 9, 'ab\ncd'],
  ])('%s', (_name, text, room, wrapped) => {
    expect(wrapText(text, room, width)).toBe(wrapped);
  });
});

describe('a label', () => {
  it('knows its size at once after each change, and stands on its anchor', () => {
    const parent = new Box().size(500, 100);
    const label = parent.addChild(new Label('恭喜'));
    label.fontSize = 50;
    label.anchorX = 0.5;
    label.edges = { right: 20 };
    // The right edge gives x = 500 - 20 - (100 - 50) = 430.
    expect(label).toMatchObject({ width: 100, pivotX: 50, x: 430 });
    label.text = '恭喜获得';
    expect(label).toMatchObject({ width: 200, pivotX: 100, x: 380 });
    label.text = null as never;
    expect(label).toMatchObject({ text: '', width: 0 });
  });

  it('shrinks to fit, but not below 80 %', () => {
    const label = new Label('一二三四五六七八九十');
    label.fontSize = 20;
    label.fit = true;
    label.width = 180;
    // Ten signs of 20 take 200; steps of 5 % pass 190 and 180.5 before about 171.5 fits.
    expect(label.textWidth).toBeLessThanOrEqual(180);
    label.width = 50;
    expect(label.textWidth).toBeCloseTo(160);
  });

  it('grows in height when its lines break', () => {
    const label = new Label('一二三四五六七八九十');
    label.fontSize = 20;
    const { height } = label;
    label.width = 100;
    expect(label.height).toBe(height);
    label.wordWrap = true;
    // Five signs fill a line of 100, so ten make two lines, and the leading between them takes the
    // height past double.
    expect(label.height).toBeGreaterThan(2 * height);
  });
});
