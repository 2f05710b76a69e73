/*
 * Runs the window with the three doors, from a tap through payment and animation to the rewards. A
 * tap goes through `knock`, which settles the price and asks before jade is spent, to `open`,
 * which sends the request. The data object later hands the rewards to `getRewardUpdate`, which
 * plays the opening and shows the reward window; closing that window calls `shut`. `door` stays
 * set from the sent request until the closing animation ends, and taps are ignored meanwhile.
 * `onItsWay` keeps rewards until their window takes over, so that closing the panel early still
 * shows them.
 */
import { chain, scale } from '../../core/effects/chain';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { text, tip } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { Ease, parseMarkup } from '../../engine';
import { ShopTab } from '../../shop/shop/rows';
import { AutoRollListController } from '../../ui/lists/AutoRollListController';
import { GetRewardView } from '../../ui/popups/rewards/GetRewardView';
import { askInTurn } from '../../ui/popups/warn/questions';
import type { Stack } from '../../ui/rows';
import type { SkeletonAnimation } from '../../ui/spine';
import { openWindow } from '../../ui/windows';
import { eventWindow, Guard } from '../base/eventWindow';
import type { ActivityKingTreasuryData, Won } from './ActivityKingTreasuryData';
import { KingTreasuryPreviewPanel } from './KingTreasuryPreviewPanel';
import { KingTreasuryRewardView } from './KingTreasuryRewardView';
import { type ExtraRow, OPEN, Payment, TIMES, TREASURY } from './rules';

const IS_OVER = 30033519; // 活动已结束
const ASK = 30033712; // 秘钥不够了，要花{0}灵玉{2}吗？
const TEN_TIMES = 30033702; // 连开十次
const ONCE = 30033711; // 开一扇门
/** Text ids of the extra rewards by key. */
const EXTRAS: Record<number, number> = { 1: 30033703, 2: 30033704, 3: 30033705 }; // 珍稀 / 绝世 / 传世
const HELP = 62;
/** Pages of the shop. */
const [LIMITED, EXCHANGES] = [2, 4];
const MUTED = 'KingTreasury';

export interface KingTreasuryShowItemCell extends KingTreasuryShowItemCellSkin {}
/** A possible reward. */
export class KingTreasuryShowItemCell extends ItemRenderer<Stack & { spec?: number }> {
  protected override dataChanged(): void {
    const { id, count, spec } = this.data;
    this.itemIcon.data = { id, count };
    this.specImg.visible = spec === 1;
  }
}

interface Extra {
  row: ExtraRow;
  words: number;
  won: number;
  item: number;
}

export interface KingTreasuryTipCell extends KingTreasuryTipCellSkin {}
/** Number of wins of an extra reward, and its maximum. */
export class KingTreasuryTipCell extends ItemRenderer<Extra> {
  protected override dataChanged(): void {
    const { row, words, won, item } = this.data;
    this.descLab.textFlow = parseMarkup(text(words));
    this.keyImg.source = ResDataPath.GetImgByID(item);
    // A count of 0 means that only the server knows the amount, so the label stays empty instead
    // of showing x0.
    this.countLab.text = row.count ? `x${row.count}` : '';
    this.valueLab.text = `${won}/${row.maxNum}`;
    this.alpha = won >= row.maxNum ? 0.4 : 1;
  }
}

