import type { Rows } from '../../../core/config/rows';
import type { Stack } from '../../../ui/rows';
import { DungeonConst } from './gourds';

/** What becomes of a wild soul. */
export enum SoulState {
  Free = 0,
  Caught = 10,
  Fled = 20,
}

/** How a throw ends: below this so many fires less one have burned, from it on the soul is caught. */
export const CAUGHT = 3;

interface CallRow {
  /** What a call costs when the incense itself is missing. */
  consume: Stack;
  /** So many souls come, and stay for so many seconds. */
  count: number;
  seconds: number;
  /** Quality → how likely each of them has it. */
  weights: Record<number, number>;
}

export interface CatchTables {
  /** By the quality of the soul: how likely the gourd of each quality holds it, in ten-thousandths. */
  PetSoulCatchRateConfig?: Rows<Rows<{ catchQuality: number; showRate: number }>>;
  /** By quality, and by how often somebody has failed: how likely it flees then, and in words from 1 to 4. */
  PetSoulEscapeRateConfig?: Rows<Rows<{ escapeStatus: number; rate: number }>>;
  /** By the incense that calls them. */
  PetSoulCallRateConfig?: Rows<CallRow>;
  /** What can be made of what, by kind: entries of the shop. */
  PetSoulItemSynthesisTypeConfig?: Rows<{ name: number; type: number; goodsId: number[] }>;
  /** So much loyalty makes the next throw a sure one. */
  PetSoulQualityConfig?: Rows<{ point: number }>;
}

const ALWAYS = 10_000;

/** The quality of a gourd; 0 for anything else. */
export const gourdQuality = (item: number): number =>
  Number(Object.entries(DungeonConst.PetSoul_local_config).find(([, gourd]) => gourd?.itemId === item)?.[0] ?? 0);

export const loyaltyNeeded = ({ PetSoulQualityConfig }: CatchTables, quality: number): number =>
  PetSoulQualityConfig?.[quality]?.point ?? 0;

/** How likely a gourd holds a soul of a quality. */
export const catchRate = ({ PetSoulCatchRateConfig }: CatchTables, quality: number, gourd: number): number =>
  Object.values(PetSoulCatchRateConfig?.[quality] ?? {}).find((row) => row?.catchQuality === gourd)?.showRate ?? 0;

/** What a throw at a soul brings: the grade from 0 to 3, and the loyalty that is there afterwards. Who is loyal comes by himself. */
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

/** How likely it flees after another failure, in ten-thousandths. */
export const escapeRate = (tables: CatchTables, quality: number, round: number): number =>
  escapes(tables, quality)[round]?.rate ?? 0;

/** The same in words, from 1 to 4. */
export const escapeStatus = (tables: CatchTables, quality: number, round: number): number =>
  escapes(tables, quality)[round]?.escapeStatus ?? 1;

/** Each failure makes it shyer, up to the last round that the tables know. */
export const nextRound = (tables: CatchTables, quality: number, round: number): number =>
  escapes(tables, quality)[round + 1] ? round + 1 : round;
