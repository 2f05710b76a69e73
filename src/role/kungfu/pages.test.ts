/*
 * Follows a new player from a task reward to stronger skills, using the real windows. It prepares
 * a level task on the server, claims its pages, opens the character panel by taps and raises
 * skills there. The same values are then checked in model, server state, fight data and label.
 */
import { expect, test } from 'vitest';
import { TaskKind } from '../../../content/tasks/kinds';
import { playerSide } from '../../../sandbox/fights/contenders';
import { startPlaying } from '../../../sandbox/testing/playing';
import { Item } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { treeWith } from '../../core/red/trees';
import * as features from '../../features';
import type { TaskRow } from '../../shop/tasks/rules';
import { TaskStatus } from '../../ui/tasks/rules';
import { tap } from '../../ui/testStage';

const MAIN = 1;

test('a new player earns pages, raises skills with them and hits harder', async () => {
  const { gm, pass, me, server, context } = await startPlaying({ level: 9 });
  const { RoleModel: role, TaskModel: tasks, RedManager: dots, ViewManager: views } = GameModules;
  const { MainPanel, RealmView, RoleInfoPanel, RoleMainWin } = features;
  role.sendKungfuSwitch(1, 0, () => GameModules.FashionModel.InitShowData(1, 0));
  const rows = Object.values(GameModules.Config.TaskConfig as Record<number, TaskRow & { id: number }>);
  // Found by its content, a level task with goal 10, so the test does not depend on a fixed id.
  const { id } = rows.find(({ activeId, taskValue1 }) => activeId === TaskKind.Level && taskValue1 === 10)!;
  server.step(me.id, ({ player }) => {
    // One level short of the goal, so the rise to level 10 below completes the task.
    player.tasks[MAIN] = [{ id, type: MAIN, status: TaskStatus.Running, progress: 9 }];
  });
  const hasDot = () => dots.getKeyRedStatu(treeWith('Kungfu'), 'Kungfu');
  const strength = () => playerSide(context()).contender.skills.map(({ strength = 1 }) => strength);
  await gm('level 10');
  // The reward is not claimed yet, so there are no pages to pay with.
  expect(hasDot()).toBe(false);
  const before = strength();
  tasks.sendTaskReward([id], MAIN);
  await pass(2);
  expect([me.items[Item.SkillPage], hasDot()]).toEqual([12, true]);

  views.open(MainPanel);
  await pass(1);
  views.closeAllPopUp();
  tap(views.getView(MainPanel)!.chest.goThroughBtn);
  await pass(1);
  tap(views.getView(RealmView)!.kungfuBtn);
  await pass(1);
  const panel = views.getView(RoleMainWin)!.commonWin.GetViewByClassType(RoleInfoPanel)!;
  // One upgrade for place 0 and two for place 1. From level 1 they reach levels 2 and 3.
  for (const place of [0, 1, 1]) {
    tap(panel.skillGroup.children[place]);
    tap(panel.upgradeBtn);
    await pass(0.5);
  }
  expect(role.getKungfuInfoById(1)!.skillLevel).toEqual([2, 3, 1, 1, 1]);
  // The three upgrades took 8 of the 12 pages.
  expect([me.items[Item.SkillPage], me.tasks[MAIN][0].status]).toEqual([4, TaskStatus.Done]);
  // Levels 2, 3 and 1 give the factors 1.04, 1.08 and 1. Ratios of floating-point numbers need
  // `closeTo`.
  expect(strength().map((now, i) => now / before[i])).toEqual([1.04, 1.08, 1].map((by) => expect.closeTo(by)));
  expect(panel.levelLab.text).toContain('108%');
});
