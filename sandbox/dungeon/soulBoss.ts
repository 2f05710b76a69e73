import { MapEntityStatus } from '../../src/battle/entity/MapEntityStatus';
import { isSoulBoss, kindOf, SOUL_BOSS, uidOf } from '../../src/modes/dungeon/floor';
import type { PetSoulBossState } from '../../src/modes/dungeon/messages';
import type { WorldContext } from '../core/Context';
import { floorIn, tellFloor, visitors } from './floors';
import { baseOf } from './parts';

declare module '../core/records' {
  interface World {
    /** Current or next soul boss and the previous one, by monster id, with times in ms. */
    soulBoss?: { next: number; last: number; comesAt: number; fellAt: number };
  }
}

type State = NonNullable<WorldContext['world']['soulBoss']>;

const FLOOR = 2;
/** Delay of the first soul boss after the opening, and advance notice to players, in ms. */
const [FIRST, NOTICE] = [60_000, 300_000];

const rowOf = (context: Pick<WorldContext, 'tables'>, kind: number) =>
  context.tables.DungeonMonsterTypeConfig![FLOOR]?.[kind];
const kindsOf = (context: Pick<WorldContext, 'tables'>): number[] =>
  Object.entries(context.tables.DungeonMonsterTypeConfig![FLOOR] ?? {}).flatMap(([id, row]) =>
    row?.type === SOUL_BOSS ? [Number(id)] : [],
  );

/** Picks a boss that differs from the last one and that a player on the floor could beat. */
function chooseNext(context: WorldContext, last: number): number {
  const kinds = kindsOf(context);
  const highest = Math.max(0, ...context.playing.map(({ level }) => level));
  const levelOf = (kind: number) => rowOf(context, kind)?.level ?? 0;
  const fair = kinds.filter((kind) => kind !== last && levelOf(kind) <= highest);
  const weakest = kinds.filter((kind) => kind !== last).sort((a, b) => levelOf(a) - levelOf(b));
  return fair[Math.floor(context.random() * fair.length)] ?? weakest[0] ?? last;
}

function stateOf(context: WorldContext): State | undefined {
  const known = context.server.worlds.get(context.worldId)?.soulBoss;
  if (known && rowOf(context, known.next)) return known;
  const next = chooseNext(context, 0);
  if (!next) return undefined;
  const first = { next, last: next, comesAt: context.now + FIRST, fellAt: 0 };
  context.world.soulBoss = first;
  return first;
}

/** Data of the soul boss for the client. */
export function soulBossFor(context: WorldContext): PetSoulBossState | undefined {
  const state = stateOf(context);
  if (!state) return undefined;
  const { next, last, comesAt, fellAt } = state;
  const soulOf = (kind: number) => rowOf(context, kind)?.petSoulID ?? 0;
  return {
    curPetSoulId: soulOf(next),
    lastPetSoulId: soulOf(last),
    refreshTime: comesAt,
    noticeTime: comesAt - NOTICE,
    recordTime: fellAt,
  };
}

function tell(context: WorldContext): void {
  const petSoulBoss = soulBossFor(context);
  if (petSoulBoss) context.tell(visitors(context, FLOOR), 'dungeonSoulBoss', { petSoulBoss });
}

/** Handles a defeat and schedules the next boss. */
export function soulBossFell(context: WorldContext, uid: number): void {
  const state = isSoulBoss(context.tables, uid) ? stateOf(context) : undefined;
  if (!state) return;
  const last = kindOf(uid);
  const comesAt = context.now + 2000 * baseOf(context).killRefresh;
  context.world.soulBoss = { next: chooseNext(context, last), last, comesAt, fellAt: context.now };
  tell(context);
}

/** Lets the soul boss appear on time. Restores it after a server restart. */
export function watchSoulBoss(context: WorldContext): void {
  const state = stateOf(context);
  if (!state || state.comesAt > context.now) return;
  const monster = floorIn(context, FLOOR).monsters.get(uidOf(state.next, 0));
  if (!monster || monster.status !== MapEntityStatus.Dead) return;
  Object.assign(monster, { status: MapEntityStatus.None, until: 0, catchable: 0, catchList: [] });
  if (state.fellAt) context.world.soulBoss = { ...state, fellAt: 0 };
  tellFloor(context, FLOOR, { monsters: [monster] });
  tell(context);
}
