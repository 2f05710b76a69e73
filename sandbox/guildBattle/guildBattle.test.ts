/*
 * Plays guild battles on a complete server with built tables, a clock set by hand and repeatable
 * random numbers. Each test moves the clock with `tickAt`, acts through `TestPlayer.ask` and
 * checks the replies, refusals and pushed messages. `now`, `server` and `ann` are shared variables
 * that are set anew before each test, while the tables are built once. The tests rely on `pushed`
 * handing over only the messages since its last call for that name, so reading a message also
 * clears it for later checks.
 */
import { beforeAll, beforeEach, expect, test } from 'vitest';
import type { Tables } from '../../src/core/config/rows';
import { Item } from '../../src/core/ids';
import type { AttackLog, BattleState, PastBattle, SeasonRanking } from '../../src/guild/guildBattle/messages';
import { Phase, PLACES } from '../../src/guild/guildBattle/rules';
import { builtTables } from '../../tools/build/tables';
import { guildStore } from '../alliance/guilds';
import { peopleOf } from '../bots/people';
import { Server } from '../core/Server';
import { features } from '../features';
import { TestPlayer } from '../testing/TestPlayer';
import { battlesIn } from './state';

const [HOUR, DAY] = [3_600_000, 86_400_000];
/**
 * The fixed offset makes midnight independent of the time zone of the machine that runs the tests.
 */
const at = (text: string) => Date.parse(`${text}+08:00`);
/** Opening time of the world, a Monday. */
const OPENED = at('2026-12-28T12:00:00');
let tables: Tables;
let now: number;
let server: Server;
let ann: TestPlayer;

/** Sets the clock to `time` and runs one server tick. */
const tickAt = (time: number) => {
  now = time;
  server.game.tick();
};
/** One minute after midnight on a day of the season, counted from 0. */
const dawn = (day: number) => at('2026-12-28T00:01:00') + day * DAY;
/**
 * A function, because each test has a new server.
 */
const state = () => server.newestWorld.guildBattle;
const battles = () => battlesIn({ server, worldId: server.newestWorld.id });
/**
 * The newest battle state since the last call, or undefined if none was pushed.
 */
const told = (who = ann): BattleState => who.pushed('guildBattle').at(-1);
const letters = (who = ann) => who.pushed('mailNew').map(({ mail }): string => mail.title ?? '');
const join = (who: TestPlayer, name = '听雨轩') => {
  const { id } = who.ask('guildList').guilds.find((guild: { name: string }) => guild.name === name);
  who.ask('guildApply', { id });
  return id;
};
const enter = async (name: string) => {
  const who = await TestPlayer.enter(server, name);
  Object.assign(who.player, { name, level: 45 });
  who.player.unlock.unlocked = [308];
  return who;
};

beforeAll(async () => {
  tables = builtTables();
});

beforeEach(async () => {
  now = OPENED;
  // A multiplicative generator modulo the prime 2^31 - 1. From a seed other than 0 it does not
  // reach 0, so the results lie strictly between 0 and 1, and each test sees the same sequence.
  let seed = 7;
  const random = () => {
    seed = (seed * 48_271) % 2_147_483_647;
    return seed / 2_147_483_647;
  };
  // The server reads the variable through a function, so assigning `now` moves its clock.
  server = new Server({ features, tables, now: () => now, random });
  ann = await enter('安');
});

/** Gives the player the equipment and role of the strongest bot. */
function arm({ player: { id } }: TestPlayer) {
  const [best] = [...peopleOf(server, server.newestWorld)].sort((a, b) => b.power - a.power);
  const { equip, role } = best.record;
  // The clone keeps the player from sharing objects with the bot, whose equipment would otherwise
  // change with hers.
  server.step(id, ({ player }) => void Object.assign(player, structuredClone({ equip, role })));
}

test('phases begin at midnight, and all players receive their end times', () => {
  const id = join(ann);
  tickAt(now + 1000);
  expect(told()).toMatchObject({ status: Phase.Preparation, endTime: at('2026-12-29T00:00:00'), battleGuildId: 0 });
  tickAt(at('2026-12-28T23:59:59'));
  // One second before midnight there is no new phase, hence no message. The first `told` above has
  // already taken the earlier one.
  expect(told()).toBeUndefined();
  tickAt(at('2026-12-29T00:00:00'));
  const battle = told();
  expect(battle).toMatchObject({
    status: Phase.Battle,
    endTime: at('2026-12-30T00:00:00'),
    seasonEndTime: at('2027-01-25T00:00:00'),
    atkCount: 0,
    battleGuildId: id,
    myGuild: { summary: { id }, star: 0, score: 100 },
  });
  expect([battle.myGuild!.playerList.length, battle.enemyGuild!.playerList.length]).toEqual([PLACES, PLACES]);
  // The player has joined an existing guild, so six guilds take part.
  expect(new Set(battles().flatMap(({ sides }) => sides.map(({ summary }) => summary.id))).size).toBe(6);
});

