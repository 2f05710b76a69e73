/*
 * Runs a shop window where the player buys one of three cabinets, looks through them first, swaps
 * the batch, or buys whole batches in a loop. Data stays in CuriosModel: the window reads its shop
 * cache and curiosData, sends requests through it and redraws when the reply arrives. A purchase
 * passes from buy or toggleAuto to summon, which checks the price and may ask a question, then to
 * send, and on success to showOne or showAll, which finish with renew. The flag isBusy is set
 * before a request and covers its animation, and isTurnAuto keeps the loop going from batch to
 * batch.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { chain, scale } from '../../core/effects/chain';
import { DisplayUtils } from '../../core/effects/DisplayUtils';
import { FlyIconAnimHelper } from '../../core/effects/FlyIconAnimHelper';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { say } from '../../core/text/say';
import { text, tip } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { type DisplayObject, Ease, storage, Tween } from '../../engine';
import { CommonDescPop } from '../../ui/popups/bubbles/CommonDescPop';
import { GetRewardView } from '../../ui/popups/rewards/GetRewardView';
import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import { askInTurn } from '../../ui/popups/warn/questions';
import type { Stack } from '../../ui/rows';
import { QualityUtil } from '../../ui/values/QualityUtil';
import { openWindow } from '../../ui/windows';
import type { Summoned } from './CuriosModel';
import { CuriosNewCardPanel } from './CuriosNewCardPanel';
import { CuriosAutoBagPanel, CuriosShowChancePanel } from './MarketPanels';
import type { ShopCache } from './messages';
import { type CuriosShopRow, composeCount, RESOURCE, rowOf } from './rules';
import type { CurioCabinet } from './ShopCabinets';
import { oneOf, type ShopSounds, soundsOf } from './shopSounds';

const NO_CABINET = 30038324; // 请先选一只柜子
const IS_SEEN = 30038325; // 三只柜子都已看透，放心挑吧
const EYE_HELP = 30038326; // 每开一柜，慧眼便充盈一成。充满后可看透三只柜子中物品的品质与种类；若不中意，还…
const ASK_EYE = 30038343; // 这只柜子里没有最好的那件，确定要开它吗？
const STOPPED = 30038335; // 已停止连开
const BAG_IS_FULL = 30038344; // 临时行囊已满，请先取出
const BUSY = 30038345; // 掌柜正在忙，稍等片刻
const ASK_PASS = 30038346; // 确定放弃这三柜，换上一批新的吗？
const ASK_POOR = 30038347; // 这一批里没有传说及以上的好物，确定要用慧眼吗？
const ASK_AUTO = 30038349; // 连开会一次买下三只柜子，并接着开下去，直到临时行囊装满。所得都存在临时行囊中。…
const EYE_EMPTY = 30038341; // 慧眼还未充盈
const BAG_FILLED = 30038337; // 临时行囊已满，连开停下了
const EYE_FILLED = 30038353; // 慧眼已充盈，连开停下了
const EYE_FULL = 10_000;
/** Minimum quality for recommending a reveal, and for a special presentation. */
const [GOOD, GREAT] = [5, 6];
/** Windows offered if the price cannot be paid, and interval of the texts in ms. */
const [QUICK_BUY, PACK] = [-3, 14];
const TALK_EVERY = 4000;
/**
 * An automatic purchase takes the whole batch, so summon multiplies the price by this number.
 */
const CABINETS = 3;
/**
 * Text colours of the bag button: below the limit, and from the limit upwards.
 */
const [INK, FULL] = [0x2f2a24, 0xc73c38];
const ICON = { width: 88, height: 88 };

export interface CuriosShopPanel extends CuriosShopPanelSkin {}
/** A shop with three cabinets, of which the player can buy one: `openWindow('CuriosShopPanel', shop)`. */
export class CuriosShopPanel extends BaseEuiView {
  static override IS_FULL = true;
  private shopId = 0;
  private selectIndex = 0;
  /** A request is pending or its animation is running. */
  private isBusy = false;
  /**
   * Automatic buying is on. Clearing it cancels nothing already sent: the current batch still
   * plays to its end, and then goOn buys no more.
   */
  private isTurnAuto = false;
  /** Goods of the opened cabinet, until its animation has shown them. */
  private unshown: RewardInfo | undefined;
  /** Whether the player already knows that the eye is full. */
  private knowsEye = false;
  /** Whether the player was already reminded of the bag. */
  private isReminded = false;

