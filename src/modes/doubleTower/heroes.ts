import type { Tables } from '../../core/config/rows';
import { Attr, PERCENT } from './constants';

/** Calculation of the heroes' attributes. */

/** Bonus of the formation's skills. Type 2: [occupation, levels]; type 3: [occupation, attribute, share]. */
export interface FormationBonus {
  type: number;
  args: number[];
}
const [LEVELS, SHARE] = [2, 3];

/** Initial attributes of an entity. */
export class DoubleTowerHeroData {
  heroId = 0;
  attr: Record<number, number> = {};
  /** Seat on the chariot, from 1. */
  sit = 0;
}

/** Initial attributes of summoned units. */
export const InitialHeroAttr: Readonly<Record<number, number>> = { [Attr.Crit]: 500, [Attr.CritDamage]: 0 };

/** Value of an attribute by level and star. 0 if the player does not own the hero (level -1). */
export function heroValue(
  tables: Tables,
  attribute: number,
  hero: number,
  level: number,
  star = 1,
  bonuses: readonly FormationBonus[] = [],
): number {
  const row = tables.DoubleTowerHeroConfig?.[hero];
  const base = tables.DoubleTowerHeroBaseConfig;
  if (!row || !base || level === -1) return 0;
  const growth = (base.AttributionParameter[attribute] ?? 0) / PERCENT;
  let value = (base.AttributionBase[row.quality]?.[attribute] ?? 0) * (1 + growth * (Math.floor(level) - 1));
  if (attribute === Attr.Attack) value *= (row.starParam[star - 1] ?? 0) / PERCENT;
  for (const { type, args } of bonuses)
    if (type === SHARE && args[0] === row.occupation && args[1] === attribute) value *= 1 + args[2] / PERCENT;
  return Math.trunc(Number(value.toFixed(6)));
}

export function heroData(
  tables: Tables,
  hero: number,
  level: number,
  bonuses?: readonly FormationBonus[],
): DoubleTowerHeroData {
  const data = new DoubleTowerHeroData();
  const row = tables.DoubleTowerHeroConfig?.[hero];
  if (!row) return data;
  data.heroId = hero;
  const base = tables.DoubleTowerHeroBaseConfig;
  data.attr = {
    [Attr.MaxHp]: heroValue(tables, Attr.MaxHp, hero, level, 1, bonuses),
    [Attr.Attack]: heroValue(tables, Attr.Attack, hero, level, 1, bonuses),
    [Attr.DamageType]: row.damageType,
    [Attr.Hit]: base?.HeroHitBase ?? 0,
    [Attr.Crit]: base?.HeroCritBase ?? 0,
    [Attr.CritDamage]: base?.HeroCritDamageBase ?? 0,
    [Attr.Armor]: base?.HeroArmorBase ?? 0,
    [Attr.ArmorPenetration]: base?.HeroArmorPenetrationBase ?? 0,
    [Attr.MagicDefence]: base?.HeroPenetrationResisBase ?? 0,
    [Attr.MagicPenetration]: base?.HeroPenetrationBase ?? 0,
    [Attr.PureDefence]: base?.HeroTearingDecreaseBase ?? 0,
    [Attr.PurePenetration]: base?.HeroTearingIncreaseBase ?? 0,
    [Attr.AttackInterval]: row.attackSpeed,
  };
  return data;
}

/** Adds the levels from the formation. The decimal place contains their number: level 12 with 3 additional levels is 15.3. */
export function levelWith(tables: Tables, hero: number, level: number, bonuses: readonly FormationBonus[]): number {
  const row = tables.DoubleTowerHeroConfig?.[hero];
  if (level < 0 || !row) return level;
  let bonus = 0;
  for (const { type, args } of bonuses) if (type === LEVELS && args[0] === row.occupation) bonus += args[1];
  return bonus ? Number(`${level + bonus}.${bonus}`) : level;
}

/** Bonuses from the formation's buffs. Equal ones are added up in copies, without changing the table's rows. */
export function formationBonuses(tables: Tables, buffs: readonly number[]): FormationBonus[] {
  const bonuses: FormationBonus[] = [];
  for (const id of buffs) {
    const row = tables.ValhallaFormationDTBuffConfig?.[id];
    if (!row || (row.type !== LEVELS && row.type !== SHARE)) continue;
    const last = row.args.length - 1;
    const same = bonuses.find(
      ({ type, args }) => type === row.type && args.slice(0, last).every((value, index) => value === row.args[index]),
    );
    if (same) same.args[last] += row.args[last];
    else bonuses.push({ type: row.type, args: [...row.args] });
  }
  return bonuses;
}

/** Ids of the halos from the formation, active from the start of the battle. */
export const formationHalos = (tables: Tables, buffs: readonly number[]): number[] =>
  buffs.flatMap((id) => {
    const row = tables.ValhallaFormationDTBuffConfig?.[id];
    return row?.type === 1 ? row.args : [];
  });
