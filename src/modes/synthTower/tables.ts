import type { Rows } from '../../core/config/rows';
import type { DefenderType, SeekType } from './consts';

export interface TowerBase {
  initPlayerHp: number;
  playerHpMax: number;
  /** Swaps at the start of each round. */
  addSwapCount: number;
  /** Increase of the monsters' hit points per round after the last one in the table, in 1/10000. */
  monsterBloodAdd: number;
  /** Swaps for each defender beyond the third that takes part in a merge, by level. */
  levelStepsBonus: number[];
}

export interface RoundRow {
  /** 2: a round with a boss. */
  type: number;
  monsters: { id: number; count: number };
  /** Number of monsters for each row below the gate. */
  lineRefreshCount?: number;
  hpcoefficient: number;
  atkcoefficient: number;
  bosshpcoefficient: number;
  bossatkcoefficient: number;
}

export interface DefenderRow {
  level: number;
  type: DefenderType;
  /** Swaps inside a pot of coins. */
  reward?: number;
  atk: number;
  atkType: SeekType;
  /** Seconds between two attacks. */
  atkInterval: number;
  shootRange: number;
  /** Factor for the speed of monsters on the defender's cell. */
  speedRate: number;
  bulletId: number;
  res: string;
  name: number;
  desc: number;
  /** 1: can be given away for a hit point. */
  isAddHp?: number;
}

export interface EnemyRow {
  res: string;
  basichp: number;
  /** Pixels per second. */
  speed: number;
  basicAtk: number;
  /** For a boss: number of monsters that appear at his death. */
  param?: number;
}

export interface BulletRow {
  id: number;
  spine: string;
  /** 1: turns towards its target. */
  isChange?: number;
  initSize: number;
}

/** The tables that the rules read. */
export interface TowerTables {
  SynthTowerBaseConfig?: TowerBase;
  SynthTowerLevelConfig?: Rows<RoundRow>;
  SynthTowerDefenderConfig?: Rows<Rows<DefenderRow>>;
  SynthTowerEnemyConfig?: Rows<EnemyRow>;
  SynthTowerBulletConfig?: Rows<BulletRow>;
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'modes/synthTower': Required<TowerTables>;
  }
}

/** Damage of an attack. */
export const attackOf = ({ atk }: DefenderRow): number => Math.floor(atk);

/** The settings of a round. After the last row of the table, only the hit points of monsters grow. */
export function roundRow(
  { SynthTowerLevelConfig: rounds = {}, SynthTowerBaseConfig: base }: TowerTables,
  round: number,
): RoundRow | undefined {
  if (rounds[round] || round < 1) return rounds[round];
  const last = Object.keys(rounds).length;
  const row = rounds[last];
  if (!row) return undefined;
  let { hpcoefficient } = row;
  for (let i = last; i < round; i++)
    hpcoefficient = Math.ceil(hpcoefficient * (1 + (base?.monsterBloodAdd ?? 0) / 10_000));
  return { ...row, hpcoefficient };
}