export interface KingTreasuryPanel extends KingTreasuryPanelSkin {}
/** Event window with three doors. A key opens one of them. */
export class KingTreasuryPanel extends eventWindow<ActivityKingTreasuryData>({
  type: TREASURY,
  guard: Guard.Known,
  end: 'stay',
}) {
  static override IS_FULL = true;
  override mWindowHelpId = HELP;
  /** The door that is being opened, from 0; −1: none. */
  private door = -1;
  /**
   * Created by the first `draw`; its presence also tells that `showList` has been filled.
   */
  private roller: AutoRollListController | undefined;
  /**
   * Number last shown by `showLeft`. −1 never equals a real number, since `draw` passes at least
   * 0, so the first call after opening writes the label.
   */
  private remaining = -1;
  /** Rewards whose animation has not started. */
  private onItsWay: readonly Won[] = [];

  /**
   * Same order as the tap areas in `initUI`, because one index is used for both.
   */
  private get doors(): SkeletonAnimation[] {
    return [this.doorSp1, this.doorSp2, this.doorSp3];
  }

  protected override initUI(): void {
    for (const [i, place] of [this.doorGr1, this.doorGr2, this.doorGr3].entries()) {
      // `a_1` loops while a door is closed, `a_2` opens it, `a_3` loops while it is open and `a_4`
      // closes it.
      this.doors[i].setAnimation(0, 'a_1', true);
      this._AddClick(place, () => this.knock(i));
    }
    this._AddChange(this.tenBox, () => this.showCost());
    this._AddClick(this.previewBtn, () => openWindow(KingTreasuryPreviewPanel));
    this._AddClick(this.shopBtn, this.openShop);
  }

  protected override initRuleIcons(): void {
    this.addIconRule(this.offerBtn, registry.get('SpecialOfferIconRule')!);
  }

  protected override OnOpen(): void {
    this.door = this.remaining = -1;
    super.OnOpen();
  }

  /** Show rewards whose animation was interrupted. */
  protected override OnClose(): void {
    GetRewardView.OpenWithItemIconDatas(this.onItsWay);
    // The new array also fails the identity check in `getRewardUpdate`, so an animation that ends
    // later opens no reward window.
    this.onItsWay = [];
  }

  /** Each operator decides which of the two pages sells the keys. */
  private openShop(): void {
    const key = this.activity?.getConfig()?.cost.id ?? 0;
    const isLimited = !!GameModules.ShopModel.getShopConfigByItemId(key, ShopTab.Limited);
    openWindow('ShopMainWindow', isLimited ? LIMITED : EXCHANGES);
  }

  // ---- display

  protected draw(data: ActivityKingTreasuryData): void {
    const row = data.getConfig();
    if (!row) return;
    const { cost, diamondCost, count, extraRewards, showRewards, showShop } = row;
    this.currencyList.updateData([cost, diamondCost].flatMap((one) => (one ? [{ itemId: one.id }] : [])));
    this.showLeft(Math.max(0, count - data.curValue));
    // Extras without a positive weight cannot be won and are left out; one that has no entry in
    // `extraValue` counts as 0 wins.
    const extras = Object.entries(extraRewards).flatMap(([key, extra]): Extra[] => {
      if (!extra || extra.weight <= 0) return [];
      return [{ row: extra, words: EXTRAS[+key], won: data.extraValue[+key] ?? 0, item: cost.id }];
    });
    this.tipGr.visible = extras.length > 0;
    this.tipList.updateData(extras);
    if (!this.roller) {
      this.showList.updateData(showRewards);
      this.roller = new AutoRollListController(this.showScroller);
    }
    this.showCost();
    Util.setIncludeInLayoutVisible(this.shopBtn, showShop === 1);
  }

  private showLeft(left: number): void {
    // `draw` can run again without a change in the number; the label should bounce only when it
    // differs.
    if (left === this.remaining) return;
    this.remaining = left;
    this.valueLab.text = String(left);
    chain(this.valueLab, [
      [4, scale(1.2), Ease.bounceIn],
      [3, scale(1), Ease.bounceOut],
    ]);
  }

  private get times(): number {
    // The unticked box gives index 0 and thus 1 door, the ticked box index 1 and thus 10.
    return TIMES[Number(this.tenBox.selected)];
  }

  /** Price of a door: a key, or jade if keys are missing and jade is accepted. */
  private getCostData(): { cost: Stack; payment: Payment } | undefined {
    const row = this.activity?.getConfig();
    if (!row) return undefined;
    const { cost, diamondCost } = row;
    // Keys must cover all doors of the request. At one key per door, 9 keys with the box ticked
    // switch the whole price to jade; the two are not mixed.
    const hasKeys = GameModules.ItemModel.checkItemEnough(cost.id, cost.count * this.times, false);
    return diamondCost && !hasKeys ? { cost: diamondCost, payment: Payment.Jade } : { cost, payment: Payment.Keys };
  }

  /**
   * Shows the price of one door, but ticking the box can still change it from keys to jade.
   */
  private showCost(): void {
    const price = this.getCostData();
    if (price) this.costItem.setPropData(price.cost);
  }

  // ---- a door

  private knock(door: number): void {
    // `times` is read once, so the question and the request agree even if the box changes in
    // between.
    const { activity, times } = this;
    const price = this.getCostData();
    if (this.door >= 0 || !activity || !price) return;
    if (activity.hasEnded()) {
      tip(IS_OVER);
      return;
    }
    const { cost, payment } = price;
    const sum = cost.count * times;
    if (!GameModules.ItemModel.checkItemEnough(cost.id, sum)) return;
    // Only jade needs a confirmation. At 100 jade per door, ten doors ask for 1000.
    const question = payment === Payment.Jade && {
      text: text(ASK, sum, times, text(times > 1 ? TEN_TIMES : ONCE)),
      key: MUTED,
    };
    askInTurn([question], () => this.open(door, times, payment));
  }

  private open(door: number, times: number, payment: Payment): void {
    // Checked again, because another door may have been started while the question was open.
    if (this.door >= 0) return;
    const release = (): void => {
      this.door = -1;
    };
    // The door is taken only if the request was sent. `release` frees it after a failure; after a
    // success `shut` does.
    if (this.operate(OPEN, times, payment, undefined, release)) this.door = door;
  }

  /** Shows the rewards at the selected door. */
  getRewardUpdate(won: readonly Won[]): void {
    const { door } = this;
    const figure = this.doors[door];
    // With `door` at −1 there is no figure to animate, so the rewards go straight to the general
    // reward view.
    if (!figure) {
      GetRewardView.OpenWithItemIconDatas(won);
      return;
    }
    this.onItsWay = won;
    GameModules.SoundManager?.PlayEffect('Sound_Stonedoor_mp3');
    void figure
      .setAnimation(0, 'a_2')
      .waitPlayEnd()
      .then(() => {
        // Closing the panel or a newer batch replaces `onItsWay`; these rewards are then no longer
        // this callback's to show.
        if (this.onItsWay !== won) return;
        // Emptied before the reward window opens, or closing the panel would show the same rewards
        // again.
        this.onItsWay = [];
        figure.setAnimation(0, 'a_3', true);
        openWindow(KingTreasuryRewardView, won, figure, () => this.shut(figure));
      });
  }

  private shut(figure: SkeletonAnimation): void {
    void figure
      .setAnimation(0, 'a_4')
      .waitPlayEnd()
      .then(() => {
        // Freed only now, so that no door can be opened while this one is still closing.
        this.door = -1;
        figure.setAnimation(0, 'a_1', true);
      });
  }
}
