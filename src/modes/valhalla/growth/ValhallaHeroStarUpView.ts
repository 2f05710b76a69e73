/*
 * Lets the player choose materials for one hero and sends a star upgrade or a promotion. `step`
 * separates the two ways: if it exists, items, copies and other heroes must match its costs
 * exactly; without it, the stars of the chosen copies are added up. Messages and clicks end in
 * refresh, which rebuilds the materials and compares the selection with them, so nothing else has
 * to be kept in step. After a reported change the window plays its effect, or closes if the hero
 * was promoted. The static methods answer the red dots without an open window.
 */
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { text, tip } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { type DisplayObject, type ItemTapEvent, parseMarkup, Tween } from '../../../engine';
import { RequestId } from '../../../net/protocol/messages';
import { askInTurn } from '../../../ui/popups/warn/questions';
import { playOnce, showStanding } from '../../../ui/spine';
import { openWindow } from '../../../ui/windows';
import { legendStep, originOf } from '../heroes/growing';
import { ASCENT, type Hero, LEGEND, type LegendRow, MOST_STARS, PACT, qualityOf, rowOf, SEAL } from '../heroes/rules';
import type { MaterialData, StarCost } from './cells';
import {
  completed,
  isComplete,
  type Material,
  offered,
  Picked,
  shares,
  starsAfter,
  starsBy,
  takes,
  twinsOf,
} from './materials';
import { ValhallaResetView } from './ValhallaResetView';

const STARS = 30036025; // 英灵升星
const PROMOTION = 30036097; // 英灵进阶
const STAR_UP = 30036004; // 升星
const ASCEND = 30036087; // 进阶
const ABOUT_ASCENT = 30036079; // 进阶后成为仙品英灵，星级重新开始，升级所用的魂晶全部返还
const ENOUGH_STARS = 30036026; // 星级已经足够了
const NOBODY_CHOSEN = 30036027; // 请先选择材料
const TOO_MANY = 30036028; // 选中的英灵超出了所需的星级，多出的部分不会返还，继续吗？
const USES_EQUIPPED = 30036029; // 选中的英灵正在阵容中，确定要用作材料吗？
const FULL = 30036080; // 材料已经选够了
const GROWN = 30036088; // 升过级或升过星的英灵不能用作材料，请先重置
const MISSING = 30036089; // 材料还不够
const NO_STEP = 30036090; // 已经不能再提升了
const ASCENDS_WITH_EQUIPPED = 30036098; // 选中的英灵正在阵容中，确定要用于进阶吗？
const SEEN = 'ValhallaStarUp';
const UPGRADES = [RequestId.valhallaStarUp, RequestId.valhallaEnhance];
const GUIDE = 1075;
/** Animation of a star upgrade: darkening, effect, and return, in ms. */
const [DARK, SHINES, LIGHT] = [300, 1000, 500];

const model = () => GameModules.ValhallaModel;
const held = (id: number): number => GameModules.ItemModel.GetItemCount(id);

export interface ValhallaHeroStarUpView extends ValhallaHeroStarUpViewSkin {}
/**
 * Star upgrades. Normal heroes consume copies of their kind; legendary heroes, and those that become legendary, also need other materials.
 */
export class ValhallaHeroStarUpView extends BaseEuiView {
  private uid = 0;
  /**
   * Outlives each refresh, while the materials are built anew. Code that needs the chosen cards
   * gets them through among() with the current materials.
   */
  private readonly picked = new Picked();

  // ---- red dots

  /** Whether the player can pay for a legendary hero's next star or for the promotion. */
  static checkCostIsEnough(uid: number, isPromotion = false): boolean {
    const hero = model().GetValhallaData(uid);
    const { Config: tables } = GameModules;
    // Row 0 holds the promotion and the other rows are found by the star to be reached: a hero
    // with 3 stars reads row 4. No row means that there is nothing to pay for.
    const step = hero && tables.ValhallaLegendStarUpConfig?.[isPromotion ? 0 : hero.star + 1];
    if (!hero || !step || !GameModules.ItemModel.checkItemsEnough(step.costs, false)) return false;
    const origin = originOf(tables, hero.id);
    const quality = qualityOf(tables, origin);
    // Locked heroes and the hero himself do not count, and the rest must have the quality of the
    // original kind, not that of the legendary one.
    const others = model()
      .GetAllHero()
      .filter((one) => one.uid !== uid && !one.lock && qualityOf(tables, one.id) === quality);
    // Copies cover the main cost first and surplus ones count towards the rest. With costs of 2
    // and 3, six heroes including four copies give own = 2 and leave 4, which is enough; four
    // heroes would leave 2, which is not.
    const own = Math.min(step.mainCosts, others.filter(({ id }) => id === origin).length);
    return own >= step.mainCosts && others.length - own >= step.randomCosts;
  }

