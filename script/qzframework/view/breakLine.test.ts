/*
 * Checks where `breakLine` breaks a text for rows of 12 characters, and when it leaves it whole.
 */
import { expect, it } from 'vitest';
import { breakLine } from './breakLine';

it.each([
  ['打开看看。', '打开看看。'],
  ['有人要你帮忙！点这里，看看委托。', '有人要你帮忙！\n点这里，看看委托。'],
  ['她叫小希。听，有音乐！带她去跳舞吧。', '她叫小希。听，有音乐！\n带她去跳舞吧。'],
  ['跟着手指的箭头，轻轻地滑一下。', '跟着手指的箭头，\n轻轻地滑一下。'],
  ['一二三四五六七八九十一二三四', '一二三四五六七八九十一二三四'],
])('%s', (text, shown) => {
  expect(breakLine(text, 12)).toBe(shown);
});
