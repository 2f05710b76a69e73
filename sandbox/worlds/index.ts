import type { ServerData } from '../../src/core/session/UserInfo';
import type { Posts } from '../../src/net/http/messages';
import type { Feature } from '../core/Feature';
import { ids } from '../core/fields';
import type { Account, World } from '../core/records';
import type { Server } from '../core/Server';
import { movingTo } from '../returning';

const PAGE = { pageId: 1, pageName: '云起' };
/** Page number for the worlds in which the player has characters. */
const OWN = -1;

enum State {
  New = 1,
  Plain = 2,
  Full = 3,
  Closed = 4,
}

function stateOf(server: Server, world: World): State {
  if (world.closed) return State.Closed;
  if (server.game.playersIn(world.id).length >= world.capacity) return State.Full;
  return world === server.newestWorld ? State.New : State.Plain;
}

/** A world in the format of the server list. */
export function serverData(server: Server, world: World, account: Account): ServerData {
  const role = server.playersOf(world).find((player) => player.account === account.id);
  return {
    serverId: world.id,
    serverName: world.name,
    url: server.address,
    running: !world.closed,
    state: stateOf(server, world),
    openTime: world.openedAt,
    playerData: role && { kungfuId: role.role.kungfuId, level: role.level },
  };
}

/** The worlds in which an account has a role, the last played one first. */
export function worldsOf(server: Server, account: Account): World[] {
  const roles = server.players.values().filter((player) => player.account === account.id);
  return roles.sort((a, b) => b.seen - a.seen).map(({ world }) => server.worlds.get(world)!);
}

export const newest = (server: Server, account: Account): ReturnType<Posts['latestServer']> => ({
  newServerData: serverData(server, server.newestWorld, account),
  newServerName: server.newestWorld.name,
});

/** The world for an account without a character: the one of the friend who has invited him if it has room, otherwise the newest. */
export function firstWorld(server: Server, { invitedBy }: Account): World {
  const world = invitedBy && server.worlds.get(invitedBy.world);
  return world && stateOf(server, world) < State.Full ? world : server.newestWorld;
}

declare module '../core/records' {
  interface Player {
    /** Time of the last login. */
    seen: number;
  }
}

/** The list of game servers. */
export const worlds: Feature = {
  prepare(player) {
    player.seen ??= player.createTime;
  },
  entered({ player, now }) {
    player.seen = now;
  },
  gm: {
    maintenance({ server, world }, how) {
      world.closed = how !== 'off';
      if (world.closed) queueMicrotask(() => server.game.empty(world));
    },
  },
  http: {
    serverPages: () => ({ pages: [PAGE] }),
    serversOfPage: ({ server, account }, { pageId }) => {
      // The world that he has chosen for a new start comes first, because the client selects the first one after a portal's login.
      const own = () => [movingTo(server, account) ?? [], worldsOf(server, account)].flat();
      const shown = pageId === OWN ? own() : pageId === PAGE.pageId ? server.worlds.values().reverse() : [];
      return { servers: shown.map((world) => serverData(server, world, account)) };
    },
    latestServer: ({ server, account }) => newest(server, account),
    servers: ({ server, account }, { serverIds }) => ({
      servers: server.worlds
        .values()
        .filter(({ id }) => ids(serverIds).includes(id))
        .map((world) => serverData(server, world, account)),
    }),
  },
};
