/*
 * Lists how each lasting effect of a skill looks and sounds, as pairs of id and row that become
 * one table. Ids must differ, since a later pair would replace an earlier one.
 */
import type { BuffRow } from '../../src/battle/fight/buffRows';
import { BecastPos } from '../../src/battle/idle/attackRows';

/**
 * The type of each row here, as none of them sets its own.
 */
const LASTING = 100;

/**
 * The fields in `more` come last and win over the defaults, but the key of the table stays the
 * first argument.
 */
const buff = (id: number, group: number, more: Partial<BuffRow>): [number, BuffRow] => [
  id,
  { id, group, type: LASTING, ...more },
];

/** The effects that skills leave on fighters. */
export const SkillEffectConfig = Object.fromEntries([
  buff(3001, 1, {
    icon: 'buff_burn',
    wordArt: 'battle_txt_burn',
    lastEffs: ['sp_skill_buff_burn'],
    effectSound: 'effect_fire_hit_mp3',
  }),
  buff(3002, 2, {
    icon: 'buff_stun',
    wordArt: 'battle_txt_stun',
    lastEffs: ['sp_skill_buff_stun'],
    effPos: BecastPos.Top,
    status: 'stun',
  }),
  buff(3003, 3, { icon: 'buff_poison', wordArt: 'battle_txt_poison', lastEffs: ['sp_skill_buff_poison'] }),
  buff(3004, 4, {
    icon: 'buff_freeze',
    wordArt: 'battle_txt_freeze',
    lastEffs: ['sp_skill_buff_freeze'],
    effPos: BecastPos.Bottom,
    endEff: 'sp_skill_hit_ice',
  }),
  buff(3005, 5, { icon: 'buff_attack', wordArt: 'battle_txt_attack', hitEffs: ['sp_skill_aura_gold'], iconAnim: 1 }),
  buff(3006, 6, { icon: 'buff_eye', wordArt: 'battle_txt_eye', hitEffs: ['sp_skill_eye'], iconAnim: 1 }),
]);
