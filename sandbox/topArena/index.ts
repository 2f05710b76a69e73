/*
 * Connects the tournament to the server: it answers the players' requests, moves the season on
 * with each tick of the world, finds recorded fights and offers GM commands for testing. The stage
 * comes from `momentNow`, the rooms from `seasonOf` and the player's own data from `ownOf`, which
 * also resets that data when a new season has begun. Numbers and ids sent by the client pass
 * through `whole` and `text` before they select anything. Requests that come at the wrong time end
 * in a `Refusal` or in `result: 1`.
 */
import { FightType } from '../../src/battle/fight/fightTypes';
import { records } from '../../src/core/config/rows';
import { type AuditionFight, Ranking, Stage } from '../../src/modes/topArena/messages';
import { courseOf, type Moment, Rank_Title_Config, TOPARENA_FUND_PAY_ID } from '../../src/modes/topArena/rounds';
import { anybody } from '../bots/people';
import type { Context, WorldContext } from '../core/Context';
import { type Feature, Refusal } from '../core/Feature';
import { text, whole } from '../core/fields';
import { keptFight } from '../fights';
import { give, take } from '../items/counts';
import { challenge, challengesFor, refreshChallenges, sweep } from '../ladders';
import { detailsOf } from '../player';
import { audition, openAudition, sendVisitor } from './audition';
import { isGuessed, stakesOf } from './guesses';
import { lock, ownOf, TASKS, takePass } from './own';
import { entrantOf, ladderOf } from './people';
import { raceFight, roomInfo, winnerOf } from './race';
import { rankingFor, standings } from './rankings';
import { live, tell } from './season';
import { isIn, matchOf, momentNow, newOwn, roomOf, roundOf, type Season, seasonOf } from './state';

const CHIP = 181;

/** Returns the tournament in which the player takes part or which he watches. */
function raceOf(context: Context): Season {
  // As long as no rooms are drawn the request is refused, so callers may rely on `rooms.length -
  // 1` being a valid round.
  const season = seasonOf(context);
  if (!isIn(context) || !season?.rooms.length) throw new Refusal('正赛还没有开始');
  return season;
}

/**
 * Only rounds that already have rooms can be chosen: with three rounds drawn, the limits are 0 and
 * 2.
 */
function roundIn(context: Context, round: unknown): number {
  return whole(round, 0, raceOf(context).rooms.length - 1);
}

/** Returns a room by its number. -1 is the player's own room, or the first one if he has none. */
function roomIn(context: Context, round: number, room: unknown): number {
  // `round` is used as an index here, so it must have been checked before, for example by
  // `roundIn`.
  const id = whole(room, -1, raceOf(context).rooms[round].length - 1);
  return id === -1 ? Math.max(0, roomOf(context, round, context.player.id)) : id;
}

/**
 * Places a bet or raises an earlier one. Stage, round, room, amount and participant are all
 * checked before the chips are taken, and the bet is recorded last, so an exception on the way
 * leaves no unpaid bet behind.
 */
function guess(context: Context, room: unknown, on: unknown, wanted: unknown) {
  const moment = momentNow(context);
  const { rooms } = raceOf(context);
  const { guessMinBet, guessMaxBet } = context.tables.TopArenaBaseConfig!;
  // Also covers the time without a current moment, because its stage is then undefined.
  if (moment?.stage !== Stage.Guessing || !isGuessed(context, moment.round)) return { result: 1 };
  const { round } = moment;
  const roomId = whole(room, 0, rooms[round].length - 1);
  const id = text(on, 24);
  const count = whole(wanted, guessMinBet, guessMaxBet);
  // Rooms can have empty slots, so an empty id is turned away before the lookup.
  if (!id || !rooms[round][roomId].players.includes(id)) return { result: 1 };
  take(context, [{ id: CHIP, count }]);
  const { bets } = context.world.topArena!;
  const by = context.player.id;
  // There is one entry per round, room, bettor and backed participant. A bet of 500 followed by
  // 900 on the same one becomes a single entry of 1400.
  const before = bets.find((one) => one.round === round && one.room === roomId && one.by === by && one.on === id);
  if (before) before.count += count;
  else bets.push({ round, room: roomId, by, on: id, count });
  // Computed after the bet was recorded, so the answer already contains it.
  return { result: 0, guessInfo: stakesOf(context, round, roomId, context.player.id) };
}

