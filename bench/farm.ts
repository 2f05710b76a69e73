/**
 * Simulates a week on the farm of a player who visits it several times a day, plants all seeds and sends his mice out.
 * Prints the harvested, stolen and lost crops, compared by their growing time in hours.
 *
 * node --import @oxc-node/core/register bench/farm.ts [DAYS] [SEED]
 */

import type { LandBlock } from '../src/modes/land/rules';
import type { LandTables } from '../src/modes/land/tables';
import type { RequestName } from '../src/net/protocol/messages';

const { chanceFrom } = await import('../sandbox/chance');
const { Server } = await import('../sandbox/core/Server');
const { features } = await import('../sandbox/features');
const { TestPlayer } = await import('../sandbox/testing/TestPlayer');
const { System } = await import('../src/core/ids');
const { LandLog } = await import('../src/modes/land/messages');
const { BUILDINGS, cropOf, isMagic, isSpared, protectedUntil, SEEDS } = await import('../src/modes/land/rules');
const { gather } = await import('../tools/build/gather');

const [DAYS = 7, SEED = 1] = process.argv.slice(2).map(Number);
const HOUR = 3_600_000;
const VISITS = [8, 10, 12.5, 15, 18, 20, 22];
const [MICE, CORN] = [104, 101];

const { tables } = await gather();
const land = tables as unknown as LandTables;
/**
 * The server reads this variable through its `now` callback, so raising it lets simulated time
 * pass without waiting.
 */
let now = Date.UTC(2026, 4, 6, 0);
const server = new Server({ features, tables, now: () => now, random: chanceFrom(SEED) });
const me = await TestPlayer.enter(server, 'farmer');

/** Sends a request. Returns undefined if the server refuses it. */
function ask<Reply = object>(name: RequestName, data: object = {}): Reply | undefined {
  try {
    const reply = me.ask(name, data) as { result?: number };
    // Any `result` other than 0 counts as a refusal, just like an exception. Callers can therefore
    // repeat a request until it returns undefined.
    return reply?.result ? undefined : (reply as Reply);
  } catch {
    return undefined;
  }
}

// Has to precede the unlock request, which depends on these values.
server.step(me.player.id, (context) => {
  // The farm also requires a minimum age of the character.
  Object.assign(context.player, { level: 20, createTime: now - 30 * 86_400_000 });
});
ask('unlockSystem', { id: System.Farm });

/**
 * Totals in hours of growing time, which makes fast and slow crops comparable.
 */
const sums = { [LandLog.Harvest]: 0, [LandLog.Stolen]: 0, [LandLog.Loot]: 0 };
function count(): void {
  for (const { log } of me.pushed('landLog') as {
    log: { type: 1 | 2 | 3; rewardId: number; blockId: number; count: number };
  }[]) {
    const crop = cropOf(land, { index: log.blockId, rewardId: log.rewardId });
    if (!crop) continue;
    // Harvests are logged in goods, thefts in units of the crop. For a crop of 10 units that grows
    // 7200 s, 5 stolen units count 5 / 10 × 7200 / 3600 = 1 hour. If each unit yields 2 goods, 20
    // harvested goods are 10 units, or 2 hours.
    const units = log.type === LandLog.Harvest ? log.count / (crop.goods[0]?.count ?? 1) : log.count;
    sums[log.type] += ((units / crop.count) * crop.growTime) / 3600;
  }
}

/** Sends a mouse to the best crop of each neighbour. */
function steal(): void {
  ask('landNeighborRefresh');
  for (const dbid of me.player.land.neighbors) {
    const farm = ask<{ blockInfo: LandBlock[] }>('landDetail', { dbid });
    const worth = (farm?.blockInfo ?? []).filter(
      (block) => block.rewardId > 0 && !block.robber && now >= protectedUntil(land, block) && !isSpared(land, block),
    );
    // Longest growing time first. Blocks whose crop is not found count as 0 and come last.
    worth.sort((a, b) => (cropOf(land, b)?.growTime ?? 0) - (cropOf(land, a)?.growTime ?? 0));
    if (worth[0]) ask('landRob', { dbid, index: worth[0].index, count: 1, cache: false });
  }
}

const days: Record<string, number | string>[] = [];
for (let day = 1; day <= DAYS; day++) {
  for (const hour of VISITS) {
    // Day 1 begins at the initial time, so its first visit is eight hours later; 12.5 means half
    // past twelve.
    const until = Date.UTC(2026, 4, 5 + day, 0) + hour * HOUR;
    // Advances in steps of five minutes with a tick after each, so the server also works between
    // visits. Eight hours take 96 steps.
    while (now < until) {
      now += 5 * 60_000;
      server.game.tick();
    }
    // Comes before planting, so that blocks emptied by the harvest can be used again in the same
    // visit.
    ask('landHarvest');
    // Tries the seeds from last to first and stops at the first one that the server accepts for
    // this block.
    for (const { index, rewardId } of me.player.land.blocks)
      if (!rewardId && !isMagic(index)) SEEDS.toReversed().some((itemId) => ask('landPlant', { itemId, index }));
    for (const type of BUILDINGS) ask('landBuild', { index: type });
    ask('landCookReward', { index: 0 });
    ask('landCook', { index: 0 });
    // Buys mice one by one until the server refuses, before `steal` sends them out.
    while (ask('buy', { id: MICE, count: 1 }));
    steal();
    count();
  }
  const { lv, buildLv } = me.player.land;
  // The sums are never reset, so each row shows totals since the first day, and the share refers
  // to the whole time so far.
  const [harvest, stolen, loot] = [sums[1], sums[2], sums[3]].map(Math.round);
  const { [MICE]: mice, [CORN]: corn } = me.player.items;
  days.push({
    day,
    level: lv,
    buildings: Object.values(buildLv).join(),
    mice,
    corn,
    harvest,
    stolen,
    loot,
    share: `${Math.round((100 * loot) / harvest)} %`,
  });
}
console.table(days);
process.exit();
