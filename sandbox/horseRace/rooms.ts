import {
  HorseRaceCreateRoomType,
  HorseRaceRoomMode,
  type HorseTierType,
  PlayerPreparedStatus,
  ROUNDS,
  RoomStatus,
  SEATS,
} from '../../src/modes/horseRace/consts';
import type {
  BySeat,
  Card,
  HorseStatus,
  RaceEvent,
  RoomInfo,
  RoomPlayer,
  RoomStatusInfo,
  RoundResult,
  SettleResult,
} from '../../src/modes/horseRace/messages';
import { reachOf } from '../../src/modes/horseRace/race';
import { standings, ticketCost } from '../../src/modes/horseRace/rules';
import { mergeStacks } from '../../src/ui/rows';
import type { Context, WorldContext } from '../core/Context';
import { isPlayer, type Phase, type Room, roomsOf, seatOf } from '../core/rooms';
import { countOf, take } from '../items/counts';
import { entryOf } from '../ladders';
import { sendLetter } from '../mail';
import { welcome } from './guests';
import { choosePlay, temperOf } from './people';
import { deal, isOver, lineUp, placesOf, play, type Race, rulesOf, run } from './race';
import { gradeOf, scores, infoOf as seasonInfo, settle } from './season';

const [TICKET, COIN] = [414, 415];
/** Added to room ids, so that players see six-digit numbers. */
export const FIRST_ROOM = 100_000;
/** Durations in ms. */
const TIMES = {
  found: 3000,
  select: 15_000,
  chosen: 2000,
  reveal: 4000,
  countdown: 6000,
  result: 8000,
  settle: 20_000,
};
/** Time in ms between the finish and the results. */
const RUN_OUT = 1500;
const POINTS = [10, 6, 3, 0];
const FIRST_HAND = 4;
/** Chance per second that a bot plays when it has suitable cards. */
const ALERT = 0.7;
/** Chance that a bot sends an emoji after its place has changed. */
const EXPRESSIVE = 0.25;
/** Emoji ids that a bot sends after overtaking another player, and after being overtaken. */
const [GLAD, UPSET] = [
  [2, 6, 11, 12],
  [3, 5, 8, 10],
];

export interface Stake {
  /** The seat of the player who paid the stake. */
  seat?: number;
  multi: number;
  /** Number of doubling cards played for the match. */
  rate: number;
  result?: SettleResult;
}

export interface Match {
  type: HorseRaceCreateRoomType;
  mode: HorseRaceRoomMode;
  round: number;
  /** End of the phase in ms. In a race, its start. */
  until: number;
  uid: number;
  hands: BySeat<Card[]>;
  horses: BySeat<HorseTierType>;
  /** Time in ms at which a bot chooses its horse. */
  choosesAt: BySeat<number>;
  results: BySeat<RoundResult[]>;
  race?: Race;
  /** Seats in the order of their riders a second ago. */
  places?: number[];
  /** Stakes of a ranked match by player. */
  stakes: Record<string, Stake>;
  /** Seats that spectators follow. Without an entry, the first one. */
  watched: Record<string, number>;
  /** Player → time of the last cheer, in ms. */
  cheeredAt: Record<string, number>;
  /** Bots that followed an invitation, as riders and as spectators. They stay for the next match. */
  guests: string[];
  fans: string[];
  /** Number of invited bots still to come, and the arrival time of the next one in ms. */
  awaited: number;
  comesAt: number;
  /** The seats and spectators last sent to the players. */
  shown: { seats: (RoomPlayer | null)[]; watchers: string[] };
}

type Own = Room<Match>;
const { PREPARE, SELECT, RACING, SHOWRESULT, SETTLE } = RoomStatus;

const start = (): Match => ({
  type: HorseRaceCreateRoomType.NORMAL,
  mode: HorseRaceRoomMode.NORMAL,
  round: 0,
  until: 0,
  uid: 0,
  hands: {},
  horses: {},
  choosesAt: {},
  results: {},
  stakes: {},
  watched: {},
  cheeredAt: {},
  guests: [],
  fans: [],
  awaited: 0,
  comesAt: 0,
  shown: { seats: Array(SEATS).fill(null), watchers: [] },
});

// ---- data that players see of each other

