/*
 * Checks what happens to events when a day begins. The clock is a variable that the tests move by
 * hand, and the new day is processed when `server.game.tick()` is called after that. The first
 * test compares a player who buys between midnight and the tick with one who waits for the tick.
 * The second follows the login score of events over their first two days.
 */
import { expect, test } from 'vitest';
import type { ActivityRow } from '../../src/activity/base/tables';
import { LOGIN } from '../../src/activity/privileges/rules';
import { records } from '../../src/core/config/rows';
import { Item } from '../../src/core/ids';
import { ACTIVITY_TASK_MARK } from '../../src/shop/tasks/rules';
import { builtTables } from '../../tools/build/tables';
import { chanceFrom } from '../chance';
import { DAY, startOfDay } from '../core/days';
import { give } from '../items/counts';
import { startInProcess } from '../testing/inProcess';
import { TestPlayer } from '../testing/TestPlayer';
import { systemsOpenTo } from '../unlock';

const MORNING = new Date('2027-03-10T10:00:00+08:00').getTime();
/** Two a day. */
const DICE = 11_021_002;
const FESTIVAL = 39;

/** Runs all events over midnight, buys the dice of both days, and returns the states of all tasks. */
async function overMidnight(isBusy: boolean): Promise<object> {
  const tables = builtTables();
  let now = MORNING;
  // Both runs get the same source of chance, since their task states are compared with each other.
  const server = startInProcess({ tables, now: () => now, random: chanceFrom(3) });
  const me = await TestPlayer.enter(server);
  server.step(me.player.id, (context) => {
    const all = records(tables.ActivityConfig as Record<number, ActivityRow>);
    const turn = { start: startOfDay(MORNING), end: startOfDay(MORNING) + 5 * DAY };
    context.world.turns = Object.fromEntries(all.map(({ id }) => [id, turn]));
    context.player.level = 80;
    context.player.unlock.unlocked = systemsOpenTo(context);
    give(context, [{ id: Item.Jade, count: 1e6 }]);
  });
  server.game.tick();
  me.ask('buy', { id: DICE, count: 1 });
  // Counts purchases of the second day only; the one above belongs to the first.
  let bought = 0;
  const buy = (): void => {
    me.ask('buy', { id: DICE, count: 1 });
    bought++;
  };
  // The new day is 50 ms old, but no tick has run in it yet. A busy player buys in this gap.
  now = startOfDay(MORNING) + DAY + 50;
  if (isBusy) buy();
  now += 500;
  server.game.tick();
  // Fills up the day's limit of two: one more purchase for the busy player, two for the other.
  while (bought < 2) buy();
  // A third purchase must fail in both runs. If the tick had wiped the early purchase, the busy
  // player could still buy here.
  expect(buy).toThrow('已达购买上限');
  const lists = Object.entries(me.player.tasks).filter(([list]) => Number(list) & ACTIVITY_TASK_MARK);
  // Task states by task id, so the order of lists and tasks doesn't affect the comparison.
  return Object.fromEntries(lists.flatMap(([, tasks]) => tasks.map(({ id, status }) => [id, status])));
}

test('whoever plays in the first moment of a day, before the server begins it, loses nothing of it', async () => {
  expect(await overMidnight(true)).toEqual(await overMidnight(false));
});

test('the first day of an event counts once in its gifts for logins', async () => {
  const tables = builtTables();
  let now = MORNING;
  const server = startInProcess({ tables, now: () => now });
  const me = await TestPlayer.enter(server);
  const events = records(tables.ActivityConfig as Record<number, ActivityRow>).filter(({ activityType }) =>
    [LOGIN, FESTIVAL].includes(activityType),
  );
  // The events start at the next midnight, after the player has entered, so their start and a new
  // day fall into the same tick.
  const start = startOfDay(MORNING) + DAY;
  server.step(me.player.id, (context) => {
    context.world.turns = Object.fromEntries(events.map(({ id }) => [id, { start, end: start + 5 * DAY }]));
    context.player.level = 80;
    context.player.unlock.unlocked = systemsOpenTo(context);
  });
  const scores = () => events.map(({ id }) => me.player.activities[id]?.score);
  for (const days of [1, 2]) {
    now = startOfDay(MORNING) + days * DAY + 500;
    server.game.tick();
    // The score must equal the day of the event: 1 after the first tick, where counting both the
    // start and the new day would give 2.
    expect(scores()).toEqual(events.map(() => days));
  }
  expect(me.pushed('activity')[0].data, 'notes of the server stay there').not.toHaveProperty('firstDay');
});
