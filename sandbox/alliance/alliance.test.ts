/*
 * Drives the guild feature through the requests a client would send, on a fresh server for each
 * test with three human players and a clock the tests control. Requests go through `ask`, the
 * messages a player receives are read with `pushed`, and the guild store is read directly for the
 * resulting state. Founded bot guilds exist beside the guilds the tests create, so counts include
 * them. Time moves either by `pass`, which ticks every second, or by adding to `now`, which skips
 * the ticks in between.
 */
import { beforeEach, expect, test } from 'vitest';
import { tables as guildTables } from '../../content/alliance/tables';
import { tables } from '../../content/main/tables';
import { Item } from '../../src/core/ids';
import { Refused } from '../../src/guild/alliance/messages';
import { capacity, Identity } from '../../src/guild/alliance/rules';
import { peopleOf } from '../bots/people';
import { Server } from '../core/Server';
import { features } from '../features';
import { TestPlayer } from '../testing/TestPlayer';
import { changed, guildStore } from './guilds';
import { startGuild } from './testGuild';

const NOON = 1_700_000_000_000;
const [DAY, HOUR] = [86_400_000, 3_600_000];
let now: number;
let server: Server;
let ann: TestPlayer;
let ben: TestPlayer;
let cat: TestPlayer;

const guilds = () => guildStore(server).values();
const guildOf = ({ player }: TestPlayer) =>
  guilds().find(({ members }) => members.some(({ playerid }) => playerid === player.id));
/**
 * Gives undefined for a player without a guild, so one comparison can cover both rank and
 * membership.
 */
const rankOf = (who: TestPlayer) => guildOf(who)?.members.find(({ playerid }) => playerid === who.player.id)?.identity;
/**
 * Ticks once per simulated second, because bots act during ticks; a single jump of the clock would
 * give them only one turn.
 */
const pass = (seconds: number) => {
  for (let i = 0; i < seconds; i++) {
    now += 1000;
    server.game.tick();
  }
};

beforeEach(async () => {
  // Set before the server is built, since its clock reads this variable from the start and would
  // otherwise see the time left by the previous test.
  now = NOON;
  server = new Server({ features, tables: { ...tables, ...guildTables }, now: () => now, random: () => 0.5 });
  [ann, ben, cat] = await Promise.all(['ann001', 'ben001', 'cat001'].map((name) => TestPlayer.enter(server, name)));
  for (const [i, one] of [ann, ben, cat].entries())
    server.step(one.player.id, ({ player }) => {
      // Level 15 meets every founded guild's requirement except that of the second, which asks for
      // 40.
      Object.assign(player, { name: ['安', '本', '卡'][i], level: 15 });
      player.unlock.unlocked = [308, 30801, 30802];
      player.items[Item.Jade] = 1000;
    });
});

/** Creates a guild that `ann` leads and the other players join. */
function together() {
  // A new guild has `auto` 0, so each application below waits until `ann` approves it.
  ann.ask('guildCreate', { name: '云游' });
  const { id } = guildOf(ann)!;
  for (const one of [ben, cat]) {
    one.ask('guildApply', { id });
    ann.ask('guildHandleApply', { playerid: one.player.id, approve: 1 });
  }
  return id;
}

test('six bot guilds exist from the start: one full, one for strong players only, and no bot is a member of two', () => {
  const { guilds: list } = ann.ask('guildList');
  expect(list).toHaveLength(6);
  // An id listed in two guilds would shrink the set but not the array, so equal sizes prove that
  // nobody is listed twice.
  const everybody = guilds().flatMap(({ members }) => members.map(({ playerid }) => playerid));
  expect(new Set(everybody).size).toBe(everybody.length);
  for (const { members } of guilds()) {
    expect(members.length).toBeGreaterThanOrEqual(5);
    expect(members.filter(({ identity }) => identity === Identity.Leader)).toHaveLength(1);
  }
  // Relies on the list keeping the order of founding: the first guild is filled to capacity, the
  // second needs level 40, and the third accepts applications automatically.
  const [full, strong, open] = list;
  expect(ann.ask('guildApply', { id: full.id })).toEqual({ result: Refused.Full });
  expect(ann.ask('guildApply', { id: strong.id })).toEqual({ result: Refused.Level });
  expect(ann.ask('guildApply', { id: open.id })).toEqual({ result: 0 });
  expect(guildOf(ann)?.id).toBe(open.id);
  // `open` was read before the application, so the pushed summary must count one player more.
  expect(ann.pushed('guild').at(-1).summary.playercount).toBe(open.playercount + 1);
  expect(ann.ask('guildApply', { id: list[3].id })).toEqual({ result: Refused.HasGuild });
});

test('bot officers accept an application after a delay, and the members greet the new player', () => {
  // The fifth guild has no level requirement and `auto` 0, so the application stays pending until
  // a bot officer answers it.
  const [, , , , patient] = guilds();
  ann.ask('guildApply', { id: patient.id });
  expect([guildOf(ann), ann.ask('guildList').applied]).toEqual([undefined, [patient.id]]);
  pass(40);
  expect(guildOf(ann)?.id).toBe(patient.id);
  pass(15);
  expect(ann.pushed('guildRecord').some(({ record }) => record.chatinfo?.str.includes('安'))).toBe(true);
});

