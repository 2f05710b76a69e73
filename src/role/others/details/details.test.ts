import { beforeAll, expect, test } from 'vitest';
import { startPlaying } from '../../../../sandbox/testing/playing';
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { type ArrayCollection, TouchEvent } from '../../../engine';
import type { DetailPanel } from '../../../ui/details';
import type { AttrRowData } from '../../../ui/popups/attributes/ShowTotalAttrView';

beforeAll(async () => {
  await startPlaying();
  Object.assign(GameModules.Config, {
    FateSkillConfig: Object.fromEntries(Array.from({ length: 13 }, (_, i) => [i + 1, { quality: 2, icon: 'a' }])),
  });
});

async function open(name: string, ...record: unknown[]): Promise<DetailPanel> {
  const type = registry.get(name as 'OtherPlayerGemDetailPanel')!;
  await GameModules.ViewManager.open(type, ...(record as [never]));
  return GameModules.ViewManager.getView(type) as unknown as DetailPanel;
}
const entries = <T>(list: { dataProvider: unknown }): T[] => (list.dataProvider as ArrayCollection<T>).source;
const attributes = (panel: DetailPanel) =>
  Object.fromEntries(
    entries<AttrRowData>(panel.attrList).flatMap(({ attrs }) => attrs.map(({ id, val }) => [id, val])),
  );

test('talents are shown six per page, and the page number stays in range', async () => {
  const skills = Array.from({ length: 13 }, (_, i) => i + 1);
  const panel = await open('OtherPlayerNewFateDetailPanel', skills, { 1: 5 }, 0);
  const shown = () => entries<{ id?: number }>(panel.skillList).map(({ id }) => id);
  const turn = (side: 'leftBtn' | 'rightBtn') => panel[side].dispatchEvent(new TouchEvent(TouchEvent.TAP, 0, 0, 0));
  turn('leftBtn');
  expect(shown()).toEqual([1, 2, 3, 4, 5, 6]);
  for (let i = 0; i < 3; i++) turn('rightBtn');
  expect(shown()).toEqual([13, undefined, undefined, undefined, undefined, undefined]);
  expect(attributes(panel)).toEqual({ 1: 5 });
  // The arrows have their own space below the skills.
  expect(panel.pageGroup.y).toBeGreaterThan(0);
  panel.CloseSelf();
});

test('some curio attributes are always listed, also with the value 0', async () => {
  const panel = await open('OtherPlayerCuriosDetailPanel', { 51: 3 });
  expect(attributes(panel)).toMatchObject({ 4: 0, 51: 3, 52: 0, 53: 0, 54: 0, 55: 0, 56: 0 });
});

test('the listed curio attributes come from `CuriosModel`', async () => {
  Object.assign(GameModules, { CuriosModel: { getCuriosAttrTypeList: () => ({ 51: 1, 1: 1 }) } });
  const curios = await open('OtherPlayerCuriosDetailPanel', { 1: 8 });
  expect(attributes(curios)).toMatchObject({ 1: 8, 51: 0 });
  Object.assign(GameModules, { CuriosModel: undefined });
});
