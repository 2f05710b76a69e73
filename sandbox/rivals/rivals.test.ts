/*
 * Plays scenarios of the rival event against a server inside the test process, on a clock that the
 * tests move by hand. `beforeEach` makes a fresh server and player, and the helpers read `now`,
 * `server` and `me` at the time of the call. A test sends requests with `ask`, moves `now`, lets a
 * tick act on it, and checks the replies, the messages from `pushed` and the state from `war()`.
 * To reach rare situations quickly, tests also write into that state. Order matters: a tick must
 * have begun the stage before a map can be entered, and `pushed` hands out messages once, so older
 * ones are dropped by an extra call.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { Attr, type EventRecord, HitKind } from '../../src/battle/record/types';
import { records } from '../../src/core/config/rows';
import { Item, System } from '../../src/core/ids';
import { FULL_HP, RivalEffect, RivalKind, RivalPlace, RivalStage } from '../../src/modes/rivals/constants';
import type { MapNews, RivalEventInfo, RoomRecord } from '../../src/modes/rivals/messages';
import { builtTables } from '../../tools/build/tables';
import { anybody } from '../bots/people';
import { chanceFrom } from '../chance';
import { Context } from '../core/Context';
import { Server } from '../core/Server';
import { features } from '../features';
import { HEAD } from '../looks';
import { TestPlayer } from '../testing/TestPlayer';
import { attackCore } from './actions';
import { nextStart } from './event';
import { attack, duelOf, endDuel, endOwnFight } from './fights';
import { score } from './news';
import { MERIT, ownFighter } from './record';
import { newFighter, warOf } from './war';
import { placeOf } from './whereabouts';

/**
 * Item ids. One order is the price for entering a rival map and also for getting up after a
 * defeat; the other item hides its user.
 */
const [ORDER, STEALTH] = [310, 312];
const tables = builtTables();
/**
 * Time in ms. The server reads it through a function, so an assignment moves its clock at once,
 * but timed events wait for the next tick.
 */
let now: number;
let server: Server;
let me: TestPlayer;

/**
 * Made anew for each call, because `me` is replaced when the player connects again.
 */
const context = () => new Context(server, me.player, new Map());
const war = () => warOf(context());
/**
 * The next camp in a circle, thus never the player's own: 1 gives 2, 2 gives 3, and 3 gives 3 % 3
 * + 1 = 1.
 */
const rival = () => (me.player.rivals.camp % 3) + 1;

/**
 * Ticks once per second instead of jumping, so that walks, hits and respawns happen in their
 * order. Tests that need only the state at a later time set `now` and tick once.
 */
function pass(seconds: number): void {
  for (let i = 0; i < seconds; i++) {
    now += 1000;
    server.game.tick();
  }
}

/**
 * Enters twice. The first visit prepares level, power, the unlocked map and five orders; the
 * second one starts with all this in place, and its fresh connection holds the `rivalEvent`
 * message that the first test reads.
 */
async function newcomer(name: string): Promise<TestPlayer> {
  const player = await TestPlayer.enter(server, name);
  Object.assign(player.player, { level: 60, power: 400_000 });
  player.player.unlock.unlocked.push(System.RivalMap);
  player.player.items[ORDER] = 5;
  player.ask('rivalPlayerRank');
  player.leave();
  return TestPlayer.enter(server, name);
}

/** Removes all bots. */
function clear(): void {
  // A bot is listed in the war and, while it is on a map, also in that field, so both entries must
  // go. Robots and the defenders of cores are kept elsewhere and stay.
  for (const bot of war().bots) bot.field?.fighters.delete(bot.id);
  war().bots.length = 0;
}

/** Puts the player alone on a rival map. */
function enter(stage: RivalStage, at: { x: number; y: number }, who = me, camp = rival()): RoomRecord {
  // One second after the start, the tick opens the stage and may bring bots to the maps. Hence
  // `clear` comes after the tick, and the player enters last.
  now = nextStart(context(), stage) + 1000;
  server.game.tick();
  clear();
  return who.ask('rivalMapEnter', { campId: camp, line: 0, x: at.x, y: at.y, reEnter: 0 });
}

const MEETING = { x: 1500, y: 2000 };

