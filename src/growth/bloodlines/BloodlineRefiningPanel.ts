/*
 * Shows the selected bloodline with its attribute slots, star score and prices, and asks the
 * server to refine it or to undo the result. The two main buttons check the conditions and send a
 * request; the view changes when the observed messages arrive. There are two ways to update it:
 * refresh rewrites everything, while showState leaves the slots alone, so that the result handlers
 * can compare old and new slots and animate the difference. The selection is the static curUid of
 * BloodlineDetailPanel, so the bloodline is looked up again for each use.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { say } from '../../core/text/say';
import { text, tip } from '../../core/text/words';
import { TimerManager } from '../../core/timers/TimerManager';
import { UIUtils } from '../../core/ui/UIUtils';
import { Util } from '../../core/util/Util';
import { BaseView } from '../../core/view/BaseView';
import { type DisplayObject, Ease, Tween } from '../../engine';
import { askInTurn } from '../../ui/popups/warn/questions';
import { showStanding } from '../../ui/spine';
import { openWindow } from '../../ui/windows';
import { BloodlineDetailPanel } from './BloodlineDetailPanel';
import type { BloodlineData } from './BloodlineModel';
import { type BloodlineRefiningItem, placesOf } from './BloodlineRefiningItem';
import { BloodlineSpecialRefiningPanel } from './BloodlineSpecialRefiningPanel';
import { BloodlineStarScorePanel } from './BloodlineStarScorePanel';
import { tierText } from './describe';
import {
  AMBER,
  backCost,
  isFull,
  RARE_STAR,
  refineCost,
  rowOf,
  SPECIAL_FROM,
  type TierProgress,
  TREASURED_STAR,
} from './rules';

const ABOUT_LUCK = 36;
const NOT_FULL = 30036629; // 属性全部填满后才能归元
const LOSES_RARE = 30036640; // 有宝级以上的属性没有上锁，归元后将会散去，确定继续吗？
const LOSES_TREASURES = 30036628; // 其中还有仙级以上的珍贵属性，散去后无法找回，确定归元吗？
/** The theme of packs that are offered when essence is missing. */
const PACKS = 11;
/** Delay between two removed attributes, and display time of a new tier, in ms. */
const [APART, STAYS] = [200, 1000];

/**
 * Progress before and after a result. The panel announces a tier only if curTier differs between
 * the two.
 */
interface Change {
  lastTierData: TierProgress;
  curTierData: TierProgress;
}

/**
 * Merges the skin's members, such as placeGroup and refineBtn, into the class for the type
 * checker; this creates no fields at run time.
 */
export interface BloodlineRefiningPanel extends BloodlineRefiningPanelSkin {}
/** Refines the attributes of a bloodline, and can undo a result. */
export class BloodlineRefiningPanel extends BaseView {
  static override get NAME(): string {
    return say('淬炼');
  }
  /**
   * Slot renderers in display order. Index i shows entry i of placesOf(bloodline), and the place
   * in a result message is used as the same index.
   */
  private places: BloodlineRefiningItem[] = [];

  /** Whether the equipped bloodline has a free slot and the player can pay for refining. */
  static checkRedPoint(): boolean {
    const { BloodlineModel: model, ItemModel: items } = GameModules;
    const worn = model.getBloodlineDataByUid(model.getCurWearUId());
    const cost = worn && refineCost(GameModules.Config, worn);
    return !!cost && items.checkItemEnough(cost.id, cost.count, false);
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    // The copy fixes the order of the slots, whatever happens to the child list of the group
    // later.
    this.places = [...this.placeGroup.children] as BloodlineRefiningItem[];
    const openScores = () => openWindow(BloodlineStarScorePanel, BloodlineDetailPanel.curUid);
    this._AddClick(this.tierGroup, openScores);
    this._AddClick(this.luckHelpBtn, () => GameModules.UserTips.showHelpContent(ABOUT_LUCK));
    this._AddClick(this.refineBtn, this.refine);
    this._AddClick(this.backBtn, this.takeBack);
    this._AddClick(this.specialBtn, () => openWindow(BloodlineSpecialRefiningPanel, BloodlineDetailPanel.curUid));
    // The selection is stored before refreshing, because refresh finds the bloodline through
    // curUid.
    this.strip.choose = (uid) => {
      BloodlineDetailPanel.curUid = uid;
      this.refresh(false);
    };
  }

