import type { ScoreRow } from '../../src/activity/base/tables';
import { Item } from '../../src/core/ids';
import { LimitType, ShopTab } from '../../src/shop/shop/rows';
import { type Offer, soldFor } from '../shop/goods';
import type { TaskKind } from '../tasks/kinds';
import { wayOf } from '../tasks/places';
import { byId, type Items, numbered, stacks, type Thing } from './rows';
import { words } from './words';

/** Creates help pages by the ids used in windows: `{ 98: ['升星说明', '…', '…'] }`. Each line becomes a numbered rule. */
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

/** Creates a source that links items to an event. `jump` is a number from `jumps` in the event's `feature.ts`. */
export const eventWay = (kind: number, jump: number, called: string) => ({
  ItemWayConfig: { [jump]: { name: words(called), systemId: ACTIVITY, sceneId: jump, value: kind } },
});

interface Packs {
  /** A pack that is free each day. */
  free: readonly [called: string, count: number];
  /** A pack for jade, with a daily limit. */
  forJade: readonly [called: string, count: number, jade: number, aDay: number];
  /** Packs for money, with a limit for each run of the event. */
  paid: readonly (readonly [called: string, yuan: number, gives: Items, times: number])[];
}

/** Creates the packs in which an event sells its currency, with consecutive ids. */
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

/** Creates the goods that an event sells for its own currency, with consecutive ids and a limit for each run. */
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

/** A task: what it counts, the target, the rewards and whether it repeats every day. */
export interface EventTask {
  says: string;
  kind: TaskKind;
  target: number;
  gives?: Items;
  /** The target of the "go" button, if it is not the usual one for this kind: a number from `jumps` in a `feature.ts`. */
  jump?: number;
  daily?: boolean;
}

/** Tasks with ids in a row. */
export const eventTasks = (firstId: number, tasks: readonly EventTask[]) => ({
  TaskConfig: numbered(
    tasks.map(({ says, kind, target, gives, daily, jump }, i) => ({
      id: firstId + i,
      type: 0,
      textId: words(says),
      activeId: kind,
      taskValue1: target,
      updateCycle: Number(!!daily),
      reward: stacks(gives),
      preId: 0,
      nextId: 0,
      ...wayOf(kind, jump),
    })),
    firstId,
  ),
});

type Score = readonly [score: number, ...things: Thing[]];

/** Score rewards that can be claimed once. After the last one, the rewards in `again` repeat. */
export function scoreRewards(event: number, once: readonly Score[], again: readonly Score[]) {
  const rows = (scores: readonly Score[]) =>
    numbered(scores.map(([score, ...things]): ScoreRow => ({ score, rewards: stacks(things) })));
  return { ActivityScoreConfig: { [event]: { 1: rows(once), 2: rows(again) } } };
}
