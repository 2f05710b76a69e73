import type { Tables } from '../../../core/config/rows';
import type { FormationBonus } from '../heroes';
import type { BattleShow } from './show';
import type { Battle } from './step';

/** Data of a side at the start of a battle. */
export interface SideSetup {
  /** Heroes whose cards can be drawn. */
  heroes: readonly number[];
  levelOf(hero: number): number;
  bonuses: readonly FormationBonus[];
  /** Ids of the halos from the formation. */
  halos: readonly number[];
  chariotHp: number;
}

/** Controls a side of the battle. */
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
  /** Battles with the same seed and the same actions have the same result. */
  seed?: number;
  sides: Readonly<Record<1 | 2, SideSetup>>;
  /** Creates the driver of side 2. */
  opponent?: (battle: Battle) => Driver;
  /** Creates the driver that plays side 1 instead of the player. Only tests and benches use it. */
  player?: (battle: Battle) => Driver;
  /** Draws the battle. The rules work without it. */
  show?: BattleShow;
}
