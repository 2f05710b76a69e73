/*
 * Plays the island war against a server in the test process, whose clock starts just after the
 * fighting begins and moves only when a test advances it. A test normally gets its player from
 * `enter`, sends requests with `ask`, lets seconds pass and then reads the pushed messages. Where
 * a situation would take too long to play out, a test changes the war inside `server.step`,
 * through the `Live` that `live` returns. Bots stand still after `enter`, so a test that needs
 * them active has to give them `decide` again. Three tests need no server and work on the tables
 * or on a `War` directly.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, test, vi } from 'vitest';
import { records, type Tables } from '../../src/core/config/rows';
import { Item, System } from '../../src/core/ids';
import { SeededRandom } from '../../src/core/random/SeededRandom';
import { IslandItem, MAP_COL, Stage } from '../../src/modes/island/constants';
import { momentAt } from '../../src/modes/island/course';
import type { BuildingDetail, BuildingRecord, CampInfo, IslandInfo } from '../../src/modes/island/messages';
import type { IslandBase } from '../../src/modes/island/tables';
import { groundOf, territoryOf, wayBetween } from '../../src/modes/island/territory';
import { builtTables } from '../../tools/build/tables';
import { startInProcess } from '../testing/inProcess';
import { TestPlayer } from '../testing/TestPlayer';
import { decide } from './bots';
import { live } from './live';
import { War } from './war';

const MINUTE = 60_000;
/** A Monday, just after the start of the fighting phase. */
const START = Date.parse('2027-03-08T00:05:01+08:00');
/**
 * One object serves every test here, so tests only read it: a changed row would carry over into
 * the tests that follow.
 */
const tables = builtTables();

/**
 * Logs a new player in and brings him into the war. `options` are spread last, so a caller can
 * replace the clock, as the restart test does with `now`. The fixed seed makes the random draws
 * the same in every run.
 */
async function enter(options: Parameters<typeof startInProcess>[0] = {}) {
  const chance = new SeededRandom(5);
  const server = startInProcess({ tables, now: () => START, random: () => chance.nextVal(), ...options });
  const me = await TestPlayer.enter(server);
  // `join` turns away a player without this system, so it has to be unlocked before the `entered`
  // handlers run again. Only then is there an `islandInfo` to read below.
  me.player.unlock.unlocked.push(System.IslandWar);
  server.attemptEach(me.player.id, 'entered');
  const [info] = me.pushed('islandInfo') as IslandInfo[];
  // The bots do nothing, so none reaches the mine first.
  server.step(me.player.id, (context) => {
    // The replacement lasts beyond this step, because `open` hands out the same `Live` as long as
    // the stored war is the same object. A server started later builds a new one, with thinking
    // bots.
    live(context)!.war.think = () => {};
  });
  /** Advances the time of the server. */
  const pass = (seconds: number): void => server.advance(seconds * 1000);
  return { server, me, info, pass };
}

