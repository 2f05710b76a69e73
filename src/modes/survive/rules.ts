import { records, type Tables } from '../../core/config/rows';

/** Maximum score that the monsters of a chapter can give within a time in ms. */
export function mostPoints(tables: Tables, chapter: number, ms: number): number {
  let [time, points] = [tables.SurviveBaseConfig?.iniDelay ?? 0, 0];
  for (const { sceneID, monsters, waveInterval } of records(tables.SurviveChapterConfig)) {
    if (sceneID !== chapter) continue;
    if (time > ms) break;
    for (const { id, count } of monsters) points += count * (tables.SurviveMonsterConfig?.[id]?.score ?? 0);
    time += waveInterval;
  }
  return points;
}
