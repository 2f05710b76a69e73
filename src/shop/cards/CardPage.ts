import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { CardPrivilege } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { UserInfo } from '../../core/session/UserInfo';
import { say } from '../../core/text/say';
import { text, type Wording } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { BaseView } from '../../core/view/BaseView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { storage } from '../../engine';
import { CountDownLabel } from '../../ui/progress';
import type { Stack } from '../../ui/rows';
import { getPrivilegeParam } from '../shop/privileges';
import type { Card, ShopRow } from '../shop/rows';
import { shopRow } from '../shop/tables';

/** A benefit of a card. Zero values are hidden. */
export interface CardRight {
  /** "{0}" is the value. */
  text: Wording;
  value?: number | string;
  items?: Stack[];
  privilege?: CardPrivilege;
}

const MINE_ENERGY = 30033552; // 破云符存储上限

/** The texts of privileges. Those without a fixed place are listed last. */
const privilegeTexts: Record<CardPrivilege, Wording> = {
  [CardPrivilege.ElixirLimit]: 30033507, // 丹药每日使用上限 +{0}
  [CardPrivilege.TowerSweeps]: 30033504, // 妖王试炼每日可用灵玉多扫荡 {0} 次
  [CardPrivilege.EnergyPillLimit]: 30033510, // 清神丹每日使用上限 +{0}
  [CardPrivilege.ExperiencePillLimit]: 30033511, // 修为丹每日使用上限 +{0}
  [CardPrivilege.RareMounts]: 30033509, // 坐骑每刷新 {0} 次必现珍品
  [CardPrivilege.FreeBosses]: 30033551, // 每日赠送召唤妖王 +{0} 次
  [CardPrivilege.MineEnergyLimit]: () => `${text(MINE_ENERGY)} +{0}`,
  [CardPrivilege.BoxesAtOnce]: 30020201, // 单次开箱数量 +{0}
  [CardPrivilege.Harvest]: 30033735, // 灵田收成 +{0}%
  [CardPrivilege.BoxExperience]: () => say('开箱修为 +{0}%'),
};

export interface CardRightItem extends CardRightItemSkin {}
export class CardRightItem extends ItemRenderer<CardRight> {
  protected override dataChanged(): void {
    const { text: right, value = '', items = [] } = this.data;
    this.textLab.text = text(right, value);
    this.itemList.updateData(items);
  }
}

export const CLAIM = 30020141; // 领取

const getKey = (card: Card): string => `Sys_Read_${card}_${UserInfo.UserID}`;
const tellAll = (): void => MessageCenter.ins().dispatchImmediate(MessageDef.MOUTH_CARD_UPDATE);

export interface CardPage extends CardPageSkin {}
/** A privilege card with its benefits, its remaining time and a button to buy it or claim its reward. */
export abstract class CardPage extends BaseView {
  protected abstract readonly card: Card;
  private wasClaimable = false;

  /** Whether the player has never viewed the card, or can claim its reward. */
  protected static isRed(card: Card): boolean {
    if (!GameModules.ShopModel.checkUnlockByShopId(card)) return false;
    return !Number(storage.getItem(getKey(card))) || GameModules.RechargeModel.checkMonthCardClaimRewards(card);
  }

  /** The benefits in their order. Other privileges in the card's table row are added at the end. */
  protected abstract rights(row: ShopRow): CardRight[];

  protected worth(privilege: CardPrivilege): CardRight {
    const value = getPrivilegeParam(privilege, this.card);
    return {
      privilege,
      text: privilegeTexts[privilege],
      value: privilege === CardPrivilege.Harvest ? value / 100 : value,
    };
  }

  /** All benefits of the card. */
  private allRights(row: ShopRow): CardRight[] {
    const rights = this.rights(row);
    const others = Object.keys(privilegeTexts)
      .map(Number)
      .filter((privilege) => !rights.some((right) => right.privilege === privilege));
    return [...rights, ...others.map((privilege) => this.worth(privilege))].filter(({ value }) => value !== 0);
  }

  /** Large text on the picture. */
  protected headline(): string {
    return '';
  }

  protected get isHeld(): boolean {
    return GameModules.RechargeModel.checkMonthCard(this.card);
  }

  protected get isClaimable(): boolean {
    return GameModules.RechargeModel.checkMonthCardClaimRewards(this.card);
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this._AddClick(this.buyBtn, this.onBuy);
  }

  protected override OnOpen(): void {
    this.observe(MessageDef.Recharge_Info_Update, this.draw);
    this.draw();
    storage.setItem(getKey(this.card), '1');
    tellAll();
  }

  protected override playerChanged(): void {
    this.draw();
  }

  protected draw(): void {
    const row = shopRow(this.card);
    if (!row) return;
    this.bannerImg.source = `card_banner_${this.card}`;
    this.headLab.text = this.headline();
    this.rightList.updateData(this.allRights(row));
    const first = GameModules.RechargeModel.getBuyCount(this.card) ? undefined : row.firstRewards?.[0];
    this.firstGroup.visible = !!first;
    if (first) this.firstItem.data = first;
    this.heldImg.visible = this.isHeld;
    this.showTime(this.isHeld ? GameModules.RechargeModel.getMonthCardExpireTime(this.card) : 0);
    // The reward can no longer be claimed after the end of the card. The button then sells a new one.
    if (this.wasClaimable && !this.isHeld) this.stage?.touches.changedByItself(this.buyBtn);
    this.wasClaimable = this.isClaimable;
    this.showButton(row);
  }

  private showTime(end: number): void {
    Util.setIncludeInLayoutVisible(this.timeGroup, end > 0);
    if (!end) return;
    this.timeLab.SetCallbackFunc(tellAll);
    this.timeLab.SetEndMilliTime(end, CountDownLabel.TIMETEXT_TYPE_DDHH_HHMMSS);
  }

  protected showButton({ payId = 0 }: ShopRow): void {
    if (this.isClaimable) this.buyBtn.onlyShowText(text(CLAIM));
    else this.buyBtn.setPriceById(payId);
  }

  /** If the card is active and today's reward was claimed, extends the card. */
  protected onBuy(): void {
    const { payId } = shopRow(this.card) ?? {};
    if (this.isClaimable) GameModules.ShopModel.sendGetMonthcardsReward(this.card);
    else if (payId) GameModules.RechargeModel.sendRecharge(payId);
  }
}
