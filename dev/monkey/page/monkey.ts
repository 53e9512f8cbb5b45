/*
 * Plays the game by random touches on one page, from its start until a reload or the end of the
 * play. Each turn of `play` looks at the screen, asks the watch whether she is stuck, makes one
 * touch and may then meet a trouble; a Pause goes out whenever a picture must be stored or the
 * page must start again. The diary is shared with the world and outlasts the page, so counts,
 * findings and amounts carry on at the next start. Choices draw from one seeded chance, so their
 * order is part of what makes a play repeatable.
 */
import { stage } from '../../../engine/2d';
import { mgrPlayer } from '../../../game/economy/mgrPlayer';
import { mgrGuide } from '../../../script/qzframework/view';
import { pageHandle } from '../../../script/start/pageHandle';
import { seeded } from '../../chance';
import type { Diary, Finding, Pause, Plan } from '../plan';
import { GESTURES, type Gesture } from './hand';
import { firstStepsLeft, isTutorialOver, stepsLeft, wayToLesson } from './lessons';
import { describe, look, type Screen, type Spot } from './look';
import { saveRichPlayer } from './richSave';
import { Watch } from './watch';
import { World } from './world';

const HOUR = 3_600_000;
/** Touches away from the hub after which she looks for the way back. */
const HOMESICK = 120;
const WAY_BACK = /\/.*(back|close|cancel|home|exit)/i;
/**
 * Seconds of game time after a touch. A value that stands twice comes twice as often: 0.2 in 2 of
 * 11 picks, 3 in 1 of 11.
 */
const PAUSES = [0.02, 0.1, 0.2, 0.2, 0.4, 0.4, 0.6, 0.6, 1, 1, 3];
const HABITS: Gesture[] = [
  ...Array<Gesture>(11).fill('tap'),
  ...(['double tap', 'double tap', 'two fingers', 'two fingers', 'drag', 'drag'] as const),
  ...(['hold', 'resting finger'] as const),
];
/** The chance of each after a touch. */
const TROUBLES = { reload: 0.003, cut: 0.003, jump: 0.008, picture: 0.0005 };
const JUMP_HOURS = [0.5, 1, 3, 8, 24, 24, 72, 24 * 40, -2, -30];
const CUT_SECONDS = [1, 5, 30];

/** All that doesn't refill by itself. */
const amounts = () =>
  Object.fromEntries(
    Object.entries(mgrPlayer.items).filter(([id]) => !mgrPlayer.getRecoverMaxAmount(Number(id))),
  );

/** One player, from a start of the page to the next. */
export class Monkey {
  private readonly world: World;
  private readonly watch = new Watch();
  private readonly chance: () => number;
  private screen: Screen | null = null;
  /** Seconds of play at which the network comes back. */
  private cutUntil = 0;

  constructor(
    private readonly plan: Plan,
    readonly diary: Diary,
  ) {
    // Each start gets a seed of its own: plan seed 3 gives 3000 at first and 3001 after one
    // reload. The increment also makes `starts` 1 during the first start, which `play` relies on.
    // The minus sign below keeps her chances apart from the world's, which take `seed` and `seed +
    // 1`.
    const seed = plan.seed * 1000 + diary.starts++;
    this.chance = seeded(-seed);
    this.world = new World(diary, seed, (kind, text) => this.note(kind, text));
  }

  /** Plays, and stops wherever the program outside has something to do. */
  async *play(): AsyncGenerator<Pause, Pause> {
    const { plan, diary, world } = this;
    world.holdScreens();
    if (!(await world.playUntil(pageHandle.ready, 600))) {
      this.note('stuck', 'the game does not start');
      return { why: 'done' };
    }
    // No amounts are noted before this reload, so `compareAmounts` finds null at the second start
    // and compares nothing.
    if (plan.kind === 'rich' && diary.starts === 1) {
      saveRichPlayer();
      return { why: 'reload' };
    }
    this.compareAmounts();
    let pictured: number | null = null;
    while (diary.touches < plan.touches && !this.hasLearnt) {
      const screen = this.look();
      const complaint = this.watch.complaint(screen, diary.seconds);
      if (complaint) {
        this.note('stuck', complaint);
        if (plan.pictures) yield this.picture(`stuck-${plan.kind}-${plan.seed}-${diary.touches}`);
        // A learner isn't reloaded: her play ends with the list of steps she missed. The others go
        // on after a fresh start, with their touches still counted.
        if (this.isLearning) break;
        return this.reload();
      }
      if (plan.kind === 'pupil' && screen.finger.length > 0 && screen.step !== pictured) {
        // The words pop up first, and all comes to rest.
        pictured = screen.step;
        await world.play(1.5);
        if (plan.pictures) yield this.picture(`step-${screen.step}`);
        // Looks anew, as the screen may have changed in 1.5 s. `pictured` now holds the step, so
        // the next turn gets to the touch.
        continue;
      }
      await this.touch(screen);
      if (this.meetTrouble() === 'reload') return this.reload();
    }
    const left = plan.kind === 'pupil' ? stepsLeft() : firstStepsLeft();
    if (this.isLearning && left.length > 0)
      this.note('lesson', `steps that she never did: ${left.join(' ')}`);
    return { why: 'done' };
  }

  private get isLearning(): boolean {
    return this.plan.kind === 'pupil' || this.plan.kind === 'tutorial';
  }

  private get hasLearnt(): boolean {
    return this.isLearning && isTutorialOver() && (this.plan.kind === 'tutorial' || !wayToLesson());
  }

  // ---- what she finds

