/*
 * Simulates a chapter of the exorcism game without a screen. `playExorcism` advances the weapons
 * and the chain in small steps and at regular intervals asks a `Tap` which weapon to release. The
 * two taps differ only in their choice among the weapons that can leave. Both may return nothing,
 * and then the turn passes unused.
 */
import type { EnemyRow } from '../../src/modes/exorcise/chain';
import { Chain, stepTrack, Weapons } from '../../src/modes/exorcise/rules';
import type { Weapon, WeaponRow } from '../../src/modes/exorcise/weapons';

const STEP = 1 / 30;

export interface ExorcismTables {
  ExorciseChapterConfig: Record<number, { mapId: number }>;
  ExorciseLevelConfig: Record<number, { rewards: Record<number, number>; strength?: number }>;
  ExorciseMapConfig: Record<number, Record<number, { grids: number[] }>>;
  ExorciseWeaponConfig: Record<number, WeaponRow>;
  ExorciseEnemyConfig: Record<number, EnemyRow>;
}
export type Tap = (weapons: Weapons, chain: Chain, random: () => number) => Weapon | undefined;

/** Uses any weapon whose path is free. */
export const anything: Tap = (weapons, _chain, random) => {
  // If no weapon is free, the index is 0 in an empty list and the result is undefined.
  const free = weapons.lying.filter((one) => weapons.canLeave(one));
  return free[Math.floor(random() * free.length)];
};

/** Uses the strongest weapon that passes many monsters. */
export const best: Tap = (weapons) => {
  // Weighs attack by side and position. With an attack of 10, a left weapon in row 2 is worth 60,
  // and another one in column 1 is worth 170.
  const worth = ({ isLeft, atk, col, row }: Weapon): number => atk * (isLeft ? 4 + row : 16 + col);
  return weapons.lying.filter((one) => weapons.canLeave(one)).sort((a, b) => worth(b) - worth(a))[0];
};

export function playExorcism(tables: ExorcismTables, chapter: number, tap: Tap, random: () => number, pause = 0.8) {
  const { mapId } = tables.ExorciseChapterConfig[chapter];
  const weapons = new Weapons(
    Object.values(tables.ExorciseMapConfig[1]).map(({ grids }) => grids),
    Object.values(tables.ExorciseWeaponConfig),
    random,
  );
  const { rewards, strength } = tables.ExorciseLevelConfig[mapId];
  const chain = new Chain(tables.ExorciseEnemyConfig, rewards, random, {}, strength);
  let time = 0;
  // The first weapon is used after 2 seconds and later ones after each `pause`, whether or not one
  // was free. A game without an end after 600 seconds counts as lost.
  for (let next = 2; time < 600; time += STEP) {
    if (time >= next) {
      const weapon = tap(weapons, chain, random);
      if (weapon) weapons.release(weapon);
      next += pause;
    }
    const { end } = stepTrack(weapons, chain, STEP);
    if (end) return { won: end === 'won', time };
  }
  return { won: false, time };
}
