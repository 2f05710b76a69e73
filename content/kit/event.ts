import type { Schedule } from '../../src/activity/base/tables';
import { type Offer, soldBy } from '../shop/goods';
import { fromLevel } from '../systems';
import { type eventTasks, eventWay, helpPage } from './events';
import { items, type NewItem } from './items';
import { joined } from './rows';

interface Event {
  /** Its number in the calendar of activities, and which kind of activity it is. */
  id: number;
  kind: number;
  called: string;
  /** The level from which on players see it, and when it runs. */
  opens: number;
  when: Schedule;
  /** Where its items lead, when that is not its id: a number from `jumps` in its `feature.ts`. */
  jump?: number;
  /** The page of help that its window names, and the rules. */
  help: readonly [page: number, ...rules: string[]];
  items: readonly NewItem[];
  /** What it sells: `eventPacks` for money, `eventShop` for an item of its own. */
  packs?: readonly Offer[];
  shop?: readonly Offer[];
  tasks?: ReturnType<typeof eventTasks>;
}

const idsOf = (rows: readonly { id: number }[]): number[] => rows.map(({ id }) => id);

/**
 * All that events have in common, from one description: when it runs, help, items and the way to them, offers and tasks. Its own
 * table, `Activity<kind>Config`, names the offers and tasks by the ids that come back.
 */
export function event({ id, kind, called, opens, when, jump = id, help, packs = [], shop = [], ...more }: Event) {
  const [page, ...rules] = help;
  const tasks = more.tasks ?? { TaskConfig: {} };
  const offers = [...packs, ...shop];
  return {
    tables: joined(
      { ActivityConfig: { [id]: { id, activityType: kind, conditions: fromLevel(opens), when } } },
      { ActivityShopConfig: { [id]: soldBy(offers) } },
      eventWay(kind, jump, called),
      helpPage(page, called, rules),
      items(more.items, { itemWay: [jump] }),
      tasks,
    ),
    offers,
    packIds: idsOf(packs),
    shopIds: idsOf(shop),
    taskIds: Object.keys(tasks.TaskConfig).map(Number),
  };
}
