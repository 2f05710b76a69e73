/*
 * Tests icon rules with recording windows and simplified models that read the sets, maps and lists
 * declared below. A test fills these, binds rules to buttons through the Screen window, and
 * dispatches events or moves the clock so that the icons update. It then compares visibility,
 * locks, red dots, tips and recorded windows. Before each test the shared state is emptied, the
 * clock is set back and a new Screen is opened.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import * as knives from '../../activity/knives/feature';
import * as packShops from '../../activity/packShops/feature';
import * as core from '../../core';
import { MessageCenter } from '../../core/bus/MessageCenter';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { LayerManager } from '../../core/view/LayerManager';
import { Button, type DisplayObject, frame, storage, toBase64 } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { platform } from '../../launcher/host/platform';
import * as scanning from '../../login/register/scanEntries';
import * as arena from '../../modes/arena/feature';
import * as climbing from '../../modes/climbing/feature';
import * as fishing from '../../modes/fishing/feature';
import * as swordParadise from '../../modes/swordParadise/feature';
import * as teamFight from '../../modes/teamfight/run/feature';
import * as topCombat from '../../modes/topCombat/feature';
import * as net from '../../net';
import { GameServer } from '../../net/clock/GameServer';
import * as firstOffers from '../../shop/offers/first/entries';
import * as packs from '../../shop/offers/packEntries';
import type { EntryClass, EntryRule } from '../../ui/entries/entry';
import * as popups from '../../ui/popups';
import * as progress from '../../ui/progress';
import { startUi } from '../../ui/testStage';
import * as others from '.';
import type { RaidMenuEntry } from './raidMenu';

const modes = { ...arena, ...climbing, ...fishing, ...swordParadise, ...teamFight, ...topCombat };
/**
 * One object holds the rules of all these modules, so tests can pick them by name or search the
 * names. If two modules export the same name, the later one wins.
 */
const icons = { ...others, ...knives, ...firstOffers, ...packs, ...packShops, ...scanning, ...modes };
const DAY = 86_400_000;
/**
 * 04:00 UTC is noon in a time zone eight hours ahead.
 */
const NOON = Date.UTC(2030, 0, 2, 4);

type Rule = new (button: DisplayObject) => EntryRule;

/**
 * Each record is a window's name followed by the arguments it was opened with.
 */
let opened: unknown[][] = [];
const tips: string[] = [];

/**
 * The models look into these collections at every call, so a test may change them after its icons
 * exist.
 */
const unlocked = new Set<number>();
const activities = new Map<number, object>();
const items = new Map<number, number>();
const shop = {
  packs: [] as { id: number; expireTime: number }[],
  offers: [] as number[],
};

/** Test windows that record their opening. */
const windows = (names: string) =>
  Object.fromEntries(
    names.split(' ').map((name) => [
      name,
      class extends BaseEuiView {
        /**
         * A function rather than a fixed list, because tests assign new arrays to shop.offers.
         */
        static getNewList = () => shop.offers;
        static override LAYER_LEVEL = LayerManager.UI_Popup;
        static override VIEW_POP_ANIMATION_SHOW = false;
        protected override OnOpen(...args: unknown[]): void {
          opened.push([name, ...args]);
        }
      },
    ]),
  );

/** A window with the button of an icon rule. */
class Screen extends BaseEuiView {
  static override LAYER_LEVEL = LayerManager.UI_Main;
  /**
   * Hands addIconRule to the tests, and with it the rule object whose tapExecute iconOf calls.
   */
  bind = (button: DisplayObject, rule: Rule) => this.addIconRule(button, rule);
}

