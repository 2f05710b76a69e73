/*
 * Opens real poster windows on a test stage and checks their countdowns, links and daily record.
 * The config and models are set up once for the file, while each test sets the server day or lock
 * time it needs before opening a poster.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { GameModules } from '../../../core/modules/GameModules';
import { frame } from '../../../engine';
import * as features from '../../../features';
import { GameServer } from '../../../net/clock/GameServer';
import { startUi, tap } from '../../testStage';
import type { OpeningPoster } from './OpeningPoster';

const { AuctionSlapPicView, TempleSlapPicView, TopArenaRaceAttrLockView, ValhallaSlapPicView } = features;
/**
 * Both cond values are expected to give day 7 as the boundary, so day 4 leaves 3 days and day 5
 * leaves 2.
 */
const until = (cond: number) => ({ conditions: [{ type: 5, value: 7, cond }] });
/**
 * Shared with the config table below, so that the countdown test can move attrsLockTime.
 */
const match = { promotionStartTime: 0, matchMode: 64, attrsLockTime: 0 };
startUi(features, {
  LanguageConfig: {},
  SlapPicConfig: { 2: until(2), 3: until(1), 4: until(2), 10: { conditions: [] } },
  TopArenaOpenConfig: { 1: match },
});
const setSameDayRecord = vi.fn();
Object.assign(GameModules, { TemporaryRecordsModel: { setSameDayRecord, checkSameDayRecord: () => true } });
Object.assign(GameModules, { TopArenaModel: { getCurMatchId: () => 1 } });

function open(type: new () => OpeningPoster): OpeningPoster {
  const poster = GameModules.ViewManager.open(type)!;
  frame.advance(600);
  return poster;
}

// Closes windows left by the previous case and lets time pass, so each case opens its poster
// afresh.
beforeEach(() => {
  GameModules.ViewManager.closeAll();
  frame.advance(600);
});

test.each([
  [TempleSlapPicView, 4, '3', false],
  [TempleSlapPicView, 7, undefined, true],
  [AuctionSlapPicView, 5, '2', false],
  [AuctionSlapPicView, 8, undefined, true],
  [ValhallaSlapPicView, 6, '1', false],
  [ValhallaSlapPicView, 9, '0', false],
])('%o on day %i: %s days left, with a link: %s', (type, day, left, leads) => {
  GameServer.serverOpenDay = day;
  const { groupBegin, labDay, btnJumpTo } = open(type);
  expect([groupBegin.visible ? labDay.text : undefined, btnJumpTo.visible]).toEqual([left, leads]);
});

test.each([true, false])(
  'a poster with a countdown closes at the end, and is disabled for the day if the box is ticked: %s',
  (ticked) => {
    setSameDayRecord.mockClear();
    // 7,205,000 ms is 2 h and 5 s. Opening uses up 600 ms, so the label is matched with any last
    // digit.
    match.attrsLockTime = GameServer.serverTimeMilli + 7_205_000;
    const { labTime, checkBox } = open(TopArenaRaceAttrLockView);
    expect(labTime.text).toMatch(/^2:00:0\d$/);
    // The box starts ticked, so only the other case needs a tap.
    if (!ticked) tap(checkBox);
    frame.advance(7_206_000, 1000);
    expect(GameModules.ViewManager.isShow(TopArenaRaceAttrLockView)).toBe(false);
    expect(setSameDayRecord.mock.calls).toEqual(ticked ? [['SlapPicView10']] : []);
  },
);
