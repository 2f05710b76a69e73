import type { Course, FightReply } from '../../battle/fight/courses';
import { ClimbingTowerBattleRaid, FightType } from '../../battle/fight/fightKinds';
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { System } from '../../core/ids';
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { system } from '../../ui/entries/system';
import { GetRewardView } from '../../ui/popups';
import { openWindow } from '../../ui/windows';

/** Shows the result of a climb. Swept floors have none. */
function climbTower({ updateInfo, rewards }: FightReply): void {
  GameModules.ClimbingTowerModel.updateTowerInfo(updateInfo);
  dispatch(MessageDef.CLIMBING_TOWER_INFO_UPDATE);
  if (rewards) GetRewardView.OpenWithItems(rewards);
}

/** Closes the tower during the fight and reopens it below the result window. */
const course: Course = ({ reply }) => {
  GameModules.ViewManager.closeAllPopUp();
  return (win, isInterrupted) => {
    climbTower({ updateInfo: reply.updateInfo });
    // The player has gone elsewhere. The open tower would continue with the next fight.
    if (!isInterrupted) openWindow('ClimbingTowerMain');
    openWindow('ClimbingTowerSettlementPanel', win, reply.rewards);
  };
};

export const ClimbingTowerIconRule = system({
  system: System.ClimbingTower,
  window: 'ClimbingTowerMain',
  red: () => false,
});

export const climbing = feature({
  system: System.ClimbingTower,
  jumps: { 404: ['ClimbingTowerMain'] },
  guides: { 404: ['ClimbingTowerMain'] },
  fights: { [FightType.Tower]: { ...ClimbingTowerBattleRaid, goesOn: true, course, unfought: climbTower } },
});
