/*
 * Plays orders through vOrderGameDialog on a simulated stage and checks which pieces it accepts,
 * what the shelf shows and how the order is settled. Each test builds its own order with play,
 * hands over pieces with give or real button presses, and moves time on with game.wait. Results
 * are read from recorded messages and from a mock that stands for the box on the counter. The
 * setup before each test renews the stage, the stock and both recorders.
 */
import { beforeEach, expect, type Mock, test, vi } from 'vitest';
import { Image } from '../../../../engine/2d';
import { mgrCfg, mgrLoader, mgrSound, type ScaleButton, toolsState } from '../../../../script/qzframework';
import { mgrDirector } from '../../../../script/qzframework/view';
import { mgrPlayer } from '../../../economy/mgrPlayer';
import { mgrSdk } from '../../../platform/mgrSdk';
import { cellsIn, freshStage, listIn, press } from '../../../testing/freshStage';
import { vStarLevelItem } from '../../../widgets/vStarLevelItem';
import { mgrWork } from '../../mgrWork';
import { vOrderGameDialog } from './vOrderGameDialog';
import type { vOrderWareHousePart, WareHousePartData } from './vOrderWareHousePart';

/**
 * Two hair pieces and two dresses, so that a shelf can hold a wanted piece next to an unwanted
 * one.
 */
const [HAIR1, HAIR2, DRESS1, DRESS2, SHOES] = [11001, 11002, 12001, 12002, 13001];
/**
 * Seconds to wait until a given piece has arrived; NEXT is added where the shelf or the customer
 * has to change after that.
 */
const LANDED = 0.6;
const NEXT = 0.3;

let game: ReturnType<typeof freshStage>;
let dialog: vOrderGameDialog;
let fPlayOperateBoxOpenFang: Mock<(bFinish: boolean) => void>;
let settled: { bSuccessful: boolean }[];

const customer = (...partIds: number[]) => ({
  icon: 'res/icon/orderRole01.png',
  time: 45,
  bSpecial: false,
  partIds: partIds.map((partId) => ({ partId, bSpecial: false })),
});
/**
 * Skips the button and returns whether the dialog took the piece.
 */
const give = (partId: number) => dialog.onClickPart(partId, { x: 100, y: 900 });
const tagButton = (tag: string) => dialog.member<ScaleButton>(`buttonTag${tag}`);
/** The tag that is lit, and what lies on the shelf below it. */
const shelf = () => {
  // The second child of a tag's node is the part that shows it as lit.
  const lit = ['HeadDec', 'Hair', 'EarDec', 'Cloth', 'ShoeAndSock'].filter(
    (tag) => tagButton(tag).__node.getChildAt(1)!.visible,
  );
  // The lit tag comes first, followed by the part ids in shelf order, so one comparison covers
  // both.
  return [
    ...lit,
    ...listIn<WareHousePartData>(dialog.boxWareHouseList)
      .getDatas()
      .map(({ partId }) => partId),
  ];
};

function play(...customers: ReturnType<typeof customer>[]): void {
  // The dialog gets its order through mgrWork, so this must be set before it opens. Each order has
  // 90 seconds for all its customers together.
  mgrWork.curOrder = { orderId: 1, star: 1, totalTime: 90, customers };
  const fGetOperateBoxScreenPos = () => ({ x: 250, y: 600 });
  mgrDirector.openDialog('vOrderGameDialog', { fGetOperateBoxScreenPos, fPlayOperateBoxOpenFang }, true);
  dialog = game.shownDialog<vOrderGameDialog>();
}

beforeEach(() => {
  game = freshStage([mgrPlayer, mgrSdk, mgrWork], { vOrderGameDialog, vStarLevelItem });
  // Brings the stock to exactly one of each, whatever it was: with three owned it adds -2.
  for (const id of [HAIR1, HAIR2, DRESS1, DRESS2, SHOES])
    mgrPlayer.addItemAmount(id, 1 - mgrPlayer.getItemAmount(id), '');
  fPlayOperateBoxOpenFang = vi.fn();
  // Starts listening before any dialog opens, so no settlement is missed.
  settled = game.hear('MSG_MERGE_SCENE_ORDER_SETTLEMENT');
});

test('the shelf follows what a customer still wants; only that can be packed', () => {
  const customers = game.hear('MSG_MERGE_SCENE_ORDER_IN');
  play(customer(DRESS1, HAIR1, HAIR2), customer(SHOES));
  // Few stars first.
  expect([shelf()[0], shelf()[1], shelf().at(-1)]).toEqual(['Cloth', DRESS1, DRESS2]);
  // The other dress isn't wanted, and the right one is refused the second time because it has been
  // given already.
  expect([give(DRESS2), give(DRESS1), give(DRESS1)]).toEqual([false, true, false]);
  game.wait(LANDED + NEXT);
  expect(shelf()).toEqual(expect.arrayContaining(['Hair', HAIR1, HAIR2]));
  expect([give(HAIR2), give(HAIR1)]).toEqual([true, true]);
  game.wait(LANDED + NEXT);
  // One call for each piece that landed. Both hair pieces were given before either arrived, and
  // both calls report true.
  expect(fPlayOperateBoxOpenFang.mock.calls.flat()).toEqual([false, true, true]);
  // One message per customer, and only the first carries true.
  expect(customers).toEqual([true, false]);
  expect(dialog.curCustomerIndex).toBe(1);
  expect(shelf()[0]).toBe('ShoeAndSock');
  // The customer being served is no longer counted: the second of two leaves 0.
  expect(dialog.labelCumtomerCount.text).toBe('0');
  give(SHOES);
  game.wait(LANDED + 1);
  expect(settled).toEqual([{ bSuccessful: true }]);
  expect(dialog.destroyed).toBe(true);
});

