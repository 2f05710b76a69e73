/*
 * Takes a summon from the button to the shown heroes and keeps the texts, prices and tabs of the
 * chosen pool current. A request is checked for a pending summon, for room and for its price, may
 * need a confirmation, and is then sent; the reply arrives as a message. Small results are turned
 * over here by timers, larger ones open in a window. The static isAnimation holds back new
 * requests and pool changes meanwhile, and turned keeps the quality that was sent, so that the
 * reply is drawn with the same limit.
 */
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { UserInfo } from '../../../core/session/UserInfo';
import { say } from '../../../core/text/say';
import { text, tip } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import { Util } from '../../../core/util/Util';
import { BaseView } from '../../../core/view/BaseView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { type DisplayObject, parseMarkup, storage } from '../../../engine';
import { type CostItem, CostType } from '../../../ui/currency';
import { whenFree } from '../../../ui/interruptions';
import { CommonDescPop2 } from '../../../ui/popups/bubbles/CommonDescPop';
import { openDropDown } from '../../../ui/popups/lists/dropDown';
import { PopupList } from '../../../ui/popups/lists/PopupList';
import { GetRewardView } from '../../../ui/popups/rewards/GetRewardView';
import { UserWarn } from '../../../ui/popups/warn/UserWarn';
import type { Stack } from '../../../ui/rows';
import { showStanding } from '../../../ui/spine';
import { QualityUtil } from '../../../ui/values/QualityUtil';
import { openWindow } from '../../../ui/windows';
import type { SummonedHero } from '../heroes/messages';
import { rowOf, valuesOf } from '../heroes/rules';
import { bestOf, HEROES, kindsOf, MANY, poolRow, SPARED, summonCosts, UP_TO, untilSure } from './pools';
import { resultsOf, type ValhallaSummonCell } from './ValhallaSummonCell';
import { ValhallaSummonResultView } from './ValhallaSummonResultView';
import { ValhallaWishListPanel } from './ValhallaWishListPanel';

const NAME = 30036035; // 召唤
const BUSY = 30032748; // 太快了，歇一歇吧
const FULL = 30036064; // 英灵殿快住满了，先整理一下吧？
const NOTICE = 30032726; // 提示
const PAY = 30036219; // 道具不足，要用灵玉补足吗？
const FIRST_OWN = 30032821; // 已有的道具会先用掉
const ABOUT = 30036054; // 打开后，所选品质及以下的英灵在到来时自动化为魂晶。第一次相遇的英灵总会留下。
/** By pool: background, texts and name. */
const POOLS: Record<number, { bg: string; floor: number; tip: number; name: number }> = {
  1: { bg: 'hkzh_bg01', floor: 0x6f978c, tip: 30036052, name: 30036048 }, // 下一名是神话英灵的几率：{0}% / 引魂
  2: { bg: 'hkzh_bg02', floor: 0x8a5230, tip: 30036053, name: 30036049 }, // 下一名是至尊英灵的几率：{0}% / 长明
  3: { bg: 'hkzh_bg03', floor: 0x2a2f5c, tip: 30036074, name: 30036075 }, // 下一名是至尊英灵的几率：{0}% / 归灵
};
const GUESTS = 3;
/** Times in ms: before the first card is turned over, between two cards, and after the last. */
const [COVERED, NEXT, TURNED] = [500, 110, 400];

const model = () => GameModules.ValhallaModel;
const held = (id: number): number => GameModules.ItemModel.GetItemCount(id);

/** Shows the price of summons after substitution. */
export function showCosts(items: readonly CostItem[], pool: number, times: number): void {
  // Without a row there are no costs and the items are hidden. With one cost and two items, the
  // second item takes no room.
  const row = poolRow(GameModules.Config, pool);
  const costs = row ? summonCosts(row, times, held) : [];
  for (const [i, item] of items.entries()) {
    Util.setIncludeInLayoutVisible(item, !!costs[i]);
    if (costs[i]) item.setPropData(costs[i]);
  }
}

interface Tab {
  id: number;
  name: number;
  isRed: boolean;
}

export interface ValhallaSummonTab extends ValhallaSummonTabSkin {}
export class ValhallaSummonTab extends ItemRenderer<Tab> {
  protected override dataChanged(): void {
    const { id, name, isRed } = this.data;
    // The tab shows the icon of the item that pays for a summon in its pool.
    const ticket = poolRow(GameModules.Config, id)?.cost.id ?? 0;
    this.nameLab.text = text(name);
    this.icon.source = GameModules.Config.AssetsConfig?.[ticket]?.icon ?? '';
    this.redPoint.visible = isRed;
  }
}

