/** Who may play. Nothing in it tells the password, the phone's code or the session's token. */
export interface Account {
  id: number;
  name: string;
  salt: string;
  hash: string;
  created: number;
  isGM: boolean;
  /** Birthday as "YYYY-MM-DD", once the identity is checked. */
  born?: string;
  phone?: string;
  session?: { hash: string; until: number };
}

/** What all players of one game server share. A feature declares its part here, beside its handlers. */
export interface World {
  id: number;
  name: string;
  openedAt: number;
  /** So many players may be in it at once. */
  capacity: number;
  /** Under maintenance: only those who run the game come in. */
  closed?: boolean;
}

/** What the server keeps of one player. A feature declares its part here, beside its handlers. */
export interface Player {
  /** 24 characters. */
  id: string;
  /** 0 is a bot. */
  account: number;
  world: number;
  name: string;
  level: number;
  createTime: number;
  /** The day of the last visit, for what begins anew every day. */
  day: number;
}

/** Gives a record a part that lies in no file: it begins anew with the server, and a refused step leaves it as it is. */
export const givePassing = <Name extends keyof Player>(player: Player, name: Name, value: Player[Name]): unknown =>
  Object.defineProperty(player, name, { value, writable: true, configurable: true, enumerable: false });
