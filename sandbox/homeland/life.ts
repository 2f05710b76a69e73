/*
 * Handles the social side of a home: likes, message boards, tributes, prayers, rankings and gifts
 * from visitors. Requests settle whose home is meant, the player's own or, through otherHome,
 * another's, and then read or change that home record. Messages from players and from simulated
 * visitors meet in writeOn, which keeps the board within its limits and notifies the owner.
 * Visitors depend on time: receive leaves their gifts in visitorMap, and homeGifts later hands
 * them out.
 */
import { System } from '../../src/core/ids';
import { BuildingAttr, STATUE, TREE, TRIBUTES } from '../../src/modes/homeland/HomelandConst';
import type { HomeRanking } from '../../src/modes/homeland/messages';
import { homeAttribute, stepOf } from '../../src/modes/homeland/rules';
import { anybody, peopleOf } from '../bots/people';
import type { Context } from '../core/Context';
import { type Feature, Refusal } from '../core/Feature';
import { text, whole } from '../core/fields';
import { pick } from '../core/pick';
import type { Player } from '../core/records';
import { isClean } from '../core/words';
import { countOf, give, take } from '../items/counts';
import { entryOf } from '../ladders';
import { looksOf } from '../player';
import { prosperityOf } from './buildings';
import { homeOf, speakerOf, tablesOf } from './record';

const HOUR = 3_600_000;
const MOST_UID = 2 ** 31;
const [SHOWN, ON_TOP] = [50, 3];
const MOST_LIKES = 100;
/** Interval between visitors in ms, and maximum number of waiting visitors. */
const [EVERY, MOST_VISITORS] = [4 * HOUR, 4];
const KINDS = 7;
/** Minimum time in ms between two messages of a player, and the number that one board keeps from him. */
const [PAUSE, MOST_FROM_ONE] = [900, 5];
/** Chance that a tribute doubles its first reward. */
const GENEROUS = 0.3;
const GREETINGS = [
  '好漂亮的院子！',
  '桃花开了，来看看你',
  '借坐片刻，谢过主人',
  '这池子里有鱼吗？',
  '改日再来讨杯茶喝',
];

const otherHome = (context: Context, id: unknown): Player => {
  const player = anybody(context.server, text(id, 24));
  if (!player?.home.lv) throw new Refusal('对方还没有家园');
  return player;
};

/** Checks a text for the message board. Refuses forbidden words. */
function words(context: Context, value: unknown): string {
  const said = text(value, 500).trim();
  // The limit applies after trimming. An empty text passes here: homeMessage turns it down itself,
  // while homeNote accepts it and so clears the note.
  const { messageBoardWords: most } = tablesOf(context).HomelandBaseConfig;
  if (said.length > most || !isClean(said)) throw new Refusal('内容不合适');
  return said;
}

const canWrite = ({ player }: Context): boolean => player.unlock.unlocked.includes(System.HomelandMessages);

const isBlocked = (owner: Player, id: string): boolean => !!owner.chat?.blocked.includes(id);

/**
 * The uid rises before use, so the first message gets 1, the lowest number that the delete
 * requests accept.
 */
function writeOn(context: Context, owner: Player, author: Player, msg: string) {
  const { board } = owner.home;
  const record = { uid: ++board.uid, msg, time: context.now, summary: speakerOf(context, author) };
  const earlier = board.records.filter(({ summary }) => summary.dbid === author.id);
  // If five messages of this author are there, his oldest goes first, so he still has five after
  // the push. The push must go through board.records, since erase replaces the array.
  if (earlier.length >= MOST_FROM_ONE) erase(context, owner, earlier[0].uid, () => true);
  board.records.push(record);
  const most = tablesOf(context).HomelandBaseConfig.messageBoardCount;
  board.records.splice(0, Math.max(0, board.records.length - most));
  context.of(owner).push('homeMessageNew', { record });
  return record;
}

/**
 * Someone in server.players is changed through the object that his own context gives; anyone else
 * is used as he is. Requests that write to another's home go through this first.
 */
const lent = (context: Context, player: Player): Player =>
  context.server.players.get(player.id) ? context.of(player).player : player;

/**
 * The callback gets the author's id and decides who may delete: homeMessageRevoke compares it with
 * the player, while owners may remove anything from their own board.
 */
function erase(context: Context, owner: Player, uid: number, mayErase: (author: string) => boolean): { result: 0 | 1 } {
  const { board } = owner.home;
  const message = board.records.find((one) => one.uid === uid);
  // The message has already been deleted, by its author or by the owner.
  if (!message) return { result: 0 };
  if (!mayErase(message.summary.dbid)) return { result: 1 };
  board.records = board.records.filter((one) => one !== message);
  context.of(owner).push('homeMessageGone', { uid });
  return { result: 0 };
}

