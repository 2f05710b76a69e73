/*
 * Plays the running events by trying combinations rather than knowing their rules. For each open
 * event, the operations of its kind are crossed with numbers found in its tables and with its task
 * ids, and each combination becomes a request. The numbers found and the requests that lowered the
 * jade are kept at module level, so all players in the process share them.
 */
import { kindOf } from '../../sandbox/activity/Kind';
import { begunRuns, isOpen } from '../../sandbox/activity/runs';
import { taskListOf } from '../../src/activity/base/tables';
import { Item } from '../../src/core/ids';
import type { Gamer } from './Gamer';

const MOST_CHOICES = 60;
const MOST_REPEATS = 8;

/** Requests that took jade. The player does not repeat them. */
const dear = new Set<string>();
const choices = new Map<number, number[]>();

/** Numbers that can mean a choice in an event: the keys and ids in its tables. */
function choicesOf({ tables }: Gamer, id: number, type: number): number[] {
  const known = choices.get(id);
  if (known) return known;
  const found = new Set([0, 1, 2, 3]);
  const search = (value: unknown, depth = 0): void => {
    if (typeof value !== 'object' || !value || depth > 3) return;
    for (const [key, part] of Object.entries(value)) {
      // A key that is not a number gives NaN, which fails this comparison.
      if (Number(key) <= 3000) found.add(Number(key));
      if (typeof part === 'number' && /^(id|index|score|points?|day|level|layer)$/.test(key)) found.add(part);
      search(part, depth + 1);
    }
  };
  // The lookahead keeps type 1 from matching the tables of type 12.
  const ofType = new RegExp(`^Activity${type}(?!\\d)`);
  for (const [name, table] of Object.entries(tables))
    if (ofType.test(name)) search((table as Record<number, unknown>)[id]);
  // A set keeps insertion order, so 0 to 3 survive the cut and the numbers found last are dropped.
  const all = [...found].slice(0, MOST_CHOICES);
  choices.set(id, all);
  return all;
}

/** Tries everything that the running events offer, except what costs jade. */
export function joinEvents(me: Gamer): void {
  for (const run of begunRuns(me.context)) {
    const { id, activityType } = run.row;
    if (!isOpen(run)) continue;
    const tasks = (me.player.tasks[taskListOf(id)] ?? []).map((task) => task.id);
    for (const [module, act] of Object.entries(kindOf(activityType)?.operate ?? {}))
      for (const index of [...choicesOf(me, id, activityType), ...tasks])
        for (const param of act.length > 2 ? [0, 1] : [0]) operate(me, { id, module: Number(module), index, param });
  }
}

/** Repeats an operation while it brings something. */
function operate(me: Gamer, fields: { id: number; module: number; index: number; param: number }): void {
  const name = Object.values(fields).join('/');
  me.repeat(MOST_REPEATS, () => {
    // Checked in each round, so a request that has just lowered the jade is not sent again.
    if (dear.has(name)) return false;
    const [jade, before] = [me.count(Item.Jade), JSON.stringify(me.player.items)];
    if (!me.ask('activityOperate', fields, 0, `event: ${fields.id}`)) return false;
    if (me.count(Item.Jade) < jade) dear.add(name);
    const isUseful = JSON.stringify(me.player.items) !== before;
    if (isUseful) me.wait(2);
    return isUseful;
  });
}
