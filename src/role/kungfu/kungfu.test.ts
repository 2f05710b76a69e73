/*
 * Checks the order of skills, the registration of pages and dragging in the open panel. The last
 * test plays against the sandbox: it changes the level, feeds touches to the stage and reads the
 * resulting order from the model.
 */
import { expect, test, vi } from 'vitest';
import { startPlaying } from '../../../sandbox/testing/playing';
import { GameModules } from '../../core/modules/GameModules';
import { BaseView } from '../../core/view/BaseView';
import { openWindow } from '../../ui/windows';
import type { KungfuSkillCell } from './cells';
import { RoleInfoPanel } from './RoleInfoPanel';
import { RoleMainWin, RoleTabType } from './RoleMainWin';
import { type SkillEntry, skillsByPlace } from './skills';

const entry = (isUnlock: boolean): SkillEntry => ({ id: 1, level: 1, unlockLv: 1, isUnlock });

test('skills keep the order chosen by the player, and locked ones come last', () => {
  // Two skills besides the basic attack are unlocked, so places 0 to 2 follow the sequence and
  // places 3 and 4 take their own number.
  const entries = [true, true, true, false, false].map(entry);
  expect(skillsByPlace(entries, [2, 0, 1, 4, 3])).toEqual([2, 0, 1, 3, 4]);
});

test('a page can be registered once', () => {
  // Importing `RoleInfoPanel` has already registered a page for this type.
  expect(() => RoleMainWin.Type(RoleTabType.Info)(class extends BaseView {})).toThrow('重复的RoleTabType类型：1');
});

test('a skill can be dragged to another unlocked slot', async () => {
  const { gm, pass, stage } = await startPlaying();
  const { RoleModel: role, ViewManager: views } = GameModules;
  role.sendKungfuSwitch(1, 0, () => GameModules.FashionModel.InitShowData(1, 0));
  await gm('level 20');
  openWindow('RoleMainWin', RoleTabType.Info);
  await pass(0.5);
  const panel = views.getView(RoleMainWin)!.commonWin.GetViewByClassType(RoleInfoPanel)!;
  const cells = panel.skillGroup.children as KungfuSkillCell[];
  const open = () => cells.filter(({ isLocked }) => !isLocked).length;
  expect(open()).toBe(3);
  await gm('level 30');
  expect([open(), panel.stageLab.text], 'an open window is updated').toEqual([4, expect.stringContaining('30')]);
  // Locks the fourth cell again, leaving three open ones.
  await gm('level 20');
  // Touches need stage coordinates, so a point inside the cell is converted.
  const middle = (place: number) => cells[place].localToGlobal(52, 52);
  const order = () => role.getKungfuInfoById(1)!.sequence;
  const carry = async (from: number, to: number) => {
    const [start, end] = [middle(from), middle(to)];
    stage.touches.begin(1, start.x, start.y);
    stage.touches.move(1, end.x, end.y);
    stage.touches.end(1, end.x, end.y);
    await pass(0.5);
  };
  expect(order()).toEqual([0, 1, 2, 3, 4]);
  await carry(0, 2);
  expect(order()).toEqual([1, 2, 0, 3, 4]);
  // The spy starts after the successful drag, so it counts only the three attempts below: to a
  // locked place, from a locked place and onto itself.
  const asked = vi.spyOn(role, 'sendKungfuSkillSequenceChange');
  await carry(0, 4);
  await carry(4, 0);
  await carry(1, 1);
  expect(asked, 'no request for locked places or the same place').not.toHaveBeenCalled();
});
