import type { AttackRow } from '../../src/battle/idle/attackRows';

/** What hits a fighter, by a part of the name of its picture. Everything else is a blade. */
const HITS = {
  arrow: 'arrow',
  leaf: 'leaf',
  jade: 'leaf',
  ink: 'leaf',
  normal_1001: 'bite',
  ice: 'ice',
  fire: 'fire',
  thunder: 'lightning',
  ground: 'ground',
};
/** Movements that thrust or strike upwards. The others cut. */
const THRUSTS = ['m_attack_2_a', 'm_attack_4_a', 'm_attack_8_a'];

type Sounds = Required<Pick<AttackRow, 'soundEff' | 'critSoundEff'>>;
export const soundsOf = (hit: string): Sounds => ({
  soundEff: `effect_hit_${hit}_mp3`,
  critSoundEff: `effect_hit_${hit}_crit_mp3`,
});

/** Sounds of an attack: those of the projectile or of the picture at the point of impact, and for blades those of the movement. */
export function hitSounds({ atkAnim, flyImg, becastEff }: AttackRow): Sounds {
  // Further pictures lie below the first one.
  const shown = [flyImg?.file, becastEff?.files?.[0]].join();
  const found = Object.entries(HITS).find(([part]) => shown.includes(part));
  if (found) return soundsOf(found[1]);
  return THRUSTS.includes(atkAnim)
    ? { soundEff: 'effect_attack_1_b_mp3', critSoundEff: 'effect_attack_crit_2_mp3' }
    : { soundEff: 'effect_attack_1_a_mp3', critSoundEff: 'effect_attack_crit_1_mp3' };
}

export const sounds = [...new Set(Object.values(HITS))].flatMap((hit) => Object.values(soundsOf(hit)));
