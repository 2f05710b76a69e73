import { Right } from '../../src/guild/alliance/rules';
import type { Exchange } from '../../src/guild/support/messages';
import { changed, faceOf, type Guild, listeners, withRight } from '../alliance/guilds';
import type { Context, WorldContext } from '../core/Context';
import { Refusal } from '../core/Feature';
import type { Player } from '../core/records';
import { countOf, give, type Reward, take } from '../items';

/** A member offers some pieces for another one. The offered pieces stay with him until the exchange. */
interface Offer extends Omit<Exchange, 'summary'> {
  playerId: string;
}

declare module '../alliance/guilds' {
  interface Guild {
    offers?: Offer[];
  }
}

declare module '../core/Feature' {
  interface Feature {
    /** Runs for both players after they have exchanged pieces. */
    exchanged?(context: Context, partner: Player, given: number, received: number): void;
  }
}

const MOST_PIECES = 8;
const one = (id: number) => [{ id, count: 1 }];

function shown(context: WorldContext, { playerId, ...offer }: Offer): Exchange[] {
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
  const offer: Offer = { uid: ++guild.said, playerId, itemId, exchanges };
  guild.offers = [...(guild.offers ?? []), offer];
  for (const exchange of shown(context, offer))
    context.tell(listeners(context, guild), 'guildExchangeNew', { exchange });
}

export function withdrawOffer(context: Context, guild: Guild): void {
  const own = guild.offers?.find(({ playerId }) => playerId === context.player.id);
  if (own) remove(context, guild, own);
}

/** Accepts an offer: the player gives the wanted piece and receives the one he has chosen. */
export function exchange(
  context: Context,
  guild: Guild,
  { uid, chooseId }: { uid: number; chooseId: number },
): { rewardInfo: Reward } {
  const offer = guild.offers?.find((one) => one.uid === uid);
  const other = offer && context.server.players.get(offer.playerId);
  if (!offer || !other) throw new Refusal('这份交换已经不在了');
  if (other.id === context.player.id || !offer.exchanges.includes(chooseId)) throw new Refusal('无法交换');
  const his = context.of(other);
  if (!countOf(his, chooseId)) throw new Refusal('对方已用掉这种碎片，换一种吧');
  take(context, one(offer.itemId));
  take(his, one(chooseId));
  give(his, one(offer.itemId));
  remove(context, guild, offer);
  for (const { exchanged } of context.server.features) {
    exchanged?.(context, other, offer.itemId, chooseId);
    exchanged?.(his, context.player, chooseId, offer.itemId);
  }
  return { rewardInfo: give(context, one(chooseId)) };
}