// Windows that are absent from this list matter as well: the first test expects FishIconRule to
// stay hidden even with its system unlocked.
startUi(
  {
    ...core,
    ...net,
    ...popups,
    ...progress,
    ...icons,
    Screen,
    ...windows('ArenaRankView ClimbingTowerMain SwordParadiseMainView TeamFightEntranceMainPanel MainPopupMenuView'),
    ...windows('FirstRechargeMainPanel LimitPackageView PetSoulAssignPanel SuperVipPanel'),
    ...windows('KnifeRewardMainPanel KnifeRewardShopPanel MultiGiftMainView MysteriousGiftPanel'),
  },
  {
    ShopConfig: {
      1: { payId: 0 },
      2: { payId: 0 },
      3: { payId: 6 },
      21: { tag: 2 },
      91: { tag: 9 },
    },
    Activity31GiftConfig: {
      310: { 1: { shopId: 3, limit: 5 }, 2: { shopId: 1, limit: 1 }, 3: { shopId: 2, limit: 1 } },
    },
    ActivityConfig: { 270: {} },
    LanguageConfig: { 30020044: { cn: '天' }, 30020045: { cn: '小时' } },
    PetSoulConfig: { 1: { races: 1, quality: 3 }, 2: { races: 1, quality: 5 }, 3: { races: 2, quality: 1 } },
  },
);

let screen: Screen;

/**
 * Dispatches all events before 20 ms pass, so that icons which react in a later frame are up to
 * date when the test looks.
 */
const tell = (...events: string[]): void => {
  for (const event of events) MessageCenter.ins().dispatch(event);
  frame.advance(20);
};

type Icon = Button & EntryButtonSkin & { tap(): void };

/** An icon with its rule. */
function iconOf(rule: Rule): Icon {
  const icon = Object.assign(new Button(), { skinName: 'EntryButtonSkin' }) as Icon;
  const bound = screen.bind(icon, rule);
  // Calls the rule directly, without touch events on the stage.
  icon.tap = () => bound.tapExecute();
  return icon;
}

beforeEach(() => {
  opened = [];
  tips.length = 0;
  unlocked.clear();
  activities.clear();
  items.clear();
  // Puts new arrays into the same object, because the windows and models keep referring to that
  // object.
  Object.assign(shop, { packs: [], offers: [] });
  // One test sets this to true, which hides the first recharge icons, so it has to be set back.
  Object.assign(AppInfo, { ckState: false });
  GameServer.setServerTime(NOON);
  GameServer.serverOpenDay = 10;
  Object.assign(GameModules, {
    UnlockSystem: {
      isSystemUnlock: (id: number) => unlocked.has(id),
      getSystemUnlockTip: (id: number) => `locked ${id}`,
      isSysForceLock: (id: number) => id === 321,
    },
    UserTips: { showTips: (text: string) => tips.push(text) },
    ItemModel: { GetItemCount: (id: number) => items.get(id) ?? 0 },
    ActivityModel: { getFirstAvailableActivityByType: (type: number) => activities.get(type) ?? null },
    PlayerInfoModel: { playerInfo: { level: 12, createTime: NOON - 3 * DAY } },
    ShopModel: {
      // Times are in seconds here. A pack that ends exactly now is removed too.
      updatePopupPackInfos: () => {
        shop.packs = shop.packs.filter(({ expireTime }) => expireTime > GameServer.serverTime);
      },
      getLimitPacks: () => shop.packs,
      getCfgListByType: () => [{ id: 11000004 }, { id: 11000006 }],
      getFirstRechargeIdList: () => shop.offers,
    },
  });
  // Windows of the previous test get 1000 ms to disappear before the new Screen opens; iconOf
  // binds to that one.
  GameModules.ViewManager.closeAll();
  frame.advance(1000);
  screen = GameModules.ViewManager.open(Screen)!;
  frame.advance(20);
});

test('icons without a window stay hidden and show no red dot', () => {
  // Unlocked, so a lock cannot be the reason why the icon is hidden.
  unlocked.add(215);
  const icon = iconOf(icons.FishIconRule);
  expect([icon.visible, icon.includeInLayout, icon.hasParts]).toEqual([false, false, false]);
  expect(icons.FishIconRule.checkShowRedPoint()).toBe(false);
});

