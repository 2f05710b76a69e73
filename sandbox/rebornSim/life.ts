/*
 * Simulates one life as a chain of events driven by table rows. `bear` builds the record and picks
 * the first event through `goOn`; after that each `act` settles the waiting event, applies its
 * gains or losses and calls `goOn` again, until the state is no longer `Living`. `revive` takes up
 * a life that `act` left dead. The life, its entry list and the memory array are changed in place,
 * and all chance comes from the `random` that is passed in, so the number and order of draws
 * decide the result.
 */
import { records } from '../../src/core/config/rows';
import { type AttrMap, type LifeRecord, Outcome, RoundState } from '../../src/modes/rebornSim/messages';
import {
  breakthroughRate,
  canChoose,
  crossOf,
  ELEMENTS,
  holds,
  POTENTIAL,
  type SomeTables,
} from '../../src/modes/rebornSim/rules';
import { type EntryRow, type EventRow, EventSort, type Gain, GainKind } from '../../src/modes/rebornSim/tables';

import { pick } from '../core/pick';

type Random = () => number;

/** A life with what only the server knows of it. */
export interface HiddenLife {
  data: LifeRecord;
  /** Events that follow from a choice. */
  queue: number[];
  /** Events since the last breakthrough. */
  steps: number;
  /** Events of the last lives. They happen less often in this one. */
  known?: readonly number[];
}

/** The options that were chosen in past lives, and not yet answered. */
export type Memory = number[];

/** Chances of a trial in 1/10000: what each point of the tested attribute adds, and the limits. */
const [A_POINT, LEAST, MOST] = [350, 800, 9600];
/**
 * Also the result for events without a trial or breakthrough: a draw from 0 up to but not
 * including 1, times 10000, is below it.
 */
const CERTAIN = 10_000;
const MEMORY_WEIGHT = 5;
const [KNOWN_LIVES, KNOWN_WEIGHT] = [3, 0.25];
const INSIGHT = 22;
const ROOTS = 9;

const add = (attr: AttrMap, id: number, value: number): void => {
  // Attributes never fall below zero: a loss of 5 from 3 leaves 0.
  attr[id] = Math.max(0, (attr[id] ?? 0) + value);
};

// ---- before birth

/** Three entries that were not chosen yet. Good ones are rare. */
export function offerEntries(tables: SomeTables, taken: readonly number[], random: Random): number[] {
  // The weight falls as quality rises: quality 1 weighs 7, quality 5 only 3.
  const left = Object.entries(tables.RebornSimBornEntryConfig ?? {})
    .filter((pair): pair is [string, EntryRow] => !!pair[1] && !taken.includes(Number(pair[0])))
    .map(([id, { quality }]) => ({ id: Number(id), weight: 8 - quality }));
  return Array.from({ length: Math.min(3, left.length) }, () => {
    const chosen = pick(random, left, ({ weight }) => weight);
    // Takes the drawn entry out of the pool, so that one offer holds no entry twice.
    left.splice(left.indexOf(chosen), 1);
    return chosen.id;
  });
}

export function addEntry(attr: AttrMap, row: EntryRow | undefined): void {
  for (const { id, count } of row?.propertyChange ?? []) add(attr, id, count);
}

/** Each lost life since the last victory adds points to the next one. */
export function talentPoints({ RebornSimBaseConfig: base }: SomeTables, lost: number): number {
  // Without a base row there are no points. Otherwise the sum stops at `mostTalentPoint`, however
  // many lives were lost.
  return base ? Math.min(base.mostTalentPoint, base.talentPoint + lost * base.lostTalentPoint) : 0;
}

export const firstAttributes = (tables: SomeTables): AttrMap =>
  Object.fromEntries(records(tables.RebornSimAttrConfig).map(({ id, initial = 0 }) => [id, initial]));

interface Birth {
  chapter: number;
  bag: number;
  attr: AttrMap;
  entries: number[];
  memory: Memory;
  /** Earlier lives, latest last. */
  past?: readonly LifeRecord[];
}

