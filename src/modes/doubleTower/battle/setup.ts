import type { Tables } from '../../../core/config/rows';
import type { FormationBonus } from '../heroes';
import type { BattleShow } from './show';
import type { Battle } from './step';

/** One side as it enters the battle. */
export interface SideSetup {
  /** Heroes whose cards can come. */
  heroes: readonly number[];
  levelOf(hero: number): number;
  bonuses: readonly FormationBonus[];
  /** Halos of the formation. */
  halos: readonly number[];
  chariotHp: number;
}

/** Plays the opponent. */
export interface Driver {
  StartGame(): void;
  Update(frames: number): void;
  EndGame(): void;
  clear(): void;
}

export interface BattleSetup {
  tables: Tables;
  /** `NORMAL_BATTLE` or `RANKED_BATTLE`. */
  type: number;
  /** Equal seeds and equal choices give equal battles. */
  seed?: number;
  sides: Readonly<Record<1 | 2, SideSetup>>;
  /** Plays side 2. */
  opponent?: (battle: Battle) => Driver;
  /** Plays side 1 in place of the player, in tests. */
  player?: (battle: Battle) => Driver;
  /** Draws everything. Rules work without it. */
  show?: BattleShow;
}
