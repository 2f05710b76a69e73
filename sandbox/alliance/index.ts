/*
 * Answers the guild requests of players and connects guilds to the life of a player and a world.
 * Officers' requests usually start with `withRight`, which finds the guild, checks the current
 * rank and returns the guild ready for changes; online members are then told the result. Which
 * guild a player is in or has applied to is looked up in the guild store, not kept in his record.
 * Most refusals are thrown as `Refusal`, while applying, answering applications and chatting also
 * report through result codes. Payments come after the checks and before the change they buy.
 */
import { Share, System } from '../../src/core/ids';
import { escapeMarkup } from '../../src/engine/text/markup';
import { type GuildRecordPart, type OwnGuildData, Refused, type SharedGuild } from '../../src/guild/alliance/messages';
import {
  ApplyForLv,
  deputiesFull,
  hasRight,
  Identity,
  MOST_NAME,
  MOST_NOTICE,
  passLeadership,
  Right,
  waitEnd,
} from '../../src/guild/alliance/rules';
import { heardFrom } from '../chat';
import type { Context } from '../core/Context';
import { type Feature, Refusal } from '../core/Feature';
import { fieldsOf, text, whole } from '../core/fields';
import { isClean, nameIn } from '../core/words';
import { ownPart } from '../hunting/hunts';
import { give, type Stack, take } from '../items/counts';
import { sendLetter } from '../mail';
import { foundGuilds } from './founded';
import {
  changed,
  contribute,
  enter,
  entryOf,
  faceOf,
  type Guild,
  type GuildMember,
  guildOf,
  guildStore,
  guildsOf,
  infoOf,
  isFull,
  leave,
  listeners,
  memberOf,
  membersOf,
  officers,
  settingsOf,
  summaryOf,
  tellAll,
  withdraw,
  withRight,
} from './guilds';
import { applyTo, breakSilence, hear, join, live, praise } from './people';
import { sayIn, TALK } from './records';

const MOST_ID = 2 ** 31;
/** Maximum number of pending applications per player. */
const MOST_APPLIED = 20;
/**
 * Also required for changing the notice.
 */
const RENAMING = 30801;
/** Results for an application that cannot be accepted. */
const [ELSEWHERE, FULL, GONE, NO_RIGHT] = [100001, 100002, 100003, 100004];

function ownData(context: Context): OwnGuildData {
  const { leaveTime, donateCount } = context.player.guild;
  return { leaveTime, donateCount, bossAssist: ownPart(context).assists };
}

/**
 * Derived from the applicants of each guild, so an application vanishes from this list when it is
 * withdrawn or its guild is deleted.
 */
const appliedOf = (context: Context): number[] =>
  guildsOf(context)
    .filter(({ applicants }) => applicants.some(({ playerid }) => playerid === context.player.id))
    .map(({ id }) => id);

/** A guild of any world. */
function found({ server }: Context, id: unknown): Guild {
  const number = whole(id, 1, MOST_ID);
  // Reads the store directly, without the limit to the player's own world that `guildsOf` applies.
  const guild = guildStore(server).get(number);
  if (!guild) throw new Refusal('这个仙盟已经解散');
  return guild;
}

function requireOpen({ player }: Context, system: number): void {
  if (!player.unlock.unlocked.includes(system)) throw new Refusal('功能尚未开启');
}

/** Returns the name if no other guild has it; otherwise refuses. */
function freeName(context: Context, wanted: unknown): string {
  const name = nameIn(wanted, MOST_NAME);
  // Names must be unique only within a world. On renaming, the guild's own present name counts as
  // taken too.
  if (!name || guildsOf(context).some((one) => one.name === name)) throw new Refusal('这个名字不可用，请换一个');
  return name;
}

const pay = (context: Context, cost: Stack | undefined): void => {
  // Without a configured cost the action is free.
  if (cost) take(context, [cost]);
};

/**
 * Checks the player first and then the guild; the first failed check decides the code. A guild
 * that is both full and above his level therefore answers `Level`.
 */
