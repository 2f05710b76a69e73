import type { Feature } from '../core/Feature';

export { anybody, type Person, peopleOf } from './people';

/** People whom nobody plays. They lie in no file; those of earlier versions did. */
export const bots: Feature = {
  prepareWorld(world, server) {
    for (const { id, account } of server.playersOf(world)) if (!account) server.players.remove(id);
  },
};