  protected override OnOpen(): void {
    this.observe(MessageDef.BLOODLINE_REFINING_ADD_UPDATE, this.added);
    // This message carries its values in another order, so they are rearranged for the shared
    // handler.
    this.observe(MessageDef.BLOODLINE_SPECIAL_REFINING_UPDATE, (uid, place, change) => this.added(change, place, uid));
    this.observe(MessageDef.BLOODLINE_REFINING_BACK_UPDATE, this.takenBack);
    this.observe(MessageDef.BLOODLINE_REFINING_LOCK_UPDATE, () => this.refresh(false));
    this.observe(MessageDef.BLOODLINE_INFO_UPDATE, () => this.refresh());
    // The banner has to start hidden, since tellTier sets up its entrance only for a hidden one.
    this.levelUpTierGr.visible = false;
    this.refresh();
  }

  /**
   * Leaves the slots out, so a change of the player's data doesn't cut off a slot animation.
   */
  protected override playerChanged(): void {
    this.showState();
  }

  protected override initRuleIcons(): void {
    this.addIconRule(this.limitPackageGroup, registry.get('BloodlineRefiningLimitPackageIconRule')!);
  }

  private get bloodline(): BloodlineData | null {
    return GameModules.BloodlineModel.getBloodlineDataByUid(BloodlineDetailPanel.curUid);
  }

  private refresh(scrolls = true): void {
    // Comes before the lookup below, which depends on curUid.
    BloodlineDetailPanel.setCurUid();
    const { bloodline } = this;
    this.showState(scrolls);
    // The bar moves only after a change of the same bloodline.
    this.starBar.setValueNow(this.starBar.value);
    if (!bloodline) return;
    showStanding(this.spine, rowOf(GameModules.Config, bloodline)?.appearId);
    // Relies on placeGroup having at least as many children as placesOf returns entries; a missing
    // one would throw here.
    for (const [i, place] of placesOf(bloodline).entries()) this.places[i].data = place;
  }

  /** Updates everything except the slots, which may be animated. */
  private showState(scrolls = false): void {
    const { bloodline } = this;
    this.strip.show(BloodlineDetailPanel.curUid, scrolls, BloodlineRefiningPanel.checkRedPoint());
    if (!bloodline) return;
    const { luck, tierLv, nextScore, starScore } = bloodline;
    this.luckLab.text = String(luck);
    this.tierCell.data = { tier: tierLv };
    // The score can exceed the goal, so it is capped: with 130 points and a goal of 100 the bar
    // shows 100 of 100.
    Object.assign(this.starBar, { maximum: nextScore, value: Math.min(starScore, nextScore) });
    this.showCosts();
  }

  private showCosts(): void {
    const { bloodline } = this;
    if (!bloodline) return;
    const cost = refineCost(GameModules.Config, bloodline);
    this.refineCost.visible = !!cost;
    if (cost) this.refineCost.setPropData(cost);
    Util.setGray(this.refineBtn, !cost);
    UIUtils.ShowRedPoint(this.refineBtn, bloodline.isOutbound && BloodlineRefiningPanel.checkRedPoint());
    // The undo price appears only for a full bloodline, but the button turns grey only if there is
    // no price at all. In between, a tap leads to the NOT_FULL tip in takeBack.
    const { cost: back, isNone } = this.backPrice(bloodline);
    const isPaid = !isNone && isFull(GameModules.Config, bloodline);
    this.backCost.visible = isPaid;
    if (isPaid) this.backCost.setPropData(back);
    Util.setGray(this.backBtn, isNone);
    const ambers = GameModules.ItemModel.GetItemCount(AMBER);
    // Refining a single attribute is offered from a certain quality on, and only while the player
    // owns at least one amber.
    this.specialGroup.visible = bloodline.quality >= SPECIAL_FROM && ambers > 0;
    this.amberLab.text = String(ambers);
  }

  /** Price in coins, or in jade if they are missing. Without a price there is nothing to remove. */
  private backPrice(bloodline: BloodlineData) {
    const { plain, diamond, stars } = backCost(GameModules.Config, bloodline);
    // Jade replaces coins only if the coins are short and a jade price exists. With a price of 500
    // coins or 20 jade, a player with 300 coins gets the jade price. Without a jade price the coin
    // price stays, and takeBack stops at its own check.
    const isShort = !!plain.count && !GameModules.ItemModel.checkItemEnough(plain.id, plain.count, false);
    const useDiamond = isShort && !!diamond.count;
    return { cost: useDiamond ? diamond : plain, useDiamond, stars, isNone: !plain.count && !diamond.count };
  }

  // ---- player actions

