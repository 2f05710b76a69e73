import { type Course, climbTower } from '../../battle/fight/courses';
import { ClimbingTowerBattleRaid, FightType } from '../../battle/fight/fightKinds';
import { System } from '../../core/ids';
import { feature } from '../../core/modules/feature';
import { openWindow } from '../../ui/windows';

const course: Course =
  ({ reply }) =>
  (win) => {
    climbTower({ updateInfo: reply.updateInfo });
    openWindow('ClimbingTowerSettlementPanel', win, reply.rewards);
  };

export const climbing = feature({
  system: System.ClimbingTower,
  jumps: { 404: ['ClimbingTowerMain'] },
  guides: { 404: ['ClimbingTowerMain'] },
  fights: { [FightType.Tower]: { ...ClimbingTowerBattleRaid, course } },
});
