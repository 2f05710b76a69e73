/*
 * Registers the ladder as a feature with its window, jump and guide targets and the handling of
 * its fights. `course` decides whether the result of a fight is settled at once or by a callback,
 * and `unfought` deals with a fight that did not take place. Both hand the reply's data to
 * TopCombatModel.
 */
import { type Course, dressRobot, type FightReply } from '../../battle/fight/courses';
import { FightType } from '../../battle/fight/fightKinds';
import type { ShowInfo } from '../../battle/record/types';
import { System } from '../../core/ids';
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { tip } from '../../core/text/words';
import { system } from '../../ui/entries/system';
import { isPlayer } from '../../ui/people/look';
import { isEasyWin } from '../base/rules';

const LADDER_CHANGED = 30036504; // 对手的名次刚刚变了，请重新选择

const course: Course = (fight) => {
  const { enemy, reply, record } = fight;
  const { TopCombatModel, FashionModel, RoleModel, Config } = GameModules;
  dressRobot(fight, (id) => FashionModel.CreateTopCombatRobotShowInfo(id) as ShowInfo | null);
  // A missing entity, showInfo or power counts as 0 in the comparison below.
  const power = record.entitys[1]?.showInfo?.power ?? 0;
  const isEasy = isEasyWin(RoleModel.calAllPower(), power, Config.TopCombatConfig?.robotSweepRatio);
  // A fight against a player, a fight that was not won and a narrow win return a callback that
  // settles the result later. Only an easy win over a robot is settled right here, and undefined
  // is returned instead of a callback.
  if (isPlayer(enemy) || record.win !== 1 || !isEasy) return () => TopCombatModel.BattleEnd(reply);
  TopCombatModel.BattleEnd(reply);
  return undefined;
};

/** The ladder has changed, so the fight did not take place: shows the new opponents. */
function unfought({ challengeInfo }: FightReply): void {
  GameModules.TopCombatModel.updateChallengeInfo(challengeInfo);
  tip(LADDER_CHANGED);
}

/**
 * The icon itself never asks for a red point; those for achievements and the log are on buttons
 * inside the main window.
 */
export const TopCombatIconRule = system({ system: System.TopCombat, window: 'TopCombatMainView', red: () => false });

export const topCombat = feature({
  system: System.TopCombat,
  jumps: { 406: ['TopCombatMainView'] },
  guides: { 406: ['TopCombatMainView'] },
  fights: {
    [FightType.TopCombat]: {
      background: 'battle_topcombat',
      music: 'bgm_arena_mp3',
      window: 'BattleOverWindows',
      course,
      unfought,
    },
  },
});
