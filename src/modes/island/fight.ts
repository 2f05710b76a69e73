import type { BuildingDetail } from './messages';
import type { IslandBase } from './tables';

/** Remaining strength of both sides. Each loses the strength of the other. */
export const exchange = (attacker: number, defender: number): [attacker: number, defender: number] => [
  Math.max(0, attacker - defender),
  Math.max(0, defender - attacker),
];

/**
 * The first opponent of an attacker: players of other camps who attack the same building, then its defenders, then its monsters. `isFree`
 * returns whether a player or a monster can be attacked now.
 */
export function firstEnemy(
  { camp, players, monsters }: BuildingDetail,
  ownCamp: number,
  isFree: (target: string | number) => boolean = () => true,
): { targetId: string; monsterId: null } | { targetId: null; monsterId: number } | undefined {
  if (camp === ownCamp) return undefined;
  const others = Object.values(players).filter((player) => player.camp !== ownCamp && isFree(player.dbid));
  const player = others.find((one) => one.camp !== camp) ?? others[0];
  if (player) return { targetId: player.dbid, monsterId: null };
  const monster = Object.keys(monsters).map(Number).find(isFree);
  return monster === undefined ? undefined : { targetId: null, monsterId: monster };
}

/** A value increased by the bonus of altars in percent. */
export const withAltars = (value: number, percent: number): number => Math.floor((value * (100 + percent)) / 100);

// ---- barracks

type Recovery = Pick<IslandBase, 'baseArmyPowerRecover' | 'extraArmyPowerRecover'>;

/** Number of troops that the barracks gain per minute. `load`: the player's maximum without altars. */
export const recoveryOf = ({ baseArmyPowerRecover, extraArmyPowerRecover }: Recovery, load: number, percent: number) =>
  withAltars(baseArmyPowerRecover + load * extraArmyPowerRecover, percent);

/** Current number of troops in the barracks. */
export function poolAt(
  { poolValue, resumeStartTime }: { poolValue: number; resumeStartTime: number },
  { now, speed, most }: { now: number; speed: number; most: number },
): number {
  if (poolValue >= most || !resumeStartTime || now < resumeStartTime) return poolValue;
  return Math.min(most, Math.floor(poolValue + ((now - resumeStartTime) / 60_000) * speed));
}
