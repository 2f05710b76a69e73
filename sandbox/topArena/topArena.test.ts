/*
 * Plays whole tournament seasons against a real server whose clock is a plain variable. Each test
 * starts with a new server and one player, sets the time with `until`, sends requests through
 * `ask` and reads what the server has pushed or stored. The outcome depends on the order of the
 * time jumps, because stages follow from the clock and the server handles them in ticks. A player
 * who leaves is simulated by moving the clock without ticks or by ticking with nobody connected,
 * which are different cases.
 */
import { beforeAll, beforeEach, expect, test } from 'vitest';
import { slots } from '../../content/main/equipment';
import { FightType } from '../../src/battle/fight/fightKinds';
import { Pos } from '../../src/battle/record/positions';
import type { Tables } from '../../src/core/config/rows';
import { System } from '../../src/core/ids';
import type { ChallengeInfo } from '../../src/modes/base/ladder';
import { headsOf } from '../../src/modes/topArena/bracket';
import {
  type AuditionFight,
  type GuessInfo,
  type MatchInfo,
  Ranking,
  type SeasonInfo,
  type SeasonPlayer,
  Stage,
} from '../../src/modes/topArena/messages';
import { Channel } from '../../src/social/chat/rules';
import type { Letter } from '../../src/social/mail/rules';
import { builtTables } from '../../tools/build/tables';
import { chanceFrom } from '../chance';
import { Server } from '../core/Server';
import { makePiece } from '../equip/pieces';
import { features } from '../features';
import { TestPlayer } from '../testing/TestPlayer';
import { freshSide } from './people';

/**
 * Item ids: a ticket is needed for each audition fight, chips are staked in bets, and coins are
 * what bets pay back.
 */
const [TICKET, CHIP, COIN] = [180, 181, 182];
/**
 * Reads the text as time in UTC+8, so the tests give the same result in any time zone of the
 * machine.
 */
const at = (text: string) => Date.parse(`${text}+08:00`);
/** Mondays on which a small season and the following large one begin. */
const [SMALL, LARGE] = ['2026-12-14', '2026-12-21'];
/**
 * The tables are built once and shared by all tests, while the clock, the server and the player
 * are replaced before each one.
 */
let tables: Tables;
let now: number;
let server: Server;
let ann: TestPlayer;

/** Advances the clock to `time` and runs the server steps that are due. */
function until(time: string) {
  // The clock jumps in one go and then stands still during the ticks. They give the server room to
  // finish work that it spreads over several steps, such as a series of moments that are due.
  now = at(time);
  for (let i = 0; i < 640; i++) server.game.tick();
}
/**
 * Takes the latest push only. Without an earlier push the result is undefined, and reading `info`
 * from it fails the test.
 */
const told = (who = ann): { info: SeasonInfo; playerInfo: SeasonPlayer } => who.pushed('topArena').at(-1);
const count = (item: number, who = ann) => who.player.items[item] ?? 0;
/**
 * Sees letters pushed to the present connection only. Tests in which letters may arrive before the
 * player enters read the stored mail instead.
 */
const letters = () => ann.pushed('mailNew').map(({ mail }): string => mail.title ?? '');

/** Gives the player equipment of this level, stronger than that of any bot. */
const arm = (who: TestPlayer, level: number) =>
  server.step(who.player.id, ({ player }) => {
    // The constant 0.5 in place of a random number gives the same pieces on each run. Slots count
    // from 1, the array from 0.
    player.equip.plans[0] = slots.map((_, slot) => makePiece(() => 0.5, slot + 1, level, 7, slot + 1));
  });

/**
 * Level and unlocked systems are set directly on the server, because a new player could not open
 * the arena yet.
 */
async function enter(name: string): Promise<TestPlayer> {
  const who = await TestPlayer.enter(server, name);
  server.step(who.player.id, ({ player }) => {
    Object.assign(player, { name, level: 60 });
    player.unlock.unlocked.push(System.TopArena, System.Chat);
  });
  return who;
}

/** Fights for the best rank on offer. */
function climb(who: TestPlayer) {
  // The offers are requested anew before each fight, since a victory changes the rank and with it
  // the list. With nothing on offer no fight is sent and the result is undefined.
  const { challengeInfo }: { challengeInfo: ChallengeInfo } = who.ask('topArenaChallenges');
  const [index] = challengeInfo.challengeList;
  if (!index) return undefined;
  const enemyid = challengeInfo.infoMap[index]?.dbid ?? String(robotAt(index));
  return who.ask('topArenaFight', { type: FightType.TopArena, enemyid, index });
}
/**
 * Ranks up to 512 have a robot with the same id. Beyond that the ids 453 to 512 repeat in a cycle
 * of 60: rank 513 gives 453, rank 572 gives 512, and rank 573 gives 453 again.
 */
