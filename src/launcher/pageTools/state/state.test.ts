/*
 * Checks in which order states are left, entered, run and offered messages. Each `Told` state
 * writes into one shared log: `+` for entering, `-` for leaving, the bare name for a run and
 * `name:word` for a message. Every test starts with `a` as the current and `everywhere` as the
 * global state.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { MessageDispatcher, StateBase, StateMachine } from '.';

let told: string[] = [];
const heard = () => told.splice(0).join(' ');

class Told extends StateBase<object, { word: string }> {
  constructor(
    type: number,
    readonly name: string,
    readonly handles = '',
  ) {
    super(type);
  }
  protected override onEnter = () => void told.push(`+${this.name}`);
  protected override onExit = () => void told.push(`-${this.name}`);
  protected override onExecute = () => void told.push(this.name);
  protected override onMessage = (_owner: object, { word }: { word: string }) => {
    told.push(`${this.name}:${word}`);
    // With `mine` as its word, `a` keeps that message from the global state and lets others
    // through.
    return this.handles === word;
  };
}

const a = new Told(1, 'a', 'mine');
const b = new Told(2, 'b');
const everywhere = new Told(9, 'all');
let machine: StateMachine<object, { word: string }>;

beforeEach(() => {
  machine = new StateMachine({});
  machine.setGlobalState(everywhere);
  machine.setCurrentState(a);
  // Drops the `+all +a` logged by the two calls above.
  told = [];
});

test('a change leaves the old state and enters the new one, and the global state is notified', () => {
  expect(machine.revertToPreviousState()).toBe(false);
  // A different object, but also of type 1, so it counts as the current state and no hook runs.
  expect(machine.changeState(new Told(1, 'other a'))).toBe(false);
  expect(heard()).toBe('');
  expect(machine.changeState(b)).toBe(true);
  expect(heard()).toBe('-a -all +b +all');
  machine.execute();
  expect(heard()).toBe('b all');
  expect([machine.isInState(2), machine.revertToPreviousState(), machine.isInState(1)]).toEqual([true, true, true]);
});

test('a machine without a state cannot change', () => {
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  expect(() => new StateMachine({}).changeState(a)).toThrow();
  expect(error).toHaveBeenCalledWith('当前状态不存在,请检查是否有初始化当前状态');
  error.mockRestore();
});

test('a message that the current state does not handle goes to the global state', () => {
  machine.handleMessage({ word: 'mine' });
  machine.handleMessage({ word: 'other' });
  expect(heard()).toBe('a:mine a:other all:other');
});

test('delayed messages arrive on time, also several at the same time', () => {
  MessageDispatcher.getStateMachineByEntityID = (id) => (id === 7 ? (machine as never) : undefined);
  // Sets the time to 100, so a delay of 5 is due at 105: nothing arrives at 104, both messages
  // arrive at 110 in the order they were sent, and 120 brings no repetition. A delay of 0 is
  // delivered at once, and receiver 8 has no machine, so its message is dropped.
  MessageDispatcher.updateDelayMessage(100);
  for (const [receiverId, delayTime, word] of [
    [7, 5, 'later'],
    [7, 5, 'too'],
    [7, 0, 'now'],
    [8, 0, 'nobody'],
  ])
    MessageDispatcher.sendMessage({ receiverId, delayTime: delayTime as number, word });
  expect(heard()).toBe('a:now all:now');
  MessageDispatcher.updateDelayMessage(104);
  expect(heard()).toBe('');
  MessageDispatcher.updateDelayMessage(110);
  MessageDispatcher.updateDelayMessage(120);
  expect(heard()).toBe('a:later all:later a:too all:too');
});
