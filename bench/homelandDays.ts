/**
 * Simulates the growth of a home in a month, for a player who visits it four times a day and pays nothing. Prints when
 * each task is finished, and the shares of draws, shop and workshops.
 *
 * node --import @oxc-node/core/register bench/homelandDays.ts [DAYS] [SEED]
 */

import type { HomelandLayout } from '../src/modes/homeland/rules';
import type { HomeBuildingRow, HomelandTables } from '../src/modes/homeland/tables';
import type { RequestName } from '../src/net/protocol/messages';

const { maps } = await import('../content/homeland/maps');
const { chanceFrom } = await import('../sandbox/chance');
const { Server } = await import('../sandbox/core/Server');
const { features } = await import('../sandbox/features');
const { prosperityOf } = await import('../sandbox/homeland/buildings');
const { TestPlayer } = await import('../sandbox/testing/TestPlayer');
const { System } = await import('../src/core/ids');
const { BuildingType } = await import('../src/modes/homeland/HomelandConst');
const { copiesOf, isLayoutAllowed } = await import('../src/modes/homeland/rules');
const { gather } = await import('../tools/build/gather');

const [DAYS = 30, SEED = 1] = process.argv.slice(2).map(Number);
const HOUR = 3_600_000;
const VISITS = [8, 12, 18, 22];
const [COIN, DRAW, FREE_DRAWS] = [224, 225, -33];
const [HOME_TASKS, DONE] = [14, 20];
const WORKSHOPS = [170_021, 170_022, 170_023, 170_024];

const { tables } = await gather();
const rows = tables as unknown as HomelandTables & {
  ShopConfig: Record<number, { cost: unknown[]; rewards: { id: number }[]; tab: number }>;
};
const [map] = maps;
/**
 * The server reads this variable through its `now` function, so assigning a new value moves the
 * server's clock.
 */
let now = Date.UTC(2026, 4, 6, 0);
const server = new Server({ features, tables, now: () => now, random: chanceFrom(SEED) });
const me = await TestPlayer.enter(server, 'gardener');
const buildings = Object.values(rows.HomelandBuildingConfig ?? {}) as HomeBuildingRow[];

/** Sends a request. Returns whether the server accepted it. */
const ask = (name: RequestName, data: object = {}): boolean => {
  // A refusal comes either as an exception or as a result other than 0. Both become false, and the
  // `while` loops below rely on that to end.
  try {
    const reply = me.ask(name, data) as { result?: number };
    return !reply?.result;
  } catch {
    return false;
  }
};

/** Places one more decoration at a free position. */
function place(): boolean {
  // Takes the first kind with a copy left to place and the first allowed position for it, then
  // stops. One call therefore adds one decoration at most.
  const { home } = me.player;
  for (const { id, type } of buildings) {
    const own = home.layout[id] ?? [];
    if (type !== BuildingType.NORMAL || own.length >= copiesOf(tables, id, home.buildingLv)) continue;
    for (let y = 70; y < 120; y++)
      for (let x = 15; x < 35; x++) {
        // Builds the candidate as a new object, so trying positions leaves the player's own layout
        // unchanged. Only a layout that passes the check is sent.
        const layout: HomelandLayout = { ...home.layout, [id]: [...own, { x, y, dir: 1 }] };
        if (isLayoutAllowed(tables, map.data, home, layout)) return ask('homeSaveLayout', { layout });
      }
  }
  return false;
}

const days: Record<string, number | string>[] = [];
const doneOn: Record<number, string> = {};
let draws = 0;

/**
 * Plays one visit. Income is collected first, then spent on draws, and the pieces go into upgrades
 * before the home itself tries to rise. Tasks come last, so they can profit from everything done
 * before.
 */
