/*
 * Plays two simulated players through features that link worlds: a race invitation, a visit to a
 * home and a firework's text. The setup fills the shared variables once, so the tests carry on
 * with the same two players and whatever earlier tests left behind. In the invitation tests,
 * `invite` posts from the window `one` has open, and `follow` then lets `other` take up the newest
 * post, so they must run in that order.
 */
import { beforeAll, expect, test } from 'vitest';
import { meet } from '../../sandbox/testing/together/meet';
import type { Person } from '../../sandbox/testing/together/Person';

// Two friends play on different servers.

let [one, other]: Person[] = [];
let people: Person[];
let pass: (seconds: number) => Promise<void>;

beforeAll(async () => {
  const meeting = await meet(60, '甲木');
  const { server } = meeting;
  // The new world has to open before 乙水 joins, so that the two players end up in different worlds,
  // as the last line of the setup checks.
  server.stores.change(() => server.openWorld());
  people = [meeting.people[0], await meeting.join('乙水')];
  [one, other] = people;
  ({ pass } = meeting);
  expect(other.me.world).not.toBe(one.me.world);
});

/** Shares something in the chat of all servers. */
async function invite(button: RegExp): Promise<void> {
  await one.touch(button);
  await one.touch(/crossCell/);
}

/** Accepts the latest invitation in the chat. */
async function follow(): Promise<void> {
  await other.go('chatGroup');
  await other.touch(/goto/);
  await pass(5);
}

test('an invited friend from another server gets a seat in the race, although bots have followed the invitation, too', async () => {
  await one.gm('horserace 1');
  await one.go('活动', '赛马');
  await one.touch(/createBtn/);
  await one.touch(/createGp/);
  await invite(/shardBtn/);
  // Gives bots time to take up the invitation before the friend does.
  await pass(40);
  await follow();
  for (const each of people) for (const { me } of people) expect(each.words).toContain(me.name);
  await other.touch(/okBtn 准备/);
  await one.touch(/okBtn 开始/);
  await pass(5);
  for (const each of people) expect(each.windows.at(-1)).toBe('HorseRaceSelectHorseView');
});

test('a guest from another server meets the owner of the home', async () => {
  for (const each of people) await each.gm('homeland 3');
  await one.go('洞府', 'ltrk_bm_hzg');
  await invite(/inviteBtn/);
  await follow();
  for (const each of people) for (const { me } of people) expect(each.words).toContain(me.name);
});

test('the sentence of a firework runs across the screens of all servers', async () => {
  await other.goHome();
  const before = other.modules.MarqueeModel!.marqueeID;
  await one.gm('give 227 1');
  one.modules.ItemModel!.sendUseItem(227, 1, { 0: 1, 1: 0, 2: 0 });
  await pass(1);
  expect(other.modules.MarqueeModel!.marqueeID).toBe(before + 1);
});
