/*
 * Leads her through the screens that show given members of the record, so that a faulty state has
 * its chance to do harm there. Walks are put together from small steps when the module loads, and
 * run when visit calls them. visit first gets past the birth scene and a running lesson, since
 * both would stand in the way of free taps. The walks then follow one another on the same page,
 * and find their own way to the scene they need.
 */
import { duePrizes } from '../../../game/economy/duePrizes';
import { vBornScene } from '../../../game/hub/view/vBornScene';
import { vHubScene } from '../../../game/hub/view/vHubScene';
import { mgrRecord } from '../../../script/qzframework';
import { mgrGuide } from '../../../script/qzframework/view';
import type { Tree } from '../plan';
import { arrived, comeIn, go, isWithinReach, opened, see, shown, takeAll, tap, until, wait } from './child';
import { counter, desk, hall, inTurn, saveAll, table, tapAll, taps } from './deeds';

/**
 * A walk not yet begun. Calling it starts the taps, and its promise settles when they are done.
 */
type Visit = () => Promise<unknown>;

/**
 * The pause gives the screen time to open and fill before it is looked at; then whatever lies on
 * top is taken away for the next walk.
 */
const look = async () => {
  await wait(1.5);
  see();
  await takeAll([], 0.5);
};
/**
 * Going to a hub that is already shown is left out.
 */
const home = async () => {
  if (!shown(vHubScene)) await go('vHubScene');
};
const fromHub = (...buttons: string[]): Visit => inTurn(home, taps(...buttons), look);
/** Where the state that she is left with decides whether the button is there. */
const ifThere =
  (button: string, ...further: Visit[]): Visit =>
  async () => {
    // The choice is made once, after this pause, so a button that appears later than that is
    // passed over.
    await wait(2);
    // The further walks depend on the button: without it none of them runs, and the screen is just
    // looked at.
    if (isWithinReach(button)) await inTurn(taps(button), ...further)();
    await look();
  };

const shop = fromHub('buttonShop', 'buttonTagPart');
const commission = fromHub('buttonStage');
const tasks = fromHub('buttonTask');
const settings = fromHub('buttonLevel');
const wardrobe = fromHub('buttonFreeWear', 'buttonTypeDress');
const book = inTurn(() => go('vIllustrateScene'), look);
const ranking = (tab: string) => inTurn(() => go('vRankScene'), taps(tab, 'buttonRank1'), look);
const contest = inTurn(() => go('vPvpScene'), taps('buttonLikeGood'), look);
const songs = inTurn(() => go('vDanceChallengeScene'), look);
const wishes = inTurn(() => go('vWishPoolScene', { poolId: 1 }), look);
const board = inTurn(() => go('vSynthetiseScene'), taps('buttonCreate'), look);
const composer = inTurn(() => go('vDanceEditorScene'), look);
/**
 * Waits until the dancer is gone, so that the next walk does not begin in the middle of a dance.
 */
const savedDances = inTurn(
  home,
  taps('buttonDanceSaved'),
  ifThere('buttonPlay', () => until(() => !shown(vHubScene)!['savedDance']['dancer'])),
);
/**
 * The choices are nested: if buttonSure is out of reach, the way back out of the order game and
 * its settlement are not tried.
 */
const order = inTurn(
  counter,
  taps('3D/orderBoxOperate'),
  ifThere(
    'buttonSure',
    ifThere('vOrderGameDialog/buttonBack', taps('button1'), () => opened('vOrderSettlementDialog')),
  ),
);
const monster = inTurn(counter, taps('3D/renwu'), ifThere('buttonSure'));
const specialTask = inTurn(home, ifThere('buttonSpecialTask'));
const meal = inTurn(table, taps('buttonEatingShop'), look);
const study = inTurn(desk, look, ifThere('buttonLeftClick'));
const practice = inTurn(hall, taps('3D/function1'), () => wait(4), look);

/** The screens that show each member of the record, besides the hub. */
const SCREENS: Record<string, Visit[]> = {
  player: [shop, wardrobe, book, settings, ranking('buttonTagPart'), composer],
  stage: [commission],
  mgr_part: [wardrobe, book],
  wish_pool: [wishes],
  mgrShop: [shop],
  sign: [inTurn(home, ifThere('buttonSign', taps('vSignDialog/buttonGet')))],
  mgrTask: [tasks],
  achievement: [tasks],
  mgrRole: [fromHub('buttonBottle'), settings],
  offline_reward: [],
  duePrizes: [],
  mgrEating: [meal],
  mgrLearn: [study],
  mgrWork: [specialTask, order, monster],
  mgrDance: [practice],
  mgrMerge: [board],
  mgrDanceEditor: [savedDances, composer],
  mgrBubbleGame: [inTurn(() => go('vBubbleGame'), ifThere('buttonContinue'))],
  mgrOfflineLevelRank: [ranking('buttonTagLevel')],
  offline_part_rank: [ranking('buttonTagPart')],
  offline_pvp: [ranking('buttonTagPvp'), contest],
  mgrOfflineDanceRank: [ranking('buttonTagDance'), songs],
  // No screen shows these two boards.
  offline_arena: [],
  mgrOfflineNearbyRank: [],
  // The hub begins the last lesson anew.
  mgrGuide: [],
  sound: [settings],
  review: [],
  ad: [shop, wishes],
  channel: [settings],
};

export async function wholeRecord(): Promise<Tree> {
  await comeIn();
  // Puts 100 of item 2 among the prizes due, so that this member of the record has something in
  // it. It must come before saveAll.
  duePrizes.keep('order', [{ itemId: 2, amount: 100 }], '');
  saveAll();
  return mgrRecord.record;
}

/** One who has lost the mark of her birth sees it once more. */
async function beBorn(): Promise<void> {
  await tap('boxGuideBag');
  // Being within reach is not enough; the button must also be enabled, or the tap would come too
  // early.
  await until(() => isWithinReach('buttonGuideShouder') && shown(vBornScene)!.buttonGuideShouder.enabled);
  await tapAll('buttonGuideShouder', 'buttonInteraction');
  await arrived('vDanceScene');
  await look();
  await tap('buttonBack');
  await arrived('vHubScene');
}

export async function visit(members: string[]): Promise<void> {
  if ((await comeIn()) === 'vBornScene') await beBorn();
  if (mgrGuide.isGuiding()) {
    await takeAll(['vGuideMaskDialog']);
    // The lesson is ended once its finger shows, or may have ended by itself while its dialogs
    // were taken.
    await until(() => see().finger.length > 0 || !mgrGuide.isGuiding(), 'the lesson');
    mgrGuide.endGuide();
  }
  await look();
  // An empty list counts as listed, so "review" passes and leads nowhere, while a member without a
  // row throws. A new member of the record needs a row in SCREENS.
  const unknown = members.filter((member) => !SCREENS[member]);
  if (unknown.length > 0) throw new Error(`No screens are listed for ${unknown}`);
  // The set drops a walk by identity: "sound" and "channel" share settings, which is walked once.
  // Two calls of ranking give two walks, even for the same tab.
  for (const screen of new Set(members.flatMap((member) => SCREENS[member]))) await screen();
}
