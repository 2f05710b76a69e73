/*
 * Takes chat messages from clients, checks them and puts them into the world or cross-server
 * channel. A request goes to `speak`, which tests the unlock, lets `heardFrom` check content,
 * words and pace, and then stores and broadcasts the line with `say`. In the world channel `hear`
 * may also queue a bot's answer, which `talk` sends on a later tick. Block list, bought emojis and
 * message count live in `player.chat`, the pace check in `player.lastWords`.
 */
import { records } from '../../src/core/config/rows';
import { Share } from '../../src/core/ids';
import type { Reply } from '../../src/social/chat/messages';
import { Channel, MOST_BLOCKED, MOST_LETTERS, oneLine, recordIn, type Written } from '../../src/social/chat/rules';
import { anybody } from '../bots/people';
import type { Context } from '../core/Context';
import { type Feature, Refusal } from '../core/Feature';
import { fieldsOf, list, text, whole } from '../core/fields';
import { givePassing } from '../core/records';
import { step } from '../core/step';
import { isClean } from '../core/words';
import { looksOf } from '../player';
import { announce, lineOf, logOf, say, showThing } from './log';
import { BREAKTHROUGH, breakSilence, hear, qualityName, RARE, RARE_PIECE, talk } from './people';

export { announce, lineOf, logOf, say, showThing } from './log';

declare module '../core/records' {
  interface Player {
    chat: {
      /** Number of messages sent so far. */
      said: number;
      /**
       * Ids of blocked players, without duplicates and at most `MOST_BLOCKED`; `blockPlayer` keeps
       * both rules.
       */
      blocked: string[];
      /** Ids of purchased emojis. */
      faces: number[];
    };
    /** The last message, its time, and the number of repetitions. */
    lastWords: { text: string; at: number; times: number };
  }
}

declare module '../core/Feature' {
  interface Feature {
    /** Things that players can share in the chat, by share id. Returns the data of the card from the player's record; undefined refuses. */
    shares?: Partial<Record<Share, (context: Context, wanted: readonly unknown[]) => object | string | undefined>>;
  }
}

/**
 * Result codes for the client. `Taken` has to stay 0 and the others nonzero: `heardFrom` uses `||`
 * to tell acceptance from refusal, and `answered` treats a nonzero result as a failed request.
 */
enum Answer {
  Taken = 0,
  Unknown = 1,
  Closed = 2,
  Words = 3,
  TooFast = 4,
  Repeated = 5,
}

const SYSTEMS = { [Channel.World]: 110, [Channel.AllWorlds]: 121 };
const MOST_SENT = 1000;
const MOST_SUMMARIES = 20;
/** Minimum time between messages. Slightly shorter than in the client, because of varying network delays. */
const PAUSE = 1500;
const REPEAT_PAUSE = 25_000;
const MOST_REPEATS = 3;
const CARDS = [11000001, 11000002, 11000007, 11000009, 11000012];
/**
 * Key of the bought emojis in the record and in the `fashionEmojis` push, which have to agree.
 */
const BOUGHT = 2;

/** Validates a message from the client. Returns undefined for invalid content. */
function writtenIn(context: Context, sent: unknown): Written | undefined {
  const content = text(sent, MOST_SENT);
  const record = recordIn(content);
  const emoji = Number(record?.emoji) || 0;
  // An emoji takes precedence and drops any text sent with it.
  if (emoji) return canUse(context, emoji) ? { content: '', emoji } : undefined;
  const words = oneLine(record ? record.content : content).trim();
  // The name comes from the server's record, not from the client. An unknown id is dropped, and
  // the text is then sent without a mention.
  const whom = typeof record?.playerId === 'string' ? anybody(context.server, record.playerId) : undefined;
  if ((!words && !whom) || words.length > MOST_LETTERS) return undefined;
  return { content: words, ...(whom && { playerId: whom.id, name: whom.name }) };
}

function canUse({ player, row }: Context, id: number): boolean {
  const face = row('EmojiConfig', id);
  return !!face && (!face.consume?.length || player.chat.faces.includes(id));
}

/** Checks whether the player writes too fast or repeats himself. */
function paceOf({ player, now }: Context, said: string): Answer {
  const last = player.lastWords;
  if (now - last.at < PAUSE) return Answer.TooFast;
  // With the same text accepted at 0, 2 and 4 s, `times` reaches 3. A fourth at 6 s is refused,
  // being 2 s after the last accepted one. At 29 s it passes, but the next repetition has to wait
  // 25 s again. A different text resets the count to 1.
  const times = last.text === said ? last.times + 1 : 1;
  if (times > MOST_REPEATS && now - last.at < REPEAT_PAUSE) return Answer.Repeated;
  player.lastWords = { text: said, at: now, times };
  return Answer.Taken;
}

/** The player's message if he may send it now, otherwise the reason for the refusal. */
export function heardFrom(context: Context, sent: unknown): Written | Exclude<Answer, Answer.Taken> {
  const written = writtenIn(context, sent);
  if (!written) return Answer.Unknown;
  if (!isClean(written.content)) return Answer.Words;
  // The serialised form includes emoji and mention, so the same words to another player are no
  // repetition. The pace check comes last because it records the message as accepted.
  return paceOf(context, JSON.stringify(written)) || written;
}

