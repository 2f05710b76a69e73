import type { MapEntityFSM } from '../map/MapEntityFSM';
import type { MapRaid } from '../map/MapRaid';
import type { Script } from './script';

/** A character that can be attacked on a map. */
export interface Foe {
  /** Sets the attacker. */
  SetTarget(attacker: string): void;
  OnHurt(): void;
  die(): void;
}

/** A map on which small fights take place. */
export interface FightGround extends MapRaid {
  GetEnitytFSM(handle: string): (MapEntityFSM & Partial<Foe>) | undefined;
  /** Plays a fight and replaces a running one. `ended` does not run for an interrupted fight. */
  createBattleRaid(fight: Script, attacker: string, ended?: () => void): void;
}
