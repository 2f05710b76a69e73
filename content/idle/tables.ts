/*
 * Builds the attack rows of four weapon ids, each id filed under the same animation type. Small
 * helpers fix the missile, hit picture and number that a weapon repeats in its rows, and held
 * turns the finished list into the shape of the table.
 */
import type { EffectRow } from '../../src/battle/fight/SkillHelp';
import { WeaponAnimType } from '../../src/battle/idle/attackRows';
import { blow, CROSS, CUT, JADE, shot } from '../battle/skills';
import { numbered } from '../kit';

const leaf = (atkAnim: string, more?: Partial<EffectRow>): EffectRow =>
  shot(atkAnim, 'sp_skill_fly_leaf', JADE, 7, more);
const arrow = (atkAnim: string, more?: Partial<EffectRow>): EffectRow =>
  shot(atkAnim, 'sp_skill_fly_arrow', ['sp_skill_hit_arrow_1'], 5, more);

/**
 * Passed as the last argument of leaf and arrow, for the closing row of those two weapons.
 */
const critical = { onlyCrit: 1, becastEff: { files: ['sp_skill_hit_crit_1'] } };
/** On the map, the attack counts twice. */
const twice = { costCount: 2 };

/**
 * The default stands before the spread, so a row that brings its own costCount keeps it and the
 * others get 1.
 */
const held = (rows: EffectRow[]) => ({
  [WeaponAnimType.dao]: numbered(rows.map((row) => ({ costCount: 1, ...row }))),
});

/** The plain attacks of each weapon, on the map and in fights: sword, fan, bow and staff. */
export const tables = {
  EffectConfig: {
    1101: held([
      blow('m_attack_1_a', CUT),
      blow('m_attack_2_a', CUT),
      blow('m_attack_3_a', CUT, twice),
      blow('m_attack_4_a', CUT),
      blow('m_attack_6_a', CROSS, { onlyCrit: 1 }),
    ]),
    1102: held([
      leaf('m_attack_2_a'),
      leaf('m_attack_1_a'),
      leaf('m_attack_3_a', twice),
      leaf('m_attack_8_a', critical),
    ]),
    1103: held([arrow('m_attack_4_a'), arrow('m_attack_8_a'), arrow('m_attack_6_a', critical)]),
    1104: held([
      blow('m_attack_1_a', CUT),
      blow('m_attack_4_a', CUT),
      blow('m_attack_3_a', CUT, twice),
      blow('m_attack_6_a', CROSS, { onlyCrit: 1, needJump: 1 }),
    ]),
  },
};
