/*
 * Tests the daily guild tasks, the milestones that members reach together, the letters for
 * unclaimed rewards and the guild shop. Requests go through test players of one guild, and the
 * results are read from pushed messages, letters and the stored player. Some tests write task
 * states, points or the guild level directly to reach a situation quickly. Days pass by moving the
 * clock of the test guild.
 */
import { beforeEach, expect, test } from 'vitest';
import { Item } from '../../src/core/ids';
import { startGuild, type TestGuild } from '../alliance/testGuild';
import type { TestPlayer } from '../testing/TestPlayer';

const [DAILY, GUILD] = [2, 5];
const DAY = 86_400_000;
let all: TestGuild;
let [ann, ben]: TestPlayer[] = [];

// A new guild for each test, so purchases, points and claimed milestones do not carry over.
beforeEach(async () => {
  all = await startGuild();
  [ann, ben] = all.players;
});

const tasks = ({ player }: TestPlayer) =>
  Object.fromEntries((player.tasks[GUILD] ?? []).map((one) => [one.id, one.status]));
const state = (who: TestPlayer) => who.pushed('guildPoints').at(-1);

test('guild members complete the tasks of the day and reach milestones together', () => {
  expect(Object.values(tasks(ann))).toEqual([10, 10, 10, 10, 10, 10]);
  ann.ask('guildDonate');
  ann.ask('guildBless');
  ann.ask('guildHuntingAssist');
  for (let i = 0; i < 2; i++) ann.ask('startFight', { type: 6, enemyid: '', index: 0 });
  ann.ask('guildChat', { str: '{"content":"好"}', reply: null });
  const done = Object.entries(tasks(ann))
    .filter(([, status]) => status === 20)
    .map(([id]) => Number(id));
  // Donation, blessing, assistance, the two fights and the chat message complete five of the six
  // tasks. The sixth keeps status 10.
  expect(done).toHaveLength(5);
  ann.ask('taskReward', { ids: done, type: GUILD });
  // Points arrive when Ann claims her tasks, and the server then tells the online members. That is
  // why Ben sees 100 without having done anything.
  expect(state(ben)).toEqual({ points: 100, taken: [] });
  expect(() => ben.ask('guildMilestones', { points: [120] })).toThrow('还不能领取');
  // With 250 points, 120 and 240 are reached but 360 is not. The request succeeds with the two
  // that are due, and leaves out the third without an error.
  all.change((guild) => Object.assign(guild.effort!, { points: 250 }));
  expect(ben.ask('guildMilestones', { points: [120, 240, 360] }).taken).toEqual([120, 240]);
  // 120 is already in Ben's `taken`, so nothing is due and the request is refused, although the
  // points suffice.
  expect(() => ben.ask('guildMilestones', { points: [120] })).toThrow('还不能领取');

  all.sleep(DAY);
  all.pass(1);
  expect(state(ben)).toEqual({ points: 0, taken: [] });
  ann.ask('guildMembers');
  expect(Object.values(tasks(ann))).toEqual([10, 10, 10, 10, 10, 10]);
});

test('unclaimed rewards of the day come by mail, without points for the next day', () => {
  // Sets the status directly, so no reward or guild points arrive as they would with a claim.
  const finish = (list: number, count: number) => {
    for (const task of ben.player.tasks[list].slice(0, count)) task.status = 20;
  };
  ben.ask('guildMembers');
  finish(GUILD, 2);
  // 50 points in total, 20 of them claimed with the first task.
  finish(DAILY, 3);
  ben.ask('taskReward', { ids: [ben.player.tasks[DAILY][0].id], type: DAILY });
  all.sleep(DAY);
  all.pass(1);
  // The ending leaves out the letter for milestones, 盟务奖励, so only the two letters for tasks are
  // compared.
  const letters = ben.player.mail.letters.filter(({ title }) => title?.endsWith('任务奖励'));
  expect(Object.fromEntries(letters.map(({ title, rewardData }) => [title, rewardData]))).toEqual({
    仙盟任务奖励: [{ id: Item.GuildMerit, count: 30 }],
    每日任务奖励: [
      { id: Item.Gold, count: 600 },
      { id: Item.BoxKey, count: 20 },
      { id: Item.Haste, count: 2 },
    ],
  });
});

test('bots work and bless until the evening, also while no member is online', () => {
  all.server.accounts.get(ann.player.account)!.isGM = true;
  ann.ask('gmLine', { cmd: 'guild 山水' });
  all.sleep(DAY);
  all.pass(1);
  // The points come from 6 bots with 6 deeds of 12 points each. 432 is above 360, so the merit of
  // the milestones 120, 240 and 360 is in one letter.
  const [work, blessing] = ['盟务奖励', '赐福奖励'].map((title) =>
    ann.player.mail.letters.find((letter) => letter.title === title),
  );
  // Six bots earn 432 points.
  expect(work?.rewardData).toContainEqual({ id: Item.GuildMerit, count: 15 + 20 + 25 });
  expect(blessing).toBeDefined();
});

test('the guild shop sells only to members, and offers more at higher guild levels', () => {
  ann.player.items[Item.GuildMerit] = 500;
  const buy = (id: number, count = 1) => ann.ask('buy', { id, count });
  buy(5_000_101);
  expect(() => buy(5_000_101), 'the gift can be bought once a day').toThrow('已达购买上限');
  buy(5_000_102, 2);
  // The refused second gift cost nothing: the gift and two pieces of the other article took 80 of
  // the 500.
  expect(ann.player.items[Item.GuildMerit]).toBe(420);
  expect(() => buy(5_000_106), 'locked before guild level 2').toThrow('暂时无法购买');
  all.change((guild) => Object.assign(guild, { level: 2 }));
  buy(5_000_106);
  // Article 5_000_102 was on sale before, so the refusal now comes from leaving the guild.
  ann.ask('guildLeave');
  expect(() => buy(5_000_102)).toThrow('暂时无法购买');
});