test('an attack takes stars and brings a reward; the server checks opponent, stars and attempts', async () => {
  join(ann);
  const ben = await enter('本');
  const attack = (enemyid: unknown, index: unknown, who = ann) => who.ask('startFight', { type: 19, enemyid, index });
  tickAt(OPENED + 1000);
  expect(() => attack('1-1-1', 1)).toThrow('现在没有盟战');

  tickAt(dawn(1));
  arm(ann);
  const { enemyGuild, myGuild } = told();
  // The last in each list serve as an opponent and as a member of the own side, who must not be
  // attacked.
  const [guard, friend] = [enemyGuild!, myGuild!].map(({ playerList }) => playerList.at(-1)!.dbid);
  // A friend, levels outside 1 to 3, and ids that are no opponent. These refusals must not use up
  // attempts, as three attacks still succeed below.
  for (const [enemy, level] of [
    [friend, 1],
    [guard, 4],
    [guard, 0],
    ['nobody', 1],
    [null, 1],
  ])
    expect(() => attack(enemy, level)).toThrow();
  const before = ann.player.items[Item.GuildMerit] ?? 0;
  expect(attack(guard, 2)).toMatchObject({
    star: 2,
    fightResult: { win: 1 },
    rewards: [{ id: Item.GuildMerit, count: 24 }, {}],
  });
  expect(ann.player.items[Item.GuildMerit]).toBe(before + 24);
  expect(ann.pushed('guildBattleLog')).toMatchObject([
    { data: { isWin: true, addStar: 2, defPlayerInfo: { dbid: guard } } },
  ]);
  // Two of the three stars are gone, so level 3 brings just the remaining one. The next win brings
  // none but still counts as an attempt, and the fourth attack is refused.
  expect(attack(guard, 3).star).toBe(1);
  expect(attack(guard, 3)).toMatchObject({ star: 0, fightResult: { win: 1 } });
  expect(() => attack(guard, 3)).toThrow('进攻次数已用完');

  // Ben joined after the start of the battle, and Ann has left the guild.
  join(ben);
  tickAt(now + 1000);
  // Ben sees the stars of his guild, but `battleGuildId` 0 shows that he does not take part
  // himself.
  expect(told(ben)).toMatchObject({ battleGuildId: 0, myGuild: { star: 3 } });
  expect(() => attack(guard, 1, ben)).toThrow();
  ann.ask('guildLeave');
  tickAt(now + 1000);
  expect(told()).toMatchObject({ status: Phase.Battle, atkCount: 3 });
  // The refusal now names the missing place in the line-up, not the used attempts.
  expect(() => attack(guard, 1)).toThrow('你不在出战名单中');
});

test('a defender who wins keeps his stars, and the attacker gets nothing', () => {
  join(ann);
  tickAt(dawn(1));
  const { enemyGuild } = told();
  const first = enemyGuild!.playerList[0].dbid;
  // Without `arm` the player is too weak to win at the hardest level.
  const reply = ann.ask('startFight', { type: 19, enemyid: first, index: 3 });
  expect(reply).toMatchObject({ star: 0, fightResult: { win: 0 }, rewards: [] });
  const [{ data }] = ann.pushed('guildBattleLog');
  // The log and the reply must point to the same stored replay.
  expect(data).toMatchObject({ isWin: false, addStar: 0, recordId: reply.fightResult.recordId });
});

