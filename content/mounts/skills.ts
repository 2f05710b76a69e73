/*
 * Defines one fight skill for each kind of mount and unrolls it into four stages. For each stage a
 * rule is made first and the description is then written from that rule, so most numbers in the
 * text follow the effect. The finished list feeds both the text tables and a lookup of rules by
 * id. Ids depend on the order of the skill lines, and stagesOf works them out again in the same
 * way.
 */
import type { FightSkill } from '../../src/battle/record/rounds';
import { BuffStateKind } from '../../src/battle/record/types';
import { percent, share } from '../kit/shares';
import type { MountLooks } from '../rigs/gear/mount';

/** The effect of a skill in fights. Must match the skill's description. */
type Rule = Omit<FightSkill, 'id' | 'actions'>;

/**
 * The result of rule() is what says() receives. Numbers typed straight into the text do not follow
 * the rule.
 */
interface Line {
  name: string;
  rule(stage: number): Rule;
  says(rule: Rule): string;
}

const { Freeze, Stun } = BuffStateKind;

/** The skill of each kind of mount. */
const lines: Record<MountLooks['kind'], Line> = {
  sword: {
    name: '剑气纵横',
    // Stage 1 gives 0.6 + 0.2 = 0.8 times attack and stage 4 gives 1.4.
    rule: (stage) => ({ strength: share(0.6 + stage * 0.2), isSure: true }),
    says: ({ strength = 0 }) => `造成攻击${percent(strength)}的伤害，必定暴击`,
  },
  cloud: {
    name: '云气护身',
    // The shield grows from 0.075 of life at stage 1 to 0.15 at stage 4, while the damage stays
    // the same.
    rule: (stage) => ({ strength: 0.4, shields: share(0.05 + stage * 0.025) }),
    // The 40% is typed into the text, so it has to be changed together with the strength of 0.4
    // above. The gourd's text works the same way.
    says: ({ shields = 0 }) => `造成攻击40%的伤害，并获得${percent(shields)}生命的护盾`,
  },
  gourd: {
    name: '壶中甘露',
    rule: (stage) => ({ strength: 0.4, heals: share(0.04 + stage * 0.02) }),
    says: ({ heals = 0 }) => `造成攻击40%的伤害，并恢复${percent(heals)}生命`,
  },
  leaf: {
    name: '落叶无声',
    // The chance to freeze goes from 0.15 at stage 1 to 0.3 at stage 4.
    rule: (stage) => ({
      strength: 0.5,
      leaves: { buff: 3004, kind: Freeze, rounds: 1, chance: share(0.1 + stage * 0.05) },
    }),
    // The assertion on leaves holds because this line's own rule sets it at every stage.
    says: ({ leaves }) => `造成攻击50%的伤害，有${percent(leaves!.chance)}几率冰冻对手一回合`,
  },
  lotus: {
    name: '莲华生息',
    rule: (stage) => ({ strength: share(0.5 + stage * 0.1), heals: share(0.03 + stage * 0.015) }),
    says: ({ strength = 0, heals = 0 }) => `造成攻击${percent(strength)}的伤害，并恢复${percent(heals)}生命`,
  },
  scroll: {
    name: '山河倾覆',
    // Both numbers grow here: stage 4 hits for 1.3 times attack with a chance of 0.26 to stun.
    rule: (stage) => ({
      strength: share(0.7 + stage * 0.15),
      leaves: { buff: 3002, kind: Stun, rounds: 1, chance: share(0.1 + stage * 0.04) },
    }),
    says: ({ strength = 0, leaves }) =>
      `造成攻击${percent(strength)}的伤害，有${percent(leaves!.chance)}几率使对手晕眩一回合`,
  },
};

const FIRST = 67_000;
const STAGES = 4;

export interface MountSkillText {
  id: number;
  name: string;
  says: string;
  icon: string;
  rule: Rule;
}

/**
 * Place counts from 0 and stage from 1, so the sword's first stage is 67000 + 10 + 1 = 67011 and
 * the scroll's last is 67064. Reordering the lines gives the skills other ids.
 */
const idOf = (place: number, stage: number): number => FIRST + (place + 1) * 10 + stage;

export const mountSkills: MountSkillText[] = Object.entries(lines).flatMap(([kind, { name, rule, says }], place) =>
  Array.from({ length: STAGES }, (_, i) => {
    // Made once and used for both the text and the stored rule, so the two agree.
    const made = rule(i + 1);
    return { id: idOf(place, i + 1), name, says: `每四回合${says(made)}`, icon: `mount_skill_${kind}`, rule: made };
  }),
);

const rules = new Map(mountSkills.map(({ id, rule }) => [id, rule]));
/**
 * An unknown id gives an empty rule instead of undefined, so callers can read fields without a
 * check.
 */
export const mountSkillRule = (id: number): Rule => rules.get(id) ?? {};

/** The levels of a mount's skill, and the stars that unlock them. Better mounts have it from the start. */
export function stagesOf({ kind }: MountLooks, quality: number): { skills: number[]; skillConds: number[] } {
  // Has to count places in the same key order as Object.entries does for mountSkills, or a mount
  // would point to another kind's skills.
  const place = Object.keys(lines).indexOf(kind);
  return {
    skills: Array.from({ length: STAGES }, (_, i) => idOf(place, i + 1)),
    skillConds: quality > 4 ? [0, 5, 15, 30] : [1, 6, 18, 35],
  };
}