function visit(day: number): void {
  for (const name of ['homeUpgrades', 'homeGifts'] as const) ask(name);
  ask('homeCollect', { id: -1 });
  ask('homeTribute', { free: 1 });
  ask('homePray', { free: 1 });
  // Ends when the counter has reached 2 or the server refuses. Only accepted draws are added to
  // `draws`, which runs on over all days.
  while ((me.player.items[FREE_DRAWS] ?? 0) < 2 && ask('homeDraw', { count: 1, free: 1, luck: 1 })) draws++;
  // Finds the first shop row in tab 23 whose first reward is the item for a draw. It is bought
  // until the server refuses, before the loop that uses these items up.
  const offer = Object.entries(rows.ShopConfig).find(([, row]) => row.tab === 23 && row.rewards[0]?.id === DRAW);
  while (offer && ask('buy', { id: Number(offer[0]), count: 1 }));
  while ((me.player.items[DRAW] ?? 0) > 0 && ask('homeDraw', { count: 1, free: 0, luck: 1 })) draws++;
  for (const { id, type } of buildings) if (type === BuildingType.NORMAL) ask('homeActivate', { ids: [id] });
  ask('homeUpgradeAll');
  // Use universal pieces for the best buildings first.
  for (const { id, type } of [...buildings].reverse())
    if (type === BuildingType.NORMAL) while (ask('homeUpgrade', { id }));
  // Workshops get their turn after the decorations, so they are upgraded with whatever those have
  // left over.
  for (const id of WORKSHOPS) ask('homeUpgrade', { id });
  while (ask('homeLevelUp'));
  place();
  // Looks for a finished task again after each reward, as one reward may finish another task. A
  // refused reward must break the loop, or the same task would be found forever.
  for (let task = me.player.tasks[HOME_TASKS]?.find(({ status }) => status === DONE); task; ) {
    const { id } = task;
    // Keeps the first day on which the task was seen as finished, even if its reward is refused
    // and it turns up again at a later visit.
    doneOn[id] ??= `day ${day}`;
    if (!ask('taskReward', { ids: [id], type: HOME_TASKS })) break;
    task = me.player.tasks[HOME_TASKS]?.find(({ status }) => status === DONE);
  }
}

server.step(me.player.id, ({ player }) => {
  player.level = 30;
  player.unlock.unlocked = [System.Homeland];
  player.items[3] = 1e7;
});
server.attemptEach(me.player.id, 'entered');

for (let day = 1; day <= DAYS; day++) {
  // The player grows beside the home: on day 5 the level is 35 and the stage 2, on day 30 they are
  // 60 and 7.
  server.step(me.player.id, ({ player }) => {
    player.level = 30 + day;
    player.role.stage = 1 + Math.floor(day / 5);
  });
  // 16:00 UTC is midnight at UTC+8, so the hours in `VISITS` are times of day in that zone. Day
  // numbers past the end of the month roll over into the next one.
  const start = Date.UTC(2026, 4, 5 + day, 16);
  for (const hour of VISITS) {
    now = start + hour * HOUR;
    // The tick comes after the clock has moved and before the visit, so the server can handle the
    // time that has passed first.
    server.game.tick();
    visit(day);
  }
  const { home, items } = me.player;
  // A decoration counts as owned as soon as it has a level entry, even one of 0, which adds
  // nothing to the stars.
  const own = buildings.filter(({ id, type }) => type === BuildingType.NORMAL && home.buildingLv[id] !== undefined);
  days.push({
    home: home.lv,
    prosperity: `${prosperityOf({ tables, player: me.player })}/${rows.HomelandLevelConfig?.[home.lv]?.exp ?? '-'}`,
    workshops: WORKSHOPS.map((id) => home.buildingLv[id] ?? 0).join(' '),
    decorations: own.length,
    stars: own.reduce((sum, { id }) => sum + home.buildingLv[id], 0),
    draws,
    coins: items[COIN] ?? 0,
    materials: [220, 221, 222, 223].map((id) => items[id] ?? 0).join(' '),
  });
}
// Shows the first ten days and then every fifth: 15, 20, 25 and so on.
console.table(days.filter((_, i) => i < 10 || i % 5 === 4));
console.log('Tasks:', doneOn);
process.exit();
