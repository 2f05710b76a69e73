/*
 * Plays horse race rooms through the requests and pushed messages of test players, from a new room
 * to the rewards of the week. Each test gets its own server, which starts at a fixed time and uses
 * a constant as its random source, so bots and cards repeat exactly. Expected values depend on
 * phase durations and seat numbers, so the order of calls and the seconds between them matter.
 */
import { beforeAll, beforeEach, expect, test } from 'vitest';
import type { Tables } from '../../src/core/config/rows';
import { System } from '../../src/core/ids';
import { HorseRaceCreateRoomType, RoomStatus, TASKS } from '../../src/modes/horseRace/consts';
import type { MatchRecord, RoomInfo } from '../../src/modes/horseRace/messages';
import { TaskStatus } from '../../src/ui/tasks/rules';
import { builtTables } from '../../tools/build/tables';
import type { Server } from '../core/Server';
import { give } from '../items/counts';
import { startInProcess } from '../testing/inProcess';
import { TestPlayer } from '../testing/TestPlayer';
import { scores, settle } from './season';

const { NORMAL, QUALIFYING } = HorseRaceCreateRoomType;
const TICKET = 414;
/** A Saturday at noon, when races are ranked. */
const WEEKEND = Date.parse('2026-01-10T12:00:00+08:00');
let tables: Tables;
let server: Server;
let [ann, ben, cai]: TestPlayer[] = [];

beforeAll(async () => {
  tables = builtTables() as unknown as Tables;
});
beforeEach(async () => {
  // With 0.4 a bot passes the 0.7 check in `runRace`, fails the 0.25 check for emojis, and picks
  // `ALL_HORSES[1]`, because 0.4 × 3 rounds down to 1.
  server = startInProcess({ tables, now: () => WEEKEND, random: () => 0.4 });
  [ann, ben, cai] = await Promise.all(['ann', 'ben', 'cai'].map((name) => TestPlayer.enter(server, name)));
});

/**
 * Goes second by second because `live` moves a room on by at most one phase per call, and a new
 * phase counts its duration from the moment it begins.
 */
function pass(seconds: number): void {
  for (let i = 0; i < seconds; i++) server.advance(1000);
}
const create = (host: TestPlayer): number =>
  host.ask('horseRaceCreate', { type: NORMAL, multi: 0, mode: 0 }).roomInfo.room;
const enter = (one: TestPlayer, room: number) => one.ask('horseRaceEnter', { room });
/**
 * Reads a room by entering it again, so use it for someone who is already inside. Anyone else
 * would join.
 */
const roomOf = (one: TestPlayer, room: number): RoomInfo => enter(one, room).roomInfo;
const ready = (one: TestPlayer) => one.ask('horseRacePrepare', { prepare: 1 });
const seats = (one: TestPlayer, room: number) =>
  Object.entries(roomOf(one, room).playerMap ?? {}).map(([seat, { dbid, isHost }]) => [Number(seat), dbid, isHost]);
const idOf = (one: TestPlayer): string => one.player.id;

test('a taken seat is refused; the host starts when all are ready; another player replaces a host who leaves', () => {
  const room = create(ann);
  enter(ben, room);
  enter(cai, room);
  expect(ben.ask('horseRaceSeat', { seat: 3 })).toEqual({ result: 0 });
  expect(cai.ask('horseRaceSeat', { seat: 3 })).toEqual({ result: 1 });
  expect(ann.ask('horseRaceSeat', { seat: -1 })).toEqual({ result: 1 });
  ready(ben);
  ready(ann);
  expect(roomOf(ann, room).status).toBe(RoomStatus.PREPARE);
  ann.pushed('horseRaceLeft');
  ann.ask('horseRaceLeave');
  expect(ben.pushed('horseRaceLeft')).toEqual([{ room, index: 0, isKick: 0 }]);
  expect(seats(ben, room)).toEqual([
    [2, idOf(cai), 1],
    [3, idOf(ben), 0],
  ]);
  // Only the host can remove players.
  ben.ask('horseRaceKick', { index: 2, playerId: null });
  expect(seats(ben, room)).toHaveLength(2);
  ready(cai);
  expect(roomOf(ben, room).status).toBe(RoomStatus.SELECT);
  // Players who enter during the race are spectators.
  expect(enter(ann, room)).toMatchObject({
    result: 0,
    status: RoomStatus.SELECT,
    roomInfo: { spectators: [{ dbid: idOf(ann) }] },
  });
  cai.leave();
  pass(70);
  expect(seats(ben, room)).toHaveLength(2);
  expect(enter(ben, 999_999)).toEqual({ result: 1 });
  expect(enter(ben, create(ann))).toEqual({ result: 3 });
});