test('founding a guild costs jade and requires a valid, unused name', () => {
  // Returns a function instead of asking at once, so that `toThrow` can make the call itself.
  const found = (name: unknown) => () => ann.ask('guildCreate', { name });
  // Covers an empty name, one of seven characters, the name of a founded guild, one with a space,
  // and values that are not strings.
  for (const name of ['', '七个字的名字啊', '凌霄阁', '外 挂', 5, null]) expect(found(name)).toThrow();
  expect(ann.player.items[Item.Jade]).toBe(1000);
  found('云游')();
  // Founding costs 300 jade: 1000 - 300 = 700. The refused names before it cost nothing, because
  // the name is checked before payment.
  expect([ann.player.items[Item.Jade], rankOf(ann)]).toEqual([700, Identity.Leader]);
  expect(found('再来')).toThrow('你已有仙盟');
  // One jade less than the price, to test the boundary.
  ben.player.items[Item.Jade] = 299;
  expect(() => ben.ask('guildCreate', { name: '穷游' })).toThrow('道具不足');
  // A locked feature throws instead of returning a result code. The sixth guild would otherwise
  // admit him at once.
  ben.player.unlock.unlocked = [];
  expect(() => ben.ask('guildApply', { id: guilds()[5].id })).toThrow();
});

test('each request is checked against the current rank of the player', () => {
  together();
  const [a, b, c] = [ann, ben, cat].map(({ player }) => player.id);
  // The order matters when a deputy runs the list: dismissing `cat` succeeds, so the later entries
  // meet a guild without her.
  const rights: [request: Parameters<TestPlayer['ask']>[0], fields: object][] = [
    ['guildApplicants', {}],
    ['guildRename', { name: '别的' }],
    ['guildNotice', { notice: '大家好' }],
    ['guildFlag', { icon: 2 }],
    ['guildAuto', { auto: 1 }],
    ['guildNeedLevel', { level: 20 }],
    ['guildKick', { playerid: c }],
    ['guildSetIdentity', { playerid: c, identity: Identity.Deputy }],
    ['guildSetIdentity', { playerid: a, identity: Identity.Leader }],
  ];
  // Runs every request and returns the names of those that threw. A request listed twice can
  // appear twice, and accepted requests really change the guild.
  const refusedTo = (who: TestPlayer) =>
    rights.flatMap(([request, fields]) => {
      try {
        who.ask(request, fields);
        return [];
      } catch {
        return [request];
      }
    });
  expect(refusedTo(ben)).toHaveLength(rights.length);
  // Answering an application returns a code instead of throwing, and the missing permission is
  // reported before the missing application.
  expect(ben.ask('guildHandleApply', { playerid: c, approve: 1 })).toMatchObject({ result: 1, error: 100004 });

  ann.ask('guildSetIdentity', { playerid: b, identity: Identity.Deputy });
  // A deputy may do everything in the list except rename the guild and assign ranks.
  expect(refusedTo(ben)).toEqual(['guildRename', 'guildSetIdentity', 'guildSetIdentity']);
  expect([guildOf(cat), guildOf(ann)]).toMatchObject([
    undefined,
    { icon: 2, auto: 1, needLevel: 20, notice: '大家好' },
  ]);
  // The dismissed player hears of it too, because `leave` collects the listeners before it removes
  // him.
  expect(cat.pushed('guildLeft')).toEqual([{ playerid: c, leaveTime: now }]);

  // A player dismissed a second ago can still press the buttons of his open window.
  ann.ask('guildKick', { playerid: b });
  expect(refusedTo(ben)).toHaveLength(rights.length);
  expect(() => ann.ask('guildKick', { playerid: b })).toThrow('对方已不在仙盟中');
  // Nobody can dismiss himself, since the target must rank strictly lower.
  expect(() => ann.ask('guildKick', { playerid: a })).toThrow();
});

test('when two officers answer the same application, the second is told that it is already settled', () => {
  ann.ask('guildCreate', { name: '云游' });
  const { id } = guildOf(ann)!;
  const [b, c] = [ben.player.id, cat.player.id];
  ben.ask('guildApply', { id });
  ann.ask('guildHandleApply', { playerid: b, approve: 1 });
  ann.ask('guildSetIdentity', { playerid: b, identity: Identity.Deputy });
  cat.ask('guildApply', { id });
  expect([ann, ben].map((one) => one.pushed('guildApplicant').at(-1)?.playerid)).toEqual([c, c]);
  const { members } = guildOf(ann)!;
  const people = peopleOf(server, server.newestWorld).slice(0, 10);
  // Ten bots copied from an existing entry bring the guild to 12 members, which fills it at level
  // 1.
  members.push(...people.map(({ id: playerid }) => ({ ...members[1], playerid, identity: Identity.Member })));
  // The refusal for lack of space must leave the application in place, or the next approval could
  // not succeed.
  expect(ann.ask('guildHandleApply', { playerid: c, approve: 1 })).toEqual({ result: 1, error: 100002, playerid: c });
  // Cuts the list back to `ann` and `ben`, which makes room again.
  members.length = 2;
  expect(ben.ask('guildHandleApply', { playerid: c, approve: 1 })).toEqual({ result: 0, playerid: c });
  expect(ann.ask('guildHandleApply', { playerid: c, approve: 0 })).toEqual({ result: 1, error: 100003, playerid: c });
  expect(rankOf(cat)).toBe(Identity.Member);
});

