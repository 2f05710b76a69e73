import { Item } from '../../src/core/ids';
import { LimitType, ShopTab } from '../../src/shop/shop/rows';
import type { Offer } from '../shop/goods';
import type { TaskKind } from '../tasks/kinds';
import { placeOf } from '../tasks/places';
import { type Items, stacks } from './rows';
import { words } from './words';

const ACTIVITY = -100;

/** A page of help; the window names its id. Each line becomes a numbered rule. */
export const helpPage = (id: number, called: string, lines: readonly string[]) => ({
  RuleConfig: {
    [id]: { id, name: words(called), text: words(lines.map((line, i) => `${i + 1}. ${line}`).join('\n')) },
  },
});

/** The help page of an event, and the way that its items name: it takes the player to the `jump` of the event's `feature.ts`. */
export const eventPages = (
  event: number,
  kind: number,
  help: number,
  called: string,
  lines: readonly string[],
  jump = event,
) => ({
  ...helpPage(help, called, lines),
  ItemWayConfig: { [event]: { name: words(called), systemId: ACTIVITY, sceneId: jump, value: kind } },
});

interface Packs {
  /** One that is free each day. */
  free: readonly [called: string, count: number];
  /** One for jade, so often a day. */
  forJade: readonly [called: string, count: number, jade: number, aDay: number];
  /** For money, so often a run of the event. */
  paid: readonly (readonly [called: string, yuan: number, gives: Items, times: number])[];
}

/** What an event sells its token in, with ids in a row. */
export function eventPacks(firstId: number, token: number, { free, forJade, paid }: Packs): Offer[] {
  const [present, count] = free;
  const [bag, many, jade, aDay] = forJade;
  const packs: Omit<Offer, 'id' | 'tab'>[] = [
    { called: present, gives: { [token]: count }, limit: 1, limitType: LimitType.Daily },
    { called: bag, gives: { [token]: many }, costs: { [Item.Jade]: jade }, limit: aDay, limitType: LimitType.Daily },
    ...paid.map(([called, yuan, gives, limit]) => ({ called, gives, yuan, limit, limitType: LimitType.Event })),
  ];
  return packs.map((pack, i) => ({ id: firstId + i, tab: ShopTab.Activities, ...pack }));
}

/** What a task counts, how much of it, what it brings, and whether it comes back every day. */
export interface EventTask {
  says: string;
  kind: TaskKind;
  target: number;
  gives?: Items;
  /** Where the go button leads, if not to the usual place of this kind; a number from a `jumps` of some `feature.ts`. */
  jump?: number;
  daily?: boolean;
}

/** Tasks with ids in a row. */
export const eventTasks = (firstId: number, tasks: readonly EventTask[]) => ({
  TaskConfig: Object.fromEntries(
    tasks.map(({ says, kind, target, gives = {}, daily, jump = placeOf[kind] }, i) => [
      firstId + i,
      {
        id: firstId + i,
        type: 0,
        textId: words(says),
        activeId: kind,
        taskValue1: target,
        updateCycle: Number(!!daily),
        reward: stacks(gives),
        preId: 0,
        nextId: 0,
        ...(jump && { guide: 2, guideValue: jump, guideValueATest: jump }),
      },
    ]),
  ),
});
