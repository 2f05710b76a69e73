/*
 * Opens detail panels in a running game and checks the data that reaches their lists. `beforeAll`
 * starts the game once, `open` shows a panel by its registered name, and `entries` and
 * `attributes` read the results back. The tests share `GameModules`, so tables and models that one
 * of them changes remain changed until something resets them.
 */
import { beforeAll, expect, test } from 'vitest';
import { type Playing, startPlaying } from '../../../../sandbox/testing/playing';
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { type ArrayCollection, TouchEvent } from '../../../engine';
import type { DetailPanel } from '../../../ui/details';
import type { AttrRowData } from '../../../ui/popups/attributes/ShowTotalAttrView';
import { tap } from '../../../ui/testStage';
import { isOpen } from '../../../ui/windows';

let playing: Playing;

beforeAll(async () => {
  playing = await startPlaying();
  // The talent panel leaves out ids without a row, so the thirteen ids used below need rows here.
  Object.assign(GameModules.Config, {
    FateSkillConfig: Object.fromEntries(Array.from({ length: 13 }, (_, i) => [i + 1, { quality: 2, icon: 'a' }])),
  });
});

async function open(name: string, ...record: unknown[]): Promise<DetailPanel> {
  // The cast to one known name satisfies the types for whichever name is passed; the lookup itself
  // uses the real string.
  const type = registry.get(name as 'OtherPlayerGemDetailPanel')!;
  await GameModules.ViewManager.open(type, ...(record as [never]));
  return GameModules.ViewManager.getView(type) as unknown as DetailPanel;
}
const entries = <T>(list: { dataProvider: unknown }): T[] => (list.dataProvider as ArrayCollection<T>).source;
/**
 * The list holds rows with several attributes each. They are flattened into one map from id to
 * value, so the expectations do not depend on the layout of the rows.
 */
const attributes = (panel: DetailPanel) =>
  Object.fromEntries(
    entries<AttrRowData>(panel.attrList).flatMap(({ attrs }) => attrs.map(({ id, val }) => [id, val])),
  );

test('talents are shown six per page, and the page number stays in range', async () => {
  // Thirteen talents make three pages of 6, 6 and 1.
  const skills = Array.from({ length: 13 }, (_, i) => i + 1);
  const panel = await open('OtherPlayerNewFateDetailPanel', skills, { 1: 5 }, 0);
  const shown = () => entries<{ id?: number }>(panel.skillList).map(({ id }) => id);
  const turn = (side: 'leftBtn' | 'rightBtn') => panel[side].dispatchEvent(new TouchEvent(TouchEvent.TAP, 0, 0, 0));
  // Turning left on the first page must leave it in place.
  turn('leftBtn');
  expect(shown()).toEqual([1, 2, 3, 4, 5, 6]);
  // Two turns reach the last page; the third must not go beyond it. Its single talent is followed
  // by five empty cells.
  for (let i = 0; i < 3; i++) turn('rightBtn');
  expect(shown()).toEqual([13, undefined, undefined, undefined, undefined, undefined]);
  expect(attributes(panel)).toEqual({ 1: 5 });
  // The arrows have their own space below the skills.
  expect(panel.pageGroup.y).toBeGreaterThan(0);
  panel.CloseSelf();
});

test('some curio attributes are always listed, also with the value 0, but not without a name', async () => {
  const rows = GameModules.Config.AttrConfig!;
  // With `ifShow` 0 these rows would normally be hidden, so seeing them proves that they are
  // always listed. Id 56 gets no row and must stay out.
  for (const id of [51, 52, 53, 54, 55]) rows[id] = { ...rows[1]!, id, ifShow: 0 };
  const panel = await open('OtherPlayerCuriosDetailPanel', { 51: 3 });
  expect(attributes(panel)).toMatchObject({ 4: 0, 51: 3, 52: 0, 53: 0, 54: 0, 55: 0 });
  expect(attributes(panel)).not.toHaveProperty('56');
});

test('the listed curio attributes come from `CuriosModel`', async () => {
  // The ids are the keys of this map, not its values. Id 51 is also among those always listed and
  // has no value below, hence the expected 0.
  Object.assign(GameModules, { CuriosModel: { getCuriosAttrTypeList: () => ({ 51: 1, 1: 1 }) } });
  const curios = await open('OtherPlayerCuriosDetailPanel', { 1: 8 });
  expect(attributes(curios)).toMatchObject({ 1: 8, 51: 0 });
  Object.assign(GameModules, { CuriosModel: undefined });
});

test('the line-up of elves shows their awakening, and a tap opens their details', async () => {
  // `1 - i` gives the first elf `awake` 1 and the second 0.
  const [awake, plain] = [156_101, 156_203].map((id, i) => ({ id, awake: 1 - i, star: 10, skillLevel: {} }));
  const panel = await open('OtherPlayerElfDetailPanel', { attrMap: {}, setMap: { 1: awake, 3: plain } });
  const places = entries<{ id: number; isAwake: boolean }>(panel.slotList);
  expect(places.map(({ id, isAwake }) => [id, isAwake])).toEqual([
    [awake.id, true],
    [-1, false],
    [plain.id, false],
    [-1, false],
    [-1, false],
  ]);
  // Gives the opened panel time to lay out its cells before one of them is tapped.
  await playing.pass(0.2);
  tap(panel.slotList.getElementAt(0)!);
  await playing.pass(0.2);
  expect(isOpen('ElfPickHeroDetailPanel')).toBe(true);
});
