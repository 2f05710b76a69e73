/*
 * Plays the same calendar of season ends three times and compares the reward letters that two
 * players get. For each end, `play` puts the player in a rewarded place shortly before, lets the
 * end pass in the manner of the given course, and collects the new letters. The quiet course is
 * the standard for the other two. All three run one after another while the module loads, since
 * they share the console spy and the failing disk; the tests at the bottom only compare the
 * results.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, expect, test, vi } from 'vitest';
import { keyOf } from '../../src/activity/passwords/rules';
import type { Tables } from '../../src/core/config/rows';
import { records } from '../../src/core/config/rows';
import { SeededRandom } from '../../src/core/random/SeededRandom';
import { MiniGame } from '../../src/modes/temple/messages';
import { guessNumber } from '../../src/modes/temple/schedule';
import type { RequestName } from '../../src/net/protocol/messages';
import { builtTables } from '../../tools/build/tables';
import { changed, type Guild, guildsOf } from '../alliance/guilds';
import { features } from '../features';
import { battleOf, changed as changedBattle } from '../guildBattle/state';
import { changeHunt } from '../hunting/hunts';
import { live as islandWar, join as joinWar } from '../island/live';
import { placesOf, scoresOf } from '../ladders';
import { recordOf } from '../rivals/record';
import { warOf } from '../rivals/war';
import { mortalDisk } from '../testing/mortalDisk';
import { TestPlayer } from '../testing/TestPlayer';
import { live as followTopArena } from '../topArena/season';
import { systemsOpenTo } from '../unlock';
import type { Context } from './Context';
import { dayOf } from './days';
import { Server } from './Server';

// The rewards at the end of a season must not depend on who does what in the second in which it ends.

const at = (text: string) => Date.parse(`${text}+08:00`);
/** Opening time of the world, a Monday. */
const OPENED = at('2027-02-01T00:00:00');
const [MINUTE, HOUR, DAY] = [60_000, 3_600_000, 86_400_000];
/**
 * Midnight at UTC+8, that many days after the opening: `opened(7)` is the Monday one week later.
 */
const opened = (days: number) => OPENED + days * DAY;

const tables: Tables = builtTables();
/**
 * The tables hold fixed dates, so the first one later than three days after the opening is taken.
 * `find` goes by the order of the rows, and a table without such a date would leave `ends`
 * undefined.
 */
const next = (times: readonly number[]): number => times.find((time) => time > opened(3))!;

/**
 * One kind of reward and how to earn it. Seasons with the same `ends` are played together in one
 * world, so their titles must tell their letters apart.
 */
interface Season {
  /**
   * Time in ms at which the season is over. `enter` runs one minute before it.
   */
  ends: number;
  /** Start of the titles of the reward letters. */
  title: string;
  /** Gives the player a place that is rewarded at the end. */
  enter(context: Context, friend: string): void;
  /** What the player might do in the last second. Most of it is refused then. */
  asks: [name: RequestName, fields?: object][];
  /** The text and the goods depend on chance, such as the winner of a bet. */
  isChance?: true;
}

/** Adds the player to the first guild. */
function joinGuild(context: Context): Guild {
  // The result of `changed` is the guild that may be altered; callers go on writing to the one
  // returned here.
  const guild = changed(context, guildsOf(context)[0]);
  const { id: playerid } = context.player;
  // Several seasons use the same guild in one world, so the player may be a member already and
  // must not be listed twice.
  if (!guild.members.some((one) => one.playerid === playerid))
    guild.members.push({ ...guild.members[0], playerid, identity: 0 } as never);
  return guild;
}

/**
 * The keys become the names of the tests. Their order here does not matter, as `play` sorts by
 * `ends`.
 */
