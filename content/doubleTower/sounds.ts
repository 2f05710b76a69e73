import { heroes } from './heroes';

/** What is heard in a battle besides the names in code: ships, heroes who come aboard, and their skills. */
export const sounds = [
  ...['heroEnter', 'unLock', 'shipLevelUp', 'shipBoom'].map((name) => `effect_dt_${name}_mp3`),
  ...new Set(heroes.map(({ skillSound }) => `${skillSound}_mp3`)),
];
