import { Chain, type EnemyRow, type Monster, WIDTH } from './chain';
import { CELL, track } from './track';
import { type Weapon, type WeaponRow, Weapons } from './weapons';

declare module '../../core/config/rows' {
  interface TableColumns {
    'modes/exorcise': {
      ExorciseChapterConfig: Rows<{ id: number; mapId?: number }>;
      ExorciseBaseConfig: { waitGuide: number };
      /**
       * `rewards`: boss id → number of these bosses at the front. `strength`: factor for the HP of ordinary monsters.
       */
      ExorciseLevelConfig: Rows<{ mapRes: string; rewards: Record<number, number>; strength?: number }>;
      /** Only row 1 is used, as the board of all chapters. */
      ExorciseMapConfig: Rows<Rows<{ grids: number[] }>>;
      ExorciseWeaponConfig: Rows<WeaponRow>;
      ExorciseEnemyConfig: Rows<EnemyRow>;
    };
  }
}

const DANGER = 400;

/** Whether the box around a flying weapon touches a monster. */
function touches({ x, y, direction }: Weapon, monster: Monster): boolean {
  const isUpright = Math.abs(direction.y) > Math.abs(direction.x);
  const [wide, high] = isUpright ? [CELL / 2, CELL] : [CELL, CELL / 2];
  return Math.abs(monster.x - x) <= wide + WIDTH / 2 && Math.abs(monster.y - y) <= high + WIDTH / 2;
}

/** One step of the game: moves weapons and monsters, and damages the monsters that a weapon touches. */
export function stepTrack(
  weapons: Weapons,
  chain: Chain,
  seconds: number,
): { end?: 'won' | 'lost'; arrived: Weapon[] } {
  const arrived = weapons.step(seconds);
  const isLost = chain.step(seconds);
  const isWon = chain.takeDamages();
  for (const weapon of weapons.flying)
    for (const monster of chain.monsters)
      if (!monster.isDead && !monster.hits.has(weapon.uid) && touches(weapon, monster))
        chain.strike(monster, weapon.uid, weapon.atk);
  weapons.recycle(arrived);
  return { end: isWon ? 'won' : isLost ? 'lost' : undefined, arrived };
}

/** Whether the first monster is close to the player. */
export function isInDanger({ monsters: [front] }: Chain): boolean {
  return !!front && Math.abs(front.x - track[track.length - 1].x) < DANGER && front.next >= track.length - 2;
}

export { Chain, Weapons };