  private refine(): void {
    const { bloodline } = this;
    if (!bloodline) return;
    const cost = refineCost(GameModules.Config, bloodline);
    // refineCost gives no cost once nothing can be filled, so a missing cost is answered with a
    // tip and nothing is sent.
    if (!cost) tip(say('属性已经填满，归元后可以重新淬炼'));
    else if (GameModules.ItemModel.checkItemEnough(cost.id, cost.count, true, 1, PACKS))
      GameModules.BloodlineModel.sendRefining(bloodline.uid);
  }

  private takeBack(): void {
    const { bloodline } = this;
    if (!bloodline) return;
    if (!isFull(GameModules.Config, bloodline)) {
      tip(NOT_FULL);
      return;
    }
    // The price is worked out anew at the tap, because the player's coins decide which currency is
    // used. The same useDiamond goes to the server as 0 for coins or 1 for jade.
    const { cost, useDiamond, stars, isNone } = this.backPrice(bloodline);
    if (isNone || !GameModules.ItemModel.checkItemEnough(cost.id, cost.count)) return;
    // The best star decides the number of questions: none below RARE_STAR, one from there, and a
    // second one from TREASURED_STAR. An empty list gives -Infinity and so no question.
    const best = Math.max(...stars);
    askInTurn(
      [
        best >= RARE_STAR && { text: text(LOSES_RARE), key: 'BloodlineRefiningHighres' },
        best >= TREASURED_STAR && { text: text(LOSES_TREASURES), key: 'BloodlineRefiningHighres_2 ' },
      ],
      () => GameModules.BloodlineModel.sendBackRefining(bloodline.uid, Number(useDiamond)),
    );
  }

  // ---- results

  /** The player may have selected another bloodline; then only the list above changes. */
  private added(change: Change, place: number, uid: number): void {
    const { bloodline } = this;
    // Must not be refresh: that would write the new data into the slot before its animation
    // starts.
    this.showState(true);
    if (bloodline?.uid !== uid) return;
    this.places[place]?.playRefiningAnim(placesOf(bloodline)[place]);
    this.tellTier(change);
  }

  private takenBack(change: Change, uid: number): void {
    const { bloodline } = this;
    this.showState(true);
    if (bloodline?.uid !== uid) return;
    this.tellTier(change);
    // Counts only the slots that lose an attribute, so the animations follow each other without
    // gaps. If slots 0, 2 and 3 are emptied, they start after 0, 200 and 400 ms.
    let gone = 0;
    for (const [i, place] of placesOf(bloodline).entries()) {
      // The cell still holds its data from before the result. A slot that keeps an attribute or
      // was already empty is simply updated; the others play the removal.
      const cell = this.places[i];
      if (place.attrInfo || !cell.data?.attrInfo) cell.data = place;
      else cell.playBackRefiningAnim(APART * gone++);
    }
  }

  /** Briefly shows a change of tier. A further one replaces it. */
  private tellTier({ lastTierData, curTierData: { curTier, leftScore, rightScore, curScore } }: Change): void {
    if (curTier === lastTierData.curTier) return;
    const { levelUpTierGr: banner } = this;
    const hasRisen = curTier > lastTierData.curTier;
    this.bannerLab.text = hasRisen ? say('血脉升至{0}', tierText(curTier)) : say('血脉降至{0}', tierText(curTier));
    this.bannerTier.data = { tier: curTier };
    // The bar covers just the current tier: with bounds of 20 and 50 and a score of 35 it shows 15
    // of 30. Equal bounds, as at the last tier, would give an empty range, so 1 of 1 shows a full
    // bar.
    const span = rightScore - leftScore;
    Object.assign(this.bannerBar, { maximum: span || 1, value: span ? curScore - leftScore : 1 });
    // A banner that is still visible keeps its present scale and opacity, so a second change
    // continues from there and doesn't flash.
    if (!banner.visible) Object.assign(banner, { visible: true, alpha: 0, scaleX: 0.6, scaleY: 0.6 });
    Tween.get(banner, { override: true }).to({ alpha: 1, scaleX: 1, scaleY: 1 }, 220, Ease.backOut);
    TimerManager.ins().doTimer(STAYS, 1, this.closeBanner, this);
  }

  private closeBanner(): void {
    const { levelUpTierGr: banner } = this;
    // Hiding comes after the fade, and tellTier takes a hidden banner as the sign to play its
    // entrance from the start.
    Tween.get(banner, { override: true }).to({ alpha: 0 }, 160).set({ visible: false });
  }

  GetGuideTarget(): Record<number, DisplayObject | undefined> {
    return { 1: this.refineBtn, 2: this.luckHelpBtn, 3: this.tierGroup };
  }
}