  private look(): Screen {
    const screen = look();
    this.screen = screen;
    this.diary.views = [...new Set([...this.diary.views, ...screen.views])];
    for (const [kind, text] of screen.flaws) this.note(kind, text);
    const resting = this.isLearning && mgrGuide['restingStep'];
    if (resting) this.note('lesson', `step ${resting.id} could not be done`);
    return screen;
  }

  private note(kind: Finding['kind'], text: string): void {
    const { plan, diary, screen } = this;
    // A text counts once in a whole play, reloads included, so its story is that of the first
    // time.
    if (diary.findings.some((known) => known.text === text)) return;
    const where = screen ? describe(screen) : 'the start';
    const story = `${plan.kind} ${plan.seed}, touch ${diary.touches}, in ${where}, after: ${diary.recent.join('; ')}`;
    diary.findings.push({ kind, text, story });
  }

  private picture(name: string): Pause {
    return { why: 'picture', name, png: this.world.picture() };
  }

  // ---- what she does

  private pick<T>(list: readonly T[]): T {
    return list[Math.floor(this.chance() * list.length)];
  }

  private remember(deed: string): void {
    this.diary.recent = [...this.diary.recent.slice(-7), deed];
  }

  private async touch(screen: Screen): Promise<void> {
    const [from, to] = screen.finger;
    // Without a finger `from` is undefined and she aims by herself. A pupil follows it each time,
    // others in 4 of 10 cases.
    const obeys = from && (this.plan.kind === 'pupil' || this.chance() < 0.4);
    const a = obeys ? from : this.aim(screen);
    const b = (obeys && to) || this.aim(screen);
    const habit = obeys && this.plan.kind === 'pupil' ? 'tap' : this.pick(HABITS);
    // `b` can be `to` only if she obeys a finger that has a second end, and that needs a drag
    // whatever the habit.
    const gesture = b === to ? 'drag' : habit;
    const pause = this.pick(PAUSES);
    this.remember(`${gesture} ${a.name}${/drag|finger/.test(gesture) ? ` + ${b.name}` : ''}, ${pause} s`);
    this.diary.touches++;
    await GESTURES[gesture](this.world, a, b);
    await this.world.play(pause);
  }

  /** What she has touched least draws her most; far from home, what leads back. */
  private aim({ targets }: Screen): Spot {
    if (targets.length === 0 || this.chance() < 0.15) {
      const [x, y] = [stage.width, stage.height].map((size) => Math.floor(this.chance() * size));
      return { name: `${x},${y}`, x, y };
    }
    const { touched } = this.diary;
    const way = this.plan.kind === 'pupil' && isTutorialOver() ? wayToLesson() : undefined;
    const isHomesick = way !== undefined || this.watch.away > HOMESICK;
    // Four targets of one name that was touched 3 times weigh 1 / sqrt(4 * 4) = 0.25 each, against
    // 1 for a single one never touched. So neither long lists nor old favourites crowd out the
    // rest.
    const weightOf = ({ name }: Spot) => {
      if (way?.test(name)) return 1000;
      if (isHomesick && WAY_BACK.test(name)) return 10;
      const twins = targets.filter((other) => other.name === name).length;
      return (WAY_BACK.test(name) ? 0.3 : 1) / Math.sqrt(twins * (1 + (touched[name] ?? 0)));
    };
    // A race in which the heavier is the faster.
    const times = targets.map((target) => -Math.log(1 - this.chance()) / weightOf(target));
    // The chance to win goes by weight: 1 against 0.25 wins 4 races of 5. If both draw 0.5, their
    // times are 0.69 and 2.77.
    const target = targets[times.indexOf(Math.min(...times))];
    touched[target.name] = (touched[target.name] ?? 0) + 1;
    return target;
  }

  // ---- what happens to her

  private meetTrouble(): 'reload' | undefined {
    const { plan, diary, world } = this;
    if (this.isLearning) return;
    // Must come before the draw of a new cut, which it would otherwise undo at once. The network
    // returns after the first touch that ends at `cutUntil` or later.
    world.isOnline = diary.seconds >= this.cutUntil;
    // A reload in the first lessons skips most of them: only every other new player has that.
    if (plan.seed % 2 === 0 && !isTutorialOver()) return;
    if (this.chance() < TROUBLES.picture) world.draw();
    if (this.chance() < TROUBLES.cut) {
      const seconds = this.pick(CUT_SECONDS);
      this.cutUntil = diary.seconds + seconds;
      world.isOnline = false;
      this.remember(`no network for ${seconds} s`);
      diary.cuts++;
    }
    if (this.chance() < TROUBLES.jump) {
      const hours = this.pick(JUMP_HOURS);
      // The game's Date.now reads this clock and sees the jump at once. `seconds` stays as it is,
      // so cuts and the watch keep their measure.
      diary.clock += hours * HOUR;
      this.remember(`clock ${hours} h`);
      diary.jumps++;
    }
    if (this.chance() < TROUBLES.reload) return 'reload';
  }

  private reload(): Pause {
    this.diary.amounts = amounts();
    this.remember(`reload in ${describe(this.look())}`);
    return { why: 'reload' };
  }

  /** A start may pay what she had earned; it never takes anything. */
  private compareAmounts(): void {
    // Goes through the items she had before; one that is gone counts as 0, and a gain is no
    // finding.
    const now = amounts();
    for (const [id, before] of Object.entries(this.diary.amounts ?? {}))
      if ((now[id] ?? 0) < before)
        this.note('bad amount', `a reload took item ${id} from ${before} to ${now[id]}`);
  }
}
