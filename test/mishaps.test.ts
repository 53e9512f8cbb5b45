/*
 * Puts the game through mishaps: reloads during actions, saves with damaged members, and cuts or
 * taps while a song or dance goes on. All tests share `phones`, which is opened before them and
 * closed after them. The helpers hand back the faults or the outcome that they found; the tests
 * compare these with an empty list or an exact result, so a failure shows what went wrong.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { damaged, membersOf, visitWith, wholeRecord } from '../dev/mishaps/damage';
import { MID_GAME, Phones } from '../dev/mishaps/phone';
import { actionNames, reloadThroughout } from '../dev/mishaps/reloads';

/** Files that an earlier trial has fetched would not be missed. */
const NEW_PAGE = { ...MID_GAME, bNewPage: true };
let phones: Phones;

beforeAll(async () => {
  phones = await Phones.open(4, true);
});
// If opening failed there is nothing to close, and the first error stays the one that is reported.
afterAll(() => phones?.close());

it('a reload at any moment of any paid action costs at most the stake, and pays nothing twice', async () => {
  const actions = await actionNames(phones);
  const results = await Promise.all(actions.map((action) => reloadThroughout(phones, action)));
  expect(results.flatMap(({ faults }) => faults)).toEqual([]);
});

it('with any one member of the save damaged she reaches the hub, and the screens that show it', async () => {
  const record = await wholeRecord(phones);
  const kinds = ['is a text', 'has values of the wrong type', 'names nothing that the tables have'];
  // One save for each pair of member and kind, with a single member damaged in it: ten members
  // would make thirty saves. So a fault can be traced to one member.
  const saves = membersOf(record).flatMap((member) => kinds.map((kind) => damaged(record, [member], kind)));
  expect((await Promise.all(saves.map((save) => visitWith(phones, save)))).flat()).toEqual([]);
});

it('the page starts, and every screen opens, with all members damaged at once', async () => {
  const record = await wholeRecord(phones);
  const kinds = [
    'has fields of the wrong type',
    'has entries that are null',
    'has entries that the tables do not have',
    'has huge numbers',
  ];
  // Without her lessons too she would be a new player, whom the tutorial leads.
  const members = membersOf(record).filter((member) => member !== 'mgrGuide');
  // Here the damaged members share one save, so there is one save for each kind, four in all.
  const saves = kinds.map((kind) => damaged(record, members, kind));
  expect((await Promise.all(saves.map((save) => visitWith(phones, save, true)))).flat()).toEqual([]);
});

it.concurrent.each(['exam', 'challenge'] as const)(
  'a cut in the middle of the %s song covers no notes; afterwards she has her clips and her prize',
  async (kind) => {
    const outcome = await phones.run(NEW_PAGE, (phone) => phone.call('cutInSong', kind));
    expect(outcome).toEqual({ bPrompt: false, lacking: [], bPaid: true });
  },
);

it.concurrent('a practice outlasts a cut', async () => {
  const outcome = await phones.run(NEW_PAGE, (phone) => phone.call('cutInPractice'));
  // Unlike in the songs above, the prompt has to show here; the clips and the prize must come all
  // the same.
  expect(outcome).toEqual({ bPrompt: true, lacking: [], bPaid: true });
});

it.concurrent('a saved dance in the hub goes on to its end after a tap on her', async () => {
  const outcome = await phones.run(NEW_PAGE, (phone) => phone.call('tapInSavedDance'));
  expect(outcome).toEqual({ bCameraBack: true, speed: 1 });
});
