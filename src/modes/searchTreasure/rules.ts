import type { Tables } from '../../core/config/rows';
import type { Level } from './tables';

export function levelOf(tables: Tables, mapId: number): Level | undefined {
  const faces = tables.CuriosGameLevelConfig?.[mapId];
  const blocks = tables.CuriosGameBlockConfig?.[mapId];
  return faces && blocks && { faces, blocks };
}

/** Id of the map for a day. The maps repeat after the last one. */
export function mapOfDay(tables: Tables, day: number): number {
  const ids = Object.keys(tables.CuriosGameLevelConfig ?? {}).map(Number);
  return ids[(Math.max(1, day) - 1) % ids.length] ?? 1;
}