function apply(context: Context, id: unknown): 0 | Refused {
  const { player, now } = context;
  requireOpen(context, System.Guild);
  if (guildOf(context, player.id)) return Refused.HasGuild;
  if (now < waitEnd(player.guild.leaveTime, context.tables)) return Refused.TooSoon;
  // Searches only the player's world, so the id of a guild elsewhere gives `Gone`.
  const guild = guildsOf(context).find((one) => one.id === whole(id, 1, MOST_ID));
  if (!guild) return Refused.Gone;
  if (player.level < guild.needLevel) return Refused.Level;
  if (isFull(context, guild)) return Refused.Full;
  // Joins at once, without an application for an officer to answer.
  if (guild.auto) {
    join(context, guild, player.id);
    return 0;
  }
  const applied = appliedOf(context);
  // Repeating an application succeeds without a second entry or another message to the officers.
  // This comes before the limit, so a player with 20 applications can still repeat one of them.
  if (applied.includes(guild.id)) return 0;
  if (applied.length >= MOST_APPLIED) throw new Refusal('申请太多了，请先等等回音');
  changed(context, guild).applicants.push({ playerid: player.id, at: now });
  context.tell(officers(context, guild, Right.Applications), 'guildApplicant', faceOf(context, player.id)!);
  return 0;
}

/**
 * Settles one application and returns a code instead of throwing. Everything that should leave the
 * application pending is checked before `withdraw`.
 */
function handleApply(context: Context, playerid: string, approve: boolean): { result: 0 | 1; error?: number } {
  const guild = guildOf(context, context.player.id);
  // A player without a guild gets the rank `None` here, so that the destructuring does not fail.
  const { identity = Identity.None } = (guild && memberOf(guild, context.player.id)) ?? {};
  if (!guild || !hasRight(identity, Right.Applications)) return { result: 1, error: NO_RIGHT };
  const other = guildOf(context, playerid);
  // Must precede the search for the application: entering a guild withdraws all others in the
  // world, so the officer would otherwise read `GONE` instead of `ELSEWHERE`.
  if (other && other.id !== guild.id) return { result: 1, error: ELSEWHERE };
  // Also the answer for the slower of two officers, because the first one has already removed the
  // application.
  if (!guild.applicants.some((one) => one.playerid === playerid)) return { result: 1, error: GONE };
  // Rejecting works in a full guild. A refused approval keeps the application, so it can be
  // accepted once there is room.
  if (approve && isFull(context, guild)) return { result: 1, error: FULL };
  withdraw(context, guild, playerid);
  if (!approve) {
    // Remove the application from the lists of the other officers.
    context.tell(officers(context, guild, Right.Applications), 'guild', infoOf(context, guild));
    return { result: 0 };
  }
  // The applicant can no longer be found; his application is already removed by now.
  if (!faceOf(context, playerid)) return { result: 1, error: GONE };
  join(context, guild, playerid);
  return { result: 0 };
}

/** A member with a lower rank than the player. */
function below(context: Context, guild: Guild, id: unknown): GuildMember {
  const other = memberOf(guild, text(id, 24));
  if (!other) throw new Refusal('对方已不在仙盟中');
  // Smaller values mean higher ranks. Equal ranks are refused as well, which keeps a player from
  // choosing himself or a fellow deputy.
  if (other.identity <= memberOf(guild, context.player.id)!.identity) throw new Refusal('对方的职位不低于你');
  return other;
}

function dismiss(context: Context, id: unknown): void {
  const guild = withRight(context, Right.Dismiss);
  const { playerid } = below(context, guild, id);
  // Removes the member before the letter is sent. `leave` may send a letter of its own with
  // unclaimed rewards, which then comes first.
  leave(context, guild, playerid);
  const player = context.server.players.get(playerid);
  if (!player) return;
  // The name was chosen by a player, so it is escaped to keep it from acting as markup in the
  // letter.
  const words = `道友：\n\n    你已离开仙盟「${escapeMarkup(guild.name)}」。山水有相逢，愿你早日寻到新的同道。`;
  sendLetter(context.of(player), { title: '离盟通知', text: words });
}

