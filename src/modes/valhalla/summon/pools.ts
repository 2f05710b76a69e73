import type { Stack } from '../../../ui/rows';
import { returnOf } from '../heroes/growing';
import { elementOf, LEGEND, type PoolState, qualityOf, type ValhallaTables, valuesOf } from '../heroes/rules';

export interface PoolRow {
  /** What one summon costs, and what is paid where that is short. */
  cost: Stack;
  diamondCost: Stack;
  /** The qualities that the player can wish for. */
  qualityId: number[];
  /** Quality → how likely it comes, in ten-thousandths: of a single one, and with the sure ones counted in. */
  callRateShow1: Record<number, number>;
  callRateShow2: Record<number, number>;
  /** After so many without the best quality the next one is of it. */
  sure: number;
}

export interface PoolTables extends ValhallaTables {
  ValhallaCallConfig?: Record<number | string, PoolRow | undefined>;
}

/** How many heroes one summon brings, and how often the second button summons. */
export const [HEROES, MANY] = [5, 5];
export const WISHES = 5;
/** Up to these qualities heroes can turn into crystals as they come; 0 keeps all. */
export const SPARED = [0, 3, 4, 5, 6, 7];
const ALWAYS = 10_000;

export const poolRow = ({ ValhallaCallConfig }: PoolTables, pool: number): PoolRow | undefined =>
  ValhallaCallConfig?.[pool];
export const newPool = (): PoolState => ({ wish: [], count: 0 });

export const bestOf = ({ callRateShow1 }: PoolRow): number => Math.max(...Object.keys(callRateShow1).map(Number));

/** So many from now, at the latest, one of the best quality comes. */
export const untilSure = ({ sure }: PoolRow, count: number): number => Math.max(1, sure - count + 1);

/** How likely the next one is of the best quality. */
export const bestRate = (row: PoolRow, count: number): number =>
  untilSure(row, count) === 1 ? ALWAYS : (row.callRateShow1[bestOf(row)] ?? 0);

/** Who can come with a quality. */
export const kindsOf = (tables: ValhallaTables, quality: number): number[] =>
  valuesOf(tables.ValhallaConfig).flatMap((row) =>
    row.quality === quality && quality < LEGEND && !row.special ? [row.id] : [],
  );

/** Who comes next. The element is drawn first; a hero of it that is wished for comes before all others of its quality. */
export function drawHero(tables: PoolTables, row: PoolRow, state: PoolState, random: () => number): number {
  let left = random() * ALWAYS;
  const drawn = Object.entries(row.callRateShow1).find(([, rate]) => {
    left -= rate;
    return left < 0;
  });
  const quality = untilSure(row, state.count) === 1 ? bestOf(row) : Number(drawn?.[0] ?? bestOf(row));
  const all = kindsOf(tables, quality);
  const elements = [...new Set(all.map((id) => elementOf(tables, id)))];
  const element = elements[Math.floor(random() * elements.length)];
  const kinds = all.filter((id) => elementOf(tables, id) === element);
  const wished = kinds.find((id) => row.qualityId.includes(quality) && state.wish.includes(id));
  const any = kinds[Math.floor(random() * kinds.length)];
  return wished ?? any ?? 0;
}

/** The same list with wishes that the pool cannot fulfil left out, and one of each element. */
export function wishes(tables: PoolTables, row: PoolRow, ids: readonly number[]): number[] {
  const elements = new Set<number>();
  return ids.filter((id) => {
    const kind = tables.ValhallaConfig?.[id];
    const fits = kind && row.qualityId.includes(kind.quality) && !kind.special && !elements.has(kind.type);
    if (fits) elements.add(kind.type);
    return fits;
  });
}

/** Tickets first; what they do not cover is paid in the other way, summon by summon. */
export function summonCosts({ cost, diamondCost }: PoolRow, times: number, held: (id: number) => number): Stack[] {
  const tickets = Math.min(times, Math.floor(held(cost.id) / cost.count));
  const others = times - tickets;
  return [
    ...(tickets ? [{ id: cost.id, count: cost.count * tickets }] : []),
    ...(others ? [{ id: diamondCost.id, count: diamondCost.count * others }] : []),
  ];
}

/** What a hero turns into as it comes, when the player wants that. The first one of a kind always stays. */
export const turnsInto = (tables: ValhallaTables, id: number, isNew: boolean, upTo: number): Stack | undefined =>
  isNew || qualityOf(tables, id) > upTo ? undefined : returnOf(tables, qualityOf(tables, id));
