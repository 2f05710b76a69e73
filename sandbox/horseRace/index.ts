/*
 * Connects horse racing to the server: it answers the players' requests and reacts to events such
 * as a new day, a purchase or a shared invitation. Handlers check number ranges, the phase of the
 * room and the player's role, and then leave the work to the room and season functions. Riders and
 * spectators share one room object, while passes, stakes allowed and past results sit in the
 * player's own record. A phase of 0 means that the room still waits, so many checks simply test
 * whether it is set.
 */
import { Share } from '../../src/core/ids';
import {
  DOUBLE_CARD,
  HorseRaceCreateRoomType,
  HorseRaceRoomMode,
  PROTECT_CARD,
  RoomStatus,
  StageType,
  TASKS,
} from '../../src/modes/horseRace/consts';
import { baseChange, recovery, ticketCost } from '../../src/modes/horseRace/rules';
import type { Context, WorldContext } from '../core/Context';
import { dayOf } from '../core/days';
import { type Feature, Refusal } from '../core/Feature';
import { ids, text, whole } from '../core/fields';
import { isPlayer, seatOf } from '../core/rooms';
import { countOf, give, take } from '../items/counts';
import { entryOf } from '../ladders';
import { callGuests, dismissFan } from './guests';
import {
  begin,
  findMatch,
  friends,
  leaveRooms,
  roomByNumber,
  infoOf as roomInfo,
  roomOf,
  runningHorses,
  runRace,
  select,
  sendAway,
  spectatorsOf,
  statusFor,
  tick,
} from './rooms';
import {
  follow,
  gradeOf,
  infoOf,
  levelRewards,
  levelRow,
  newOwn,
  nextStart,
  ownOf,
  ranksOf,
  scores,
  seasonTasks,
  stageOf,
  takesMatches,
} from './season';

const { NORMAL, MATCH, QUALIFYING } = HorseRaceCreateRoomType;
/**
 * Results of horseRaceEnter other than 0, which stands for success.
 */
const [NO_ROOM, NOT_FOR_FRIENDS, RIDES_ELSEWHERE, FULL] = [1, 2, 3, 4] as const;
/** Number of ranks in the list, and on the podium. */
const [LISTED, PODIUM] = [50, 3];
const EMOJIS = 10_000;

/**
 * The roomInfo field is absent, not empty, for a player who is in no room.
 */
const tellInfo = (context: Context): void => {
  const room = roomOf(context, context.player.id);
  context.push('horseRaceInfo', { ...infoOf(context), ...(room && { roomInfo: roomInfo(context, room) }) });
};

function followSeason(context: WorldContext): void {
  if (follow(context)) for (const player of context.playing) tellInfo(context.of(player));
}

function need(context: Context) {
  const room = roomOf(context, context.player.id);
  if (!room) throw new Refusal('你不在房间里');
  // The seat is negative for spectators, who are in the room too. Callers that need a rider must
  // check it.
  return { room, seat: seatOf(room, context.player.id) };
}

/** Returns the player's room. Refuses the request unless he is its host and the match has not begun. */
function needHost(context: Context) {
  const found = need(context);
  const { room } = found;
  if (room.host !== context.player.id || room.phase || room.state.type !== NORMAL) throw new Refusal({ result: 1 });
  return found;
}

/** Refuses an invalid or unaffordable stake for a ranked race. The stake is paid at the start. */
function checkStake(context: Context, multi: number): void {
  const { baseCost } = context.tables.HorseRaceBaseConfig!;
  const purse = { tickets: countOf(context, 414), coins: countOf(context, 415), price: baseCost.count };
  // The stake is bound by the player's privilege as well as his purse: with a limit of 2, a stake
  // of 3 is refused however many tickets he has.
  const isAllowed = takesMatches(context) && multi <= ownOf(context).multi;
  if (!isAllowed || ticketCost(multi, purse).isShort) throw new Refusal({ result: 1 });
}