const robotAt = (rank: number): number => (rank > 512 ? 453 + ((rank - 513) % 60) : rank);

beforeAll(async () => {
  tables = builtTables();
});
// The server gets the clock as a function, so a later assignment to `now` takes effect at once.
// Random numbers start from the same argument for each test.
beforeEach(async () => {
  now = at(`${SMALL}T09:00:00`);
  server = new Server({ features, tables, now: () => now, random: chanceFrom(3) });
  ann = await enter('安');
});

test('a season runs automatically from the audition to the champions, and the next one begins', () => {
  until(`${SMALL}T10:00:00`);
  expect(told().info).toMatchObject({ stage: Stage.Audition, round: 0, step: 0, matchId: 102 });
  arm(ann, 30_000);
  // Sixty tickets match the sixty attempts below, so the climb cannot stop for lack of them.
  server.step(ann.player.id, ({ player }) => void Object.assign(player.items, { [TICKET]: 60, [CHIP]: 5000 }));
  for (let i = 0; i < 60; i++) climb(ann);
  expect(ann.ask('topArenaChallenges').challengeInfo.rank).toBe(1);

  until('2026-12-17T23:30:00');
  expect(() => ann.ask('topArenaSweep', { count: 1 })).toThrow('海选已经结束');
  until('2026-12-18T00:01:00');
  expect(told()).toMatchObject({ info: { stage: Stage.Preparation, round: 0 }, playerInfo: { round: 0, lockTime: 0 } });
  // The lock time was 0 until now and becomes the time of the request.
  expect(ann.ask('topArenaLock')).toEqual({ lockTime: now });

  until('2026-12-18T12:00:00');
  expect(told().info.stage).toBe(Stage.Guessing);
  const first: MatchInfo = ann.ask('topArenaMatch');
  expect(Object.values(first.roomInfo.playerMap).map(({ dbid }) => dbid)).toContain(ann.player.id);
  const { roomId } = first.roomInfo;
  const bet = (on: string, count = 1000) => ann.ask('topArenaGuess', { roomId, playerId: on, count });
  const other = first.roomInfo.playerMap[7].dbid;
  // An unknown participant is answered with a result code, whereas the stake of 50 further down is
  // refused with an error.
  expect(bet('nobody')).toEqual({ result: 1 });
  const { guessInfo }: { guessInfo: GuessInfo } = bet(ann.player.id);
  expect(guessInfo.playerGuess).toEqual({ [ann.player.id]: 1000 });
  expect(bet(other).guessInfo.playerGuess).toEqual({ [ann.player.id]: 1000, [other]: 1000 });
  // Two stakes of 1000 leave 3000 of the 5000 chips. Only a lower bound is checked, so chips
  // gained elsewhere do no harm.
  expect(count(CHIP)).toBeGreaterThanOrEqual(3000);
  expect(() => bet(other, 50)).toThrow();

  // One step of the knockout is fought each hour. Eight participants need 4, 2 and 1 fights, so
  // the replays add up to 4, 6 and 7. Room −1 asks for the player's own room.
  for (const [step, time] of ['19:01', '20:01', '21:01'].entries()) {
    until(`2026-12-18T${time}:00`);
    const { roomInfo } = ann.ask('topArenaRoom', { round: 0, roomId: -1 });
    expect(roomInfo).toMatchObject({ roomId, step: step + 1 });
    const heads = headsOf(roomInfo, 0);
    expect(Object.values(heads).map((list) => list.length)).toEqual([8, 4, 2]);
    expect(Object.keys(roomInfo.playBacks)).toHaveLength([4, 6, 7][step]);
  }
  // Players can share their fights, which stay available in later seasons.
  const { playerMap, playBacks } = ann.ask('topArenaRoom', { round: 0, roomId }).roomInfo;
  const place = Number(Object.keys(playerMap).find((slot) => playerMap[slot].dbid === ann.player.id));
  const fights = Object.keys(playBacks).map(Number);
  // A fight's key holds both positions as decimal digits: 78 would stand for places 7 and 8. The
  // first search finds a fight in which Ann took part, the second one in which she did not.
  const [own, others] = [true, false].map((isOwn) =>
    fights.find((key) => [Math.floor(key / 10), key % 10].includes(place) === isOwn),
  );
  const share = (key = 0) => ann.ask('shareCrossFight', { channel: Channel.World, recordId: playBacks[key] });
  expect([share(others), share(own)]).toEqual([{ result: 3 }, { result: 0 }]);

  // Ann has won the fight and her bet.
  expect(told()).toMatchObject({ info: { stage: Stage.Preparation, round: 1 }, playerInfo: { round: 1 } });
  // The log keeps the order of the bets: the won one on Ann comes first, then the lost one, which
  // still returns 200 for a stake of 1000.
  const { logs } = ann.ask('topArenaGuessLog', { round: 0 });
  expect(logs).toMatchObject([
    { isWin: true, cost: 1000 },
    { isWin: false, cost: 1000, reward: 200 },
  ]);
  expect(count(COIN)).toBe(logs[0].reward + 200);

  until('2026-12-19T21:05:00');
  expect(told().info.stage).toBe(Stage.Show);
  const { showMap, worship } = ann.ask('topArenaChampions');
  expect(worship).toBe(0);
  expect(showMap[Ranking.Battle]).toMatchObject({ dbid: ann.player.id });
  // Six wins come from two rounds with three won fights each: 64 participants fill eight rooms,
  // whose winners meet in a single one.
  const ranking = ann.ask('topArenaRank', { type: Ranking.Battle });
  expect(ranking).toMatchObject({ rank: 1, value: 6, rankList: { length: 64 } });
  // Worship counts once; the second request gets a result code and no new count.
  expect(ann.ask('topArenaWorship')).toEqual({ result: 0, worship: 1 });
  expect(ann.ask('topArenaWorship')).toEqual({ result: 1 });
  expect(letters()).toEqual(expect.arrayContaining(['巅峰竞技巅峰榜', '巅峰竞技人气榜', '巅峰竞技伯乐榜']));

  until('2026-12-20T23:30:00');
  expect(told().info.stage).toBe(Stage.Closed);
  until(`${LARGE}T00:01:00`);
  // Unclaimed task rewards arrive by letter.
  expect(letters()).toContain('巅峰竞技任务');
  // The lock and the round belong to the season that has ended, so both start again. The rank in
  // the audition is gone as well.
  expect(told()).toMatchObject({
    info: { stage: Stage.Audition, season: 103 },
    playerInfo: { round: -1, lockTime: 0 },
  });
  expect(ann.ask('topArenaChallenges').challengeInfo.rank).toBe(-1);

  until('2026-12-24T19:01:00');
  const look = (key = 0) => ann.ask('topArenaReplay', { recordId: playBacks[key] });
  // The fight that Ann shared can still be watched in the following season, while the one she
  // could not share is no longer found.
  expect([look(own), look(others)]).toMatchObject([{ result: 0, fightResult: { type: 52 } }, { result: 1 }]);
});