/** Returns a player of the other camp who has entered the map at the same place as `me`. */
async function meetEnemy(): Promise<TestPlayer> {
  const enemy = await newcomer('rival');
  // The enemy gets the camp whose map `me` visits, so he is at home there. This must be set before
  // he enters.
  enemy.player.rivals.camp = rival();
  // Goes first because it also moves the clock into the stage; before that, the enemy's own
  // request would be refused.
  enter(RivalStage.Cores, MEETING);
  enemy.ask('rivalMapEnter', { campId: rival(), line: 0, ...MEETING, reEnter: 0 });
  return enemy;
}

beforeEach(async () => {
  // At this time the event is in the stage before the cores, in which the maps are still closed.
  now = new Date('2027-03-10T08:00:00+08:00').getTime();
  server = new Server({ features, tables, now: () => now, random: chanceFrom(3) });
  me = await newcomer('wanderer');
});

test('entering a rival map has a price; the player meets others there and can dig only nearby', async () => {
  const [event] = me.pushed('rivalEvent') as RivalEventInfo[];
  // A map id of -1 means that the player is on no map.
  expect([event.stage, event.mapId, Object.keys(event.campInfoMap).length]).toEqual([RivalStage.BeforeCores, -1, 3]);
  const box = placeOf(context(), RivalPlace.Box, 1);
  expect(() => me.ask('rivalMapEnter', { campId: rival(), line: 0, ...box, reEnter: 0 })).toThrow('现在不能进入战场');
  now = nextStart(context(), RivalStage.Cores) + 1000;
  server.game.tick();
  const room: RoomRecord = me.ask('rivalMapEnter', { campId: rival(), line: 0, ...box, reEnter: 0 });
  // `clear` has not run yet, so the bots that came with the tick are counted here.
  expect(room.players.length).toBeGreaterThan(20);
  expect([me.player.items[ORDER], room.selfInfo.x, room.coreInfo.length]).toEqual([4, box.x, 4]);

  clear();
  // A box id holds the type in its hundreds, as `newBox` reads it: 120 is number 20 of type 1, too
  // far from box 101, where the player stands.
  expect(me.ask('rivalBoxOpen', { collectId: 120 }).result).toBe(2);
  const field = war().fields.find(({ camp, line }) => camp === rival() && line === 0)!;
  // Frees the box in case a bot has already touched it during the tick before `clear`.
  field.boxes.get(101)!.status = 0;
  expect(me.ask('rivalBoxOpen', { collectId: 101 })).toMatchObject({ result: 0, collect: { playerId: me.player.id } });
  pass(9);
  const [{ score }] = me.pushed('rivalCollected');
  // The same 30 points must arrive in three places: the message, the score for the whole event and
  // the score of this stay.
  expect([score, war().scores[me.player.id], me.player.rivals.stay!.score]).toEqual([30, 30, 30]);

  // Entering again is free until the end of the stay, also after a lost connection.
  me.leave();
  pass(2);
  me = await TestPlayer.enter(server);
  expect(me.pushed('rivalEvent').at(-1)).toMatchObject({ mapId: rival(), line: 0 });
  // With `reEnter` 1 the coordinates of -1 are not used: the server puts him back where he stood,
  // with his score and without taking another order.
  const back: RoomRecord = me.ask('rivalMapEnter', { campId: rival(), line: 0, x: -1, y: -1, reEnter: 1 });
  expect([back.selfInfo.x, back.score, me.player.items[ORDER]]).toEqual([box.x, 30, 4]);
});

test('new players get orders for their first visits, once', async () => {
  // `newcomer` would not do here, since it opens the map directly and hands out five orders
  // itself.
  const other = await TestPlayer.enter(server, 'recruit');
  other.player.level = 60;
  now += 30 * 86_400_000;
  // The second request also succeeds but must bring nothing, or the player would hold more than
  // three orders.
  for (let i = 0; i < 2; i++) expect(other.ask('unlockSystem', { id: System.RivalMap })).toEqual({ result: 0 });
  expect(other.player.items[ORDER]).toBe(3);
});