export function bear(
  tables: SomeTables,
  { chapter, bag, attr, entries, memory, past = [] }: Birth,
  random: Random,
): HiddenLife {
  // Draws a row id from the keys of a table. A key that gives zero or no number becomes 1.
  const one = (table: object | undefined): number => Number(pick(random, Object.keys(table ?? {}))) || 1;
  // The attributes are copied, but `entries` is not: `receive` later adds to the caller's own
  // array.
  const born = { ...attr };
  // The points are drawn one by one, because each draw changes the weights of the next. An element
  // with 3 points weighs 10 against 1 for an empty one, so births tend to favour few elements.
  for (let i = 0; i < ROOTS; i++)
    add(
      born,
      pick(random, ELEMENTS, (id) => 1 + (born[id] ?? 0) ** 2),
      1,
    );
  // Half of this attribute, rounded down, is added to the potential: 5 gives 2.
  add(born, POTENTIAL, Math.floor((born[INSIGHT] ?? 0) / 2));
  const data: LifeRecord = {
    chapter,
    bag,
    name: one(tables.RebornSimNameConfig),
    firstName: one(tables.RebornSimFirstNameConfig),
    gender: Math.floor(random() * 2),
    race: 1 + Math.floor(random() * 4),
    branch: 0,
    year: 0,
    stage: 1,
    attr: born,
    entryList: entries,
    eventList: [],
    eventButtonMap: {},
    adRevive: false,
    currentEvent: 0,
    roundState: RoundState.Living,
  };
  // `known` holds the event ids of the latest three lives. Duplicates do no harm, since it is only
  // searched.
  const life = {
    data,
    queue: [],
    steps: 0,
    known: past.slice(-KNOWN_LIVES).flatMap(({ eventList }) => eventList.map(({ eventId }) => eventId)),
  };
  // Replaces the placeholder event 0. Must come after the record is complete, because the choice
  // reads stage, race and attributes.
  goOn(tables, life, memory, random);
  return life;
}

// ---- events

const chosen = ({ eventButtonMap }: LifeRecord, option: number): boolean =>
  Object.values(eventButtonMap).includes(option);

/**
 * Tells whether an event may be drawn from the pool. Rows without stages, endings and
 * breakthroughs are kept out; `goOn` reaches them by other ways. `chapter` is a lower limit while
 * `world` must match exactly, and an event already in `eventList` does not come again from here.
 */
function canHappen(row: EventRow, data: LifeRecord, memory: Memory): boolean {
  const { stages, races, isBirth, chapter = 1, world, after, memory: remembered, needs = [], ending } = row;
  return (
    !!stages &&
    !ending &&
    row.eventSort !== EventSort.Breakthrough &&
    data.stage >= stages[0] &&
    data.stage <= stages[1] &&
    (!races || races.includes(data.race)) &&
    (!isBirth || !data.eventList.length) &&
    data.chapter >= chapter &&
    (!world || world === data.chapter) &&
    (!after || chosen(data, after)) &&
    (!remembered || memory.includes(remembered)) &&
    needs.every((condition) => holds(data.attr, condition)) &&
    !data.eventList.some(({ eventId }) => eventId === row.id)
  );
}

/**
 * The first matching row wins, so the row order matters. A missing `world`, `stages` or `needs`
 * sets no condition, apart from the default stage range 1 to 99.
 */
function endingOf(tables: SomeTables, { chapter, stage, attr }: LifeRecord): EventRow | undefined {
  return records(tables.RebornSimEventConfig).find(
    ({ ending, world = chapter, stages = [1, 99], needs = [] }) =>
      ending &&
      world === chapter &&
      stage >= stages[0] &&
      stage <= stages[1] &&
      needs.every((condition) => holds(attr, condition)),
  );
}

/** Chooses the event that comes next, or ends the life. */
function goOn(tables: SomeTables, life: HiddenLife, memory: Memory, random: Random): void {
  const { data, queue } = life;
  // Events that follow from a choice go first. They skip the conditions of `canHappen` and do not
  // count as steps.
  const next = queue.shift();
  if (next) {
    data.currentEvent = next;
    return;
  }
  const realm = tables.RebornSimRealmConfig?.[data.stage];
  // With `events` at 5, steps 0 to 4 draw from the pool and the trial comes next. If the pool runs
  // empty earlier, the trial comes earlier.
  const pool =
    life.steps < (realm?.events ?? 0)
      ? records(tables.RebornSimEventConfig).filter((row) => canHappen(row, data, memory))
      : [];
  if (pool.length) {
    const row = pick(random, pool, ({ id, weight = 10, memory: past }) => {
      // Checked before `known`, so an event that answers a memory is never made rarer. From the
      // default weight 10 it gets 50, while a known event gets 2.5.
      if (past) return weight * MEMORY_WEIGHT;
      return life.known?.includes(id) ? weight * KNOWN_WEIGHT : weight;
    });
    // The answered option leaves the shared memory, so later lives do not get the same answer
    // again unless it is remembered anew.
    const place = row.memory ? memory.indexOf(row.memory) : -1;
    if (place >= 0) memory.splice(place, 1);
    life.steps++;
    data.currentEvent = row.id;
  } else if (realm && data.stage < (tables.RebornSimChapterConfig?.[data.chapter]?.lastStage ?? 0))
    data.currentEvent = realm.trial;
  else {
    // The ending becomes the current event but is not played: `act` refuses a life that is over. 0
    // means that no ending matched.
    data.currentEvent = endingOf(tables, data)?.id ?? 0;
    data.roundState = RoundState.Over;
  }
}

