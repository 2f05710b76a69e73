import type { TileMapConfig } from '../../battle/map/tiles/TileMapManager';
import { records, type Tables } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';
import { type Attributes, addAttributes } from '../../ui/values/attributes';
import { footprint, Ground, type HomelandBuildingPos, placeOf } from './ground';
import { BuildingAttr, BuildingType, HomelandConst, PLACE_BONUS } from './HomelandConst';
import type { ExchangeRecord } from './messages';

export type { HomelandBuildingPos } from './ground';

/** Building → where its copies are placed. */
export type HomelandLayout = Record<number, HomelandBuildingPos[]>;
/** Building → level. Missing: not owned; 0: owned, without a star. */
export type BuildingLevels = Record<number, number>;

/** The state of a production building. */
export interface HomelandCollectInfo {
  id: number;
  /** The stock at `collectTime`. */
  count: number;
  /** Start time in ms. */
  collectTime: number;
  /** Time in ms at which the next level is reached; 0: no level-up is running. */
  upgradeTime: number;
}

/** The player's home. */
export interface HomelandInfo {
  /** 0: none yet. */
  lv: number;
  areaLv: number;
  mapId: number;
  layout: HomelandLayout;
  buildingLv: BuildingLevels;
  likeCount: number;
  /** Gifts of visitors. The last four digits of the key are the kind of visitor. */
  visitorMap: Record<number, Stack[]>;
  collects: HomelandCollectInfo[];
  /** Players whose homes this player has liked today. */
  dailyLike: string[];
  exchangeRecords: ExchangeRecord[];
  /** Activated bonds. */
  fetters: number[];
  /** A building or a quality; 0: none. */
  wishId: number;
  /** Building → last unlocked clue. */
  unlockClues: Record<number, number>;
  /** Blessing × 100 + home level; 0: none. */
  prayBuff: number;
  lastPrayBuff: number;
  prayAttrs: Attributes;
}

/** The data on which the attributes depend. */
export type HomeGrowth = Pick<HomelandInfo, 'lv' | 'buildingLv' | 'fetters' | 'prayBuff' | 'prayAttrs'>;

/** The data of a home that its scene needs. */
export interface HomelandSceneData
  extends Pick<HomelandInfo, 'lv' | 'areaLv' | 'mapId' | 'layout' | 'buildingLv' | 'likeCount' | 'visitorMap'> {
  playerId: string;
  playerName: string;
  playerLv: number;
  serverName: string;
  /** File of the map. */
  mapName?: string;
  isSelf: boolean;
}

/** The time in ms in which a building produces one portion. */
const TICK = 300_000;

// ---- attributes of decorations

/** Calculates a single attribute of `homeAttributes`. Rankings need it for all players, so it must be fast. */
export function homeAttribute(tables: Tables, buildingLv: BuildingLevels, attribute: BuildingAttr): number {
  let sum = 0;
  for (const id in buildingLv) {
    const row = tables.HomelandBuildingConfig?.[id];
    if (row?.type !== BuildingType.NORMAL) continue;
    const first = row.buildingAttrs?.[attribute];
    if (first === undefined) continue;
    sum += first + (row.buildingAttrsUp?.[attribute] ?? 0) * Math.max(0, buildingLv[id]);
  }
  return sum;
}

/** `BuildingAttr` → sum. */
export function homeAttributes(tables: Tables, buildingLv: BuildingLevels): Attributes {
  const sum: Attributes = {};
  for (const [id, level] of Object.entries(buildingLv)) {
    const row = tables.HomelandBuildingConfig?.[id];
    if (row?.type !== BuildingType.NORMAL) continue;
    for (const [attribute, value] of Object.entries(row.buildingAttrs ?? {}))
      sum[attribute] = (sum[attribute] ?? 0) + value + (row.buildingAttrsUp?.[attribute] ?? 0) * Math.max(0, level);
  }
  return sum;
}