const seasons: Record<string, Season> = {
  'island war': {
    ends: opened(7) + 65 * MINUTE,
    title: '海岛争夺',
    enter(context) {
      const known = islandWar(context)!;
      const fighter = joinWar(context, known)!;
      fighter.credit = 1e6;
      known.war.camp(fighter.camp).score = 1e6;
    },
    asks: [['islandMove', { path: [1] }], ['islandCredit'], ['islandMines'], ['islandCamp']],
  },
  "rivals' map": {
    ends: next(records(tables.CrossRivalOpenConfig).map(({ endTime }) => endTime - HOUR)),
    title: '仙域争锋',
    enter(context) {
      // The camp's total and the player's own score and kills are all raised, so that he ranks
      // both with his camp and by himself.
      const war = warOf(context);
      war.camps[recordOf(context, war).camp].score = 1e9;
      war.scores[context.player.id] = 1e7;
      war.kills[context.player.id] = 1e7;
    },
    asks: [['rivalMove', { pos: { x: 1, y: 1 }, nodes: [] }], ['rivalTaskReward', { type: 1 }], ['rivalCamps']],
  },
  'horse race': {
    ends: next(records(tables.HorseRaceOpenConfig).map(({ endRankTime }) => endRankTime + 2 * HOUR)),
    title: '赛马排行奖励',
    enter(context) {
      const { player, now } = context;
      scoresOf(context, 'horseRace').add(player.id, 1e6);
      const record = { uid: 1, rank: 1, grade: 1, multi: 1, rate: 0, keep: 0, protect: 0, score: 1, addScore: 1 };
      player.horseRace.records.push({ ...record, time: now });
    },
    asks: [['horseRaceGradeReward'], ['horseRaceRank'], ['horseRaceCreate', { type: 1, mode: 1, multi: 1 }]],
  },
  'double tower': {
    ends: opened(28) - HOUR,
    title: '双塔争锋赛季奖励',
    enter(context) {
      context.player.doubleTower.hasPlayed = true;
      scoresOf(context, 'doubleTower').add(context.player.id, 1e6);
    },
    asks: [['doubleTowerInfo'], ['doubleTowerTop'], ['doubleTowerMatch', { index: 1, count: 1 }]],
  },
  'team fight': {
    ends: opened(14) - HOUR,
    title: '妖灵大战赛季奖励',
    enter(context) {
      context.player.teamFight.hasPlayed = true;
      scoresOf(context, 'teamFight').add(context.player.id, 1e6);
    },
    asks: [['teamFightInfo'], ['teamFightTop'], ['teamFightStart', {}]],
  },
  'temple bets': {
    ends: opened(7) + 5 * MINUTE,
    title: '比武竞猜',
    isChance: true,
    enter({ player, world, now }, friend) {
      // One of the two wins.
      const bets = { [player.id]: { side: 0, option: 1 }, [friend]: { side: 1, option: 1 } } as const;
      // The number comes from the time one minute before the end, which ties the bets to the round
      // then running.
      world.templeBets = { number: guessNumber(now), bets };
    },
    asks: [['templeOperate', { id: 5, module: 1, index: 1, param: 0 }], ['templeGames']],
  },
  'mini games': {
    ends: opened(7),
    title: '小游戏排行',
    enter(context) {
      const { player } = context;
      // The start of the week is part of the ladder's name and also stands in the player's own
      // record. Both must name the same week.
      scoresOf(context, `miniGame${MiniGame.GoldenMiner}-${OPENED}`).add(player.id, 1e6);
      player.miniGames.week = { start: OPENED, best: { [MiniGame.GoldenMiner]: 1e6 } };
    },
    asks: [
      ['templeGameStart', { gameId: MiniGame.GoldenMiner, level: 1, param: 0 }],
      ['templeRank', { gameId: MiniGame.GoldenMiner }],
    ],
  },
  'top arena': {
    ends: next(records(tables.TopArenaOpenConfig).map(({ settleTime }) => settleTime)),
    title: '巅峰竞技',
    enter(context) {
      // Has to come first, because the next lines rely on `world.topArena` being there.
      followTopArena(context, Number.POSITIVE_INFINITY);
      const { rooms } = context.world.topArena!;
      context.world.topArena!.bets.push({ round: 0, room: 0, by: 'x', on: context.player.id, count: 1e6 });
      // Puts the player into the room that the bet above names, round 0 and room 0.
      rooms[0][0].players[1] = context.player.id;
    },
    asks: [['topArenaMatch'], ['topArenaChallenges'], ['topArenaLock']],
  },
  'top combat': {
    ends: opened(7),
    title: '登云天梯',
    enter: (context) => placesOf(context, 'topCombat').take(context.player.id, 1),
    asks: [['topCombatChallenges'], ['topCombatRefresh'], ['topCombatRank']],
  },
  arena: {
    ends: opened(7),
    title: '武道大会',
    enter: (context) => void scoresOf(context, 'arena').add(context.player.id, 1e6),
    asks: [['arenaOpponents' as RequestName], ['arenaRanking' as RequestName]],
  },
  'cross arena': {
    ends: opened(7),
    title: '跨服论剑',
    enter: (context) => void scoresOf(context, 'crossArena').add(context.player.id, 1e6),
    asks: [['crossArenaOpponents' as RequestName]],
  },
  'guild battle': {
    ends: opened(27),
    title: '盟战赛季奖励',
    enter(context) {
      context.world.guildBattle.standings[joinGuild(context).id] = { score: 1e6, stars: 1e3 };
    },
    asks: [['guildBattleRank'], ['guildBattleRecord'], ['guildLeave']],
  },
  'one guild battle': {
    ends: opened(8),
    title: '盟战',
    isChance: true,
    enter(context) {
      const guild = joinGuild(context);
      const { sides, logs } = changedBattle(context, battleOf(context, guild.id)!);
      // The battle has two or more sides, so the player must join the one whose summary carries
      // his guild's id.
      sides.find(({ summary }) => summary.id === guild.id)!.members.push(context.player.id);
      const person = { dbid: context.player.id, guildId: guild.id, name: '' };
      // The player is attacker and defender at once, so the log needs no other person.
      logs.push({ atkPlayerInfo: person, defPlayerInfo: person, isWin: true, addStar: 1e6, time: context.now });
    },
    asks: [['guildBattleRank'], ['startFight', { type: 19, enemyid: '1', index: 1 }], ['guildLeave']],
  },
  'guild hunt': {
    ends: opened(9),
    title: '狩猎奖励',
    enter(context) {
      const guild = joinGuild(context);
      changeHunt(context, guild, (hunt) => {
        hunt.damage = 1e15;
      });
      // Day and guild must fit the hunt changed above. The day is read a minute before midnight,
      // so it is the one about to end.
      context.player.hunting = { day: dayOf(context.now), guild: guild.id, count: 1, assists: 0, claimed: [] };
    },
    asks: [['guildHuntingReward'], ['guildHuntingAssist']],
  },
  'milestones of a guild': {
    ends: opened(10),
    title: '盟务奖励',
    enter(context) {
      joinGuild(context).effort = { day: dayOf(context.now), points: 1e6, deeds: {} };
    },
    asks: [['guildMilestones', { points: [120] }], ['guildLeave']],
  },
  'blessing of a guild': {
    ends: opened(11),
    title: '赐福奖励',
    enter(context) {
      joinGuild(context).blessing = { day: dayOf(context.now), level: 1, by: Array(100).fill('') };
    },
    asks: [['guildBlessReward'], ['guildBless'], ['guildLeave']],
  },
  'sword paradise': {
    ends: opened(7),
    title: '剑冢排行',
    enter({ player, world }) {
      // Number of the calendar day at UTC+8, counted from 1970. Midnight there is 16:00 UTC of the
      // day before, so 8 hours are added before dividing. For `opened(6)`, 7 February 2027, this
      // gives 20,856, the last day before the end.
      world.swordBest = { day: Math.floor((opened(6) + 8 * HOUR) / DAY), damages: { [player.id]: 1e12 } };
    },
    asks: [['swordRank']],
  },
  'ranking of an event': {
    ends: opened(5),
    title: '活动排行奖励',
    enter(context) {
      const progress = context.player.activities[600];
      progress.record = 1e6;
      // The ladder is named after the start of the current run, so the score has to use the same
      // `progress` as the record.
      scoresOf(context, `loop600-${progress.startTime}`).add(context.player.id, 1e6);
    },
    asks: [
      ['activityOperate', { id: 600, module: 1, index: 0, param: 0 }],
      ['openBox', { count: 1 }],
    ],
  },
  'unused plays of an event': {
    ends: opened(27),
    title: '渔场奇遇',
    enter({ player }) {
      player.activities[3301].records = { 1: 5 };
    },
    asks: [['activityOperate', { id: 3301, module: 1, index: 1, param: 0 }]],
  },
  'a winning password': {
    ends: opened(27),
    title: '秘藏口令',
    isChance: true,
    enter({ player }) {
      player.activities[3001].records = { [keyOf(1, 2)]: 11_111 };
    },
    asks: [['activityOperate', { id: 3001, module: 3, index: 0, param: 0 }]],
  },
  'battle pass': {
    ends: opened(28),
    title: '战令奖励',
    enter({ player }) {
      player.activities[2901].score = 1e4;
    },
    asks: [
      ['activityOperate', { id: 2901, module: 1, index: 0, param: 0 }],
      ['openBox', { count: 1 }],
    ],
  },
};

