/** Length of a logic step. The laws of motion are written per step, so every screen sees the same speed. */
export const STEP_MS = 1000 / 60;
/** Steps in one frame: more would hold up a slow phone further. What is still due then comes with the next frames. */
const MAX_STEPS = 4;
/** After a long pause no more than these milliseconds are made up for; the rest of the time is dropped. */
const MAX_DUE = 15 * STEP_MS;

type Method = (argument: never) => void;
type Phase = 'update' | 'animate' | 'lateUpdate' | 'draw';

interface Loop {
  owner: unknown;
  method: Method;
  argument: unknown;
  interval: number;
  elapsed: number;
  once: boolean;
  /** Loops started during a step wait for the next one. */
  bornAt: number;
  stopped: boolean;
}

function guarded(call: () => void): void {
  try {
    call();
  } catch (error) {
    console.error('frame: a callback failed', error);
  }
}

/** The game's clock: timers, then scripts, then animators, then late updates, in steps of fixed length. */
class Frame {
  /** Logic steps run since the start. */
  steps = 0;
  /** Milliseconds of game time since the start. */
  time = 0;
  readonly delta = STEP_MS;
  /** Game seconds in a real one. What has to keep together with something outside the game changes it for a while. */
  pace = 1;
  private due = 0;
  private loops: Loop[] = [];
  private readonly byOwner = new Map<unknown, Loop[]>();
  private readonly phases: Record<Phase, (() => void)[]> = {
    update: [],
    animate: [],
    lateUpdate: [],
    draw: [],
  };

  /** Calls `method` every `interval` ms, at most once a step and never within this call. */
  loop(interval: number, owner: unknown, method: Method, argument?: unknown): void {
    this.start(interval, owner, method, argument, false);
  }

  once(interval: number, owner: unknown, method: Method, argument?: unknown): void {
    this.start(interval, owner, method, argument, true);
  }

  clear(owner: unknown, method: Method): void {
    const own = this.byOwner.get(owner);
    const found = own?.find((loop) => loop.method === method);
    if (own && found) this.stop(found, own);
  }

  clearAll(owner: unknown): void {
    const own = this.byOwner.get(owner);
    while (own?.length) this.stop(own[0], own);
  }

  /** Adds a function to a phase of every step (`draw`: of every drawn frame); returns its remover. */
  on(phase: Phase, run: () => void): () => void {
    this.phases[phase] = [...this.phases[phase], run];
    return () => {
      this.phases[phase] = this.phases[phase].filter((other) => other !== run);
    };
  }

  /** Runs the steps that are due after `ms` of real time and returns their number. */
  advance(ms: number): number {
    this.due = Math.min(this.due + ms * this.pace, MAX_DUE);
    let ran = 0;
    // Half a millisecond of slack: screens of 60 Hz tick a little early and late.
    while (this.due >= STEP_MS - 0.5 && ran < MAX_STEPS) {
      this.due -= STEP_MS;
      this.step();
      ran++;
    }
    return ran;
  }

  step(): void {
    this.steps++;
    this.time += STEP_MS;
    this.runLoops();
    this.run('update');
    this.run('animate');
    this.run('lateUpdate');
  }

  run(phase: Phase): void {
    for (const call of this.phases[phase]) guarded(call);
  }

  private start(interval: number, owner: unknown, method: Method, argument: unknown, once: boolean): void {
    this.clear(owner, method);
    const loop: Loop = {
      owner,
      method,
      argument,
      interval,
      elapsed: 0,
      once,
      bornAt: this.steps,
      stopped: false,
    };
    this.loops.push(loop);
    const own = this.byOwner.get(owner);
    if (own) own.push(loop);
    else this.byOwner.set(owner, [loop]);
  }

  private stop(loop: Loop, own: Loop[]): void {
    loop.stopped = true;
    own.splice(own.indexOf(loop), 1);
    if (own.length === 0) this.byOwner.delete(loop.owner);
  }

  private runLoops(): void {
    const count = this.loops.length;
    let anyStopped = false;
    for (let i = 0; i < count; i++) {
      const loop = this.loops[i];
      if (!loop.stopped && loop.bornAt < this.steps) {
        loop.elapsed += STEP_MS;
        if (loop.elapsed >= loop.interval - 0.01) this.tick(loop);
      }
      anyStopped ||= loop.stopped;
    }
    if (anyStopped) this.loops = this.loops.filter((loop) => !loop.stopped);
  }

  private tick(loop: Loop): void {
    // What is left over counts for the next tick, so a loop of one second keeps real seconds.
    loop.elapsed = Math.min(loop.elapsed - loop.interval, loop.interval);
    if (loop.once) {
      const own = this.byOwner.get(loop.owner);
      if (own) this.stop(loop, own);
    }
    guarded(() => loop.method.call(loop.owner, loop.argument as never));
  }
}

export const frame = new Frame();
