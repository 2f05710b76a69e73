/*
 * Lets six events end, extends them, lets them end again, and compares the letters that the player
 * received. The test moves the clock itself, and `set` gives all events a new end and lets the
 * server notice it. The player's progress is written directly into his data, so that every event
 * has something to send.
 */
import { expect, test } from 'vitest';
import { type ActivityRow, taskListOf } from '../../src/activity/base/tables';
import { records } from '../../src/core/config/rows';
import { TaskStatus } from '../../src/ui/tasks/rules';
import { builtTables } from '../../tools/build/tables';
import { DAY, startOfDay } from '../core/days';
import { scoresOf } from '../ladders';
import { startInProcess } from '../testing/inProcess';
import { TestPlayer } from '../testing/TestPlayer';
import { systemsOpenTo } from '../unlock';

const NOON = new Date('2027-03-10T12:00:00+08:00').getTime();

test('an event that is extended after its end does not send its rewards again', async () => {
  const tables = builtTables();
  const idOf = (type: number) =>
    records(tables.ActivityConfig as Record<number, ActivityRow>).find(({ activityType }) => activityType === type)!.id;
  // The order of these types must match the names in the next line.
  const events = [2, 3, 53, 25, 6, 33].map(idOf);
  const [total, days, warmUp, puzzle, loop, vortex] = events;
  let now = NOON;
  const server = startInProcess({ tables, now: () => now });
  let me = await TestPlayer.enter(server);
  const { id } = me.player;
  // Each call moves the clock by two seconds, with a tick after each. With `now` as the end, the
  // events are therefore over when it returns.
  const set = (end: number): void => {
    server.step(id, ({ world }) => {
      world.turns = Object.fromEntries(events.map((event) => [event, { start: startOfDay(NOON), end }]));
    });
    for (let i = 0; i < 2; i++) {
      now += 1000;
      server.game.tick();
    }
  };
  server.step(id, (context) => {
    context.player.level = 80;
    context.player.unlock.unlocked = systemsOpenTo(context);
  });
  set(NOON + DAY);
  // Tasks begin at the login.
  me.leave();
  me = await TestPlayer.enter(server);
  const { activities, tasks } = me.player;
  for (const event of [total, days, warmUp]) activities[event].score = 1e6;
  activities[vortex].records = { 1: 5 };
  for (const event of [puzzle, loop]) for (const task of tasks[taskListOf(event)]) task.status = TaskStatus.Done;
  server.step(id, (context) => {
    const progress = context.player.activities[loop];
    // Puts the player into the ranking of this run, for which one more letter is expected.
    progress.record = scoresOf(context, `loop${loop}-${progress.startTime}`).add(id, 1e9);
  });
  // Letters that arrived before the end are not counted.
  const known = me.player.mail.letters.length;
  const sent = () => me.player.mail.letters.slice(known).map(({ title }) => title);
  set(now);
  const all = sent();
  expect(all, 'one letter for each event, and one for the ranking').toHaveLength(events.length + 1);
  me.leave();
  set(now + DAY);
  me = await TestPlayer.enter(server);
  // `set` received the end before it moved the clock by 2000 ms, so that much is subtracted here.
  expect(me.player.activities[loop].endTime, 'the client learns the new end').toBe(now + DAY - 2000);
  set(now);
  expect(sent()).toEqual(all);
});
