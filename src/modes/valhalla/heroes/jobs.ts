import type { Rows, Tables } from '../../../core/config/rows';
import { ResDataPath } from '../../../core/resources/ResDataPath';

declare module '../../../core/config/rows' {
  interface TableColumns {
    'modes/valhalla/jobs': { DoubleTowerHeroConfig: Rows<{ occupation: number }> };
  }
}

/** What somebody does best, from 1 to 5; 0 for who is no hero. */
export const jobOf = (tables: Tables, hero: number): number => tables.DoubleTowerHeroConfig?.[hero]?.occupation ?? 0;

/** Its picture, and the language id of its name: heroes and elves have the same. */
export const jobIcon = (job: number): string => (job ? ResDataPath.GetTeamFightJobIcon(job) : '');
export const jobName = (job: number): number => 300_940_505 + job;