function speak(context: Context, sent: unknown, channel: Channel, answered: Partial<Reply>): Answer {
  const { player } = context;
  if (!player.unlock.unlocked.includes(SYSTEMS[channel])) return Answer.Closed;
  const written = heardFrom(context, sent);
  if (typeof written === 'number') return written;
  const content = JSON.stringify(written);
  // The quoted message is looked up in the history by time and sender, so its text and name come
  // from the server. If it is no longer there, the message goes out without a quote.
  const before = logOf(context, channel).list.find(
    ({ time, summary, msgType }) =>
      (!msgType || msgType === Share.Firework) && time === answered.time && summary?.dbid === answered.playerId,
  );
  const reply = before && { replyContent: before.content, replyName: before.summary?.name };
  say(context, channel, lineOf(context, player, content, reply));
  player.chat.said++;
  // `said` is already raised here, so 1 marks the player's very first message, which a bot may
  // welcome.
  if (channel === Channel.World) hear(context, player, written, player.chat.said === 1, before?.summary?.dbid);
  return Answer.Taken;
}

/** Chat and the players' block lists. */
export const chat: Feature = {
  prepare(player) {
    player.chat ??= { said: 0, blocked: [], faces: [] };
    givePassing(player, 'lastWords', { text: '', at: 0, times: 0 });
  },
  prepareWorld(world) {
    world.chat ??= {
      [Channel.World]: { list: [], sysList: [] },
      [Channel.AllWorlds]: { list: [], sysList: [] },
    };
  },
  record: ({ player: { chat } }) => ({
    chatInfo: { blocked: chat.blocked },
    fashionInfo: { emojis: { [BOUGHT]: chat.faces } },
  }),
  entered(context) {
    // Has to run before the loop, so that the messages it fills in are part of the history sent
    // below.
    breakSilence(context);
    for (const channel of [Channel.World, Channel.AllWorlds])
      context.push('chatHistory', { channel, ...logOf(context, channel) });
  },
  tickWorld: talk,
  answered(context, name, _fields, reply) {
    const { player } = context;
    if (reply.result) return;
    if (name === 'stageUpgrade') announce(context, BREAKTHROUGH, player.name || '无名修士', player.role.stage);
    if (name !== 'boxReward') return;
    const pieces: { quailty: number }[] = reply.rewardInfo.equips;
    // An empty list gives 0. However many pieces reach `RARE`, the best one makes a single
    // announcement.
    const best = Math.max(0, ...pieces.map(({ quailty }) => quailty));
    if (best >= RARE) announce(context, RARE_PIECE, player.name || '无名修士', qualityName(best));
  },
  bought(context, { shopId }) {
    const { player } = context;
    if (!CARDS.includes(shopId) || player.personal.isSilent) return;
    showThing(context, player, Channel.World, Share.Card, String(shopId));
  },
  requests: {
    chat(context, fields) {
      const channel = whole(fields.channel, Channel.World, Channel.AllWorlds);
      return { result: speak(context, fields.content, channel, fieldsOf(fields.reply)) };
    },
    blockPlayer({ server, player }, fields) {
      const id = text(fields.playerId, 24);
      // Removing the id first means that a repeated block is not stored twice and does not count
      // towards the limit.
      const others = player.chat.blocked.filter((other) => other !== id);
      if (fields.isBlock === true) {
        if (id === player.id || !anybody(server, id)) throw new Refusal('不能屏蔽');
        if (others.length >= MOST_BLOCKED) throw new Refusal('屏蔽名单已满');
        others.push(id);
      }
      player.chat.blocked = others;
      return {};
    },
    playerSummaries({ server }, fields) {
      const found = list(fields.ids, MOST_SUMMARIES).map((id) => anybody(server, text(id, 24)));
      const players = found.flatMap((player) => {
        if (!player) return [];
        const { dbid, name, level, power, fashionMap } = looksOf(server, player) as {
          [part in 'dbid' | 'name']: string;
        } & { level: number; power: number; fashionMap: Record<number, number> };
        return { dbid, name, level, power, avatar: fashionMap[102] ?? 0, avatarFrame: fashionMap[103] ?? 0 };
      });
      return { players };
    },
    purchaseEmojiGroup(context, fields) {
      const { player, push, now } = context;
      const id = whole(fields.group, 1, 1e6);
      const group = context.row('EmojiGroupConfig', id);
      const { startTime = 0, endTime = Number.POSITIVE_INFINITY } = group ?? {};
      // Config times are in seconds, `now` is in milliseconds. A group without a start time is
      // treated as current.
      const isNow = !startTime || (startTime < now / 1000 && now / 1000 < endTime);
      // Emojis the player can already use are left out, so a partly owned group costs just the
      // rest. With nothing left to buy, the purchase is not allowed.
      const faces = records(context.tables.EmojiConfig).filter(
        (face) => face.group === id && !canUse(context, face.id),
      );
      return step(context, {
        allowed: group?.isBuy === 1 && isNow && faces.length > 0,
        costs: faces.flatMap(({ consume = [] }) => consume),
        change() {
          player.chat.faces = [...player.chat.faces, ...faces.map((face) => face.id)];
          push('fashionEmojis', { emojis: { [BOUGHT]: player.chat.faces } });
          return {};
        },
      });
    },
  },
};
