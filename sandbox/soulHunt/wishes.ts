import type { SoulInfo } from '../../src/growth/petSouls/messages';
import type { Context } from '../core/Context';
import { dayOf } from '../core/days';

type Wishes = Pick<SoulInfo, 'wishId' | 'wishCount' | 'wishCountMax'>;

/** Number of wishes per quality and week. */
const EACH = 1;
/** Days are counted from a Thursday. */
const weekOf = (now: number): number => Math.floor((dayOf(now) + 3) / 7);

export const qualitiesOf = (context: Context): number[] => context.tables.PetSoulBaseConfig?.privilegeQuality ?? [];

/** Resets the wishes in a new week. Returns true if there are any. */
export function renewWishes(context: Context): boolean {
  const { soulHunt } = context.player;
  const week = weekOf(context.now);
  if (!soulHunt.canWish || soulHunt.week === week) return false;
  soulHunt.week = week;
  soulHunt.wishCount = Object.fromEntries(qualitiesOf(context).map((quality) => [quality, EACH]));
  return true;
}

export const wishesOf = ({ player: { soulHunt } }: Context): Wishes => ({
  wishId: { ...soulHunt.wishId },
  wishCount: { ...soulHunt.wishCount },
  wishCountMax: soulHunt.canWish ? EACH : 0,
});

/** The wished soul of a quality; 0 for none. */
export const wishFor = ({ player: { soulHunt } }: Context, quality: number): number =>
  (soulHunt.wishCount[quality] ?? 0) > 0 ? (soulHunt.wishId[quality] ?? 0) : 0;

/** Marks a wish as fulfilled. */
export function fulfil({ player: { soulHunt } }: Context, quality: number): void {
  soulHunt.wishCount[quality]--;
  soulHunt.wishId[quality] = 0;
}