  static override openCheck(shop: unknown): boolean {
    // An argument that is not a number passes here, and OnOpen then closes the window if it finds
    // no configuration for it.
    return typeof shop !== 'number' || GameModules.CuriosModel.checkShopIsUnlock(shop, true);
  }

  private get row(): CuriosShopRow | undefined {
    return GameModules.Config.CuriosShopConfig?.[this.shopId];
  }

  private get cabinets(): CurioCabinet[] {
    // The order matters: an index here is also the index into cacheList and into the result of a
    // purchase.
    return [this.cabinet0, this.cabinet1, this.cabinet2];
  }

  private get cache(): ShopCache {
    return GameModules.CuriosModel.getShopCache(this.shopId);
  }

  /** Whether a request is pending, also one from an earlier visit to the shop. */
  private get isLocked(): boolean {
    return this.isBusy || GameModules.CuriosModel.isTrading;
  }

  private get limit(): number {
    // Without a configured limit this is 0, and since a count of 0 already reaches it, automatic
    // buying is refused.
    return GameModules.Config.CuriosBaseConfig?.openQuickLim ?? 0;
  }

  private get skipKey(): string {
    return `${Util.getUserSerialInfo()}CURIOS_SKIP`;
  }

  protected override initUI(): void {
    this._AddClick(this.closeBtn, this.goOut);
    this._AddClick(this.buyBtn, this.buy);
    this._AddClick(this.autoBtn, this.toggleAuto);
    this._AddClick(this.eyeGroup, this.useEye);
    this._AddClick(this.eyeHelpBtn, () => CommonDescPop.show({ descText: text(EYE_HELP), bindNode: this.eyeHelpBtn }));
    this._AddClick(this.passBtn, this.giveUp);
    this._AddClick(this.bagBtn, this.openBag);
    this._AddClick(this.chanceBtn, () => openWindow(CuriosShowChancePanel, this.shopId));
    this._AddChange(this.skipBox, () => storage.setItem(this.skipKey, this.skipBox.selected ? '1' : '0'));
    // Checks isBusy and not isLocked, so a request left from an earlier visit does not block
    // choosing a cabinet.
    for (const [i, cabinet] of this.cabinets.entries()) this._AddClick(cabinet, () => !this.isBusy && this.select(i));
  }

  protected override initRuleIcons(): void {
    this.addIconRule(this.firstRechargeGroup, registry.get('CuriosFirstChargeIconRule')!);
    this.addIconRule(this.limitPackageGroup, registry.get('CuriosLimitPackageIconRule')!);
  }

  protected override OnOpen(shop: number): void {
    // Must come first, because row, cache and the sounds are looked up by this id.
    this.shopId = shop;
    if (!this.row) {
      this.CloseSelf();
      return;
    }
    this.observe(MessageDef.CURIOS_AUTO_BAG_DECOMPOSE, () => this.refresh());
    // The reply to a request from an earlier visit changes the cabinets.
    this.observe(MessageDef.CURIOS_EYE_UPDATE, () => !this.isBusy && this.refresh(true));
    // After a reconnection, use the server's state.
    this.observe(MessageDef.CURIOS_INFO_UPDATE, () => {
      // Clearing isBusy also ends a running animation, because wait then returns false at its next
      // step. The goods it had not shown yet appear through tellUnshown instead.
      this.isTurnAuto = this.isBusy = false;
      this.tellUnshown();
      this.refresh(true);
    });
    // Only a stored '1' counts as selected, so a player without a stored choice sees the full
    // animation.
    this.skipBox.selected = storage.getItem(this.skipKey) === '1';
    this.banner.source = this.row.bgBanner;
    this.currency.data = { itemId: this.row.cost.id };
    this.chanceBtn.visible = !!this.row.rateShow;
    // The bag of the main screen may be where this window shows the money.
    FlyIconAnimHelper.updateBindBagBtn(this.bagGroup);
    this.select(0);
    this.refresh(true);
    this.talk();
    this.AddTimer(TALK_EVERY, 0, this.talk);
    GameModules.SoundManager?.LoadEffectAsyncWithSceneId?.(5134);
    this.sound(({ enter }) => enter);
  }

