import { FlyType } from '../../src/battle/effects/FlyType';
import type { EffectRow } from '../../src/battle/fight/SkillHelp';
import { BecastPos, SkillAtkType, WeaponAnimType } from '../../src/battle/idle/attackRows';
import { hitSounds, soundsOf } from '../idle/sounds';
import { numbered, words } from '../kit';
import { SKILLS } from './words';

const { chongfeng: runs, yuancheng: stays, center, xulichongci } = SkillAtkType;

/** Frames until a blow lands, by its animation. */
const LANDS: Record<string, number> = {
  m_attack_1_a: 7,
  m_attack_2_a: 7,
  m_attack_3_a: 9,
  m_attack_4_a: 7,
  m_attack_6_a: 9,
  m_attack_8_a: 9,
};

type Row = Omit<EffectRow, 'atkAnim'>;

export const blow = (atkAnim: string, files: string[], { becastEff, ...more }: Row = {}): EffectRow => {
  const row = { atkAnim, atkType: runs, becastEff: { delay: LANDS[atkAnim], files, ...becastEff }, ...more };
  return { ...hitSounds(row), ...row };
};

/** A projectile, which starts when a melee attack would hit, and needs time to arrive. */
export const shot = (atkAnim: string, file: string, files: string[], flyTime = 7, more: Row = {}): EffectRow => {
  const delay = LANDS[atkAnim];
  return blow(atkAnim, files, {
    atkType: stays,
    waitTime: 4,
    flyImg: { file, delay, flyTime, type: FlyType.Normal },
    ...more,
    becastEff: { delay: delay + flyTime, ...more.becastEff },
  });
};

/** Great skills of monsters, and what they do. */
const GREAT: Record<number, string> = {
  2002: '喷出烈焰，造成140%伤害，有70%几率使对手灼烧三回合',
  2003: '蓄力冲撞，造成170%伤害',
  2004: '引下天雷，造成130%伤害，有40%几率使对手晕眩一回合',
  2005: '吐出寒冰，造成120%伤害，有50%几率冰冻对手一回合',
};

export const CUT = ['sp_skill_hit_blade_1'];
export const CROSS = ['sp_skill_hit_crit_1', 'sp_skill_hit_ground_1'];
export const JADE = ['sp_skill_hit_jade_1'];
const BITE = ['sp_skill_hit_normal_1001'];

/** The plain attack of all fighters. */
const PLAIN = 1002;

