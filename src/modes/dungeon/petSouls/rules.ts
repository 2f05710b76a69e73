import type { Rows } from '../../../core/config/rows';
import type { Stack } from '../../../ui/rows';
import { DungeonConst } from './gourds';

/** State of a wild soul. */
export enum SoulState {
  Free = 0,
  Caught = 10,
  Fled = 20,
}

/** Result from which a soul is caught. Lower results give the number of lit flames. */
export const CAUGHT = 3;

interface CallRow {
  /** Price if the incense is missing. */
  consume: Stack;
  /** Number of souls, and seconds until they leave. */
  count: number;
  seconds: number;
  /** Quality → weight. */
  weights: Record<number, number>;
}

export interface CatchTables {
  /** By quality of the soul, then of the gourd: probability of a catch in 1/10000. */
  PetSoulCatchRateConfig?: Rows<Rows<{ catchQuality: number; showRate: number }>>;
  /** By quality and number of failures: probability of fleeing, and its level from 1 to 4. */
  PetSoulEscapeRateConfig?: Rows<Rows<{ escapeStatus: number; rate: number }>>;
  /** By incense id. */
  PetSoulCallRateConfig?: Rows<CallRow>;
  /** Crafting recipes by kind, as ids of shop entries. */
  PetSoulItemSynthesisTypeConfig?: Rows<{ name: number; type: number; goodsId: number[] }>;
  /** Loyalty that guarantees the next catch. */
  PetSoulQualityConfig?: Rows<{ point: number }>;
}

const ALWAYS = 10_000;

/** The quality of a gourd; 0 for other items. */
export const gourdQuality = (item: number): number =>
  Number(Object.entries(DungeonConst.PetSoul_local_config).find(([, gourd]) => gourd?.itemId === item)?.[0] ?? 0);

export const loyaltyNeeded = ({ PetSoulQualityConfig }: CatchTables, quality: number): number =>
  PetSoulQualityConfig?.[quality]?.point ?? 0;

/** Probability of catching a soul of this quality with a gourd. */
export const catchRate = ({ PetSoulCatchRateConfig }: CatchTables, quality: number, gourd: number): number =>
  Object.values(PetSoulCatchRateConfig?.[quality] ?? {}).find((row) => row?.catchQuality === gourd)?.showRate ?? 0;

/** Result of a throw: grade from 0 to 3, and the new loyalty. Full loyalty guarantees the catch. */
export function throwGourd(
  tables: CatchTables,
  random: () => number,
  { quality, loyalty }: { quality: number; loyalty: number },
  gourd: number,
): { result: number; loyalty: number } {
  const most = loyaltyNeeded(tables, quality);
  const isLoyal = most > 0 && loyalty >= most;
  if (isLoyal || random() * ALWAYS < catchRate(tables, quality, gourd)) return { result: CAUGHT, loyalty: 0 };
  const result = Math.floor(random() * CAUGHT);
  return { result, loyalty: Math.min(most, loyalty + result + 1) };
}

const escapes = ({ PetSoulEscapeRateConfig }: CatchTables, quality: number) => PetSoulEscapeRateConfig?.[quality] ?? {};

/** Probability of fleeing after another failure, in 1/10000. */
export const escapeRate = (tables: CatchTables, quality: number, round: number): number =>
  escapes(tables, quality)[round]?.rate ?? 0;

/** Probability that the soul escapes, as a level from 1 to 4. */
export const escapeStatus = (tables: CatchTables, quality: number, round: number): number =>
  escapes(tables, quality)[round]?.escapeStatus ?? 1;

/** Next row for the number of failures, limited to the last one in the table. */
export const nextRound = (tables: CatchTables, quality: number, round: number): number =>
  escapes(tables, quality)[round + 1] ? round + 1 : round;
