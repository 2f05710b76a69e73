/*
 * Checks the item cells, the currency and price cells and the choice of the details window on one
 * shared stage. `startUi` receives small tables, and a replaced `ItemModel` reads the amounts in
 * `owned`. Most tests show a cell with `hold`, some change an amount with `receive`, and then they
 * compare the parts of the skin. The hooks empty `owned` before each test and take the held cells
 * off the stage after it, so the tests do not depend on their order.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { texts as common } from '../../../content/core/texts';
import { spoken } from '../../../content/kit/words';
import { tables as samples } from '../../../content/ui/tables';
import { texts } from '../../../content/ui/texts';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { frame, List, type Stage } from '../../engine';
import * as features from '../../features';
import { CostItem, CostItem2, CostType, CurrencyItem } from '../currency';
import { CommonDescPop } from '../popups';
import type { AssetsRow } from '../rows';
import { startUi, tap } from '../testStage';
import { ItemIcon, type ItemIconData } from './ItemIcon';
import { windowFor } from './openItem';
import { DungeonRewardItemIcon, ItemIconAni } from './variants';

/**
 * `more` is spread last, so a test can replace any default, also the id.
 */
const item = (id: number, more: Partial<AssetsRow> = {}): AssetsRow => ({
  id,
  name: 1,
  desc: 1,
  icon: 'item_coin',
  quality: 1,
  type: 1,
  ...more,
});
/**
 * The ids are chosen for their digits, because the stage label is computed from them. The rows of
 * type 37 hold their validity in seconds in `param`.
 */
const rows = [
  item(1),
  item(10),
  item(30),
  item(128),
  item(2105),
  item(123456, { type: 8 }),
  item(123499, { type: 8, subType: 99 }),
  item(37, { type: 37, param: 90_000 }),
  item(38, { type: 37, param: 1800 }),
  item(39, { type: 37, param: 7200 }),
];
/**
 * Brings the plain texts into the form of table rows, with the text in column `cn`. Of two texts
 * with the same id, the later source wins.
 */
const LanguageConfig = Object.fromEntries(
  Object.entries({ ...common, ...texts, ...spoken }).map(([id, cn]) => [id, { cn }]),
);
/**
 * The rows above are spread after the samples and replace those with the same id. The keys of
 * AssetsUseConfig equal their types, so in the window tests an item's id also selects its kind of
 * use.
 */
const stage: Stage = startUi(features, {
  LanguageConfig,
  AssetsConfig: { ...samples.AssetsConfig, ...Object.fromEntries(rows.map((row) => [row.id, row])) },
  AssetsUseConfig: { 101: { type: 101 }, 102: { type: 102 }, 104: { type: 104 }, 108: { type: 108 } },
  FashionConfig: { 101: { type: 101 }, 300: { type: 300 } },
  CuriosBaseConfig: { freeResMax: 500 },
});

/**
 * Read at each call of the functions below, so a test can change an amount while a cell is shown.
 */
const owned: Record<number, number> = {};
Object.assign(GameModules, {
  ItemModel: {
    GetItemCount: (id: number) => owned[id] ?? 0,
    checkItemEnough: (id: number, count: number) => (owned[id] ?? 0) >= count,
    getTimeItemNextRestoreTime: () => 0,
  },
});

registry.add({
  ArenaModel: class {
    /**
     * The limit that the currency test expects after the slash in "3/5".
     */
    static getArenaTicketMax = () => 5;
  },
});

/**
 * The amount is stored before the message goes out, because listeners read it then. The clock
 * moves on 20 ms, so that work put off to the next frame is done before the test looks.
 */
function receive(id: number, count: number): void {
  owned[id] = count;
  GameModules.MessageCenter.dispatch(`ITEM_UPDATE${id}`);
  frame.advance(20);
}

type Cell = ItemIcon | CostItem | CurrencyItem;
const cells: Cell[] = [];

/** Shows a cell until the end of the test. */
function hold<T extends Cell>(cell: T, data: T['data']): T {
  // Noted first, so that the cell is removed even if showing it throws. `validateNow` then
  // completes the layout at once instead of in the next frame.
  cells.push(cell);
  stage.addChild(cell);
  cell.data = data as never;
  stage.validateNow();
  return cell;
}

beforeEach(() => {
  // Removes the keys one by one, since the functions of `ItemModel` hold on to this same object.
  for (const id of Object.keys(owned)) delete owned[Number(id)];
});
afterEach(() => {
  // `splice(0)` returns the cells and empties the list in one step, so no cell is removed again
  // after a later test.
  for (const cell of cells.splice(0)) cell.removeFromParent();
});

