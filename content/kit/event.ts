import type { Schedule } from '../../src/activity/base/tables';
import { type Offer, soldBy } from '../shop/goods';
import { fromLevel } from '../systems';
import { type eventTasks, eventWay, helpPage } from './events';
import { items, type NewItem } from './items';
import { joined } from './rows';

interface Event {
  /** The id of the activity and its type. */
  id: number;
  kind: number;
  called: string;
  /** The player level from which the event is visible, and its schedule. */
  opens: number;
  when: Schedule;
  /** The target of the link on its items, if it is not the activity itself: a number from `jumps` in its `feature.ts`. */
  jump?: number;
  /** The help page used in the window, and its rules. */
  help: readonly [page: number, ...rules: string[]];
  items: readonly NewItem[];
  /** Offers: `eventPacks` for money, `eventShop` for a currency of the event. */
  packs?: readonly Offer[];
  shop?: readonly Offer[];
  tasks?: ReturnType<typeof eventTasks>;
}

const idsOf = (rows: readonly { id: number }[]): number[] => rows.map(({ id }) => id);

/**
 * Creates the common tables of an event from one description: period, help, items and their source, offers and tasks. The event's own table
 * `Activity<kind>Config` refers to offers and tasks by the returned ids.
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