export interface ValhallaSummonPanel extends ValhallaSummonPanelSkin {}
/** Summons heroes from three pools. Small numbers are revealed here, large ones in a separate window. */
export class ValhallaSummonPanel extends BaseView {
  static override NAME = NAME;
  /** A summon is pending or its result is being shown. */
  static isAnimation = false;
  private pool = 1;
  /** The quality up to which heroes of the last summon were converted to crystals. */
  private turned = 0;
  /** Shows the result in a window, if the player leaves before all cards are turned. */
  private showRest: (() => void) | undefined;

  /** Storage key of the automatic dismantling: 0 its switch, 1 the quality. */
  static getKey(n: number): string {
    // User and server are part of the key, so accounts on the same device keep separate settings.
    return `VALHALLA_AUTO_DECOMPOSE_${n}_${UserInfo.UserID}_${UserInfo.ServerID}`;
  }

  static setIsAnimation(isBusy: boolean): void {
    // Change the flag through this method: the message carries the opposite value, with which the
    // observer in OnOpen locks and frees the tabs.
    ValhallaSummonPanel.isAnimation = isBusy;
    dispatch(MessageDef.VALHALLA_TAR_STATE, !isBusy);
  }

  static checkRedPoint(): boolean {
    // True if the held items pay for a single summon in at least one pool; the substitute currency
    // does not count.
    return valuesOf(GameModules.Config.ValhallaCallConfig).some(({ cost }) => held(cost.id) >= cost.count);
  }

  /** The quality up to which heroes are converted to crystals immediately. */
  private get upTo(): number {
    return this.decomposeBox.selected ? this.quality : 0;
  }

  private get quality(): number {
    // Only qualities listed in SPARED are accepted. A missing setting, or a text that is no
    // number, ends as 0, which keeps all heroes.
    const chosen = Number(storage.getItem(ValhallaSummonPanel.getKey(1)));
    return SPARED.includes(chosen) ? chosen : 0;
  }

  private get cells(): ValhallaSummonCell[] {
    return [...this.summonGroup.children] as ValhallaSummonCell[];
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this._AddClick(this.summonBtn0, () => this.summon(1));
    this._AddClick(this.summonBtn1, () => this.summon(MANY));
    this._AddClick(this.wishListBtn, () => openWindow(ValhallaWishListPanel, this.pool));
    this._AddClick(this.chanceBtn, this.showChances);
    this._AddClick(this.qualityBtn, this.chooseQuality);
    this._AddClick(this.tip2Btn, () =>
      CommonDescPop2.show({ textFlow: parseMarkup(text(ABOUT)), bindNode: this.tip2Btn }),
    );
    // The switch is stored apart from the quality, so turning it off does not lose the chosen
    // quality.
    this._AddClick(this.decomposeBox, () =>
      storage.setItem(ValhallaSummonPanel.getKey(0), this.decomposeBox.selected ? '1' : '0'),
    );
    this._AddItemClick(this.poolTabs, ({ item }) => this.choosePool((item as Tab).id));
    for (const cell of this.cells) this._AddClick(cell, () => cell.tell());
  }

  protected override OnOpen(): void {
    this.observe(MessageDef.VALHALLA_SUMMON_WIN, this.summonWin);
    this.observe(MessageDef.VALHALLA_INFO_UPDATE, this.updateUI);
    this.observe(MessageDef.VALHALLA_TAR_STATE, (isFree: boolean) => {
      this.poolTabs.touchChildren = isFree;
    });
    this.observe(`${MessageDef.ITEM_CHANGE_TYPE}1`, this.updateUI);
    this.decomposeBox.selected = storage.getItem(ValhallaSummonPanel.getKey(0)) === '1';
    // Comes after the observers, so that the tabs are freed, and before choosePool, which does
    // nothing while the flag is set.
    ValhallaSummonPanel.setIsAnimation(false);
    this.choosePool(1);
  }

  protected override OnClose(): void {
    ValhallaSummonPanel.setIsAnimation(false);
    // Leaving while the cards are being turned would hide the result, so it is shown in a reward
    // window. The function is cleared here and at the end of the turning, so the same result is
    // not shown twice.
    this.showRest?.();
    this.showRest = undefined;
  }