/** The level of geomancy, practicality or beauty: the first row whose limit is not exceeded. */
export function stepOf(
  table: Readonly<Record<number, { id: number; value: number } | undefined>> | undefined,
  value: number,
  before = 0,
): number {
  const count = Object.keys(table ?? {}).length;
  let level = before;
  for (let i = 1; i < count; i++) {
    const row = table?.[i];
    if (!row) break;
    level = row.id;
    if (value < row.value) break;
  }
  return level;
}

export const practicality = (tables: Tables, buildingLv: BuildingLevels): number =>
  stepOf(tables.HomelandPracticalityConfig, homeAttribute(tables, buildingLv, BuildingAttr.PRACTICAL));

// ---- attributes of the player

const timesLevel = (row: { attrs: Attributes; attrsUp: Attributes }, level: number): Attributes =>
  addAttributes(addAttributes({}, row.attrs), row.attrsUp, level);

/** Attributes of one building, without the bonus of its place. */
export function buildingAttributes(tables: Tables, id: number | string, level: number): Attributes {
  const row = tables.HomelandBuildingConfig?.[id];
  return row && level !== -1 ? timesLevel(row, level) : {};
}

/** The player's attributes from his home. */
export function battleAttributes(
  tables: Tables,
  { lv, buildingLv, fetters, prayBuff, prayAttrs }: HomeGrowth,
): Attributes {
  const sum: Attributes = {};
  const places: Record<number, Attributes> = { 1: {}, 2: {} };
  for (const [id, level] of Object.entries(buildingLv)) {
    const own = buildingAttributes(tables, id, level);
    addAttributes(sum, own);
    for (const place of tables.HomelandBuildingConfig?.[id]?.placeType ?? [])
      if (places[place]) addAttributes(places[place], own);
  }
  for (const bond of records(tables.HomelandBondConfig)) if (fetters.includes(bond.id)) addAttributes(sum, bond.attrs);
  addAttributes(sum, tables.HomelandLevelConfig?.[lv]?.attrs);
  if (prayBuff >= 100) addAttributes(sum, prayAttrs);
  for (const place of [1, 2]) {
    const bonus = sum[PLACE_BONUS[place]] ?? 0;
    if (bonus <= 0) continue;
    for (const [id, value] of Object.entries(places[place]))
      sum[id] = (sum[id] ?? 0) + Math.floor((value * bonus) / 10_000);
  }
  return sum;
}

// ---- materials

/** The material in a building, including the fraction of the next piece that its bonus has already produced. */
export function producedBy(
  tables: Tables,
  info: HomelandCollectInfo | undefined,
  level: number,
  practical: number,
  now: number,
): number {
  const row = info && tables.HomelandBuildngResourceConfig?.[info.id]?.[level];
  if (!row) return 0;
  const bonus = tables.HomelandPracticalityConfig?.[practical]?.materialUp?.[info.id] ?? 0;
  const ticks = Math.floor(Math.max(0, now - info.collectTime) / TICK);
  return Math.min(info.count + ticks * row.material.count * (1 + bonus / 10_000), row.materialMax);
}

/** The material that can be collected from a building. */
export const stockOf = (...building: Parameters<typeof producedBy>): number =>
  Math.floor(producedBy(...building) + 1e-9);

/** The new `collectTime` after a collection. The time already passed for the current portion is kept. */
export const collectedAt = ({ collectTime }: HomelandCollectInfo, now: number): number =>
  now - (Math.max(0, now - collectTime) % TICK);

// ---- stars and pieces

/** The colours of the five stars, from 0 (none) on. */
export function starList(level: number): number[] {
  const slots = HomelandConst.BUILDING_MAX_STAR_COUNT;
  const tier = Math.ceil(level / slots);
  const full = level > 0 && level % slots === 0 ? slots : level % slots;
  return Array.from({ length: slots }, (_, i) => (i < full ? tier : Math.max(0, tier - 1)));
}

