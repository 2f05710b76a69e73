import { mostEntries, washRow } from '../../src/modes/valhalla/boards/knots';
import {
  type BoardTables,
  Buff,
  type EntryRow,
  type Knot,
  type KnotEntry,
  RATE,
  valuesOf,
} from '../../src/modes/valhalla/boards/rules';
import { pick } from '../core/pick';

const HUNDREDTH = 100;

/** Draws an entry with its values, rounded to hundredths as they are shown. */
function entryOf(tables: BoardTables, { id, buff }: EntryRow, random: () => number): KnotEntry {
  const param: Record<number, number[]> = {};
  for (const one of buff) {
    const { type, args = [] } = tables.ValhallaFormationEntryBuffConfig?.[one] ?? {};
    const [, least, most] = args;
    if (type === Buff.Drawn) param[one] = [least + HUNDREDTH * Math.floor(random() * ((most - least) / HUNDREDTH + 1))];
  }
  return { id, param };
}

/** Result of washing a knot. `helper` is an optional item. */
export function washed(tables: BoardTables, knot: Knot, random: () => number, helper = 0): Knot {
  const help = tables.ValhallaFormationKnotWashPrivilegeConfig?.[helper];
  const base = tables.ValhallaFormationBaseConfig!;
  const weight = ([, weight]: readonly [number, number]): number => weight;
  const [drawn] = pick(random, washRow(tables, knot.quality)!.qualityWeight, weight);
  // A knot below a certain quality cannot have the additional share that the item promises.
  const least = help?.keeps ? knot.quality : help?.extra ? base.extraQuality : 0;
  const quality = Math.max(drawn, least);
  const row = washRow(tables, quality)!;
  const [add] = pick(random, row.hitWeight, weight);
  const extra = quality >= base.extraQuality && (!!help?.extra || random() * RATE < row.extraP);
  const many = Math.max(help?.entries ?? 0, pick(random, row.attachP, (one) => one.weight).id);
  const kinds = valuesOf(tables.ValhallaFormationKnotEntryConfig);
  const entries = Array.from({ length: Math.min(many, mostEntries(tables, quality)) }, (_, i) => {
    const must = i < base.entryShow[0] ? 1 : 0;
    const fitting = kinds.filter((kind) => kind.must === must);
    return entryOf(
      tables,
      pick(random, fitting, (kind) => kind.weight),
      random,
    );
  });
  return { ...knot, quality, add, extra, entries };
}

/** A lower quality must be confirmed by the player. Other results apply immediately. */
export const mustAsk = (before: Knot, after: Knot): boolean => after.quality < before.quality;
