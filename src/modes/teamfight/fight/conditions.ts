import { CoordinateUtil } from '../../../battle/map/tiles/CoordinateUtil';
import type { TeamFightBaseBuff } from './buff';
import type { TeamFightHeroSetData } from './hero';
import type { Conditions } from './tables';
import { checkDashResult } from './targets';
import { Value } from './values';

interface Rule {
  /** Index of the parameter that negates the condition; without it, there is no negation. */
  mode?: number;
  /** Undefined: the condition fails even if negated. */
  holds(hero: TeamFightHeroSetData, param: readonly number[], buff: TeamFightBaseBuff): boolean | undefined;
}

const FOCUS = 2;

function distanceToFocus(hero: TeamFightHeroSetData): number | undefined {
  const { focusTarget } = hero;
  return focusTarget && !focusTarget.isDie ? CoordinateUtil.oddqDistance(hero.pos, focusTarget.pos) : undefined;
}

/** True for the third, sixth… occurrence. */
const every = (count: (hero: TeamFightHeroSetData) => number): Rule => ({
  mode: 1,
  holds: (hero, [times]) => (count(hero) + 1) % (times || 1) === 0,
});

/** Conditions for a buff, by code. */
const RULES: Record<number, Rule> = {
  // There is a target.
  1: {
    mode: 0,
    holds: (hero, _, buff) => {
      if (buff.configData.target !== FOCUS) return buff.choose().heroes.length > 0;
      const distance = distanceToFocus(hero);
      return distance === undefined ? undefined : distance <= hero.getAttrCurVal(Value.Range);
    },
  },
  // Distance to the current target: greater, smaller or equal.
  2: {
    holds: (hero, [away = 1, how = 1]) => {
      const distance = distanceToFocus(hero);
      if (distance === undefined) return undefined;
      return (how === 1 && distance > away) || (how === 2 && distance < away) || (how === 3 && distance === away);
    },
  },
  // A dash would hit an enemy.
  3: { holds: (hero, [length]) => checkDashResult(hero.battle, hero, length || 1).length > 0 },
  4: every(({ skillCount }) => skillCount),
  // An enemy is nearby.
  5: {
    mode: 1,
    holds: (hero, [range]) =>
      hero.battle.living(!hero.isSelf).some(({ pos }) => CoordinateUtil.oddqDistance(hero.pos, pos) <= (range || 1)),
  },
  6: every(({ actionCount }) => actionCount),
  // The owner has full health.
  7: { mode: 0, holds: (hero) => hero.getTmpValAttr(Value.Hp) >= hero.getAttrCurVal(Value.Hp) },
  8: every(({ atkCount }) => atkCount),
  // The current target has little health.
  9: { mode: 1, holds: ({ focusTarget }, [share = 1]) => (focusTarget ? isBelow(focusTarget, share) : undefined) },
  // The owner was hurt since his last attack.
  10: { mode: 0, holds: (_, __, buff) => buff.recordgetDamage > 0 },
};

const isBelow = (hero: TeamFightHeroSetData, share: number): boolean =>
  (hero.getTmpValAttr(Value.Hp) / hero.getAttrCurVal(Value.Hp)) * 10_000 < share;

const meant = (mode: number | undefined, holds: boolean | undefined): boolean =>
  holds !== undefined && ((mode ?? 1) === 1) === holds;

const allGroups = (conditions: Conditions | undefined, holds: (id: number, param: number[]) => boolean): boolean =>
  (conditions ?? []).every((group) => !group.length || group.some(({ id, param = [] }) => holds(id, param)));

export const holdsAll = (conditions: Conditions | undefined, buff: TeamFightBaseBuff): boolean =>
  allGroups(conditions, (id, param) => {
    const { owner } = buff;
    const rule = RULES[id];
    if (!owner || !rule) return false;
    return meant(rule.mode === undefined ? 1 : param[rule.mode], rule.holds(owner, param, buff));
  });

/** For effects, only the condition for the health of the target is checked. */
export const letsEffect = (conditions: Conditions | undefined, owner: TeamFightHeroSetData | undefined): boolean =>
  allGroups(conditions, (id, [share = 1, mode]) => id === 11 && !!owner && meant(mode, isBelow(owner, share)));
