import type { MapEntityFSM } from '../map/MapEntityFSM';
import type { MapRaid } from '../map/MapRaid';
import type { Script } from './script';

/** Somebody who can be fought on a map. */
export interface Foe {
  /** Who attacks him. */
  SetTarget(attacker: string): void;
  OnHurt(): void;
  die(): void;
}

/** A map on which small fights take place. */
export interface FightGround extends MapRaid {
  GetEnitytFSM(handle: string): (MapEntityFSM & Partial<Foe>) | undefined;
  /** Plays a fight of somebody, in place of the one before. One that is broken off never ends. */
  createBattleRaid(fight: Script, attacker: string, ended?: () => void): void;
}