test('a player marches to the mine next to his camp, defeats its monsters and holds it', async () => {
  const { me, info, pass } = await enter();
  expect(info).toMatchObject({ stage: Stage.Fight, round: 1, restore: 0 });
  const { buildings, building } = me.ask('islandEnter');
  const holders = (id: number): BuildingRecord => buildings[id];
  const ground = groundOf(tables);
  const territory = territoryOf(ground, holders);
  // Looks for the nearest building without an owner. A way includes its starting point, so a
  // length of 1 means no march at all. Sorting by length puts the shortest march first.
  const ways = [...ground.places.keys()]
    .map((to) => wayBetween(ground, territory, { camp: info.camp, from: building, to }))
    .filter((way) => way.length > 1 && !buildings[way[way.length - 1]].camp)
    .sort((a, b) => a.length - b.length);
  // The server expects the path without the building where the player stands: the way [a, b, c]
  // becomes the path [b, c] with c as the mine. Cutting off one more, as the next check does,
  // leaves a path that skips the neighbour b.
  const path = ways[0].slice(1);
  const mine = path[path.length - 1];

  expect(
    () => me.ask('islandMove', { path: path.slice(1) }),
    'the path does not start at a neighbouring building',
  ).toThrow('没有可以通行的道路');
  me.ask('islandMove', { path });
  expect(me.pushed('islandMarch').at(-1)).toMatchObject({ movePlayer: { moveInfo: { toBuilding: mine } } });
  expect(() => me.ask('islandMove', { path })).toThrow('现在不能行军');
  // Allows three seconds for each building on the path, so a path of two gets six seconds.
  pass(3 * path.length);

  const look = (): BuildingDetail => me.ask('islandBuilding', { id: mine }).detailInfo;
  // Each turn fights one monster, until the building belongs to the player's camp. The limit of
  // nine turns makes a fight that is never won fail at the check below instead of looping forever.
  for (let turn = 0; turn < 9 && look().camp !== info.camp; turn++) {
    const [monster] = Object.keys(look().monsters);
    me.ask('islandAttack', { targetId: null, monsterId: Number(monster), isAuto: false });
    // The fight from the line above is still running, as no time has passed. The six seconds that
    // follow let it end before the next turn.
    expect(() => me.ask('islandAttack', { targetId: null, monsterId: 1, isAuto: false })).toThrow('正在战斗');
    pass(6);
  }
  expect(look().camp).toBe(info.camp);
  expect(me.pushed('islandChanged').map(({ building }) => building)).toContainEqual(
    expect.objectContaining({ id: mine, camp: info.camp }),
  );
  expect(me.player.items[IslandItem.CreditCount]).toBeGreaterThan(0);
  // `takeCreditRewards` notes each paid score in `claimed`, so a second claim with the same credit
  // finds nothing.
  me.ask('islandCredit');
  expect(() => me.ask('islandCredit')).toThrow('没有可以领取的奖励');

  pass(20 * 60);
  const { mines } = me.ask('islandCamp').info;
  expect(mines[mine]).toBeGreaterThan(0);
  me.ask('islandMines');
  // Not an exact match, because the credit rewards claimed earlier can contain ore too, and the
  // camp may hold other mines.
  expect(me.player.items[IslandItem.Ore]).toBeGreaterThanOrEqual(mines[mine]);
});

test('at the end players receive the rewards of their ranks and all unclaimed ones, and the next round begins', async () => {
  const { me, info, pass } = await enter();
  me.ask('islandEnter');
  me.server.step(me.player.id, (context) => {
    const { war } = live(context)!;
    // Undoes the idle bots of `enter`, so that the camps really compete for their ranks during
    // this hour.
    war.think = (bot) => decide(war, bot);
    war.find(context.player.id)!.credit = 100_000;
    // The player's record holds the ship level from when he joined, so these three levels count as
    // gained and unclaimed.
    war.camp(info.camp).ship.lv += 3;
  });
  // The clock started just after the fighting did and the war lasts sixty minutes, so a full hour
  // ends just past its end, when `followWar` pays.
  pass(60 * 60);
  expect(me.pushed('islandInfo').at(-1)).toMatchObject({
    stage: Stage.Over,
    result: { topCamp: { length: info.round! < 3 ? 0 : 3 } },
  });
  expect(() => me.ask('islandMove', { path: [1] })).toThrow('战斗阶段才能这样做');
  // Both letters have the same title. The order is that of `pay`, which sends the rewards for
  // ranks first and the unclaimed ones second.
  const [letter, unclaimed] = me.player.mail.letters.filter(({ title }) => title === '海岛争夺');
  expect(letter.text).toContain('战功排名第1');
  // The highest credit reward, and the ore of another one and of at least three ship levels.
  expect(unclaimed.rewardData).toContainEqual({ id: Item.Jade, count: 150 });
  const ore = unclaimed.rewardData!.find(({ id }) => id === IslandItem.Ore)!;
  // `mergeStacks` joins equal items, so one stack holds 200 from a credit reward and 25 + 30 + 35
  // from three ship levels, 290 in all. It can be more, since wood still waiting is built in
  // before the payment.
  expect(ore.count).toBeGreaterThanOrEqual(200 + 25 + 30 + 35);
  expect(() => me.ask('islandCredit')).toThrow('没有可以领取的奖励');
  expect(() => me.ask('islandShipRewards')).toThrow('没有可以领取的奖励');
  const { leftover } = me.player.island;
  // `pay` moves uncollected ore into `leftover`, which outlives the war. Claiming it here is why
  // `remainMines` is 0 in the next round.
  expect(leftover).toBeGreaterThan(0);
  expect(me.ask('islandLeftover')).toEqual({ count: leftover });
  pass(5 * 60);
  const next = me.pushed('islandInfo').at(-1);
  expect(next).toMatchObject({ stage: Stage.Preparation, round: info.round! + 1, result: null, remainMines: 0 });
  expect(me.ask('islandEnter').building).toBe(next.building);
});

