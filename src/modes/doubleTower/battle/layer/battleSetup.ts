/*
 * Turns the model's data into the setup of both sides. The player's side is built in the same way
 * for all battle types. The opponent gets levels, bonuses, halos and HP of its own only in a
 * ranked battle; otherwise it has the average level of the player's team and the basic HP. The
 * type also decides which AI plays the opponent.
 */
import { GameModules } from '../../../../core/modules/GameModules';
import { RANKED_BATTLE } from '../../constants';
import { formationHalos } from '../../heroes';
import type { FormationSkills } from '../../messages';
import { DoubleTowerAIManager } from '../opponents/DoubleTowerAIManager';
import { DoubleTowerPvpAIManager } from '../opponents/DoubleTowerPvpAIManager';
import type { BattleSetup, SideSetup } from '../setup';

/** Creates the setup of a battle from the data of the model. */
export function battleSetup(): BattleSetup {
  const { DoubleTowerModel: model, Config: tables } = GameModules;
  const hp = tables.DoubleTowerBaseConfig?.CarBasicHP ?? 0;
  const heroes: number[] = model.GetBattleTeamHeros();
  const halos = (skills?: FormationSkills): number[] => formationHalos(tables, model.getSkillsByFormation(skills));
  const mine: SideSetup = {
    heroes,
    // The first battle includes heroes that the player does not own yet.
    levelOf: (hero) => (model.GetHeroLevel(hero) < 0 ? 1 : model.GetHeroLevel(hero)),
    bonuses: model.playerFormationAddAttrs,
    halos: halos(model.formationSkill),
    chariotHp: hp + model.GetAllHerosAddAttr(1),
  };
  const { enemyInfo } = model;
  // Missing heroes of the opponent give an empty side.
  const outbound: { id: number }[] = enemyInfo.outbound ?? [];
  const isRanked = model.battleType === RANKED_BATTLE;
  // A scripted opponent has the average level of the player's heroes.
  const levels = heroes.map((hero) => Math.max(Math.floor(model.GetHeroLevel(hero)), 1));
  // Levels 3, 4 and 6 give 13 / 3, rounded to 4. An empty team would give 0, which becomes 1.
  const average = Math.round(levels.reduce((sum, level) => sum + level, 0) / Math.max(levels.length, 1)) || 1;
  const enemy: SideSetup = {
    heroes: outbound.map(({ id }) => id),
    levelOf: isRanked ? (hero) => model.getEnemyHeroLv(hero) : () => average,
    bonuses: isRanked ? model.enemyFormationAddAttrs : [],
    halos: isRanked ? halos(enemyInfo.formationSkill) : [],
    chariotHp: (isRanked && enemyInfo.hp) || hp,
  };
  return {
    tables,
    type: model.battleType,
    sides: { 1: mine, 2: enemy },
    // A function, because the AI needs the battle, which does not exist yet while its setup is
    // made.
    opponent: (battle) =>
      isRanked
        ? new DoubleTowerPvpAIManager(battle, model.getRankAndStar(model.enemyPoint).rank)
        : new DoubleTowerAIManager(battle),
  };
}
