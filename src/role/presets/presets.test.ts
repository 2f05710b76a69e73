/*
 * Plays through presets on a sandbox server and compares what the client announces with what comes
 * out after the switch. One session is started for the whole file and the tests change it in turn,
 * so the current preset, mounts and line-up carry over from one test to the next. Requests need a
 * `playing.pass` before their result can be checked.
 */
import { beforeAll, expect, test } from 'vitest';
import { sideIn } from '../../../sandbox/equip/plans';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { GameModules } from '../../core/modules/GameModules';
import { allRows } from '../../growth/curios/rules';
import { tap } from '../../ui/testStage';
import { GameUtil } from '../../ui/values/GameUtil';
import { openWindow } from '../../ui/windows';
import { PresetMainView } from './PresetMainView';
import type { PresetSwitchPanel } from './PresetSwitchPanel';

let playing: Playing;
beforeAll(async () => {
  // This server leaves out zeros.
  playing = await startPlaying({ lean: true, level: 60, isSettled: true });
  playing.server.step(playing.me.id, ({ player }) => void player.unlock.unlocked.push(123));
});

/** Switches to a preset, which must bring the announced power. */
async function checkPower(plan: number): Promise<void> {
  // The promise must be calculated before the switch; afterwards the plan would be the current one
  // and the comparison would prove little.
  const { PresetModel: presets, RoleModel: role } = GameModules;
  const promised = GameUtil.calPowerByAttr(presets.getPlanAttr(plan));
  presets.sendChangeMainPlan(plan);
  await playing.pass(1);
  expect(role.calAllPower()).toBe(promised);
}

test('an unused preset shows the mount and the bloodline that it takes over', async () => {
  const { ViewManager: views } = GameModules;
  openWindow('PresetMainView');
  await playing.pass(1);
  const panel = views.getView(PresetMainView)!.getSubViewByIndex(0) as PresetSwitchPanel;
  const { mountBtn, bloodlineBtn } = panel.buttons;
  const pictures = () => [mountBtn, bloodlineBtn].map(({ iconDisplay }) => iconDisplay?.source);
  // Taken while the player's own preset is displayed, as the reference for the unused one.
  const own = pictures();
  tap(panel.planBtn);
  await playing.pass(1);
  // The guide target stands in for a tap on the second preset's entry, which is picked by its
  // guide number.
  tap(panel.GetGuideTarget()[2]!);
  await playing.pass(1);
  // The visible switch button shows that another preset is displayed, so equal pictures are not
  // just the unchanged start.
  expect([panel.switchBtn.visible, pictures()]).toEqual([true, own]);
  views.closeAllPopUp();
});

test('an unused preset also fights with the selections that it takes over', async () => {
  const { PresetModel: presets } = GameModules;
  const [MODE, PLAN] = [1, 1];
  presets.sendChangeBattlePlan(MODE, PLAN);
  await playing.pass(1);
  // The mode's row names the system whose fight is set up, and the contender's attributes there
  // must include the ones announced for the preset.
  const { system } = GameModules.Config.RaidPresetConfig![MODE]!;
  const { attrs } = sideIn(playing.context(), system).contender;
  expect(attrs).toMatchObject(presets.getPlanAttr(PLAN));
  // Puts the mode back on preset 0, since the session is shared with the tests below.
  presets.sendChangeBattlePlan(MODE, 0);
  await playing.pass(1);
});

test('the power announced for an unused preset counts the mount that it takes over, also for curios that grow with it', async () => {
  const { gm, pass } = playing;
  const { MountModel: mounts, Config } = GameModules;
  const LEVEL_OF_MOUNT = 11;
  // Type 11 is the one that curiosProgress counts by the mount's level, so this curio's effect
  // depends on the mount of the preset.
  const curio = allRows(Config).find(
    ({ passiveTask = 0 }) => Config.CuriosTaskConfig?.[passiveTask]?.type === LEVEL_OF_MOUNT,
  )!;
  await gm('mount 22271 60');
  await gm(`give ${curio.id} 1`);
  await pass(1);
  // Equips the last mount of the list before preset 1 is checked, so that the unused preset has
  // this one to take over.
  mounts.sendEquip(mounts.getAllMountData().at(-1)!.uid);
  await pass(1);
  await checkPower(1);
});

test('the power announced for another preset counts the heroes of its own line-up, also of the first', async () => {
  const { ValhallaModel: heroes, ShopModel: shop } = GameModules;
  const LINE_UP = 1202;
  await playing.gm('give 1 9999');
  shop.sendBuyItem(LINE_UP);
  await playing.pass(1);
  // The line-up changes while preset 1 is current, left so by the test above. Preset 0 must then
  // be announced with its own heroes and not with those of the line-up now in use.
  heroes.sendChangePlan(1);
  await playing.pass(1);
  expect(heroes.GetCurrentPlanId()).toBe(1);
  await checkPower(0);
});

test.each([0, 1])(
  'the power of a preset counts line-up %i, also if the server has sent nothing about it and the player then changes his mount',
  async (lineUp) => {
    const { PresetModel: presets, EquipModel: equipment, MountModel: mounts, RoleModel: role } = GameModules;
    GameModules.ValhallaModel.sendChangePlan(lineUp);
    await playing.pass(1);
    const plan = presets.GetCurPlan();
    // Removing the client's entry imitates a server that has sent nothing about this preset. The
    // mount change after it then has to work without that entry.
    delete equipment.getSetInfoMap()[plan];
    presets.SetPresetMount(mounts.getAllMountData()[0].uid);
    const HEROES = 13;
    const heroes = role.getModelAttr()[HEROES];
    // Makes sure that the two cases differ: line-up 0 has heroes and line-up 1 has none, so the
    // comparison below covers a filled and an empty result.
    expect(Object.keys(heroes).length > 0, 'only the first line-up has heroes').toBe(lineUp === 0);
    expect(presets.getPresetModelAttr(plan)?.[HEROES]).toEqual(heroes);
  },
);