  /** Plays a sound of the current shop. */
  private sound(which: (sounds: ShopSounds) => string): void {
    GameModules.SoundManager?.PlayEffect(which(soundsOf(this.shopId)));
  }

  protected override OnClose(): void {
    // A purchase may still be pending here. Its reply finds the window closed and skips the
    // animation, and no further batch is bought.
    this.isTurnAuto = false;
    FlyIconAnimHelper.updateBindBagBtn(null);
    this.tellUnshown();
  }

  private tellUnshown(): void {
    const { unshown } = this;
    // Cleared before the popup opens, so that a reconnection followed by closing does not present
    // the same goods twice.
    this.unshown = undefined;
    GetRewardView.Open(unshown);
  }

  /** Shows the next text of the shop's owner. */
  private talk(): void {
    const { recordPlayIdx: at } = GameModules.CuriosModel;
    const lines = this.row?.talk ?? [];
    // Also protects the next step, where a remainder by 0 would give NaN as the index.
    if (!lines.length) return;
    const index = (at[this.shopId] ?? 0) % lines.length;
    // The counter is kept in the model, so the texts continue where the last visit ended. With 3
    // lines, a stored 3 gives index 0, shows the first line and stores 1.
    at[this.shopId] = index + 1;
    this.talkLab.text = text(lines[index]);
    Tween.get(this.talkGroup, { override: true }).set({ scaleX: 0.8, scaleY: 0.8 }).to({ scaleX: 1, scaleY: 1 }, 160);
  }

  private select(index: number): void {
    this.selectIndex = index;
    for (const [i, cabinet] of this.cabinets.entries()) cabinet.setSelected(i === index);
  }

  /** `isNew`: animates new cabinets, with the known information about their contents. */
  private refresh(isNew = false): void {
    const { curiosData } = GameModules.CuriosModel;
    const { cacheList, maxQuality } = this.cache;
    const [shows, held] = [Util.setIncludeInLayoutVisible, curiosData?.cacheRewardCount ?? 0];
    const xray = curiosData?.xray ?? 0;
    this.bestLab.text = maxQuality ? QualityUtil.getQualityName(maxQuality) : '';
    if (maxQuality) QualityUtil.setLabelQualityStyle(this.bestLab, maxQuality);
    this.bestImg.source = maxQuality ? ResDataPath.GetQualityIconBg(maxQuality) : '';
    this.eyeBar.maximum = EYE_FULL;
    this.eyeBar.value = Math.min(EYE_FULL, xray);
    // Rounds down, so 100% appears only when the eye is really full: 2,550 shows 25% and 9,999
    // shows 99%.
    this.eyeBar.labelFunction = () =>
      cacheList ? say('已看透') : `${Math.floor(Math.min(1, xray / EYE_FULL) * 100)}%`;
    // A full eye is marked only while it is of use, that is, until this batch has been seen
    // through.
    this.eyeRed.visible = xray >= EYE_FULL && !cacheList;
    // Passing is offered only for a batch whose contents are known, and not while the loop is
    // buying.
    shows(this.passBtn, !!cacheList && !this.isTurnAuto);
    // Visible during the loop even when empty, because showAll lets the goods fly to this button.
    shows(this.bagBtn, this.isTurnAuto || held > 0);
    this.bagBtn.label = `${say('临时行囊')} ${held}/${this.limit}`;
    this.bagBtn.labelDisplay!.textColor = held >= this.limit ? FULL : INK;
    this.autoBtn.label = this.isTurnAuto ? say('停止') : say('连开三柜');
    const { id, count } = this.row!.cost;
    this.costItem.setPropData({ id, count });
    // Without isNew the cabinets stay as they are, so an update of the bag or the end of the loop
    // cannot close them in the middle of an animation.
    if (!isNew) return;
    for (const [i, cabinet] of this.cabinets.entries())
      if (cacheList?.[i]) cabinet.hint(cacheList[i]);
      else cabinet.close();
  }

