/*
 * Checks the frame loop, tweens, scripts, event dispatch and host detection through the core's
 * public index. Time is driven by hand: the tests step the shared `frame` and then look at
 * counters, logs or target values, so nothing waits for a real clock. Because that `frame`
 * outlives each test, loops and endless tweens have to be cleared before a test ends.
 */
import { afterEach, describe, expect, it, vi } from 'vitest';
import { attachScript, Dispatcher, frame, host, type SceneNode, Script, Tween } from './index';

function node(parent: SceneNode | null = null, isStageRoot = false) {
  return {
    isSceneNode: true as const,
    name: 'n',
    parent,
    destroyed: false,
    isStageRoot,
    scripts: [] as Script[],
  };
}

const steps = (count: number) => {
  for (let i = 0; i < count; i++) frame.step();
};

describe('frame', () => {
  it('ticks a short loop once a step and a loop of a second once a second', () => {
    const owner = {};
    let fast = 0;
    let slow = 0;
    frame.loop(1, owner, () => fast++);
    frame.loop(1000, owner, () => slow++);
    steps(600);
    frame.clearAll(owner);
    steps(5);
    expect(fast).toBe(600);
    // 600 steps hold ten seconds, so one step stands for 1/60 s; the durations in the tests below
    // are to be read against that.
    expect(slow).toBe(10);
  });

  it('goes on after a callback that throws, and lets a loop clear itself', () => {
    const log = vi.spyOn(console, 'error').mockImplementation(() => {});
    const owner = {};
    let calls = 0;
    const tick = () => {
      calls++;
      // Clearing comes before the throw, so a second call would mean that the loop survived its
      // own removal.
      frame.clear(owner, tick);
      throw new Error('broken');
    };
    frame.loop(16, owner, tick);
    steps(3);
    expect(calls).toBe(1);
    expect(log).toHaveBeenCalledOnce();
    log.mockRestore();
  });

  it('makes up for a pause of 0.25 s in the next frames, and for no longer one', () => {
    const pauses = [250, 1000].map((pause) => [pause, 16.7, 16.7, 16.7, 16.7, 16.7]);
    // Read as steps of 1/60 s, these add up to 20, or 333 ms: the pause of 250 ms plus five frames
    // of 16.7 ms. No frame makes up more than 4 steps, and a pause of 1000 ms gives the same row,
    // so the time beyond 250 ms is dropped.
    const madeUp = [4, 4, 4, 4, 3, 1];
    expect(pauses.map((frames) => frames.map((ms) => frame.advance(ms)))).toEqual([madeUp, madeUp]);
  });
});

describe('Tween', () => {
  it('ends exactly at the end, once, and hands over without completion', () => {
    const target = { x: 0.1, y: 0 };
    const first = vi.fn();
    const second = vi.fn();
    Tween.to(target, { x: 5 }, 100, undefined, first);
    // Three steps are about 50 ms, so the first tween is halfway when the second takes over `x`.
    steps(3);
    Tween.to(target, { x: 0.3, y: 7 }, 100, undefined, second);
    steps(20);
    // The comparison is exact: a last value with a rounding error left in it would fail.
    expect(target).toEqual({ x: 0.3, y: 7 });
    expect(first).not.toHaveBeenCalled();
    expect(second).toHaveBeenCalledOnce();
  });

  it('an endless chain of steps without length does not hang the frame', () => {
    const target = { x: 0 };
    let passes = 0;
    const again = () => {
      passes++;
      Tween.to(target, { x: passes }, 0, undefined, again);
    };
    again();
    steps(3);
    // The chain renews itself at each completion and would run on into the following tests.
    Tween.clear(target);
    // One pass from the direct call and one from each of the three steps.
    expect(passes).toBe(4);
  });

  it('dies with its target', () => {
    const target = { x: 0, destroyed: false };
    const complete = vi.fn();
    Tween.to(target, { x: 9 }, 50, undefined, complete);
    target.destroyed = true;
    steps(10);
    expect(target.x).toBe(0);
    expect(complete).not.toHaveBeenCalled();
  });
});

describe('Script', () => {
  it('starts all scripts before the first update, and runs only what is shown', () => {
    const calls: string[] = [];
    class Probe extends Script {
      id = '';
      override onStart() {
        calls.push(`start ${this.id}`);
      }
      override onUpdate() {
        calls.push(`update ${this.id}`);
      }
    }
    const root = node(null, true);
    const shown = node(root);
    attachScript(shown, Probe, { id: 'a' });
    attachScript(shown, Probe, { id: 'b' });
    // This node has no stage root above it, so its script must neither start nor update.
    attachScript(node(), Probe, { id: 'hidden' });
    frame.step();
    expect(calls).toEqual(['start a', 'start b', 'update a', 'update b']);
    // Walks a copy, so that a script leaving the list on `destroy` can't make the loop skip the
    // next one.
    for (const script of [...shown.scripts]) script.destroy();
    frame.step();
    expect(calls).toHaveLength(4);
  });
});

describe('Dispatcher', () => {
  it('skips listeners removed during the event and calls the rest of those that follow a failing one', () => {
    const events = new Dispatcher();
    const heard: string[] = [];
    const last = () => heard.push('last');
    const removed = () => heard.push('removed');
    events.on('e', null, () => events.off('e', null, removed));
    events.on('e', null, () => {
      throw new Error('broken');
    });
    events.on('e', null, removed);
    events.on('e', null, last);
    // Registered twice on purpose: it is heard once.
    events.on('e', null, last);
    // The error still reaches the caller, but only after the remaining listeners have run.
    expect(() => events.event('e')).toThrow('broken');
    expect(heard).toEqual(['last']);
  });
});

describe('host', () => {
  afterEach(() => void vi.unstubAllGlobals());

  it('is a mini game only where the app offers its callbacks; the one of `swan` comes first', () => {
    const game = () => ({ onShow: () => {}, onHide: () => {} });
    const [swan, wx] = [game(), game()];
    // A `wx` without `onShow` and `onHide` doesn't count as a mini game.
    vi.stubGlobal('wx', { config: () => {} });
    expect(host.miniGame).toBeNull();
    vi.stubGlobal('wx', wx);
    expect(host.miniGame).toBe(wx);
    vi.stubGlobal('swan', swan);
    expect(host.miniGame).toBe(swan);
  });

  it.each([
    ['play.example.com', 'prompt', true],
    ['play.example.com', 'granted', false],
    ['play.example.com', undefined, false],
    ['127.0.0.1', 'prompt', false],
  ])(
    'knows when a page from %s with the permission %s makes the browser ask',
    async (hostname, state, asks) => {
      const query = async () => {
        // Stands for a browser that doesn't know the permission: the query rejects, and the answer
        // must be false instead of an error.
        if (!state) throw new TypeError('no such permission');
        return { state };
      };
      vi.stubGlobal('location', { hostname });
      vi.stubGlobal('navigator', { permissions: { query } });
      expect(await host.asksForThisDevice()).toBe(asks);
    },
  );
});
