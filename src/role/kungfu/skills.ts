import { GameModules } from '../../core/modules/GameModules';
import type { Stack } from '../../ui/rows';

/** A kung-fu type (way of fighting). */
export interface KungfuRow {
  id: number;
  ifShow: number;
  icon: string;
  nameIcon: string;
  atkId: number;
  skillId: number[];
  /** Player level required for each skill. */
  skillUnlockLv: number[];
  tags: number[];
  color: string;
  lineColor: string;
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'role/kungfu/skills': {
      RoleKungFuConfig: Record<number, KungfuRow | undefined>;
      /** By current skill level. */
      RoleKungFuLvConfig: Record<number, { cost: Stack } | undefined>;
      ConstConfig: { kungFuSkillMaxNum: number; kungfuResetCost: Stack; kungfuResetCostDiamond: Stack };
    };
  }
}

export interface SkillEntry {
  id: number;
  /** −1 hides the level. */
  level: number;
  isUnlock: boolean;
  unlockLv: number;
  isShowName?: boolean;
}

/** The skills of the player's kung-fu type, with the basic attack first. */
export function ownSkills(): SkillEntry[] {
  const { RoleModel: role, PlayerInfoModel: player } = GameModules;
  const info = role.getKungfuInfoById(role.kungfuId);
  const row = GameModules.Config.RoleKungFuConfig?.[role.kungfuId];
  if (!info || !row) return [];
  return info.skillLevel.map((level, i) => {
    if (i === 0) return { id: row.atkId, level, isUnlock: true, unlockLv: 0 };
    const unlockLv = row.skillUnlockLv[i - 1] || -1;
    return { id: row.skillId[i - 1] ?? 0, level, unlockLv, isUnlock: unlockLv <= (player.playerInfo?.level ?? 1) };
  });
}

/** Skills by position: the player's order first, then remaining skills in their normal order. */
export function skillsByPlace(entries: readonly SkillEntry[], sequence: readonly number[]): number[] {
  const unlocked = entries.filter(({ isUnlock }, i) => i > 0 && isUnlock).length;
  return sequence.map((skill, place) => (place <= unlocked ? skill : place));
}

/** The price of a skill's next level; nothing for a locked skill and for the highest level. */
export function priceOf({ isUnlock, level }: SkillEntry): Stack | undefined {
  const { RoleKungFuLvConfig: prices, ConstConfig: limits } = GameModules.Config;
  return isUnlock && level < (limits?.kungFuSkillMaxNum ?? 0) ? prices?.[level]?.cost : undefined;
}

/** Whether the player can pay for the next level of a skill. */
export function canRaise(skill: SkillEntry): boolean {
  const price = priceOf(skill);
  return !!price && GameModules.ItemModel.GetItemCount(price.id) >= price.count;
}
