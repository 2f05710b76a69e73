/*
 * Defines the soldiers of the waves, the units that heroes summon, and the rows that tell how
 * units, heroes and ships are shown. Three makers, `soldier`, `summoned` and `show`, fill in
 * defaults, so an entry lists just what sets it apart. The id ties everything together: it becomes
 * the model id, the id of the show row and the end of the picture's name.
 */
import { AIR, LAND, MAGIC, PHYSICAL } from '../../src/modes/doubleTower/constants';
import type { NpcRow, ShowRow, SummonRow } from '../../src/modes/doubleTower/tables';
import { byId } from '../kit';
import { targets } from './kit';

const [STRIKES, SHOOTS] = [1, 2];
const [AT_AIR, AT_LAND, AT_ALL] = [1, 2, 3];
/**
 * The name must be that of a drawn picture; `dt_arrow`, `dt_stone` and `dt_spark` are in the
 * scenery.
 */
const bullet = (name: string) => ({ name, scale: 1, showType: 1 });
void AT_AIR;

/**
 * The row is spread last and so wins over the defaults. Soldier 103 gets 900 health and an attack
 * of 42, but keeps the range of 56 and strikes at close quarters. A shooter has to set
 * `attackType` and `projectile` together, as the defaults have no projectile.
 */
const soldier = (id: number, row: Partial<NpcRow>): NpcRow & { id: number } => ({
  id,
  posType: LAND,
  attack: 30,
  attackSpeed: 60,
  hp: 300,
  moveSpeed: 1.2,
  damageType: PHYSICAL,
  searchType: AT_LAND,
  money: 6,
  modelId: id,
  attackRange: 56,
  attackType: STRIKES,
  resScale: 100,
  ...row,
});

/** Soldiers of the waves, the same for both sides. */
export const soldiers = [
  soldier(101, {}),
  soldier(102, {
    hp: 190,
    attack: 34,
    searchType: AT_ALL,
    attackRange: 170,
    attackType: SHOOTS,
    projectile: bullet('dt_arrow'),
  }),
  soldier(103, { hp: 900, attack: 42, attackSpeed: 80, moveSpeed: 0.9, money: 12, resScale: 120 }),
  soldier(104, {
    hp: 500,
    attack: 120,
    attackSpeed: 150,
    moveSpeed: 0.8,
    money: 12,
    attackRange: 230,
    attackType: SHOOTS,
    projectile: bullet('dt_stone'),
    resScale: 120,
  }),
  soldier(201, { posType: AIR, hp: 220, attack: 26, moveSpeed: 1.6, searchType: AT_ALL, attackRange: 60 }),
  soldier(202, {
    posType: AIR,
    hp: 420,
    attack: 44,
    attackSpeed: 80,
    moveSpeed: 1.3,
    damageType: MAGIC,
    searchType: AT_ALL,
    money: 9,
    attackRange: 150,
    attackType: SHOOTS,
    projectile: bullet('dt_spark'),
  }),
];

/**
 * Summoned units carry parameters for attack and health instead of fixed values. `Target` holds
 * the id of a shared target row, not the row itself.
 */
const summoned = (id: number, row: Partial<SummonRow>): SummonRow & { id: number } => ({
  id,
  posType: LAND,
  attackSpeed: 60,
  moveSpeed: 1.4,
  damageType: PHYSICAL,
  money: 1,
  modelId: id,
  attackRange: 60,
  attackType: STRIKES,
  resScale: 100,
  summonAttackParameter: 4000,
  summonHpParameter: [8000, 12_000, 18_000],
  Target: targets.front.id,
  lifeTime: 1200,
  ...row,
});

/** Units summoned by heroes. 558 and 559 are the stone copies of other units, on the ground and in the air. */
export const units = {
  wolf: summoned(501, {}),
  vine: summoned(502, { moveSpeed: 0.6, summonHpParameter: [10_000, 14_000, 20_000], summonAttackParameter: 3000 }),
  tiger: summoned(503, { moveSpeed: 2, summonAttackParameter: 6000, Target: targets.around.id }),
  paperBird: summoned(504, {
    posType: AIR,
    attackType: SHOOTS,
    attackRange: 200,
    projectile: bullet('dt_spark'),
    Target: targets.shot.id,
  }),
  stone: summoned(558, { moveSpeed: 0.8, damageType: PHYSICAL }),
  stoneBird: summoned(559, { posType: AIR, moveSpeed: 1 }),
};

/**
 * Without overrides a row describes a unit with flat pictures, whose names add a side and a moment
 * to `res`. Heroes and ships override `type` and `res` to name a skeleton.
 */
const show = (id: number, row: Partial<ShowRow> = {}): ShowRow => ({
  id,
  type: 2,
  res: `dt_soldier_${id}`,
  onAttack: 7,
  attackEnd: 16,
  moveEnd: 11,
  dieEnd: 41,
  moveStopEnd: 10,
  scale: 1,
  spScale: 1,
  ...row,
});

export const unitTables = {
  DoubleTowerNPCConfig: byId(soldiers),
  DoubleTowerNPCSummonConfig: byId(Object.values(units)),
};
/**
 * Derived from both lists, so a new soldier or summoned unit gets its show row without further
 * work.
 */
export const unitShows = [...soldiers, ...Object.values(units)].map(({ id }) => show(id));
export const heroShow = (id: number, res: string): ShowRow => show(id, { type: 1, res, scale: 0.42, attackEnd: 18 });
/** Skeleton of both ships. The letter of the side is appended. */
export const chariotShow = show(1, { type: 1, res: 'sp_dt_chariot' });
