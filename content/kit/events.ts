import type { ScoreRow } from '../../src/activity/base/tables';
import { Item } from '../../src/core/ids';
import { LimitType, ShopTab } from '../../src/shop/shop/rows';
import { type Offer, soldFor } from '../shop/goods';
import type { TaskKind } from '../tasks/kinds';
import { placeOf } from '../tasks/places';
import { byId, type Items, numbered, stacks, type Thing } from './rows';
import { words } from './words';

/** Pages of help by the ids that windows name: `{ 98: ['升星说明', '…', '…'] }`. Each line becomes a numbered rule. */
export const helpPages = (pages: Readonly<Record<number, readonly [called: string, ...rules: string[]]>>) => ({
  RuleConfig: byId(
    Object.entries(pages).map(([id, [called, ...rules]]) => ({
      id: Number(id),
      name: words(called),
      text: words(rules.map((rule, i) => `${i + 1}. ${rule}`).join('\n')),
    })),
  ),
});

export const helpPage = (id: number, called: string, rules: readonly string[]) =>
  helpPages({ [id]: [called, ...rules] });

const ACTIVITY = -100;

/** A way to an event that items can name by its `jump`: a number from `jumps` in the event's `feature.ts`. */
export const eventWay = (kind: number, jump: number, called: string) => ({
  ItemWayConfig: { [jump]: { name: words(called), systemId: ACTIVITY, sceneId: jump, value: kind } },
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

/** What an event sells for an item of its own, with ids in a row: so often a run. */
export const eventShop = (
  firstId: number,
  money: number,
  lines: readonly (readonly [item: number, count: number, price: number, times: number])[],
): Offer[] =>
  soldFor(
    money,
    firstId,
    lines.map(([item, count, price, times]) => [item, count, price, LimitType.Event, times]),
    { tab: ShopTab.Activities },
  );

/** What a task counts, how much of it, what it brings, and whether it comes back every day. */
export interface EventTask {
  says: string;
  kind: TaskKind;
  target: number;
  gives?: Items;
  /** Where the go button leads, if not to the usual place of this kind; a number from `jumps` in a `feature.ts`. */
  jump?: number;
  daily?: boolean;
}

/** Tasks with ids in a row. */
export const eventTasks = (firstId: number, tasks: readonly EventTask[]) => ({
  TaskConfig: numbered(
    tasks.map(({ says, kind, target, gives, daily, jump = placeOf[kind] }, i) => ({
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
    })),
    firstId,
  ),
});

type Score = readonly [score: number, ...things: Thing[]];

/** What a score brings, once; behind the last of these, `again` comes round and round. */
export function scoreRewards(event: number, once: readonly Score[], again: readonly Score[]) {
  const rows = (scores: readonly Score[]) =>
    numbered(scores.map(([score, ...things]): ScoreRow => ({ score, rewards: stacks(things) })));
  return { ActivityScoreConfig: { [event]: { 1: rows(once), 2: rows(again) } } };
}
