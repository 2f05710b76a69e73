/** An account. Password, phone code and session token are stored only as hashes. */
export interface Account {
  id: number;
  name: string;
  salt: string;
  hash: string;
  created: number;
  isGM: boolean;
  /** Date of birth as "YYYY-MM-DD" after the identity check. */
  born?: string;
  phone?: string;
  session?: { hash: string; until: number };
}

/** Data shared by all players of a game server (world). Each feature declares its part next to its handlers. */
export interface World {
  id: number;
  name: string;
  openedAt: number;
  /** Maximum number of players online. */
  capacity: number;
  /** Under maintenance: only administrators can log in. */
  closed?: boolean;
}

/** Stored data of a player. Each feature declares its part next to its handlers. */
export interface Player {
  /** 24 characters. */
  id: string;
  /** 0 for bots. */
  account: number;
  world: number;
  name: string;
  level: number;
  createTime: number;
  /** Day of the last visit, for daily resets. */
  day: number;
}

/** Adds a part that is not stored: it is reset at each server start, and a failed step does not undo its changes. */
export const givePassing = <Name extends keyof Player>(player: Player, name: Name, value: Player[Name]): unknown =>
  Object.defineProperty(player, name, { value, writable: true, configurable: true, enumerable: false });
