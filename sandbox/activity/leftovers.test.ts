/*
 * Checks that the end of an event turns unclaimed rewards into letters. The first test runs all
 * events of the built tables at once, fills their progress by hand, ends them one by one and
 * collects the kinds that sent nothing. The second lets a payment complete at the moment when the
 * event is over. Both work directly on the context inside `server.step` and compare the mailbox
 * before and after `endTurn`.
 */
import { expect, test } from 'vitest';
import { type ActivityRow, taskListOf } from '../../src/activity/base/tables';
import { keyOf } from '../../src/activity/passwords/rules';
import { scoreKey } from '../../src/activity/suitDraw/rules';
import { records } from '../../src/core/config/rows';
import { TaskStatus } from '../../src/ui/tasks/rules';
import { builtTables } from '../../tools/build/tables';
import { DAY, startOfDay } from '../core/days';
import { startInProcess } from '../testing/inProcess';
import { TestPlayer } from '../testing/TestPlayer';
import { systemsOpenTo } from '../unlock';
import { kindOf, type Progress } from './Kind';
import { endTime, endTurn, runById } from './runs';

/**
 * The offset fixes the instant, so the time zone of the machine doesn't change it.
 */
const NOON = new Date('2027-03-10T12:00:00+08:00').getTime();
const MUCH = 1000;

/** Events in which finished tasks and points alone earn nothing. */
const earned: Record<number, Partial<Progress>> = {
  1001: { score: 3 },
  1301: { buyRecords: { 11013001: 1 } },
  1901: { records: { 11019002: MUCH } },
  2001: { buyRecords: { 11020001: 1 } },
  2401: { score: 0, recordList: [19_000_402] },
  3001: { records: { [keyOf(63_001, 1)]: 55_555 } },
  3301: { records: { 1: 5 } },
  4001: { records: { [scoreKey(101)]: MUCH } },
};

/** Kinds that give everything at once, or only gifts for the day on which they are claimed. The points of the bounty (12) expire. */
const NOTHING_LEFT = [8, 11, 12, 15, 16, 17, 18, 27, 31, 34, 38, 42, 44, 45, 48, 55, 57];

test('what a player has earned in an event and not claimed comes by letter at the end', async () => {
  const tables = builtTables();
  const events = records(tables.ActivityConfig as Record<number, ActivityRow>);
  const server = startInProcess({ tables, now: () => NOON });
  const me = await TestPlayer.enter(server);
  server.step(me.player.id, (context) => {
    context.player.level = 80;
    context.player.unlock.unlocked = systemsOpenTo(context);
    const turn = { start: startOfDay(NOON) - 2 * DAY, end: startOfDay(NOON) + DAY };
    context.world.turns = Object.fromEntries(events.map(({ id }) => [id, turn]));
  });
  server.game.tick();
  // Tasks begin after a request.
  me.ask('saveSetting', { type: 1, setting: '' });
  // Starts with the kinds of all events. A kind leaves the set as soon as one of its events sends
  // a letter with rewards.
  const silent = new Set(events.map(({ activityType }) => activityType));
  server.step(me.player.id, (context) => {
    const { mail, tasks } = context.player;
    for (const { id, activityType } of events) {
      for (const task of tasks[taskListOf(id)] ?? []) task.status = TaskStatus.Done;
      const { progress } = runById(context, id)!;
      // Entries of `earned` are applied last and replace the raised score: event 1001 ends with 3,
      // not 1000, and 2401 with 0. Events without an entry keep at least 1000 points.
      Object.assign(progress, { score: Math.max(progress.score, MUCH) }, earned[id]);
      // Taken anew for each event, so that letters of the events ended before it don't count.
      const before = mail.letters.length;
      endTurn(context, id);
      if (mail.letters.slice(before).some(({ rewardData }) => rewardData?.length)) silent.delete(activityType);
    }
  });
  // A set keeps the order of first insertion, so `NOTHING_LEFT` must list the kinds in the order
  // in which the activity table first names them.
  expect([...silent]).toEqual(NOTHING_LEFT);
});

test('a payment that completes after the end still brings its rewards', async () => {
  const tables = builtTables();
  const server = startInProcess({ tables, now: () => NOON });
  const me = await TestPlayer.enter(server);
  const rows = records(tables.ActivityConfig as Record<number, ActivityRow>);
  for (const [type, title] of [
    [1, '成长基金'],
    [999, '七日充值'],
  ] as const)
    server.step(me.player.id, (context) => {
      const { id } = rows.find(({ activityType }) => activityType === type)!;
      context.player.level = 80;
      // The turn ends exactly at the server's present time, while the payment below is dated one
      // millisecond earlier: paid in time, completed after the end.
      context.world.turns = { [id]: { start: startOfDay(NOON) - DAY, end: NOON } };
      const run = runById(context, id)!;
      endTime(run);
      const before = context.player.mail.letters.length;
      // Kind 1 has several rows per event, of which row 1 is bought; kind 999 has a single one.
      const pay = type === 1 ? context.row('Activity1TypeConfig', id)?.[1] : context.row('Activity999TypeConfig', id);
      kindOf(type)!.bought!(run, { shopId: pay!.rechargeId, count: 1, paid: 1, at: NOON - 1 });
      endTurn(context, id);
      // Compares the whole list, so a second letter would fail the test as well as a missing one.
      expect(context.player.mail.letters.slice(before).map((letter) => letter.title)).toEqual([title]);
    });
});
