/*
 * Turns config and daily records into the texts and reward lists that the boss windows share. The
 * functions keep no state, so callers run them again on each drawing to get current counts.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import type { Stack } from '../../../ui/rows';
import { limitText } from '../../../ui/values/limitText';
import { Daily } from '../messages';

const JOIN = 30036859; // 参战奖励{0}
const KILL = 30036858; // 击杀奖励{0}

/** Description of a boss's skills, one line each. */
export function skillsOf(monster: number): string {
  const { MonsterConfig, SkillConfig } = GameModules.Config;
  // Skills without a name are left out before numbering, so the numbers have no gaps: if the
  // second of three has no name, the others become 1 and 2.
  const skills = (MonsterConfig?.[monster]?.fightSkill ?? []).filter((id) => SkillConfig?.[id]?.skillName);
  return skills.map((id, i) => `${i + 1}.${text(SkillConfig![id]!.desc)}`).join('\n');
}

export const featureOf = (floor: number, monster: number): string =>
  text(GameModules.Config.DungeonMonsterTypeConfig?.[floor]?.[monster]?.bossFeature ?? 0);

/** Rewards for taking part and for the last attack, with the remaining number of the day. `isToday` false ignores that number. */
export function rewardsOn(floor: number, isToday = true) {
  const { DungeonRaidModel: model, Config } = GameModules;
  const { bossAttackRewards = [], bossKillRewards = [] } = Config.DungeonFloorConfig?.[floor] ?? {};
  // Gives, for example, "(1/3)" for one use out of three. For another day the placeholder is
  // filled with nothing.
  const count = (kind: Daily) =>
    isToday ? `(${model.getDailyRecords(kind)}/${limitText(model.getDailyRecordsLimit(kind))})` : '';
  // Rows whose trophy is not in the config are skipped; the rest show the trophy's item once each.
  const trophies = Object.values(Config.DungeonBossRewardConfig?.[floor] ?? {}).flatMap((row): Stack[] => {
    const trophy = Config.DungeonBossTrophyConfig?.[row?.rewards ?? 0];
    return trophy ? [{ id: trophy.item, count: 1 }] : [];
  });
  return {
    join: { words: text(JOIN, count(Daily.BossFights)), rewards: bossAttackRewards },
    kill: { words: text(KILL, count(Daily.BossKills)), rewards: bossKillRewards },
    trophies,
  };
}
