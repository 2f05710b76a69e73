/*
 * Builds the entries of the preview tool and applies a chosen one to a look. toolEntries picks a
 * source by tab, marks the worn entry, removes duplicates and sorts; withEntry takes the id of
 * such an entry and returns a new look. Suits have no id of their own here: they are recognised by
 * appearance ids that share everything but the last digit. Nothing is stored between calls.
 */
import { records } from '../../../core/config/rows';
import { GameConst } from '../../../core/constants/GameConst';
import { GameModules } from '../../../core/modules/GameModules';
import { ShowDataKey as Key, type ShowData } from '../../../ui/spine';
import { isLinkageSuit } from '../../looks/suits';
import { type WearRow, wearRow } from '../../looks/tables';
import { emptyPicture, iconFor } from '../cells';

/** An item for the preview figure. */
export interface ToolEntry {
  /**
   * An appearance id, except in the outfit tab, where it is the appearance id without its last
   * digit.
   */
  id: number;
  icon: string;
  select?: boolean;
}

/** Key of the outfit tab. It is not used by any single part. */
export const SUIT = Key.gender;

/** Ids of the initial clothes. */
const PLAIN = [3020, 3021];
const [HELMET, BODY] = [302, 303];
const FIRST_OF_BOTH = 2;

/** Ids of related appearances differ only in the last digit. */
const groupOf = (id: number): number => Math.floor(id / 10);

/**
 * Goes from the enum value to its name, and from the name to the type used in FashionConfig.
 */
const typeOf = (part: Key): number => GameConst.ShowTypeToFashionType[Key[part]];

function skins(type: number): WearRow[] {
  const rows = records(GameModules.Config.FashionConfig).filter((row): row is WearRow => row?.type === type);
  // Leaves out the initial clothes: item 30201 belongs to group 3020 and is dropped.
  return rows.filter(({ itemId }) => !PLAIN.includes(groupOf(itemId)));
}

/** The appearance of a skin for a gender. Most skins have one for both. */
const lookOf = ({ appearIds }: WearRow, gender: number): number =>
  gender === 1 && appearIds.length === FIRST_OF_BOTH ? appearIds[1] : appearIds[0];

/**
 * Each body piece stands for its suit: appearance 12345 becomes entry 1234. Several colours may
 * give the same id; toolEntries merges them.
 */
const suits = (gender: number): ToolEntry[] =>
  skins(BODY).map((row) => ({ id: groupOf(lookOf(row, gender)), icon: iconFor(row.itemId) }));

function faces(gender: number): ToolEntry[] {
  // The table is nested by job, so its rows are flattened before filtering.
  const rows = records(GameModules.Config.RoleGenderConfig).flatMap((jobs) => Object.values(jobs ?? {}));
  return rows.flatMap((row) =>
    row && row.gender === gender && row.id !== 2
      ? [{ id: row.faceShow, icon: iconFor(row.initShows.find((id) => wearRow(id)?.type === HELMET) ?? 0) }]
      : [],
  );
}

/** Equipment with different appearances. Owned pieces are preferred. */
function equipment(part: Key, gender: number): ToolEntry[] {
  const { FashionModel: looks } = GameModules;
  // Pieces of linkage suits are collected first and then skipped in the loop below.
  const linked = new Set(
    records(GameModules.Config.FashionDressConfig).flatMap((row) =>
      row && isLinkageSuit(row.id) ? looks.GetSuitFashions(row.id) : [],
    ),
  );
  const byIcon = new Map<string, WearRow>();
  for (const row of skins(typeOf(part))) {
    if (linked.has(row.id)) continue;
    const icon = GameModules.Config.AssetsConfig?.[row.itemId]?.icon ?? '';
    // The first row with a picture is kept until an owned one replaces it. If several are owned,
    // the last one wins.
    if (!byIcon.has(icon) || looks.IsFashionActive(row.id)) byIcon.set(icon, row);
  }
  return [...byIcon.values()].map((row) => ({ id: lookOf(row, gender), icon: iconFor(row.itemId) }));
}

/**
 * Parts that have their own config table in addition to their skins.
 */
const GROWN = { [Key.wing]: 'FormationConfig', [Key.sword]: 'SwordConfig', [Key.spirit]: 'SpiritConfig' } as const;

function grown(part: keyof typeof GROWN): ToolEntry[] {
  // The keys of these tables are used as item ids for the icons. Skins and own rows are listed
  // together, after an entry with id -1 and an empty picture.
  const own = Object.entries(GameModules.Config[GROWN[part]] ?? {});
  return [
    { id: -1, icon: emptyPicture(0) },
    ...skins(typeOf(part)).map((row) => ({ id: row.appearIds[0], icon: iconFor(row.itemId) })),
    ...own.map(([id, row]) => ({ id: row!.appearId, icon: iconFor(Number(id)) })),
  ];
}

/** Items of a tab sorted by id, each appearance once. */
export function toolEntries(part: Key, look: ShowData): ToolEntry[] {
  const gender = look[Key.gender] ?? 0;
  const entries =
    part === SUIT
      ? suits(gender)
      : part === Key.lian
        ? faces(gender)
        : part in GROWN
          ? grown(part as keyof typeof GROWN)
          : equipment(part, gender);
  // The worn suit is recognised by the body piece alone: appearance 12345 marks suit 1234.
  const shown = part === SUIT ? groupOf(look[Key.shenti] ?? 0) : look[part];
  // If an id occurs twice, the later entry replaces the earlier one. The order of the map does not
  // matter because the result is sorted.
  const looks = new Map(entries.map((entry) => [entry.id, { ...entry, select: entry.id === shown }]));
  return [...looks.values()].sort((a, b) => a.id - b.id);
}

/** The looks that belong to a suit, by part. */
function getSuitFashions(suit: number): ShowData {
  const parts = [Key.wuqi, Key.toukui, Key.shenti, Key.tui];
  const find = (part: Key) => skins(typeOf(part)).flatMap(({ appearIds }) => appearIds);
  return Object.fromEntries(
    parts.flatMap((part) => {
      // A part without a matching appearance is left out of the result, so withEntry keeps what
      // the figure wore there.
      const id = find(part).find((id) => groupOf(id) === suit);
      return id ? [[part, id]] : [];
    }),
  );
}

/** Returns the appearance with another item to try on. */
export function withEntry(look: ShowData, part: Key, id: number): ShowData {
  // Must be tested first: SUIT is the gender key, and the general case below would write the suit
  // id into the gender.
  if (part === SUIT) return { ...look, ...getSuitFashions(id) };
  if (part !== Key.lian) return { ...look, [part]: id };
  const rows = records(GameModules.Config.RoleGenderConfig).flatMap((jobs) => Object.values(jobs ?? {}));
  // A face belongs to one gender, so the figure takes it over. An unknown face leaves the gender
  // unchanged.
  const gender = rows.find((row) => row?.faceShow === id)?.gender ?? look[Key.gender];
  return { ...look, [part]: id, [Key.gender]: gender };
}