test('a player who returns has the credit that his army has won while he was away', async () => {
  const { server, me } = await enter();
  const { id } = me.player;
  me.leave();
  server.step(id, (context) => {
    const { war } = live(context)!;
    war.find(id)!.credit = 200;
    // Makes the next `tellNews` call `tellTroops` for this player. That returns early for someone
    // who is offline, so the credit item is not updated while he is away.
    war.news.troops.add(id);
  });
  server.advance(1000);
  const again = await TestPlayer.enter(server);
  expect(again.player.items[IslandItem.CreditCount]).toBe(200);
});

test('every tournament of a week has its final, and there is always a war', () => {
  const [week] = records((tables as Tables).IslandOpenConfig);
  const rounds: (number | undefined)[] = [];
  // Samples the week every ten minutes. Where no war exists, `momentAt` gives undefined, and so
  // does the round, which the check below looks for. Starting with round 1 and ending with 3 shows
  // that the week cuts no tournament short.
  for (let time = week.startTime; time < week.endTime; time += 10 * MINUTE) rounds.push(momentAt(tables, time)?.round);
  expect([rounds.includes(undefined), rounds[0], rounds.at(-1)]).toEqual([false, 1, 3]);
});

test('packs bought by a camp send a letter to its members, and wood gives the ship experience', async () => {
  const { me, info } = await enter();
  const { islandBoxPack, woodAddExp } = tables.IslandBaseConfig as unknown as IslandBase;
  me.server.step(me.player.id, (context) => {
    // One purchase short of five, the number at which the letter is expected.
    live(context)!.war.camp(info.camp).packs = 4;
  });
  me.ask('buy', { id: islandBoxPack[0], count: 1 });
  expect(me.pushed('islandCooperation').at(-1)).toEqual({ count: 5 });
  expect(me.player.mail.letters.filter(({ text }) => text?.includes('5次'))).toHaveLength(1);

  const { exp, record } = me.ask('islandCamp').info as CampInfo;
  // Wood already waiting at the ship is built in together with the player's, so its experience
  // belongs in the expected sum. With 20 experience, waiting wood worth 30 and 10 for each piece,
  // the ship would have 20 + 30 + 5 × 10 = 100.
  const given = record.reduce((sum, wood) => sum + wood.exp, 0);
  me.ask('islandWood', { item: { id: 187, count: 5 } });
  expect(() => me.ask('islandWood', { item: { id: 187, count: 5 } })).toThrow();
  expect(me.ask('islandBuildShip')).toMatchObject({ lv: 1, exp: exp + given + 5 * woodAddExp[187] });
  expect(() => me.ask('islandBuildShip')).toThrow('还没有可用的木材');
});

test('a ship takes only as much wood as it needs for its last level', async () => {
  const { server, me, info } = await enter();
  const pine = 187;
  const { woodAddExp } = tables.IslandBaseConfig as unknown as IslandBase;
  const last = records((tables as Tables).IslandSupplyShipConfig).at(-1)!;
  server.step(me.player.id, (context) => {
    const { ship } = live(context)!.war.camp(info.camp);
    // Leaves the ship exactly four pieces short of completing its last row, with no wood waiting.
    Object.assign(ship, { lv: last.id, exp: last.exp - 4 * woodAddExp[pine], wood: [] });
    context.player.items[pine] = 50;
  });
  me.ask('islandWood', { item: { id: pine, count: 1 } });
  // One piece is already given, so only three of these forty are taken. The player keeps 50 - 1 -
  // 3 = 46.
  me.ask('islandWood', { item: { id: pine, count: 40 } });
  expect(() => me.ask('islandWood', { item: { id: pine, count: 1 } })).toThrow('木材已足够');
  expect(me.player.items[pine]).toBe(46);
  expect(me.ask('islandBuildShip')).toMatchObject({ lv: last.id + 1, exp: 0 });
});

test('wood given shortly before the end still counts for the rewards of the ship', async () => {
  const { server, me, info, pass } = await enter();
  const pine = 187;
  // `pay` includes ship rewards only for a fighter with `hasCome`. This test depends on them, so
  // the player enters the island first.
  me.ask('islandEnter');
  pass(58 * 60);
  server.step(me.player.id, (context) => {
    Object.assign(live(context)!.war.camp(info.camp).ship, { lv: 1, exp: 0, wood: [] });
    // Matches the ship's level, so only levels gained from the wood below count. Going from 1 to 2
    // pays the row of level 1, the level that was completed.
    context.player.island.ship = 1;
    context.player.items[pine] = 30;
  });
  me.ask('islandWood', { item: { id: pine, count: 30 } });
  // Passes the end without anyone building the ship. `pay` calls `buildShip` for each camp before
  // it works out rewards, so the waiting wood still counts.
  pass(3 * 60);
  const { rewards } = (tables as Tables).IslandSupplyShipConfig![1]!;
  const letter = me.player.mail.letters.find(({ text }) => text?.includes('灵舟奖励'));
  expect(letter?.rewardData).toEqual([rewards].flat());
});

