import { EffectType } from './consts';
import type { HorseEffect, HorseStatus } from './messages';
import type { PropCardRow } from './tables';

/** Distance covered in one second at normal speed. Horses continue this far behind the finish. */
export const DISTANCE_PER_SECOND = 68_000_000;

/** Length of the track and values of the effects. */
export interface Track {
  totalDistance: number;
  /** Change of the speed by an effect, in units per ms. */
  valueOf(effect: HorseEffect): number;
  /** Additional reach of a horse while its tongue is out. */
  tongue: number;
}

type Props = Readonly<Record<number | string, PropCardRow | undefined>> | undefined;

export function trackOf(totalDistance: number, props: Props): Track {
  const param = (type: number): number => props?.[type]?.param[0] ?? 0;
  return {
    totalDistance,
    tongue: 1000 * param(EffectType.TONGUE),
    valueOf({ type, param: bonus }) {
      if (type === EffectType.PLAY_CARD_SPEED_UP) return bonus;
      const changesSpeed = type >= EffectType.PORP_SPEED_UP && type <= EffectType.ALL_SPEED_DOWN;
      return changesSpeed ? param(type) : 0;
    },
  };
}

export const reachOf = (effects: readonly HorseEffect[], at: number, { tongue }: Track): number =>
  effects.some(({ type, time }) => type === EffectType.TONGUE && time >= at) ? tongue : 0;

/**
 * Moves a horse from one time to another. Each effect ends at its exact time. Returns the ended effects, and the time
 * at which the horse reached the finish, if it did.
 */
export function advance(
  horse: HorseStatus,
  from: number,
  to: number,
  track: Track,
): { ended: HorseEffect[]; finishedAt?: number } {
  if (to <= from) return { ended: [] };
  const ended = horse.effects.filter(({ time }) => time < to);
  const cuts = [...new Set(ended.map(({ time }) => time).filter((time) => time > from))].sort((a, b) => a - b);
  const baseSpeed = horse.speed - ended.reduce((sum, effect) => sum + track.valueOf(effect), 0);
  let finishedAt: number | undefined;
  let start = from;
  for (const end of [...cuts, to]) {
    const speed = ended.reduce((sum, effect) => sum + (effect.time >= end ? track.valueOf(effect) : 0), baseSpeed);
    const before = horse.distance;
    horse.distance += speed * (end - start);
    const missing = track.totalDistance - reachOf(horse.effects, end, track);
    if (finishedAt === undefined && before < track.totalDistance && horse.distance >= missing)
      finishedAt = Math.max(start, end - (horse.distance - missing) / speed);
    start = end;
  }
  horse.speed = baseSpeed;
  horse.effects = horse.effects.filter((effect) => !ended.includes(effect));
  return { ended, finishedAt };
}
