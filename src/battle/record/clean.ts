/*
 * Rebuilds a fight record whose fields may be missing or of the wrong type. `cleaned` drops
 * unusable entities and events, then `entityOf` and `eventOf` repair the rest. Events contain
 * groups of events, so `eventOf` and `eventsOf` call each other down to the innermost level.
 */
import { type Changes, type EntityRecord, type EventRecord, EventType, type FightRecord } from './types';

const isRecord = (value: unknown): value is Record<string, unknown> => typeof value === 'object' && value !== null;
const listOf = <T>(value: readonly T[] | undefined): readonly T[] => (Array.isArray(value) ? value : []);
/**
 * Does not convert: the text '5' becomes 0, like NaN or a missing value.
 */
const numberOf = (value: unknown): number => (Number.isFinite(value) ? (value as number) : 0);

const changesOf = (changes: Changes | undefined): Changes =>
  isRecord(changes) ? Object.fromEntries(Object.entries(changes).filter(([, value]) => Number.isFinite(value))) : {};

/**
 * A missing type counts as a round. Fields not named here are lost, and missing lists become
 * empty.
 */
const eventOf = ({ typ = EventType.Round, i, c, t, as, vs, es }: EventRecord): EventRecord => ({
  typ,
  i: numberOf(i),
  c: numberOf(c),
  t: numberOf(t),
  as: listOf(as).map(numberOf),
  vs: changesOf(vs),
  es: listOf(es).map((group) => eventsOf(group)),
});

const eventsOf = (events: readonly EventRecord[]): EventRecord[] => listOf(events).filter(isRecord).map(eventOf);

const entityOf = (entity: EntityRecord): EntityRecord => ({
  ...entity,
  vars: changesOf(entity.vars),
  parts: changesOf(entity.parts),
  partValues: changesOf(entity.partValues),
});

/** Returns a copy of a record without invalid entries, so that it can always be replayed. */
export const cleaned = (record: FightRecord): FightRecord => ({
  ...record,
  entitys: listOf(record.entitys)
    .filter((entity) => isRecord(entity) && Number.isFinite(entity.pos))
    .map(entityOf),
  events: eventsOf(record.events),
});