  protected override initRuleIcons(): void {
    this.addIconRule(this.limitPackageGroup, registry.get('ValhallaLimitPackageIconRule')!);
  }

  private choosePool(pool: number): void {
    // A change now would hide the cards while they are being turned.
    if (ValhallaSummonPanel.isAnimation) return;
    this.pool = pool;
    this.showCards(false);
    const best = poolRow(GameModules.Config, pool);
    const kinds = best ? kindsOf(GameModules.Config, bestOf(best)) : [];
    for (const [i, guest] of [this.guest0, this.guest1, this.guest2].entries()) {
      // Spreads the three figures evenly over the kinds: 8 kinds give the indexes 0, 2 and 5. With
      // 2 kinds they are 0, 0 and 1, so one hero appears twice.
      const id = kinds[Math.floor((i * kinds.length) / GUESTS)];
      showStanding(guest, rowOf(GameModules.Config, id)?.appearId);
    }
    dispatch(MessageDef.VALHALLA_SUMMON_TAG_CHANGE, pool);
    this.updateUI();
  }

  private showCards(shown: boolean): void {
    this.summonGroup.visible = shown;
    this.guestGroup.visible = !shown;
  }

  private updateUI(): void {
    const { pool } = this;
    const row = poolRow(GameModules.Config, pool);
    const look = POOLS[pool];
    // A pool without a row or a look leaves the panel as it was.
    if (!row || !look) return;
    const ids = Object.keys(GameModules.Config.ValhallaCallConfig ?? {}).map(Number);
    this.poolTabs.updateData(
      ids.flatMap((id): Tab[] => {
        // The ids are the keys of the pool settings, so a row is expected for each. A pool that is
        // not in POOLS gets no tab.
        const { cost } = poolRow(GameModules.Config, id)!;
        return POOLS[id] ? [{ id, name: POOLS[id].name, isRed: held(cost.id) >= cost.count }] : [];
      }),
    );
    this.poolTabs.selectedIndex = ids.indexOf(pool);
    this.bg.source = look.bg;
    this.floor.fillColor = look.floor;
    // The rate is in hundredths of a percent: 250 is shown as 2.5.
    this.tip2Lab.text = text(look.tip, model().getSummonRateShow(pool) / 100);
    const best = QualityUtil.getQualityName(bestOf(row));
    const left = untilSure(row, model().getSummonCount(pool));
    // If no number of summons guarantees the best quality, the number left is not finite and the
    // label is hidden.
    this.sureLab.visible = Number.isFinite(left);
    this.sureLab.text = say('{0}名之内，必有{1}英灵', left, best);
    const hasWishes = row.qualityId.length > 0;
    Util.setIncludeInLayoutVisible(this.wishListBtn, hasWishes);
    this.tipGroup.visible = hasWishes && !model().checkPoolWishIsSelected(pool);
    this.qualityBtn.label = upToText(this.quality);
    showCosts([this.costItem0], pool, 1);
    showCosts([this.costItem1, this.costItem2], pool, MANY);
  }

  private showChances(): void {
    const row = poolRow(GameModules.Config, this.pool);
    if (!row) return;
    // The rows follow callRateShow1, and callRateShow2 is only looked up, so a quality must be in
    // the first table to be listed.
    openWindow(
      'ShowChanceView2',
      Object.entries(row.callRateShow1).map(([quality, value1]) => ({
        quality: Number(quality),
        value1,
        value2: row.callRateShow2[Number(quality)],
        icon: 'item_hero_seal',
      })),
      '',
      [say('基础概率'), say('含保底概率')],
    );
  }

  private chooseQuality(): void {
    openDropDown(this.qualityBtn, {
      list: new PopupList(),
      host: this,
      entries: SPARED.map((quality) => ({ str: upToText(quality) })),
      selected: SPARED.indexOf(this.quality),
      up: true,
      choose: (index) => {
        // The index counts entries, so SPARED turns it back into a quality. A summon already sent
        // is not affected, as its limit is kept in turned.
        storage.setItem(ValhallaSummonPanel.getKey(1), String(SPARED[index]));
        this.updateUI();
      },
    });
  }

  // ---- summoning