test('a ranked match costs its ticket at the start; a player who leaves or disconnects still gets the rank of his seat', () => {
  const tickets = (one: TestPlayer): number => one.player.items[TICKET] ?? 0;
  const records = (one: TestPlayer): MatchRecord[] => one.player.horseRace.records;
  const search = (one: TestPlayer) => one.ask('horseRaceCreate', { type: QUALIFYING, multi: 1, mode: 0 });
  for (const one of [ann, ben])
    server.step(idOf(one), (context) => {
      context.player.unlock.unlocked.push(System.HorseRace);
      give(context, [{ id: TICKET, count: 3 }]);
    });
  const before = tickets(ann);
  expect(search(ann).roomInfo.type).toBe(QUALIFYING);
  // A stake has no seat until `takeStakes` runs at the start of the first round. `settleLeavers`
  // skips such stakes, so leaving now costs nothing and adds no record.
  ann.ask('horseRaceLeave');
  pass(5);
  expect([tickets(ann), records(ann)]).toEqual([before, []]);

  search(ann);
  search(ben);
  pass(4);
  // Ben joined ann's room because it was still waiting and bots held seats. The match starts after
  // 3 seconds and takes one ticket from each.
  expect([tickets(ann), tickets(ben)]).toEqual([before - 1, before - 1]);
  // Leaves in the last second before the horses are shown.
  pass(13);
  ann.leave();
  // A round lasts at most about 75 seconds: 15 to select, 4 for the reveal, 6 of countdown, 41.5
  // to race and 8 for the result. The wait must cover all rounds and the settlement.
  pass(280);
  expect([records(ann).length, records(ben).length]).toEqual([1, 1]);
  expect(records(ann)[0].rank).not.toBe(records(ben)[0].rank);
  const told = (one: TestPlayer) => one.player.mail.letters.filter(({ title }) => title === '赛马排位赛').length;
  expect([told(ann), told(ben)], 'who does not see the result gets a letter').toEqual([1, 0]);

  search(ben);
  pass(10);
  ben.ask('horseRaceLeave');
  // Only bots remain when ben leaves, so the room closes and `closed` gives him the last rank,
  // `SEATS`, although no race was run.
  expect([records(ben)[1], told(ben)]).toMatchObject([{ rank: 4, multi: 1 }, 1]);
  ben.ask('horseRaceRank');
  expect(ben.player.tasks[TASKS].map(({ progress }) => progress).slice(0, 2)).toEqual([1, 2]);

  // The next week rewards the ranks, sends unclaimed rewards and resets everything.
  ben.player.tasks[TASKS][0].status = TaskStatus.Done;
  // The letter that ben got about his ranked match also starts with 赛马 and would appear in
  // `titles`.
  for (const one of [ben, cai]) one.player.mail.letters = [];
  server.advance(3 * 86_400_000);
  const titles = (one: TestPlayer): string[] => {
    one.ask('horseRaceRank');
    return one.player.mail.letters.flatMap(({ title }) => (title?.startsWith('赛马') ? title : []));
  };
  expect([titles(ben).sort(), titles(cai)]).toEqual([['赛马任务', '赛马排行奖励', '赛马段位奖励'], []]);
  expect([ben.player.tasks[TASKS] ?? [], ben.player.horseRace.maxGrade]).toEqual([[], 1]);
});

test('bots accept an invitation: they take seats, watch, and can be removed', () => {
  server.step(idOf(ann), ({ player }) => void player.unlock.unlocked.push(110));
  const room = create(ann);
  expect(ann.ask('shareThing', { shareType: 18, params: [], channel: 0 })).toEqual({ result: 0 });
  pass(40);
  const { playerMap, spectators } = roomOf(ann, room);
  expect([Object.keys(playerMap!).length, spectators!.length]).toEqual([4, 2]);
  // Index -1 with an id removes a spectator, a seat index removes a rider. Seats 0, 1 and 3 stay
  // taken.
  ann.ask('horseRaceKick', { index: -1, playerId: spectators![0].dbid });
  ann.ask('horseRaceKick', { index: 2, playerId: null });
  expect([seats(ann, room).length, roomOf(ann, room).spectators!.length]).toEqual([3, 1]);
  ready(ann);
  expect(roomOf(ann, room).status).toBe(RoomStatus.SELECT);
  enter(cai, room);
  expect(cai.ask('horseRaceWatch', { index: 1 })).toEqual({ result: 0 });

  // The bots stay for another match and report to the host that they are ready.
  ann.pushed('horseRaceReady');
  // Emptying the messages before each second keeps only those of the second in which the room
  // returns to `PREPARE`.
  for (let seconds = 0; seconds < 400 && roomOf(ann, room).status !== RoomStatus.PREPARE; seconds++) {
    ann.pushed('horseRaceReady');
    pass(1);
  }
  // `beginAgain` clears the marks in `shown` but leaves the bots ready, so `changed` finds a
  // difference on seats 1 and 3. Ann's mark is cleared in both places, so seat 0 sends nothing.
  expect(ann.pushed('horseRaceReady').map(({ index, status }) => [index, status])).toEqual([
    [1, 1],
    [3, 1],
  ]);
  cai.pushed('horseRaceStatus');
  ready(ann);
  expect(roomOf(ann, room).status).toBe(RoomStatus.SELECT);
  // In each match, spectators first watch the first seat.
  const [own, watched] = [ann, cai].map((one) => one.pushed('horseRaceStatus').at(-1).selfInfo.handCards);
  // `beginRound` empties `watched` for a new match, so cai's choice of seat 1 is gone and `viewOf`
  // falls back to the first taken seat, which is ann's.
  expect(watched).toEqual(own);
});

test('riders of the highest level share the first rank in the ranking, and its reward', () => {
  const riders = [ann, ben, cai];
  for (const [i, one] of riders.entries())
    server.step(idOf(one), (context) => {
      settle(context, 1, 1, 0);
      scores(context).add(idOf(one), [9000, 8000, 1500][i]);
    });
  // After the shared first rank comes 2, not 3.
  expect(riders.map((one) => one.ask('horseRaceRank').rank)).toEqual([1, 1, 2]);
  server.advance(2 * 86_400_000);
  const letters = riders.map(({ player }) => player.mail.letters.find(({ title }) => title === '赛马排行奖励'));
  expect(letters.map((letter) => letter?.text?.match(/\d+/)?.[0])).toEqual(['1', '1', '2']);
  expect(letters[1]!.rewardData).toEqual(letters[0]!.rewardData);
});
