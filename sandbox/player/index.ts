import { records } from '../../src/core/config/rows';
import { Measure } from '../../src/core/ids';
import type { SystemRow } from '../../src/core/unlock/UnlockHints';
import type { PlayerDetail } from '../../src/role/others/detail';
import { anybody } from '../bots/people';
import type { Context } from '../core/Context';
import { type Feature, type Fields, Refusal } from '../core/Feature';
import { text, whole } from '../core/fields';
import { mustLeave } from '../core/minors';
import type { Player } from '../core/records';
import type { Server } from '../core/Server';
import { attributesOf, powerOf } from '../core/strength';
import { nameIn } from '../core/words';
import { take } from '../items/counts';

declare module '../core/records' {
  interface Player {
    /** Number of name changes. */
    renamed: number;
    /** Combat power shown in lists. */
    power: number;
  }
}

const DAY = 86_400_000;
/** Maximum length of names from the host, which may exceed that of chosen names. */
const MOST_HOST_NAME = 12;
const MOST_NAME = 6;

/** The name that others see. New players have not chosen one yet. */
export const nameOf = ({ name }: { name: string }): string => name || '无名修士';

/** Public data of a player for maps and lists. */
export function looksOf(server: Server, player: Player): object {
  const { id: dbid, world: serverId, level, power } = player;
  const name = nameOf(player);
  const serverName = server.worldOf(player).name;
  const looks = server.features.map((feature) => feature.looks?.(player, server.now()));
  return Object.assign({ dbid, serverId, serverName, name, level, power }, ...looks);
}

/** Public details of a player. */
export function detailsOf(context: Context, { playerId }: Fields): PlayerDetail {
  const { server } = context;
  const player = anybody(server, text(playerId, 24));
  if (!player) throw new Refusal('玩家不存在');
  const other = context.of(player);
  const details = server.features.map((feature) => feature.details?.(other));
  const facts = { userId: player.account, totalAttr: attributesOf(other) };
  return Object.assign(looksOf(server, player), facts, ...details) as PlayerDetail;
}

/** The requested name, if it is valid and available. A player can use the same one on other servers. */
function freeName({ server, player }: Context, wanted: unknown, most: number): string | undefined {
  const name = nameIn(wanted, most);
  const isTaken = server.players.values().some((other) => other.account !== player.account && other.name === name);
  return isTaken ? undefined : name;
}

/** Maximum age in ms of the displayed combat power. Calculating it takes longer than most requests. */
const POWER_AGE = 10_000;
/** Number of players whose power is added up in one second. More would delay the answers to others. */
const MOST_POWERS = 10;
/** Recently calculated combat power: time of the next check, and whether the player has sent requests since. */
const recent = new WeakMap<Server, Map<string, { until: number; isOld: boolean }>>();

function recentOf(server: Server): Map<string, { until: number; isOld: boolean }> {
  const players = recent.get(server) ?? new Map();
  recent.set(server, players);
  return players;
}

function addUpPower(context: Context): void {
  context.player.power = powerOf(context);
  recentOf(context.server).set(context.player.id, { until: context.now + POWER_AGE, isOld: false });
}

/** The highest age in days that a system requires which opens up to this level. */
function oldestSystem(systems: readonly SystemRow[], level: number): number {
  const days = systems.map(({ conditions = [] }) => {
    const valueOf = (measure: Measure): number => conditions.find(({ type }) => type === measure)?.value ?? 0;
    return valueOf(Measure.Level) <= level ? valueOf(Measure.PlayerDay) : 0;
  });
  return Math.max(0, ...days);
}

/** The player's name and public profile. */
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
    // The client always expects this field. The task feature fills it.
    taskInfo: { tasksMap: {} },
  }),
  answered(context) {
    const known = recentOf(context.server).get(context.player.id);
    if (known) known.isOld = true;
    else addUpPower(context);
  },
  tickWorld(context) {
    const players = recentOf(context.server);
    let left = MOST_POWERS;
    for (const [id, { until, isOld }] of players) {
      if (context.now < until) continue;
      players.delete(id);
      const player = isOld ? context.server.players.get(id) : undefined;
      if (player) addUpPower(context.of(player));
      if (player && !--left) return;
    }
  },
  measures: {
    3: ({ player }) => player.level,
    5: ({ server, player }) => server.today(server.worldOf(player)).serverRunDay,
    [Measure.PlayerDay]: ({ player, now }) => Math.ceil((now - player.createTime) / DAY),
  },
  requests: {
    speedCheck: ({ server, player, now }) =>
      mustLeave(server.accounts.get(player.account)!, now)
        ? { kick: true, reason: '今日可玩时间已结束' }
        : { kick: false },
    /** Uses the name of the host's account if the player has not chosen one. */
    hostName(context, fields) {
      const name = context.player.name ? undefined : freeName(context, fields.name, MOST_HOST_NAME);
      if (!name) return { result: 1 };
      context.player.name = name;
      context.player.renamed++;
      return { result: 0, name };
    },
    rename(context, fields) {
      const name = freeName(context, fields.name, MOST_NAME);
      if (!name) throw new Refusal('这个名字不可用，请换一个');
      const cost = context.row('ConstConfig', 'changeNameCost');
      if (cost) take(context, [cost]);
      context.player.name = name;
      context.player.renamed++;
      return { name };
    },
    playerDetail: detailsOf,
    playerDetailCross: detailsOf,
    /** Subscriptions to the host's notifications are ignored here. */
    subscriptions: () => ({}),
  },
  gm: {
    /** Makes the character also as old as the systems of this level require. */
    level({ player, push, now, tables }, level) {
      player.level = whole(Number(level), 1, 10_000);
      const days = oldestSystem(records(tables.SystemConfig), player.level);
      player.createTime = Math.min(player.createTime, now - days * DAY);
      push('playerLevel', { level: player.level, exp: player.items[3] ?? 0, createTime: player.createTime });
    },
  },
};