// 2105 takes its last two digits. 123456 is staged equipment and takes 34 from the middle. 123499
// has the same form, but its subtype 99 rules out a stage, and 1 fits neither rule.
test.each([
  [2105, '5阶'],
  [123456, '34阶'],
  [123499, undefined],
  [1, undefined],
])('the stage label of item %i', (id, expected) => {
  const { stageLab } = hold(new ItemIcon(), { id });
  expect(stageLab.visible ? stageLab.text : undefined).toBe(expected);
});

test.each([
  [37, '1天1时'],
  [38, '30分'],
  [39, '2时'],
])('the remaining time of item %i', (id, expected) => {
  const { timeResGr, timeResLab } = hold(new ItemIcon(), { id });
  expect([timeResGr.visible, timeResLab.text]).toEqual([true, expected]);
});

// The second record holds only an id, so each mark has to return to its default. For the mask,
// that default is visible.
test('a cell that shows another item resets all its parts', () => {
  const icon = hold(new ItemIcon(), { id: 37, count: 3, show: 1, isDouble: true, closeMask: true });
  icon.data = { id: 1 };
  const { timeResGr, countLab, imgDouble, itemMask, currentState } = icon;
  expect([timeResGr.visible, countLab.visible, imgDouble.visible, itemMask.visible, currentState]).toEqual([
    false,
    false,
    false,
    true,
    'normal',
  ]);
});

// 1234567 is 123.4567万 and is cut to 123.4, not rounded to 123.5. The last case has no count: the
// formatter alone makes the label visible and receives 0.
test.each<[string, ItemIconData, string | undefined]>([
  ['hidden for 0', { id: 1, count: 0 }, undefined],
  ['0 if the count is always shown', { id: 1, count: 0, countAlwaysShow: true }, '0'],
  ['shortened for large numbers', { id: 1, count: 1_234_567 }, '123.4万'],
  ['in the format of the caller', { id: 1, labelShow: (count) => `x${count}` }, 'x0'],
])('the count label: %s', (_what, data, expected) => {
  const { countLab } = hold(new ItemIcon(), data);
  expect(countLab.visible ? countLab.text : undefined).toBe(expected);
});

test('an available reward sets the state of its record, and an unknown item leaves the cell unchanged', () => {
  const data: ItemIconData = { id: 1, show: 1, state: 'normal' };
  const icon = hold(new ItemIcon(), data);
  expect([icon.currentState, data.state]).toEqual(['receive', 'receive']);
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  icon.data = { id: 404, count: 9 };
  expect(error).toHaveBeenCalledWith('id为404的道具不存在！');
  expect(icon.countLab.visible).toBe(false);
  // The dungeon cell takes the hundreds digit of 456, whereas the standard icon shows 34 for this
  // id.
  expect(hold(new DungeonRewardItemIcon(), { id: 123456 }).stageLab.text).toBe('4阶');
});

test('icons appear one after the other, and the last one calls back', () => {
  const list = new List();
  list.itemRenderer = ItemIconAni;
  list.updateData([{ id: 1 }, { id: 1, state: 'get' }, { id: 1 }]);
  stage.addChild(list);
  stage.validateNow();
  const done = vi.fn();
  // Only the first two cells take part, so the third is visible from the start. The second shows
  // "receive" although its record says "get", because `ItemIconAni` ignores the given state.
  list.initStartAni(100, 2);
  list.setAniEndCb(done);
  list.playStartAni();
  const cell = (i: number) => list.getElementAt(i) as ItemIconAni;
  const visible = () => [0, 1, 2].map((i) => cell(i).group.visible);
  expect([...visible(), cell(1).currentState]).toEqual([false, false, true, 'receive']);
  frame.advance(50);
  expect(visible()).toEqual([true, false, true]);
  // One entrance takes about 533 ms. After 700 ms in all, the second one has also reached its full
  // size, and the callback has run exactly once.
  frame.advance(650);
  expect([cell(1).group.scaleX, done.mock.calls.length]).toEqual([1, 1]);
  list.removeFromParent();
});

/**
 * `windowFor` only passes the icon through, so a string is enough to tell tips beside the icon
 * from those that receive `false`.
 */
const beside = 'icon';
const own = { isOwner: true };
/**
 * The empty list matters: a row without `itemWay` counts as having other sources, and an own
 * usable item would then open the tips.
 */