  // ---- player actions

  private goOut(): void {
    if (this.isTurnAuto) this.stopAuto();
    const isWaiting = !!GameModules.CuriosModel.curiosData?.cacheRewardCount;
    // With goods in the bag, the first attempt to leave opens the bag instead. The reminder is
    // given once, and the next attempt closes the window.
    if (!isWaiting || this.isReminded) {
      this.CloseSelf();
      return;
    }
    this.isReminded = true;
    this.openBag();
  }

  private openBag(): void {
    if (this.isTurnAuto) this.stopAuto();
    openWindow(CuriosAutoBagPanel);
  }

  /** Enables the window after an animation, refusal or timeout. */
  private readonly free = (): void => {
    this.isBusy = false;
  };

  private useEye(): void {
    const { CuriosModel: model } = GameModules;
    // A maxQuality of 4 leads to a warning that the eye may be wasted, while from 5 upwards the
    // entry in the list of questions is false.
    const { cacheList, maxQuality } = this.cache;
    if (this.isLocked) tip(BUSY);
    else if (cacheList) tip(IS_SEEN);
    else if ((model.curiosData?.xray ?? 0) < EYE_FULL) tip(EYE_EMPTY);
    else
      askInTurn([maxQuality < GOOD && { text: text(ASK_POOR), key: 'CuriosXyNotUseBoodQuality' }], () => {
        // Checked again, because another request may have started while the question was open.
        if (this.isLocked) return;
        this.isBusy = true;
        const seen = (): void => {
          this.free();
          if (!this.m_IsOpen) return;
          this.refresh(true);
          chain(this.eyeImg, [
            [5, scale(1.3), Ease.quadOut],
            [8, scale(1), Ease.sineInOut],
          ]);
        };
        // Both functions are arrow functions, so they keep their `this` when the model calls them.
        model.sendUseEye(this.shopId, seen, this.free);
      });
  }

  private giveUp(): void {
    if (this.isLocked) tip(BUSY);
    else
      askInTurn([{ text: text(ASK_PASS), key: 'CuriosGiveUpTip' }], () => {
        if (this.isLocked) return;
        this.isBusy = true;
        // Both ways clear isBusy, since renew calls free itself. A closed window is not redrawn.
        const anew = (): void => (this.m_IsOpen ? this.renew() : this.free());
        GameModules.CuriosModel.sendpass(this.shopId, anew, this.free);
      });
  }

  private buy(): void {
    if (this.isLocked || this.isTurnAuto) tip(BUSY);
    else this.summon(false);
  }

  private toggleAuto(): void {
    const { curiosData } = GameModules.CuriosModel;
    // Comes before the check of the lock, so that the player can stop the loop while a batch is
    // pending or being shown.
    if (this.isTurnAuto) {
      this.stopAuto(STOPPED);
      return;
    }
    if ((curiosData?.cacheRewardCount ?? 0) >= this.limit) tip(BAG_IS_FULL);
    else if (this.isLocked) tip(BUSY);
    else
      askInTurn([{ text: text(ASK_AUTO), key: 'CuriosAutoSummonTip' }], () => {
        if (this.isLocked || this.isTurnAuto) return;
        // If the eye is full from the start, its being full is no news, and goOn does not stop the
        // loop for it. Otherwise the loop stops once when the eye fills.
        this.knowsEye = (GameModules.CuriosModel.curiosData?.xray ?? 0) >= EYE_FULL;
        // Set before summon, because a request that fails at once calls stopAuto, and setting it
        // afterwards would turn the loop on again.
        this.isTurnAuto = true;
        if (!this.summon(true)) this.stopAuto();
        else this.refresh();
      });
  }

  private stopAuto(why?: number): void {
    this.isTurnAuto = false;
    if (why) tip(why);
    // Redraws without isNew, so cabinets that are still being shown stay open.
    if (this.m_IsOpen) this.refresh();
  }

