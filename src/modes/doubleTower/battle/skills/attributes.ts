import { Attr } from '../../constants';
import type { Battle } from '../step';
import type { DoubleTowerBuffBase } from './DoubleTowerBuffBase';
import { Effect } from './kinds';

type Count = (battle: Battle, buff: DoubleTowerBuffBase) => number;

/** Limits `count` to the buff's parameter, if it has one. */
const atMost = (count: number, most: number | undefined): number => Math.min(count, most ?? count);

/** Number of stars of the other heroes on the same chariot. */
const otherStars: Count = (battle, buff) =>
  battle.entities
    .GetCampHeroes(buff.GetOwnerCamp())
    .reduce((sum, hero) => sum + (hero.Id === buff.GetOwnerId() ? 0 : hero.getStar()), 0);

/** Share of the HP that the side's own chariot has lost. */
const lostShare: Count = (battle, buff) => {
  const chariot = battle.entities.GetChariotEntity(buff.GetOwnerCamp());
  return chariot ? (chariot.GetMaxHp() - chariot.GetNowHp()) / chariot.GetMaxHp() || 0 : 0;
};

/** Number of times that a buff adds its value to an attribute, by effect. Other effects do not change attributes. */
const counts: Partial<Record<Effect, Count>> = {
  [Effect.Attribute]: () => 1,
  [Effect.AttributePerEnemyHero]: (battle, buff) =>
    battle.entities.GetHeroCount(buff.GetOwnerEntity().GetOppositeCamp()),
  [Effect.AttributePerStar]: otherStars,
  [Effect.AttributePerEnemySoldier]: (battle, buff) =>
    atMost(battle.entities.GetSoldierCount(buff.GetOwnerEntity().GetOppositeCamp()), buff.Data.GetParam),
  [Effect.AttributeByLostHp]: (battle, buff) => atMost(100 * lostShare(battle, buff), buff.Data.GetParam),
  [Effect.AttributeWithoutTwins]: (battle, buff) => {
    const marks = buff.GetOwnerEntity().GetBuffListByEffectType(Effect.TwinsMark);
    if (!marks.length || battle.entities.HaveSameOccipation(buff.GetOwnerCamp())) return 1;
    return marks.reduce((product, mark) => product * mark.GetAttrValueWithLayer(), 1);
  },
  [Effect.AttributeInDanger]: (battle, buff) => {
    const chariot = battle.entities.GetChariotEntity(buff.GetOwnerCamp());
    return chariot && chariot.GetNowHp() * 100 <= chariot.GetMaxHp() * (buff.Data.GetParam ?? 0) ? 1 : 0;
  },
};

export const attributeOf = (battle: Battle, buff: DoubleTowerBuffBase, value: number): number =>
  value * (counts[buff.Data.GetEffectType as Effect]?.(battle, buff) ?? 0);

/** Factor by which a change of the maximum HP also changes the current HP; 1 for all other buffs. */
export function hpFactor(battle: Battle, buff: DoubleTowerBuffBase): number {
  if (buff.Data.GetAttrType !== Attr.HpPercent) return 1;
  const share = buff.GetAttrFloatValueWithLayer();
  switch (buff.Data.GetEffectType) {
    case Effect.Attribute:
      return Math.max(1 + share, 0.1);
    case Effect.AttributePerStar:
      return 1 + otherStars(battle, buff) * share;
    case Effect.AttributeByLostHp:
      return 1 + 100 * lostShare(battle, buff) * share;
    default:
      return 1;
  }
}