  /** Asks for a confirmation if the tickets of the pool are not sufficient. */
  private summon(times: number): void {
    const row = poolRow(GameModules.Config, this.pool);
    if (!row) return;
    if (ValhallaSummonPanel.isAnimation) {
      tip(BUSY);
      return;
    }
    // Room is needed for HEROES heroes per summon, and this is checked before the price.
    if (model().checkBagIsFull(times * HEROES)) {
      const func = (): unknown => openWindow('ValhallaDecompose');
      UserWarn.ins().showCheckBox('ValhallaBagFull', text(FULL), { func }, null, 'checkBox', { title: text(NOTICE) });
      return;
    }
    const costs = summonCosts(row, times, held);
    // The part to be paid in the substitute currency, if there is one. Only then is the player
    // asked, and two costs mean that tickets are used up as well. With tickets alone, the summon
    // is sent at once.
    const [other] = costs.filter(({ id }) => id === row.diamondCost.id);
    if (other && !GameModules.ItemModel.checkItemEnough(other.id, other.count)) return;
    if (other) this.askFor(other, costs.length > 1, () => this.send(times));
    else this.send(times);
  }

  private askFor({ id, count }: Stack, hasTickets: boolean, func: () => void): void {
    UserWarn.ins().showItemCost(text(PAY), { func }, null, 'itemCost3', {
      itemId: id,
      itemCount: count,
      labDesc4: '',
      labDesc5: hasTickets ? text(FIRST_OWN) : '',
      allItemData: { costType: CostType.Prop, costId: id },
      warnWinType: 'ValhallaDiamondCostTip',
    });
  }

  private send(times: number): void {
    // Checked again, because the confirmation may be answered after another summon has started.
    if (ValhallaSummonPanel.isAnimation) return;
    const failed = (): void => ValhallaSummonPanel.setIsAnimation(false);
    // Stored before sending, since the player may change the box or the quality before the reply
    // arrives.
    this.turned = this.upTo;
    // The flag is set only if the model reports that the request went out; the callback clears it
    // again if the summon fails.
    if (model().sendValhallaSummon(this.pool, times, this.turned, failed)) ValhallaSummonPanel.setIsAnimation(true);
  }

  private summonWin(results: readonly SummonedHero[]): void {
    const shown = resultsOf(results, this.turned);
    // A longer result does not fit the cards here. This path does not clear isAnimation, so the
    // summon callback given to the window is refused with a tip until setIsAnimation(false) has
    // been called.
    if (shown.length > HEROES) {
      GameModules.SoundManager?.PlayEffect('effect_valhalla_25summon_mp3');
      whenFree(() => openWindow(ValhallaSummonResultView, shown, this.pool, (times: number) => this.summon(times)));
      return;
    }
    this.AddTimer(COVERED, 1, () => void GameModules.SoundManager?.PlayEffect('effect_open_mp3'));
    this.showCards(true);
    // Converted heroes are listed as the materials they became, the others with a count of 1 if
    // none is given.
    this.showRest = () =>
      GetRewardView.OpenWithItems(shown.map(({ id, count = 1, decomposeData }) => decomposeData ?? { id, count }));
    for (const [i, cell] of this.cells.entries()) {
      cell.visible = !!shown[i];
      if (!shown[i]) continue;
      // The data must be set before cover: drawing it shows the hero face up, and cover then hides
      // him.
      cell.data = shown[i];
      cell.cover();
      // The cards start to turn at 500, 610, 720 ms and so on.
      TimerManager.ins().doTimer(COVERED + i * NEXT, 1, () => cell.ShowSoulCard(), cell);
    }
    const end = (): void => {
      this.showRest = undefined;
      ValhallaSummonPanel.setIsAnimation(false);
      GameModules.GuideUtil?.continueGuide();
    };
    // The last card starts at COVERED + (HEROES − 1) × NEXT, so the end comes 110 + 400 = 510 ms
    // after it. Turning takes 170 ms and the change into crystals 140 ms, which leaves 200 ms. If
    // those animations get longer, TURNED has to grow with them.
    TimerManager.ins().doTimer(COVERED + HEROES * NEXT + TURNED, 1, end, this);
  }

  GetGuideTarget(): Record<number, DisplayObject | undefined> {
    return { 1: this.summonBtn0, 3: this.wishListBtn };
  }
}

/**
 * Quality 0 has no entry of its own to look up: it gets the text for keeping all heroes.
 */
const upToText = (quality: number): string => (quality ? text(UP_TO[quality]) : say('全部留下'));
