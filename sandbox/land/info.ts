/*
 * Turns the stored farm into the messages that the client shows. `infoOf` assembles the whole farm
 * and includes the lists of neighbors and enemies, which also serve as answers of their own. It
 * only reads the record.
 */
import type { LandInfo, Target } from '../../src/modes/land/messages';
import { isSpared } from '../../src/modes/land/rules';
import type { Context } from '../core/Context';
import { farmOf } from './people';
import { personOf, tablesOf } from './record';

/** Returns the entry of a player or bot in the list of farms that can be robbed. */
function targetOf(context: Context, id: string): Target {
  // Keeps crops with units left to steal that have no robber yet and are not spared. An unknown
  // farm gives an empty list.
  const worth = (farmOf(context, id)?.blocks ?? []).filter(
    (block) => block.rewardId > 0 && block.curCount > 0 && !block.robber && !isSpared(tablesOf(context), block),
  );
  return { playerinfo: personOf(context, id), timeList: worth.map(({ finishTime }) => finishTime) };
}

/**
 * An enemy without an expiry time stays listed. Expired ones are left out here but remain in the
 * record.
 */
export const enemiesOf = (context: Context): LandInfo['enemys'] =>
  context.player.land.enemies
    .filter(({ expiretime }) => !expiretime || expiretime > context.now)
    .map(({ id, expiretime }) => ({ ...targetOf(context, id), expiretime }));

export const neighborsOf = (context: Context): LandInfo['neighbors'] => ({
  neighbors: context.player.land.neighbors.map((id) => targetOf(context, id)),
  refreshtime: context.player.land.refreshtime,
});

export function infoOf(context: Context): LandInfo {
  const { land } = context.player;
  const { lv, exp, buildLv, buildUpgrade, tired, ratSkin, driveAway, cacheOffline, cacheRecover } = land;
  return {
    ...{ lv, exp, buildLv, buildUpgrade, tired, ratSkin, driveAway, cacheOffline, cacheRecover },
    blockInfo: land.blocks,
    roblist: land.steals,
    loglist: land.logs,
    fightLoglist: land.fights,
    neighbors: neighborsOf(context),
    enemys: enemiesOf(context),
    cookInfo: land.steamers,
  };
}
