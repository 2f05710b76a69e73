import { expect, test } from 'vitest';
import { startPlaying } from '../../../sandbox/testing/playing';
import { GameModules } from '../../core/modules/GameModules';
import { allRows } from '../../growth/curios/rules';
import { GameUtil } from '../../ui/values/GameUtil';

test('the power announced for an unused preset counts the mount that it takes over, also for curios that grow with it', async () => {
  const { gm, pass, me, server } = await startPlaying();
  const { PresetModel: presets, MountModel: mounts, RoleModel: role, Config } = GameModules;
  const LEVEL_OF_MOUNT = 11;
  const curio = allRows(Config).find(
    ({ passiveTask = 0 }) => Config.CuriosTaskConfig?.[passiveTask]?.type === LEVEL_OF_MOUNT,
  )!;
  await gm('level 60');
  await gm('mount 22271 60');
  await gm(`give ${curio.id} 1`);
  await pass(1);
  mounts.sendEquip(mounts.getAllMountData().at(-1)!.uid);
  await pass(1);
  const promised = GameUtil.calPowerByAttr(presets.getPlanAttr(1));
  server.step(me.id, ({ player }) => void player.unlock.unlocked.push(123));
  presets.sendChangeMainPlan(1);
  await pass(1);
  expect(role.calAllPower()).toBe(promised);
});