test('a fight that runs at the end of the war still earns credit', async () => {
  const { server, me, info, pass } = await enter();
  // Stops three seconds before the fighting ends. The five seconds after the attack then carry the
  // fight across that end.
  pass((info.endTime - server.now()) / 1000 - 3);
  server.step(me.player.id, (context) => {
    const { war } = live(context)!;
    const enemy = war.people.find(({ camp }) => camp !== info.camp)!;
    // Puts the enemy into the player's building and cancels his march, so the two can fight at
    // once.
    Object.assign(enemy, { building: info.building, troops: 500, move: null });
    war.attack(war.find(me.player.id)!, { targetId: enemy.id, monsterId: null });
  });
  pass(5);
  expect(me.pushed('islandInfo').at(-1)!.result).toMatchObject({ selfCredit: 50 });
});

test('after the login a player receives the chat history and the requests to follow him', async () => {
  const { server, me, info } = await enter();
  const other = await TestPlayer.enter(server, 'other');
  other.player.unlock.unlocked.push(System.IslandWar);
  server.attemptEach(other.player.id, 'entered');
  const say = (words: string, cross: boolean): void => {
    other.ask('islandChat', { content: JSON.stringify({ type: 1, content: words }), islandBuildId: 0, cross });
    server.advance(10_000);
  };
  say('大家好', true);
  say('守住营地', false);
  let bots: string[] = [];
  server.step(me.player.id, (context) => {
    const { war } = live(context)!;
    // Filters and maps in one pass: `flatMap` drops the empty arrays returned for players and
    // keeps the ids of bots.
    bots = war.membersOf(info.camp).flatMap(({ id, isBot }) => (isBot ? id : []));
    war.find(me.player.id)!.applicants = { [bots[0]]: 0, [bots[1]]: 0 };
  });
  // Marks the first request as read and leaves the second at 0. The unknown id must neither fail
  // nor add an entry.
  me.ask('islandTeams', { playerIds: [bots[0], 'nobody'] });

  server.attemptEach(me.player.id, 'entered');
  const { list, crossList } = me.pushed('islandChatLines').at(-1)!;
  const summary = { dbid: other.player.id };
  // Arrays must agree in length here, so each list holds exactly one line: the camp's message does
  // not appear among those for all camps, nor the other way round.
  expect([list, crossList]).toMatchObject([[{ summary }], [{ summary }]]);
  expect(me.pushed('islandInfo').at(-1)!.followInfo!.approvalList).toMatchObject([
    { player: { dbid: bots[0] }, isRead: 1 },
    { player: { dbid: bots[1] }, isRead: 0 },
  ]);
});

test('players of a server fight for the same camp, as long as it has room', async () => {
  const { server } = await enter();
  const campOf = async (name: string): Promise<number> => {
    const one = await TestPlayer.enter(server, name);
    one.player.unlock.unlocked.push(System.IslandWar);
    server.attemptEach(one.player.id, 'entered');
    return one.player.island.camp;
  };
  const camps: number[] = [];
  for (let i = 0; i < 14; i++) camps.push(await campOf(`friend-${i}`));
  // The player from `enter` already has a place, so eleven friends bring his camp to twelve.
  // `timesFull` then gives 1 for it and 0 for the others, which sends the last three together to
  // another camp.
  expect([new Set(camps.slice(0, 11)).size, new Set(camps.slice(11)).size]).toEqual([1, 1]);
  expect(camps[11], 'twelve players are a full camp').not.toBe(camps[0]);
});

test('a captain learns that his followers have arrived, so that his client can give them the next order', async () => {
  const { server, me, info, pass } = await enter();
  let target = 0;
  server.step(me.player.id, (context) => {
    const { war } = live(context)!;
    const follower = war.membersOf(info.camp).find(({ isBot }) => isBot)!;
    follower.captain = me.player.id;
    // The search itself starts the march: `marchTo` comes last in the condition, so it is tried
    // only for buildings that are unowned and not safe, and the first success ends the search.
    target = war.sites.find((site) => !site.camp && !war.isSafe(site) && war.marchTo(follower, site.id))!.id;
  });
  const told = () => me.pushed('islandFollowers').at(-1)?.followerInfoList;
  pass(1);
  expect(told()).toMatchObject([{ targetBuildId: target }]);
  pass(5 * 60);
  // The follower has arrived, so his `move` is gone and `targetBuildId` falls back to 0.
  expect(told()).toMatchObject([{ buildId: target, targetBuildId: 0 }]);
});

