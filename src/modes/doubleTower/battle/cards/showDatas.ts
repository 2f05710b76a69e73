import type { Camp } from '../../constants';
import { Effect } from '../skills/kinds';
import type { Battle } from '../step';

/** A skill that the side's head shows. */
export interface ShownSkill {
  id: number;
  isActivate: boolean;
  /** Its halo was taken from the other side. */
  isStolen?: boolean;
}

/** Halos that a skill gives to its side. */
function halosOf({ tables }: Battle, skill: number): number[] {
  const buffs = tables.DoubleTowerSkillConfig?.[skill]?.buffList ?? [];
  return buffs.flatMap((id) => {
    const row = tables.DoubleTowerSkillBuffConfig?.[id];
    return row?.effectType === Effect.Halos ? (row.haloList ?? []) : [];
  });
}

/** This hero shows what he has borrowed in place of his own skills. */
const BORROWER = 26262;

/** Skills of a side's heroes that work for all, with those that it has borrowed. */
export function getShowDatas(battle: Battle, camp: Camp): ShownSkill[] {
  const { tables, halos, entities } = battle;
  const shown: ShownSkill[] = [];
  for (const hero of entities.GetHeroListByCamp(camp)) {
    if (hero.heroId === BORROWER) continue;
    const { skill, starPassiveSkill1, starPassiveSkill2, maxStar } = hero.Data.configData;
    for (const id of [skill, starPassiveSkill1, ...(hero.getStar() >= maxStar ? [starPassiveSkill2] : [])]) {
      const given = halosOf(battle, id);
      if (!tables.DoubleTowerSkillConfig?.[id]?.skillIconAppear || !given.every((halo) => halos.IsHaveHalo(camp, halo)))
        continue;
      shown.push({ id, isActivate: given.every((halo) => halos.IsActivateHalo(camp, halo)) });
    }
  }
  for (const halo of halos.getHaloByCamp(camp).values())
    if (halo.IsTemp() && halo.getHaloCount() > 0 && halo.getSourceSkillId())
      shown.push({ id: halo.getSourceSkillId(), isActivate: halo.isActivate, isStolen: true });
  return shown.sort((a, b) => a.id - b.id);
}
