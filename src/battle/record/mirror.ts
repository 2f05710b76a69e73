/*
 * Turns a fight record around by negating positions, since the two sides use the same numbers with
 * opposite signs. `mirrorForPlayer` decides whether this is needed, then replaces the entities by
 * turned copies but changes the events in place.
 */
import type { EntityRecord, EventRecord, FightRecord } from './types';

const HEART_DEMON = 8;

const turned = <T>(byPosition: Record<string, T> | undefined): Record<string, T> | undefined =>
  byPosition && Object.fromEntries(Object.entries(byPosition).map(([key, value]) => [-Number(key), value]));

function turnEvent(event: EventRecord): void {
  // Skips a missing position, which would become NaN, and 0, which would become -0.
  if (event.c) event.c = -event.c;
  if (event.t) event.t = -event.t;
  for (const group of event.es ?? []) for (const child of group) turnEvent(child);
}

const turnEntity = (entity: EntityRecord): EntityRecord => ({
  ...entity,
  pos: -entity.pos,
  parts: turned(entity.parts),
  partValues: turned(entity.partValues),
});

export const selfIsInRight = ({ type, entitys }: FightRecord, own: string): boolean =>
  type !== HEART_DEMON && entitys.some(({ pos, showInfo }) => pos === -1 && showInfo?.dbid === own);

/** Swaps the sides if necessary, so that the player is always on the left. Changes the record. */
export function mirrorForPlayer(record: FightRecord, own: string): void {
  // `notChangeTurn` wins over `mustChangeTurn`.
  if (record.notChangeTurn || !(record.mustChangeTurn || selfIsInRight(record, own))) return;
  // Reversing keeps the left fighter first: positions 1, -1 become -1, 1 and then 1, -1.
  record.entitys = record.entitys.map(turnEntity).reverse();
  for (const event of record.events) turnEvent(event);
  [record.atkAttr, record.defAttr] = [record.defAttr, record.atkAttr];
  if (record.bloodlineOffset) record.bloodlineOffset = -record.bloodlineOffset;
}
