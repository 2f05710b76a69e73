import { FlyType } from '../../src/battle/effects/FlyType';
import { type AttackRow, WeaponAnimType } from '../../src/battle/idle/attackRows';
import { numbered } from '../kit';
import { hitSounds } from './sounds';

const FROM_AFAR = 1;

const blow = (atkAnim: string, more: Partial<AttackRow> = {}): AttackRow => {
  const row = { atkAnim, costCount: 1, becastEff: { files: ['sp_skill_hit_blade_1'] }, ...more };
  return { ...hitSounds(row), ...row };
};
const twice = (atkAnim: string, more?: Partial<AttackRow>): AttackRow => blow(atkAnim, { costCount: 2, ...more });
const critical = (atkAnim: string, more?: Partial<AttackRow>): AttackRow =>
  blow(atkAnim, { onlyCrit: 1, becastEff: { files: ['sp_skill_hit_crit_1', 'sp_skill_hit_ground_1'] }, ...more });

const flying = (file: string, hit: string): Partial<AttackRow> => ({
  atkType: FROM_AFAR,
  flyImg: { file, type: FlyType.Normal },
  becastEff: { files: [hit] },
});
const arrow = flying('sp_skill_fly_arrow', 'sp_skill_hit_arrow_1');
const leaf = flying('sp_skill_fly_leaf', 'sp_skill_hit_jade_1');

const held = (rows: AttackRow[]) => ({ [WeaponAnimType.dao]: numbered(rows) });

/** The attack effects of each weapon: sword, fan, bow and staff. */
export const tables = {
  EffectConfig: {
    1101: held([
      blow('m_attack_1_a'),
      blow('m_attack_2_a'),
      twice('m_attack_3_a'),
      blow('m_attack_4_a'),
      critical('m_attack_6_a'),
    ]),
    1102: held([
      blow('m_attack_2_a', leaf),
      blow('m_attack_1_a', leaf),
      twice('m_attack_3_a', leaf),
      critical('m_attack_8_a', leaf),
    ]),
    1103: held([blow('m_attack_4_a', arrow), blow('m_attack_8_a', arrow), critical('m_attack_6_a', arrow)]),
    1104: held([blow('m_attack_1_a'), blow('m_attack_4_a'), twice('m_attack_3_a'), critical('m_attack_6_a')]),
  },
};
