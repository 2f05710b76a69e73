import type { Rows } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';

export interface TotalRow {
  funcType: number;
  gloryID: number;
  text: number;
  info: string;
  tipText: number;
}

export interface AchievementRow {
  funcType: number;
  gloryID: number;
  text: number;
  /** Display format: 2 number, 3 name of a rank, otherwise a text with the number. */
  subType: number;
  defaultIcon: string;
  /** Picture → range of results. A negative limit is open. */
  info: Record<string, readonly [least: number, most: number]>;
  /** Result → text for the list of events, when it is reached first. */
  deeds?: Record<number, number>;
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'role/glory/modes': {
      GloryBaseConfig: { funcInfo: Record<number, { name: number }> };
      GloryTotalConfig: Rows<TotalRow>;
      GloryAchievementConfig: Rows<AchievementRow>;
      GloryArchiveConfig: Rows<{ archiveID: number; name: number; sort: number }>;
      DoubleTowerRankConfig: Rows<{ name: number }>;
      TeamFightScoreConfig: Rows<{ name: number }>;
      HorseRaceRankConfig: Rows<{ name: number }>;
    };
  }
}

const RESULT = 30099189; // {0}
const NONE = '--';
const RANKS: Record<number, 'DoubleTowerRankConfig' | 'TeamFightScoreConfig' | 'HorseRaceRankConfig'> = {
  313: 'DoubleTowerRankConfig',
  321: 'TeamFightScoreConfig',
  328: 'HorseRaceRankConfig',
};

const rowsOf = <Row extends { funcType: number }>(rows: Rows<Row> | undefined, mode: number): Row[] =>
  Object.values(rows ?? {}).filter((row) => row !== undefined && row.funcType === mode) as Row[];

export interface GloryLine {
  name: string;
  icon: string;
  value: string;
  tip?: string;
}

/** Source of the honours: the player's own, or shared ones. */
export interface Honours {
  totalOf(glory: number): number | undefined;
  bestOf(glory: number): number | undefined;
}

const own: Honours = {
  totalOf: (glory) => GameModules.GloryModel.getTotalGloryById(glory)?.record,
  bestOf: (glory) => GameModules.GloryModel.getHistoryGloryById(glory)?.record,
};

/** A total with its picture. */
export const totalLine = ({ text: name, info, tipText }: TotalRow, record = 0): GloryLine => ({
  name: text(name),
  icon: info,
  value: String(record),
  tip: tipText ? text(tipText) : '',
});

/** Totals of a mode. */
export const totalsOf = (mode: number, { totalOf }: Honours = own): GloryLine[] =>
  rowsOf(GameModules.Config.GloryTotalConfig, mode).map((row) => totalLine(row, totalOf(row.gloryID)));

function describe({ funcType, subType }: AchievementRow, record: number): string {
  if (subType === 2) return String(record);
  if (subType !== 3) return text(RESULT, record);
  const name = RANKS[funcType] && GameModules.Config[RANKS[funcType]]?.[record]?.name;
  return name ? text(name) : NONE;
}

/** A best result with the picture and the text of its value. */
export function lineOf(row: AchievementRow, record: number | undefined): GloryLine {
  const name = text(row.text);
  if (record === undefined) return { name, icon: row.defaultIcon, value: NONE };
  const fits = ([least, most]: readonly [number, number]) =>
    (least < 0 || record >= least) && (most < 0 || record <= most);
  const icon = Object.entries(row.info).find(([, range]) => fits(range))?.[0] ?? row.defaultIcon;
  return { name, icon, value: describe(row, record) };
}

/** Best results in a mode. */
export const achievementsOf = (mode: number, { bestOf }: Honours = own): GloryLine[] =>
  rowsOf(GameModules.Config.GloryAchievementConfig, mode).map((row) => lineOf(row, bestOf(row.gloryID)));