/**
 * Handing over the leadership needs a different permission from appointing deputies, so the wanted
 * rank decides which one is checked.
 */
function setIdentity(context: Context, id: unknown, identity: Identity): void {
  const guild = withRight(context, identity === Identity.Leader ? Right.Leadership : Right.Deputies);
  const other = below(context, guild, id);
  const there = listeners(context, guild);
  if (identity === Identity.Leader) {
    // Changes two members at once: the chosen one becomes leader and the former leader an ordinary
    // member. One message about the new leader covers both.
    passLeadership(guild.members, other.playerid);
    context.tell(there, 'guildLeader', { playerid: other.playerid });
    return;
  }
  // Only a new deputy needs a free place; naming someone who already is one passes even when all
  // places are taken.
  if (identity === Identity.Deputy && other.identity !== Identity.Deputy && deputiesFull(guild.members))
    throw new Refusal('副盟主之位已满');
  // `other` is an entry of the guild that `withRight` returned for changes, so the assignment
  // changes the guild itself.
  other.identity = identity;
  context.tell(there, 'guildIdentity', { playerid: other.playerid, identity });
}

/** Guilds: members, permissions and shared actions. */
export const alliance: Feature = {
  prepare(player) {
    // Fills in the data only where it is missing, so existing players keep theirs.
    player.guild ??= { leaveTime: 0, donateCount: 0, seen: 0 };
  },
  prepareWorld(world, server) {
    // Guilds are founded once per world; afterwards the record of the newest id exists.
    if (!world.guilds) foundGuilds(server, world);
  },
  removed(context) {
    const { id } = context.player;
    // Withdraws the open applications first, so that no officer can admit a player who is being
    // removed. Leaving then also settles the succession if he led a guild.
    for (const one of guildsOf(context)) withdraw(context, one, id);
    const guild = guildOf(context, id);
    if (guild) leave(context, guild, id);
  },
  record(context): { guildInfo: GuildRecordPart } {
    const guild = guildOf(context, context.player.id);
    return {
      guildInfo: {
        own: ownData(context),
        ...(guild && { guild: infoOf(context, guild) }),
        applied: appliedOf(context),
      },
    };
  },
  entered(context) {
    const guild = guildOf(context, context.player.id);
    if (!guild) return;
    context.push('guildSettings', settingsOf(guild));
    breakSilence(context, guild);
    // Looks the guild up again, so that the records are sent as `breakSilence` leaves them.
    context.push('guildRecords', { records: guildOf(context, context.player.id)!.records });
  },
  details(context) {
    const guild = guildOf(context, context.player.id);
    return guild ? { guildId: guild.id, guildName: guild.name, guildSummary: summaryOf(context, guild) } : {};
  },
  newDay(context) {
    context.player.guild.donateCount = 0;
    // Sent after the reset, so the client shows the full number of donations again.
    context.push('guildOwn', ownData(context));
    return undefined;
  },
  answered({ player, now }) {
    // Round to minutes, so that read-only requests usually change nothing in the record.
    player.guild.seen = now - (now % 60_000);
  },
  shares: {
    [Share.Guild](context): SharedGuild | undefined {
      const guild = guildOf(context, context.player.id);
      return guild && { id: guild.id, name: guild.name };
    },
  },
  tickWorld: live,
  measures: { 8: (context) => guildOf(context, context.player.id)?.level ?? 0 },
  requests: {
    guildMembers(context) {
      const guild = guildOf(context, context.player.id);
      return { members: guild ? membersOf(context, guild) : [] };
    },
    guildApplicants(context) {
      const { applicants } = withRight(context, Right.Applications);
      // Applicants who can no longer be found are dropped from the answer.
      return { applicants: applicants.flatMap(({ playerid }) => faceOf(context, playerid) ?? []) };
    },
    guildList: (context) => ({
      guilds: guildsOf(context).map((guild) => entryOf(context, guild)),
      applied: appliedOf(context),
    }),
    guildDetail(context, { id }) {
      // Guilds of other worlds can be viewed too, although a player can apply only in his own.
      const guild = found(context, id);
      return { summary: summaryOf(context, guild), notice: guild.notice, members: membersOf(context, guild) };
    },
    guildRank(context) {
      const entries = guildsOf(context).map((guild) => entryOf(context, guild));
      entries.sort((a, b) => b.totalPower - a.totalPower);
      const own = guildOf(context, context.player.id)?.id;
      const ranklist = entries.map(({ id, name, icon, level, totalPower }) => ({ id, name, icon, level, totalPower }));
      // Ranks start at 1. Without a guild `findIndex` gives -1, so the rank is 0.
      return { ranklist, rank: entries.findIndex(({ id }) => id === own) + 1 };
    },
    guildApply: (context, { id }) => ({ result: apply(context, id) }),
    // The order protects the player: an unusable name is refused before he pays, and if he cannot
    // pay, no guild is created.
    guildCreate(context, fields) {
      const { player } = context;
      requireOpen(context, System.Guild);
      if (guildOf(context, player.id)) throw new Refusal('你已有仙盟');
      const name = freeName(context, fields.name);
      pay(context, context.tables.GuildBaseConfig?.createCost);
      create(context, name);
      return {};
    },
    guildRename(context, fields) {
      const guild = withRight(context, Right.Rename);
      requireOpen(context, RENAMING);
      const name = freeName(context, fields.name);
      // Reached only when permission, unlocked feature and name have all passed, so a refused
      // rename costs nothing.
      pay(context, context.tables.GuildBaseConfig?.changeNameCost);
      guild.name = name;
      tellAll(context, guild);
      return { name };
    },
    guildNotice(context, fields) {
      const guild = withRight(context, Right.Notice);
      requireOpen(context, RENAMING);
      // The length limit applies to the text as sent, before surrounding spaces are removed.
      const notice = text(fields.notice, MOST_NOTICE).trim();
      if (!isClean(notice)) throw new Refusal('内容含有不当词语');
      guild.notice = notice;
      context.tell(listeners(context, guild), 'guildNoticeChange', { notice });
      return { notice };
    },
    guildFlag(context, fields) {
      const guild = withRight(context, Right.Flag);
      const flags = context.tables.GuildBaseConfig?.guildIcon ?? [];
      // The icon is a position in the configured list: with six flags, 0 to 5 are allowed.
      guild.icon = whole(fields.icon, 0, flags.length - 1);
      tellAll(context, guild);
      return { icon: guild.icon };
    },
    guildAuto: (context, { auto }) => set(context, { auto: whole(auto, 0, 1) as 0 | 1 }),
    guildNeedLevel(context, fields) {
      const needLevel = ApplyForLv.find((level) => level === fields.level);
      // Compares with undefined, because a required level of 0 would also count as false.
      if (needLevel === undefined) throw new Refusal('参数错误');
      return set(context, { needLevel });
    },
    guildHandleApply(context, fields) {
      const playerid = text(fields.playerid, 24);
      // Returns the id as well, so the client can tell which application the answer belongs to.
      return { ...handleApply(context, playerid, whole(fields.approve, 0, 1) === 1), playerid };
    },
    guildKick(context, { playerid }) {
      dismiss(context, playerid);
      return {};
    },
    guildSetIdentity(context, { playerid, identity }) {
      setIdentity(context, playerid, whole(identity, Identity.Leader, Identity.Member));
      return {};
    },
    guildLeave(context) {
      leave(context, withRight(context, Right.Leave), context.player.id);
      return {};
    },
    guildDonate(context) {
      const { player } = context;
      // Donating has no permission of its own; the right to leave serves as the check for
      // membership.
      const guild = withRight(context, Right.Leave);
      const { GuildBaseConfig, GuildDonateConfig } = context.tables;
      const { donateCount } = player.guild;
      // Rows count from 1: the first donation of a day, with `donateCount` 0, uses row 1. The day
      // ends at the last row or at the configured limit, whichever comes first.
      const row = GuildDonateConfig?.[donateCount + 1];
      if (!row || donateCount >= (GuildBaseConfig?.guildDonate ?? 0)) throw new Refusal('今日捐献次数已用完');
      // Throws if the player cannot pay, before the donation is counted or reaches the guild.
      take(context, row.costs);
      player.guild.donateCount++;
      contribute(context, guild, player.id, row.exp);
      praise(context, guild, player);
      // Built after the count was raised, so the answer already includes this donation.
      return { own: ownData(context), rewardInfo: give(context, row.rewards) };
    },
    guildChat(context, fields) {
      const { player } = context;
      const guild = guildOf(context, player.id);
      if (!guild) return { result: 2 };
      const written = heardFrom(context, fields.str);
      // A number is a refusal code for the client; otherwise `written` is the text to send.
      if (typeof written === 'number') return { result: written };
      const { uid } = fieldsOf(fields.reply);
      // Searches only this guild's chat messages and quotes the stored text, not what the client
      // claims. If the message is not found, the new one is sent without a quote.
      const answered = guild.records.find((record) => record.type === TALK && record.uid === uid)?.chatinfo;
      const reply = answered && { replyContent: answered.str, replyName: answered.summary?.name };
      sayIn(context, guild, player, written, reply);
      hear(context, guild, written);
      return { result: 0 };
    },
  },
  gm: {
    /** Creates a guild led by the player, with members and applicants. With a level, the guild is shortly before the next one. */
    guild(context, name = '云游', level = '') {
      const before = guildOf(context, context.player.id);
      // Leaves the old guild properly, with succession and rewards, because a player may be in
      // only one.
      if (before) leave(context, before, context.player.id);
      const guild = create(context, name);
      // Up to nine bots apply. The first six are admitted and donate 20, 40 and so on up to 120,
      // which makes 420; the last three stay as applicants.
      for (let i = 0; i < 9; i++) {
        applyTo(context, guild);
        const playerid = guild.applicants.at(-1)?.playerid;
        // Stop when all bots are already in guilds.
        if (!playerid) break;
        if (i < 6) {
          enter(context, guild, playerid);
          contribute(context, guild, playerid, 20 * (i + 1));
        }
      }
      if (!level) return;
      const row = context.tables.GuildConfig?.[whole(Number(level), 1, 1000)];
      if (!row) throw new Refusal(`没有等级 ${level}`);
      // One point below the next level, so the next donation raises it: where 600 is needed, the
      // guild gets 599.
      Object.assign(changed(context, guild), { level: Number(level), exp: Math.max(0, row.exp - 1) });
      tellAll(context, guild);
    },
  },
};

/** Creates a guild with the player as its leader. */
function create(context: Context, name: string): Guild {
  // Counts up even after guilds were deleted, so an id is not given out twice.
  const id = ++context.world.guilds.newest;
  const fresh = { id, name, icon: 0, level: 1, exp: 0, notice: '', auto: 0, needLevel: 0, said: 0 } as const;
  const guild = guildStore(context.server).add(id, { ...fresh, members: [], applicants: [], records: [] });
  // The guild is stored without members first, because `enter` changes it through the store. That
  // call also withdraws the founder's applications and sends him the guild's data.
  enter(context, guild, context.player.id, Identity.Leader);
  return guild;
}

/** Sets the conditions for joining. */
function set(context: Context, wanted: Partial<Pick<Guild, 'auto' | 'needLevel'>>) {
  // `withRight` runs before anything is assigned, so a refused request leaves the settings as they
  // were.
  const guild = Object.assign(withRight(context, Right.Applications), wanted);
  context.tell(listeners(context, guild), 'guildSettings', settingsOf(guild));
  return settingsOf(guild);
}
