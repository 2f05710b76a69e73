import { ArenaBase } from './ArenaBase';
import { crossArena, ownArena } from './arenas';
import { limitOf } from './tickets';

/** The arena of the player's own server. */
export class ArenaModel extends ArenaBase {
  constructor() {
    super(ownArena);
  }

  static getArenaTicketMax(): number {
    return limitOf(ownArena.ticket);
  }
}

/** The arena for players of all servers. */
export class CrossArenaModel extends ArenaBase {
  constructor() {
    super(crossArena);
  }

  getTicketLimit(): number {
    return limitOf(crossArena.ticket);
  }
}