  static checkStarUpRedPoint(uid: number): boolean {
    const hero = model().GetValhallaData(uid);
    if (!hero || !GameModules.UnlockSystem.isSystemUnlock(ASCENT)) return false;
    const { quality, maxStar } = rowOf(GameModules.Config, hero.id) ?? { quality: 0, maxStar: 0 };
    const ascends = model().CheckCanStageUp(uid);
    const isLegend = quality === LEGEND && hero.star < maxStar;
    // `ascends` is also passed on as the kind of cost, so a promotable hero is checked against row
    // 0 and a legendary one against his next star.
    return (isLegend || ascends) && ValhallaHeroStarUpView.checkCostIsEnough(uid, ascends);
  }

  /** No red dot after the player has viewed one of them. */
  static checkAllStarUpRedPoint(): boolean {
    // The two quick conditions come first, so the heroes are not searched while the feature is
    // locked or after the window has been viewed.
    return (
      GameModules.UnlockSystem.isSystemUnlock(ASCENT) &&
      !GameModules.TemporaryRecordsModel.checkLoginRecord(SEEN) &&
      model()
        .GetAllHero()
        .some(({ uid }) => ValhallaHeroStarUpView.checkStarUpRedPoint(uid))
    );
  }

  // ---- the window

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.starUpBtn, this.starUp);
    this._AddClick(this.autoBtn, this.complete);
    this._AddItemClick(this.materialList, ({ item }: ItemTapEvent) => this.choose(item as MaterialData));
  }

  protected override OnOpen(uid: number): void {
    this.observe(MessageDef.VALHALLA_DETAIL_UPDATE, this.changed);
    this.observe(MessageDef.VALHALLA_INFO_UPDATE, this.refresh);
    this.observe(MessageDef.VALHALLA_SLOT_UPDATE, () => this.refresh());
    for (const id of [PACT, SEAL]) this.observe(`${MessageDef.ITEM_UPDATE}${id}`, () => this.refresh());
    this.uid = uid;
    // Done before refresh, so a selection made for another hero is not taken over.
    this.picked.clear();
    this.effectGroup.visible = false;
    this.refresh();
    // Recorded before the message goes out, so whoever recalculates the red dot in response
    // already finds the visit noted.
    GameModules.TemporaryRecordsModel.setLoginRecord(SEEN, true);
    dispatch(`${MessageDef.RED_POINT_UPDATE}ValhallaHeroStarUpView`);
    const { GuideUtil: guides } = GameModules;
    if (model().CheckCanStageUp(uid) && guides?.checkLocalGuide(GUIDE)) guides.Start(GUIDE);
  }

  protected override OnClose(): void {
    // Stops the fade along with its last step, which would otherwise call CloseSelf on a window
    // that has already closed.
    Tween.removeTweens(this.effectGroup);
  }

  private get hero(): Hero | null {
    return model().GetValhallaData(this.uid);
  }

  /** Costs of a legendary hero's next star, or of the promotion to legendary; undefined for other heroes. */
  private get step(): LegendRow | undefined {
    const { hero } = this;
    return hero ? legendStep(GameModules.Config, hero) : undefined;
  }

  private get origin(): number {
    return originOf(GameModules.Config, this.hero?.id ?? 0);
  }

  private materials(): Material[] {
    const { hero, step } = this;
    if (!hero) return [];
    const equipped = model().getEquippedUids();
    const isPlanned = (uid: number): boolean => equipped.has(uid);
    const { Config: tables } = GameModules;
    // A promotion and a legendary star both have a step and draw on the wider offer with seals.
    // Without a step a normal hero gets his copies, and a legendary one gets an empty list because
    // he cannot go further.
    if (step) return offered(tables, hero, step, model().GetAllHero(), held(SEAL), isPlanned);
    return qualityOf(tables, hero.id) === LEGEND ? [] : twinsOf(hero, model().GetAllHero(), isPlanned);
  }

  /**
   * Unlike in the detail window, a message without arguments does nothing here. After a promotion
   * this window closes, and the detail window, which observes the same message, plays the effect.
   */
  private changed(uid = this.uid, isWhole = false, isPromoted = false): void {
    if (uid !== this.uid) return;
    if (isPromoted) this.CloseSelf();
    else if (isWhole) this.celebrate();
  }

  private refresh(): void {
    const { hero, step } = this;
    if (!hero) {
      this.CloseSelf();
      return;
    }
    const ascends = model().CheckCanStageUp(hero.uid);
    const materials = this.materials();
    const chosen = this.picked.among(materials);
    this.commonWin.Title = text(ascends ? PROMOTION : STARS);
    this.starUpBtn.label = text(ascends ? ASCEND : STAR_UP);
    Util.setIncludeInLayoutVisible(this.autoBtn, !!step);
    this.heroInfo.showCard(hero);
    this.showSteps(hero, ascends, chosen);
    Util.setIncludeInLayoutVisible(this.costList, !!step);
    if (step) this.costList.updateData(this.costs(step, chosen));
    this.materialList.updateData(
      materials.map((one): MaterialData => {
        // The callback exists just for a blocked card that can be reset. Otherwise the value is
        // false, and spreading it adds no property.
        const reset = one.isLock && model().canResetValhalla(one.uid) && (() => this.reset(one.uid));
        return { ...one, isSelect: this.picked.has(one), ...(reset && { reset }) };
      }),
    );
    this.emptyLab.visible = !materials.length;
  }

  private showSteps(hero: Hero, ascends: boolean, chosen: readonly Material[]): void {
    const { Config: tables } = GameModules;
    const { promoteId = 0 } = rowOf(tables, hero.id) ?? {};
    // With a step, a single chosen card is enough to preview the next star, even if the costs are
    // not yet complete. Without one, the preview adds the stars that the chosen cards are worth.
    const more = this.step ? Number(chosen.length > 0) : starsBy(tables, chosen);
    this.nowStep.show(hero.id, hero.star);
    this.nextStep.visible = ascends || more > 0;
    this.nextHintLab.visible = !this.nextStep.visible;
    // The promotion preview shows the new hero with 0 stars, as the count starts again, and it is
    // visible before anything has been chosen.
    if (ascends) this.nextStep.show(promoteId, 0);
    else this.nextStep.show(hero.id, starsAfter(tables, hero, more));
    this.hintLab.textFlow = parseMarkup(ascends ? text(ABOUT_ASCENT) : '');
    Util.setIncludeInLayoutVisible(this.hintLab, ascends);
  }

  /**
   * Lists items first, then copies, then the entry for other heroes, which has no id. Costs of 0
   * are left out. GetGuideTarget picks its targets by this order.
   */
  private costs(step: LegendRow, chosen: readonly Material[]): StarCost[] {
    const { main, any } = shares(step, this.origin, chosen);
    return [
      ...step.costs.map(({ id, count }) => ({ id, need: count, count: held(id) })),
      { id: this.origin, need: step.mainCosts, count: main.length },
      { need: step.randomCosts, count: any.length },
    ].filter(({ need }) => need > 0);
  }

  // ---- choosing

  private choose(one: MaterialData): void {
    const { hero, step } = this;
    if (!hero) return;
    const chosen = this.picked.among(this.materials());
    // The order of the tests matters: deselecting comes before the tests for a full selection, so
    // the player can still take a card out when nothing more fits.
    if (one.isLock) tip(GROWN);
    else if (this.picked.has(one)) this.picked.toggle(one);
    else if (step && !takes(step, this.origin, chosen, one)) tip(FULL);
    else if (!step && hero.star + starsBy(GameModules.Config, chosen) >= MOST_STARS) tip(ENOUGH_STARS);
    else this.picked.toggle(one);
    this.refresh();
  }

  private complete(): void {
    const { step } = this;
    if (!step) return;
    const canPay = GameModules.ItemModel.checkItemsEnough(step.costs);
    const materials = this.materials();
    // completed() starts from the present selection. Comparing the lengths afterwards shows
    // whether it found anything to add.
    const before = this.picked.among(materials);
    const chosen = completed(step, this.origin, materials, before);
    // Otherwise the player sees the new selection, or learns which item is missing.
    if (canPay && chosen.length === before.length) tip(isComplete(step, this.origin, chosen) ? FULL : MISSING);
    this.picked.set(chosen);
    this.refresh();
  }

  private reset(uid: number): void {
    if (ValhallaResetView.openCheck()) openWindow(ValhallaResetView, uid);
  }

  // ---- upgrade

  private starUp(): void {
    const { hero, step } = this;
    const chosen = this.picked.among(this.materials());
    // The selection is already empty while a request is pending.
    const isPending = UPGRADES.some((request) => !GameModules.RepeatRpcBlockModel.checkRpc(request));
    if (!hero || isPending) return;
    // Reached without a step just by heroes at an end: a legendary hero who has none left is
    // turned away before the selection is looked at.
    if (!step && qualityOf(GameModules.Config, hero.id) === LEGEND) tip(NO_STEP);
    else if (!chosen.length) tip(NOBODY_CHOSEN);
    else if (step) this.ascend(hero, step, chosen);
    else {
      const equipped = chosen.filter(({ isEquip }) => isEquip);
      // choose() refuses further cards once the limit is reached, but the last card may exceed it.
      // A hero one star short who gets a card worth 2 ends 1 above and triggers the question;
      // landing exactly on the limit does not.
      const isTooMuch = hero.star + starsBy(GameModules.Config, chosen) > MOST_STARS;
      const questions = [equipped.length > 0 && { text: text(USES_EQUIPPED) }, isTooMuch && { text: text(TOO_MANY) }];
      askInTurn(questions, () =>
        this.sent(model().sendStarUp(hero.uid, uidsOf(chosen), this.heroInfo, uidsOf(equipped))),
      );
    }
  }

  private ascend(hero: Hero, step: LegendRow, chosen: readonly Material[]): void {
    const { main, any } = shares(step, this.origin, chosen);
    // Items are tested before the cards, so a player who lacks both first hears about the items.
    if (!GameModules.ItemModel.checkItemsEnough(step.costs)) return;
    if (!isComplete(step, this.origin, chosen)) {
      tip(MISSING);
      return;
    }
    // Seals appear among the materials but are items, not heroes. They are sent as a number: of
    // three entries with two seals, one uid goes into `cards` and `seals` is 2.
    const cards = any.filter(({ id }) => id !== SEAL);
    const equipped = chosen.filter(({ isEquip }) => isEquip);
    const question = text(model().CheckCanStageUp(hero.uid) ? ASCENDS_WITH_EQUIPPED : USES_EQUIPPED);
    const seals = any.length - cards.length;
    askInTurn([equipped.length > 0 && { text: question }], () =>
      this.sent(model().sendEnhance(hero.uid, uidsOf(main), uidsOf(cards), seals, uidsOf(equipped))),
    );
  }

  private sent(isSent: boolean): void {
    // If the request was not sent, the selection stays for another attempt. After sending it is
    // cleared at once, before the answer arrives.
    if (!isSent) return;
    this.picked.clear();
    this.refresh();
  }

  /** Uses fixed times, independent of the effect. */
  private celebrate(): void {
    const { hero } = this;
    if (!hero) return;
    const row = rowOf(GameModules.Config, hero.id);
    GameModules.SoundManager?.PlayEffect('effect_realmWin_mp3');
    showStanding(this.effectFigure, row?.appearId);
    this.effectStars.star = hero.star;
    this.effectGroup.visible = true;
    void playOnce(row?.quality === LEGEND ? this.legendSp : this.starSp);
    // Overrides a fade that is still running, so a second upgrade starts the display again. One
    // pass takes 300 + 1000 + 500 = 1800 ms.
    Tween.get(this.effectGroup, { override: true })
      .set({ alpha: 0 })
      .to({ alpha: 1 }, DARK)
      .wait(SHINES)
      .to({ alpha: 0 }, LIGHT)
      .call(() => {
        this.effectGroup.visible = false;
        // A hero with no further star closes the window, but not until the effect has faded. A
        // missing config row counts as a maximum of 0 and closes it too.
        if (hero.star >= (row?.maxStar ?? 0)) this.CloseSelf();
      });
  }

  GetGuideTarget(): Record<number, DisplayObject | undefined> {
    // Follows the order from costs(). With fewer than three costs, the later targets are
    // undefined.
    const [first, second, third] = this.costList.children;
    return { 1: first, 2: second, 3: third, 4: this.autoBtn };
  }
}

/**
 * Declared after the class that uses it, which works because the methods run after the module has
 * been evaluated. It must not be used in a static initialiser above.
 */
const uidsOf = (materials: readonly Material[]): number[] => materials.map(({ uid }) => uid);
