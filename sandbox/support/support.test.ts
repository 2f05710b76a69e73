/*
 * Plays guild support through a test server, with three members who send requests by `ask` and
 * read the messages they got by `pushed`. Most tests set up the supported work directly in Ann's
 * record, let others help, and then check both the answers and the last push. Time moves only when
 * a test calls `sleep` or `pass`, so finish times can be compared exactly. Each test starts with a
 * new guild, because `beforeEach` replaces the shared variables.
 */
import { beforeEach, expect, test } from 'vitest';
import { System } from '../../src/core/ids';
import { blessingsNeeded, Help } from '../../src/guild/support/rules';
import { startGuild, type TestGuild } from '../alliance/testGuild';
import { settleIn } from '../land/record';
import type { TestPlayer } from '../testing/TestPlayer';

const [HOUR, DAY] = [3_600_000, 86_400_000];
let all: TestGuild;
/**
 * Undefined until `beforeEach` has run. The helpers below read them at each call, so they see the
 * current players.
 */
let [ann, ben, cat]: TestPlayer[] = [];

beforeEach(async () => {
  all = await startGuild();
  [ann, ben, cat] = all.players;
});

const now = () => all.server.now();
/**
 * Sets the finish time without starting a real upgrade. It is in whole seconds, rounded up, so
 * `left` gives a round number only while the clock stands at a full second.
 */
const growing = (hours: number) => {
  ann.player.box.upgradeFinishTime = Math.ceil(now() / 1000) + hours * 3600;
};
const left = () => ann.player.box.upgradeFinishTime - now() / 1000;
/**
 * Type 1 at place 0 is Ann's box request. The result is 0 if the help counted and 1 if not.
 */
const help = (who: TestPlayer) => who.ask('guildAssist', { playerId: ann.player.id, type: 1, index: 0 }).result;

test('each member can shorten the upgrade of a box once', () => {
  expect(() => ann.ask('boxAskHelp')).toThrow('宝箱没有在升级');
  growing(10);
  ann.ask('boxAskHelp');
  expect(() => ann.ask('boxAskHelp')).toThrow('已经求助过了');
  expect(ben.pushed('guildRecord').at(-1).record.assistData).toMatchObject({ type: 1, boxinfo: { lv: 1, list: [] } });
  // The entries are evaluated in order: Ben takes a tenth off 10 hours, which leaves 9. His second
  // try and Ann's help for herself are refused.
  expect([help(ben), left(), help(ben), help(ann)]).toEqual([0, 9 * 3600, 1, 1]);
  // Cat takes a tenth of the remaining 9 hours, 0.9 hours, which leaves 8.1. Her second call finds
  // nothing to help with.
  expect([cat.ask('guildAssistAll'), cat.ask('guildAssistAll'), left()]).toEqual([
    { count: 1 },
    { count: 0 },
    8.1 * 3600,
  ]);
  expect(ann.pushed('guildAssistChange').at(-1).assist.boxinfo.list).toEqual([ben.player.id, cat.player.id]);

  // The upgrade is finished: the request for help ends, and the next one is allowed.
  all.sleep(9 * HOUR);
  // The 8.1 hours are over by now, but the request closes only after this check has been answered.
  ann.ask('boxUpgradeCheck');
  expect(ben.pushed('guildAssistChange').at(-1).assist.finish).toBe(true);
  growing(1);
  ann.ask('boxAskHelp');
  ann.ask('guildKick', { playerid: ben.player.id });
  // The missing guild is noticed before the request is looked up, so this throws instead of
  // returning 1.
  expect(() => help(ben)).toThrow('你已不在仙盟中');
  all.sleep(DAY);
  // Cat has not helped with this second request, but it is from the day before and no longer open.
  expect(help(cat)).toBe(1);
});

test('talismans chosen before a member helped still end the upgrade of a box, and no more are used than needed', () => {
  const haste = 6;
  growing(10);
  ann.ask('boxAskHelp');
  const { level } = ann.player.box;
  ann.player.items[haste] = 200;
  help(ben);
  // 120 talismans would cover the full 36,000 s at 300 s each. Ben's help leaves 32,400 s, so only
  // 108 are used.
  expect(ann.ask('boxSkip', { kind: 'level', count: 120 })).toMatchObject({ level: level + 1, upgradeFinishTime: 0 });
  expect(ann.player.items[haste]).toBe(200 - 108);
});