const starRows = (tables: Tables, id: number) =>
  tables.HomelandBuildingLevelConfig?.[tables.HomelandBuildingConfig?.[id]?.qualityId ?? -1] ?? {};

export const maxStars = (tables: Tables, id: number): number =>
  tables.HomelandBuildingConfig?.[id] ? Object.keys(starRows(tables, id)).length - 1 : 0;

/** The total number of pieces spent on a decoration up to a level. */
export function piecesFor(tables: Tables, id: number, level: number): number {
  const row = tables.HomelandBuildingConfig?.[id];
  if (!row || level < 0) return 0;
  const rows = starRows(tables, id);
  const stars = Array.from({ length: level }, (_, star) => rows[star]?.levelUpPieceCount ?? 0);
  return stars.reduce((sum, count) => sum + count, row.consumes?.[0]?.count ?? 0);
}

/** The maximum number of copies that can be placed. */
export function copiesOf(tables: Tables, id: number, buildingLv: BuildingLevels): number {
  const row = tables.HomelandBuildingConfig?.[id];
  if (!row) return 0;
  if (row.type !== BuildingType.NORMAL && row.isShow === 1) return 1;
  return starRows(tables, id)[buildingLv[id] ?? -1]?.buildCounts ?? 0;
}

// ---- layouts

const isPos = (value: unknown): value is HomelandBuildingPos => {
  const { x, y, dir } = (value ?? {}) as Partial<HomelandBuildingPos>;
  return Number.isSafeInteger(x) && Number.isSafeInteger(y) && (dir === 1 || dir === -1);
};

/**
 * Removes everything from a layout that does not fit on the map: unknown buildings, and those on tiles that are locked, covered or of
 * another type. The layout may contain any data. Returns how many buildings were removed.
 */
export function fitLayout(
  tables: Tables,
  map: TileMapConfig,
  areaLv: number,
  wanted: unknown,
): { layout: HomelandLayout; dropped: number } {
  const layout: HomelandLayout = {};
  const ground = new Ground(map);
  let dropped = 0;
  const place = (id: number, pos: HomelandBuildingPos): boolean => {
    const row = tables.HomelandBuildingConfig?.[id];
    if (!row) return false;
    const tiles = footprint(row, pos);
    if (!ground.fits(tiles, row.placeType, areaLv)) return false;
    ground.cover(tiles);
    return true;
  };
  const all = Object.entries(wanted && typeof wanted === 'object' ? wanted : {});
  // Buildings that every home has are at their initial position unless the layout contains another one.
  for (const [id, pos] of Object.entries(map.spBuildings ?? {}))
    if (!all.some(([moved, list]) => moved === id && Array.isArray(list) && list.length))
      place(Number(id), placeOf(pos));
  for (const [key, list] of all) {
    const id = Number(key);
    if (id === HomelandConst.BILLBOARD_ID || !tables.HomelandBuildingConfig?.[id] || !Array.isArray(list)) {
      dropped++;
      continue;
    }
    const kept = list.filter((pos): pos is HomelandBuildingPos => isPos(pos) && place(id, pos));
    dropped += list.length - kept.length;
    if (kept.length) layout[id] = kept.map(({ x, y, dir }) => ({ x, y, dir }));
  }
  return { layout, dropped };
}

/** Whether a player may use this layout: everything fits, and he owns enough copies of each building. */
export function isLayoutAllowed(
  tables: Tables,
  map: TileMapConfig,
  { areaLv, buildingLv }: Pick<HomelandInfo, 'areaLv' | 'buildingLv'>,
  wanted: unknown,
): boolean {
  const { layout, dropped } = fitLayout(tables, map, areaLv, wanted);
  return (
    !dropped && Object.entries(layout).every(([id, list]) => list.length <= copiesOf(tables, Number(id), buildingLv))
  );
}