test('a core falls after enough hits and returns later', () => {
  const core = placeOf(context(), RivalPlace.Core, 1);
  // At 180 px from core 1 the player can hit it, while core 2 is out of reach and answers with 2.
  enter(RivalStage.Cores, { x: core.x + 180, y: core.y });
  // Looked up after `enter`, because `layOut` replaces the fields, and an older reference would
  // point to a map that is no longer played.
  const field = war().fields.find(({ camp, line }) => camp === rival() && line === 0)!;
  const own = field.cores.get(1)!;
  own.hp = 300;
  expect(me.ask('rivalCoreAttack', { core: 2 }).result).toBe(2);
  // Six seconds between requests are enough for a hit and for the next request to be accepted. The
  // loop ends with the core at 0 HP, before it can return.
  while (own.hp) {
    expect(me.ask('rivalCoreAttack', { core: 1 }).result).toBe(0);
    pass(6);
  }
  // However many hits it took, the score for the fall is announced once. A further attack on the
  // fallen core is refused with 5.
  expect(me.pushed('rivalCoreScore')).toHaveLength(1);
  expect([me.pushed('rivalCampBuff').at(-1), me.ask('rivalCoreAttack', { core: 1 }).result]).toEqual([
    { buffLv: 3 },
    5,
  ]);
  pass(181);
  expect(own.hp).toBe(FULL_HP);
  const news: MapNews[] = me.pushed('rivalMapNews');
  // Many news messages carry no cores, so the empty default skips them, and the last entry is the
  // core's return.
  expect(news.flatMap(({ cores = [] }) => cores).at(-1)).toMatchObject({ id: 1, hp: FULL_HP, rebornTime: 0 });
});

test('herbs that are dug up in the last second of a stay or a stage still count', () => {
  const dig = (from: number): void => {
    const field = war().fields.find(({ camp, line }) => camp === rival() && line === 0)!;
    // The digging ends half a second before `from`. With 8 seconds of digging it starts 8.5
    // seconds before. As no tick happens in between, the one at `from` finds both the finished box
    // and the end of the stay, and must count the box first.
    now = from - field.boxes.get(101)!.collectTime - 500;
    server.game.tick();
    // Filled up again, since each call of `dig` pays for a new entry.
    me.player.items[ORDER] = 5;
    me.ask('rivalMapEnter', { campId: rival(), line: 0, ...placeOf(context(), RivalPlace.Box, 1), reEnter: 0 });
    clear();
    // Shortens the stay so that it ends exactly at `from`, whatever its usual length is.
    me.player.rivals.stay!.until = from;
    expect(me.ask('rivalBoxOpen', { collectId: 101 }).result).toBe(0);
    now = from;
    server.game.tick();
  };
  now = nextStart(context(), RivalStage.Cores) + 1000;
  server.game.tick();
  const end = war().moment.until;
  // One hour before the end of the stage, only the stay runs out; at `end`, stay and stage run out
  // together. The two may be handled on different paths.
  for (const time of [end - 3_600_000, end]) dig(time);
  // Twice 30 and not 30 and 60, because a score belongs to one stay.
  expect(me.pushed('rivalMapEnd').map(({ score }) => score)).toEqual([30, 30]);
});

test('a player who has lost the line still gets his share of a core that falls before his return', async () => {
  const other = await newcomer('other');
  // Both must be of the same camp to share in the fall of the core.
  other.player.rivals.camp = me.player.rivals.camp;
  const { x, y } = placeOf(context(), RivalPlace.Core, 1);
  const at = { x: x + 180, y };
  enter(RivalStage.Cores, at);
  other.ask('rivalMapEnter', { campId: rival(), line: 0, ...at, reEnter: 0 });
  const core = war()
    .fields.find(({ camp, line }) => camp === rival() && line === 0)!
    .cores.get(1)!;
  const hit = (who: TestPlayer): void => {
    who.ask('rivalCoreAttack', { core: 1 });
    pass(6);
  };
  hit(me);
  hit(me);
  // He leaves after his two hits are counted, so his damage must outlast his presence on the map.
  me.leave();
  // The next hit, which comes from the other player, is now certain to bring the core down.
  core.hp = 1;
  const before = war().scores[me.player.id];
  hit(other);
  const [{ assist }] = other.pushed('rivalCoreScore');
  me = await TestPlayer.enter(server);
  const back: RoomRecord = me.ask('rivalMapEnter', { campId: rival(), line: 0, x: -1, y: -1, reEnter: 1 });
  // One helper is reported, and the absent player has gained more than 60 points. The score of his
  // stay must have grown along with that of the event.
  expect([assist, back.score > before + 60, war().scores[me.player.id]]).toEqual([1, true, back.score]);
});