export function roomPlayer(context: WorldContext, room: Own, id: string): RoomPlayer {
  const seat = room.seats.find((one) => one?.id === id);
  const { NOT_PREPARED, PREPARED } = PlayerPreparedStatus;
  const { name = '', avatar = 0, avatarFrame = 0 } = (entryOf(context, id) ?? {}) as Partial<RoomPlayer>;
  return {
    dbid: id,
    name,
    avatar,
    avatarFrame,
    avatarUrl: '',
    isRobot: 0,
    status: seat?.isReady ? PREPARED : NOT_PREPARED,
    isHost: room.host === id && room.state.type === HorseRaceCreateRoomType.NORMAL ? 1 : 0,
    grade: gradeOf(context, id),
    score: scores(context).of(id),
    token: '',
  };
}

export const spectatorsOf = ({ watchers, state }: Own): string[] => [...watchers, ...state.fans];

export function infoOf(context: WorldContext, room: Own): RoomInfo {
  const playerMap: BySeat<RoomPlayer> = {};
  for (const [index, seat] of room.seats.entries()) {
    if (!seat) continue;
    playerMap[index] = roomPlayer(context, room, seat.id);
    if (room.phase === SELECT)
      playerMap[index].status = room.state.horses[index]
        ? PlayerPreparedStatus.SELECTED
        : PlayerPreparedStatus.PREPARED;
  }
  const { type, mode } = room.state;
  const spectators = spectatorsOf(room).map((id) => roomPlayer(context, room, id));
  return { room: FIRST_ROOM + room.id, type, mode, status: room.phase, playerMap, spectators };
}

/** Sends new riders and spectators, departures, changed seats and ready marks to all in the room. */
function changed(context: WorldContext, own: Own): void {
  const { shown } = own.state;
  const room = FIRST_ROOM + own.id;
  const { tell } = gameOf(own);
  const wasSeated = (id: string): boolean => shown.seats.some((player) => player?.dbid === id);
  const seats = own.seats.map((seat) => seat && roomPlayer(context, own, seat.id));
  const isHere = (id: string): boolean => seatOf(own, id) >= 0 || own.watchers.includes(id);
  for (const [index, before] of shown.seats.entries())
    if (before && !isHere(before.dbid)) tell(context, own, 'horseRaceLeft', { room, index, isKick: 0 });
  for (const playerId of shown.watchers)
    if (!isHere(playerId)) tell(context, own, 'horseRaceWatcherLeft', { room, playerId, isKick: 0 });
  for (const [index, roomPlayer] of seats.entries()) {
    const before = shown.seats[index];
    if (!roomPlayer) continue;
    const { dbid, status, isHost } = roomPlayer;
    if (before?.dbid === dbid) {
      if (before.status !== status || before.isHost !== isHost)
        tell(context, own, 'horseRaceReady', { room, index, status, isHost });
      continue;
    }
    const isMove = wasSeated(dbid) || shown.watchers.includes(dbid);
    tell(context, own, isMove ? 'horseRaceMoved' : 'horseRaceEntered', { room, index, roomPlayer });
  }
  for (const id of own.watchers) {
    if (shown.watchers.includes(id)) continue;
    const info = roomPlayer(context, own, id);
    if (wasSeated(id)) tell(context, own, 'horseRaceMoved', { room, index: -1, roomPlayer: info });
    else tell(context, own, 'horseRaceWatcher', { room, info });
  }
  own.state.shown = { seats, watchers: [...own.watchers] };
}

// ---- the match, as each player sees it

const handOf = ({ state, phase }: Own, seat: number): Card[] =>
  (phase === RACING ? state.race?.riders[seat]?.hand : state.hands[seat]) ?? [];
const ALL_HORSES = [1, 2, 3];

/** Seat whose cards a player sees: his own, or for a spectator the watched one. */
function viewOf(room: Own, id: string): number {
  const seat = seatOf(room, id);
  return seat >= 0 ? seat : (room.state.watched[id] ?? room.seats.findIndex(Boolean));
}

export function statusFor(room: Own, id: string): RoomStatusInfo {
  const { until: time, round, horses, results } = room.state;
  const seat = viewOf(room, id);
  const own = horses[seat];
  return {
    status: room.phase,
    time,
    round,
    selfInfo: { handCards: handOf(room, seat), horses: ALL_HORSES },
    // During the selection the choices of other players are hidden.
    horses: room.phase === SELECT ? (own ? { [seat]: own } : {}) : horses,
    result: Object.keys(results).length ? results : null,
    settleResult: room.state.stakes[id]?.result ?? null,
  };
}

const playersIn = (context: WorldContext, room: Own): Context[] =>
  [...room.seats.filter(isPlayer).map(({ id }) => id), ...room.watchers].flatMap((id) => {
    const player = context.server.players.get(id);
    return player ? [context.of(player)] : [];
  });

