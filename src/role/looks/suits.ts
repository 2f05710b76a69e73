import { type Rows, records } from '../../core/config/rows';
import { GameConst } from '../../core/constants/GameConst';
import { GameModules } from '../../core/modules/GameModules';
import type { SuitRow, VariantRow } from './tables';

export interface SuitId {
  suitId: number;
  dyeing: number;
}

const { ESuitType, INITIAL_ROLE_SUIT } = GameConst;
const BODY = 303;

export const suitRow = (id: number): SuitRow | undefined => GameModules.Config.FashionDressConfig?.[id];
export const isLinkageSuit = (id: number): boolean => suitRow(id)?.isSuit === ESuitType.linkage;
export const isCompleteSuit = (id: number): boolean => !!suitRow(id)?.isComplete;

/** Colours or levels of an outfit. */
export function variantsOf(id: number): Rows<VariantRow> {
  const tables = GameModules.Config;
  const byKind = [tables.FashionColorConfig, tables.FashionDressLevelConfig, tables.FashionChangeColorConfig];
  return byKind[suitRow(id)?.isSuit ?? ESuitType.normal]?.[id] ?? {};
}

export const variantRow = (id: number, dyeing = 0): VariantRow | undefined => variantsOf(id)[dyeing];

/** The first colour or level of an outfit. Their numbers start at 0 or 1. */
export const firstVariant = (id: number): number => Number(Object.keys(variantsOf(id))[0] ?? 0);

/** Fashion types in which the worn outfit does not allow skins. */
export const getSuitBanTypes = (id: number, level: number): number[] => [...(variantRow(id, level)?.banTypeIds ?? [])];

/** Pieces of an outfit. Initial clothes depend on the player's kung-fu, or on the given one. */
export function GetSuitFashions(id: number, dyeing = 0, job = -1, variant = -1): number[] {
  if (id !== INITIAL_ROLE_SUIT) return variantRow(id, dyeing)?.fashionIds ?? [];
  const { kungfuId, subJob } = GameModules.RoleModel ?? {};
  const rows =
    GameModules.Config.FashionColorPlayerConfig?.[job < 0 ? kungfuId : job]?.[variant < 0 ? subJob : variant];
  return rows?.[dyeing]?.fashionIds ?? [];
}

export const everySuit = (): SuitId[] =>
  records(GameModules.Config.FashionDressConfig).flatMap((row) =>
    Object.keys(variantsOf(row!.id)).map((dyeing) => ({ suitId: row!.id, dyeing: Number(dyeing) })),
  );

/** The pieces of a suit by kind, in the format of an appearance. */
export function CreateSuitFashionData(id: number, dyeing: number, job = -1, variant = -1): Record<number, number> {
  const pieces = GetSuitFashions(id, dyeing, job, variant);
  return Object.fromEntries(pieces.map((piece) => [GameModules.Config.FashionConfig?.[piece]?.type ?? 0, piece]));
}

/** Body piece → possible suits. Cached. */
let byBody: Map<number, SuitId[]> | undefined;

function suitsOfBody(body: number, job: number, variant: number): SuitId[] {
  if (!byBody) {
    byBody = new Map();
    for (const suit of everySuit()) {
      if (suit.suitId === INITIAL_ROLE_SUIT) continue;
      const piece = CreateSuitFashionData(suit.suitId, suit.dyeing)[BODY];
      if (piece) byBody.set(piece, [...(byBody.get(piece) ?? []), suit]);
    }
  }
  const initial = everySuit().filter(
    ({ suitId, dyeing }) =>
      suitId === INITIAL_ROLE_SUIT && CreateSuitFashionData(suitId, dyeing, job, variant)[BODY] === body,
  );
  return [...(byBody.get(body) ?? []), ...initial];
}

/** The suit that an appearance contains completely, with its highest variant. */
export function wornSuit(fashionMap: Record<number, number> | undefined, job: number, variant: number): SuitId {
  const found = suitsOfBody(fashionMap?.[BODY] ?? 0, job, variant).filter(({ suitId, dyeing }) =>
    Object.entries(CreateSuitFashionData(suitId, dyeing, job, variant)).every(
      ([type, piece]) => fashionMap?.[Number(type)] === piece,
    ),
  );
  return found.sort((a, b) => b.dyeing - a.dyeing)[0] ?? { suitId: 0, dyeing: 0 };
}
