/*
 * Checks merging, falling and the text form on small drawn boards, then the player's actions on a
 * whole run with the content tables. The board functions change the map and its defenders in
 * place, so the tests draw their own boards and note sizes before merging. The cases of the last
 * test share one run, so later ones depend on the tower, swaps and hit points that earlier ones
 * left behind.
 */
import { expect, test } from 'vitest';
import { towerTables } from '../../../content/synthTower/rounds';
import { SeededRandom } from '../../core/random/SeededRandom';
import { type Board, type Defender, dropColumn, groupsOn, mergeGroup, placedIn, placedOn, put, textOf } from './board';
import { DefenderType, HealthEvent, StepEvent } from './consts';
import { moveTime } from './movement';
import { Act, codeOf, Next, TowerRun } from './run';

let newest = 0;
const create = (x: number, y: number, type = 1, lv = 0): Defender => ({ uid: ++newest, type, lv, x, y });
/** Creates a board from text rows: digits are defender types, dots are empty cells. */
function drawn(...rows: string[]): Board {
  const board: Board = new Map();
  for (const [y, row] of rows.entries())
    for (const [x, mark] of [...row].entries()) if (mark !== '.') put(board, create(x, y, Number(mark)), x, y);
  return board;
}
/**
 * Lists the center first, then its column (downwards, then upwards) and its row (right, then
 * left), so the expected strings depend on the search order in groupAround.
 */
const groups = (board: Board): string[] =>
  groupsOn(board, ({ lv }) => lv > 3).map(({ center, col = [], row = [] }) =>
    [center, ...col, ...row].map(({ x, y }) => `${x}${y}`).join(' '),
  );

// In the third case, corner 02 finds five members and displaces the group of three found at 00.
// The right column then has only 20 and 21 left, too few to merge.
test.each([
  ['a line merges at its first defender', ['1111'], ['00 10 20 30']],
  ['a cross merges at the intersection of its lines', ['.1.', '111', '.1.'], ['11 12 10 21 01']],
  ['a defender between two lines belongs to only one of them', ['1.1', '1.1', '111'], ['02 01 00 12 22']],
  ['adjacent groups of different defenders merge separately', ['111222'], ['00 10 20', '30 40 50']],
  ['two defenders do not merge', ['11.1', '2', '2'], []],
])('%s', (_, rows, expected) => {
  expect(groups(drawn(...rows))).toEqual(expected);
});

test('on any board each defender belongs to at most one merge', () => {
  const luck = new SeededRandom(3);
  for (let i = 0; i < 3000; i++) {
    const rows = Array.from({ length: 6 }, () =>
      Array.from({ length: 6 }, () => 1 + luck.nextVal(0, 2 + (i % 3))).join(''),
    );
    const board = drawn(...rows);
    const size = board.size;
    const found = groupsOn(board, () => false);
    const members = found.flatMap(({ center, col = [], row = [] }) => [center, ...col, ...row]);
    // A set drops duplicates, so its size falls short if a defender is in two groups.
    expect(new Set(members).size).toBe(members.length);
    let consumed = 0;
    for (const group of found) consumed += mergeGroup(board, group).consumed.length;
    expect(board.size).toBe(size - consumed);
  }
});

test('after a swap, a line merges at the cell to which the player moved the defender', () => {
  const board = drawn('1111');
  const moved = board.get(2)!;
  const [group] = groupsOn(board, () => false);
  // The line's center is cell 0. Because the moved defender is among the others, it becomes the
  // target and the center is consumed in its place.
  const { target, consumed } = mergeGroup(board, group, [moved, create(2, 1)]);
  expect([target, consumed.length, [...board.values()]]).toEqual([moved, 3, [moved]]);
});

