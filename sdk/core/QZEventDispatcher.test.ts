/*
 * Pins down how the event bus orders, stops, registers and answers. Each test gets its own bus, so
 * listeners under the same name 'x' do not carry over, and the console stays muted because some
 * cases provoke warnings or errors.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { QZEventDispatcher } from './QZEventDispatcher';

let bus: QZEventDispatcher;
beforeEach(() => {
  bus = new QZEventDispatcher();
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  vi.spyOn(console, 'error').mockImplementation(() => {});
});
afterEach(() => vi.restoreAllMocks());

test('priority decides the order, then registration', () => {
  const calls: string[] = [];
  for (const [name, priority] of [
    ['c', -1],
    ['a', 2],
    ['b1', 1],
    ['b2', 1],
  ] as const) {
    // The names are registered out of order on purpose; b1 and b2 share priority 1, so only their
    // registration order can decide between them.
    bus.addListener('x', priority, () => calls.push(name));
  }
  expect(bus.dispatch('x')).toBe(true);
  expect(calls).toEqual(['a', 'b1', 'b2', 'c']);
});

test('a stopped event reaches nobody behind, unless the stop is taken back', () => {
  const behind = vi.fn();
  let stop = true;
  bus.addListener('x', 2, (event) => {
    event.stopImmediatePropagation();
    // Written after the stop, so the flag has the last word: true on the first dispatch, false on
    // the second.
    event.bPropagationStoped = stop;
  });
  bus.addListener('x', 1, behind);
  bus.dispatch('x');
  expect(behind).not.toHaveBeenCalled();
  stop = false;
  bus.dispatch('x');
  expect(behind).toHaveBeenCalledTimes(1);
});

test('registering twice, and taking a registration away', () => {
  const callback = vi.fn();
  expect(bus.addListener('x', 1, callback)).toBe(true);
  // The same callback is refused even at another priority.
  expect(bus.addListener('x', 2, callback)).toBe(false);
  expect(bus.addListener('x', -2, callback)).toBeUndefined();
  expect(bus.dispatch('x')).toBe(false);
});

test('answers: null answers nothing, false does, and a list can be gathered', () => {
  expect(bus.dispatchWithReturn('nobody')).toBeNull();
  bus.addListener('x', 3, (event) => event.setReturnValue(null));
  bus.addListener('x', 2, (event) => event.setReturnValue(['first'], true));
  bus.addListener('x', 1, (event) => event.setReturnValue(false));
  bus.addListener('x', 0, (event) => event.setReturnValue('too late'));
  // The null at 3 is passed over, the list at 2 lets the event go on, and the false at 1 replaces
  // it and ends the round before 'too late'.
  expect(bus.dispatchWithReturn('x')).toBe(false);
});

test('a listener that throws counts as not called and stops nobody', () => {
  bus.addListener('x', 1, (event) => {
    event.setReturnValue('kept', true);
    throw new Error('broken');
  });
  expect(bus.dispatch('x')).toBe(false);
  // An answer set before the throw still counts.
  expect(bus.dispatchWithReturn('x')).toBe('kept');
  bus.addListener('x', 0, () => {});
  expect(bus.dispatch('x')).toBe(true);
});
