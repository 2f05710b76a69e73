/*
 * Checks the order, merging, timing and removal rules of the event bus. Listeners write to the
 * shared log `told`, and `heard` empties it for each comparison. The clock for the time budget is
 * replaced by `spent`, so deliveries take time only where a listener raises it.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { frame } from '../../engine';
import { MessageCenter } from './MessageCenter';

const bus = MessageCenter.ins();
let told: string[] = [];
/** Total duration of the deliveries in ms. */
let spent = 0;
const tell = (who: string) => (event: unknown) => told.push(event === undefined ? who : `${who}:${event}`);
const nextFrame = () => frame.advance(16, 16);
/** Events received since the last call. */
const heard = () => told.splice(0).join(' ');

beforeEach(() => {
  vi.spyOn(performance, 'now').mockImplementation(() => spent);
  // Gives the bus a recent last run. Otherwise the first frame of a test could count as a pause
  // and deliver the whole queue.
  nextFrame();
});
afterEach(() => {
  // The tests share one bus, so its listeners and queue must not reach the next test.
  bus.clear();
  told = [];
  vi.restoreAllMocks();
});

test('events arrive in order in the next frame; repeated events without arguments arrive once', () => {
  bus.addListener('A', tell('a'));
  bus.addListener('B', tell('b'));
  // The second 'A' merges with the queued one, 'B' has arguments and stays double, and 'C' has no
  // listener.
  for (const [name, ...args] of [['A'], ['B', 1], ['A'], ['B', 1], ['C'], ['A', 2]] as [string, ...number[]][])
    bus.dispatch(name, ...args);
  expect(heard()).toBe('');
  nextFrame();
  expect(heard()).toBe('a b:1 b:1 a:2');
  nextFrame();
  expect(heard()).toBe('');
});

test('an immediate event is delivered before the queue, and later events still arrive', () => {
  bus.addListener('A', tell('a'));
  bus.dispatch('A');
  bus.dispatchImmediate('A', 1);
  expect(heard()).toBe('a:1');
  // The immediate delivery also removed the mark that 'A' is queued, so this event is added as a
  // second one instead of being merged.
  bus.dispatch('A');
  nextFrame();
  expect(heard()).toBe('a a');
});

test('a listener is identified by its function and its owner', () => {
  const [one, two, call] = [{}, {}, tell('x')];
  for (const owner of [one, one, two]) bus.addListener('A', call, owner);
  bus.dispatchImmediate('A');
  expect(heard()).toBe('x x');
  bus.removeListener('A', call, one);
  // A repeated removal must not affect the same function of the other owner.
  bus.removeListener('A', call, one);
  bus.dispatchImmediate('A');
  expect(heard()).toBe('x');
});

test('a listener added during a delivery receives only later events, and a removed one still receives the current event', () => {
  const owner = {};
  const late = tell('late');
  const leaving = tell('leaving');
  bus.addListener('A', () => {
    bus.addListener('A', late);
    // The running loop keeps the old list of 'A', so `leaving` still hears 'A'. The nested 'B'
    // looks up its list afterwards and no longer finds it.
    bus.removeAll(owner);
    bus.dispatchImmediate('B');
  });
  bus.addListener('A', leaving, owner);
  bus.addListener('B', leaving, owner);
  bus.addListener('B', tell('b'));
  bus.dispatchImmediate('A');
  expect(heard()).toBe('b leaving');
  bus.dispatchImmediate('A');
  expect(heard()).toBe('b late');
});

test('an owner can remove all its listeners at once and add new ones', () => {
  const [owner, other] = [{}, {}];
  for (const who of [owner, other]) for (const name of ['A', 'B']) bus.addListener(name, tell(name), who);
  bus.removeAll(owner);
  bus.dispatchImmediate('A');
  expect(heard()).toBe('A');
  bus.addListener('B', tell('again'), owner);
  bus.dispatchImmediate('B');
  expect(heard()).toBe('B again');
  // Works only if the listener added after the first removal was recorded for its owner again.
  bus.removeAll(owner);
  bus.dispatchImmediate('B');
  expect(heard()).toBe('B');
});

test('an error in a listener is reported and stops neither the other listeners nor later events', () => {
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  bus.addListener('A', () => {
    throw new Error('broken');
  });
  bus.addListener('A', tell('a'));
  // The arguments keep the two events from being merged, so the error occurs twice.
  bus.dispatch('A', 1);
  bus.dispatch('A', 2);
  nextFrame();
  expect(heard()).toBe('a:1 a:2');
  expect(error).toHaveBeenCalledTimes(2);
});

test('many events are spread over frames of 5 ms each, and none is left after a pause', () => {
  bus.addListener('A', (i: number) => {
    spent++;
    told.push(String(i));
    if (i === 990) bus.dispatch('A', 'last');
  });
  for (let i = 0; i < 1000; i++) bus.dispatch('A', i);
  nextFrame();
  // Each delivery takes 1 ms, and the budget is checked after it with "more than 5", so the sixth
  // event still fits.
  expect(heard()).toBe('0 1 2 3 4 5');
  nextFrame();
  expect(heard()).toBe('6 7 8 9 10 11');
  frame.advance(101, 101);
  // 1000 − 12 events are left, and 'last', queued during this frame, is delivered too: 989.
  expect(told).toHaveLength(989);
  expect(told.at(-1)).toBe('last');
});

test('a touch acts on the state after all events, however many there are', () => {
  bus.addListener('A', (i: number) => {
    spent++;
    told.push(String(i));
  });
  for (let i = 0; i < 10; i++) bus.dispatch('A', i);
  // Ten deliveries take 10 ms, more than the budget, but a refresh ignores it.
  frame.refresh();
  expect(told).toHaveLength(10);
});

test('clearing the bus removes all listeners and queued events, also during a delivery', () => {
  bus.addListener('A', () => {
    bus.clear();
    bus.addListener('A', tell('new'));
    bus.dispatch('A');
  });
  // The first event discards 2 and 3. The event queued after the clearing goes to the new
  // listener.
  for (const i of [1, 2, 3]) bus.dispatch('A', i);
  nextFrame();
  nextFrame();
  expect(heard()).toBe('new');
});