/**
 * Every kind other than an attribute is taken as an entry id. An entry changes the attributes only
 * when it is first received; a second one has no effect.
 */
function receive(tables: SomeTables, { attr, entryList }: LifeRecord, gains: readonly Gain[] = []): void {
  for (const [kind, id, value] of gains) {
    if (kind === GainKind.Attribute) add(attr, id, value);
    else if (!entryList.includes(id)) {
      entryList.push(id);
      addEntry(attr, tables.RebornSimAdvEntryConfig?.[id]);
    }
  }
}

/** Chance of success of an event in 1/10000. */
export function chanceOf(tables: SomeTables, row: EventRow, { attr, stage }: LifeRecord, usesPill = false): number {
  if (row.eventSort === EventSort.Trial) {
    const [id, value] = row.test ?? [0, 0];
    // Without `rate` the base is 5000. An attribute of 7 against a required 5 gives 5000 + 2 * 350
    // = 5700, and 20 against 5 would give 10250 but is cut to 9600.
    return Math.max(LEAST, Math.min(MOST, (row.rate ?? CERTAIN / 2) + ((attr[id] ?? 0) - value) * A_POINT));
  }
  const realm = tables.RebornSimRealmConfig?.[stage];
  if (row.eventSort !== EventSort.Breakthrough || !realm) return CERTAIN;
  return breakthroughRate(realm, crossOf(tables, realm, attr[POTENTIAL] ?? 0), usesPill);
}

interface Act {
  option?: number;
  usesPill?: boolean;
}

/** Lets the waiting event happen. Returns false if the option does not exist or is not allowed. The caller takes what it costs. */
export function act(
  tables: SomeTables,
  life: HiddenLife,
  { option, usesPill }: Act,
  memory: Memory,
  random: Random,
): boolean {
  // Each refusal comes before the first change, so a result of false leaves the life as it was.
  const { data } = life;
  const row = tables.RebornSimEventConfig?.[data.currentEvent];
  if (!row || data.roundState !== RoundState.Living) return false;
  if (row.eventSort === EventSort.Choice) {
    const buttons = tables.RebornSimEventButtonConfig;
    const button = option ? buttons?.[option] : undefined;
    // The option must belong to the button group of this very event; existing in the table is not
    // enough.
    if (!button || !buttons?.[row.relateButton]?.typeValue?.includes(button.id)) return false;
    if (!canChoose(data.attr, button)) return false;
    // Stored before `goOn` runs, so that events whose `after` names this option can follow at
    // once.
    data.eventButtonMap[row.id] = button.id;
    if (button.next?.length) life.queue.push(pick(random, button.next));
  }
  // Draws once for every event, even a certain one. Skipping the draw would shift all later
  // results of a seeded source.
  const isPassed = random() * CERTAIN < chanceOf(tables, row, data, usesPill);
  if (isPassed) receive(tables, data, row.rewards);
  else {
    receive(tables, data, row.losses);
    // Returns before `finish`, so the deadly event stays current and is missing from `eventList`.
    // `revive` relies on this.
    if (row.fatal || row.eventSort === EventSort.Breakthrough) {
      data.roundState = RoundState.Dead;
      return true;
    }
  }
  finish(row, data, isPassed ? Outcome.Passed : Outcome.Failed);
  if (isPassed && row.eventSort === EventSort.Breakthrough) {
    // The stage rises before `goOn`, which then reads the events and the limit of the new realm.
    data.stage++;
    life.steps = 0;
  }
  goOn(tables, life, memory, random);
  return true;
}

function finish({ id, year }: Pick<EventRow, 'id' | 'year'>, data: LifeRecord, success: Outcome): void {
  data.eventList.push({ eventId: id, success });
  if (year > 0) data.year++;
}

/** The character survives what killed him. A breakthrough comes again after one more event. */
export function revive(tables: SomeTables, life: HiddenLife, memory: Memory, random: Random): void {
  const { data } = life;
  const row = tables.RebornSimEventConfig?.[data.currentEvent];
  // Adds the failed event that `act` left out. From then on the pool does not offer it again.
  if (row) finish(row, data, Outcome.Failed);
  // Must come before `goOn`, which may itself end the life and set `Over`.
  Object.assign(data, { adRevive: true, roundState: RoundState.Living });
  // Makes room for one event: with a limit of 5, steps go from 5 to 4, one event is drawn, and
  // then the trial returns.
  if (row?.eventSort === EventSort.Breakthrough) life.steps--;
  goOn(tables, life, memory, random);
}
