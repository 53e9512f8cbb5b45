/*
 * Shows types in a real list on a freshly set up stage, and checks that the empty marker follows
 * what is listed and that the scroll outlasts a repeat of the same type.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { Node2D, stage } from '../../../engine/2d';
import { PartType } from '../../avatar/partType';
import { mgrAd } from '../../platform/mgrAd';
import { freshWardrobe } from '../../testing/freshWardrobe';
import { PartList } from './partList';

const { dress, earDec, hair } = PartType;
const empty = new Node2D();
let list: PartList;
beforeEach(() => {
  freshWardrobe();
  const box = stage.root.addChild(new Node2D());
  box.size(150, 200);
  list = new PartList(box, empty, { bFree: true, fOnClickPart: () => {}, fIsSelected: () => false });
});

test('a type of which she has nothing says so', () => {
  vi.spyOn(mgrAd, 'preCheckCanTriggerAdEvent').mockReturnValue(false);
  const isEmpty = (type: PartType) => {
    list.showType(type);
    return empty.visible;
  };
  expect([earDec, dress].map(isEmpty)).toEqual([true, false]);
});

test('the list stays where it was scrolled to, until another type is shown', () => {
  // Each turn reads the scroll before setting it to 50, so it sees what the turn before left: 0,
  // then 50, then 0 for hair.
  const scrolled = [dress, dress, hair].map((type) => {
    list.showType(type);
    const { scrollValue } = list;
    list.setScroll(50);
    return scrollValue;
  });
  expect(scrolled).toEqual([0, 50, 0]);
});