function tellStatus(context: WorldContext, room: Own, more: (one: Context) => object = () => ({})): void {
  for (const one of playersIn(context, room))
    one.push('horseRaceStatus', { ...statusFor(room, one.player.id), ...more(one) });
}

const horsesOf = (context: WorldContext, { riders, at }: Race): BySeat<HorseStatus> => {
  const { track } = rulesOf(context.tables);
  return Object.fromEntries(
    Object.entries(riders).map(([seat, { status }]) => [
      seat,
      { ...status, distance: status.distance + reachOf(status.effects, at, track) },
    ]),
  );
};

/** Sends the events of a race. The drawn cards go only to players who see the rider's hand. */
export function tellRace(context: WorldContext, room: Own, events: RaceEvent[]): void {
  const race = room.state.race!;
  if (!events.length) return;
  const status = horsesOf(context, race);
  for (const one of playersIn(context, room)) {
    const view = viewOf(room, one.player.id);
    const seen = events.map(({ cardInfos, ...event }) =>
      cardInfos && event.index === view ? { ...event, cardInfos } : event,
    );
    one.push('horseRaceEvent', { time: race.at, status, events: seen });
  }
}

export const runningHorses = (
  context: WorldContext,
  { phase, state: { race } }: Own,
): BySeat<HorseStatus> | undefined =>
  phase === RACING && race && context.now >= race.startsAt ? horsesOf(context, race) : undefined;

// ---- phases

const setUntil = (context: WorldContext, room: Own, duration: number): void => {
  room.state.until = context.now + duration;
};

/** Removes a player from the room and notifies him. */
export function sendAway(context: WorldContext, own: Own, id: string, isKick: 0 | 1): void {
  const room = FIRST_ROOM + own.id;
  const index = seatOf(own, id);
  const player = context.server.players.get(id);
  if (player && index >= 0) context.of(player).push('horseRaceLeft', { room, index, isKick });
  else if (player) context.of(player).push('horseRaceWatcherLeft', { room, playerId: id, isKick });
  gameOf(own).leave(context, id);
}

/** Takes the stakes. A player who can no longer pay is replaced by a bot. */
function takeStakes(context: WorldContext, room: Own): void {
  const price = context.tables.HorseRaceBaseConfig!.baseCost.count;
  for (const { id } of room.seats.filter(isPlayer)) {
    const one = context.of(context.server.players.get(id)!);
    const stake = room.state.stakes[id];
    const { multi } = stake;
    const { cost, isShort } = ticketCost(multi, { tickets: countOf(one, TICKET), coins: countOf(one, COIN), price });
    if (!isShort) {
      take(one, cost);
      stake.seat = seatOf(room, id);
      continue;
    }
    delete room.state.stakes[id];
    sendAway(context, room, id, 0);
  }
}

function beginRound(context: WorldContext, room: Own): void {
  const { state } = room;
  if (!state.round) {
    Object.assign(state, { results: {}, uid: 0, watched: {} });
    if (state.type === HorseRaceCreateRoomType.QUALIFYING) takeStakes(context, room);
  }
  const rules = rulesOf(context.tables);
  state.round++;
  Object.assign(state, { horses: {}, hands: {}, choosesAt: {}, race: undefined, places: undefined });
  for (const [index, seat] of room.seats.entries()) {
    if (!seat) continue;
    state.hands[index] = deal(state, FIRST_HAND, rules, context.random);
    state.choosesAt[index] = context.now + 2000 + 6000 * context.random();
  }
  setUntil(context, room, TIMES.select);
  tellStatus(context, room);
}

function reveal(context: WorldContext, room: Own): void {
  const { state } = room;
  for (const index of Object.keys(state.hands)) state.horses[Number(index)] ??= ALL_HORSES[0];
  setUntil(context, room, TIMES.reveal);
  tellStatus(context, room);
}

function beginRace(context: WorldContext, room: Own): void {
  const { state } = room;
  setUntil(context, room, TIMES.countdown);
  const { uid, mode, until: startsAt, horses, hands } = state;
  state.race = lineUp({ uid, mode, startsAt }, horses, hands, rulesOf(context.tables), context.random);
  tellStatus(context, room);
}

function endRace(context: WorldContext, room: Own): void {
  const { results, race } = room.state;
  for (const [place, seat] of placesOf(race!, rulesOf(context.tables)).entries()) {
    const { finishedAt = race!.at, horse } = race!.riders[seat];
    const time = Math.round(finishedAt - race!.startsAt);
    results[seat] = [...(results[seat] ?? []), { score: POINTS[place], time, rank: place + 1, horseType: horse }];
  }
  room.state.uid = race!.uid;
  setUntil(context, room, TIMES.result);
  tellStatus(context, room);
}

