/*
 * Tests the runtime's base pieces: messages, managers, timers, task groups and the state machine.
 * Game time passes by calling `frame.step`, so seconds of play take no real waiting.
 * `console.warn` is replaced for the length of a test, which keeps the output quiet and lets
 * warnings be counted. Handles share one dispatcher and endless timers go on by themselves, so
 * tests stop what they started, or it would still be heard in the next one.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { attachScript, frame, type Script } from '../../engine/core';
import { Script2DEvent } from './component/messaging';
import { FSMObject } from './fsmObject';
import { Manager } from './manager';
import { MsgHandler } from './msgHandler';
import { TaskManager } from './taskManager';
import { Timer } from './timer';

/**
 * Merges the test's messages into the interface, for the type checker alone. `MSG_A` may carry
 * data, so its second argument must be written even when it is `undefined`; `MSG_B` carries
 * nothing and is sent by name only.
 */
declare module './msgHandler' {
  interface Messages {
    MSG_A: { n: number } | undefined;
    MSG_B: undefined;
    MSG_C: undefined;
    MSG_NOBODY: undefined;
    MSG_SPEED: { i: number };
  }
}

/**
 * Runs the frames at once, 60 to a second: `seconds(0.9)` makes 54 steps.
 */
const seconds = (count: number) => {
  for (let i = 0; i < count * 60; i++) frame.step();
};

let warn: ReturnType<typeof vi.spyOn>;
beforeEach(() => {
  warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
});
afterEach(() => warn.mockRestore());

describe('MsgHandler', () => {
  it('reaches every listener once, however often it was registered', () => {
    const handle = new MsgHandler();
    const listener = vi.fn();
    const later = vi.fn();
    // One function under two names counts as two entries, and a name without a listener is
    // skipped.
    handle.registerListeners({ MSG_A: listener, MSG_B: listener, MSG_C: undefined });
    handle.registerListeners({ MSG_A: listener });
    handle.startProcMsg();
    // The handle has started already, so this listener is hooked up at once; the second
    // `startProcMsg` finds it among the started ones and adds nothing.
    handle.registerListeners({ MSG_A: later });
    handle.startProcMsg();
    // A fresh handle reaches the listeners of another, because both use the global dispatcher.
    new MsgHandler().sendMsg('MSG_A', { n: 1 });
    new MsgHandler().sendMsg('MSG_B');
    expect(listener.mock.calls).toEqual([[{ n: 1 }], [undefined]]);
    expect(later).toHaveBeenCalledOnce();
    handle.stopProcMsg();
  });

  it('forgets everything when stopped, but can still send', () => {
    const handle = new MsgHandler();
    const other = new MsgHandler();
    const own = vi.fn();
    const heard = vi.fn();
    handle.registerListeners({ MSG_A: own });
    other.registerListeners({ MSG_A: heard });
    handle.startProcMsg();
    other.startProcMsg();
    handle.stopProcMsg();
    // Stopping has emptied the registrations too, so starting again finds nothing to hear.
    handle.startProcMsg();
    handle.sendMsg('MSG_A', undefined);
    expect(own).not.toHaveBeenCalled();
    expect(heard).toHaveBeenCalledOnce();
    other.stopProcMsg();
  });

  it('keeps a broken listener from the sender and from the others', () => {
    const handle = new MsgHandler();
    const heard = vi.fn();
    handle.registerListeners({
      MSG_A: () => {
        throw new Error('broken');
      },
    });
    // A map holds one listener per name, so the second one for `MSG_A` needs its own call.
    handle.registerListeners({ MSG_A: heard });
    handle.startProcMsg();
    handle.sendMsg('MSG_A', undefined);
    expect(heard).toHaveBeenCalledOnce();
    // This text comes from the catch in `sendMsg`. The error therefore does leave the dispatcher,
    // but not before the second listener has been called.
    expect(warn.mock.calls[0][0]).toBe('MsgHandler.sendMsg has exception');
    handle.stopProcMsg();
  });

  it('reaches 100 listeners in less than 20 microseconds', () => {
    const handles = Array.from({ length: 100 }, () => new MsgHandler());
    let heard = 0;
    for (const handle of handles) {
      handle.registerListeners({ MSG_SPEED: () => heard++ });
      handle.startProcMsg();
    }
    const rounds = 5000;
    const time = () => {
      const start = performance.now();
      for (let i = 0; i < rounds; i++) handles[0].sendMsg('MSG_SPEED', { i });
      // Milliseconds for all rounds become microseconds per message: 100 ms over 5000 rounds would
      // be 20, just too slow.
      return ((performance.now() - start) / rounds) * 1000;
    };
    // The best of three runs counts, so that warming up or a busy machine does not fail the test.
    const best = Math.min(time(), time(), time());
    expect(heard).toBe(3 * rounds * 100);
    expect(best).toBeLessThan(20);
    for (const handle of handles) handle.stopProcMsg();
  });
});