test('a locked icon shows a lock, and a tap names the missing conditions', () => {
  // The item is there from the start, so the dot is absent at first because of the lock and
  // appears once system 305 is unlocked.
  items.set(10, 1);
  const icon = iconOf(icons.ArenaIconRule);
  icon.tap();
  expect([icon.visible, icon.lock.visible, icons.ArenaIconRule.checkShowRedPoint()]).toEqual([true, true, false]);
  unlocked.add(305);
  // Changing the set tells nobody. The icon learns of it through this event, whose name ends in
  // the system's id.
  tell('SYSTEM_UNLOCK_UPDATE305');
  icon.tap();
  expect([icon.lock.visible, icons.ArenaIconRule.checkShowRedPoint()]).toEqual([false, true]);
  expect([tips, opened]).toEqual([['locked 305'], [['ArenaRankView']]]);
});

describe('activities', () => {
  test('after an activity its shop stays open for one more day, and the icon shows the remaining time', () => {
    const end = NOON + 60_000;
    const data = {
      id: 270,
      endTime: end,
      // Follows the server clock, so moving the clock ends the activity without a change to the
      // data.
      getActivityTimeRemaining: () => Math.max(0, end - GameServer.serverTimeMilli),
    };
    const [game, shopIcon] = [icons.KnifeRewardIconRule, icons.KnifeRewardShopIconRule].map(iconOf);
    // Both items are held throughout, so the dots change with the activity's time and not with the
    // bag.
    items.set(115, 1).set(117, 1);
    // Gives four answers in this order: game visible, shop visible, game red, shop red.
    const now = () => {
      tell('ACTIVITY_INFO_UPDATE_TYPE27');
      const red = [icons.KnifeRewardIconRule, icons.KnifeRewardShopIconRule].map((rule) => rule.checkShowRedPoint());
      return [game.visible, shopIcon.visible, ...red];
    };
    expect(now()).toEqual([false, false, false, false]);
    activities.set(27, data);
    expect(now()).toEqual([true, false, true, false]);
    // Exactly at the end 0 ms remain, which already counts as over: the game's icon goes and the
    // shop's comes.
    GameServer.setServerTime(end);
    expect(now()).toEqual([false, true, false, true]);
    // The shop's extra day has just begun, so a full day and 0 hours are left.
    expect([shopIcon.timeLabel.visible, shopIcon.timeLabel.text]).toEqual([true, '1天0小时']);
    // Without activity data the shop goes too, although its day is not over.
    activities.clear();
    expect(now()).toEqual([false, false, false, false]);
    expect(shopIcon.timeLabel.visible).toBe(false);
  });

  test('only the first free gift shows a red dot', () => {
    // Gift 1 is paid, so gift 2 with shopId 1 is the first free one. One purchase reaches its
    // limit of 1, and gift 3, though free and not taken, lights no dot.
    const buyRecords: Record<number, number> = {};
    activities.set(31, { id: 310, buyRecords });
    expect(icons.MultiGiftIconRule.checkShowRedPoint()).toBe(true);
    buyRecords[1] = 1;
    expect(icons.MultiGiftIconRule.checkShowRedPoint()).toBe(false);
  });
});