/** Effect id → appearance of its attacks. */
const looks: Record<number, EffectRow[]> = {
  [PLAIN]: [blow('m_attack_1_a', CUT), blow('m_attack_4_a', CUT), blow('m_attack_6_a', CROSS, { onlyCrit: 1 })],
  // The sword's skills.
  5011: [blow('m_attack_2_a', ['sp_skill_hit_jade_1', 'sp_skill_hit_ground_1'])],
  5012: [blow('m_attack_6_a', CROSS, { needJump: 1 })],
  5013: [
    blow('m_attack_8_a', ['sp_skill_hit_crit_1'], {
      atkType: stays,
      blackScreen: 1,
      atkSpec: { file: 'sp_skill_swordrain', delay: 6, type: 1 },
      becastEff: { delay: 20 },
      waitTime: 10,
    }),
  ],
  5014: [blow('m_attack_3_a', JADE, { atkType: stays, shotAnim: 'sp_skill_aura_gold', waitTime: 4 })],
  // Fan.
  5021: [shot('m_attack_8_a', 'sp_skill_fly_leaf', JADE, 6)],
  5022: [
    shot('m_attack_2_a', 'sp_skill_fly_dragon', ['sp_skill_hit_fire'], 16, {
      blackScreen: 1,
      flyImg: { file: 'sp_skill_fly_dragon', delay: 7, flyTime: 16, type: FlyType.Anim_Move },
    }),
  ],
  5023: [
    blow('m_attack_1_a', ['sp_skill_hit_ink'], {
      atkType: stays,
      atkSpec: { file: 'sp_skill_scroll', delay: 4, type: 1 },
      becastEff: { delay: 16 },
      waitTime: 8,
    }),
  ],
  5024: [shot('m_attack_1_a', 'sp_skill_fly_leaf', JADE, 7, { shotAnim: 'sp_skill_flowers' })],
  // Bow.
  5031: [shot('m_attack_4_a', 'sp_skill_fly_arrow', ['sp_skill_hit_arrow_1'], 5)],
  5032: [shot('m_attack_6_a', 'sp_skill_fly_sunarrow', CROSS, 6, { blackScreen: 1, shotAnim: 'sp_skill_aura_gold' })],
  5033: [
    blow('m_attack_8_a', ['sp_skill_hit_arrow_1'], {
      atkType: stays,
      atkSpec: { file: 'sp_skill_arrowrain', delay: 8, type: 1 },
      becastEff: { delay: 22 },
      waitTime: 8,
    }),
  ],
  5034: [shot('m_attack_4_a', 'sp_skill_fly_arrow', ['sp_skill_hit_arrow_1'], 5, { shotAnim: 'sp_skill_eye' })],
  // Staff.
  5041: [blow('m_attack_4_a', CUT, { shotAnim: 'sp_skill_bell' })],
  5042: [blow('m_attack_6_a', CROSS, { atkType: center, needJump: 1 })],
  5043: [
    blow('m_attack_8_a', ['sp_skill_hit_normal_1001'], {
      ...soundsOf('ground'),
      atkType: stays,
      magicEff: { files: ['sp_skill_roar'], delay: 6, type: BecastPos.Center },
      becastEff: { delay: 14 },
      waitTime: 8,
    }),
  ],
  5044: [blow('m_attack_3_a', CUT, { shotAnim: 'sp_skill_rebirth' })],
  // Animals bite and jump; bosses breathe fire, call lightning and shake the ground.
  2001: [
    blow('m_attack_1_a', BITE),
    blow('m_attack_2_a', BITE, { needJump: 1 }),
    blow('m_attack_1_a', CROSS, { onlyCrit: 1, ...soundsOf('bite') }),
  ],
  2002: [shot('m_attack_1_a', 'sp_skill_fly_fireball', ['sp_skill_hit_fire'], 10, { blackScreen: 1 })],
  2003: [blow('m_attack_2_a', CROSS, { atkType: xulichongci, needJump: 1, ...soundsOf('ground') })],
  2004: [
    blow('m_attack_1_a', ['sp_skill_thunder'], {
      atkType: stays,
      becastEff: { delay: 10, type: BecastPos.Bottom },
      waitTime: 8,
    }),
  ],
  2005: [shot('m_attack_1_a', 'sp_skill_fly_ice', ['sp_skill_hit_ice'], 9)],
  // Companions of a fighter.
  2101: [blow('m_attack_1_a', BITE, { needJump: 1 })],
  2102: [shot('m_attack_1_a', 'sp_skill_fly_normal_2', JADE, 8)],
  2103: [
    blow('m_attack_1_a', ['sp_skill_hit_crit_1'], {
      atkType: stays,
      flyImg: { file: 'sp_skill_fly_sword', delay: 4, flyTime: 8 },
      becastEff: { delay: 12 },
      waitTime: 4,
    }),
  ],
  // Pets, by element.
  2111: [blow('m_attack_1_a', CROSS, { needJump: 1 })],
  2112: [shot('m_attack_1_a', 'sp_skill_fly_leaf', JADE, 8)],
  2113: [shot('m_attack_1_a', 'sp_skill_fly_ice', ['sp_skill_hit_ice'], 9)],
  2114: [shot('m_attack_1_a', 'sp_skill_fly_fireball', ['sp_skill_hit_fire'], 9)],
  2115: [blow('m_attack_2_a', ['sp_skill_hit_ground_1'], { needJump: 1 })],
  // Ancestors, by element. The screen darkens when they appear.
  2121: [blow('m_attack_2_a', CROSS, { atkType: stays, blackScreen: 1 })],
  2122: [shot('m_attack_1_a', 'sp_skill_fly_leaf', JADE, 9, { blackScreen: 1, shotAnim: 'sp_skill_flowers' })],
  2123: [shot('m_attack_1_a', 'sp_skill_fly_ice', ['sp_skill_hit_ice'], 9, { blackScreen: 1 })],
  2124: [shot('m_attack_1_a', 'sp_skill_fly_fireball', ['sp_skill_hit_fire'], 10, { blackScreen: 1 })],
  2125: [
    blow('m_attack_2_a', ['sp_skill_hit_ground_1'], {
      atkType: stays,
      blackScreen: 1,
      shotAnim: 'sp_skill_aura_gold',
    }),
  ],
};

/** The files of all fight effects. */
export const effectFiles = [...new Set(JSON.stringify(looks).match(/sp_skill_\w+/g))];

/** The attacks of figures without a weapon, and with one that has none of its own. On the map, each counts once. */
const plain = numbered(looks[PLAIN].map((row) => ({ costCount: 1, ...row })));

export const EffectConfig = {
  ...Object.fromEntries(
    Object.entries(looks).map(([effect, rows]) => [effect, { [WeaponAnimType.none]: numbered(rows) }]),
  ),
  [PLAIN]: { [WeaponAnimType.none]: plain, [WeaponAnimType.dao]: plain },
};

/** The plain attack of a kung-fu type looks like that of its first weapon. */
const PLAIN_LOOKS: Record<number, number> = { 5010: 1101, 5020: 1102, 5030: 1103, 5040: 1104 };

/** The visual effect of a skill, and the picture of its name if it is not an ordinary attack. */
export const lookOfSkill = (id: number) => ({
  effectId: PLAIN_LOOKS[id] ?? id,
  actions: [id * 10],
  ...(id % 10 > 0 && id > 5000 && { wordPic: `battle_skill_${id}` }),
});

/** The skills of animals. Those of people are defined with the kung-fu types. */
export const creatureSkills = Object.fromEntries(
  Object.keys(looks)
    .map(Number)
    .filter((id) => id < 5000)
    .map((id) => [
      id,
      {
        id,
        effectId: id,
        actions: [id * 10],
        ...(GREAT[id] && {
          skillName: words(SKILLS[id][0]),
          desc: words(GREAT[id]),
          wordPic: `battle_skill_${id}`,
        }),
      },
    ]),
);