const noWay = { itemWay: [] };
test.each<[string, Partial<AssetsRow>, Partial<ItemIconData>, unknown[] | null]>([
  ['a fashion of a special kind', { id: 101, type: 10 }, {}, ['FashionInfoView1', 101]],
  ['an ordinary fashion', { id: 300, type: 10 }, {}, ['FashionInfoView', 300]],
  ['a mount that the player does not own', { id: 5, type: 5 }, {}, ['MountHandbookDetailView', 5]],
  ['an own mount', { id: 5, type: 5 }, own, ['ItemTipsView', {}, beside]],
  ['a sword that is not in the collection', { id: 94, type: 94 }, {}, null],
  ['an own usable item with other sources', { id: 101, itemWay: [1] }, own, ['ItemTipsView', {}, false]],
  ['an own usable item', { id: 101, ...noWay }, own, ['ItemUseView', {}, false]],
  [
    'an own item that can be used or sold',
    { id: 102, ...noWay, price: { id: 1, count: 1 } },
    own,
    ['ItemTipsView', {}, beside],
  ],
  ['an own bundle', { id: 104, ...noWay }, own, ['ArtifactItemUseView', {}]],
  ['a bundle that the player does not own', { id: 104 }, {}, ['ArtifactItemUseView', {}, true]],
  ['a box that the player does not own', { id: 101 }, {}, ['ItemPreviewView', {}]],
])('a tap on %s opens the right window', (_what, row, data, expected) => {
  const target = windowFor({ id: row.id!, ...data }, item(row.id!, row), beside);
  // Objects are reduced to `{}`, so the table compares the window, the ids and the flags, but not
  // the contents of the tips. `null` means that the tap opens nothing.
  expect(target?.map((part) => (part && typeof part === 'object' ? {} : part)) ?? null).toEqual(expected);
});

test.each([
  [1, 1234, '1234'],
  [10, 3, '3/5'],
  [128, 12_345, '1.2万/500'],
  [128, 123_456, '12.3万/500'],
])('the currency %i with the amount %i', (itemId, count, expected) => {
  const cell = hold(new CurrencyItem(), { itemId, fixCount: 0 });
  receive(itemId, count);
  expect(cell.countLabel.text).toBe(expected);
});

test('the plus button is shown only if there is a way to get more', () => {
  const plus = (itemId: number, isHideAddBtn = false) =>
    hold(new CurrencyItem(), { itemId, isHideAddBtn }).addBtn.visible;
  // The same item is asked twice, which shows that `isHideAddBtn` hides a button that would
  // otherwise be there.
  expect([plus(1), plus(990011), plus(990011, true)]).toEqual([false, true, false]);
});

test('a tap on a currency shows its description', () => {
  tap(hold(new CurrencyItem(), { itemId: 990001 }).iconBtn);
  const { titleLabel, descLabel } = GameModules.ViewManager.getView(CommonDescPop)!;
  expect([titleLabel.text, descLabel.text.startsWith('凡木剑')]).toEqual(['凡木剑', true]);
});

test('an unaffordable price is red, also in a reused cell', () => {
  const cost = hold(new CostItem(), { costType: CostType.Prop, costId: 1, costCount: 100 });
  const normal = cost.initColor;
  const { countLabel } = cost;
  // 99 of 100 is one too few and turns red; exactly 100 is enough.
  receive(1, 99);
  expect(countLabel.textColor).toBe(13057080);
  receive(1, 100);
  expect(countLabel.textColor).toBe(normal);
  cost.data = { costType: CostType.FREE };
  // The cell now shows a free offer. An update of the item that it showed before must no longer
  // colour it.
  receive(1, 0);
  expect([countLabel.text, countLabel.textColor, cost.currentState]).toEqual(['免费', normal, 'onlyShowLabel']);
  cost.data = { costType: CostType.RMB, costCount: 6 };
  expect([countLabel.text, cost.currentState]).toEqual(['￥6', 'onlyShowLabel']);
});

test.each([0xffffff, 0xfff4dc])('on dark backgrounds, the red of an unaffordable price is light', (color) => {
  const cost = new CostItem();
  cost.labelColor = color;
  // Set before the cell is shown, so the price is unaffordable from the first drawing.
  owned[1] = 0;
  hold(cost, { costType: CostType.Prop, costId: 1, costCount: 5 });
  expect(cost.countLabel.textColor).toBe(0xeda393);
});

test('the style of a price can be set before it is shown', () => {
  const cost = new CostItem2();
  cost.labelColor = 0x112233;
  cost.labelSize = 30;
  // Exactly the price, so the chosen colour is expected and not the red.
  owned[1] = 5;
  hold(cost, { costType: CostType.Prop, costId: 1, costCount: 5 });
  expect([cost.countLabel.textColor, cost.countLabel.size]).toEqual([0x112233, 30]);
});
