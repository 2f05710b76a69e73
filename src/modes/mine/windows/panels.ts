/*
 * Provides the contents of the event window: boxes, guards and the pedlar's shop. The window
 * creates a panel and calls `onInit`, which finds the event and its row and then lets the subclass
 * fill its skin in `initUI`. Boxes and guards send the player's choice through `deal`, and prices
 * are taken from the row by the number of times the event has been used. Panels don't follow
 * changes of their event; the window replaces them.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { Component } from '../../../engine';
import { CostType } from '../../../ui/currency';
import type { ShopRow, Stack } from '../../../ui/rows';
import { showPrice } from '../../../ui/shop/packs';
import { CommonBuyItemPanel } from '../../../ui/trade/CommonBuyItemPanel';
import type { MineEvent } from '../rules';
import type { MineEventRow } from '../tables';

const STRENGTH = 30035211; // 守卫实力：你的 {0}%
const HELP = 13;
/**
 * Numbers sent as the choice. A fight costs energy and so uses the first one too.
 */
const [WITH_ENERGY, WITH_KEY] = [0, 1];

/** Content of the event window for one event. */
export abstract class MineEventPanel extends Component {
  /**
   * Both fields are set by `onInit` just before `initUI`, so subclasses may rely on them from
   * there on.
   */
  protected _eventData!: MineEvent;
  protected row!: MineEventRow;

  /** Shows an event. */
  onInit(uid: number): void {
    const event = GameModules.MineModel.checkEnableEvents().find((one) => one.uid === uid);
    const row = event && GameModules.Config.MineEventConfig?.[event.id];
    // If the event is no longer enabled or has no row, the panel stays unfilled and `initUI`
    // doesn't run.
    if (!event || !row) return;
    this._eventData = event;
    this.row = row;
    this.initUI();
  }

  protected abstract initUI(): void;

  protected pictureOf({ eventPic }: MineEventRow): string {
    return `${eventPic}_${GameModules.MineModel.getLevelConfig()?.styleID ?? 'a'}`;
  }

  /** Checks the price and sends the choice. The reply updates the window. */
  protected deal(price: Stack, choice: number): void {
    const { MineModel: model, ItemModel: items } = GameModules;
    // Nothing is sent if the player can't pay. The event and the choice travel as two lists, here
    // with one element each.
    if (items.checkItemEnough(price.id, price.count)) model.sendDalEvent([this._eventData.uid], [choice]);
  }

  closeSelf(): void {
    this.removeFromParent();
  }
}

/**
 * Turns a stack from the tables into the form that the price buttons expect.
 */
const price = ({ id, count }: Stack) => ({ costType: CostType.Prop, costId: id, costCount: count });

export interface MineEventChoiceRewardPanel extends MineEventChoiceRewardPanelSkin {}
/** A box that can be opened with energy or a key. */
export class MineEventChoiceRewardPanel extends MineEventPanel {
  protected override childrenCreated(): void {
    super.childrenCreated();
    // The price is looked up at the click. The `!` holds because `initUI` hides both buttons if
    // either price is missing.
    this.energyBtn.addClickEvent(() => this.deal(this.row.energyUse![this._eventData.useTime], WITH_ENERGY), this);
    this.keyBtn.addClickEvent(() => this.deal(this.row.keyUse![this._eventData.useTime], WITH_KEY), this);
    this.helpBtn.addClickEvent(() => GameModules.UserTips.showHelpContent(HELP), this);
  }

  protected initUI(): void {
    const { row } = this;
    const { useTime, id } = this._eventData;
    // Prices are listed by use: a box that was opened once has `useTime` 1 and takes the second
    // entry.
    const [energy, key] = [row.energyUse?.[useTime], row.keyUse?.[useTime]];
    this.nameLab.text = text(row.name);
    this.boxImg.source = this.pictureOf(row);
    // A box needs both prices. With only one of them, neither button is shown and the id is
    // logged.
    this.energyBtn.visible = this.keyBtn.visible = !!energy && !!key;
    if (!energy || !key) {
      console.warn(`宝箱缺少价格：${id}`);
      return;
    }
    this.energyBtn.setCostData(price(energy));
    this.keyBtn.setCostData(price(key));
  }
}

export interface MineEventBattlePanel extends MineEventBattlePanelSkin {}
/** A guard that can be fought several times and gets stronger each time. */
export class MineEventBattlePanel extends MineEventPanel {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.fightBtn.addClickEvent(() => this.deal(this.row.energyUse![this._eventData.useTime], WITH_ENERGY), this);
  }

  protected initUI(): void {
    const { row } = this;
    const { useTime, id } = this._eventData;
    const { challengeTimes = 0, difficulty = [], rewards = [], energyUse = [] } = row;
    this.nameLab.text = text(row.name);
    this.guardImg.source = this.pictureOf(row);
    // The list gets a copy, so it can't alter the configured rewards. A missing entry shows an
    // empty list.
    this.rewardList.updateData([...(rewards[useTime] ?? [])]);
    // The table uses 1/10000 and the label percent, rounded down: 8550 becomes 85.
    this.difficultyLab.text = text(STRENGTH, Math.floor((difficulty[useTime] ?? 0) / 100));
    // Remaining fights, then the total: one use out of three gives 2/3.
    this.timesLab.text = `（${challengeTimes - useTime}/${challengeTimes}）`;
    this.fightBtn.visible = !!energyUse[useTime];
    if (energyUse[useTime]) this.fightBtn.setCostData(price(energyUse[useTime]));
    else console.warn(`守卫缺少价格：${id}`);
  }
}

export interface MineEventShopItem extends MineEventShopItemSkin {}
/** An item sold by the pedlar. */
export class MineEventShopItem extends ItemRenderer<ShopRow> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.buyBtn.addClickEvent(this.buy, this);
  }

  protected override dataChanged(): void {
    const { id, rewards, limit } = this.data;
    // A limit of 5 with 2 bought leaves 3. `Math.max` keeps the number from going below zero.
    const left = Math.max(0, limit - (GameModules.RechargeModel?.getBuyCount(id) ?? 0));
    // A limit of 0 means no limit. `left` is then 0 as well, so the limit has to be tested too.
    const isSold = limit > 0 && !left;
    this.rewardList.updateData([...rewards]);
    this.rewardList.alpha = isSold ? 0.4 : 1;
    this.leftLab.visible = limit > 0;
    this.leftLab.text = `${left}/${limit}`;
    this.soldImg.visible = isSold;
    this.buyBtn.visible = !isSold;
    showPrice(this.buyBtn, this.data);
  }

  private buy(): void {
    const { id, payId = 0 } = this.data;
    // Goods with a positive `payId` are bought with a recharge. The others open the window for
    // buying items.
    if (payId > 0) GameModules.RechargeModel?.sendRecharge(payId);
    else CommonBuyItemPanel.show(id);
  }
}

export interface MineEventShopPanel extends MineEventShopPanelSkin {}
/** The pedlar's shop. */
export class MineEventShopPanel extends MineEventPanel {
  protected initUI(): void {
    const { row } = this;
    this.nameLab.text = text(row.name);
    this.shopImg.source = this.pictureOf(row);
    this.refresh();
  }

  /**
   * Called by `initUI` and again by the window after purchases, so that the limits are read anew.
   */
  refresh(): void {
    const goods = GameModules.MineModel.getGoods(this._eventData.uid);
    // Ids without a row in `ShopConfig` turn into an empty list, which `flatMap` removes.
    this.goodsList.updateData(goods.flatMap((id) => GameModules.Config.ShopConfig?.[id] ?? []));
  }
}