/** Ranking of homes by the result of `scoreOf`. */
function ranking(context: Context, scoreOf: (player: Player) => number): HomeRanking {
  const { server, world } = context;
  // The minimum level holds for these people alone. Players of this world take part at any level
  // once they have a home.
  const people = peopleOf(server, world).filter(({ level }) => level >= 27);
  const all = [
    ...server.players.values().filter(({ world: id }) => id === world.id),
    ...people.map(({ record }) => record),
  ];
  const ranked = all
    .filter(({ home }) => home.lv > 0)
    .map((player) => ({ player, score: scoreOf(player) }))
    .sort((a, b) => b.score - a.score)
    .slice(0, SHOWN);
  // People without a ladder entry drop out after the cut to 50, so ranklist can be shorter.
  // toplist is taken from ranked and does not depend on those entries.
  return {
    ranklist: ranked.flatMap(
      ({ player, score }) =>
        (entryOf(context, player.id, {
          ...{ score, homeLv: player.home.lv },
          serverName: speakerOf(context, player).serverName,
        }) as never) ?? [],
    ),
    toplist: ranked.slice(0, ON_TOP).map(({ player }) => looksOf(server, player) as never),
  };
}

export const lifeRequests: Feature['requests'] = {
  homeLike(context, fields) {
    const home = homeOf(context);
    const base = tablesOf(context).HomelandBaseConfig;
    const owner = lent(context, otherHome(context, fields.playerId));
    if (owner.id === context.player.id || home.dailyLike.includes(owner.id)) return { result: 1 };
    if (home.dailyLike.length >= base.praiseCountMax) return { result: 1 };
    // Must be read before the push below, or the list would never be empty and the reward for the
    // first like would not be given.
    const isFirst = !home.dailyLike.length;
    home.dailyLike.push(owner.id);
    const record = { summary: speakerOf(context, context.player), time: context.now };
    owner.home.likeCount++;
    // likeCount goes on rising while the list keeps the latest 100 records, so the two can differ.
    owner.home.likes = [...owner.home.likes, record].slice(-MOST_LIKES);
    context.of(owner).push('homeLiked', { record });
    return { result: 0, rewardInfo: give(context, isFirst && base.praiseRewards ? [base.praiseRewards] : []) };
  },
  homeLikes: ({ player: { home } }) => ({ likeCount: home.likeCount, records: home.likes }),
  homeBoard: ({ player: { home } }) => ({ records: home.board.records, leaveMsg: home.board.leaveMsg }),
  homeBoardOf(context, fields) {
    const owner = otherHome(context, fields.playerId);
    const { records, leaveMsg } = owner.home.board;
    return { records, leaveMsg, isBlock: isBlocked(owner, context.player.id) };
  },
  homeMessage(context, fields) {
    const owner = lent(context, otherHome(context, fields.playerId));
    const said = words(context, fields.content);
    if (!said || !canWrite(context) || owner.id === context.player.id) return { result: 1 };
    if (isBlocked(owner, context.player.id)) return { result: 2 };
    const { home } = context.player;
    // The time is stored after the checks, so a rejected message costs no pause. After a message
    // at 10,000 ms, one at 10,899 is refused and one at 10,900 goes through.
    if (context.now < (home.wrote ?? 0) + PAUSE) throw new Refusal('说得太快了，歇一歇');
    home.wrote = context.now;
    return { result: 0, record: writeOn(context, owner, context.player, said) };
  },
  homeMessageRevoke(context, fields) {
    const owner = lent(context, otherHome(context, fields.playerId));
    return erase(context, owner, whole(fields.uid, 1, MOST_UID), (author) => author === context.player.id);
  },
  homeMessageDelete: (context, fields) => erase(context, context.player, whole(fields.uid, 1, MOST_UID), () => true),
  homeNote(context, fields) {
    if (!canWrite(context)) return { result: 1 };
    homeOf(context).board.leaveMsg = words(context, fields.content);
    return { result: 0 };
  },

  homeTribute(context, fields) {
    const home = homeOf(context);
    const base = tablesOf(context).HomelandBaseConfig;
    // The count of this item is the number of tributes used, and one is added below for each
    // tribute. With 1 free and 2 paid ones, counts of 0, 1 and 2 pass and 3 is refused.
    const used = countOf(context, TRIBUTES);
    const isFree = used < base.statueFreeCount;
    const row = tablesOf(context).HomelandStatueConfig[geomancy(context)];
    if (!row || !home.buildingLv[STATUE] || used >= base.statueFreeCount + base.statuePayCount)
      throw new Refusal('今日已供奉完毕');
    if (!isFree && fields.free) throw new Refusal('今日免费供奉已用完');
    if (!isFree) take(context, [row.cost]);
    give(context, [{ id: TRIBUTES, count: 1 }]);
    // The statue sometimes doubles the first reward.
    const [first, ...others] = row.rewards;
    // The doubled reward is a copy, because a change to the table row would last for later
    // tributes. The reply's reward field keeps the plain count.
    const kept = context.random() < GENEROUS ? { ...first, count: 2 * first.count } : first;
    return { reward: first, rewardInfo: give(context, [kept, ...others]) };
  },
  homePray(context, fields) {
    const home = homeOf(context);
    const row = tablesOf(context).HomelandLevelConfig[home.lv];
    if (!row || !home.buildingLv[TREE]) throw new Refusal('祈福树尚未开放');
    if (home.prayBuff) {
      if (fields.free) throw new Refusal('今日已祈福');
      take(context, row.buffCost);
    }
    const [quality] = pick(context.random, Object.entries(row.buff), ([, weight]) => weight);
    // Packs quality and home level into one number: quality 3 at level 12 gives 312. homePrayKeep
    // splits it again, which works while levels stay below 100.
    home.prayBuff = Number(quality) * 100 + home.lv;
    home.prayAttrs = tablesOf(context).HomelandBuffConfig[quality]?.[home.lv]?.attrs ?? {};
    home.lastPrayBuff = 0;
    return { prayBuff: home.prayBuff, prayAttrs: home.prayAttrs };
  },
  homePrayKeep(context) {
    const home = homeOf(context);
    const [quality, level] = [Math.floor(home.lastPrayBuff / 100), home.lastPrayBuff % 100];
    const row = tablesOf(context).HomelandBuffConfig[quality]?.[level];
    // A new prayer rules out keeping the last one. The row belongs to the level inside the code,
    // so 312 brings the attributes of level 12 even if the home has grown since.
    if (!row || home.prayBuff || quality < tablesOf(context).HomelandBaseConfig.buff_quality) return { result: 1 };
    take(context, row.cost);
    Object.assign(home, { prayBuff: home.lastPrayBuff, prayAttrs: row.attrs, lastPrayBuff: 0 });
    return { result: 0, prayBuff: home.prayBuff, prayAttrs: home.prayAttrs };
  },

  homeProsperityRank: (context) => ranking(context, (player) => prosperityOf({ tables: context.tables, player })),
  homeLikeRank: (context) => ranking(context, ({ home }) => home.likeCount),
  homeGifts(context) {
    const home = homeOf(context);
    const gifts = Object.values(home.visitorMap).flat();
    // The emptied lists stay under their keys until receive adds its next visitor and drops them.
    for (const key of Object.keys(home.visitorMap)) home.visitorMap[Number(key)] = [];
    return { rewardInfo: give(context, gifts) };
  },
};

