import type { FightRecord } from '../../src/battle/record/types';
import type { Context } from '../core/Context';
import type { Player } from '../core/records';
import type { Server } from '../core/Server';
import { looksOf } from '../player';

/** A stored fight between two players, for replays. */
export interface Kept {
  record: FightRecord;
  sides: readonly [string, string];
  shown: object;
}

declare module '../core/Feature' {
  interface Feature {
    /** Finds a fight that the feature stores itself. */
    keptFight?(context: Context, id: string): Kept | undefined;
  }
}

const MOST = 50;
/** The newest ones. They are not stored, since each is as long as all that a player has. */
const fights = new WeakMap<Server, Map<string, Kept>>();
/** Stored shared fights. Only the newest are kept. */
const sharedOf = ({ stores }: Server) => stores.of<Kept>('fights');

export function keptFight(context: Context, id: unknown): Kept | undefined {
  const { server } = context;
  const name = String(id);
  const known = fights.get(server)?.get(name) ?? sharedOf(server).get(name);
  return server.features.reduce((found, { keptFight: find }) => found ?? find?.(context, name), known);
}

/** Stores a shared fight permanently, so that others can watch it after a server restart. */
export function keepShared({ server }: Context, fight: Kept): void {
  const store = sharedOf(server);
  store.add(fight.record.recordId!, fight);
  const ids = store.values().map(({ record }) => String(record.recordId));
  for (const id of ids.sort().slice(0, -MOST)) store.remove(id);
}

/** Stores a fight and gives it an id for sharing. */
export function keepFight(
  { server, now, random }: Context,
  record: FightRecord,
  left: Player,
  right: Player,
): FightRecord {
  const kept = fights.get(server) ?? new Map<string, Kept>();
  fights.set(server, kept);
  const recordId = `${now}${Math.floor(random() * 1e6)}`;
  const whole = { ...record, recordId };
  const [atkInfo, defInfo] = [left, right].map((side) => ({
    ...looksOf(server, side),
    name: side.name || '无名修士',
  }));
  const shown = { type: record.type, win: record.win, atkInfo, defInfo, recordId };
  kept.set(recordId, { record: whole, sides: [left.id, right.id], shown });
  for (const id of kept.keys()) if (kept.size > MOST) kept.delete(id);
  return whole;
}
