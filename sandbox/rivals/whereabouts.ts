import { MapEntityStatus } from '../../src/battle/entity/MapEntityStatus';
import type { XY } from '../../src/core/random/MathUtils';
import { bodyRadius, headScale, type RivalPlace } from '../../src/modes/rivals/constants';
import { distance, nearestOn } from '../../src/modes/rivals/scene/ways';
import type { WorldContext } from '../core/Context';
import { baseOf } from './event';
import type { Fighter } from './war';

export const placeOf = (context: WorldContext, type: RivalPlace, index: number): XY =>
  context.tables.CrossRivalPositionConfig![type]![index]!.position;

/** Reasons for a refusal, with the client's numbers. */
export enum Refused {
  Busy = 1,
  Far = 2,
  NotNow = 3,
  Taken = 4,
  Fallen = 5,
}

/** Additional distance in px for the time that a message takes. */
const LATE = 170;

/** Current position of a fighter, and the rest of his path. */
export function whereabouts({ way, since, speed }: Fighter, now: number): { at: XY; left: XY[] } {
  let walked = (speed * Math.max(0, now - since)) / 1000;
  for (let i = 1; i < way.length; i++) {
    const length = distance(way[i - 1], way[i]);
    if (walked < length) {
      const t = walked / length;
      const at = (key: 'x' | 'y') => Math.round(way[i - 1][key] + t * (way[i][key] - way[i - 1][key]));
      return { at: { x: at('x'), y: at('y') }, left: way.slice(i) };
    }
    walked -= length;
  }
  return { at: way.at(-1)!, left: [] };
}

export const isFree = (who: Fighter, now: number): boolean =>
  who.status === MapEntityStatus.None && who.hp > 0 && who.reborn <= now;

/**
 * Whether a fighter is close enough to act, with tolerance for delayed clients, which show him further back on his
 * path.
 */
export const isNear = (context: WorldContext, who: Fighter, at: XY): boolean =>
  offTrack(who, context.now, at) <= baseOf(context).interactiveDistance + LATE;

/** The nearest point of the path that a player has already walked. Slow devices show him further back on it. */
export function onTrack(who: Fighter, now: number, point: XY): XY {
  const { at, left } = whereabouts(who, now);
  const walked = [...who.way.slice(0, who.way.length - left.length), at];
  const points = walked.slice(1).map((to, i) => nearestOn(point, walked[i], to));
  return points.reduce((best, one) => (distance(one, point) < distance(best, point) ? one : best), at);
}

/** Distance from a point to the path that a player has already walked. */
export const offTrack = (who: Fighter, now: number, point: XY): number => distance(onTrack(who, now, point), point);

/** Maximum distance in px between the position reported by the client and the path on the server. */
const DRIFT = 420;
/** Share of the walking speed with which the allowance for corrections returns. */
const REFILL = 0.5;

/** Accepts a position that the client reports, if its corrections together are not faster than a person walks. */
export function accepts(who: Fighter, now: number, from: XY): boolean {
  const refilled = (REFILL * who.speed * (now - (who.driftAt ?? 0))) / 1000;
  const left = Math.min(DRIFT, (who.drift ?? DRIFT) + refilled) - offTrack(who, now, from);
  if (left < 0) return false;
  Object.assign(who, { drift: left, driftAt: now });
  return true;
}

export const placeNow = (who: Fighter, now: number): XY => whereabouts(who, now).at;
export const bodyOf = (who: Fighter): number => bodyRadius(headScale(who.power, who.power));
