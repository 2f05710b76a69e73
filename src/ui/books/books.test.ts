/*
 * Checks how a book is split into rows, and how its window scrolls, reacts to taps and reuses
 * cells. The tests open a book of 300 numbers on a simulated stage and let frames pass by hand,
 * because the list scrolls only after a frame is rendered. `rewarded` and the mocks `claim` and
 * `open` are shared and keep their state between tests, so each test that opens the window sets
 * `rewarded` first.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { GameModules } from '../../core/modules/GameModules';
import { frame } from '../../engine';
import * as features from '../../features';
import { startUi, tap } from '../testStage';
import { type BookItem, type BookRowItem, HandBook } from './BookList';
import { type Book, bookRows, bookWaits } from './rows';

const claim = vi.fn();
const open = vi.fn();
let rewarded: number[] = [];
/**
 * The remainder by 3 makes three groups of 100 entries. At four per row these are 25 rows each, 75
 * in total, starting with group 2: 2, 5, 8, 11.
 */
const book = (): Book<number> => ({
  entries: Array.from({ length: 300 }, (_, i) => i),
  group: (entry) => entry % 3,
  title: (group) => `group ${group}`,
  look: (entry) => ({ name: `${entry}`, quality: 1 }),
  reward: (entry) => (rewarded.includes(entry) ? { id: 1, count: 5 } : undefined),
  claim,
  open,
});
class StableBook extends HandBook {
  protected override events = ['BOOK_CHANGED'];
  protected override book = book;
}
startUi({ ...features, StableBook }, { LanguageConfig: {} });
vi.spyOn(console, 'warn').mockImplementation(() => {});

const show = () => {
  const { bookList } = GameModules.ViewManager.open(StableBook)!;
  frame.advance(600);
  return bookList;
};
afterEach(() => {
  GameModules.ViewManager.closeAll();
  frame.advance(600);
});

test('groups are sorted from the highest, and only the first row of a group has its title', () => {
  // 1, 4, 7, 10 and 13 all leave remainder 1, so with three columns this group needs a second row,
  // which has no title.
  const rows = bookRows({ ...book(), entries: [0, 1, 2, 4, 7, 10, 13], columns: 3 });
  expect(rows.map(({ title, entries }) => [title, entries.join()])).toEqual([
    ['group 2', '2'],
    ['group 1', '1,4,7'],
    [undefined, '10,13'],
    ['group 0', '0'],
  ]);
});

test('the book opens at an unclaimed reward; a tap claims it, and a tap elsewhere opens the details', () => {
  rewarded = [151, 200, 31];
  expect(bookWaits(book())).toBe(true);
  const { list } = show();
  const rows = list.children.filter(({ visible }) => visible) as BookRowItem[];
  // The order of the children need not be their order on the screen, so the topmost row is the one
  // with the smallest y.
  const first = rows.reduce((a, b) => (a.y < b.y ? a : b));
  // Group 2 comes first, so its reward at 200 wins although 151 is listed earlier. 200 is at index
  // 66 of its group, hence in row 16, which holds indexes 64 to 67: 194 to 203.
  expect(first.data.entries).toEqual([194, 197, 200, 203]);
  expect(Math.abs(first.y - list.scrollV)).toBeLessThan(1);
  const cell = (entry: number) => {
    const row = rows.find(({ data }) => data.entries.includes(entry))!;
    return row.entryGroup.children[row.data.entries.indexOf(entry)] as BookItem;
  };
  tap(cell(200));
  expect(claim).toHaveBeenCalledExactlyOnceWith(200);
  tap(cell(203));
  expect(open.mock.calls[0][0]).toBe(203);
  // The details get the whole group of 203, not just its row.
  expect(open.mock.calls[0][1]).toHaveLength(100);
});

test('several updates in one frame neither lose the way to a reward nor the place of the reader', () => {
  rewarded = [151];
  const { bookList } = GameModules.ViewManager.open(StableBook)!;
  // Opening has already shown the book once. This second update finds the same row wanted and must
  // leave the pending scroll target alone.
  bookList.show(book());
  frame.advance(600);
  const { list } = bookList;
  expect(list.scrollV).toBeGreaterThan(1000);
  list.scrollV = 500;
  // The reward is still in the same row, so these updates must not pull the reader back from 500.
  for (let i = 0; i < 2; i++) bookList.show(book());
  frame.advance(50);
  expect(list.scrollV).toBe(500);
});

test('an update while the player taps an entry does not lose the tap', () => {
  rewarded = [];
  // The mock still holds the tap on 203 from an earlier test.
  open.mockClear();
  const bookList = show();
  const { list } = bookList;
  list.scrollV = 5000;
  frame.advance(50);
  // A row that starts more than 200 px below the scroll position, so that its first cell is on the
  // screen and not cut off at the top.
  const row = list.children.find(({ visible, y }) => visible && y > 5200) as BookRowItem;
  const [entry] = row.data.entries;
  const { x, y } = row.entryGroup.children[0].localToGlobal(50, 50);
  list.stage!.touches.begin(1, x, y);
  // The update arrives between touch and release. The tap counts only if the row keeps its cells
  // instead of building new ones.
  bookList.show(book());
  frame.advance(50);
  list.stage!.touches.end(1, x, y);
  expect([list.scrollV, open.mock.calls[0]?.[0]]).toEqual([5000, entry]);
});

test('rows stand below each other after their titles have moved to other rows', () => {
  rewarded = [];
  const bookList = show();
  const { list } = bookList;
  // Size 4 puts 16 entries into group 1, which fill 4 rows; size 12 puts 48 there, which fill 12.
  // Both give 75 rows, but the second title moves from row 4 to row 12, so heights remembered from
  // the previous book would be wrong.
  const isWithin = (group: number) => (entry: number) => Number(entry % 75 < group);
  for (const size of [4, 12]) {
    bookList.show({ ...book(), group: isWithin(size) });
    frame.advance(50);
    const rows = (list.children as BookRowItem[]).filter(({ visible }) => visible).sort((a, b) => a.y - b.y);
    // The space between the bottom of a row and the top of the next. A single distinct value means
    // that no rows overlap or drift apart.
    const gaps = rows.slice(1).map((row, i) => Math.round(row.y - rows[i].y - rows[i].height));
    expect(new Set(gaps).size, `${size}: ${gaps}`).toBe(1);
  }
});

test('cells exist only for visible rows', () => {
  rewarded = [];
  const { list } = show();
  expect(list.numElements).toBe(75);
  expect(list.numChildren).toBeLessThan(12);
  list.scrollV = 5000;
  frame.advance(50);
  expect(list.numChildren).toBeLessThan(12);
});