/**
 * Each course gets a subfolder, so no world sees the data of another, while the server restarted
 * in `off` finds its own again.
 */
const folder = mkdtempSync(join(tmpdir(), 'seasons-'));
const disk = mortalDisk();
afterAll(() => {
  disk.end();
  rmSync(folder, { recursive: true });
});

/**
 * Each request has its own `try`, so one that is refused or hits the failing disk does not keep
 * the rest from being sent.
 */
function tryAll(me: TestPlayer, asks: Season['asks']): void {
  for (const [name, fields] of asks)
    try {
      me.ask(name, fields);
    } catch {
      // Refused.
    }
}

/**
 * `quiet` only ticks. `busy` sends requests and logs in again right after the end, partly with
 * failing writes. `off` closes the server before the end and starts it afterwards.
 */
type Course = 'quiet' | 'busy' | 'off';

/** Plays the ends of all seasons in one world. Returns the reward letters of each. */
async function play(course: Course): Promise<Record<string, unknown[]>> {
  // The servers read this variable through a function, so assigning it moves their clock, also
  // across a restart.
  let now = OPENED;
  // Each course begins with the same seed, but requests and restarts can change how many numbers
  // are drawn. Results that depend on chance may therefore differ between courses.
  const chance = new SeededRandom(7);
  const dataDir = join(folder, course);
  const start = () => new Server({ features, tables, dataDir, now: () => now, random: () => chance.nextVal() });
  let server = start();
  let me = await TestPlayer.enter(server);
  const { id } = me.player;
  const friend = (await TestPlayer.enter(server, 'friend')).player.id;
  // The key joins player and handle, so equal handles in two mailboxes stay distinct.
  const lettersNow = () =>
    [id, friend].flatMap((one) =>
      server.players.get(one)!.mail.letters.map((letter) => ({ ...letter, key: `${one} ${letter.handle}` })),
    );
  const tickAt = (time: number): void => {
    now = time;
    server.game.tick();
  };
  server.step(id, (context) => {
    context.player.level = 80;
    context.player.createTime = OPENED - 400 * DAY;
    // Comes last, so that `systemsOpenTo` gets a context with the new level and age.
    context.player.unlock.unlocked = systemsOpenTo(context);
  });
  const letters: Record<string, unknown[]> = {};
  // Equal times are merged and sorted, because one world lives through all of them in turn. The
  // five seasons that end at `opened(7)` share one pass.
  for (const ends of [...new Set(Object.values(seasons).map((season) => season.ends))].sort((a, b) => a - b)) {
    const ending = Object.entries(seasons).filter(([, season]) => season.ends === ends);
    const asks = ending.flatMap(([, season]) => season.asks);
    for (const early of [2 * MINUTE, MINUTE]) tickAt(ends - early);
    // The clock still stands at one minute before the end. The tick two seconds before the end
    // then runs with these places already set.
    for (const [, { enter }] of ending) server.step(id, (context) => enter(context, friend));
    tickAt(ends - 2000);
    // Taken after the last tick before the end, so that letters from earlier seasons are not
    // counted for this one.
    const known = new Set(lettersNow().map(({ key }) => key));
    if (course === 'off') {
      // Closes two seconds before the end, so this server never sees it. The new one starts three
      // minutes late on the same folder and has to make up for it.
      server.close();
      now = ends + 3 * MINUTE;
      server = start();
      me = await TestPlayer.enter(server);
    }
    // 0.4 seconds past the end and before any tick, so in `busy` the requests are the first to
    // meet the ended season. In `off` the clock is already later and must not go back.
    now = Math.max(now, ends + 400);
    if (course === 'busy') {
      // The requests are tried with the disk failing after two commands, then with it failing at
      // once.
      for (const commands of [2, 0]) {
        disk.failAfter(commands);
        tryAll(me, asks);
      }
      // Lifts the limit, so that the new login and the third round of requests can be stored.
      disk.failAfter(Number.POSITIVE_INFINITY);
      me.leave();
      me = await TestPlayer.enter(server);
      tryAll(me, asks);
      // The ticks below start with a limit again, so the handing out of rewards meets a failing
      // write too.
      disk.failAfter(1);
    }
    // `tickAt` moves `now`, so the three ticks are one second apart: 1.4, 2.4 and 3.4 seconds
    // after the end when the server stayed on. Work that failed in one can be done in a later one.
    for (let i = 1; i <= 3; i++) tickAt(now + 1000);
    // Where chance decides, only the titles are kept, so their number still counts. Otherwise text
    // and goods must match too.
    for (const [name, { title, isChance }] of ending)
      letters[name] = lettersNow()
        .filter(({ key, title: own = '' }) => !known.has(key) && own.startsWith(title))
        .map(({ title, text, rewardData }) => (isChance ? title : { title, text, rewardData }));
  }
  server.close();
  return letters;
}

const errors = vi.spyOn(console, 'error').mockImplementation(() => {});
const usual = await play('quiet');
/**
 * Takes the errors of the quiet course out of the spy before the next course adds its own; the
 * failing disk of `busy` may well log some.
 */
const faults = errors.mock.calls.splice(0);
const others = { busy: await play('busy'), off: await play('off') };
errors.mockRestore();

test('a quiet end causes no errors', () => expect(faults).toEqual([]));

test.each(Object.keys(seasons))('%s: the rewards are the same, whatever happens at the end', (name) => {
  // Without this, a season that sends no letters at all would pass, as two empty lists are equal.
  expect(usual[name].length).toBeGreaterThan(0);
  expect(others.busy[name], 'with requests, a login and failed writes').toEqual(usual[name]);
  expect(others.off[name], 'while the server is off').toEqual(usual[name]);
});
