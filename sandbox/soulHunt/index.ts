/*
 * Runs the hunt for wild souls, from calling them with incense to catching them with gourds.
 * `petSoulSummon` stores the drawn souls and their end time in `player.soulHunt`, and
 * `petSoulCatch` looks them up there by position and changes their state. Loyalty is kept by kind
 * of soul and outlasts a summoning. Wishes come with a purchase, influence the draw in `callSouls`
 * and are used up by a catch.
 */
import { System } from '../../src/core/ids';
import type { SentSummon, SoulInfo } from '../../src/growth/petSouls/messages';
import { newSoul, soulRow } from '../../src/growth/petSouls/rules';
import {
  CAUGHT,
  escapeRate,
  gourdQuality,
  loyaltyNeeded,
  nextRound,
  SoulState,
  throwGourd,
} from '../../src/modes/dungeon/petSouls/rules';
import type { Context } from '../core/Context';
import { type Feature, Refusal } from '../core/Feature';
import { ids, real, whole } from '../core/fields';
import { pick } from '../core/pick';
import { give, type Stack, take } from '../items/counts';
import { fulfil, qualitiesOf, renewWishes, wishesOf, wishFor } from './wishes';

declare module '../core/records' {
  interface Player {
    /** Summoned wild souls, and the player's loyalty by kind. */
    soulHunt: {
      summon: SentSummon[];
      /** Time in ms at which they leave. */
      until: number;
      loyalty: Record<number, number>;
      /** The player has visited the hunting ground before. The first incense is free. */
      isKnown?: boolean;
      canWish: boolean;
      /** Week of the wishes; by quality the wished soul, and the number of fulfilled wishes. */
      week: number;
      wishId: Record<number, number>;
      wishCount: Record<number, number>;
    };
  }
}

const WOOD = 200_021;
const WISH_OFFER = 11_000_021;
const WISH_PRIVILEGE = 44;
const SAND = 27_030;
/**
 * Handed out once, at the first `petSoulWood` request.
 */
const WELCOME: Stack[] = [
  { id: 258, count: 2 },
  { id: 27_021, count: 10 },
];
/**
 * Escape rates are in ten-thousandths. At a rate of 2500 a soul flees if the random number is
 * below 0.25.
 */
const ALWAYS = 10_000;
const MOST_ID = 2 ** 31;
const MOST_PIXELS = 1e5;
/** Movement speed on the hunting ground. */
const SPEED = 5000;

const isOpen = ({ player }: Context): boolean => player.unlock.unlocked.includes(System.PetSouls);
const check = (context: Context): void => {
  if (!isOpen(context)) throw new Refusal('宠魂尚未开启');
};
/**
 * An unknown soul has quality 0.
 */
const qualityOf = (context: Context, id: number): number => soulRow(context.tables, id)?.quality ?? 0;

/** Hunting data for the client at login. */
export function huntOf(context: Context): Omit<SoulInfo, 'dailyReward'> & { loyalty: Record<number, number> } {
  // Must run before `wishesOf`, or the first login of a week would show last week's counts.
  renewWishes(context);
  const { summon, until, loyalty } = context.player.soulHunt;
  return { summon, summonEndTime: until, loyalty, ...wishesOf(context) };
}

/** Draws the souls attracted by an incense. The first one of a quality is the wished one. */
function callSouls(context: Context, incense: number): SentSummon[] {
  const tables = context.tables;
  // The row is known to exist, because `petSoulSummon` refuses an incense without one before it
  // calls this.
  const { count, weights } = tables.PetSoulCallRateConfig![incense]!;
  const kinds = Object.values(tables.PetSoulConfig ?? {}).flatMap((row) => row ?? []);
  const qualities = Object.keys(weights).map(Number);
  const places = tables.MapConfig?.[WOOD]?.bornPoints;
  const wished = new Set<number>();
  // Each soul takes its own place, so there are never more souls than places: a count of 5 with 3
  // places gives 3 souls at positions 0 to 2. The position later identifies the soul in
  // `petSoulCatch`.
  return Array.from({ length: Math.min(count, places?.length ?? 0) }, (_, pos) => {
    const quality = pick(context.random, qualities, (each) => weights[each]);
    // A wish applies once per summoning and quality. Further souls of that quality are drawn from
    // all kinds of it, and may still be the wished one by chance.
    const wish = wished.has(quality) ? 0 : wishFor(context, quality);
    wished.add(quality);
    const id =
      wish ||
      pick(
        context.random,
        kinds.filter((kind) => kind.quality === quality),
      ).id;
    const maxLoyalty = loyaltyNeeded(tables, quality);
    return { ...newSoul(tables, id)!, pos, state: SoulState.Free, round: 0, maxLoyalty };
  });
}

/** Returns a new soul, or its value in items if the player already has it. */
function bring(context: Context, id: number): Stack[] {
  // Whether the soul was new shows in `petSouls`: if nothing is listed there, the items are what
  // the player got instead.
  const { petSouls = [], items } = give(context, [{ id, count: 1 }]);
  return petSouls.length ? [{ id, count: 1 }] : items;
}

