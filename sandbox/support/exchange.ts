import { Right } from '../../src/guild/alliance/rules';
import type { Exchange } from '../../src/guild/support/messages';
import { changed, faceOf, type Guild, listeners, residentsOf, withRight } from '../alliance/guilds';
import { anybody } from '../bots/people';
import type { Context, WorldContext } from '../core/Context';
import { Refusal } from '../core/Feature';
import type { Player } from '../core/records';
import { countOf, give, type Reward, take } from '../items/counts';

/** A member offers some pieces for another one. The offered pieces stay with him until the exchange. */
interface Offer extends Omit<Exchange, 'summary'> {
  playerId: string;
  /** In ms. */
  time: number;
}

/** A wanted piece, and those that are given for it. */
export type Barter = Pick<Exchange, 'itemId' | 'exchanges'>;

declare module '../alliance/guilds' {
  interface Guild {
    offers?: Offer[];
  }
}

declare module '../core/Feature' {
  interface Feature {
    /** Runs for both players after they have exchanged pieces. */
    exchanged?(context: Context, partner: Player, given: number, received: number): void;
    /** Reason why a player cannot receive a piece now, if there is one. */
    refusesPiece?(context: Context, received: number): string | undefined;
    /** What a bot offers to the players in his guild. */
    barters?(context: WorldContext, players: readonly Player[]): Barter | undefined;
  }
}

const MOST_PIECES = 8;
const MINUTE = 60_000;
/** Delay in ms before a bot accepts a player's offer, and the longest additional delay. */
const [SOON, LATER] = [MINUTE, 4 * MINUTE];
/** Most open offers of bots, the pause between two of them, and how long one stays. */
const [FEW, PAUSE, STAYS] = [3, 3 * MINUTE, 40 * MINUTE];
const one = (id: number) => [{ id, count: 1 }];

function shown(context: WorldContext, { playerId, time, ...offer }: Offer): Exchange[] {
  const face = faceOf(context, playerId);
  if (!face) return [];
  const { playername: name, avatar, avatarFrame = 0, level } = face;
  return [{ ...offer, summary: { dbid: playerId, name, avatar, avatarFrame, level } }];
}

/** The exchange offers in the guild, the oldest first. */
export const offersOf = (context: WorldContext, { offers = [] }: Guild): Exchange[] =>
  offers.flatMap((offer) => shown(context, offer));

function remove(context: WorldContext, guild: Guild, { uid }: Offer): void {
  const open = changed(context, guild);
  open.offers = open.offers?.filter((offer) => offer.uid !== uid);
  context.tell(listeners(context, guild), 'guildExchangeGone', { uid });
}

/** Publishes an exchange offer in the guild. Each member can have one at a time. */
export function offerPieces(context: Context, itemId: number, pieces: readonly number[]): void {
  const guild = withRight(context, Right.Leave);
  const { id: playerId } = context.player;
  const exchanges = [...new Set(pieces)];
  if (guild.offers?.some((offer) => offer.playerId === playerId)) throw new Refusal('你已有一份交换在等回音');
  if (!exchanges.length || exchanges.length > MOST_PIECES || exchanges.includes(itemId))
    throw new Refusal('请选择1至8种用来交换的碎片');
  if (exchanges.some((id) => !countOf(context, id))) throw new Refusal('道具不足');
  publish(context, guild, playerId, { itemId, exchanges });
}

function publish(context: WorldContext, guild: Guild, playerId: string, barter: Barter): void {
  const offer: Offer = { uid: ++guild.said, playerId, time: context.now, ...barter };
  guild.offers = [...(guild.offers ?? []), offer];
  for (const exchange of shown(context, offer))
    context.tell(listeners(context, guild), 'guildExchangeNew', { exchange });
}

export function withdrawOffer(context: Context, guild: Guild): void {
  const own = guild.offers?.find(({ playerId }) => playerId === context.player.id);
  if (own) remove(context, guild, own);
}

const refusal = (context: Context, received: number): string | undefined =>
  context.server.features.map(({ refusesPiece }) => refusesPiece?.(context, received)).find((reason) => reason);

function tellExchanged(context: Context, partner: Player, given: number, received: number): void {
  for (const { exchanged } of context.server.features) exchanged?.(context, partner, given, received);
}

/** Accepts an offer: the player gives the wanted piece and receives the one he has chosen. */
export function exchange(
  context: Context,
  guild: Guild,
  { uid, chooseId }: { uid: number; chooseId: number },
): { rewardInfo: Reward } {
  const offer = guild.offers?.find((one) => one.uid === uid);
  const other = offer && anybody(context.server, offer.playerId);
  if (!offer || !other) throw new Refusal('这份交换已经不在了');
  if (other.id === context.player.id || !offer.exchanges.includes(chooseId)) throw new Refusal('无法交换');
  const reason = refusal(context, chooseId);
  if (reason) throw new Refusal(reason);
  // Bots have what they offer.
  const his = context.server.players.get(other.id) && context.of(other);
  if (his && !countOf(his, chooseId)) throw new Refusal('对方已用掉这种碎片，换一种吧');
  take(context, one(offer.itemId));
  if (his) {
    take(his, one(chooseId));
    give(his, one(offer.itemId));
    tellExchanged(his, context.player, chooseId, offer.itemId);
  }
  remove(context, guild, offer);
  tellExchanged(context, other, offer.itemId, chooseId);
  return { rewardInfo: give(context, one(chooseId)) };
}

// ---- bots

/** A bot accepts a player's offer. */
function accept(context: WorldContext, guild: Guild, offer: Offer, person: Player): void {
  const owner = context.server.players.get(offer.playerId);
  const his = owner && context.of(owner);
  if (!his || refusal(his, offer.itemId)) return;
  const [piece] = offer.exchanges.filter((id) => countOf(his, id)).sort((a, b) => countOf(his, b) - countOf(his, a));
  if (!piece) return;
  take(his, one(piece));
  give(his, one(offer.itemId));
  remove(context, guild, offer);
  tellExchanged(his, person, piece, offer.itemId);
}

/** Lets bots accept offers of players, and publish some themselves. */
export function barter(context: WorldContext, guild: Guild): void {
  const { now, random, server } = context;
  const people = residentsOf(context, guild);
  if (!people.length) return;
  const offers = guild.offers ?? [];
  const isBots = ({ playerId }: Offer): boolean => !server.players.get(playerId);
  for (const offer of offers) {
    const turn = (offer.uid * 7919) % 997;
    if (isBots(offer)) {
      if (now > offer.time + STAYS) remove(context, guild, offer);
    } else if (now > offer.time + SOON + (turn / 997) * LATER)
      accept(context, guild, offer, people[turn % people.length]);
  }
  const own = (guild.offers ?? []).filter(isBots);
  if (own.length >= FEW || own.some(({ time }) => now < time + PAUSE)) return;
  const free = people.filter(({ id }) => !own.some(({ playerId }) => playerId === id));
  const person = free[Math.floor(random() * free.length)];
  if (!person) return;
  const players = listeners(context, guild);
  const wish = server.features.map(({ barters }) => barters?.(context, players)).find((found) => found);
  if (wish) publish(context, changed(context, guild), person.id, wish);
}
