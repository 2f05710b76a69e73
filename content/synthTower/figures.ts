import { towerTables } from './rounds';

/** Defenders by level, monsters and bullets. */
export const figures = [
  ...Object.values(towerTables.SynthTowerDefenderConfig).flatMap((levels) =>
    Object.values(levels).map(({ res }) => res),
  ),
  ...Object.values(towerTables.SynthTowerEnemyConfig).map(({ res }) => res),
  ...Object.values(towerTables.SynthTowerBulletConfig).map(({ spine }) => spine),
];
