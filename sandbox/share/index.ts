/*
 * Shares a player's things and fights in chat or with his guild, and lets kept fights be replayed
 * or reported. For things, the client names a kind and some parameters, and the feature
 * responsible for that kind supplies the content; fights come from the kept records. The time of a
 * successful share is stored per kind and holds back the next one. Failures are mostly answered
 * with result numbers.
 */
import { Share, System } from '../../src/core/ids';
import { Channel } from '../../src/social/chat/rules';
import { guildOf } from '../alliance/guilds';
import { showFightIn } from '../alliance/records';
import { showThing } from '../chat';
import type { Context } from '../core/Context';
import { type Feature, type Fields, Refusal } from '../core/Feature';
import { list, whole } from '../core/fields';
import { givePassing } from '../core/records';
import { keepShared, keptFight } from '../fights';
import { give } from '../items/counts';

declare module '../core/records' {
  interface Player {
    /** Share id → time of the last share. */
    lastShares: Record<number, number>;
  }
}

/** Minimum time between shares. Slightly shorter than in the client, because of varying network delays. */
const PAUSE = 9000;
/**
 * The system that a player must have unlocked to share in each channel.
 */
const SYSTEMS = { [Channel.World]: System.Chat, [Channel.AllWorlds]: System.CrossServerChat };
/**
 * Sent as the channel of a fight to mean the guild. It is handled before channelOf, which knows
 * only chat channels.
 */
const GUILD = -1;
/**
 * Key for fights in lastShares. Both fight requests use it, so they have one pause in common.
 */
const FIGHTS = 10_000;
/** Key of the counter for reported fights. */
const REPORTS = -39;

/** Target channel; undefined if the player cannot write there. */
function channelOf({ player }: Context, target: unknown): Channel | undefined {
  const channel = whole(target, Channel.World, Channel.AllWorlds) as Channel;
  return player.unlock.unlocked.includes(SYSTEMS[channel]) ? channel : undefined;
}

/**
 * A kind never shared counts as shared at 0. After a share at 100000, 108999 is too soon and
 * 109000 is not.
 */
const isTooSoon = ({ player, now }: Context, kind: number): boolean => now - (player.lastShares[kind] ?? 0) < PAUSE;

/** Shares one of the player's fights. */
function shareFight(context: Context, fields: Fields): { result: 0 | 3 | 4 } {
  const { player, now } = context;
  if (isTooSoon(context, FIGHTS)) return { result: 4 };
  const fight = keptFight(context, fields.recordId);
  const inGuild = fields.channel === GUILD;
  const guild = inGuild ? guildOf(context, player.id) : undefined;
  if (inGuild && !guild) throw new Refusal('你还没有加入仙盟');
  // Stays undefined for a guild, so the check below asks for a channel only without one.
  const channel = guild ? undefined : channelOf(context, fields.channel);
  // Result 3 also covers a fight that is not kept or in which the player took no part.
  if ((!guild && channel === undefined) || !fight?.sides.includes(player.id)) return { result: 3 };
  // Set only after the checks, so a failed attempt does not start the pause.
  player.lastShares[FIGHTS] = now;
  keepShared(context, fight);
  // The guild gets the fight in its records, not as a chat message.
  if (guild) showFightIn(context, guild, player, fight.shown);
  else if (channel !== undefined) showThing(context, player, channel, Share.Fight, fight.shown);
  return { result: 0 };
}

/** Shares the player's possessions. The data comes from the server's records. */
export const share: Feature = {
  prepare: (player) => givePassing(player, 'lastShares', {}),
  requests: {
    shareThing(context, fields) {
      const { server, player, now } = context;
      const kind: Share = whole(fields.shareType, 1, Share.HorseRace);
      if (isTooSoon(context, kind)) return { result: 2 };
      const channel = channelOf(context, fields.channel);
      // The first feature that offers this kind wins, so two features should not offer the same
      // one.
      const owner = server.features.find(({ shares }) => shares?.[kind]);
      const content = owner?.shares?.[kind]?.(context, list(fields.params, 10));
      // Compared with undefined, so that 0 or an empty text would still count as a value.
      if (channel === undefined || content === undefined) return { result: 1 };
      player.lastShares[kind] = now;
      showThing(context, player, channel, kind, content);
      return { result: 0 };
    },
    shareFight,
    // All worlds are on the same server here, so both requests are identical.
    shareCrossFight: shareFight,
    // Taking part is not required here, unlike for sharing and reporting. The replay travels as a
    // push, and the reply holds only the result.
    watchFight(context, { recordId }) {
      const fight = keptFight(context, recordId);
      if (!fight) return { result: 3 };
      context.push('fightReplay', { fightResult: fight.record });
      return { result: 0 };
    },
    reportFight(context, { recordId }) {
      const fight = keptFight(context, recordId);
      // A missing fight makes the whole expression undefined, so it gets the same answer as a
      // fight of others.
      if (!fight?.sides.includes(context.player.id)) return { result: 3 };
      console.info(`${context.player.name} reports a fight: ${JSON.stringify(fight.record)}`);
      // The counter is kept like an item, under its own negative id.
      give(context, [{ id: REPORTS, count: 1 }]);
      return { result: 0 };
    },
  },
};