/** The wood where wild souls are called and caught. */
export const soulHunt: Feature = {
  prepare(player) {
    player.soulHunt ??= {
      summon: [],
      until: 0,
      loyalty: {},
      canWish: false,
      week: 0,
      wishId: {},
      wishCount: {},
    };
  },
  newDay(context) {
    // `renewWishes` returns true just once a week, so on other days nothing is pushed.
    if (renewWishes(context)) context.push('petSoulWishes', wishesOf(context));
    return undefined;
  },
  bought(context, { shopId }) {
    if (shopId !== WISH_OFFER) return;
    // Must be set first, as `renewWishes` does nothing without it. The stored week starts at 0, so
    // a first purchase fills the counts at once. Another purchase in the same week does not refill
    // them.
    context.player.soulHunt.canWish = true;
    renewWishes(context);
    context.push('petSoulWishes', wishesOf(context));
    context.push('privilegeItems', { [WISH_PRIVILEGE]: 1 });
  },
  entersMap(context, mapId) {
    if (mapId === WOOD) check(context);
    return undefined;
  },
  onMap: (_, mapId) => (mapId === WOOD ? { speedUp: SPEED } : {}),
  requests: {
    /** The player is already on the map. From now on he also sees the others there. */
    petSoulWood(context, { x, y }) {
      check(context);
      const { player } = context;
      player.map = { mapId: WOOD, x: real(x, 0, MOST_PIXELS), y: real(y, 0, MOST_PIXELS), seen: [] };
      if (!player.soulHunt.isKnown) give(context, WELCOME);
      player.soulHunt.isKnown = true;
      return {};
    },
    petSoulSummon(context, fields) {
      check(context);
      const { soulHunt } = context.player;
      const id = whole(fields.id, 1, MOST_ID);
      const row = context.tables.PetSoulCallRateConfig?.[id];
      if (!row) throw new Refusal('它不能引来宠魂');
      // Paid before the draw, so a player who cannot pay keeps the souls of his previous
      // summoning. With `trans` 1 he pays the price of the incense instead of the incense itself.
      take(context, [fields.trans === 1 ? row.consume : { id, count: 1 }]);
      // Replaces the previous summoning, including souls that are still free.
      soulHunt.summon = callSouls(context, id);
      soulHunt.until = context.now + row.seconds * 1000;
      return { summon: soulHunt.summon, loyalty: soulHunt.loyalty, summonEndTime: soulHunt.until };
    },
    petSoulCatch(context, fields) {
      check(context);
      const tables = context.tables;
      const { soulHunt } = context.player;
      const item = whole(fields.id, 1, MOST_ID);
      const gourd = gourdQuality(item);
      const soul = soulHunt.summon.find(({ pos }) => pos === fields.pos);
      // All these checks come before the gourd is taken, so a refused throw costs nothing. A soul
      // is already gone at the exact moment `until`.
      if (!gourd || !soul || soul.state !== SoulState.Free || soulHunt.until <= context.now)
        throw new Refusal('宠魂已经离去');
      take(context, [{ id: item, count: 1 }]);
      const quality = qualityOf(context, soul.id);
      const { result, loyalty } = throwGourd(
        tables,
        context.random,
        { quality, loyalty: soulHunt.loyalty[soul.id] ?? 0 },
        gourd,
      );
      // Stored after every throw, whether it succeeds or not. The next soul of this kind starts
      // from this value, even in a later summoning.
      soulHunt.loyalty[soul.id] = loyalty;
      let rewards: Stack[] = [];
      if (result === CAUGHT) {
        soul.state = SoulState.Caught;
        rewards = bring(context, soul.id);
        // Compares with the current wish, so a wished soul that was drawn by chance fulfils it
        // too. Without an open wish `wishFor` returns 0, which matches no soul.
        if (wishFor(context, quality) === soul.id) fulfil(context, quality);
      } else if (context.random() * ALWAYS < escapeRate(tables, quality, soul.round)) {
        soul.state = SoulState.Fled;
        // A soul that flees leaves sand according to its quality: 8 for quality 6, 10 for quality
        // 7.
        rewards = give(context, [{ id: SAND, count: 2 * (quality - 2) }]).items;
      } else soul.round = nextRound(tables, quality, soul.round);
      // Read after `fulfil`, so that the reply already shows the used wish.
      const { wishId, wishCount } = wishesOf(context);
      return { catchData: soul, loyalty, result, rewards, wishId, wishCount };
    },
    petSoulWish(context, fields) {
      const { soulHunt } = context.player;
      for (const id of ids(fields.ids, 10)) {
        const quality = qualityOf(context, id);
        // The count is missing before the purchase and 0 after the wish is fulfilled; both are
        // refused. A wish that is still open can be changed, and of two ids with the same quality
        // the later one counts.
        if (!qualitiesOf(context).includes(quality) || !soulHunt.wishCount[quality]) throw new Refusal('无法许愿');
        soulHunt.wishId[quality] = id;
      }
      return wishesOf(context);
    },
  },
};
