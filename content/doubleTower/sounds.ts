import { heroes } from './heroes';

/** Sounds of a battle in addition to those named in code: ships, entering heroes, and their skills. */
export const sounds = [
  ...['heroEnter', 'unLock', 'shipLevelUp', 'shipBoom'].map((name) => `effect_dt_${name}_mp3`),
  ...new Set(heroes.map(({ skillSound }) => `${skillSound}_mp3`)),
];
