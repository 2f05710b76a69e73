/*
 * Runs three scenarios against one game session that is opened for a level 45 player. The session,
 * the granted materials and the open window carry over from one test to the next, so their order
 * matters: the second test counts on rank 2 from the first, and the third edits the companion
 * table of the same session in place.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { GameModules } from '../../core/modules/GameModules';
import type { ProgressBar } from '../../engine';
import { tap } from '../../ui/testStage';
import { SpiritMainView } from './SpiritMainView';

let playing: Playing;
beforeAll(async () => {
  playing = await startPlaying({ level: 45 });
});

test('after a rank-up, the bars show the new rank at once', async () => {
  for (const id of [60, 61]) await playing.gm(`give ${id} 100000`);
  const view = GameModules.ViewManager.open(SpiritMainView)!;
  await playing.pass(1);
  const bars = () => view.barGroup.children.map((bar) => (bar as ProgressBar).animationValue);
  tap(view.btnFastUp);
  await playing.pass(2);
  // The lowest bar is checked, so each of them must have moved before the rank-up.
  expect(Math.min(...bars())).toBeGreaterThan(0);
  tap(view.btnGradeUp);
  await playing.pass(0.4);
  expect([playing.me.spirit.rank, bars()]).toEqual([2, [0, 0, 0]]);
});

test('on a slow device, a quick second tap does not pay for a rank instead of a step', async () => {
  const { btnFastUp } = GameModules.ViewManager.getView(SpiritMainView)!;
  let spent = 0;
  // Every reading moves this clock on by 6, so code that measures its own running time sees it
  // grow with each look at the clock.
  const clock = vi.spyOn(performance, 'now').mockImplementation(() => (spent += 6));
  tap(btnFastUp);
  tap(btnFastUp);
  await playing.pass(2, 20);
  clock.mockRestore();
  expect(playing.me.spirit.rank).toBe(2);
});

test('the list opens on the current companion, otherwise on the first one, and keeps the selection when it grows', async () => {
  const { gm, pass } = playing;
  const { SpiritModel: model, ViewManager: views, Config: tables } = GameModules;
  await pass(3);
  const ids = Object.keys(tables.SpiritConfig!).map(Number);
  // With `showType` 2 this companion is left out until it is granted below, which makes the list
  // grow while it is open.
  const hidden = ids[5];
  tables.SpiritConfig![hidden]!.showType = 2;
  const shown = async (equipped: number): Promise<number> => {
    views.closeAllPopUp();
    model.setEquippedUid(equipped);
    views.open(SpiritMainView);
    await pass(1);
    return selected();
  };
  const list = () => views.getView(SpiritMainView)!.spiritList;
  const selected = (): number => list().selected!.data.id;
  expect([await shown(0), await shown(ids[3])]).toEqual([ids[0], ids[3]]);
  const before = list().children.length;
  await gm(`give ${hidden} 1`);
  await pass(1);
  expect([list().children.length - before, selected()]).toEqual([2, ids[3]]);
  expect(list().selected).toMatchObject({ selectImg: { visible: true } });
  // Type 0 takes all but the first two companions out of the list.
  for (const id of ids.slice(2)) tables.SpiritConfig![id]!.showType = 0;
  expect(await shown(ids[1]), 'two companions fill the list too').toBe(ids[1]);
});
