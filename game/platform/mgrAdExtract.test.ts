/*
 * Draws sixteen times from the settlement lottery in a fresh game: two suits of eight parts have
 * to be completed in order and no part may come twice, after which the offer changes to the golden
 * egg.
 */
import { afterAll, expect, test, vi } from 'vitest';
import { toolsState } from '../../script/qzframework';
import { mgrPlayer } from '../economy/mgrPlayer';
import { mgrRole } from '../economy/mgrRole';
import { freshGame } from '../testing/freshGame';
import { mgrAd } from './mgrAd';
import { mgrAdExtract } from './mgrAdExtract';
import { mgrCop } from './mgrCop';
import { mgrSdk } from './mgrSdk';

afterAll(() => vi.restoreAllMocks());

test('the lottery completes one suit after the other, then the golden egg takes its place', () => {
  const game = freshGame([mgrPlayer, mgrSdk, mgrAd, mgrCop, mgrRole]);
  toolsState.chance = Math.random;
  const egg = { smash_egg_daily_count: '9', smash_egg_ratio: '100' };
  mgrCop.onReceiveSdkCop(JSON.stringify({ ...egg, ad_free_extract_part: '100' }));
  const offer = () => {
    mgrAdExtract.offerAfterSettlement();
    return game.takeShown('openDialog')[0][0];
  };
  const won = new Set<number>();
  for (let draw = 0; draw < 16; draw++) {
    // Draws 0 to 7 fill suit 1 and draws 8 to 15 suit 2, so the index moves on exactly when the
    // eighth part is owned.
    expect(mgrAdExtract.getCurIndex()).toBe(draw < 8 ? 1 : 2);
    expect(offer()).toBe('vAdFreeExtractDialog');
    const { candidates, winner, partId } = mgrAdExtract.extract()!;
    // Owned slots drop out: draw 0 has 8 candidates, draw 7 has 1, and draw 8 starts again with 8.
    expect(candidates).toHaveLength(8 - (draw % 8));
    expect(candidates).toContain(winner);
    expect(mgrPlayer.getItemAmount(partId)).toBe(1);
    won.add(partId);
  }
  expect(won.size).toBe(16);
  expect(mgrAdExtract.isAllFisished()).toBe(true);
  expect(mgrAdExtract.extract()).toBeUndefined();
  expect(offer()).toBe('vSmashEggConfirmDialog');
});
