import { expect, test } from 'vitest';
import { startInProcess } from '../sandbox/testing/inProcess';
import type { WearRow } from '../src/role/looks/tables';
import type { AssetsRow } from '../src/ui/rows';
import { gather } from '../tools/build/gather';

/** Items whose use is only in the code, by feature. Their ids are in no column for prices. */
const usedInCode: Record<string, readonly number[]> = {
  arena: [10],
  auction: [113],
  bloodlines: [213],
  board: [85, 86, 87],
  box: [6],
  doubleTower: [83],
  dungeon: [27_024],
  fishing: [65, 70],
  homeland: [226],
  horseRace: [414, 416, 417],
  island: [183, 184, 187, 188, 189, 190, 301],
  knives: [115],
  land: [27, 28, 29, 31, 32, 100, 102, 103, 104],
  looks: [800],
  mine: [58, 59],
  pagoda: [105],
  pets: [24, 25, 26],
  recharge: [1001, 1002],
  teamfight: [163],
  topArena: [181],
  vortex: [214, 215],
};

/** Columns that name what the player needs for something. */
const NEEDED =
  /cost|consume|price|swap|exchange|need|open|call|piece|ticket|pellet|pay|material$|quenchSelect|item(Ids?)?$|use$/i;
/** Smaller numbers in a column or at the start of a row are rarely ids of items. */
const [LOWEST_IN_COLUMNS, LOWEST_OF_ROWS] = [100, 250];
const EQUIPMENT = 3;
/** Clothes with these types come with a suit or a piece of equipment. */
const CLOTHES = /^3\d\d$/;
/** The first sample item of the gallery for developers. Players never get these. */
const SAMPLES = 990_001;

type Tables = Awaited<ReturnType<typeof gather>>['tables'];

/** Items that tables name as a price or requirement, and items with a row in the table of a feature. */
function usedInTables(tables: Tables): Set<number> {
  const isItem = (id: number): boolean => id in tables.AssetsConfig;
  const used = new Set<number>();
  for (const [table, { ...rows }] of Object.entries(tables)) {
    if (table === 'AssetsConfig') continue;
    const columns = new Map<string, number[]>();
    const visit = (value: unknown, column: string): void => {
      if (typeof value === 'number') columns.set(column, [...(columns.get(column) ?? []), value]);
      if (!value || typeof value !== 'object') return;
      if ('id' in value && !('name' in value) && NEEDED.test(column)) used.add(value.id as number);
      else
        for (const [key, inner] of Object.entries(value)) visit(inner, /^\d+$/.test(key) ? column : `${column}.${key}`);
    };
    visit(rows, '');
    for (const [column, numbers] of columns)
      if (NEEDED.test(column) && numbers.every((id) => !id || (id >= LOWEST_IN_COLUMNS && isItem(id))))
        for (const id of numbers) used.add(id);
    const ids = Object.keys(rows).map(Number);
    const items = ids.filter((id) => id >= LOWEST_OF_ROWS && isItem(id));
    if (!table.startsWith('Activity') && items.length > 0.8 * ids.length) for (const id of items) used.add(id);
  }
  return used;
}

/** Items that the server gives by itself, by feature. They are in no list of rewards. */
const givenByCode: Record<string, readonly number[]> = {
  auction: [5041, 5042],
  board: [87],
  box: [5063],
  fishing: [5301, 5501, 5901, 6201],
  homeland: [181_027, 181_028, 181_029, 181_030],
  island: [183],
  land: [33, 34],
  pets: [48],
  start: [5001],
};
/** Tables with ids and counts of other things than items. */
const WITHOUT_ITEMS = /^(TeamFightEffect|SynthTowerLevel|SurviveChapter|RebornSim\w*Entry)Config$/;
const [GEM, SMALL_GEMS] = [18, 5];
const isElfPiece = (id: number): boolean => id > 157_000 && id < 158_000;
/** Columns that list items which can be used for something, without a count. */
const HELPFUL = /^\.(itemIds|supportItems)$/;

test('every item that the bag shows, or that something costs, can be obtained, and every look that the wardrobe lists', async () => {
  const { tables, texts } = await gather();
  const items = tables.AssetsConfig as Record<number, AssetsRow>;
  const byCard = Object.values(tables.FishRodConfig as Record<number, { id: number; isPrivilege?: 1 }>)
    .filter(({ isPrivilege }) => isPrivilege)
    .map(({ id }) => id);
  const { dailyItems } = tables.PlantBaseConfig as { dailyItems: object };
  const refilled = Object.keys({ ...tables.AssetsRefreshConfig, ...dailyItems }).map(Number);
  const given = new Set([...Object.values(givenByCode).flat(), ...refilled, ...byCard]);
  const needed = new Set(
    Object.values(items).flatMap(({ id, type, ifShow }) => (ifShow && type !== EQUIPMENT ? id : [])),
  );
  for (const { id, type, showType = 1 } of Object.values(tables.FashionConfig as Record<number, WearRow>))
    if (showType === 1 && !CLOTHES.test(String(type))) needed.add(id);
  const fractions: string[] = [];
  for (const [table, { ...rows }] of Object.entries(tables)) {
    if (WITHOUT_ITEMS.test(table)) continue;
    const visit = (value: unknown, column: string): void => {
      if (typeof value === 'number' && value && HELPFUL.test(column)) needed.add(value);
      if (!value || typeof value !== 'object') return;
      const { id, count } = value as { id?: number; count?: number };
      if (id === undefined || count === undefined)
        for (const [key, inner] of Object.entries(value)) visit(inner, /^\d+$/.test(key) ? column : `${column}.${key}`);
      else if (NEEDED.test(column)) needed.add(id);
      else given.add(id);
      if (count && !Number.isInteger(count)) fractions.push(`${table}${column}: ${count}`);
    };
    visit(rows, '');
  }
  expect(fractions).toEqual([]);
  /** Large gems are merged from smaller ones, and elves that the player already has become pieces. */
  const isMade = (id: number) => (items[id]?.type === GEM && id % 100 > SMALL_GEMS) || isElfPiece(id);
  const missing = [...needed].filter((id) => id && id < SAMPLES && !given.has(id) && !isMade(id));
  expect(missing.map((id) => `${texts[items[id]?.name]} (${id})`)).toEqual([]);
});

test('every item that the bag shows has a use', async () => {
  const { tables, texts } = await gather();
  const { features } = startInProcess({ tables });
  const used = usedInTables(tables);
  for (const id of Object.values(usedInCode).flat()) used.add(id);
  /** Equipment, pets and the like are worn or raised. */
  const hasRecord = (type = 1): boolean => type === EQUIPMENT || features.some(({ arrivals }) => arrivals?.[type]);
  const unused = Object.values(tables.AssetsConfig as Record<number, AssetsRow>).filter(
    ({ id, ifShow, type }) =>
      ifShow && id < SAMPLES && !used.has(id) && !(id in tables.AssetsUseConfig) && !hasRecord(type),
  );
  expect(unused.map(({ id, name }) => `${texts[name]} (${id})`)).toEqual([]);
});
