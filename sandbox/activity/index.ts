/*
 * Connects the activity kinds to the other features: hooks and requests arrive here, go through
 * the player's runs and reach the optional hook of the kind that matches the run's `activityType`.
 * A kind without that hook is skipped. Runs are tracked by id in `player.activities`, which
 * `prepare` creates, while the GM command `event` writes its turns to `world.turns`. Where a hook
 * changes what the player should see, the run is handed to `tell`.
 */
import { taskListOf } from '../../src/activity/base/tables';
import { records } from '../../src/core/config/rows';
import { type Attributes, addAttributes } from '../../src/ui/values/attributes';
import type { Context } from '../core/Context';
import { DAY, startOfDay } from '../core/days';
import { type Feature, Refusal } from '../core/Feature';
import { whole } from '../core/fields';
import type { Stack } from '../items/counts';
import { endTasks } from '../tasks';
import { kindOf } from './Kind';
import { countPurchase, renewOffers } from './offers';
import { begunRuns, endTime, endTurn, isOpen, recordOf, runById, runs, tell } from './runs';
import { DAILY } from './taskLetters';

export { cardRate, countBoxes, isStageOnSale } from './kinds/growingCard';
export { isSaleOver, offerOf } from './offers';

/** Event items found in this number of boxes. */
export const eventFinds = (context: Context, boxes: number): Stack[] =>
  runs(context).flatMap((run) => (isOpen(run) && kindOf(run.row.activityType)?.finds?.(run, boxes)) || []);

/** Goods that events add to a purchase. */
export const eventExtras = (context: Context, shopId: number): Stack[] =>
  runs(context).flatMap((run) => [...(kindOf(run.row.activityType)?.extras?.(run, shopId) ?? [])]);

/**
 * Bound for ids, indexes, params and credit taken from outside; index and param may also be
 * negative down to the same size.
 */
const MOST_ID = 2 ** 31;
const MOST_DAYS = 1000;

/** Activities: repeated limited-time events. Each kind has a file in `kinds`. */
export const activity: Feature = {
  prepare(player) {
    player.activities ??= {};
  },
  entered(context) {
    // The `entered` hooks run before the list is built, so the list already holds what they
    // change.
    for (const run of runs(context)) kindOf(run.row.activityType)?.entered?.(run);
    context.push('activities', { list: runs(context).map(recordOf) });
  },
  /** Reports activities that started, whose end changed, or that are over. */
  tick(context) {
    const { activities } = context.player;
    const now = runs(context);
    for (const run of now) {
      const { turn, progress } = run;
      // A run can still be listed after its turn has ended. While it has an `endTime`, it is told
      // again although `toldEnd` already matches the turn.
      const isNews = context.now >= turn.end && endTime(run);
      if (progress.toldEnd === turn.end && !isNews) continue;
      tell(run);
    }
    // Object keys are strings, so they become numbers before the comparison with `row.id`. The
    // list of keys is made up front, so `endTurn` may change `activities` during the loop.
    for (const id of Object.keys(activities).map(Number)) {
      if (now.some(({ row }) => row.id === id)) continue;
      endTurn(context, id);
      context.push('activityEnds', { id });
    }
  },
  attributes: (context) =>
    begunRuns(context).reduce<Attributes>((sum, run) => {
      // A closed run or a kind without attributes leaves the sum as it is, so a player without
      // such events gets an empty object.
      const given = kindOf(run.row.activityType)?.attributes;
      return given && isOpen(run) ? addAttributes(sum, given(run)) : sum;
    }, {}),
  tasks(context) {
    const lists = runs(context).flatMap((run) => {
      const ids = isOpen(run) && kindOf(run.row.activityType)?.tasks?.(run);
      return ids ? [[taskListOf(run.row.id), ids]] : [];
    });
    return Object.fromEntries(lists);
  },
  newDay(context) {
    for (const run of runs(context)) {
      // Order matters: `dayOver` comes before `endTasks`, because a kind such as `boxes` sends the
      // rewards of its daily tasks there. `newDay` then starts from a finished day.
      renewOffers(run);
      kindOf(run.row.activityType)?.dayOver?.(run);
      endTasks(context, taskListOf(run.row.id), DAILY);
      // The first day has just begun with the run itself.
      if (run.progress.firstDay !== context.player.day) kindOf(run.row.activityType)?.newDay?.(run);
      tell(run);
    }
    return {};
  },
  bought(context, purchase) {
    for (const run of runs(context)) {
      // Both calls are made before the test. Joined directly with `||`, a counted purchase would
      // keep the kind's own `bought` from running.
      const counts = countPurchase(run, purchase);
      const means = kindOf(run.row.activityType)?.bought?.(run, purchase);
      if (counts || means) tell(run);
    }
  },
  taken(context, items) {
    for (const run of begunRuns(context))
      if (isOpen(run) && kindOf(run.row.activityType)?.taken?.(run, items)) tell(run);
  },
  answered(context, name, _fields, reply) {
    for (const run of runs(context))
      if (isOpen(run) && kindOf(run.row.activityType)?.answered?.(run, name, reply)) tell(run);
  },
  requests: {
    activityOperate(context, { id, module, index, param, content }) {
      const run = runById(context, whole(id, 1, MOST_ID));
      const kind = run && kindOf(run.row.activityType);
      // A kind with `staysOpen` still takes requests after its run has closed. Operations that
      // need an open run must then check this themselves, as drawing in `boxes` does.
      if (!run || !(isOpen(run) || kind?.staysOpen)) throw new Refusal('活动未开启');
      const act = kind?.operate?.[whole(module, -1, 99)];
      if (!act) throw new Refusal('暂未开放');
      const won = act(run, whole(index, -MOST_ID, MOST_ID), whole(param ?? 0, -MOST_ID, MOST_ID), content);
      // An operation returns goods to hand over, undefined if there are none to hand over here, or
      // null if the run should not be told at all.
      if (won !== null) tell(run, won);
      return {};
    },
  },
  gm: {
    /**
     * GM command: `event 801 on 7` runs the event for a week from today, `off` ends it. Without an argument, the calendar applies again.
     * `event all off` clears the calendar, as if no event had ever begun.
     */
    event({ world, now, row, tables }, id, word = 'auto', days = '7') {
      if (id === 'all') {
        const ids = records(tables.ActivityConfig).filter(({ when }) => when);
        // With `off`, each event that has a `when` gets a turn from 0 to 0, which is long past.
        // Another word removes all overrides.
        world.turns = word === 'off' ? Object.fromEntries(ids.map(({ id }) => [id, { start: 0, end: 0 }])) : {};
        return;
      }
      const activity = row('ActivityConfig', id);
      if (!activity) throw new Refusal(`没有活动 ${id}`);
      const start = startOfDay(now);
      world.turns ??= {};
      // `on 7` at 15:00 counts from the start of today, so the run lasts six more days and nine
      // hours. A word other than `auto` and `on` ends the turn now.
      if (word === 'auto') delete world.turns[activity.id];
      else if (word === 'on')
        world.turns[activity.id] = { start, end: start + whole(Number(days), 1, MOST_DAYS) * DAY };
      else world.turns[activity.id] = { start, end: now };
    },
    /** GM command: `credit 2901 3000` adds credit to a pass. */
    credit(context, id, count = '100') {
      const run = runById(context, whole(Number(id), 1, MOST_ID));
      if (!run || !isOpen(run)) throw new Refusal(`活动 ${id} 未开启`);
      // Adds to the score of whichever open run has this id, so it also works for events that are
      // not passes.
      run.progress.score += whole(Number(count), 1, MOST_ID);
      tell(run);
    },
  },
};