it('a script hears messages as itself until it is destroyed', () => {
  const node = {
    isSceneNode: true as const,
    name: '',
    parent: null,
    destroyed: false,
    scripts: [] as Script[],
  };
  const script = attachScript(node, Script2DEvent);
  const heard: unknown[] = [];
  script.registerListeners({
    // Written as a method because an arrow function has no `this` of its own that could be bound
    // to the script.
    MSG_A(this: unknown) {
      heard.push(this);
    },
  });
  script.sendMsg('MSG_A', undefined);
  script.destroy();
  // Sent from another handle, since the question is whether the destroyed script still listens.
  new MsgHandler().sendMsg('MSG_A', undefined);
  expect(heard).toEqual([script]);
});

describe('Manager', () => {
  beforeEach(() => {
    // The list is static: managers of one test would otherwise be loaded again in the next.
    Manager._managerInstances.length = 0;
  });

  it('loads all in order, reports once, and reloads each record after a reset', () => {
    const log: string[] = [];
    class mgrFirst extends Manager {
      static override onLoad(): void {
        super.onLoad();
        log.push('first');
      }
      static override loadRecord(): void {
        log.push(`record of ${mgrFirst.name}`);
      }
    }
    class mgrLast extends Manager {
      static override onRegisterNetworkResponseListeners(): void {
        log.push('network');
      }
    }
    // Sending works before the manager is initialised, and without a listener.
    mgrFirst.sendMsg('MSG_NOBODY');
    mgrFirst.__init();
    mgrLast.__init();
    Manager.loadAllManagers(() => log.push('finished'));
    new MsgHandler().sendMsg('MSG_RECORD_RESET');
    // Loading a second time must add neither a second `network` nor a second `finished` to the
    // log.
    mgrLast.onLoad();
    expect(log).toEqual(['first', 'network', 'finished', 'record of mgrFirst']);
  });

  it('starts the game also when a manager breaks before it could report', () => {
    class mgrBroken extends Manager {
      /**
       * It throws without calling `super.onLoad`, so the manager never gets to report by itself.
       */
      static override onLoad(): void {
        throw new Error('broken');
      }
    }
    const finish = vi.fn();
    mgrBroken.__init();
    class mgrFine extends Manager {}
    mgrFine.__init();
    mgrBroken.__init();
    Manager.loadAllManagers(finish);
    expect(finish).toHaveBeenCalledOnce();
    expect(warn.mock.calls[0][0]).toBe('Manager.loadAllManager has error');
  });
});