  /** Buys the selected cabinet, or all. Returns false if the player cannot pay. */
  private summon(isAuto: boolean): boolean {
    const { cost } = this.row!;
    const { cacheList, maxQuality } = this.cache;
    if (!isAuto && this.selectIndex < 0) {
      tip(NO_CABINET);
      return false;
    }
    // At a price of 100, one cabinet costs 100 and an automatic purchase 300.
    const count = cost.count * (isAuto ? CABINETS : 1);
    const { CuriosModel: model, ItemModel: items } = GameModules;
    // Sends the player to the free boxes before any purchase is offered. With 250 held and 300
    // needed, the hint appears if at least one box can be opened.
    if (cost.id === RESOURCE && items.GetItemCount(RESOURCE) < count && model.openableBoxes) {
      tip(() => say('{0}不足，街上的宝匣里还有一些，先去领取吧', ResDataPath.GetItemNameById(RESOURCE)));
      return false;
    }
    if (!items.checkItemEnough(cost.id, count, true, QUICK_BUY, PACK, this.shopId)) return false;
    // Possible only when the contents are known. If the best quality of the batch is 6 and the
    // selected cabinet holds only 4 and 5, the player is asked first.
    const isPoor = !isAuto && cacheList && !cacheList[this.selectIndex]?.some(({ quality }) => quality === maxQuality);
    askInTurn([isPoor && { text: text(ASK_EYE), key: 'CuriosXyEyeTip' }], () => this.send(isAuto));
    // Means that the price can be paid, not that anything was bought: the player may still decline
    // the question, or the request may fail.
    return true;
  }

  private send(isAuto: boolean): void {
    if (this.isLocked) return;
    this.isBusy = true;
    // Kept for the reply, so that the animation runs on the cabinet that was requested.
    const index = this.selectIndex;
    const failed = (): void => {
      this.free();
      if (isAuto) this.stopAuto();
    };
    const done = (news: Summoned): void => {
      // Servers may send the complete data before the reply, which ends the waiting.
      this.isBusy = true;
      // Automatic purchases are collected in a bag, which the player opens later.
      if (!isAuto) this.unshown = news.reward;
      // With the window closed there is nothing to animate, so the goods of a single purchase go
      // straight to the reward popup.
      if (this.m_IsOpen) void (isAuto ? this.showAll(news) : this.showOne(news, index));
      else {
        this.free();
        this.tellUnshown();
      }
    };
    // A request that is not accepted is treated like a refusal. Otherwise isBusy would remain set
    // and block the window.
    if (!GameModules.CuriosModel.sendSummon(this.shopId, index, isAuto, done, failed)) failed();
  }

  // ---- animations

  /** Returns false if the window was closed or reopened meanwhile. */
  private async wait(ms: number): Promise<boolean> {
    await new Promise<void>((resolve) => Tween.get({}).wait(ms).call(resolve));
    // A reconnection clears isBusy as well. Callers must return at once on false, because the
    // state has been reset behind them.
    return this.m_IsOpen && this.isBusy;
  }