test('in a duel the loser lies on the ground and can pay to get up', async () => {
  const other = await meetEnemy();
  const fight = () => me.ask('rivalFight', { raidType: RivalKind.Player, targetId: other.player.id }).result;
  expect(fight()).toBe(3); // protected shortly after entering
  // Waits until the protection after entering is over.
  pass(31);
  // The second request is refused with the same code 3, this time because the first fight is still
  // running.
  expect([fight(), fight()]).toEqual([0, 3]);
  for (const one of [me, other]) expect(one.pushed('rivalFight')).toHaveLength(1);
  // Ends the fight inside a step that then throws, as if storing had failed. The fight must be
  // restored in memory too, otherwise the following `rivalFightEnd` would find nothing to end.
  const failed = () =>
    server.step(me.player.id, (context) => {
      endOwnFight(context, war(), ownFighter(context, war()));
      throw new Error('disk I/O error');
    });
  expect(failed, 'the fight can still be ended after a step that could not be stored').toThrow();
  me.ask('rivalFightEnd');
  const [mine] = me.pushed('rivalFightEnd');
  const [theirs] = other.pushed('rivalFightEnd');
  // Exactly one side wins, but which one is left open, so the loser is determined from the
  // messages.
  expect([mine.isWin + theirs.isWin, mine.attacker, theirs.attacker]).toEqual([1, 1, 0]);
  const loser = mine.isWin ? other : me;
  expect(loser.pushed('rivalReborn')).toHaveLength(1);
  const orders = loser.player.items[ORDER];
  expect(loser.ask('rivalRevive', { type: 1, x: 0, y: 0 }).result).toBe(0);
  // Getting up costs one order. The second request is refused with 3, as he is already standing,
  // and takes nothing.
  expect([loser.player.items[ORDER], loser.ask('rivalRevive', { type: 1, x: 0, y: 0 }).result]).toEqual([
    orders - 1,
    3,
  ]);
});

test('players hit each other with full force, so that most fights end before their window closes', async () => {
  const other = await meetEnemy();
  pass(31);
  expect(me.ask('rivalFight', { raidType: RivalKind.Player, targetId: other.player.id }).result).toBe(0);
  // The strongest early hit must reach 0.9 of the attacker's attack less half of the target's
  // defence: an attack of 1000 against a defence of 400 gives 900 - 200 = 700.
  const { events, atkAttr, defAttr } = me.pushed('rivalFight')[0].fightInfo.fightResult;
  // Collects the damage of normal hits, also from events nested in `es`. HP changes are negative,
  // so the sign is turned. Without any hit, `Math.max` returns -Infinity and the test fails.
  const hitsIn = (list: readonly EventRecord[]): number[] =>
    list.flatMap(({ c, as, vs, es = [] }) => [
      ...(c === 1 && as?.[0] === HitKind.Normal && vs?.[Attr.Hp] ? [-vs[Attr.Hp]] : []),
      ...hitsIn(es.flat()),
    ]);
  // In other fights between players, the damage is lower in the first seven rounds.
  expect(Math.max(...hitsIn(events.slice(0, 6)))).toBeGreaterThanOrEqual(
    Math.floor(0.9 * atkAttr[Attr.Attack] - 0.5 * defAttr[Attr.Defence]),
  );
});

