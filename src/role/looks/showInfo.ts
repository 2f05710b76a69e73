/*
 * Turns player data into the ids that a figure is drawn from. DetailInfoToShowInfo reduces a
 * detailed profile to a ShowInfo, and CreteShowDataByInfo resolves that part by part through
 * GetShowIdByInfo and FashionIdToShowId, then adds gender and the matching complete suit. Clothes
 * fall back from worn fashion to equipment to the initial look of the kung-fu type. Config tables
 * are read on each call and nothing is cached here.
 */
import { GameConst } from '../../core/constants/GameConst';
import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { AppInfo } from '../../launcher/app/AppInfo';
import { type ShowData, ShowDataKey } from '../../ui/spine';
import { isCompleteSuit, type SuitId, wornSuit } from './suits';

declare module '../../core/config/rows' {
  interface TableColumns {
    'role/looks/showInfo': {
      PetSoulConfig?: Record<number, { appearId: number }>;
      PetConfig?: Record<number, { appearId: number }>;
    };
  }
}

/** Public data and look of a player, in the server's format. Missing values have defaults. */
export interface ShowInfo {
  /** 24 characters for players; shorter for robots. */
  dbid: string;
  serverId: number;
  serverName: string;
  name: string;
  level: number;
  power: number;
  stage?: number;
  kungfuId: number;
  subJob: number;
  petId?: number;
  petSoulId?: number;
  artifactId?: number;
  fate?: number;
  /** The four visible pieces of equipment by slot. */
  equipMap?: Record<number, number>;
  /** Worn fashion by type. */
  fashionMap: Record<number, number>;
  foreverCard?: number;
  playerInfo?: object;
}

/**
 * Optional, because callers may pass partial data; the functions below treat missing numbers as 0.
 */
type Who = Partial<Pick<ShowInfo, 'kungfuId' | 'subJob'>>;

const { EMPTY_FASHION_ID, FASHION_GOLD_BAND, FashionTypeToEquipType, ShowTypeToFashionType } = GameConst;
const Key = ShowDataKey;
/**
 * Item types that are not fashion themselves: their param column holds the fashion id that gives
 * the look.
 */
const EQUIPMENT = new Set([3, 16, 97, 98]);
const FASHION = 10;
const REVIEW_JOB = 1;
/** Parts that change with the equipment. */
const CLOTHES = [Key.wuqi, Key.toukui, Key.shenti, Key.tui];
const COMPANIONS = [Key.sword, Key.wing, Key.spirit, Key.footPrint];

/**
 * Key[part] turns the enum number back into its name, because the mapping table is keyed by name.
 */
const typeOf = (part: ShowDataKey): number => ShowTypeToFashionType[Key[part]];
const genderRow = ({ kungfuId = 0, subJob = 0 }: Who) => GameModules.Config.RoleGenderConfig?.[kungfuId]?.[subJob];

/** Initial clothes of a kung-fu type. */
export function GetInitShowDataByKungfu(kungfuId: number, subJob: number): ShowData {
  const row = genderRow({ kungfuId, subJob });
  // An unknown kung-fu type or variant gives an empty look, so readers of single parts need their
  // own default.
  if (!row) return {};
  const look: ShowData = { [Key.gender]: row.gender, [Key.lian]: row.faceShow };
  for (const id of row.initShows) {
    const part = GameConst.FashionTypeToShowType[GameModules.Config.FashionConfig?.[id]?.type ?? 0];
    if (part) look[Key[part as keyof typeof Key]] = ResDataPath.GetAppearIdByFashionId(id, row.gender);
  }
  return look;
}

/** Appearance id of clothes, mounts or companions. */
export function FashionIdToShowId(id: number, part: ShowDataKey, gender = 0): number {
  const tables = GameModules.Config;
  const item = tables.AssetsConfig?.[id];
  if (!item) return 0;
  // The item's type is tested before the part, so equipment and fashion resolve the same way for
  // any part. The companion tables serve the remaining item types.
  if (EQUIPMENT.has(item.type)) return ResDataPath.GetAppearIdByFashionId(item.param ?? 0, gender);
  if (item.type === FASHION) return ResDataPath.GetAppearIdByFashionId(id, gender);
  if (part === Key.sword) return tables.SwordConfig?.[id]?.appearId ?? 0;
  if (part === Key.wing) return tables.FormationConfig?.[id]?.appearId ?? 0;
  if (part === Key.spirit) return tables.SpiritConfig?.[id]?.appearId ?? 0;
  return ResDataPath.GetAppearIdByFashionId(id);
}

/**
 * The result has three meanings: a positive appearance id, 0 for nothing found, and -1 when
 * clothes are deliberately empty or there is no fashion map to read. Face parts skip the map and
 * come from the initial look.
 */
export function GetShowIdByInfo(info: Who & Partial<ShowInfo>, part: ShowDataKey): number {
  const initial = GetInitShowDataByKungfu(info.kungfuId ?? 0, info.subJob ?? 0);
  const gender = genderRow(info)?.gender ?? 0;
  if (part === Key.lian) return initial[part] ?? 0;
  const worn = info.fashionMap?.[typeOf(part)];
  if (COMPANIONS.includes(part)) return info.fashionMap ? FashionIdToShowId(worn ?? -1, part, gender) : -1;
  if (!CLOTHES.includes(part)) return 0;
  if (!info.fashionMap || worn === EMPTY_FASHION_ID) return -1;
  // Only the weapon can come from an artifact. It ranks below worn fashion and above equipment:
  // with worn 0, artifactId 7 and a weapon equipped, 7 is shown.
  const artifact = part === Key.wuqi ? (info.artifactId ?? 0) : 0;
  const equipped = artifact > 0 ? artifact : (info.equipMap?.[FashionTypeToEquipType[typeOf(part)]] ?? 0);
  const shown = worn && worn > 0 ? worn : equipped;
  const look = shown > 0 ? FashionIdToShowId(shown, part, gender) : 0;
  // Many pieces do not change the appearance.
  return look > 0 ? look : (initial[part] ?? 0);
}