test('a participant who is away gets the rewards for his won fights and bets by letter', async () => {
  until(`${LARGE}T10:00:00`);
  arm(ann, 30_000);
  server.step(ann.player.id, ({ player }) => void Object.assign(player.items, { [TICKET]: 60, [CHIP]: 5000 }));
  for (let i = 0; i < 60; i++) climb(ann);
  until('2026-12-24T12:00:00');
  expect(ann.ask('topArenaLock'), 'before the bets begin on Friday').toEqual({ lockTime: now });
  until('2026-12-25T12:00:00');
  const { roomId } = ann.ask('topArenaMatch').roomInfo;
  ann.ask('topArenaGuess', { roomId, playerId: ann.player.id, count: 1000 });
  // Closing the connection and telling the game about it are separate steps here; the second makes
  // the server treat the player as gone.
  ann.connection.close();
  server.game.disconnected(ann.connection);
  // The clock moves without ticks, so the rest of the season is still unprocessed when Ann comes
  // back. The ticks after her entry catch up on it.
  now = at('2026-12-28T10:00:00');
  // Enters through `TestPlayer` directly, since the helper above would unlock the systems a second
  // time.
  ann = await TestPlayer.enter(server, '安');
  for (let i = 0; i < 200; i++) server.game.tick();
  const titles = ann.player.mail.letters.map(({ title }) => title);
  expect(titles).toEqual(expect.arrayContaining(['巅峰竞技任务', '巅峰竞技支持']));
  const chips = ann.player.mail.letters.find(({ title }) => title === '巅峰竞技任务')!.rewardData;
  expect(chips).toContainEqual({ id: CHIP, count: 1400 });
});

test('robots fight with their pets, in the audition and in the tournament', () => {
  until(`${SMALL}T10:00:00`);
  server.step(ann.player.id, ({ player }) => void Object.assign(player.items, { [TICKET]: 1 }));
  const { enemyid, fightResult } = climb(ann) as Extract<AuditionFight, { result: 0 }>;
  // The fallback makes the test fail if the robot has no pet; otherwise undefined could be
  // compared with undefined.
  const pet = tables.TopArenaRobotConfig![Number(enemyid)]?.fightPet?.[0] ?? 'none';
  // The second entity is the enemy, and its positions are negative in a fight. The side built on
  // its own below uses the positive position.
  expect(fightResult.entitys[1].parts).toEqual({ [-Pos.pet]: pet });
  server.step(ann.player.id, (context) =>
    expect(freshSide(context, enemyid)).toMatchObject({
      contender: { helpers: [{ pos: Pos.pet }] },
      entity: { parts: { [Pos.pet]: pet } },
    }),
  );
});

