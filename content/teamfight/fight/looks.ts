/*
 * Builds the table of visual effects for the fight. `flies` and `stays` fill in the values that
 * moving and resting figures share, `looks` assigns them to the ids of `Look`, and the exports
 * derive the table and the list of figures from it.
 */
import type { EffectRow } from '../../../src/modes/teamfight/fight/tables';

/** What flies, and what is seen where something happens. */
export enum Look {
  Leaf = 1,
  Fireball,
  Ice,
  Star,
  Blade,
  /**
   * The gap leaves room for more flying looks without shifting these ids.
   */
  Burst = 11,
  Frost,
  Cut,
  Quake,
  Heal,
  Shield,
  Cross,
}

const flies = (res: string): Omit<EffectRow, 'id'> => ({
  resType: 2,
  res,
  scale: 0.5,
  pos: 2,
  targetPos: 2,
  layer: 1,
  count: 2,
  speed: 900,
  move: 1,
});

const stays = (res: string, scale = 0.5, targetPos = 2): Omit<EffectRow, 'id'> => ({
  resType: 2,
  res,
  scale,
  pos: 0,
  targetPos,
  layer: 1,
  count: 2,
  time: 250,
  move: 0,
});

/**
 * Typed by `Look`, so a new member without a row fails the type check.
 */
const looks: Record<Look, Omit<EffectRow, 'id'>> = {
  [Look.Leaf]: flies('sp_skill_fly_leaf'),
  [Look.Fireball]: flies('sp_skill_fly_fireball'),
  [Look.Ice]: flies('sp_skill_fly_ice'),
  [Look.Star]: flies('sp_skill_fly_streak'),
  [Look.Blade]: flies('sp_skill_fly_sword'),
  [Look.Burst]: stays('sp_skill_hit_fire'),
  [Look.Frost]: stays('sp_skill_hit_ice'),
  [Look.Cut]: stays('sp_skill_hit_blade_1'),
  [Look.Quake]: stays('sp_skill_hit_ground', 0.5, 1),
  [Look.Heal]: stays('sp_skill_buff_huixue_hf', 0.5, 1),
  [Look.Shield]: stays('sp_skill_buff_hudun', 0.4, 2),
  [Look.Cross]: stays('sp_skill_hit_crit_1'),
};

/**
 * Object keys are strings, so the id is turned back into a number: '11' becomes 11.
 */
export const TeamFightEffectConfig = Object.fromEntries(
  Object.entries(looks).map(([id, look]) => [id, { id: Number(id), ...look }]),
);

export const effectFigures = Object.values(looks).map(({ res }) => res);
