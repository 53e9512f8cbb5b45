import { type Node2D, stage } from '../../../engine/2d';
import { mgrCop } from '../../../game/platform/mgrCop';
import midGame from '../../../game/testing/midGame.json';
import { mgrRecord, Tools, toolsState } from '../../../script/qzframework';
import {
  type ContextArg,
  DialogBase,
  type DialogName,
  mgrDirector,
  mgrTip,
  SceneBase,
  type SceneName,
} from '../../../script/qzframework/view';
import { pageHandle } from '../../../script/start/pageHandle';
import { GESTURES } from '../../monkey/page/hand';
import { describe, look, type Screen, type Spot } from '../../monkey/page/look';
import { World } from '../../monkey/page/world';
import { newDiary } from '../../monkey/plan';
import { closeDialogs } from '../../screens/steps';

/** Seconds of the game that she waits for anything: more than a song takes. */
const PATIENCE = 200;
const GLANCE = 0.25;
/** The buttons by which she takes what a dialog gives, or else leaves it; the first that is there. */
const WAYS_ON = [
  /^vGiftOpenDialog\//,
  /^(?!vSign|vTask).*\/CC_button(Get|get|Claim)$/,
  /^v(Dacne|LearnSettlement|Intitle).*\/CC_buttonSure$/,
  /\/CC_button(Close|TextClose)$/,
  /^v(PlayerDetail|MonsterReady)Dialog\/CC_buttonBack$/,
  /^vStoryDialog\//,
];

/** Exceptions, bad labels and bad amounts, since the page began. */
export const flaws = new Set<string>();

/** The clock stands at the hour of the mid-game record and chance draws the middle, so two plays can be compared. */
class StillWorld extends World {
  afterStep = () => {};

  constructor() {
    super(newDiary(), 1, (kind, text) => kind !== 'warning' && flaws.add(text));
    Date.now = () => midGame.offline_reward.goOfflineTime * 1000;
    toolsState.chance = () => 0.5;
  }

  override async play(seconds: number): Promise<void> {
    for (let step = 0; step < seconds * 60; step++) {
      await super.play(1 / 60);
      this.afterStep();
    }
  }
}

export const world = new StillWorld();
/** Her last deed. */
export let deed = 'the start';

export function see(): Screen {
  const screen = look();
  for (const [, text] of screen.flaws) flaws.add(text);
  return screen;
}

export const wait = (seconds: number) => world.play(seconds);

/** Plays on until she finds something. */
export async function until<Found>(find: () => Found, what: unknown = find): Promise<NonNullable<Found>> {
  for (let waited = 0; waited < PATIENCE; waited += GLANCE) {
    const found = find();
    if (found) return found;
    await wait(GLANCE);
  }
  const screen = see();
  const names = [...new Set(screen.targets.map(({ name }) => name))];
  throw new Error(`She waits in vain for ${what} in ${describe(screen)}; within reach: ${names.join(' ')}`);
}

const within = (node: Node2D): Node2D[] => (node.visible ? [node, ...node.children.flatMap(within)] : []);

/** The view of that class that shows. */
export const shown = <View>(kind: abstract new (...values: never[]) => View) =>
  within(stage.root).findLast((node) => node instanceof kind) as View | undefined;

/** What the list cell shows in which a node lies. */
const dataOf = (node?: Node2D | null): unknown => node && (Reflect.get(node, 'data') ?? dataOf(node.parent));

const isNamed = (spot: Spot, name: string) => spot.name.replace('CC_', '').endsWith(name);
export const isWithinReach = (name: string) => see().targets.some((spot) => isNamed(spot, name));

/** Waits until a finger reaches the thing, and it stands still. Of list cells, the first whose data are wanted. */
export async function find<Data>(name: string, isWanted?: (data: Data) => unknown): Promise<Spot> {
  const isIt = (spot: Spot) => isNamed(spot, name) && (!isWanted || isWanted(dataOf(spot.node) as Data));
  let last: Spot | undefined;
  return until(() => {
    const [before, now] = [last, see().targets.find(isIt)];
    last = now;
    return now && before && Math.hypot(now.x - before.x, now.y - before.y) < 10 ? now : undefined;
  }, name);
}

export async function tapAt(spot: Spot): Promise<void> {
  deed = `a tap on ${spot.name}`;
  await GESTURES.tap(world, spot);
}

/** "buttonStart", or with its view "vShopDialog/buttonClose"; a thing of the 3D scene is "3D/name". */
export const tap = async <Data>(name: string, isWanted?: (data: Data) => unknown) =>
  tapAt(await find(name, isWanted));

export async function drag(from: Spot, to: { x: number; y: number }): Promise<void> {
  deed = `a drag from ${from.name}`;
  await GESTURES.drag(world, from, { ...to, name: '' });
}

export const isOpen = (name: DialogName) => DialogBase.ShowingDialog.includes(name);
export const opened = (name: DialogName) => until(() => isOpen(name), name);
export const arrived = (name: SceneName) => until(() => pageHandle.scene() === name, name);

/** Takes every gift and closes every dialog, but for those that shall stay, until no more come for some seconds. */
export async function takeAll(stay: DialogName[] = [], calm = 3): Promise<void> {
  let quiet = 0;
  const isDue = () => DialogBase.ShowingDialog.some((name) => !stay.includes(name as DialogName));
  for (let waited = 0; quiet < calm; waited += GLANCE) {
    const isBusy = isDue() || !mgrTip.isAllGotItemTipDisplayed() || !pageHandle.scene();
    if (waited > PATIENCE) throw new Error(`She cannot leave ${describe(see())}`);
    quiet = isBusy ? 0 : quiet + GLANCE;
    const targets = isDue()
      ? see().targets.filter(({ name }) => !stay.some((each) => name.startsWith(each)))
      : [];
    const [way] = WAYS_ON.flatMap((way) => targets.filter(({ name }) => way.test(name)));
    if (way) await tapAt(way);
    await wait(GLANCE);
  }
}

/** Opens a scene as its button would. */
export async function enter<Name extends SceneName>(name: Name, ...[context]: ContextArg<Name>) {
  SceneBase.showingSceneName = null;
  mgrDirector.openByName(name, { ...context });
  await arrived(name);
}

/** The same, and she declines what it offers by itself. */
export async function go<Name extends SceneName>(name: Name, ...context: ContextArg<Name>) {
  await enter(name, ...context);
  await wait(3);
  await takeAll([], 1);
}

/** For dialogs that come by chance, or only on some channels. */
export function offer<Name extends DialogName>(name: Name, ...[context]: ContextArg<Name>) {
  mgrDirector.openByName(name, { ...context });
  return opened(name);
}

let switches = '';

/** Takes up another record without a new page, as the game does when another page has written: much quicker. */
export async function resume(record: string): Promise<void> {
  if (!switches) await comeIn().then(() => takeAll([], 1));
  closeDialogs();
  mgrCop.onReceiveSdkCop(switches);
  mgrRecord.record = JSON.parse(record);
  Tools.sendMsg('MSG_RECORD_RESET');
  await enter('vHubScene', { bFromLoading: true });
}

/** From the page's start to the first scene. */
export async function comeIn(): Promise<string> {
  const isThere = () => pageHandle.ready() && /Hub|Born/.test(pageHandle.scene() ?? '');
  if (!pageHandle.ready() && !(await world.playUntil(pageHandle.ready, 600)))
    throw new Error('The engine does not start');
  await until(isThere, 'the first scene');
  switches ||= JSON.stringify(mgrCop.getCops());
  return pageHandle.scene()!;
}
