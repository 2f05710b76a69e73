/*
 * Checks the timing and arithmetic of the fight display without opening a window: how actions
 * combine over frames, how long projectiles fly and how a health bar is divided.
 */
import { describe, expect, test } from 'vitest';
import { barParts } from './hud/TeamFightHeroHpBar';
import {
  ActionState,
  TeamFightParallelAction,
  TeamFightSequenceAction,
  TimedAction,
} from './steps/TeamFightBaseShowAction';
import { timesOf } from './steps/TeamFightEffectAction';

describe('animation sequences', () => {
  const three = () => [1, 2, 3].map(() => new TimedAction(() => {}));

  test('actions of a sequence start in the following frame, and parallel ones end with the last', () => {
    const row = new TeamFightSequenceAction(three());
    // Each frame handles one action, and the fourth finds none left and reports the end.
    expect([1, 2, 3, 4].map(() => row.play(16))).toEqual([1, 1, 1, 2]);
    expect(new TeamFightParallelAction(three()).play(16)).toBe(ActionState.Finished);
    const mixed = new TeamFightParallelAction([...three(), new TimedAction(() => {}, 40)]);
    // The timed action has seen 16, 32 and then 48 milliseconds, so it passes its 40 in the third
    // frame and ends the group.
    expect([1, 2, 3].map(() => mixed.play(16))).toEqual([1, 1, 2]);
    expect([new TeamFightSequenceAction([]), new TeamFightParallelAction([])].map((one) => one.play(16))).toEqual([
      2, 2,
    ]);
  });
});

test('projectiles with several targets start one after the other, and the action ends when the last one arrives', () => {
  const from = { x: 0, y: 0 };
  const ends = [100, 300, 200].map((x) => ({ x, y: 0 }));
  // The length is the longest flight of 300 plus two delays of 100. With a fixed time of 400, the
  // two delays leave 200 for each flight.
  expect(timesOf({ speed: 1000, delayTime: 100, move: 1 }, from, ends)).toEqual({ length: 500, ways: [100, 300, 200] });
  expect(timesOf({ time: 400, delayTime: 100, move: 1 }, from, ends)).toEqual({ length: 400, ways: [200, 200, 200] });
  expect(timesOf({ move: 0 }, from, [])).toEqual({ length: 0, ways: [] });
});

// In the first case health and shield add up to 12,500, of which 9,000 is 72 percent. A mark for
// each 1,000 makes 12 whole marks, 8 wide. In the last case 1,000 marks would not fit, so 33
// remain, 3 wide.
test.each([
  [
    'the health bar shrinks to make space for a shield',
    { maxHp: 10_000, hp: 9000, shield: 3500, cellVal: 1000 },
    [72, 28, 8, 12],
  ],
  ['a full health bar', { maxHp: 10_000, hp: 10_000, shield: 0, cellVal: 1000 }, [100, 0, 10, 10]],
  ['the number of marks is limited by the space', { maxHp: 10_000, hp: 0, shield: 0, cellVal: 10 }, [0, 0, 3, 33]],
])('%s', (_what, data, parts) => {
  const { hp, shield, cell, count } = barParts({ ...data, style: 'g' }, 100);
  expect([hp, shield, cell, count].map(Math.round)).toEqual(parts);
});
