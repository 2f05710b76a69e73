/*
 * Supplies the content of five card pages, while the base class `CardPage` does the rest. Each
 * subclass names its card and returns its benefits as a list whose order is kept in `rights`,
 * starting with the immediate and daily rewards. An entry has a text id or a function that yields
 * the text, and may carry items or a value. Values from the tables are read when the list is
 * built, with a fallback if a table is absent.
 */
import { CardPrivilege } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { AppInfo } from '../../launcher/app/AppInfo';
import { MOST_HOURS_AWAY } from '../../modes/land/rules';
import { percent } from '../../ui/values/percent';
import { getPrivilegeParam } from '../shop/privileges';
import { Card, type ShopRow } from '../shop/rows';
import { CardPage, type CardRight } from './CardPage';
import { storedDays } from './days';

const AT_ONCE = 30033502; // 激活立得
const EACH_DAY = 30033503; // 每日可领
const NO_ADVERTS = 30033506; // 免看广告，直接领奖
const CLAIMED = 30020048; // 已领取
const STORED = 30033894; // 现在激活，可补领 {0} 天的每日奖励
const LAND_GIFT = 103;
/** Main advantage of a card in its picture. */
const bonus = (words: string, rate = 0): string => (rate ? `${words} +${percent(rate)}` : '');

/** Rewards of every card: immediate and daily. */
const gifts = ({ rewards, extraRewards = [] }: ShopRow): CardRight[] => [
  { text: AT_ONCE, items: rewards.slice(0, 1) },
  { text: EACH_DAY, items: extraRewards.slice(0, 2) },
];
/**
 * Returns a list rather than an entry, so that callers can spread it and get no row at all where
 * adverts are unsupported or `wxAdReview` is set.
 */
const adverts = (): CardRight[] => (AppInfo.supportAd && !AppInfo.params.wxAdReview ? [{ text: NO_ADVERTS }] : []);

export class MonthCard extends CardPage {
  protected override readonly card = Card.Month;
  /**
   * Static, so the red dot can be determined without creating the page.
   */
  static checkShowRedPoint = (): boolean => CardPage.isRed(Card.Month);

  /**
   * The tests compare the entries that carry a privilege with what the card really changes, so a
   * privilege that is missing here, or one too many, makes them fail.
   */
  protected override rights(row: ShopRow): CardRight[] {
    return [
      ...gifts(row),
      this.worth(CardPrivilege.TowerSweeps),
      { text: 30033505 }, // 自动时可以快速开箱
      ...adverts(),
      this.worth(CardPrivilege.ElixirLimit),
      this.worth(CardPrivilege.FreeBosses),
      this.worth(CardPrivilege.BoxesAtOnce),
      { text: () => say('闯关助力期间，每组灵符持续生效') },
    ];
  }
}

export class LifetimeCard extends CardPage {
  protected override readonly card = Card.Lifetime;
  static checkShowRedPoint = (): boolean => CardPage.isRed(Card.Lifetime);

  protected override rights(row: ShopRow): CardRight[] {
    return [
      ...gifts(row),
      this.worth(CardPrivilege.RareMounts),
      this.worth(CardPrivilege.EnergyPillLimit),
      this.worth(CardPrivilege.ExperiencePillLimit),
      ...adverts(),
      this.worth(CardPrivilege.ElixirLimit),
      { text: 30030652 }, // 一次购买，永久有效
    ];
  }

  /** An active card cannot be bought again. */
  protected override showButton(row: ShopRow): void {
    // A held card with a reward still to claim is not done: it keeps the button of the base class.
    const isDone = this.isHeld && !this.isClaimable;
    this.buyBtn.enabled = !isDone;
    UIUtils.setGray(this.buyBtn, isDone);
    if (isDone) this.buyBtn.onlyShowText(text(CLAIMED));
    else super.showButton(row);
    const { createTime = 0 } = GameModules.PlayerInfoModel.playerInfo ?? {};
    // The note is meant for players without the card, so a held card counts 0 days, which empties
    // the label below.
    const days = this.isHeld ? 0 : storedDays(createTime, GameModules.GameServer.serverTimeMilli);
    this.noteLab.text = days ? text(STORED, days) : '';
  }
}

export class MineCard extends CardPage {
  protected override readonly card = Card.Mine;
  static checkShowRedPoint = (): boolean => CardPage.isRed(Card.Mine);

  protected override rights(row: ShopRow): CardRight[] {
    return [
      ...gifts(row),
      this.worth(CardPrivilege.MineEnergyLimit),
      { text: 30033553 }, // 可领取矿脉宝箱
      { text: 30033562, value: GameModules.Config.MineBaseConfig?.triggerNum ?? 0 }, // 每挖掘 {0} 次，攒得一只矿脉宝箱
      {
        // The table holds hundredths of a percent: 500 appears as 5%. Without the table the value
        // is 0.
        text: () => say('回收法宝的收益 +{0}%'),
        value: (GameModules.Config.AuctionBaseConfig?.privilegeBonus ?? 0) / 100,
      },
    ];
  }
}

export class FishingCard extends CardPage {
  protected override readonly card = Card.Fishing;
  static checkShowRedPoint = (): boolean => CardPage.isRed(Card.Fishing);

  protected override headline(): string {
    // If the table is absent, the rate is undefined, `bonus` falls back to 0 and the headline
    // stays empty.
    return bonus(say('渔获属性'), GameModules.Config.FishBaseConfig?.privilegeAttr);
  }

  protected override rights(row: ShopRow): CardRight[] {
    // These abilities are either present or not, so their entries have no value.
    return [...gifts(row), { text: 30033630 }, { text: 30035849 }, { text: 30033631 }]; // 可自动垂钓 / 可三竿齐下 / 可使用特权鱼竿
  }
}

export class LandCard extends CardPage {
  protected override readonly card = Card.Land;
  static checkShowRedPoint = (): boolean => CardPage.isRed(Card.Land);

  protected override headline(): string {
    return bonus(say('灵田收成'), getPrivilegeParam(CardPrivilege.Harvest, this.card));
  }

  protected override rights(row: ShopRow): CardRight[] {
    // `gifts` returns exactly two entries, the immediate one first, and both have items. The land
    // card adds one more item to the first, with count 0.
    const [atOnce, eachDay] = gifts(row);
    return [
      { ...atOnce, items: [...atOnce.items!, { id: LAND_GIFT, count: 0 }] },
      eachDay,
      { text: 30031954 }, // 自动偷菜、蒸包子
      // Not every operator's tables contain the limit.
      { text: 30033734, value: GameModules.Config.PlantBaseConfig?.driveAwayCount || undefined }, // 每日可直接驱赶偷菜的人 {0} 次
      this.worth(CardPrivilege.Harvest),
      { text: 30033803, value: MOST_HOURS_AWAY }, // 离线时也偷菜、蒸包子，最多 {0} 小时
      { text: () => say('多一屉蒸笼') },
    ];
  }
}
