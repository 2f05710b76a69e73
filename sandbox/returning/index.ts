import { RETURNING } from '../../src/activity/returning/rows';
import { isOpen, runById, tell } from '../activity/runs';
import type { Context } from '../core/Context';
import { dayOf } from '../core/days';
import { type Feature, Refusal } from '../core/Feature';
import { whole } from '../core/fields';
import type { Account, World } from '../core/records';
import type { Server } from '../core/Server';
import { give } from '../items/counts';
import { startReturnEvents } from './absence';

const MOST_ID = 2 ** 31;

const rolesOf = (server: Server, account: number) =>
  server.players.values().filter((player) => account && player.account === account);

/** The world that the player has chosen for a new start but not entered yet. */
export function movingTo(server: Server, { id }: Pick<Account, 'id'>): World | undefined {
  const roles = rolesOf(server, id);
  const target = roles.find(({ returning: { movedTo } }) => movedTo && !roles.some(({ world }) => world === movedTo));
  return target && server.worlds.get(target.returning.movedTo!);
}

/** Whether the player has come from another world and has an unclaimed gift. */
const isExpected = ({ server, player }: Context): boolean =>
  !player.returning.isWelcomed &&
  rolesOf(server, player.account).some(({ returning }) => returning.movedTo === player.world);

function runOf(context: Context, id: unknown) {
  const run = runById(context, whole(id, 1, MOST_ID));
  if (run?.row.activityType !== RETURNING || !isOpen(run)) throw new Refusal('活动已结束');
  return run;
}

/** Returning players: events for them, and the option to start in a new world. */
export const returning: Feature = {
  prepare(player) {
    player.returning ??= { lastDay: player.day, since: {} };
  },
  record: (context) => ({ returnInfo: { isExpected: isExpected(context) } }),
  newDay(context) {
    const { player, now } = context;
    const today = dayOf(now);
    startReturnEvents(context, today - player.returning.lastDay - 1);
    player.returning.lastDay = today;
    return undefined;
  },
  gm: {
    /** GM command: `return 10` simulates a return after ten days. */
    return: (context, days = '10') => startReturnEvents(context, whole(Number(days), 1, 1000)),
  },
  requests: {
    returnStay(context, { id }) {
      const run = runOf(context, id);
      run.progress.extra.stays = true;
      tell(run);
      return {};
    },
    /** Picks the newest world. Opens another one if the player already has a character there. */
    returnMove(context, { id }) {
      const { server, player } = context;
      runOf(context, id);
      const { returning } = player;
      const known = rolesOf(server, player.account).map(({ world }) => world);
      if (!returning.movedTo || known.includes(returning.movedTo)) {
        const { newestWorld } = server;
        if (newestWorld.closed) throw new Refusal('新服务器维护中，请稍后再试');
        returning.movedTo = (known.includes(newestWorld.id) ? server.openWorld() : newestWorld).id;
      }
      return { serverId: returning.movedTo };
    },
    returnWelcome(context) {
      if (!isExpected(context)) throw new Refusal('奖励已领取');
      context.player.returning.isWelcomed = true;
      return { rewardInfo: give(context, context.row('ActivityBaseConfig', 'activity56New') ?? []) };
    },
  },
};