test('who returns after a lost line or on a second device is seen by the others, and still wounded or defeated', async () => {
  const other = await meetEnemy();
  const field = war().fields.find(({ fighters }) => fighters.has(me.player.id))!;
  const back = (): RoomRecord => me.ask('rivalMapEnter', { campId: rival(), line: 0, x: -1, y: -1, reEnter: 1 });
  // Returns the latest messages about leaving and entering, in this order, or undefined for a kind
  // that has not come since the last call. Each call uses them up.
  const seen = () => [other.pushed('rivalLeft'), other.pushed('rivalEntered')].map((pushes) => pushes.at(-1));

  field.fighters.get(me.player.id)!.hp = 4000;
  // Drops the messages from the entry, so that the next call shows just the change of device.
  seen();
  // The first device stays connected until the second one replaces it.
  me = await TestPlayer.enter(server);
  // The new connection alone takes him off the map, and the others are told. He appears to them
  // again when he enters the map.
  expect([field.fighters.has(me.player.id), seen()]).toMatchObject([false, [{ id: me.player.id }, undefined]]);
  expect(back().selfInfo).toMatchObject({ ...MEETING, bloodPer: 4000, status: 0 });
  expect(seen()).toMatchObject([undefined, { mapPlayer: { id: me.player.id, bloodPer: 4000 } }]);

  pass(31);
  // With 1 HP he is sure to lose the coming fight.
  Object.assign(field.fighters.get(me.player.id)!, { hp: 1 });
  expect(other.ask('rivalFight', { raidType: RivalKind.Player, targetId: me.player.id }).result).toBe(0);
  other.ask('rivalFightEnd');
  me.leave();
  pass(5);
  me = await TestPlayer.enter(server);
  const { selfInfo, reborntime } = back();
  // He lies for 30 seconds after the fight. Five have passed while he was away, so 25 are left: a
  // lost line neither shortens nor restarts the wait.
  expect([selfInfo.bloodPer, selfInfo.status, reborntime - now]).toEqual([0, 2, 25_000]);
  expect(seen()).toMatchObject([{ id: me.player.id }, { mapPlayer: { bloodPer: 0, status: 2 } }]);
  pass(26);
  expect(other.pushed('rivalStatus').at(-1)).toMatchObject({ id: me.player.id, status: 0 });

  // The other one is at home, where he can leave and enter for free.
  Object.assign(field.fighters.get(other.player.id)!, { status: 2, hp: 0, reborn: now + 20_000 });
  other.ask('rivalMapLeave');
  const home: RoomRecord = other.ask('rivalMapEnter', { campId: rival(), line: 0, ...MEETING, reEnter: 0 });
  // No time has passed since the defeat was set, so the respawn time must be exactly the same.
  // Going out and in again does not heal him.
  expect([home.selfInfo.status, home.reborntime]).toEqual([2, now + 20_000]);
  pass(21);
  expect(field.fighters.get(other.player.id)).toMatchObject({ status: 0, hp: FULL_HP });
});

test('who robs a collector from far away appears beside him on all screens', async () => {
  const other = await newcomer('rival');
  const box = placeOf(context(), RivalPlace.Box, 1);
  enter(RivalStage.Cores, box);
  other.player.rivals.camp = rival();
  // He starts 700 px from the box, so he must be moved before he can rob it.
  other.ask('rivalMapEnter', { campId: rival(), line: 0, x: box.x + 700, y: box.y, reEnter: 0 });
  pass(31);
  expect(me.ask('rivalBoxOpen', { collectId: 101 }).result).toBe(0);
  // Sent without a tick in between, while the digging is still under way.
  expect(other.ask('rivalBoxRob', { collectId: 101 }).result).toBe(0);
  const [seen, own] = [me, other].map((one) => one.pushed('rivalFlew').at(-1));
  expect([seen.id, Math.hypot(seen.x - box.x, seen.y - box.y) < 160]).toEqual([other.player.id, true]);
  expect(own).toEqual(seen);
});

test('a hidden player who flies stays hidden', async () => {
  const other = await newcomer('rival');
  const at = { x: 1500, y: 2000 };
  enter(RivalStage.Cores, at);
  other.ask('rivalMapEnter', { campId: rival(), line: 0, ...at, reEnter: 0 });
  other.player.items[STEALTH] = 1;
  pass(11);
  expect(other.ask('rivalItem', { itemId: STEALTH }).result).toBe(0);
  expect(other.ask('rivalFly', at).result).toBe(0);
  // His own client learns of the flight, but a message to `me` would betray him.
  expect([other.pushed('rivalFlew').length, me.pushed('rivalFlew').length]).toEqual([1, 0]);
  pass(60);
  // Once he is visible again, the message that was held back arrives with his position.
  expect(me.pushed('rivalFlew')).toMatchObject([{ id: other.player.id, ...at }]);
});

