import type { Context } from '../core/Context';
import { type Feature, type Fields, Refusal } from '../core/Feature';
import { text, whole } from '../core/fields';
import { mayPlay } from '../core/minors';
import type { Player } from '../core/records';
import type { Server } from '../core/Server';
import { attributesOf, powerOf } from '../core/strength';
import { isClean } from '../core/words';

declare module '../core/records' {
  interface Player {
    /** How often the name was changed. */
    renamed: number;
    /** How strong he is, as lists show it. */
    power: number;
  }
}

const MOST_NAME = 12;

/** A player as others see him on maps and in lists. */
export function looksOf(server: Server, player: Player): object {
  const { id: dbid, world: serverId, name, level, power } = player;
  const serverName = server.worlds.get(serverId)!.name;
  const looks = server.features.map((feature) => feature.looks?.(player));
  return Object.assign({ dbid, serverId, serverName, name, level, power }, ...looks);
}

function detailsOf(context: Context, { playerId }: Fields): object {
  const { server } = context;
  const player = server.players.get(playerId);
  if (!player) throw new Refusal('玩家不存在');
  const other = context.of(player);
  const details = server.features.map((feature) => feature.details?.(other));
  const facts = { userId: player.account, totalAttr: attributesOf(other) };
  return Object.assign(looksOf(server, player), facts, ...details);
}

const bySameName = (server: Server, name: string): Player | undefined =>
  server.players.values().find((player) => player.name === name);

/** What the player is called, and what others learn of him. */
export const player: Feature = {
  prepare(player) {
    player.renamed ??= 0;
    player.power ??= 0;
  },
  record: ({ player: { name, level, createTime, renamed } }) => ({
    name,
    level,
    createTime,
    changeName: renamed,
    // The client expects these of everybody; their features fill them.
    swordInfo: {},
    taskInfo: { tasksMap: {} },
  }),
  answered(context) {
    context.player.power = powerOf(context);
  },
  measures: {
    3: ({ player }) => player.level,
    5: ({ server, world }) => server.today(world).serverRunDay,
    6: ({ player, now }) => Math.ceil((now - player.createTime) / 86_400_000),
  },
  requests: {
    speedCheck: ({ server, player, now }) => ({ kick: !mayPlay(server.accounts.get(player.account)!, now) }),
    hostName({ server, player }, fields) {
      const name = text(fields.name, 100).trim();
      const taken = bySameName(server, name);
      if (!name || name.length > MOST_NAME || !isClean(name) || (taken && taken !== player)) return { result: 1 };
      player.name = name;
      player.renamed++;
      return { result: 0, name };
    },
    playerDetail: detailsOf,
    playerDetailCross: detailsOf,
    /** Messages of the host are none of this server's business. */
    subscriptions: () => ({}),
  },
  gm: {
    level({ player, push }, level) {
      player.level = whole(Number(level), 1, 10_000);
      push('playerLevel', { level: player.level, exp: player.items[3] ?? 0 });
    },
  },
};