function geomancy({ tables, player }: Context): number {
  const value = homeAttribute(tables, player.home.buildingLv, BuildingAttr.GEOMANCY);
  return stepOf(tables.HomelandStatueConfig, value);
}

/** Adds a visitor with a gift and a like when one is due. Half of the visitors also write a message. */
export function receive(context: Context): void {
  const { player, now, random } = context;
  const { home } = player;
  // A call adds at most one visitor. The stored time then moves on by an interval, not to the
  // present, so repeated calls catch up on missed visits.
  if (!home.lv || now < home.visited + EVERY) return;
  // Remove visitors whose gifts were taken.
  const waiting = Object.entries(home.visitorMap).filter(([, gifts]) => gifts.length);
  const base = tablesOf(context).HomelandBaseConfig;
  // Visitors also come while the player is away, until the home is full.
  home.visited = Math.max(home.visited + EVERY, now - MOST_VISITORS * EVERY);
  // The time has already moved, so a full home loses this visitor. With the last visit at hour 0
  // and now at hour 100, it became 84, which leaves visits at 88, 92, 96 and 100 for later calls.
  if (waiting.length >= MOST_VISITORS) return;
  const gift = pick(random, base.drawItem);
  // The running number keeps keys unique, and the rest is a random kind from 1 to 7: visitor 12
  // with a random value of 0.5 gets 120,004.
  const key = ++home.visitors * 10_000 + 1 + Math.floor(random() * KINDS);
  home.visitorMap = { ...Object.fromEntries(waiting), [key]: [{ ...gift }] };
  context.push('homeVisitors', { visitorMap: home.visitorMap });
  // The player can return the like, so guests have a home.
  const people = peopleOf(context.server, context.world).filter(({ record }) => record.home.lv > 0);
  const guest = people[Math.floor(random() * people.length)];
  // In an empty list the index is 0 and guest is undefined. The visitor and his gift stay, but no
  // like or message follows.
  if (!guest) return;
  const record = { summary: speakerOf(context, guest.record), time: now };
  home.likeCount++;
  home.likes = [...home.likes, record].slice(-MOST_LIKES);
  context.push('homeLiked', { record });
  if (random() < 0.5) writeOn(context, player, guest.record, GREETINGS[Math.floor(random() * GREETINGS.length)]);
}