test('a captured flag changes the score of both camps, and the end of the stage removes all players from the map', () => {
  const flag = placeOf(context(), RivalPlace.Flag, 1);
  enter(RivalStage.Flag, { x: flag.x + 200, y: flag.y });
  const camp = war().camps[rival()];
  // Leaves so little that a single attack captures the flag.
  camp.flagHp = 100;
  expect(me.ask('rivalFlagAttack').result).toBe(0);
  pass(6);
  // Both camps began with ten, the value of `FIRST_FLAGS`. Five change hands: 10 - 5 = 5 and 10 +
  // 5 = 15.
  expect([camp.flag, war().camps[me.player.rivals.camp].flag, camp.flagReborn > now]).toEqual([5, 15, true]);
  now = nextStart(context(), RivalStage.BeforeCores) + 1000;
  server.game.tick();
  expect([me.pushed('rivalMapEnd').length, me.player.rivals.stay]).toEqual([1, undefined]);
  expect(me.pushed('rivalEvent').at(-1)).toMatchObject({ stage: RivalStage.BeforeCores, mapId: -1, stayTime: 0 });
});

test('a step that fails when a stage ends does not keep players on the old map', () => {
  enter(RivalStage.Cores, { x: 1500, y: 2000 });
  // Keeps the expected error out of the test output.
  const errors = vi.spyOn(console, 'error').mockImplementation(() => {});
  let fails = 1;
  server.features.push({
    seasons() {
      if (fails--) throw new Error('disk I/O error');
    },
  });
  now = nextStart(context(), RivalStage.BeforeFlag) + 1000;
  server.game.tick();
  // The mock and the extra feature are removed before the expectations, so that a failed
  // expectation does not leave them behind for later tests.
  errors.mockRestore();
  server.features.pop();
  expect([me.pushed('rivalMapEnd').length, me.player.rivals.stay]).toEqual([1, undefined]);
  expect(me.pushed('rivalEvent').at(-1)).toMatchObject({ stage: RivalStage.BeforeFlag, mapId: -1 });
});

test('a player who moves too fast or through an obstacle is put back', () => {
  const at = { x: 1500, y: 2000 };
  enter(RivalStage.Cores, at);
  me.pushed('rivalFlew');
  me.ask('rivalMove', { pos: at, dest: { x: 1800, y: 2000 }, nodes: [{ x: 1800, y: 2000 }] });
  pass(1);
  expect(me.pushed('rivalFlew')).toEqual([]);
  const far = { x: 3000, y: 3000 };
  me.ask('rivalMove', { pos: far, dest: far, nodes: [far] });
  // The server goes by its own reckoning of the walk: after one second he has come 210 px from
  // 1500, so he is put back to 1710 and not to the start.
  expect(me.pushed('rivalFlew')).toEqual([{ id: me.player.id, x: 1710, y: 2000 }]);

  // Many small corrections in no time do not bring him further than one.
  for (let x = 2100; x < 4000; x += 390)
    me.ask('rivalMove', { pos: { x, y: 2000 }, dest: at, nodes: [{ x, y: 2000 }] });
  // The loop claims 2100, 2490, 2880, 3270 and 3660, each 390 px further. One correction of this
  // size is allowed, but no time passes in which the allowance could grow again, so four of the
  // five are put back.
  expect(me.pushed('rivalFlew')).toHaveLength(4);

  const { center, radius } = war().land.barriers[0];
  // Points 100 px outside the obstacle on opposite sides. The straight line between them runs
  // through its centre.
  const [west, east] = [-1, 1].map((side) => ({ x: center.x + side * (radius + 100), y: center.y }));
  enter(RivalStage.Cores, west);
  me.pushed('rivalFlew');
  me.ask('rivalMove', { pos: west, dest: east, nodes: [east] });
  expect(me.pushed('rivalFlew')).toHaveLength(1);

  // Nor does he get behind the obstacle by a false position.
  const [before, behind] = [-1, 1].map((side) => ({ x: center.x + side * (radius + 5), y: center.y }));
  enter(RivalStage.Cores, before);
  me.pushed('rivalFlew');
  // The way from `behind` to `east` is free, so checking the path is not enough: the claimed
  // position itself must be refused.
  me.ask('rivalMove', { pos: behind, dest: east, nodes: [east] });
  expect(me.pushed('rivalFlew')).toEqual([{ id: me.player.id, ...before }]);
});

test('bots have the same portraits on the map as everywhere else', () => {
  const bots = war().bots.slice(0, 10);
  // `newWar` works out the portrait from the person's head, while `anybody` gives the whole look.
  // Both must lead to the same picture.
  expect(bots.map(({ avatar }) => avatar)).toEqual(bots.map(({ id }) => anybody(server, id)!.fashion[HEAD]));
});