test('help can be asked for again as soon as the supported work is over', () => {
  const { server } = all;
  server.accounts.get(ann.player.account)!.isGM = true;
  ann.player.unlock.unlocked.push(System.Farm);
  server.step(ann.player.id, settleIn);
  for (const cmd of ['homeland 10', 'farm sown', 'farm ripe', 'farm thief']) ann.ask('gmLine', { cmd });
  const [{ id }] = ann.player.home.collects;
  // Keeps the robber, so that the third work can put him back after the fight has removed him.
  const { index, robber } = ann.player.land.blocks.find((block) => block.robber)!;
  const plot = () => ann.player.land.blocks.find((block) => block.index === index)!;

  const assist = { playerId: ann.player.id, type: Help.Robber, index };
  // The first two works end by a check once their finish time has passed. The third ends by Ben's
  // help itself.
  const works: [begin: () => void, ask: () => void, end: () => void][] = [
    [
      () => Object.assign(ann.player.home.collects[0], { upgradeTime: now() + 1 }),
      () => ann.ask('homeAssist', { id }),
      () => ann.ask('homeUpgrades'),
    ],
    [
      () => Object.assign(ann.player.land.buildUpgrade, { 1: now() + 1 }),
      () => ann.ask('landBuildHelp', { index: 1 }),
      () => ann.ask('landCheck'),
    ],
    [
      () => Object.assign(plot(), { robber, finishTime: now() + HOUR }),
      () => ann.ask('landFightHelp', { index, dbid: robber!.dbid }),
      () => expect(ben.ask('guildAssist', assist).result).toBe(0),
    ],
  ];
  for (const [begin, ask, end] of works) {
    begin();
    ask();
    expect(ask).toThrow('已经求助过了');
    // One millisecond is enough to pass the finish times set to `now() + 1`.
    all.sleep(1);
    end();
    expect(ben.pushed('guildAssistChange').at(-1).assist.finish).toBe(true);
    // The same work at the same place again: `ask` would throw here if the first request were
    // still open.
    begin();
    ask();
  }
});

test('members bless the guild together, and each is rewarded once', () => {
  const bless = (who: TestPlayer) => who.ask('guildBless');
  for (const one of [ann, ben]) for (let i = 0; i < 2; i++) bless(one);
  expect(() => bless(ann)).toThrow('今日赐福次数已用完');
  expect(() => ann.ask('guildBlessReward')).toThrow('还不能领取');
  const state = () => ben.pushed('guildBlessing').at(-1);
  // `value` counts the whole guild's blessings, two each from Ann and Ben, while `count` is Ben's
  // own. Four are not enough for the reward, and Cat's becomes the fifth.
  expect(state()).toMatchObject({ level: 1, members: 3, value: 4, count: 2, claimed: false });
  bless(cat);
  const items = ben.ask('guildBlessReward').rewardInfo.items;
  expect(items[0]).toEqual({ id: 16, count: 50 });
  expect(() => ben.ask('guildBlessReward')).toThrow('还不能领取');
  expect(state().claimed).toBe(true);

  // Ben rejoins the blessed guild. His reward of the day stays claimed.
  ben.ask('guildLeave');
  all.sleep(HOUR);
  ben.ask('guildApply', { id: all.guild.id });
  ann.ask('guildHandleApply', { playerid: ben.player.id, approve: 1 });
  // The five blessings stayed with the guild, and Ben's own count and claim came back with him.
  expect(state()).toMatchObject({ value: 5, count: 2, claimed: true });
  all.sleep(DAY);
  all.pass(1);
  expect(state()).toMatchObject({ value: 0, count: 0, claimed: false });
});

test('a guild of any size and level can complete its blessing, also after members have left', () => {
  const { GuildConfig, GuildBaseConfig } = all.server.tables;
  // The most a guild can give in a day is its members times the blessings of each, so the goal
  // must not exceed that.
  for (const level of Object.keys(GuildConfig ?? {}).map(Number))
    for (const members of [1, 2, 3, 14, 30])
      expect(blessingsNeeded(all.server.tables, { level, members })).toBeLessThanOrEqual(
        members * GuildBaseConfig!.blessCount,
      );
  ann.ask('guildBless');
  ann.ask('guildBless');
  for (const { player } of [ben, cat]) ann.ask('guildKick', { playerid: player.id });
  // Ann's two blessings suffice now that she is the only member.
  expect(ann.ask('guildBlessReward').rewardInfo.items).not.toEqual([]);
});

test('bots request help, help and bless, also for an offline player', () => {
  const id = 10_003;
  ben.ask('guildLeave');
  all.sleep(HOUR);
  // Falls back to the fixed id if the list has no guild of that name.
  const { id: open } = ben.ask('guildList').guilds.find(({ name }: { name: string }) => name === '听雨轩') ?? { id };
  ben.ask('guildApply', { id: open });
  // Joining lets the bots bless before the state is sent, so the first push already shows a value.
  expect(ben.pushed('guildBlessing').at(-1).value).toBeGreaterThan(0);
  all.pass(30);
  const asked = ben.pushed('guildRecord').filter(({ record }) => record.assistData);
  expect(asked.length).toBeGreaterThan(0);
  // Ten hours are long enough that the helps cannot finish the upgrade: after five, about 21,260 s
  // of the 36,000 s remain.
  ben.player.box.upgradeFinishTime = Math.ceil(now() / 1000) + 36_000;
  ben.ask('boxAskHelp');
  // Bots answer a player at most 15 s and 8 minutes after he asks, which is 495 s.
  all.pass(600);
  const helped = ben.pushed('guildAssistChange').filter(({ playerId }) => playerId === ben.player.id);
  // Each help pushes one change, and no closing change is added while the upgrade runs.
  expect(helped).toHaveLength(5);
  expect(ben.ask('guildAssistAll').count).toBeGreaterThan(0);
});
