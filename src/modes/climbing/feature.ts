import { type Course, climbTower } from '../../battle/fight/courses';
import { ClimbingTowerBattleRaid, FightType } from '../../battle/fight/fightKinds';
import { System } from '../../core/ids';
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { openWindow } from '../../ui/windows';

/** The tower gives way to the fight, and stands there again below its end. */
const course: Course = ({ reply }) => {
  GameModules.ViewManager.closeAllPopUp();
  return (win) => {
    climbTower({ updateInfo: reply.updateInfo });
    openWindow('ClimbingTowerMain');
    openWindow('ClimbingTowerSettlementPanel', win, reply.rewards);
  };
};

export const climbing = feature({
  system: System.ClimbingTower,
  jumps: { 404: ['ClimbingTowerMain'] },
  guides: { 404: ['ClimbingTowerMain'] },
  fights: { [FightType.Tower]: { ...ClimbingTowerBattleRaid, course, unfought: climbTower } },
});