test('a column closes its gaps downwards and is refilled from above', () => {
  const board = drawn('1', '.', '1', '.', '1', '.');
  const falls = dropColumn(board, 0, create);
  expect(falls.map(({ defender: { y }, from, order }) => [from, y, order])).toEqual([
    [4, 5, 0],
    [2, 4, 1],
    [0, 3, 2],
    [-1, 2, 3],
    [-2, 1, 4],
    [-3, 0, 5],
  ]);
  const last = falls.at(-1)!;
  // Order 5 adds 500, and falling 3 cells, or 282.81 pixels, takes √(2 · 282.81 / 0.01) ≈ 237.8
  // ms.
  expect(last.order * 100 + moveTime((last.defender.y - last.from) * 94.27)).toBeCloseTo(737.8, 1);
});

test('a board can be written as a text and read again', () => {
  const placed = { 0: { type: 2, lv: 3 }, 35: { type: 5, lv: 4 }, [-6]: { type: 1, lv: 4 } };
  // Letters count five levels per type: type 2, level 3 is 5 · 1 + 3 = 8, an I. The left tower
  // comes after cell 35, so E follows Y.
  expect(textOf(placed)).toBe(`I${'-'.repeat(34)}YE-`);
  expect(placedIn(textOf(placed))).toEqual(placed);
  expect(placedIn('Z')).toEqual({});
});

test('each action of the player has its conditions and costs', () => {
  const run = new TowerRun(() => towerTables);
  run.begin(1);
  const { ZGL, GY, TQ } = DefenderType;
  const corner = (type: DefenderType, lv: number): Defender => {
    const defender = create(0, 0, type, lv);
    put(run.board, defender, 0, 0);
    return defender;
  };
  // A new run has no swaps, and perform refuses every action in normal mode without them. Setting
  // the field directly keeps this out of the record.
  run.swapCount = 10;
  const cases: [string, DefenderType, number, Act, number, Next, number, number][] = [
    ['an empty tower is free', ZGL, 1, Act.Climb, -6, Next.Drop, 0, 0],
    ['an equal archer stays outside', ZGL, 1, Act.Climb, -6, Next.Nothing, 0, 0],
    ['a better one replaces him', ZGL, 2, Act.Climb, -6, Next.Drop, -1, 0],
    ['others do not climb', GY, 3, Act.Climb, -6, Next.Nothing, 0, 0],
    ['a pot that was merged has swaps', TQ, 1, Act.Open, 0, Next.Drop, 3, 0],
    ['others have none', TQ, 0, Act.Open, 0, Next.Nothing, 0, 0],
    ['nobody needs more than all hit points', TQ, 1, Act.Heal, 0, Next.Nothing, 0, 0],
    ['whoever stands at the edge can be sent away', GY, 0, Act.ThrowAway, 0, Next.Drop, -1, 0],
  ];
  for (const [name, type, lv, act, to, next, swaps, hp] of cases) {
    corner(type, lv);
    const before = [run.swapCount, run.playerHp];
    expect([run.perform(act, 0, to), run.swapCount - before[0], run.playerHp - before[1]], name).toEqual([
      next,
      swaps,
      hp,
    ]);
  }
  // Below the maximum, healing works. The swaps went from 10 to 11 in the cases above, and healing
  // costs one.
  run.playerHp = 3;
  corner(TQ, 1);
  expect([run.perform(Act.Heal, 0), run.playerHp, run.swapCount]).toEqual([Next.Drop, 4, 10]);
  // Refused actions leave no trace in the moves.
  expect(run.preventionCheatData).toMatchObject({
    stepCost: 3,
    eventToAddStepNew: [{ type: StepEvent.Chest, value: 3, count: 1 }],
    eventToAddHealthNew: [
      { type: HealthEvent.BaseHealth, value: 5, count: 1 },
      { type: HealthEvent.Coin, value: 1, count: 1 },
    ],
    moves: [
      codeOf(Act.Climb, 0, -6),
      codeOf(Act.Climb, 0, -6),
      codeOf(Act.Open),
      codeOf(Act.ThrowAway),
      codeOf(Act.Heal),
    ],
  });
  expect([...placedInTower(run)]).toEqual([[ZGL, 2]]);
});

/**
 * May stand below its use, because the test body runs only after the module has loaded.
 */
const placedInTower = (run: TowerRun): [number, number][] => {
  const { type, lv } = placedOn(run.board)[-6];
  return [[type, lv]];
};