test('a complete season is played hour by hour, and the next one starts from the beginning', () => {
  const id = join(ann);
  const guilds = guildStore(server).ids().length;
  // 48 hourly ticks: the whole battle day, then the day of settlement.
  for (let day = 1; day <= 2; day++) for (let hour = 0; hour < 24; hour++) tickAt(dawn(day) + hour * HOUR);
  const logs: AttackLog[] = ann.pushed('guildBattleLog').map(({ data }) => data);
  expect(logs.length).toBeGreaterThan(20);
  // A log is sent only to players of the two guilds in that battle, so the attackers she hears of
  // come from exactly two guilds.
  expect(new Set(logs.map(({ atkPlayerInfo }) => atkPlayerInfo.guildId)).size).toBe(2);
  expect(logs.filter(({ isWin }) => isWin).length).toBeGreaterThan(logs.length / 4);
  // A player has three stars at most.
  const lost = new Map<string, number>();
  // Adds up the stars lost by each defender over all attacks.
  for (const { defPlayerInfo, addStar } of logs)
    lost.set(defPlayerInfo.dbid, (lost.get(defPlayerInfo.dbid) ?? 0) + addStar);
  expect(Math.max(...lost.values())).toBeLessThanOrEqual(3);

  const result = told();
  const [own, other] = [result.myGuild!, result.enemyGuild!];
  expect(result.status).toBe(Phase.Settlement);
  // From 100 points the winner gains 20 and the loser drops 10. `sort` without a comparator
  // compares as text, which puts 120 before 90.
  expect([own.score, other.score].sort()).toEqual([120, 90]);
  expect(own.score > other.score).toBe(own.star > other.star);
  const [past]: PastBattle[] = ann.ask('guildBattleRecord').records;
  expect(past).toMatchObject({ self: { star: own.star, score: own.score }, other: { star: other.star } });
  expect(letters().filter((title) => title.startsWith('盟战'))).toHaveLength(1);

  for (let day = 3; day < 27; day++) tickAt(dawn(day));
  // Each call takes all new letters, not only those of the season, so the battle letters of days 3
  // to 26 are gone after the next check.
  const seasonLetters = () => letters().filter((title) => title.includes('赛季'));
  expect(seasonLetters()).toEqual([]);
  // Day 27 is the last of the 28 days of the season; the reward arrives then, before the new
  // season starts.
  tickAt(dawn(27));
  expect(seasonLetters(), 'whoever leaves his guild on the last day has his reward').toEqual(['盟战赛季奖励']);
  expect(told()).toMatchObject({ status: Phase.SeasonEnd, endTime: at('2027-01-25T00:00:00') });
  // Battles take place every third day, on days 1, 4 and so on up to 25, which makes nine.
  expect(ann.ask('guildBattleRecord').records).toHaveLength(9);
  const { dataList, myRank, myScore }: SeasonRanking = ann.ask('guildBattleRank');
  expect(dataList).toHaveLength(guilds);
  // Ranks count from 1, and 0 means no rank, as after the start of the next season below.
  expect(dataList[myRank - 1]).toMatchObject({ guildId: id, score: myScore });
  const scores = dataList.map(({ score }) => score);
  // Sorts a copy, because `sort` works in place and would make the comparison meaningless.
  expect(scores).toEqual([...scores].sort((a, b) => b - a));

  tickAt(dawn(28));
  expect(seasonLetters()).toEqual([]);
  expect(told()).toMatchObject({ status: Phase.Preparation, curBattleRank: [] });
  expect(ann.ask('guildBattleRank')).toMatchObject({ dataList: [], myRank: 0 });
  tickAt(dawn(29));
  expect(told().myGuild).toMatchObject({ score: 100, star: 0 });
  tickAt(dawn(30));
  // Only the battle of day 29 has been settled since the last reading of the letters.
  expect(letters().filter((title) => title.startsWith('盟战'))).toHaveLength(1);
});

test('after a pause, the server settles each missed battle once', () => {
  join(ann);
  tickAt(dawn(1) + HOUR);
  tickAt(dawn(5));
  // The battles of days 1 and 4 are both over by day 5, although no tick fell on days 2 to 4.
  expect(ann.ask('guildBattleRecord').records).toHaveLength(2);
  tickAt(dawn(70));
  // By day 70 two seasons of 28 days have passed and a third is half over, yet the player gets a
  // single season letter.
  expect(letters().filter((title) => title.includes('赛季'))).toHaveLength(1);
  expect(state()).toMatchObject({ season: 2, isOver: true });
});

test('with an odd number of guilds, the bot guilds take turns to sit out', () => {
  ann.player.items[1] = 1000;
  ann.ask('guildCreate', { name: '云游' });
  // Six battle days, one for each bot guild. The new guild makes seven, so one guild has no
  // opponent each time and its battle has a single side.
  const resting = [1, 4, 7, 10, 13, 16].map((day) => {
    tickAt(dawn(day));
    return battles().find(({ sides }) => sides.length === 1)!.sides[0].summary.name;
  });
  // Six different names in six battles mean that no guild rests twice, and the player's own guild
  // is not among them.
  expect(new Set(resting).size).toBe(6);
  expect(resting).not.toContain('云游');
  expect(told()).toMatchObject({ enemyGuild: { playerList: { length: PLACES } } });
});
