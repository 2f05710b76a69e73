/*
 * Checks how the server clock follows server messages and how it catches up after a sleep. Server
 * time is a base plus the frame clock, so the tests set the base by a message or an answer and
 * then move the frames. Both tests share the static state of GameServer.
 */
import { expect, test, vi } from 'vitest';
import { MessageCenter } from '../../core/bus/MessageCenter';
import { GameModules } from '../../core/modules/GameModules';
import { TimerManager } from '../../core/timers/TimerManager';
import { frame, Socket, type Wire } from '../../engine';
import { HttpLogic } from '../http/HttpLogic';
import { SocketClient } from '../socket/SocketClient';
import { correctClock } from './afterSleep';
import { GameServer } from './GameServer';

/** Raw message with the server's day and time. */
const THIRD_DAY =
  'ABCD0006 00000000 00000000 0002020C 73657276657252756E446179 06 74696D654D53 15 0200 06 03 01 091FD2050300000194';
const bytes = (hex: string): ArrayBuffer => new Uint8Array(Buffer.from(hex.replaceAll(' ', ''), 'hex')).buffer;

test('the server sets the day, and a change of the day is announced once before the time is updated', () => {
  const wire = { close() {} } as unknown as Wire;
  Socket.dial = () => wire;
  const server = new GameServer();
  // Returns the server time at the moment of the call, which shows later whether the day timer ran
  // before the clock was set.
  const changed = vi.fn(() => GameServer.serverTimeMilli);
  vi.spyOn(GameModules, 'OnDayTimer').mockImplementation(() => void changed());
  const told = vi.spyOn(MessageCenter.ins(), 'dispatch');
  SocketClient.ins().connect('127.0.0.1:1');
  wire.onmessage!({ data: bytes(THIRD_DAY) });
  SocketClient.ins().close();
  const now = 1735700645123;
  expect([GameServer.serverOpenDay, GameServer.serverTimeMilli]).toEqual([3, now]);
  // Day 3 ends at 23:59:59 GMT+8; three days earlier plus one second is the midnight that began
  // day 1.
  expect(GameServer.openTime).toBe(1735488000000);
  expect(
    [
      [3, 5],
      [3, 1],
      [3, 0],
      [5, 10],
      [2, 77],
    ].map(([type, value]) => GameServer.timeConvert(type, value)),
  ).toEqual([1735833600000, GameServer.openTime, 0, 0, 77]);
  // No day was known before the first message, so it is dispatched but does not count as a change
  // of day.
  expect([told.mock.calls.length, changed.mock.calls.length]).toEqual([1, 0]);

  server.doServerTime({ serverRunDay: 3, timeMS: now + 1000 });
  expect([told.mock.calls.length, changed.mock.calls.length]).toEqual([2, 0]);
  server.doServerTime({ serverRunDay: 4, timeMS: now + 86_400_000 });
  // The day timer still saw the time of the previous message, because doServerTime sets the clock
  // last.
  expect(changed).toHaveReturnedWith(now + 1000);
  frame.advance(1500);
  expect(GameServer.serverTimeMilli).toBe(now + 86_401_500);
});

test('after a sleep, clock and timers catch up by the time that the server tells', async () => {
  GameServer.setServerTime(1_000_000);
  const [rung, start] = [vi.fn(() => GameServer.serverTimeMilli), frame.now()];
  TimerManager.ins().doTimer(60_000, 1, rung, rung);
  // Only the retry delay uses setTimeout; the game timer depends on the frame clock.
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  // A device that wakes may have no network at first.
  const answers = [1_000_000, undefined, 1_090_000];
  vi.spyOn(HttpLogic.getInst(), 'checkLatestServer').mockImplementation(async (done) => {
    const time = answers.shift();
    if (!time) return;
    done?.();
    GameServer.setServerTime(time);
  });
  await correctClock();
  // The first answer equals the current time, so nothing is skipped.
  expect([rung.mock.calls.length, frame.now()]).toEqual([0, start]);
  const corrected = correctClock();
  // The missing answer costs one retry of 3000 ms, which fits into these 5000.
  await vi.advanceTimersByTimeAsync(5000);
  await corrected;
  vi.useRealTimers();
  // The clock goes back to 1,000,000 before 90,000 ms are skipped; otherwise the sleep would count
  // twice and give 1,180,000.
  expect([Math.round(frame.now() - start), GameServer.serverTimeMilli]).toEqual([90_000, 1_090_000]);
  expect(rung).toHaveBeenCalledOnce();
  expect(rung.mock.results[0].value, 'server time in the timer').toBeLessThanOrEqual(1_090_000);
});