describe('offers', () => {
  test('the offer of the first week has priority over packs for the same system', () => {
    // Pack 21 ends after 60 seconds and pack 91 after 120.
    const soon = GameServer.serverTime + 60;
    shop.packs = [
      { id: 91, expireTime: soon + 60 },
      { id: 21, expireTime: soon },
    ];
    shop.offers = [11000006];
    registry.add(windows('MountMainWin'));
    const all = {
      offer: iconOf(icons.MountFirstChargeIconRule),
      mounts: iconOf(icons.MountLimitPackageIconRule),
      fish: iconOf(icons.FishLimitPackageIconRule),
      wings: iconOf(icons.FormationLimitPackageIconRule),
      every: iconOf(icons.LimitPackageIconRule),
    };
    const shown = () => Object.keys(all).filter((name) => all[name as keyof typeof all].visible);
    // Pack 21 is current, yet the mounts' pack icon gives way to the offer. No pack fits the
    // wings, so that icon is absent.
    expect(shown()).toEqual(['offer', 'fish', 'every']);
    all.offer.tap();
    expect(opened).toEqual([['FirstRechargeMainPanel', 11000006, false]]);

    shop.offers = [];
    tell('Recharge_Info_Update', 'LIMIT_RULEICON_UPDATE');
    expect(shown()).toEqual(['mounts', 'fish', 'every']);
    // The first pack expires while the screen is open.
    for (const icon of Object.values(all)) screen.addChild(icon);
    // 61 seconds are past the end of pack 21 but not of pack 91. No event is sent, so the icons
    // must notice the end themselves.
    frame.advance(61_000);
    expect(shown()).toEqual(['fish', 'every']);
  });

  test.each([
    [7, ['FirstRechargeIconRule', 'FirstRechargeIconRuleFirstWeek']],
    [8, ['FirstRechargeIconRule', 'FirstRechargeIconRuleAfterFirstWeek']],
  ])("on day %i after the character's creation", (day, shown) => {
    shop.offers = [11000004];
    // The day of creation is day 1, so day 7 means 6 full days ago.
    GameModules.PlayerInfoModel.playerInfo!.createTime = NOON - (day - 1) * DAY;
    const rules = Object.entries(icons).filter(([name]) => /^FirstRecharge/.test(name)) as [string, EntryClass][];
    // Filtering all rules with this prefix also finds one that is shown when it should not be.
    expect(rules.filter(([, rule]) => rule.checkShowIcon()).map(([name]) => name)).toEqual(shown);
    AppInfo.ckState = true;
    expect(rules.filter(([, rule]) => rule.checkShowIcon())).toEqual([]);
  });

  test('the premium club is announced for two days after its first appearance', () => {
    // The first appearance is remembered in storage, so an older entry would shift the two days.
    storage.clear();
    const icon = iconOf(icons.SuperVipMainPanelIconRulets);
    const after = (hours: number): boolean => {
      GameServer.setServerTime(NOON + hours * 3_600_000);
      tell('Recharge_Info_Update');
      return icon.visible;
    };
    // Two days are 48 hours: 47 lie within them and 49 beyond. The same icon goes through the
    // hours in rising order.
    expect([0, 47, 49].map(after)).toEqual([true, true, false]);
  });
});

test('the challenge menu lists unlocked systems first and unavailable ones last', () => {
  unlocked.add(305).add(312);
  const icon = iconOf(icons.RaidIconRule);
  icon.tap();
  // The menu window gets the list as its first argument and the tapped icon as its second.
  const [[name, menu, anchor]] = opened as [[string, RaidMenuEntry[], unknown]];
  expect([name, anchor]).toEqual(['MainPopupMenuView', icon]);
  // 305 and 312 are unlocked, 307 is locked, and the last row has no system.
  expect(menu.map(({ system }) => system)).toEqual([305, 312, 307, undefined]);
});

describe('login codes of other devices', () => {
  const sent = vi.fn(async () => 'ok');
  const boxes: string[] = [];

  const question = '扫码后，另一台设备将登录你的账号。确定吗？';

  // A code of 24 bytes leads to the question; 23 and 25 bytes give the error message alone.
  test.each([
    [23, true, ['二维码异常']],
    [24, true, [question, '扫码成功']],
    [24, false, [question]],
    [25, true, ['二维码异常']],
  ])('a code of %i bytes is confirmed or refused by the player: %s', async (length, wanted, told) => {
    boxes.length = 0;
    sent.mockClear();
    vi.spyOn(net.HttpLogic, 'getInst').mockReturnValue({ requestThirdApi: sent } as never);
    registry.add({
      MainEx: class {
        /**
         * push returns the new length, which is at least 1, so && passes on `wanted` as the
         * player's answer.
         */
        static Instance = { showMsgBox: async (text: string) => boxes.push(text) && wanted };
      },
    });
    platform.scanCode = async () => ({ result: toBase64(new Uint8Array(length)) });
    icons.TTScanLoginIconRule.tapExecute();
    // The result of the tap is not awaited, so the test polls until the messages match.
    await vi.waitFor(() => expect(boxes).toEqual(told));
    // Two messages mean an accepted code and one request; a single message means none.
    expect(sent).toHaveBeenCalledTimes(told.length - 1);
  });
});