test('when the leader leaves, the next in rank takes over; the guild ends with its last member', () => {
  const id = together();
  // `cat` joined after `ben`, so her succession shows that rank counts and not the order of
  // joining.
  ann.ask('guildSetIdentity', { playerid: cat.player.id, identity: Identity.Deputy });
  ann.ask('guildLeave');
  expect([rankOf(ann), rankOf(ben), rankOf(cat)]).toEqual([undefined, Identity.Member, Identity.Leader]);
  expect(ben.pushed('guildLeader')).toEqual([{ playerid: cat.player.id }]);

  expect(ann.ask('guildApply', { id })).toEqual({ result: Refused.TooSoon });
  // One hour is enough to end the waiting time after leaving.
  now += HOUR;
  expect(ann.ask('guildApply', { id })).toEqual({ result: 0 });
  cat.ask('guildSetIdentity', { playerid: ben.player.id, identity: Identity.Leader });
  // The former leader becomes an ordinary member, not a deputy.
  expect([rankOf(ben), rankOf(cat)]).toEqual([Identity.Leader, Identity.Member]);
  cat.ask('guildLeave');
  ben.ask('guildLeave');
  expect(guilds()).toHaveLength(6);
  // The pending application of `ann` disappears with the guild, because applications are stored
  // there.
  expect(ann.ask('guildList').applied).toEqual([]);
});

test('donations raise the guild level, are limited per day and count for the week', () => {
  together();
  const give = () => ann.ask('guildDonate');
  expect(give()).toMatchObject({
    own: { donateCount: 1 },
    rewardInfo: { items: [{ id: Item.GuildMerit, count: 20 }] },
  });
  // Four donations in all, which together give 180 experience and cost 70 jade: 700 - 70 = 630.
  for (let i = 0; i < 3; i++) give();
  expect(give).toThrow('今日捐献次数已用完');
  expect([guildOf(ann)!.exp, ann.player.items[Item.GuildMerit], ann.player.items[Item.Jade]]).toEqual([180, 180, 630]);
  expect(ben.pushed('guildDonated').at(-1)).toEqual({ playerid: ann.player.id, weekdonate: 180 });
  server.stepWorld(server.newestWorld, (context) => {
    // The next donation adds 20, so 590 + 20 = 610 passes the 600 needed for level 2 and leaves
    // 10.
    changed(context, guildOf(ann)!).exp = 590;
  });
  now += DAY;
  server.game.tick();
  give();
  expect(guildOf(ann)).toMatchObject({ level: 2, exp: 10 });
  // No reset runs here: the stored week no longer matches the current one, so the contribution
  // reads as 0.
  now += 7 * DAY;
  const [me] = ann.ask('guildMembers').members;
  expect([me.playername, me.weekdonate]).toEqual(['安', 0]);
});

test('only members receive guild chat messages and can reply to them', () => {
  together();
  cat.ask('guildLeave');
  expect(ann.ask('guildChat', { str: '{"content":"晚上好"}', reply: null })).toEqual({ result: 0 });
  const [{ record }] = ben.pushed('guildRecord');
  expect([record.chatinfo.str, record.chatinfo.summary.name]).toEqual(['{"content":"晚上好"}', '安']);
  expect(cat.pushed('guildRecord')).toEqual([]);
  expect(cat.ask('guildChat', { str: '有人吗', reply: null })).toEqual({ result: 2 });
  // The client names only the message it answers; the server looks up the quoted name and text.
  ben.ask('guildChat', { str: '好呀', reply: { uid: record.uid, playerId: ann.player.id } });
  expect(ann.pushed('guildRecord').at(-1).record.chatinfo).toMatchObject({ replyName: '安' });
});

test('bots apply to guilds led by players, and all guilds keep growing', () => {
  together();
  pass(900);
  expect(ann.ask('guildApplicants').applicants.length).toBeGreaterThan(0);
  // Seven guilds exist now, so at least six of them must have gained experience.
  expect(guilds().filter(({ exp, level }) => exp > 0 || level > 1).length).toBeGreaterThan(5);
  expect(ann.pushed('guildApplicant').length).toBeGreaterThan(0);
});

test('bots leave three places of a guild to players', async () => {
  // Uses the server that `startGuild` returns, not the one from `beforeEach`.
  const all = await startGuild();
  all.players[0].ask('guildAuto', { auto: 1 });
  for (let minutes = 0; minutes < 200; minutes += 10) {
    all.sleep(10 * 60_000);
    all.pass(1);
  }
  // Capacity is taken at the current level, because the guild may have risen in the meantime.
  expect(capacity(all.server.tables, all.guild.level) - all.guild.members.length).toBe(3);
});
