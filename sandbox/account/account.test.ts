/*
 * Checks the account requests against a local server: login limits, phone binding, identity checks
 * and deletion. Each test starts its own server, whose clock stands at a Wednesday noon until
 * `advance` moves it, so that limits and waiting times can be tested without waiting. `post` sends
 * HTTP requests and returns refusals as `ret` and `errInfo`, while `ask` throws them.
 */
import { expect, test, vi } from 'vitest';
import { Server } from '../core/Server';
import { features } from '../features';
import { TestPlayer } from '../testing/TestPlayer';
import { identities } from './identities';

const HOUR = 3_600_000;
/** A Wednesday at noon and the Friday after it at 20:30. */
const WEDNESDAY = Date.parse('2025-03-05T12:00:00+08:00');
/**
 * 56.5 hours are two days, which lead to Friday noon, and 8.5 hours, which lead to 20:30.
 */
const FRIDAY = WEDNESDAY + 56.5 * HOUR;

/** `lean: false`, because the tests read the answers without the client, which adds missing zeros. */
const start = () => new Server({ features, now: () => WEDNESDAY, lean: false });
const phone = '13800000001';

test('repeated attempts to guess a password are blocked', async () => {
  const server = start();
  await TestPlayer.enter(server);
  // Each attempt comes from a new client, so only the account and the address connect the
  // attempts.
  const logIn = (token: string, address = 'here') =>
    Object.assign(new TestPlayer(server), { address }).post('login', { firstName: 'gc_', uid: 'wanderer', token });
  await Promise.all(Array.from({ length: 8 }, (_, i) => logIn(`guess${i}`)));
  // Even the correct password is refused now, which shows that the block comes before the result
  // of the check.
  expect((await logIn('secret1')).errInfo).toMatch('次数过多');
  expect((await logIn('secret1', 'home')).ret, 'other addresses are not blocked').toBe(0);
  server.advance(61_000);
  expect(await logIn('secret1')).toMatchObject({ ret: 0, newReg: 0, defaultServerData: { playerData: { level: 1 } } });
});

test('a player and an address may send only a limited number of messages per second', async () => {
  const server = start();
  const player = await TestPlayer.enter(server);
  // The clock does not move between the messages, so all 101 fall into the same second. Exactly
  // one refusal means that a player may send 100.
  const answers = await Promise.all(Array.from({ length: 101 }, () => player.post('serverPages')));
  expect(answers.filter(({ ret }) => ret).map(({ errInfo }) => errInfo)).toEqual(['操作太频繁，请稍后再试']);
  server.advance(1000);
  expect((await player.post('serverPages')).ret).toBe(0);
  const [stranger, other] = ['there', 'home'].map((address) => Object.assign(new TestPlayer(server), { address }));
  const hasty = await Promise.all(Array.from({ length: 600 }, () => stranger.post('params', { keyList: [] })));
  // 600 messages with 100 refusals leave 500 per second for an address, here without any login.
  expect(hasty.filter(({ ret }) => ret)).toHaveLength(100);
  expect((await other.post('params', { keyList: [] })).ret).toBe(0);
});

test('a phone number is bound to an account only with the code sent to it', async () => {
  const server = start();
  const player = await TestPlayer.enter(server);
  const printed = vi.spyOn(console, 'log').mockImplementation(() => {});
  // The local server prints the code instead of sending it. It is the six digits at the end of the
  // last printed line.
  const code = () => /\d{6}$/.exec(printed.mock.lastCall![0])![0];
  const failure = async (...[name, fields]: Parameters<TestPlayer['post']>) =>
    (await player.post(name, fields)).errInfo;

  await player.post('phoneCode', { phoneNumber: phone, opr: 'bind' });
  expect(printed.mock.lastCall![0]).not.toContain(phone);
  expect(await failure('phoneCode', { phoneNumber: phone, opr: 'bind' })).toBe('请稍后再获取验证码');
  expect(await failure('bindPhone', { phoneNumber: phone, code: 'wrong' })).toBe('验证码错误');
  // The wrong code before did not use up the real one. This attempt does, although its phone
  // number is refused, so the next one with the correct number finds no valid code.
  expect(await failure('bindPhone', { phoneNumber: '13900000002', code: code() })).toBe('手机号有误');
  expect(await failure('bindPhone', { phoneNumber: phone, code: code() })).toBe('验证码已失效');
  expect(() => player.ask('itemReward', { id: -20 })).toThrow('还未绑定手机号');

  // After 61 seconds a new code may be requested. Without this step the request would be refused
  // like the second one above.
  server.advance(61_000);
  await player.post('phoneCode', { phoneNumber: phone, opr: 'bind' });
  expect((await player.post('bindPhone', { phoneNumber: phone, code: code() })).phoneNumber).toBe(phone);
  player.ask('itemReward', { id: -20 });
  server.advance(61_000);
  await player.post('phoneCode', { phoneNumber: phone, opr: 'unbind' });
  expect((await player.post('unbindPhone', { code: code() })).ret).toBe(0);
  printed.mockRestore();
});

test('minors can play only in their permitted hours and are disconnected afterwards', async () => {
  const server = start();
  const player = await TestPlayer.enter(server);
  const [adult, minor] = identities;
  const check = ({ name, number }: typeof adult) => player.post('realName', { realName: name, idCardNum: number });
  // A wrong name must leave the account unverified, or the correct check of the minor below would
  // be refused.
  expect(await check({ ...minor, name: adult.name })).toMatchObject({ ret: 1, errInfo: '姓名与身份证号不符' });
  expect((await player.post('realName', { realName: '某人', idCardNum: '110101199001010015' })).ret).toBe(1);
  // Born on 2020-01-01, he is 5 in March 2025, and Wednesday is not one of his days.
  expect(await check(minor)).toMatchObject({ ret: 0, age: 5, canPlayToday: false });
  expect(player.ask('speedCheck')).toMatchObject({ kick: true });
  expect((await TestPlayer.enter(server)).connection.player).toBeUndefined();
  server.advance(FRIDAY - WEDNESDAY);
  const evening = await TestPlayer.enter(server);
  expect(evening.ask('speedCheck')).toEqual({ kick: false });
  // The clock goes to 21:00:01, where the server still lets him play, and then to 21:30:01, where
  // it disconnects him.
  server.advance(HOUR / 2 + 1000);
  expect(evening.ask('speedCheck'), 'his client tells him first').toEqual({ kick: false });
  server.advance(HOUR / 2);
  expect(evening.ask('speedCheck')).toEqual({ kick: true, reason: '今日可玩时间已结束' });
  expect((await evening.post('realName', { realName: adult.name, idCardNum: adult.number })).errInfo).toBe(
    '已经实名认证',
  );
});

test('deleting an account deletes its players and frees its name', async () => {
  const server = start();
  const player = await TestPlayer.enter(server);
  // Both ids are read before the deletion, to compare them with those of the next player.
  const { id, account } = player.player;
  expect((await player.post('deleteAccount')).ret).toBe(0);
  expect([player.closed, server.players.get(id), server.accounts.named('wanderer')]).toEqual([
    true,
    undefined,
    undefined,
  ]);
  expect((await player.post('serverPages')).errInfo).toBe('登录已失效，请重新登录');
  server.game.tick();
  const next = (await TestPlayer.enter(server)).player;
  expect([next.id === id, next.account === account], 'the id of the deleted player is not used again').toEqual([
    false,
    false,
  ]);
});
