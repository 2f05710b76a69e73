/*
 * Opens the windows of the two staged cards and the gift popup on mocked models and reads the
 * results off the views. The tables are set once at load, the models before the first test. The
 * mocks read `card` and `bought` at call time, so a test changes them and then opens or updates a
 * window. Only `bought` is reset between tests; `card` keeps what the last test left in it.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { frame, storage } from '../../engine';
import * as features from '../../features';
import { GameServer } from '../../net/clock/GameServer';
import { startUi } from '../../ui/testStage';
import { FishLimitPopupPackage } from '../offers/FishLimitPopupPackage';
import type { ShopRow } from '../shop/rows';
import { ActivityBoxPrivilegeCard, ActivityIdlePrivilegeCard } from './ActivityIdlePrivilegeCard';

// Windows of privilege cards, with activities defined for these tests.

const row = (id: number, type: number): ShopRow => ({
  id,
  tab: 0,
  type,
  priority: 0,
  limit: 1,
  payId: id,
  cost: [],
  rewards: [{ id: 1, count: 1 }],
  showConds: [],
});
/**
 * Level 2, for example, has rate 20, count 2 and consume 200, so a record of 250 covers levels 1
 * and 2 but not 3.
 */
const levels = [1, 2, 3].map((level) => ({ level, rate: 10 * level, count: level, consume: 100 * level }));
const stage = Object.fromEntries(levels.map((level) => [level.level, level]));
const [ROD, RAFT, BOTH] = [11000101, 11000201, 11000102];
startUi(features, {
  LanguageConfig: {},
  AssetsConfig: { 1: { id: 1, icon: 'item_coin', quality: 1, name: 1, type: 1 } },
  ShopConfig: { [ROD]: row(ROD, 17), [BOTH]: row(BOTH, 17), [RAFT]: row(RAFT, 18) },
  Activity8Config: { 8: { 1: stage, 2: stage } },
  Activity8TypeConfig: { 8: { 1: { rechargeId: 5 }, 2: { rechargeId: 6 } } },
  Activity6Config: { 61: { type: 6, giftIds: [ROD, BOTH] }, 62: { type: 6, giftIds: [BOTH] } },
  Activity33Config: { 33: { giftIds: [RAFT] }, 34: { giftIds: [ROD] } },
});
vi.spyOn(console, 'warn').mockImplementation(() => {});

const card = { score: 1, level: 1, record: 250 };
const upgrade = vi.fn();
const data = {
  id: 8,
  getPrivilegeCardScore: () => card.score,
  // A stage below the score is active whatever the level; the stage equal to the score also needs
  // a level above 0. With score 2 and level 0, stage 1 is active and stage 2 is not.
  checkStageActivation: (at: number) => at < card.score || (at === card.score && card.level > 0),
  getPrivilegeCardLv: () => card.level,
  getPrivilegeCardRecord: () => card.record,
  getPrivilegeCardAddCount: () => 0,
  getActivityEndTime: () => 0,
  getActivityTimeRemaining: () => 60_000,
  hasEnded: () => false,
  sendUpgrade: upgrade,
};
/**
 * Negative hours give an activity that has already ended but still reports itself as available.
 */
const ending = (id: number, hours: number) => ({
  id,
  endTime: GameServer.serverTimeMilli + hours * 3_600_000,
  checkActivityAvailable: () => true,
});
let bought: number[] = [];

beforeAll(() => {
  const running: Record<number, object[]> = { 6: [ending(61, 5), ending(62, 9)], 33: [ending(33, 7), ending(34, -1)] };
  Object.assign(GameModules, {
    ActivityModel: {
      getFirstAvailableActivityByType: (type: number) => (type === 8 ? data : null),
      getActivityDataByType: (type: number) => running[type],
    },
    RechargeModel: { getBuyCount: (id: number) => Number(bought.includes(id)), sendRecharge: vi.fn() },
    CuriosModel: { isHave: () => true, getProp: () => ({ config: { passiveAttr: { 39: 1250, 40: 2 } } }) },
  });
});
beforeEach(() => {
  bought = [];
});

function open<T>(type: new () => T, ...args: unknown[]): T {
  GameModules.ViewManager.closeAll();
  frame.advance(600);
  const view = GameModules.ViewManager.open(type as never, ...args) as T;
  frame.advance(600);
  return view;
}

test('levels unlock with the score, and treasures add to their values while the stage is active', () => {
  const shown = (type: typeof ActivityIdlePrivilegeCard) => {
    const { levelList: list, bar } = open(type);
    const cells = levels.map((_, i) => list.getElementAt(i)!);
    return [bar.height, ...cells.map((cell) => [cell.currentState, cell.data.rate, cell.data.count])];
  };
  // Level 1 is held, level 2 needs 200 of the recorded 250, and level 3 needs 300. The treasure
  // adds 2 to each count, so 1, 2, 3 become 3, 4, 5.
  expect(shown(ActivityIdlePrivilegeCard)).toEqual([127, ['unlock', 10, 3], ['canUnlock', 20, 4], ['lock', 30, 5]]);
  Object.assign(card, { score: 2, level: 0 });
  expect(shown(ActivityBoxPrivilegeCard).slice(1)).toEqual([
    ['lock', 10, 1],
    ['lock', 20, 2],
    ['lock', 30, 3],
  ]);
  card.level = 1;
  // The passive value 1250 adds 1.25 to the rate of 10, and 11.25 is shown as 11.3. The count gets
  // no addition here.
  expect(shown(ActivityBoxPrivilegeCard)[1]).toEqual(['unlock', 11.3, 1]);
});

test('a stage that can be bought shows a red dot until its window has been opened', () => {
  Object.assign(card, { score: 2, level: 0 });
  // Earlier tests have opened these windows, so the storage is emptied to start as if neither had
  // been seen.
  storage.clear();
  expect([ActivityIdlePrivilegeCard, ActivityBoxPrivilegeCard].map((type) => type.checkShowRedPoint())).toEqual([
    false,
    true,
  ]);
  open(ActivityBoxPrivilegeCard);
  expect(ActivityBoxPrivilegeCard.checkShowRedPoint()).toBe(false);
});

test('gifts of running activities are listed by type, each once with the latest end', () => {
  const view = open(FishLimitPopupPackage);
  const tabs = () => view.tabBar.dataProvider?.length;
  // Slightly less than the full time is left, so the leading number is one short: 6 hours and some
  // minutes count as 7.
  const hours = () => Number.parseInt(view.timeLab.text, 10) + 1;
  expect([view.bannerImg.source, tabs(), hours()]).toEqual(['zflb_bm_banner1', 2, 7]);
  view.updateData(BOTH);
  MessageCenter.ins().dispatchImmediate(`${MessageDef.ACTIVITY_INFO_UPDATE_TYPE}6`);
  // Activities 61 and 62 both offer this gift, ending in 5 and 9 hours; the later end is shown.
  expect([view.bannerImg.source, hours()], 'the shown gift stays').toEqual(['yglb_bm_banner2', 9]);
  bought = [ROD, BOTH];
  view.updateData();
  expect([view.bannerImg.source, tabs()]).toEqual(['zflb_bm_banner1', 1]);
  bought.push(RAFT);
  view.updateData();
  expect(GameModules.ViewManager.isShow(FishLimitPopupPackage)).toBe(false);
});
