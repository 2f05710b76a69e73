import type { Camp } from '../../constants';
import { Effect } from '../skills/kinds';
import type { Battle } from '../step';

/** A skill in the status bar of a side. */
export interface ShownSkill {
  id: number;
  isActivate: boolean;
  /** The skill was stolen from the other side. */
  isStolen?: boolean;
}

/** Ids of the halos that a skill gives to its side. */
function halosOf({ tables }: Battle, skill: number): number[] {
  const buffs = tables.DoubleTowerSkillConfig?.[skill]?.buffList ?? [];
  return buffs.flatMap((id) => {
    const row = tables.DoubleTowerSkillBuffConfig?.[id];
    return row?.effectType === Effect.Halos ? (row.haloList ?? []) : [];
  });
}

/** Id of a hero who shows borrowed skills instead of his own. */
const BORROWER = 26262;

/** Skills of a side's heroes that affect the whole side, including borrowed ones. */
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