test('finished tasks are rewarded by letter at the end of the event, also those of a player who is offline', async () => {
  // Picks the goods from letters that mention tasks, so that letters about ranks do not disturb
  // the comparison. Letters without goods add nothing.
  const goodsOf = (player: TestPlayer['player']) =>
    player.mail.letters.flatMap(({ text, rewardData }) => (text?.includes('任务') ? (rewardData ?? []) : []));
  const other = await newcomer('other');
  for (const { player } of [me, other]) player.rivals.progress = { 3: 3 };
  // Both players have the same progress, but this one collects his reward himself, so no letter
  // may bring it a second time.
  expect(other.ask('rivalTaskReward', { type: 1 }).taskIds).toHaveLength(1);
  me.player.rivals.stay = { camp: rival(), line: 0, until: now, score: 200, kills: 0, streak: 0, x: 0, y: 0 };
  // From here on he is offline, and his reward must be worked out without a connection.
  me.leave();
  now = nextStart(context(), RivalStage.Over) + 1000;
  server.game.tick();
  expect(goodsOf(me.player)).toEqual([
    { id: MERIT, count: 90 },
    { id: Item.Jade, count: 30 },
  ]);
  expect(goodsOf(other.player)).toEqual([]);
  expect(() => other.ask('rivalTaskReward', { type: 1 })).toThrow('没有可以领取的奖励');
});

test('when a camp finishes a common task, its members hear of it at once, and no others', () => {
  const [first] = records(context().tables.CrossRivalTaskConfig?.[2]);
  now = nextStart(context(), RivalStage.Cores) + 1000;
  pass(1);
  // Starts from zero and ticks once, so that the server has seen all camps below the goal before a
  // score is raised.
  for (const one of Object.values(war().camps)) one.score = 0;
  pass(1);
  const { camp } = me.player.rivals;
  // Returns one entry per `rivalEvent` message that the change has caused, so the length tells how
  // often the player was informed.
  const scoreAfter = (score: number, of: number): number[] => {
    me.pushed('rivalEvent');
    war().camps[of].score = score;
    pass(1);
    return me.pushed('rivalEvent').map(({ campInfoMap }) => campInfoMap[camp].score);
  };
  expect(scoreAfter(first.taskValue1 + 1, rival())).toEqual([]);
  expect(scoreAfter(first.taskValue1 + 1, camp)).toHaveLength(1);
  // The goal was already passed, so one more point is no news.
  expect(scoreAfter(first.taskValue1 + 2, camp)).toEqual([]);
});

test('at the end of the event, a camp also rewards members without a score, such as its defenders', () => {
  const camp = war().camps[me.player.rivals.camp];
  // Far above what the other camps can have gained, so that this camp is surely first.
  camp.score = 1e9;
  now = nextStart(context(), RivalStage.Over) + 1000;
  server.game.tick();
  const texts = me.player.mail.letters.map(({ text }) => text);
  // The player has no entry in the scores at all, yet the letter with the camp's rank must reach
  // him. Other letters may come along.
  expect([war().scores[me.player.id], texts]).toEqual([
    undefined,
    expect.arrayContaining(['你的阵营在本届争锋中名列第1。']),
  ]);
});

test('the bots of the three camps are equally strong', () => {
  const strengths = [1, 2, 3].map((camp) =>
    war()
      .bots.filter((bot) => bot.camp === camp)
      .reduce((sum, { power }) => sum + power, 0),
  );
  // `campsFor` deals the bots out by level in turn and back, so levels 90, 80, 70, 60, 50 and 40
  // become 90 + 40, 80 + 50 and 70 + 60, 130 for each camp.
  expect(Math.min(...strengths) / Math.max(...strengths)).toBeGreaterThan(0.97);
});