test('a captain keeps his team if he returns within a minute, and a place in it is paid when he accepts', async () => {
  const { server, me, pass } = await enter();
  const other = await TestPlayer.enter(server, 'other');
  other.player.unlock.unlocked.push(System.IslandWar);
  server.attemptEach(other.player.id, 'entered');
  const apply = () => me.ask('islandFollow', { targetId: other.player.id });
  const accept = () => other.ask('islandAccept', { targetId: me.player.id }).result;
  const status = () => me.pushed('islandFollowers').at(-1)?.status;
  expect(apply).toThrow('道具不足');
  me.player.items[IslandItem.FollowToken] = 1;
  apply();
  expect(me.player.items[IslandItem.FollowToken]).toBe(1);
  // The elements are evaluated from left to right, so the captain accepts before the status and
  // the token are read. Status 1 means that the player follows someone; applying alone cost
  // nothing.
  expect([accept(), status(), me.player.items[IslandItem.FollowToken]]).toEqual([1, 1, 0]);

  // The second call finds the captain away for 50 seconds.
  const wait = (seconds: number): void => [1, seconds].forEach(pass);
  other.leave();
  wait(50);
  const back = await TestPlayer.enter(server, 'other');
  expect(back.pushed('islandInfo').at(-1)!.followInfo).toMatchObject({
    status: 2,
    followerInfoList: [{ playerId: me.player.id }],
  });
  // A short return has to restart the count. If the first absence still counted, the next one
  // would break up the team well before its own minute is over.
  pass(20);
  back.leave();
  wait(50);
  expect(status()).not.toBe(0);
  // After a minute, the follower can march on his own again.
  pass(10);
  expect(status()).toBe(0);
});

test('a player whose captain has left the game can march on his own again', async () => {
  const { server, me, info } = await enter();
  server.step(me.player.id, (context) => {
    const { war } = live(context)!;
    const captain = war.membersOf(info.camp).find(({ isBot }) => isBot)!;
    war.find(me.player.id)!.captain = captain.id;
    // Removes the captain from the war while the player still names him as captain. The next
    // second must clear that link, or the player would stay tied to a fighter who no longer
    // exists.
    war.leave(captain.id);
  });
  server.advance(1000);
  expect(me.pushed('islandFollowers').at(-1)).toEqual({ status: 0, followerInfoList: [] });
});

test('a player who logs in during a lost fight hears again where he starts afterwards', async () => {
  const { server, me, info } = await enter();
  server.step(me.player.id, (context) => {
    const { war } = live(context)!;
    const enemy = war.people.find(({ camp }) => camp !== info.camp)!;
    // So many troops that the player is sure to lose.
    Object.assign(enemy, { building: info.building, troops: 1e6 });
    war.attack(enemy, { targetId: me.player.id, monsterId: null });
  });
  server.advance(1000);
  server.attemptEach(me.player.id, 'entered');
  // The first message comes from the defeat itself, the second from the repeated entry.
  expect(me.pushed('islandDefeat')).toMatchObject([{ shipId: info.building }, { shipId: info.building }]);
});

test('a restarted server continues the same war, with everything that players have given and claimed', async () => {
  // The records have to be on disk, since the second server shares nothing else with the first.
  // Closing the first before the second starts keeps two servers from using the folder at once.
  const dataDir = mkdtempSync(join(tmpdir(), 'island-'));
  const first = await enter({ dataDir });
  first.pass(10 * 60);
  const { camp } = first.info;
  const before: Record<number, BuildingRecord> = first.me.ask('islandEnter').buildings;
  first.server.step(first.me.player.id, (context) => {
    const { war } = live(context)!;
    war.find(context.player.id)!.credit = 1e6;
    war.news.troops.add(context.player.id);
    context.player.items[187] = 5;
  });
  first.pass(1);
  first.me.ask('islandWood', { item: { id: 187, count: 5 } });
  first.me.ask('islandCredit');
  first.server.close();
  const later = await enter({ dataDir, now: () => START + 11 * MINUTE });
  expect(later.info).toMatchObject({ camp, stage: Stage.Fight });
  const after: Record<number, BuildingRecord> = later.me.ask('islandEnter').buildings;
  const kept = Object.values(after).filter(({ id, camp }) => camp === before[id].camp);
  // Not all buildings need to match. The new server catches up on about 59 seconds, which is less
  // than `UNWATCHED`, so its bots may already fight in that time.
  expect(kept.length).toBeGreaterThan(0.7 * Object.keys(before).length);
  const { record } = later.me.ask('islandCamp').info as CampInfo;
  expect(record.some(({ woodId, exp }) => woodId === 187 && exp >= 5)).toBe(true);
  expect(() => later.me.ask('islandCredit')).toThrow('没有可以领取的奖励');
  later.server.close();
  rmSync(dataDir, { recursive: true });
});

