import { expect, test } from 'vitest';
import { type ActivityRow, taskListOf } from '../../src/activity/base/tables';
import { records } from '../../src/core/config/rows';
import { TaskStatus } from '../../src/ui/tasks/rules';
import { builtTables } from '../../tools/build/tables';
import { DAY, startOfDay } from '../core/days';
import { startInProcess } from '../testing/inProcess';
import { TestPlayer } from '../testing/TestPlayer';
import { systemsOpenTo } from '../unlock';

const NOON = new Date('2027-03-10T12:00:00+08:00').getTime();

test('an event that is extended after its end does not send its rewards again', async () => {
  const tables = builtTables();
  const idOf = (type: number) =>
    records(tables.ActivityConfig as Record<number, ActivityRow>).find(({ activityType }) => activityType === type)!.id;
  const events = [2, 3, 53, 25, 6, 33].map(idOf);
  const [total, days, warmUp, puzzle, loop, vortex] = events;
  let now = NOON;
  const server = startInProcess({ tables, now: () => now });
  let me = await TestPlayer.enter(server);
  const set = (end: number): void => {
    server.step(me.player.id, ({ world }) => {
      world.turns = Object.fromEntries(events.map((id) => [id, { start: startOfDay(NOON), end }]));
    });
    for (let i = 0; i < 2; i++) {
      now += 1000;
      server.game.tick();
    }
  };
  server.step(me.player.id, (context) => {
    context.player.level = 80;
    context.player.unlock.unlocked = systemsOpenTo(context);
  });
  set(NOON + DAY);
  // Tasks begin at the login.
  me.leave();
  me = await TestPlayer.enter(server);
  const { activities, tasks } = me.player;
  for (const id of [total, days, warmUp]) activities[id].score = 1e6;
  activities[vortex].records = { 1: 5 };
  for (const id of [puzzle, loop]) for (const task of tasks[taskListOf(id)]) task.status = TaskStatus.Done;
  const known = me.player.mail.letters.length;
  const sent = () => me.player.mail.letters.slice(known).map(({ title }) => title);
  set(now);
  expect(sent()).toHaveLength(events.length);
  set(now + DAY);
  set(now);
  expect(sent()).toHaveLength(events.length);
});