describe('Timer', () => {
  it('calls later once, and a loop as often as told', () => {
    const once = vi.fn();
    const thrice = vi.fn();
    const timer = Timer.callLater(1, once);
    // Three rounds of 0.5 s end after 1.5 s, well within the 3.9 s that pass here. A loop with an
    // end draws no warning.
    Timer.callLoop(0.5, thrice, {}, 3);
    seconds(0.9);
    expect(once).not.toHaveBeenCalled();
    seconds(3);
    expect(once).toHaveBeenCalledExactlyOnceWith(timer);
    expect(thrice).toHaveBeenCalledTimes(3);
    expect(timer.isRunning()).toBe(false);
    expect(timer.count).toBe(1);
    expect(warn).not.toHaveBeenCalled();
  });

  it('ends without a call when its owner is gone', () => {
    const call = vi.fn();
    const node = { isSceneNode: true, parent: {} as object | null };
    const thing = { destroyed: false };
    // The interval is shorter than a frame (1/60 s is about 0.0167 s), so both timers call once
    // per frame: 4 calls after two frames.
    const ofNode = Timer.callLoop(0.016, call, node);
    const ofThing = Timer.callLoop(0.016, call, thing);
    frame.step();
    frame.step();
    expect(call).toHaveBeenCalledTimes(4);
    // A scene node counts as gone when it has no parent, another object when `destroyed` is true.
    node.parent = null;
    thing.destroyed = true;
    frame.step();
    frame.step();
    expect(call).toHaveBeenCalledTimes(4);
    expect(ofNode.isRunning()).toBe(false);
    // Two calls, plus the round that found the owner gone: it is counted although nothing was
    // called.
    expect(ofNode.count).toBe(3);
    expect(ofThing.isRunning()).toBe(false);
  });

  it('begins anew when it is started in its own call', () => {
    let calls = 0;
    Timer.callLater(0.1, (timer) => {
      // The end of a one-time timer must not undo a start made inside its call. Three rounds take
      // 0.3 s; the rest of the second shows that no fourth follows.
      if (++calls < 3) timer.start();
    });
    seconds(1);
    expect(calls).toBe(3);
  });

  it('does not come again after a call that failed', () => {
    const error = vi.spyOn(console, 'error').mockImplementation(() => {});
    const call = vi.fn(() => {
      throw new Error('broken');
    });
    Timer.callLater(0.1, call);
    // Ten times the delay, so a repeated call would show.
    seconds(1);
    expect(call).toHaveBeenCalledOnce();
    error.mockRestore();
  });

  it('warns of what never ends, unless it has an owner or is told not to', () => {
    const call = () => {};
    class mgrAny extends Manager {}
    // A plain object passes as owner, and `true` switches the warning off.
    const timers = [Timer.callLoop(1, call, {}), Timer.callLoop(1, call, true)];
    expect(warn).not.toHaveBeenCalled();
    timers.push(Timer.callLoop(1, call, mgrAny));
    // The single loop owned by a manager class accounts for all three warnings.
    expect(warn).toHaveBeenCalledTimes(3);
    // Without a function to call, a timer does not start.
    expect(new Timer(1, 1, null).start().isRunning()).toBe(false);
    for (const timer of timers) timer.stop();
  });
});

describe('TaskManager', () => {
  it('runs a group when all of the one before have ended', () => {
    const waiting: (() => void)[] = [];
    const log: string[] = [];
    const tasks = new TaskManager((finished, total) => log.push(`${finished}/${total}`));
    const slow = (done: () => void) => waiting.push(done);
    tasks.push([slow, slow]);
    // An empty group adds nothing to the total of 3 and must not hold up the group behind it.
    tasks.push([]);
    tasks.push([(done) => done()]);
    tasks.start(() => log.push('end'));
    // The tasks of a group may end in any order; the last group waits until both have.
    waiting[1]();
    expect(log).toEqual(['1/3']);
    waiting[0]();
    expect(log).toEqual(['1/3', '2/3', '3/3', 'end']);
    new TaskManager().start(() => log.push('nothing to do'));
    expect(log.at(-1)).toBe('nothing to do');
  });
});

describe('FSMObject', () => {
  const IDLE = 1;
  const DANCE = 2;

  it('changes state at the next update: leave, enter, execute', () => {
    const fsm = new FSMObject();
    const log: string[] = [];
    // The states are read when the callback runs, so the log shows what a callback sees at that
    // moment.
    const say = (text: string) => () => void log.push(`${text} ${fsm.getLastState()}>${fsm.getCurState()}`);
    const goOn = () => {
      say('enter')();
      // A change asked for while entering waits for the next update; `run` of the present state
      // still comes first.
      fsm.setNextState(DANCE);
    };
    fsm.registerState(IDLE, goOn, say('run'), say('leave'));
    // Registering a state again without callbacks leaves the first ones in force, as the log below
    // shows.
    fsm.registerState(IDLE);
    fsm.registerState(DANCE, say('enter'), say('run'));
    fsm.update();
    fsm.setNextState(IDLE);
    fsm.update();
    // `splice(0)` also empties the log, so the next check sees just the updates after this one.
    expect(log.splice(0)).toEqual(['enter -1>1', 'run -1>1']);
    fsm.update();
    // On leaving, the new state is already the current one and the old one the last.
    expect(log.splice(0)).toEqual(['leave 1>2', 'enter 1>2', 'run 1>2']);
    // Asking for the state that is already running neither leaves nor enters it.
    fsm.setNextState(DANCE);
    fsm.update();
    expect(log.splice(0)).toEqual(['run 1>2']);
    fsm.reset();
    fsm.update();
    expect(log).toHaveLength(0);
    expect(fsm.getCurState()).toBe(-1);
    expect(fsm.getLastState()).toBe(-1);
  });
});
