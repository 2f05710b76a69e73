/*
 * Pushes the bloodlines and letters of a player past 200 entries and checks that the surplus is
 * neither kept in the list nor lost, then sends malformed preferences to the tower. Each test gets
 * a fresh server and a level 60 player, whose systems are unlocked in a step before the first
 * request.
 */
import { beforeEach, expect, test } from 'vitest';
import { Item } from '../../src/core/ids';
import { builtTables } from '../../tools/build/tables';
import { features } from '../features';
import { sendLetter } from '../mail';
import { TestPlayer } from '../testing/TestPlayer';
import { systemsOpenTo } from '../unlock';
import { Server } from './Server';

// No record may grow without limit, since each step compares and stores what it uses.

const CRYSTAL = 28_001;

let me: TestPlayer;
beforeEach(async () => {
  const tables = builtTables();
  me = await TestPlayer.enter(new Server({ features, tables }));
  me.server.step(me.player.id, (context) => {
    context.player.level = 60;
    context.player.unlock.unlocked = systemsOpenTo(context);
  });
});

test('bloodlines that exceed the bag are kept in a letter', () => {
  me.player.items[CRYSTAL] = 9999;
  me.ask('useItem', { index: CRYSTAL, count: 9999 });
  const { bloodlines } = me.player.bloodlines;
  expect(bloodlines).toHaveLength(200);
  const letter = me.player.mail.letters.at(-1)!;
  // Only letters not yet received count, and a letter without rewards adds nothing.
  const waiting = () => me.player.mail.letters.flatMap(({ receive, rewardData = [] }) => (receive ? [] : rewardData));
  const before = waiting().reduce((sum, { count }) => sum + count, 0);
  // The bag already holds 200, so the claim has no room. What it cannot hand out must still wait
  // in a letter, which keeps the sum unchanged.
  me.ask('takeMail', { handles: [letter.handle] });
  expect(
    waiting().reduce((sum, { count }) => sum + count, 0),
    'no reward is lost',
  ).toBe(before);
  expect(me.player.bloodlines.bloodlines).toHaveLength(200);
});

test('a full mailbox deletes its oldest letters without losing their items', () => {
  const { id } = me.player;
  const write = (count: number) =>
    me.server.step(id, (context) => {
      for (let i = 0; i < 400; i++)
        sendLetter(context, { title: 'news', text: '', goods: count ? [{ id: Item.Jade, count }] : [] });
    });
  // The first 400 letters carry one jade each, the next 400 none. Since only 200 letters stay, the
  // jade survives only if it moves into a letter that is kept.
  write(1);
  write(0);
  const { letters } = me.player.mail;
  expect(letters).toHaveLength(200);
  expect(letters.at(-1)!.title, 'the letter that also holds the items of others says so').toBe('积存的奖励');
  const jade = letters.flatMap(({ rewardData = [] }) => rewardData).filter((one) => one.id === Item.Jade);
  expect(jade.reduce((sum, { count }) => sum + count, 0)).toBeGreaterThanOrEqual(400);
});

test('the tower refuses preferences that are not a valid list', () => {
  // The first three values are no arrays; the others are arrays with entries of a wrong type or
  // with 500 entries.
  for (const list of [undefined, {}, { 0: 'x'.repeat(20_000) }, ['x'], [{}], Array(500).fill(0)])
    expect(() => me.ask('towerPriority', { list })).toThrow('参数错误');
});