/** Sends the result of a ranked match to a player who does not see it. */
function report(one: Context, { rank, addScore, rewards, extraRewards }: SettleResult): void {
  const change = addScore < 0 ? `扣除${-addScore}` : `增加${addScore}`;
  sendLetter(one, {
    title: '赛马排位赛',
    text: `你离开后，比赛已经结束。你获得第${rank}名，积分${change}。`,
    goods: mergeStacks([...rewards, ...extraRewards]),
    isTaken: true,
  });
}

function settleMatch(context: WorldContext, room: Own): void {
  const { stakes, results } = room.state;
  setUntil(context, room, TIMES.settle);
  const order = standings(results).map(({ playerIndex }) => playerIndex);
  tellStatus(context, room, (one) => {
    const { id } = one.player;
    const stake = stakes[id];
    const rank = order.indexOf(seatOf(room, id)) + 1;
    if (!stake || !rank) return {};
    stake.result = settle(one, rank, stake.multi, stake.rate);
    if (!context.playing.includes(one.player)) report(one, stake.result);
    return { settleResult: stake.result };
  });
  settleLeavers(context, room, (seat) => order.indexOf(seat) + 1);
}

/** Players who left a ranked match still get the result of their seat. */
function settleLeavers(context: WorldContext, { state }: Own, placeOf: (seat: number) => number): void {
  for (const [id, stake] of Object.entries(state.stakes)) {
    const player = context.server.players.get(id);
    if (!player || stake.result || stake.seat === undefined) continue;
    const one = context.of(player);
    stake.result = settle(one, placeOf(stake.seat), stake.multi, stake.rate);
    report(one, stake.result);
    one.push('horseRaceInfo', seasonInfo(one));
  }
}

/** Prepares a friend room for its next match. The results remain visible. */
function beginAgain(context: WorldContext, room: Own): void {
  const wasRace = room.state.round > 0;
  Object.assign(room.state, { round: 0, until: 0, race: undefined });
  for (const seat of room.seats) if (seat && !seat.isBot) seat.isReady = false;
  for (const [index, seat] of room.seats.entries())
    if (seat?.isBot && !room.state.guests.includes(seat.id)) room.seats[index] = null;
  if (!wasRace) return;
  tellStatus(context, room);
  // Clients clear all ready marks here. `shown` must match them, so that later changes are sent.
  for (const player of room.state.shown.seats) if (player) player.status = PlayerPreparedStatus.NOT_PREPARED;
}

const ridden: readonly Phase<Match>[] = [
  { replaces: true, begin: beginRound },
  { replaces: true, begin: reveal },
  { replaces: true, begin: beginRace },
  { replaces: true, begin: endRace },
  { begin: settleMatch },
];
const shared = { seats: SEATS, watchers: 10, start, changed };
/** Rooms for friends, who enter them with a number. Invited bots give up their seats to players. */
export const friends = roomsOf<Match>({
  name: 'horseRace',
  ...shared,
  isForAll: true,
  phases: [{ isOpen: true, botsYield: true, begin: beginAgain }, ...ridden],
});
/** Rooms for matches against random opponents. Bots hold the seats until other players come. */
export const matches = roomsOf<Match>({
  name: 'horseRaceMatch',
  ...shared,
  phases: [{ isOpen: true, botsYield: true }, ...ridden],
  closed(context, room) {
    // All players have left before the end.
    settleLeavers(context, room, () => SEATS);
    for (const { push, player } of playersIn(context, room))
      push('horseRaceLeft', { room: FIRST_ROOM + room.id, index: Math.max(0, seatOf(room, player.id)), isKick: 0 });
  },
});

const gameOf = ({ state }: Own) => (state.type === HorseRaceCreateRoomType.NORMAL ? friends : matches);
export const roomOf = (context: WorldContext, id: string): Own | undefined =>
  friends.of(context, id) ?? matches.of(context, id);
export const roomByNumber = (context: WorldContext, number: number): Own | undefined =>
  [...friends.all(context), ...matches.all(context)].find(({ id }) => id === number - FIRST_ROOM);
export const leaveRooms = (context: WorldContext, id: string): void => {
  friends.leave(context, id);
  matches.leave(context, id);
};

