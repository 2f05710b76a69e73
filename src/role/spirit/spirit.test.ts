import { expect, test } from 'vitest';
import { startPlaying } from '../../../sandbox/testing/playing';
import { GameModules } from '../../core/modules/GameModules';
import { SpiritMainView } from './SpiritMainView';

test('the list opens on the current companion, otherwise on the first one, and keeps the selection when it grows', async () => {
  const { gm, pass } = await startPlaying({ level: 45 });
  const { SpiritModel: model, ViewManager: views, Config: tables } = GameModules;
  await pass(3);
  const ids = Object.keys(tables.SpiritConfig!).map(Number);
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
  for (const id of ids.slice(2)) tables.SpiritConfig![id]!.showType = 0;
  expect(await shown(ids[1]), 'two companions fill the list too').toBe(ids[1]);
});
