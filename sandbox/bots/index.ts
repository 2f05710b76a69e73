import type { Feature } from '../core/Feature';

export { anybody, type Person, peopleOf } from './people';

/** Bots: simulated players. They are not stored, so this deletes those stored by earlier versions. */
export const bots: Feature = {
  prepareWorld(world, server) {
    for (const { id, account } of server.playersOf(world)) if (!account) server.players.remove(id);
  },
};
