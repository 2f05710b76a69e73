/*
 * Checks the chat through two players on a fresh server for each test, with a clock that the tests
 * move and a constant random number. Messages go out through `say`, which returns the result code,
 * and `heard` collects the lines that a player received. Bots answer only when the server ticks,
 * so their test moves the clock and ticks by hand.
 */
import { beforeEach, expect, test } from 'vitest';
import { tables as chatTables } from '../../content/chat/tables';
import { tables } from '../../content/main/tables';
import { Item } from '../../src/core/ids';
import type { Line } from '../../src/social/chat/messages';
import { peopleOf } from '../bots/people';
import { Server } from '../core/Server';
import { features } from '../features';
import { TestPlayer } from '../testing/TestPlayer';

const TALK = 110;
const NOON = 1_700_000_000_000;
let now: number;
let server: Server;
let ann: TestPlayer;
let ben: TestPlayer;

beforeEach(async () => {
  now = NOON;
  server = new Server({ features, tables: { ...tables, ...chatTables }, now: () => now, random: () => 0.5 });
  [ann, ben] = [await TestPlayer.enter(server, 'ann001'), await TestPlayer.enter(server, 'ben001')];
  for (const [i, one] of [ann, ben].entries())
    server.step(one.player.id, ({ player }) => {
      Object.assign(player, { name: ['安', '本'][i], level: 4 });
      player.unlock.unlocked = [TALK];
      // One less than the price of the emoji group in the last test, where 130 jade leave 10.
      player.items[Item.Jade] = 119;
    });
});

const say = (who: TestPlayer, content: object | string, reply: object | null = null) => {
  // Without this step, messages in a row would be refused as too frequent.
  now += 2000;
  // A string is sent as it is, so that tests can also send JSON that is not a record.
  const text = typeof content === 'string' ? content : JSON.stringify(content);
  return who.ask('chat', { channel: 0, content: text, reply }).result;
};
const heard = (who: TestPlayer): Line[] => who.pushed('chatLine').map(({ data }) => data);
const written = ({ content }: Line) => JSON.parse(content!);

test('all players receive a chat message without its invalid fields and characters', () => {
  // The text ends with line breaks and an invisible character. The false name must give way to the
  // real name of the player with that id.
  expect(say(ann, { content: ' 大家好\n\n‮', size: 99, playerId: ben.player.id, name: '<b>骗子' })).toBe(0);
  const [line] = heard(ben);
  expect(written(line)).toEqual({ content: '大家好', playerId: ben.player.id, name: '本' });
  expect(line.summary).toMatchObject({ dbid: ann.player.id, name: '安' });
  expect(heard(ann)).toHaveLength(1);

  expect(say(ben, { content: '你好' }, { time: line.time, playerId: ann.player.id })).toBe(0);
  // Index 0 is Ben's reply because reading the pushed lines above has already removed Ann's own.
  expect(heard(ann)[0]).toMatchObject({ replyName: '安', replyContent: line.content });
  expect(say(ben, { content: '' }, { time: 5, playerId: ['x'] })).toBe(1);
});

// The emoji 'constructor' is a property that plain objects inherit, so a careless lookup would
// find it.
test.each([
  ['a text of the maximum length', { content: '长'.repeat(40) }, 0],
  ['a text above the maximum length', { content: '长'.repeat(41) }, 1],
  ['content without a record', '5', 0],
  ['a list', '[1]', 0],
  ['a record instead of a text', { content: { a: 1 } }, 1],
  ['a forbidden word with separators', { content: '加 微.信' }, 3],
  ['a free emoji', { emoji: 3 }, 0],
  ['an emoji that he has not bought', { emoji: 13 }, 1],
  ['an unknown emoji', { emoji: 'constructor' }, 1],
])('the server checks %s', (_, content, result) => {
  expect(say(ann, content)).toBe(result);
});

test('repeated and too frequent messages are refused', () => {
  const same = () => say(ann, { content: '收徒' });
  // The four messages are 2 seconds apart; the fourth identical one is refused.
  expect([same(), same(), same(), same()]).toEqual([0, 0, 0, 5]);
  now += 30_000;
  expect(same()).toBe(0);
  // `say` adds 2 seconds again, so the next message follows the last one after only 1 second.
  now -= 1000;
  expect(say(ann, { content: '快' })).toBe(4);
  ann.player.unlock.unlocked = [];
  expect(say(ann, { content: '慢' })).toBe(2);
});

test('bots answer a player who mentions them after a delay, and welcome a new player', () => {
  const [, somebody] = peopleOf(server, server.newestWorld);
  const answersAfter = (seconds: number) => {
    now += seconds * 1000;
    server.game.tick();
    // Leaves only the lines of bots.
    return heard(ben).filter(({ summary }) => ![ann.player.id, ben.player.id].includes(summary?.dbid ?? ''));
  };
  say(ann, { content: '第一次来' });
  expect(answersAfter(3)).toEqual([]);
  // The welcome arrives within 12 seconds of the message, 3 from the previous call and 9 from this
  // one.
  expect(written(answersAfter(9)[0]).content).toContain('安');
  say(ann, { content: '去不去', playerId: somebody.id });
  const [answer] = answersAfter(12);
  expect([answer.summary?.name, written(answer).playerId]).toEqual([somebody.name, ann.player.id]);
  // This message mentions nobody, and Ann is no longer new, so no bot answers.
  say(ann, { content: '嗯' });
  expect(answersAfter(20)).toEqual([]);
});

test('the last 50 chat messages are kept and sent to a player who logs in', async () => {
  // The number makes each text different, otherwise the limit on repeated messages would refuse
  // most of them. Sentences 10 to 59 remain.
  for (let i = 0; i < 60; i++) say(ann, { content: `第${i}句` });
  const cat = await TestPlayer.enter(server, 'cat001');
  const { list } = cat.pushed('chatHistory').find(({ channel }) => channel === 0)!;
  expect([list.length, written(list.at(-1)).content]).toEqual([50, '第59句']);
});

test('emoji are sold in groups, each group once', () => {
  const buy = () => ann.ask('purchaseEmojiGroup', { group: 2 });
  expect(buy).toThrow('道具不足');
  ann.player.items[Item.Jade] = 130;
  buy();
  expect([ann.player.items[Item.Jade], say(ann, { emoji: 13 })]).toEqual([10, 0]);
  expect(buy).toThrow();
});
