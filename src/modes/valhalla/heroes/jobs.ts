import type { Rows, Tables } from '../../../core/config/rows';
import { ResDataPath } from '../../../core/resources/ResDataPath';

declare module '../../../core/config/rows' {
  interface TableColumns {
    'modes/valhalla/jobs': { DoubleTowerHeroConfig: Rows<{ occupation: number }> };
  }
}

/** Occupation of a hero from 1 to 5; 0 for other ids. */
export const jobOf = (tables: Tables, hero: number): number => tables.DoubleTowerHeroConfig?.[hero]?.occupation ?? 0;

/** Picture and text id of an occupation. Heroes and elves share them. */
export const jobIcon = (job: number): string => (job ? ResDataPath.GetTeamFightJobIcon(job) : '');
export const jobName = (job: number): number => 300_940_505 + job;
