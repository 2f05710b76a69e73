/*
 * Checks what the record classes keep in memory, write to storage and send as messages or reports.
 * Before each test, the storage, the collected message names, the server time and the player are
 * reset, and a new model loads its records. Time moves only when a test sets the server clock or
 * advances the frame clock.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { frame, storage } from '../../engine';
import { MessageCenter } from '../bus/MessageCenter';
import { GameModules } from '../modules/GameModules';
import { registry } from '../modules/registry';
import { UserInfo } from '../session/UserInfo';
import { RecordModel } from './RecordModel';
import { SystemTipsModel } from './SystemTipsModel';
import { TemporaryRecordsModel } from './TemporaryRecordsModel';

/**
 * The fixed offset makes these moments independent of the machine's time zone.
 */
const at = (time: string): number => new Date(`${time}+08:00`).getTime();
/** A Tuesday morning. */
const MORNING = at('2026-03-10T08:00');
const clock = { serverTimeMilli: MORNING };
// `now` in TemporaryRecordsModel reads this object on each call, so setting `serverTimeMilli`
// moves the time.
Object.assign(GameModules, { GameServer: clock });

let records: TemporaryRecordsModel;
const told: string[] = [];
const dispatch = vi.spyOn(MessageCenter.ins(), 'dispatch');
dispatch.mockImplementation((name: string) => void told.push(name));

beforeEach(() => {
  storage.clear();
  told.length = 0;
  clock.serverTimeMilli = MORNING;
  // Has to precede `initData`, which builds its storage keys from the player and the server.
  Object.assign(UserInfo, { UserID: 'u1', ServerInfo: { serverId: 3 } });
  records = new TemporaryRecordsModel();
  records.initData();
});

test('daily and weekly records are stored and expire at the end of the day or week', () => {
  records.setSameDayRecord('Moments');
  records.setWeekDayRecord('FishWash');
  expect(storage.getItem('TemporaryRecord_SameDayRecord_u1_3')).toBe(`{"Moments":{"time":${MORNING}}}`);
  expect(storage.getItem('TemporaryRecord_WeekDayRecord_u1_3')).toBe(`{"FishWash":{"time":${MORNING}}}`);
  expect(told).toEqual(['SAME_DAY_RECORD_UPDATEMoments', 'WEEK_DAY_RECORD_UPDATEFishWash']);

  // A new instance acts like a reload of the page: it knows only what was stored.
  records = new TemporaryRecordsModel();
  records.initData();
  const due = (time: string) => {
    clock.serverTimeMilli = at(time);
    return [records.checkSameDayRecord('Moments'), records.checkWeekDayRecord('FishWash')];
  };
  expect(due('2026-03-10T23:59:59.999')).toEqual([false, false]);
  expect(due('2026-03-11T00:00')).toEqual([true, false]);
  expect(due('2026-03-16T00:00')).toEqual([true, true]);
});

test('each player and server has separate records, and damaged ones are ignored', () => {
  records.setSameDayRecord('Moments');
  records.setLoginRecord('read', 7);
  // The second entry returns to u1 but on server 4, so each pass differs from the stored record's
  // u1 and server 3 in one part of the key.
  for (const other of [{ UserID: 'u2' }, { UserID: 'u1', ServerInfo: { serverId: 4 } }]) {
    Object.assign(UserInfo, other);
    records.initData();
    expect(records.checkSameDayRecord('Moments')).toBe(true);
  }
  storage.setItem('TemporaryRecord_SameDayRecord_u1_4', '{damaged');
  records.initData();
  // Login records live in memory only, and `initData` leaves them alone, so 7 is still there.
  expect([records.checkSameDayRecord('Moments'), records.checkLoginRecord('read')]).toEqual([true, 7]);
});

test('records without a key are ignored, and a record can be deleted', () => {
  for (const key of [undefined, null, '']) {
    records.setLoginRecord(key, true);
    records.setSameDayRecord(key);
    records.setWeekDayRecord(key);
    const checks = [records.checkLoginRecord(key), records.checkSameDayRecord(key), records.checkWeekDayRecord(key)];
    // Without a key nothing is due, so even the daily and weekly checks return false rather than
    // true.
    expect(checks).toEqual([false, false, false]);
  }
  expect(told).toEqual([]);
  records.setLoginRecord('read', true);
  records.setLoginRecord('read', false);
  // Time 0 counts as no record, so the key is due again.
  records.setSameDayRecord('never', 0);
  expect([records.checkLoginRecord('read'), records.checkSameDayRecord('never')]).toEqual([false, true]);
  records.setSameDayRecord('Moments');
  records.clear();
  expect(records.checkSameDayRecord('Moments')).toBe(true);
  records.initData();
  expect(records.checkSameDayRecord('Moments')).toBe(false);
});

test('a tap on a system is stored under its key and sent to the listeners', () => {
  const tips = new SystemTipsModel();
  expect(tips.isClickSystem(-1, 'entrance')).toBe(false);
  tips.setClickSystem(-1, 'entrance', true);
  expect([tips.isClickSystem(-1, 'entrance'), tips.isClickSystem(303, 'entrance')]).toEqual([true, false]);
  expect(told).toEqual(['SYSTEM_CLICK_UPDATE-1']);
});

test('time in the background does not count as playing time, and an end without a start reports nothing', () => {
  const requestJson = vi.fn();
  registry.add({
    HttpLogic: class {
      static getInst = () => ({ requestJson });
    },
  });
  dispatch.mockRestore();
  // Created before the pause event, because its constructor adds the listener.
  const usage = new RecordModel();
  usage.startRecord(101);
  frame.advance(5000);
  MessageCenter.ins().dispatchImmediate('APPLICATION_ON_PAUSE');
  frame.advance(60_000);
  usage.Resume();
  frame.advance(2000);
  usage.endRecord(101);
  usage.endRecord(101);
  // 5000 ms before the pause and 2000 ms after `Resume` give 7 s. The second `endRecord` finds no
  // running measurement and sends nothing.
  expect(requestJson.mock.calls).toEqual([['record', { logType: 101, value: 7, keyType: 1, values: [0, 0] }]]);
});