/** Advances the time until a certain moment of this season or the next. */
function passUntil(context: WorldContext, isWanted: (moment: Moment) => boolean) {
  const { server, worldId, now } = context;
  const { TopArenaOpenConfig, TopArenaBaseConfig: base } = context.tables;
  // Includes later matches as well, so a stage that has passed in this season is found in the next
  // one.
  const course = records(TopArenaOpenConfig).flatMap((match) => (match.endTime > now ? courseOf(match, base!) : []));
  // Strictly later than now, so repeating a command moves on to the next matching moment instead
  // of staying.
  const next = course.find((moment) => moment.at > now && isWanted(moment));
  if (!next) throw new Refusal('没有这个时刻');
  // The jump waits until the current call has finished, so the time does not change under the
  // handler that asked for it.
  queueMicrotask(() => {
    server.advance(next.at - server.now() + 1000);
    server.stepWorld(server.worlds.get(worldId)!, (world) => live(world, Number.POSITIVE_INFINITY));
  });
}

/** Top arena: a weekly tournament. */
export const topArena: Feature = {
  prepare(player) {
    // Existing data is kept. `ownOf` reads the match id from this field without checking that it
    // exists, so it must be filled first.
    player.topArena ??= newOwn();
  },
  entered: tell,
  answered(context, name) {
    if (name === 'unlockSystem') tell(context);
  },
  tickWorld(context) {
    live(context);
    sendVisitor(context);
  },
  tasks(context): Record<number, number[]> {
    const stage = momentNow(context)?.stage ?? Stage.Closed;
    if (!isIn(context) || stage === Stage.Closed) return {};
    // Called for its side effect: in a new season it closes the old tasks before the new list is
    // returned.
    ownOf(context);
    const rows = records(context.tables.TaskConfig);
    return { [TASKS]: rows.filter(({ type }) => type === TASKS).map(({ id }) => id) };
  },
  bought(context, { shopId }) {
    // The purchase counts for the current season only, because the next one starts with fresh
    // data.
    if (shopId === TOPARENA_FUND_PAY_ID) ownOf(context).pass = 1;
  },
  /** Fights of the tournament, by id. */
  keptFight(context, id) {
    const record = raceFight(context, id);
    if (!record) return undefined;
    // The ids of both sides, attacker first. An entry without `showInfo` falls back to its own
    // `dbid`.
    const sides = record.entitys.map(({ showInfo, dbid }) => showInfo?.dbid ?? dbid ?? '');
    const [atkInfo, defInfo] = sides.map((side) => entrantOf(context, side));
    const shown = { type: FightType.TopArenaFinal, win: record.win, atkInfo, defInfo, recordId: id };
    return { record, sides: [sides[0], sides[1]], shown };
  },
  requests: {
    topArenaChallenges(context) {
      if (!isIn(context) || !seasonOf(context)) throw new Refusal('暂未开放');
      return { challengeInfo: challengesFor(context, audition(context)) };
    },
    topArenaRefresh: (context) => ({ challengeInfo: refreshChallenges(context, openAudition(context)) }),
    topArenaSweep: (context, { count }) => sweep(context, openAudition(context), count),
    topArenaLog: (context) => ({ loglist: ownOf(context).logs }),
    topArenaFight(context, fields) {
      if (fields.type !== FightType.TopArena) throw new Refusal('参数错误');
      return challenge(context, openAudition(context), fields) as AuditionFight;
    },
    topArenaReplay(context, { recordId }) {
      // This is the imported function, not the method of the same name above.
      const fight = keptFight(context, text(recordId, 60));
      return fight ? { result: 0, fightResult: fight.record } : { result: 1 };
    },

    topArenaMatch(context) {
      const round = raceOf(context).rooms.length - 1;
      return { round, roomInfo: roomInfo(context, round, roomIn(context, round, -1)) };
    },
    topArenaRoom(context, fields) {
      const round = roundIn(context, fields.round);
      return { roomInfo: roomInfo(context, round, roomIn(context, round, fields.roomId)) };
    },
    topArenaDetail(context, { playerId }) {
      const other = anybody(context.server, text(playerId, 24));
      // An unknown player is treated like one without a lock. The local `lock` hides the imported
      // function here.
      const { lock, matchId } = other?.topArena ?? newOwn();
      // The data of another player is not reset by this request, so it may still hold a lock from
      // an earlier season. Comparing the match ids keeps that one from being shown.
      return lock && matchId === matchOf(context)?.id ? lock.detail : detailsOf(context, { playerId });
    },
    topArenaLock(context) {
      const moment = momentNow(context);
      const isFree = moment?.stage === Stage.Preparation && context.now < matchOf(context)!.attrsLockTime;
      // Only participants of the current round can lock. `isFree` is checked first, since it also
      // guarantees that `moment` exists.
      if (!isFree || roundOf(context, context.player.id) !== moment.round) throw new Refusal('现在不能锁定属性');
      return { lockTime: lock(context) };
    },

    topArenaRoomGuess(context, fields) {
      const round = roundIn(context, fields.round);
      const room = roomIn(context, round, fields.roomId);
      const winner = winnerOf(raceOf(context).rooms[round][room]);
      const { playerMap } = roomInfo(context, round, room);
      const guessInfo = stakesOf(context, round, room, context.player.id);
      // `winner` is left out entirely while the room is undecided.
      return { guessInfo, playerMap, ...(winner && { winner }) };
    },
    topArenaGuess: (context, { roomId, playerId, count }) => guess(context, roomId, playerId, count),
    topArenaGuessLog(context, { round }) {
      // Entries are written when a round is paid, so the answer is empty until then.
      const logs = ownOf(context).guesses[whole(round, -1, 10)];
      return logs ? { logs } : {};
    },

    topArenaRank(context, { type }) {
      if (!isIn(context)) throw new Refusal('暂未开放');
      return rankingFor(context, whole(type, Ranking.Hot, Ranking.Bet));
    },
    topArenaChampions(context) {
      if (momentNow(context)?.stage !== Stage.Show) throw new Refusal('冠军还没有产生');
      const firsts = Object.keys(Rank_Title_Config).flatMap((type) => {
        // The first entry of each ranking is its champion. Rankings without entries are left out
        // of the map.
        const [first] = standings(context, Number(type));
        return first ? [[type, entrantOf(context, first[0])] as const] : [];
      });
      return { showMap: Object.fromEntries(firsts), worship: ownOf(context).worship };
    },
    topArenaWorship(context) {
      const own = ownOf(context);
      // The flag lives in the season's data, so the reward can be had once per season. It is set
      // before the goods are given.
      if (!isIn(context) || momentNow(context)?.stage !== Stage.Show || own.worship) return { result: 1 };
      own.worship = 1;
      give(context, context.tables.TopArenaBaseConfig!.supportRewards);
      return { result: 0, worship: 1 };
    },
    topArenaPass(context) {
      const own = ownOf(context);
      const goods = isIn(context) ? takePass(context, own) : [];
      // `takePass` has already marked what it returns as taken, so an empty list means that
      // nothing was due.
      if (!goods.length) throw new Refusal('没有可以领取的奖励');
      return { rewardInfo: give(context, goods), passRecord: own.passRecord };
    },
  },
  gm: {
    /** GM command: advances the time to a point of the season: "toparena STAGE ROUND STEP". The last two are optional. */
    toparena(context, stage, round, step) {
      // An omitted word matches everything: "toparena 3" stops at the next moment of stage 3,
      // whatever its round and step.
      const isSame = (wanted: string | undefined, value: number) => wanted === undefined || Number(wanted) === value;
      passUntil(context, (one) => isSame(stage, one.stage) && isSame(round, one.round) && isSame(step, one.step));
    },
    /** GM command: sets the player's rank in the qualification: "audition 40". */
    audition(context, rank) {
      const ladder = audition(context);
      ladderOf(context).take(context.player.id, whole(Number(rank), 1, ladder.last));
      ladder.moved(context, Number(rank));
    },
  },
};
