/*
 * These tests check what happens to a member's rewards, money and rights when he leaves a guild,
 * and how applications are answered. Each test gets a new guild of three with ann as leader, sends
 * requests as the players, then reads mail, items and pushed messages. Rewards are measured by the
 * letters they arrive in, and time moves only when a test advances it.
 */
import { beforeEach, expect, test } from 'vitest';
import { Item } from '../../src/core/ids';
import { dayOf } from '../core/days';
import type { TestPlayer } from '../testing/TestPlayer';
import { startGuild, type TestGuild } from './testGuild';

const HOUR = 3_600_000;
let all: TestGuild;
let [ann, ben, cat]: TestPlayer[] = [];

beforeEach(async () => {
  all = await startGuild();
  [ann, ben, cat] = all.players;
});

const earned = ({ player }: TestPlayer) => player.mail.letters.filter(({ title }) => title === '仙盟奖励');
/**
 * Adds up guild merit over all reward letters; a letter without `rewardData` counts as 0.
 */
const meritIn = (who: TestPlayer) =>
  earned(who)
    .flatMap(({ rewardData = [] }) => rewardData)
    .reduce((sum, { id, count }) => sum + (id === Item.GuildMerit ? count : 0), 0);

test('a player dismissed from the guild cannot donate and keeps his money', () => {
  ben.ask('guildDonate');
  ann.ask('guildKick', { playerid: ben.player.id });
  // Copied after the first donation is paid, so the comparison shows that the refused second one
  // costs nothing.
  const purse = { ...ben.player.items };
  expect(() => ben.ask('guildDonate')).toThrow('你已不在仙盟中');
  expect([ben.player.items, ben.player.guild.donateCount]).toEqual([purse, 1]);
  expect(ben.pushed('guildLeft')).toHaveLength(1);
});

test('a player who leaves the guild receives his earned rewards once', () => {
  ben.ask('startFight', { type: 6, enemyid: '', index: 0 });
  cat.ask('startFight', { type: 6, enemyid: '', index: 0 });
  cat.ask('guildHuntingReward');
  // The fights come first because `guild.hunt!` must exist here. Effort and blessing carry today's
  // day.
  all.change((guild) => {
    const day = dayOf(all.server.now());
    Object.assign(guild.hunt!, { damage: 20_000 });
    guild.effort = { day, points: 120, deeds: {} };
    guild.blessing = { day, level: 1, by: Array.from({ length: 10 }, () => ann.player.id) };
  });
  // Merit from the hunt, the first daily milestone and the blessing.
  ben.ask('guildLeave');
  // The merit is in the letter, 10 + 15 + 50 = 75, and not yet among the items.
  expect([meritIn(ben), ben.player.items[Item.GuildMerit] ?? 0]).toEqual([10 + 15 + 50, 0]);
  ann.ask('guildKick', { playerid: cat.player.id });
  expect(meritIn(cat), 'the reward of the hunt was already claimed').toBe(15 + 50);

  all.sleep(HOUR);
  // Ben rejoins on the same day, so a second payout would show up here.
  ben.ask('guildApply', { id: all.guild.id });
  ann.ask('guildHandleApply', { playerid: ben.player.id, approve: 1 });
  for (const request of ['guildHuntingReward', 'guildBlessReward'] as const)
    expect(() => ben.ask(request)).toThrow('还不能领取');
  expect(() => ben.ask('guildMilestones', { points: [120] })).toThrow('还不能领取');
  ben.ask('guildLeave');
  expect(earned(ben)).toHaveLength(1);
});

test('an answered application disappears for all officers, and a refusal names its reason', () => {
  const [b, c] = [ben.player.id, cat.player.id];
  ann.ask('guildSetIdentity', { playerid: b, identity: 1 });
  cat.ask('guildLeave');
  all.sleep(HOUR);
  const { id } = all.guild;
  cat.ask('guildApply', { id });
  // The result is dropped; the check below expects exactly one push after this point.
  ben.pushed('guild');
  expect(ann.ask('guildHandleApply', { playerid: c, approve: 0 })).toMatchObject({ result: 0 });
  expect(ben.pushed('guild'), 'other officers receive the updated list of applications').toHaveLength(1);
  expect(ben.ask('guildApplicants').applicants).toEqual([]);

  cat.ask('guildApply', { id });
  // Pays for cat's own guild, which makes the pending application impossible to approve.
  cat.player.items[Item.Jade] = 300;
  cat.ask('guildCreate', { name: '独行' });
  expect(ben.ask('guildHandleApply', { playerid: c, approve: 1 })).toMatchObject({ result: 1, error: 100001 });
  expect(() => ben.ask('guildRename', { name: '别的' })).toThrow('你没有「修改名字」的权限');
});