/** Finds a room with players of the same kind, or opens a new one. */
export function findMatch(context: Context, type: HorseRaceCreateRoomType, multi: number, mode: number): Own {
  const { id } = context.player;
  leaveRooms(context, id);
  const waiting = matches
    .all(context)
    .find(
      ({ phase, seats, state }) =>
        !phase && state.type === type && state.mode === mode && seats.some((seat) => seat?.isBot),
    );
  const room = waiting ? matches.join(context, id, waiting.id) : matches.open(context, id);
  if (!waiting) {
    Object.assign(room.state, { type, mode });
    setUntil(context, room, TIMES.found);
    matches.fill(context, room);
    changed(context, room);
  }
  room.state.stakes[id] = { multi, rate: 0 };
  return room;
}

export const begin = (context: WorldContext, room: Own): void => gameOf(room).goOn(context, room, SELECT);

// ---- bots and automatic steps

function choose(context: WorldContext, room: Own): void {
  const { state, seats } = room;
  for (const [index, seat] of seats.entries()) {
    if (!seat?.isBot || state.horses[index] || context.now < (state.choosesAt[index] ?? 0)) continue;
    select(context, room, index, ALL_HORSES[Math.floor(context.random() * ALL_HORSES.length)]);
  }
}

/** Selects a horse. When all players have selected one, the reveal starts soon. */
export function select(context: WorldContext, room: Own, index: number, horseType: HorseTierType): void {
  const { state, seats } = room;
  state.horses[index] = horseType;
  const { tell } = gameOf(room);
  const isHost = room.host === seats[index]?.id ? 1 : 0;
  tell(context, room, 'horseRaceReady', {
    room: FIRST_ROOM + room.id,
    index,
    status: PlayerPreparedStatus.SELECTED,
    isHost,
  });
  for (const { push, player } of playersIn(context, room))
    if (seatOf(room, player.id) < 0 && viewOf(room, player.id) === index) push('horseRaceChosen', { index, horseType });
  if (seats.every((seat, i) => !seat || state.horses[i]))
    state.until = Math.min(state.until, context.now + TIMES.chosen);
}

/** Simulates the race up to now and lets bots play their cards. */
export function runRace(context: WorldContext, room: Own, own?: { seat: number; uids: number[] }): boolean {
  const race = room.state.race!;
  const rules = rulesOf(context.tables);
  const { now, random } = context;
  const events = run(race, now, rules, random);
  if (own) {
    const played = play(race, own.seat, own.uids, rules, random);
    tellRace(context, room, [...events, ...(played ?? [])]);
    return !!played;
  }
  for (const [index, seat] of room.seats.entries()) {
    if (!seat?.isBot || !race.riders[index] || random() > ALERT || now < race.startsAt) continue;
    const cards = choosePlay(race, index, temperOf(seat.id), rules);
    const uids = cards.map(({ uid }) => uid);
    if (uids.length) events.push(...(play(race, index, uids, rules, random) ?? []));
  }
  tellRace(context, room, events);
  showFeelings(context, room, placesOf(race, rules));
  return true;
}

/** Some bots send an emoji after overtaking or being overtaken. */
function showFeelings(context: WorldContext, room: Own, places: number[]): void {
  const { state, seats } = room;
  const before = state.places ?? places;
  state.places = places;
  for (const [index, seat] of seats.entries()) {
    const change = before.indexOf(index) - places.indexOf(index);
    if (!seat?.isBot || !change || context.random() > EXPRESSIVE) continue;
    const emojis = change > 0 ? GLAD : UPSET;
    const emoji = emojis[Math.floor(context.random() * emojis.length)];
    gameOf(room).tell(context, room, 'horseRaceEmoji', { index, emoji });
  }
}

function live(context: WorldContext, room: Own): void {
  const { goOn } = gameOf(room);
  const { state, phase } = room;
  const isDue = state.until > 0 && state.until <= context.now;
  if (state.type === HorseRaceCreateRoomType.NORMAL) welcome(context, room);
  if (phase === SELECT) choose(context, room);
  if (phase === RACING) {
    runRace(context, room);
    const last = Math.max(...Object.values(state.race!.riders).map(({ finishedAt = 0 }) => finishedAt));
    if (isOver(state.race!) && context.now >= last + RUN_OUT) goOn(context, room);
    return;
  }
  if (!isDue) return;
  if (phase !== SHOWRESULT) goOn(context, room);
  else if (state.round < ROUNDS) goOn(context, room, SELECT);
  else if (state.type === HorseRaceCreateRoomType.QUALIFYING) goOn(context, room, SETTLE);
  else goOn(context, room, state.type === HorseRaceCreateRoomType.NORMAL ? PREPARE : SETTLE + 1);
}

export function tick(context: WorldContext): void {
  for (const game of [friends, matches]) {
    game.tick(context);
    for (const room of game.own(context)) live(context, room);
  }
}
