import type { Course } from '../../battle/fight/courses';
import { FightType } from '../../battle/fight/fightKinds';
import { System } from '../../core/ids';
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { system, table } from '../../ui/entries';
import { openWindow } from '../../ui/windows';
import { getMaxTimes } from './floors';

const FREE = 0;

/** Whether a sweep is free, or the next boss is available and was not fought yet. */
function demonBossWaits(): boolean {
  const { stage: done, cleanOutTime } = GameModules.RaidInfoModel.getDemonBossInfo();
  const bosses = table('DemonBossConfig');
  if (bosses[done]?.cleanoutCost[cleanOutTime] === FREE) return true;
  const next = bosses[done + 1];
  const stage = GameModules.RoleModel.roleInfo?.stage || 1;
  return !!next && stage >= next.roleStageId && !GameModules.SystemTipsModel?.isClickSystem(System.BoxTower, 'fight');
}

/** Sweeps left today. Never negative, although a month card with more sweeps may have ended today. */
const getBoxTowerLeftCount = (): number =>
  Math.max(0, getMaxTimes() - GameModules.RaidInfoModel.getDemonBossInfo().cleanOutTime);

export const BoxTowerIconRule = system(
  {
    system: System.BoxTower,
    window: 'BoxTowerView',
    red: demonBossWaits,
  },
  { getBoxTowerLeftCount },
);

/** After a defeat the red dot stays off for the rest of the day. */
const towerFight: Course =
  ({ record }) =>
  (win) => {
    GameModules.SystemTipsModel?.setClickSystem(System.BoxTower, 'fight', !win);
    GameModules.RaidInfoModel.end(FightType.DemonBoss, win, record, () => openWindow('BoxTowerView'));
  };

export const tower = feature({
  system: System.BoxTower,
  red: { RAID_2: BoxTowerIconRule.checkShowRedPoint },
  fights: { [FightType.DemonBoss]: { background: 'battle_demonBoss', course: towerFight } },
  jumps: { 402: ['BoxTowerView'] },
  guides: { 402: ['BoxTowerView'] },
});
