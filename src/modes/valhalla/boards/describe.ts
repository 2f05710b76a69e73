import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { percent } from '../../../ui/values/percent';
import { QualityUtil } from '../../../ui/values/QualityUtil';
import { effectsOf, shareRange, washRow } from './knots';
import { Buff, type Knot, type KnotEntry } from './rules';

const tables = () => GameModules.Config;
/** Text ids for the name's separator, the extra share, and the number of entries. */
const [DOT, EXTRA, ENTRIES, KNOT] = ['·', 30036201, [30036202, 30036203, 30036204], 30036205]; // 强脉 / 单词 / 双词 / 三词 / 阵眼
export enum KnotLine {
  Base = 1,
  Extra = 2,
  Entry = 3,
}

/** A property of a knot for display. Windows add its latest change. */
export interface KnotLineData {
  attrType: KnotLine;
  quality: number;
  formationId: number;
  nodeId: number;
  /** The knot's rate, and the range for its quality. */
  baseValue?: number;
  Interval?: number[];
  isExtra?: boolean;
  extraValue?: number;
  /** Whether it has an entry, and whether the place is guaranteed. */
  hasSpecial?: boolean;
  must?: boolean;
  entries?: KnotEntry;
  index?: number;
  entryName?: string;
  /** Highlight: 1 changed, 2 entry gained, 3 entry lost. */
  shine?: number;
  /** Part of a result that awaits a decision. */
  isTemp?: boolean;
}

/** Name of an entry: "烈火 25%". */
export function entryName(knot: Knot, index: number, element: number, withNumbers = true): string {
  const entry = knot.entries[index];
  const row = tables().ValhallaFormationKnotEntryConfig?.[entry?.id ?? 0];
  if (!row) return '';
  const isEcho = tables().ValhallaFormationEntryBuffConfig?.[row.buff[0]]?.type === Buff.Echo;
  if (!row.numShow || !withNumbers || isEcho) return text(row.entryName);
  const [shares = {}] = effectsOf(tables(), { ...knot, entries: [entry] }, element).entries;
  return (
    text(row.entryName) +
    Object.values(shares)
      .map((share) => `  ${percent(share)}`)
      .join('')
  );
}

export function knotLines(knot: Knot | null | undefined, element: number): KnotLineData[] {
  const row = knot && washRow(tables(), knot.quality);
  if (!knot || !row) return [];
  const { quality, mapId: formationId, id: nodeId } = knot;
  const place = { quality, formationId, nodeId };
  const [first = 0, others = 0] = tables().ValhallaFormationBaseConfig?.entryShow ?? [];
  return [
    { ...place, attrType: KnotLine.Base, baseValue: knot.add, Interval: shareRange(tables(), quality) },
    { ...place, attrType: KnotLine.Extra, isExtra: knot.extra, extraValue: row.extraRate },
    ...Array.from({ length: first + others }, (_, index) => ({
      ...place,
      attrType: KnotLine.Entry,
      hasSpecial: !!knot.entries[index],
      must: index < first,
      entries: knot.entries[index],
      index,
      entryName: entryName(knot, index, element),
    })),
  ];
}

/** "史诗·强化·双词阵眼", in the colours of its quality. */
export function knotName(quality: number, extra: boolean, entries: number, onPaper = false): string {
  const parts = [
    QualityUtil.getQualityName(quality),
    ...(extra ? [text(EXTRA)] : []),
    ...(ENTRIES[entries - 1] ? [text(ENTRIES[entries - 1])] : []),
  ];
  return QualityUtil.getQualityFlowStr(parts.join(DOT) + text(KNOT), quality, onPaper);
}
