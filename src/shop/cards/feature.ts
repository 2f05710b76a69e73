/*
 * Declares when the icons of the privilege cards and the gift window appear, and which checks feed
 * their red dots. The card and superGift helpers hold the conditions common to a group, and each
 * rule adds its own. All conditions are functions, so they are evaluated when asked and follow the
 * server day and purchases.
 */
import { DateUtils } from '../../core/dates/DateUtils';
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import type { ClassName } from '../../core/modules/registry';
import { type Any, activityOf, type Entry, entry, inReview, Type } from '../../ui/entries';
import { openWindow } from '../../ui/windows';
import { ActivityBoxPrivilegeCard, ActivityIdlePrivilegeCard } from './ActivityIdlePrivilegeCard';
import { FishingCard, LandCard, LifetimeCard, MineCard, MonthCard } from './pages';

const FIRST_DAYS = 3;
const inFirstDays = (): boolean => GameModules.GameServer.serverOpenDay <= FIRST_DAYS;

const CARDS = 8;

const card = (window: ClassName, shown: (data: Any) => boolean): Entry => ({
  window,
  shown() {
    const data = inReview() ? undefined : activityOf(CARDS);
    // Without activity data the entry is hidden and the rule's own condition is not called, so the
    // rules can use data unchecked.
    return data && shown(data);
  },
});

const IDLE = 'ActivityIdlePrivilegeCard';
const BOX = 'ActivityBoxPrivilegeCard';

/**
 * The three rules for the first stage exclude each other. Until it is bought, its icon is on the
 * left through day 3 and in the usual place from day 4; once bought, it is on top.
 */
export const IdlePrivilegeCardOnLeftIconRule = entry(
  card(IDLE, (data) => inFirstDays() && !data.checkStageActivation(1)),
);

export const IdlePrivilegeCardIconRule = Type()(
  entry(card(IDLE, (data) => !inFirstDays() && !data.checkStageActivation(1))),
);

export const IdlePrivilegeCardOnTopIconRule = entry(card(IDLE, (data) => data.checkStageActivation(1)));

/**
 * The second stage is offered from a score of 2 until it is bought, when the rule below takes
 * over.
 */
export const BoxPrivilegeCard2IconRule = Type()(
  entry(card(BOX, (data) => data.getPrivilegeCardScore() >= 2 && !data.checkStageActivation(2))),
);

export const BoxPrivilegeCardOnTopIconRule = entry(card(BOX, (data) => data.checkStageActivation(2)));

const MONTH_CARD = 11000002;
const FIRST_WEEK = 7;

const superGift = (shown: () => boolean): Entry => ({
  window: 'SuperGiftMainView',
  // The entry stays hidden while there is no shop model or the month card is locked, whatever the
  // added condition says.
  shown: () => !inReview() && GameModules.ShopModel?.checkUnlockByShopId(MONTH_CARD) && shown(),
});

export const SuperGiftIconRule = entry(superGift(() => true));

export const SuperGiftOnLeftIconRule = entry(superGift(() => DateUtils.getCurCreateTime() <= FIRST_WEEK));

interface Page {
  checkShowRedPoint(): boolean;
}
/**
 * Calls the check as a method of its class, which keeps `this`, and passes no argument on.
 */
const page = (type: Page) => () => type.checkShowRedPoint();

export const cards = feature({
  entries: {
    superGiftBtn: { rule: 'SuperGiftIconRule', dot: 'SuperGiftOnLeft' },
    IdlePrivilegeCardOnLeftBtn: { rule: 'IdlePrivilegeCardOnLeftIconRule', dot: 'IdlePrivilegeCard' },
    IdlePrivilegeCardOnTopBtn: { rule: 'IdlePrivilegeCardOnTopIconRule' },
    boxPrivilegeCardOnTopBtn: { rule: 'BoxPrivilegeCardOnTopIconRule' },
  },
  red: {
    MonthCard: page(MonthCard),
    LifetimeCard: page(LifetimeCard),
    MineCard: page(MineCard),
    FishingCard: page(FishingCard),
    LandCard: page(LandCard),
    BoxPrivilegeCardIcon: page(ActivityBoxPrivilegeCard),
    // Up to day 3 this dot can light, later the one below, matching the days on which the left and
    // the usual icon are shown.
    IdlePrivilegeCard: () => ActivityIdlePrivilegeCard.checkShowRedPoint3(),
    IdlePrivilegeCardIcon: () => ActivityIdlePrivilegeCard.checkShowRedPoint2(),
  },
  jumps: { 14: (tab = 0) => openWindow('SuperGiftMainView', tab) },
});
