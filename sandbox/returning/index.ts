import { RETURNING } from '../../src/activity/returning/rows';
import { isOpen, runById, tell } from '../activity/runs';
import type { Context } from '../core/Context';
import { dayOf } from '../core/days';
import { type Feature, Refusal } from '../core/Feature';
import { whole } from '../core/fields';
import type { Account, World } from '../core/records';
import type { Server } from '../core/Server';
import { give, type Stack } from '../items';
import { comeBack } from './absence';

const MOST_ID = 2 ** 31;

const rolesOf = (server: Server, account: number) =>
  server.players.values().filter((player) => account && player.account === account);

/** The world in which somebody wants to begin anew and has not been yet. */
export function movingTo(server: Server, { id }: Pick<Account, 'id'>): World | undefined {
  const roles = rolesOf(server, id);
  const target = roles.find(({ returning: { movedTo } }) => movedTo && !roles.some(({ world }) => world === movedTo));
  return target && server.worlds.get(target.returning.movedTo!);
}

/** He has come here from another world, and his gift still waits. */
const isExpected = ({ server, player }: Context): boolean =>
  !player.returning.isWelcomed &&
  rolesOf(server, player.account).some(({ returning }) => returning.movedTo === player.world);

function runOf(context: Context, id: unknown) {
  const run = runById(context, whole(id, 1, MOST_ID));
  if (run?.row.activityType !== RETURNING || !isOpen(run)) throw new Refusal('活动已结束');
  return run;
}

/** Players who come back after days: what begins for them, and where they go on. */
export const returning: Feature = {
  prepare(player) {
    player.returning ??= { lastDay: player.day, since: {} };
  },
  record: (context) => ({ returnInfo: { isExpected: isExpected(context) } }),
  newDay(context) {
    const { player, now } = context;
    const today = dayOf(now);
    comeBack(context, today - player.returning.lastDay - 1);
    player.returning.lastDay = today;
    return undefined;
  },
  gm: {
    /** `return 10`: as if he had been away for ten days. */
    return: (context, days = '10') => comeBack(context, whole(Number(days), 1, 1000)),
  },
  requests: {
    returnStay(context, { id }) {
      const run = runOf(context, id);
      run.progress.extra.stays = true;
      tell(run);
      return {};
    },
    /** The newest world; another one opens when he has been there too. */
    returnMove(context, { id }) {
      const { server, player } = context;
      runOf(context, id);
      const { returning } = player;
      if (!returning.movedTo) {
        const known = rolesOf(server, player.account).map(({ world }) => world);
        const { newestWorld } = server;
        if (newestWorld.closed) throw new Refusal('新服务器维护中，请稍后再试');
        returning.movedTo = (known.includes(newestWorld.id) ? server.openWorld() : newestWorld).id;
      }
      return { serverId: returning.movedTo };
    },
    returnWelcome(context) {
      if (!isExpected(context)) throw new Refusal('奖励已领取');
      context.player.returning.isWelcomed = true;
      return { rewardInfo: give(context, context.row<Stack[]>('ActivityBaseConfig', 'activity56New') ?? []) };
    },
  },
};