test('players hear of a new stage, also if the step of this second fails', async () => {
  const { server, me, pass } = await enter();
  me.pushed('islandInfo');
  const errors = vi.spyOn(console, 'error').mockImplementation(() => {});
  // Added behind the other features, it makes every step of the world fail. `tellCourse` puts the
  // told stage back when a step is undone, so a stage does not count as told because of a failed
  // attempt.
  server.features.push({
    tickWorld() {
      throw new Error('disk I/O error');
    },
  });
  pass(60 * 60);
  // Takes off the last feature, so nothing else may be added in between.
  server.features.pop();
  errors.mockRestore();
  expect(me.pushed('islandInfo').at(-1)).toMatchObject({ stage: Stage.Over });
});

test('the war continues without players: buildings change hands, every camp can attack, and none is eliminated in the first half', () => {
  const chance = new SeededRandom(11);
  const war = War.begin(tables, 'test', { begin: 0, end: 60 * MINUTE }, () => chance.nextVal());
  war.think = (bot) => decide(war, bot);
  // Gives each of four camps twelve fighters: 0 goes to camp 1, 3 to camp 4 and 4 to camp 1 again.
  // Fighter 0 is no bot and gets no orders here.
  for (let i = 0; i < 48; i++)
    war.join({ id: `${i}`, name: `${i}`, level: 50, avatar: 1, isBot: i > 0, camp: 1 + (i % 4) });
  for (let minute = 1; minute <= 60; minute++) {
    war.advance(minute * MINUTE);
    if (minute <= 30) expect(war.state.camps.some(({ isOut }) => isOut)).toBe(false);
    for (const { id, isOut } of war.state.camps) {
      // Counts the buildings that a camp can reach from its home and does not hold. A camp without
      // such a target would be stuck, which is allowed only once it is out.
      const targets = [...war.reachableFrom(war.homeOf(id), id)].filter((to) => war.site(to)!.camp !== id);
      expect(isOut || targets.length, `camp ${id} can attack a building`).toBeTruthy();
    }
  }
  for (const { id } of war.state.camps) {
    expect(war.state.conquests.filter(({ to }) => to === id).length).toBeGreaterThanOrEqual(5);
    expect(war.state.conquests.filter(({ from }) => from === id).length).toBeGreaterThanOrEqual(5);
  }
});

test('the western and the eastern half of the island have the same buildings at the same places', () => {
  const places = [...groundOf(tables).places.values()];
  // Writes each building as text, with its column measured from the middle of the map. A `turn` of
  // -1 mirrors it: if the middle were 5, column 2 would change from -3 to 3, the place of column
  // 8. Sorting removes the order of the places, and a negative zero is written as 0, so the middle
  // column matches itself.
  const spots = (turn: 1 | -1): string[] =>
    places
      .map(({ row, cell }) => `${turn * (cell.x - (MAP_COL - 1) / 2)} ${cell.y} ${row.type} ${row.score}`)
      .sort((a, b) => a.localeCompare(b));
  expect(spots(1)).toEqual(spots(-1));
});

test('the tutorial is rewarded once, and only if the island is unlocked', async () => {
  const { me } = await enter();
  const claim = () => me.ask('itemReward', { id: -23 }).rewardInfo.items;
  const { unlocked } = me.player.unlock;
  // Puts in a new array instead of emptying the old one, which `unlocked` still refers to and
  // which is restored below.
  me.player.unlock.unlocked = [];
  expect(claim).toThrow('暂时无法领取');
  me.player.unlock.unlocked = unlocked;
  // A repeated claim is no error; it returns an empty list.
  expect([claim(), claim()]).toEqual([[{ id: Item.Jade, count: 100 }], []]);
});
