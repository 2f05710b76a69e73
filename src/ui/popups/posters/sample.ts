import { GameModules } from '../../../core/modules/GameModules';

const POSTERS = 14;

/** Sample for a poster, which opens only if the tables contain it. */
export function poster(): unknown[] {
  const { Config } = GameModules;
  const all = Object.fromEntries(Array.from({ length: POSTERS }, (_, id) => [id, {}]));
  Config.SlapPicConfig = { ...all, ...Config.SlapPicConfig };
  return [];
}