  /** Animation: the cabinet opens, its content is collected, the others reveal theirs, and new ones appear. */
  private async showOne({ result, fresh }: Summoned, index: number): Promise<void> {
    // Read once, so that a change of the box does not alter a running animation. The pauses add up
    // to 900 ms when skipping and 3,200 ms otherwise, plus 350 ms for great goods and the time for
    // new cards.
    const isQuick = this.skipBox.selected;
    const goods = result[index];
    const chosen = this.cabinets[index];
    const curio = ({ id }: Stack) => rowOf(GameModules.Config, id);
    this.sound(({ draw }) => draw);
    if (!isQuick) {
      chosen.shake();
      if (!(await this.wait(300))) return;
    }
    for (const [i, cabinet] of this.cabinets.entries()) if (isQuick || i === index) cabinet.open(result[i]);
    if (!(await this.wait(isQuick ? 450 : 900))) return;
    // The open cabinet has now shown the goods. Before this point, closing the window still
    // presents them in the popup.
    this.unshown = undefined;
    // Collects places, not goods: qualities 5, 6 and 6 give [1, 2], and two places select the
    // sounds for a double find. Goods that are not curios count as 0.
    const great = goods.flatMap((one, place) => ((curio(one)?.quality ?? 0) >= GREAT ? [place] : []));
    if (great.length) {
      this.sound((sounds) => oneOf(great.length > 1 ? sounds.twice : sounds.great));
      DisplayUtils.shakeIt(this.cabinetGroup, 10, 100, 2);
      for (const place of great) chosen.celebrate(place);
      if (!(await this.wait(350))) return;
    }
    // An id is removed with its first card, so of two copies of a new curio the first gets the
    // card and the second becomes pieces.
    const cards = new Set(fresh);
    for (const [place, one] of goods.entries()) {
      const row = curio(one);
      if (!row) continue;
      if (cards.delete(one.id)) await CuriosNewCardPanel.present(one, chosen.slotOf(place));
      // Duplicates become pieces.
      else chosen.slotOf(place).become({ id: row.pieceID, count: composeCount(GameModules.Config, row) });
    }
    if (!(await this.wait(isQuick ? 100 : 500))) return;
    for (const [place, one] of goods.entries()) FlyIconAnimHelper.flyToBagAnim([one], chosen.slotOf(place));
    chosen.slotGroup.alpha = 0.4;
    if (!isQuick) {
      // The other cabinets reveal their goods only now, after the chosen ones were collected. When
      // skipping, they were already opened together.
      for (const [i, other] of this.cabinets.entries()) if (i !== index) other.open(result[i]);
      if (!(await this.wait(1500))) return;
    } else if (!(await this.wait(350))) return;
    this.renew();
  }

  /** Animation of an automatic purchase of all cabinets. Repeats unless a condition stops it. */
  private async showAll({ result }: Summoned): Promise<void> {
    this.sound(({ draw }) => draw);
    for (const [i, cabinet] of this.cabinets.entries()) cabinet.open(result[i]);
    if (!(await this.wait(900))) return;
    for (const [i, cabinet] of this.cabinets.entries())
      for (const [place, one] of result[i].entries()) this.fly(one, cabinet.slotOf(place), this.bagBtn);
    if (!(await this.wait(600))) return;
    // Must precede goOn: renew clears isBusy, and with it still set send would return without
    // buying, leaving the loop switched on but idle.
    this.renew();
    this.goOn();
  }

  private goOn(): void {
    const { cacheRewardCount = 0, xray = 0 } = GameModules.CuriosModel.curiosData ?? {};
    // The player may have stopped the loop during the animation.
    if (!this.isTurnAuto) return;
    // The count can exceed the limit, because a batch is bought whole: with a limit of 100 and 99
    // held, three more cabinets are still opened.
    if (cacheRewardCount >= this.limit) this.stopAuto(BAG_FILLED);
    else if (!this.knowsEye && xray >= EYE_FULL) {
      this.knowsEye = true;
      this.stopAuto(EYE_FILLED);
    } else if (!this.summon(true)) this.stopAuto(STOPPED);
  }

  private renew(): void {
    this.sound(({ anew }) => anew);
    // Unlocks first, then redraws from the cache, which by now describes the next batch.
    this.free();
    this.refresh(true);
    chain(this.bestSpot, [
      [0, scale(5)],
      [2, scale(0.8), Ease.quadInOut],
      [1, scale(0.6), Ease.quadInOut],
      [2, scale(1.2), Ease.quadInOut],
      [3, scale(1)],
    ]);
  }

  private fly({ id, count }: Stack, from: DisplayObject, to: DisplayObject): void {
    // Caps the stack but not the number: a count of 50 passes 50 as num and 3 as stack, a count of
    // 2 passes 2 for both.
    const stack = Math.min(3, count);
    FlyIconAnimHelper.onePosToOtherPos(from, to, { iconName: ResDataPath.GetImgByID(id), num: count, stack, ...ICON });
  }

  GetGuideTarget(): Record<number, DisplayObject> {
    return { 1: this.buyBtn, 2: this.eyeGroup, 3: this.cabinet1 };
  }
}
