/*
 * Joins a curio's own state with its table row and limits, so that display code can read
 * everything from one object.
 */
import { type Curio, type CurioRow, type CurioTables, composeCount, maxLevel, maxStar } from './rules';

/** A curio with its data from the tables, for display. */
export interface CurioProp extends Curio {
  isHave: boolean;
  config: CurioRow;
  quality: number;
  isSpecial: boolean;
  composeNum: number;
  maxLv: number;
  maxStar: number;
}

/** Undefined for an unknown id. */
export function propOf(
  tables: CurioTables,
  curio: Curio,
  isHave: boolean,
  config: CurioRow | undefined = tables.CuriosConfig?.[curio.id],
): CurioProp | undefined {
  // Level and star are copied, so a later upgrade needs a new call. Special curios get 0 for both
  // limits.
  return (
    config && {
      ...curio,
      isHave,
      config,
      quality: config.quality,
      isSpecial: !!config.isSpecial,
      composeNum: composeCount(tables, config),
      maxLv: maxLevel(tables, config),
      maxStar: maxStar(tables, config),
    }
  );
}