export const getShowInfoSuit = ({ fashionMap, kungfuId = 0, subJob = 0 }: Who & Partial<ShowInfo>): SuitId =>
  wornSuit(fashionMap, kungfuId, subJob);

/** Parts of a player's figure. */
export function CreteShowDataByInfo(given: Who & Partial<ShowInfo>): ShowData {
  // In this state the given player is ignored and the same initial look is returned for everyone.
  if (AppInfo.ckState) return GetInitShowDataByKungfu(REVIEW_JOB, 0);
  // A kungfuId of 0 is replaced too, hence || here, while a subJob of 0 is a valid variant and is
  // kept.
  const info = { ...given, kungfuId: given.kungfuId || REVIEW_JOB, subJob: given.subJob ?? 0 };
  const look: ShowData = {};
  for (const part of [Key.lian, ...CLOTHES, ...COMPANIONS]) look[part] = GetShowIdByInfo(info, part);
  const { suitId, dyeing } = getShowInfoSuit(info);
  look[Key.gender] = genderRow(info)?.gender ?? 0;
  look[Key.suitId] = suitId;
  look[Key.dyeing] = dyeing;
  look[Key.isCompleteSuit] = isCompleteSuit(suitId) ? 1 : 0;
  // The gold band takes the place of the headpiece, so the initial headpiece is passed along in a
  // part of its own. The comparison uses the appearance id resolved above.
  if (look[Key.toukui] === FASHION_GOLD_BAND)
    look[Key.goldBand] = GetInitShowDataByKungfu(info.kungfuId ?? 0, info.subJob ?? 0)[Key.toukui] ?? 0;
  return look;
}

/**
 * Builds new maps on each call, so a caller may fill them without changing another look. No pet is
 * 0, but no pet soul is -1.
 */
export const CreateEmptyShowInfo = (kungfuId: number, subJob: number): ShowInfo => ({
  dbid: '',
  serverId: 0,
  serverName: '',
  name: '',
  level: 1,
  power: 0,
  stage: 1,
  kungfuId,
  subJob,
  petId: 0,
  petSoulId: -1,
  artifactId: 0,
  fate: 0,
  equipMap: {},
  fashionMap: {},
});

interface Detail extends Omit<ShowInfo, 'equipMap'> {
  equip?: Record<number, { id: number }>;
  pet?: ({ id: number; slot: number } | null)[];
  artifact?: Record<number, { id: number }>;
  petSoul?: { petSouls: { id: number }[] };
}

/** Converts a player's details to his look. */
export function DetailInfoToShowInfo(detail: Detail): ShowInfo {
  const tables = GameModules.Config;
  const equipMap: Record<number, number> = {};
  for (const { id } of Object.values(detail.equip ?? {})) {
    const row = tables.AssetsConfig?.[id];
    // Keeps equipment that has a subType and whose param names an existing fashion; the rest
    // cannot change the look. The item id is stored, and FashionIdToShowId resolves it later.
    if (row?.subType && tables.FashionConfig?.[row.param ?? 0]) equipMap[row.subType] = id;
  }
  const { dbid, serverId, serverName, name, level, power, kungfuId, subJob } = detail;
  return {
    dbid,
    serverId,
    serverName,
    name,
    level,
    power,
    kungfuId,
    subJob,
    equipMap,
    petId: detail.pet?.find((pet) => pet?.slot === -1)?.id ?? 0,
    artifactId: detail.artifact?.[1]?.id ?? 0,
    petSoulId: detail.petSoul?.petSouls[0]?.id ?? -1,
    fashionMap: { ...detail.fashionMap },
    fate: 0,
  };
}

// ---- pets

const PET = 6;
/**
 * A stored 0 under this key or the one above hides the soul or the pet. A missing entry is read as
 * -1 and leaves it visible.
 */
const PET_SOUL = 40;

/** Visible pet of a player; 0 if there is none or it is hidden. */
export const getShowPetIdPlayer = ({ petId = 0, fashionMap }: Partial<ShowInfo>): number =>
  (fashionMap?.[PET] ?? -1) === 0 ? 0 : petId;

export const getPetSoulIdByShowInfo = ({ petSoulId = -1, fashionMap }: Partial<ShowInfo>): number =>
  (fashionMap?.[PET_SOUL] ?? -1) === 0 ? -1 : petSoulId;

/** File of a pet's figure. */
export function getPetOrPetSoulShowRes(petId: number, petSoulId: number): string {
  const config = GameModules.Config;
  // A positive soul id takes precedence over the pet. If its row is missing the result is empty,
  // without falling back to the pet.
  const row = petSoulId > 0 ? config.PetSoulConfig?.[petSoulId] : config.PetConfig?.[petId];
  return row ? ResDataPath.GetAppearanceById(row.appearId) : '';
}