test('the pass pays once per day, its second side only after a purchase; unclaimed rewards arrive by letter', () => {
  until(`${SMALL}T10:00:00`);
  const [FREE, PAID] = [100, 300];
  const claim = () => ann.ask('topArenaPass');
  // The record maps a day to the sides claimed: 1 for the free side, 3 once the paid side is
  // added. The first day can therefore be claimed again after the purchase.
  expect(claim().passRecord).toEqual({ 1: 1 });
  expect(count(CHIP)).toBe(FREE);
  expect(claim).toThrow('没有可以领取的奖励');
  server.accounts.get(ann.player.account)!.isGM = true;
  ann.ask('gmLine', { cmd: 'rechargeself 10900' });
  expect(claim().passRecord).toEqual({ 1: 3 });
  until('2026-12-16T10:00:00');
  expect(claim().passRecord).toEqual({ 1: 3, 2: 3, 3: 3 });
  // Wednesday is the third day, so three days with 100 + 300 chips each make 1200.
  expect(count(CHIP)).toBe(3 * (FREE + PAID));
  const chipsOf = (letters: Letter[]) =>
    letters
      .filter(({ title }) => title === '巅峰战令')
      .map(({ rewardData }) => rewardData?.find(({ id }) => id === CHIP)?.count);
  until(`${LARGE}T10:00:00`);
  // Three of the seven days were claimed by hand. The other four arrive in one letter: 4 × 400 =
  // 1600 chips.
  expect(chipsOf(ann.player.mail.letters)).toEqual([4 * (FREE + PAID)]);
  expect(told().playerInfo).toMatchObject({ pass: 0, passRecord: {} });
  // Without the purchase only the free reward of the first day is paid.
  expect(claim().passRecord).toEqual({ 1: 1 });
  until('2026-12-28T10:00:00');
  // The purchase ended with its season. One free reward was claimed, so the second letter holds 6
  // × 100 = 600 chips.
  expect(chipsOf(ann.player.mail.letters)).toEqual([4 * (FREE + PAID), 6 * FREE]);
});

test('a player who returns is told the current state of the season soon, and no earlier one', async () => {
  until(`${SMALL}T10:00:00`);
  ann.connection.close();
  server.game.disconnected(ann.connection);
  now = at('2026-12-25T12:00:00');
  ann = await TestPlayer.enter(server, '安');
  expect(ann.pushed('topArena')).toEqual([]);
  for (let i = 0; i < 30; i++) server.game.tick();
  // All pushes since the entry are compared, so a single message about an earlier stage would fail
  // the test.
  expect(ann.pushed('topArena').map(({ info }) => [info.season, info.round])).toEqual([[103, 1]]);
});

test('a server that was off during a season starts the next one correctly; without players no fights take place', async () => {
  until(`${SMALL}T10:00:00`);
  ann.connection.close();
  server.game.disconnected(ann.connection);
  until('2026-12-24T20:30:00');
  // Ten days of ticks change nothing while nobody is connected: the season stays at its first
  // moment and has no rooms.
  expect(server.newestWorld.topArena).toMatchObject({ matchId: 102, moment: 0, rooms: [] });
  ann = await enter('安');
  until('2026-12-24T20:31:00');
  // By 20:31 the fights of 19:00 and 20:00 have been made up for, hence step 2. Ann entered too
  // late to qualify and has no round.
  expect(told()).toMatchObject({
    info: { season: 103, stage: Stage.Waiting, round: 0, step: 2 },
    playerInfo: { round: -1 },
  });
  const { rooms } = server.newestWorld.topArena!;
  expect(rooms.map((round) => round.length)).toEqual([64]);
  expect(rooms[0].every(({ step, players }) => step === 2 && new Set(players).size === 8)).toBe(true);
  // With 64 rooms of eight places, 512 different ids mean that nobody sits in two rooms and no
  // place is empty.
  expect(new Set(rooms[0].flatMap(({ players }) => players)).size).toBe(512);
  // A player who is not in the tournament can watch but not take part.
  expect(ann.ask('topArenaMatch').roomInfo.roomId).toBe(0);
  expect(() => ann.ask('topArenaLock')).toThrow();
  // Round 1 has no rooms yet, and 64 lies just past the last room when counting from 0. Wrong
  // types and missing fields get the same refusal.
  for (const fields of [{ round: 1, roomId: 0 }, { round: 0, roomId: 64 }, { round: '0', roomId: null }, {}])
    expect(() => ann.ask('topArenaRoom', fields)).toThrow('参数错误');
});
