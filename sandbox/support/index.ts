/*
 * Connects help, blessings and exchanges to the server's hooks and to the requests of clients.
 * Request handlers find the caller's guild through `ownGuild` and leave the work to the sibling
 * modules. A box request goes from `boxAskHelp` into the guild's records, and `guildAssist` or
 * `guildAssistAll` passes it to `help`, which stores the helper and then reaches `hasten` through
 * the `helped` table. `answered` closes it once the upgrade is over, and `leavesGuild` when the
 * player goes. The world tick lets the bots take part.
 */
import { Right } from '../../src/guild/alliance/rules';
import { type Assist, Help, placeOf } from '../../src/guild/support/rules';
import { type Guild, guildOf, guildsOf, listeners, withRight } from '../alliance/guilds';
import { remark } from '../alliance/people';
import { helped as thanks } from '../alliance/talk';
import type { Context } from '../core/Context';
import { type Feature, Refusal } from '../core/Feature';
import { text, whole } from '../core/fields';
import { pick } from '../core/pick';
import { bless, blessByThemselves, claim, payForgotten, stateOf, takeDue } from './blessing';
import { barter, exchange, offersOf, withdrawOffer } from './exchange';
import { askGuild, canHelpWith, help, liveTogether, openRequests, settle } from './help';

export { type Barter, offerPieces } from './exchange';
export { askGuild, endHelp } from './help';

/**
 * Also the upper bound for `uid` and `chooseId` of an exchange.
 */
const MOST_PLACE = 1e9;
/** Each help shortens the remaining time by this share, but at least by `LEAST` seconds. */
const SHARE = 0.1;
const LEAST = 60;

/** The player's guild. Any member has this permission. */
const ownGuild = (context: Context): Guild => withRight(context, Right.Leave);

function tell(context: Context, guild: Guild): void {
  // Comes before the push, so that the state sent next already counts the blessings of bots.
  blessByThemselves(context, guild, false);
  context.push('guildBlessing', stateOf(context, guild));
  context.push('guildExchanges', { exchanges: offersOf(context, guild) });
}

/** Lets some bots thank for help. */
function thank(context: Context, guild: Guild, asker: string): void {
  const { server, player, random } = context;
  if (server.players.get(asker) || random() < 0.5) return;
  // The name is inserted by a function, because `replace` would interpret signs such as `$&` in a
  // replacement string.
  const words = pick(random, thanks).replace('{0}', () => player.name || '道友');
  remark(context, guild, words, asker);
}

/** Shortens the upgrade of the treasure box. */
function hasten({ player: { box }, now }: Context): void {
  // The finish time is in seconds, `now` in milliseconds. With 36,000 s left a help takes off
  // 3,600 s. With 300 s left a tenth is only 30 s, so `LEAST` applies and 60 s go. Without a
  // running upgrade the finish time is 0, `left` is negative and nothing changes.
  const left = box.upgradeFinishTime - now / 1000;
  if (left > 0) box.upgradeFinishTime = Math.floor(box.upgradeFinishTime - Math.max(LEAST, left * SHARE));
}

/** Mutual support in a guild: help requests, blessings and exchanges. */
export const support: Feature = {
  prepare(player) {
    player.blessing ??= { day: 0, count: 0, claimed: false };
  },
  entered(context) {
    const guild = guildOf(context, context.player.id);
    if (guild) tell(context, guild);
  },
  joinedGuild: tell,
  leavesGuild(context, guild) {
    const { id } = context.player;
    // Otherwise the remaining members would still find the open requests of someone who has left.
    settle(context, guild, ({ playerId }) => playerId === id);
    withdrawOffer(context, guild);
    return takeDue(context, guild);
  },
  newDay(context) {
    const guild = guildOf(context, context.player.id);
    if (guild) context.push('guildBlessing', stateOf(context, guild));
    return undefined;
  },
  seasons: payForgotten,
  answered(context, name) {
    // Only these two requests are followed by a check whether the upgrade has ended.
    if (name !== 'boxUpgradeCheck' && name !== 'boxSkip') return;
    const { id, box } = context.player;
    const guild = guildOf(context, id);
    // Compares levels too, because a new upgrade may already be running: a request made at level 3
    // is over at level 4, although the finish time is set again. A request without `boxinfo`
    // counts as level 0.
    const isOver = ({ type, boxinfo }: Assist) =>
      type === Help.Box && ((boxinfo?.lv ?? 0) < box.level || !box.upgradeFinishTime);
    if (guild) settle(context, guild, ({ playerId, assistData }) => playerId === id && isOver(assistData));
  },
  tickWorld(context) {
    for (const guild of guildsOf(context)) {
      // Skip if no player is online and none waits for help.
      const isWatched = listeners(context, guild).length > 0;
      if (isWatched) {
        blessByThemselves(context, guild);
        barter(context, guild);
      }
      // An offline player's open request keeps the bots helping, but requests of bots alone do
      // not.
      if (isWatched || openRequests(context, guild).some(({ playerId }) => context.server.players.get(playerId)))
        liveTogether(context, guild);
    }
  },
  helped: { [Help.Box]: hasten },
  requests: {
    boxAskHelp(context) {
      const { player, now } = context;
      const { level: lv, upgradeFinishTime } = player.box;
      if (upgradeFinishTime * 1000 <= now) throw new Refusal('宝箱没有在升级');
      // `lv` keeps the level at the time of asking, which `answered` later compares with the box.
      // `help` adds the helpers to `list`.
      const work = { type: Help.Box, boxinfo: { lv, time: now, list: [] } };
      if (!askGuild(context, ownGuild(context), player, work)) throw new Refusal('已经求助过了，请等等盟友');
      return {};
    },
    guildAssist(context, fields) {
      const guild = ownGuild(context);
      const asker = text(fields.playerId, 24);
      const [type, place] = [whole(fields.type, 1, 4), whole(fields.index, 0, MOST_PLACE)];
      const asked = openRequests(context, guild).find(
        ({ playerId, assistData }) => playerId === asker && assistData.type === type && placeOf(assistData) === place,
      );
      // Covers a request that is closed or unknown, the player's own, and one he has already
      // helped with.
      if (!asked || !canHelpWith(context, asked, context.player.id)) return { result: 1 };
      help(context, guild, asked, context.player.id);
      thank(context, guild, asker);
      return { result: 0 };
    },
    guildAssistAll(context) {
      const guild = ownGuild(context);
      const { id } = context.player;
      // The list is complete before the first help changes any record. Requests of type `Robber`
      // are left to `guildAssist`.
      const due = openRequests(context, guild).filter(
        (one) => one.assistData.type !== Help.Robber && canHelpWith(context, one, id),
      );
      for (const one of due) help(context, guild, one, id);
      return { count: due.length };
    },
    guildBless(context) {
      bless(context, ownGuild(context));
      return {};
    },
    guildExchange(context, fields) {
      const wanted = { uid: whole(fields.uid, 0, MOST_PLACE), chooseId: whole(fields.chooseId, 0, MOST_PLACE) };
      return exchange(context, ownGuild(context), wanted);
    },
    guildExchangeCancel(context) {
      withdrawOffer(context, ownGuild(context));
      return {};
    },
    guildBlessReward: (context) => ({ rewardInfo: claim(context, ownGuild(context)) }),
  },
};