test('after two quick pieces from one shelf, the third is on the next', () => {
  play(customer(DRESS1, HAIR1, DRESS2));
  // Given without waiting in between: the second must be accepted while the first is still in the
  // air.
  expect([give(DRESS1), give(DRESS2)]).toEqual([true, true]);
  game.wait(LANDED + NEXT);
  expect(shelf()).toEqual(expect.arrayContaining(['Hair', HAIR1]));
  give(HAIR1);
  game.wait(LANDED + 1);
  expect(settled).toEqual([{ bSuccessful: true }]);
});

test('a wrong tap shakes the piece; a tag does nothing', () => {
  play(customer(DRESS1));
  const sound = vi.spyOn(mgrSound, 'play').mockImplementation(() => {});
  const cells = cellsIn<vOrderWareHousePart>(dialog.boxWareHouseList);
  press(cells[1].buttonBg);
  // Short enough to catch the cell while it is still tilted.
  game.wait(0.1);
  expect(cells[1].nodeResource!.rotation).toBeGreaterThan(0);
  expect(sound).toHaveBeenCalledWith(113);
  press(tagButton('Hair'));
  // The press on another tag left the shelf where the customer's wish had put it.
  expect(shelf()[0]).toBe('Cloth');
  press(cells[0].buttonBg);
  game.wait(LANDED + 1);
  expect(settled).toEqual([{ bSuccessful: true }]);
});

test('what later customers want is fetched at once: the clock does not wait for pictures', () => {
  // Has to watch before the order starts, since the loading it looks for happens on opening.
  const fetch = vi.spyOn(mgrLoader, 'Load2dRes');
  play(customer(DRESS1), customer(SHOES));
  const icon = mgrCfg.get_from_item_template_db(SHOES, 'icon');
  expect(fetch.mock.calls.map(([path]) => path)).toContain(icon);
});

test('one clock runs for the whole order, and a piece in the air comes too late', () => {
  play(customer(DRESS1));
  // 87 of the 90 seconds are left when the label is first read.
  expect(dialog.labelTime.text).toBe('01:27');
  // Leaves about 0.3 seconds, less than the 0.6 a piece needs to land, so the dress is given in
  // time but arrives too late.
  game.wait(86.7);
  give(DRESS1);
  game.wait(2);
  expect(settled).toEqual([{ bSuccessful: false }]);
  // The box never reacted, because the piece did not count any more.
  expect(fPlayOperateBoxOpenFang.mock.calls).toEqual([]);
});

test('after the clock was set back, an order lasts no longer than its time', () => {
  play(customer(DRESS1));
  // Moves the clock back by a day. The time left is then held at the full 90 seconds instead of
  // growing by 86400.
  toolsState._debugTime! -= 24 * 3600;
  game.wait(0.1);
  expect(dialog.labelTime.text).toBe('01:30');
  // One second more than the whole order, enough for it to fail.
  game.wait(91);
  expect(settled).toEqual([{ bSuccessful: false }]);
});

// The first player quits with nothing packed and fails; the second quits 0.85 seconds after giving
// the only piece, which has landed by then, and still succeeds.
test.each([
  ['quits', 0, false],
  ['quits when all is packed', LANDED + 0.25, true],
])('an order ends once, also for a player who %s', (_who, seconds, bSuccessful) => {
  play(customer(DRESS1));
  press(dialog.buttonBack);
  // The fifth argument of the prompt is the callback that quits; it is kept so that the test can
  // call it at any time.
  const [[, , , , quit]] = game.takeShown('alertPrompt2') as [string, string, string, string, () => void][];
  // Given while the prompt is already open.
  if (seconds) give(DRESS1);
  game.wait(seconds);
  quit();
  game.wait(0.1);
  // A second call must not settle the order again: one entry is expected below.
  quit();
  game.wait(1);
  expect(settled).toEqual([{ bSuccessful }]);
});

test('pictures that fly are gone when they have landed', () => {
  play(customer(DRESS1, HAIR1));
  // Compares the constructor itself, so nodes of classes derived from Image aren't counted.
  const flying = () => dialog.nodeResource!.children.filter((node) => node.constructor === Image).length;
  const before = flying();
  give(DRESS1);
  // The flying picture is there at once, before any time has passed.
  expect(flying()).toBe(before + 1);
  game.wait(LANDED);
  expect(flying()).toBe(before);
});