test("fury strengthens the player, but not the core's defenders, who are measured against him", () => {
  const core = placeOf(context(), RivalPlace.Core, 1);
  enter(RivalStage.Cores, { x: core.x + 180, y: core.y });
  // Fights one defender of core 1 and returns the attack of both sides. The second call takes
  // another defender, as the first may still lie defeated.
  const attacks = (defender: number) => {
    expect(me.ask('rivalFight', { raidType: RivalKind.Defender, targetId: `10${defender}` }).result).toBe(0);
    me.ask('rivalFightEnd');
    // He can fight again at once, whoever has won.
    Object.assign(ownFighter(context(), war())!, { hp: FULL_HP, status: 0, reborn: 0 });
    const { atkAttr, defAttr } = me.pushed('rivalFight').at(-1).fightInfo.fightResult;
    return [atkAttr[Attr.Attack], defAttr[Attr.Attack]];
  };
  const [own, theirs] = attacks(0);
  me.player.rivals.effects[RivalEffect.Fury] = now + 60_000;
  // Fury adds 30 percent, so 1000 would become 1300. The two defenders have levels 40 and 45, but
  // their attack must be equal, since it follows the player's strength without fury.
  expect(attacks(1)).toEqual([Math.round(1.3 * own), theirs]);
});

test('a wounded bot that wins against another one is not healed', () => {
  enter(RivalStage.Cores, { x: 1500, y: 2000 });
  const field = war().fields.find(({ camp, line }) => camp === rival() && line === 0)!;
  // The winner is left to chance, so twenty fights make it likely that attackers and targets both
  // win some.
  for (let i = 0; i < 20; i++) {
    const [attacker, target] = [1, 2].map((camp) => ({
      ...newFighter({ id: `${i}-${camp}`, camp, isBot: true, name: '', level: 60, power: 400_000 }),
      field,
      hp: 1000,
    }));
    // The target is found by its id on the field, so both must be registered before the attack.
    // The round number in the id keeps them apart from earlier pairs.
    for (const one of [attacker, target]) field.fighters.set(one.id, one);
    expect(attack(context(), attacker, RivalKind.Player, target.id)).toBe(0);
    // Ends the fight directly instead of waiting for its animation, so no tick can change the HP
    // in between.
    endDuel(context(), war(), field, duelOf(field, attacker)!);
    // The larger value belongs to the winner, and it too must have dropped below the 1000 it began
    // with.
    expect(Math.max(attacker.hp, target.hp)).toBeLessThan(1000);
  }
});

test('players learn when the next hit of a bot on a core comes', () => {
  const { x, y } = placeOf(context(), RivalPlace.Core, 1);
  const at = { x: x + 180, y };
  enter(RivalStage.Cores, at);
  const field = war().fields.find(({ camp, line }) => camp === rival() && line === 0)!;
  const { camp } = me.player.rivals;
  const bot = newFighter({ id: 'bot', camp, isBot: true, name: '', level: 60, power: 400_000 });
  // The bot already stands at the core, and its next decision is a minute away, so it keeps
  // attacking during the twenty seconds of the test.
  Object.assign(bot, { field, way: [at], nextAt: now + 60_000 });
  field.fighters.set(bot.id, bot);
  let next = 0;
  attackCore(context(), war(), bot, 1);
  for (let second = 0; second < 20; second++) {
    pass(1);
    const hits = me.pushed('rivalMapNews').flatMap(({ coreOperates = [] }: MapNews) => coreOperates);
    // A second without news keeps the last known time. That time may therefore never lie in the
    // past, or clients would wait for a hit that is over.
    next = hits.at(-1)?.time ?? next;
    expect(next).toBeGreaterThanOrEqual(now);
  }
});

test('with four flags, hits on cores bring a fifth more points in total', () => {
  const who = newFighter({ id: 'bot', camp: 1, isBot: true, name: '', level: 60, power: 400_000 });
  war().camps[1].flag = 4;
  const gains = Array.from({ length: 5 }, () => score(context(), war(), who, 2));
  // Each hit is worth 2.4 points, and the fraction is carried over in `leftovers`: 2.4 gives 2,
  // 2.8 gives 2, 3.2 gives 3, 2.6 gives 2 and 3.0 gives 3. Rounding each hit on its own would lose
  // the bonus.
  expect(gains).toEqual([2, 2, 3, 2, 3]);
  expect(war().scores.bot).toBe(12);
});

test('a player with as many victories at home as some bots stands before them', () => {
  const bots = war().bots.slice(0, 9);
  // Everybody has four victories. The player is listed last here, so that his first place must
  // come from the rule for ties.
  war().kills = Object.fromEntries([...bots, me.player].map(({ id }) => [id, 4]));
  const { list } = me.ask('rivalDefenceRank');
  expect([list.length, list[0].dbid]).toEqual([10, me.player.id]);
});