/** Races of four riders, simulated by the server. Bots take the free seats. */
export const horseRace: Feature = {
  prepare(player) {
    player.horseRace ??= newOwn();
  },
  entered: tellInfo,
  tasks: (context) => ({ [TASKS]: seasonTasks(context) }),
  newDay(context) {
    ownOf(context).keepScore = 0;
    tellInfo(context);
    return undefined;
  },
  removed: (context) => leaveRooms(context, context.player.id),
  seasons: followSeason,
  tickWorld: tick,
  bought(context, { shopId }) {
    const { HorseRaceBaseConfig: base } = context.tables;
    if (!base) return;
    const { payId, multiPrivilege } = base;
    const own = ownOf(context);
    if (shopId === payId) own.pass = 1;
    // A purchase never lowers the limit. An item without a privilege counts as 1, so a player with
    // 5 keeps 5.
    own.multi = Math.max(own.multi, multiPrivilege[shopId] ?? 1);
  },
  shares: {
    [Share.HorseRace](context) {
      const room = roomOf(context, context.player.id);
      if (room?.state.type !== NORMAL) return undefined;
      // Sharing also sets off the arrival of bots, which then enter one by one through welcome.
      // Players outside a friends' room get no share data and call nobody.
      callGuests(context, room);
      return { room: roomInfo(context, room).room };
    },
  },
  requests: {
    horseRaceCreate(context, fields) {
      const type = whole(fields.type, NORMAL, QUALIFYING);
      const mode = whole(fields.mode, HorseRaceRoomMode.NORMAL, HorseRaceRoomMode.ITEM);
      const multi = whole(fields.multi, 0, 10);
      if (stageOf(context) === StageType.STAGE_OFF) return { result: 1 };
      // A stake of 0 counts as 1 here and in the search below, so the amount checked is the amount
      // played for.
      if (type === QUALIFYING) checkStake(context, Math.max(1, multi));
      // Comes after the checks, so a refused request does not cost the player his present room.
      if (type === NORMAL) leaveRooms(context, context.player.id);
      const room =
        type === NORMAL
          ? friends.open(context, context.player.id)
          : findMatch(context, type, type === MATCH ? 1 : Math.max(1, multi), mode);
      if (type === NORMAL) room.state.mode = mode;
      return { result: 0, roomInfo: roomInfo(context, room), status: room.phase };
    },
    horseRaceEnter(context, fields) {
      const { id } = context.player;
      const room = roomByNumber(context, whole(fields.room, 0, 999_999));
      const own = roomOf(context, id);
      if (!room) return { result: NO_ROOM };
      if (room.state.type !== NORMAL) return { result: NOT_FOR_FRIENDS };
      // A rider cannot slip out of a running race by entering another room. Spectators, and riders
      // whose room still waits, may change.
      if (own && own.id !== room.id && own.phase && seatOf(own, id) >= 0) return { result: RIDES_ELSEWHERE };
      if (own?.id !== room.id) {
        // Seats held by bots count as free here, so a real player can get in even when no seat is
        // empty. Once the race has begun he can just watch.
        const hasSeat = !room.phase && room.seats.some((seat) => !isPlayer(seat));
        if (!hasSeat && spectatorsOf(room).length >= context.tables.HorseRaceBaseConfig!.spectatorLimitation)
          return { result: FULL };
        // Leaving waits until a place in the new room is certain; a full room must not cost him
        // the old one.
        leaveRooms(context, id);
        if (hasSeat) friends.join(context, id, room.id);
        else friends.watch(context, id, room.id);
      }
      const now = roomOf(context, id)!;
      // Forgets which seat he was watching, also when he enters a room in which he already is.
      delete now.state.watched[id];
      return { result: 0, roomInfo: roomInfo(context, now), status: now.phase };
    },
    horseRaceLeave(context) {
      leaveRooms(context, context.player.id);
      return { result: 0 };
    },
    horseRacePrepare(context, fields) {
      const { room, seat } = need(context);
      const { id } = context.player;
      if (room.phase || seat < 0) return { result: 0 };
      const others = room.seats.filter((one) => one && one.id !== room.host);
      if (room.host !== id) friends.ready(context, id, fields.prepare === 1);
      else if (fields.prepare === 1 && others.length && others.every((one) => one!.isReady)) begin(context, room);
      return { result: 0 };
    },
    horseRaceSelect(context, fields) {
      const { room, seat } = need(context);
      const type = whole(fields.type, 0, 3);
      // The range above lets 0 through, so it is turned down here and the valid choices are 1 to
      // 3.
      if (room.phase !== RoomStatus.SELECT || seat < 0 || !type) return { result: 1 };
      select(context, room, seat, type);
      return { result: 0, type };
    },
    horseRaceKick(context, fields) {
      const { room } = needHost(context);
      const id = fields.playerId ? text(fields.playerId, 24) : room.seats[whole(fields.index, 0, 3)]?.id;
      // Bots among the spectators are kept in their own list, so they are tried first. Seats and
      // watchers follow, and the host cannot remove himself.
      if (id && dismissFan(context, room, id)) return { result: 0 };
      const isHere = !!id && (seatOf(room, id) >= 0 || room.watchers.includes(id));
      if (isHere && id !== context.player.id) sendAway(context, room, id, 1);
      return { result: 0 };
    },
    horseRacePlay(context, fields) {
      const { room, seat } = need(context);
      if (room.phase !== RoomStatus.RACING || seat < 0) return { result: 1 };
      return { result: runRace(context, room, { seat, uids: ids(fields.uids, 12) }) ? 0 : 1 };
    },
    horseRaceDouble(context, fields) {
      const { room } = need(context);
      const stake = room.state.stakes[context.player.id];
      // Without a stake the upper limit is 0, so count cannot be positive and the check below
      // stops before it reads stake.rate. Keep that order of conditions.
      const count = whole(fields.count, 0, stake?.multi ?? 0);
      const isDue = room.phase === RoomStatus.SELECT && room.state.round === 1;
      if (!isDue || !count || stake.rate || countOf(context, DOUBLE_CARD) < count) return { result: 1 };
      take(context, [{ id: DOUBLE_CARD, count }]);
      // A rate other than 0 also marks the stake as doubled, which blocks a second request.
      stake.rate = count;
      return { result: 0, count };
    },
    horseRaceProtect(context, fields) {
      const own = ownOf(context);
      const last = own.records.at(-1);
      const count = whole(fields.count, 0, 10);
      // Protection is for the latest race alone, once, after a loss of points and within 80
      // seconds.
      const isDue = last && !last.protect && last.addScore < 0 && context.now < last.time + 80_000;
      // Cards cannot cover more than the unprotected part of the stake: with multi 5 and keep 2,
      // at most 3 are accepted.
      if (!isDue || !count || count > last.multi - last.keep || countOf(context, PROTECT_CARD) < count)
        return { result: 1 };
      const { id } = context.player;
      // Undoes the race to find the level at which it was run. A score of 980 after a change of
      // -20 gives 1000, and the loss is worked out from that row.
      const before = last.score - last.addScore;
      const row = levelRow(context, before);
      const { scoreRecover } = recovery(baseChange(row, last.rank), last, count);
      // Stops before any card is taken if there is nothing to win back.
      if (scoreRecover <= 0) return { result: 1 };
      take(context, [{ id: PROTECT_CARD, count }]);
      // The ladder must be updated before gradeOf is asked below, so that the record gets the
      // grade after recovery. A loss of 20 with 12 recovered is then stored as -8.
      const score = scores(context).add(id, scoreRecover);
      const addScore = last.addScore + scoreRecover;
      Object.assign(last, { protect: count, score, addScore, grade: gradeOf(context, id) });
      return { result: 0, count, addScore };
    },
    horseRaceVipReward(context) {
      const own = ownOf(context);
      const { payId } = context.tables.HorseRaceBaseConfig!;
      const [reward] = context.tables.ShopConfig?.[payId]?.extraRewards ?? [];
      // Compares days, not hours, so a reward taken late one day can be followed by another early
      // the next.
      if (!own.pass || !reward || dayOf(own.passRecord) === dayOf(context.now)) return { result: 1 };
      own.passRecord = context.now;
      return { result: 0, passRecord: own.passRecord, rewardInfo: give(context, [reward]) };
    },
    horseRaceGradeReward(context) {
      const own = ownOf(context);
      // Worked out before rewardGrade moves up to maxGrade, which marks these rewards as
      // collected.
      const due = levelRewards(context, own);
      if (!due.length) throw new Refusal('没有可以领取的奖励');
      own.rewardGrade = own.maxGrade;
      return { rewardGrade: own.rewardGrade, rewardInfo: give(context, due) };
    },
    horseRaceRank(context) {
      const ladder = scores(context);
      const { id } = context.player;
      const players = ladder
        .standings()
        .slice(0, LISTED)
        .flatMap((one) => entryOf(context, one.id, { score: one.score }) ?? []);
      const topList = players.slice(0, PODIUM);
      return { players, topList, rank: ranksOf(context).get(id) ?? 0, score: ladder.of(id) } as never;
    },
    horseRaceEmoji(context, fields) {
      const { room, seat: index } = need(context);
      const emoji = whole(fields.emoji, 0, EMOJIS);
      // Emojis belong to a seat, so those of spectators are ignored without an error.
      if (index >= 0) friends.tell(context, room, 'horseRaceEmoji', { index, emoji });
      return { result: 0 };
    },
    horseRaceStatus(context) {
      const room = roomOf(context, context.player.id);
      // The match has ended while the player was away.
      if (!room) return { result: 1 };
      const { now } = context;
      // Runs the race without a rider's action before positions and status are read, so both
      // reflect the state after this step.
      if (room.phase === RoomStatus.RACING) runRace(context, room, undefined);
      const playerStatus = runningHorses(context, room);
      const status = statusFor(room, context.player.id);
      // Positions are valid at the time of this message.
      return playerStatus ? { ...status, time: now, playerStatus } : status;
    },
    horseRaceGroupChat(context) {
      const { room } = need(context);
      return { result: 0, imid: `race-${room.id}` };
    },
    horseRaceMode(context, fields) {
      const { room } = needHost(context);
      room.state.mode = whole(fields.mode, HorseRaceRoomMode.NORMAL, HorseRaceRoomMode.ITEM);
      friends.tell(context, room, 'horseRaceMode', { mode: room.state.mode });
      return { result: 0 };
    },
    horseRaceSeat(context, fields) {
      const { room, seat } = need(context);
      const { id } = context.player;
      // Values from 0 to 3 ask for a seat, and -1 asks to become a spectator.
      const wanted = whole(fields.seat, -1, 3);
      if (room.phase || room.state.type !== NORMAL) return { result: 1 };
      if (wanted >= 0) {
        // Unlike on entering, a seat held by a bot counts as taken.
        if (room.seats[wanted]) return { result: 1 };
        friends.moveTo(context, id, wanted);
        return { result: 0 };
      }
      const isFull = spectatorsOf(room).length >= context.tables.HorseRaceBaseConfig!.spectatorLimitation;
      // The host and riders who are ready must keep their seats, and the limit for spectators
      // holds here too.
      if (seat < 0 || room.host === id || room.seats[seat]?.isReady || isFull) return { result: 1 };
      friends.watch(context, id, room.id);
      return { result: 0 };
    },
    horseRaceCheer(context, fields) {
      const { room, seat } = need(context);
      const { danmaku, refreshTime } = context.tables.HorseRaceBaseConfig!;
      const [id, index] = [Number(fields.id), whole(fields.index, 0, 3)];
      const own = context.player.id;
      const cheered = room.state.cheeredAt[own] ?? 0;
      // Riders, unknown cheers and cheers that come too soon are dropped quietly with result 0.
      // With a refreshTime of 3, the next one counts after 3,000 ms.
      if (seat >= 0 || !danmaku.includes(id) || context.now < cheered + 1000 * refreshTime) return { result: 0 };
      room.state.cheeredAt[own] = context.now;
      const info = roomInfo(context, room).spectators!.find(({ dbid }) => dbid === own)!;
      friends.tell(context, room, 'horseRaceCheer', { index, id, info });
      return { result: 0 };
    },
    horseRaceWatch(context, fields) {
      const { room, seat } = need(context);
      const index = whole(fields.index, 0, 3);
      if (seat >= 0 || !room.seats[index]) return { result: 1 };
      const { id } = context.player;
      // Stored before statusFor reads the room, so that the reply can follow the new choice.
      room.state.watched[id] = index;
      const { selfInfo, horses } = statusFor(room, id);
      context.push('horseRaceWatched', { index, ...selfInfo!, horseType: horses[index] ?? 0 });
      return { result: 0 };
    },
  },
  gm: {
    /** Skips to a stage of the season: "horserace 2" for the ranked races, 3 for their end, 1 for the casual ones. */
    horserace(context, stage) {
      const { server } = context;
      const next = nextStart(context, whole(Number(stage), 1, 3));
      // The clock moves after the running code has finished, and to one second past the start:
      // from 20,000 to a start at 50,000 it advances 31,000 ms.
      queueMicrotask(() => server.advance(next - server.now() + 1000));
    },
  },
};
