/*
 * Draws and runs a page on which the player picks a piece of gear, buys it or puts it to use, and
 * raises the grade and level shared by all pieces of that kind. A subclass supplies a Gear object,
 * and all differences between kinds are read through it. Opening settles the selection, fills the
 * list and draws; after that, a chosen entry, a change of the player or one of the gear's messages
 * leads to updateViewUI. Upgrades and purchases only send requests, and the page shows the outcome
 * when a message brings it back.
 */
import { type Rows, records } from '../../../core/config/rows';
import type { System } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { text } from '../../../core/text/words';
import { UIUtils } from '../../../core/ui/UIUtils';
import { Util } from '../../../core/util/Util';
import { BaseView } from '../../../core/view/BaseView';
import { type DisplayObject, type List, parseMarkup, Tween } from '../../../engine';
import { CostType } from '../../../ui/currency/CostItem';
import { CirculateList } from '../../../ui/lists';
import type { Stack } from '../../../ui/rows';
import { glow, playOnce } from '../../../ui/spine';
import type { AttrStepData } from '../../../ui/values/AttrStepItem';
import { type Attributes, addAttributes } from '../../../ui/values/attributes';
import { QualityUtil } from '../../../ui/values/QualityUtil';
import { classOf, openWindow } from '../../../ui/windows';
import type { GearGradeRow, RodRow } from '../tables';
import { type Growth, isFull } from './growth';
import { shareText } from './words';

/** Differences between the pages of rod and raft. */
export interface Gear {
  system: System;
  rows(): Rows<RodRow> | undefined;
  grades(): Rows<GearGradeRow> | undefined;
  /** Id of the item in use; 0 if there is none. */
  used(): number;
  growth(): Growth;
  owns(id: number): boolean;
  figure(id: number): string;
  /** Animation of the figure. */
  clip: string;
  /** Position and scale of the skeleton. */
  place: { x: number; y: number; scale: number };
  /** Id of the request that `raise` sends. */
  growing: number;
  raise(all: boolean): void;
  use(id: number): void;
  events: readonly string[];
  /** Id of the starting rod or raft. */
  first(): number;
  /** True for gear that is sold in limited gifts. */
  isGift(id: number, payId: number): boolean;
  /** Index of the limited pack offered when the player cannot pay for a new grade. */
  pack: number;
}

interface Entry {
  id: number;
  state: 'use' | 'normal' | 'lock';
  select: boolean;
}

const RANK = 30032104; // {0}阶{1}级
const NEXT_LEVEL = 30035877; // 距本阶圆满还差{0}级
const NEXT_GRADE = 30035878; // 进度满后即可升阶
const HIGHEST = 30032111; // 已满级
const SHOWN = 5;
const PACK = 9;
const [SOFT, ORANGE] = [0x6e6252, 0xa5561c];
const GAP = 100;
/**
 * Shop row types that buy handles. Only AtOnce has its price shown on the page.
 */
enum Sale {
  AtOnce = 0,
  Special = 1,
  Card = 7,
}

const priceOf = ({ id, count }: Stack) => ({ costType: CostType.Prop, costId: id, costCount: count });
/**
 * Silent unless a tip is asked for, so redraws and red marks can use it freely.
 */
const can = ({ id, count }: Stack, showTip = false): boolean =>
  GameModules.ItemModel.checkItemEnough(id, count, showTip);

/** Attributes of a grade at a level. */
const givenBy = ({ fullLevelAttrs, levelUpAttrs }: GearGradeRow, level: number): Attributes =>
  addAttributes(addAttributes({}, fullLevelAttrs), levelUpAttrs, level);

/**
 * Merges the keys of several objects without repeats. The comparison is numeric because a plain
 * sort orders numbers as text and would put 10 before 9.
 */
const keysOf = (...all: object[]): number[] =>
  [...new Set(all.flatMap((each) => Object.keys(each).map(Number)))].sort((a, b) => a - b);

/** Whether the next upgrade is possible and affordable. */
export function canGrow(gear: Gear): boolean {
  // Without the system or a fishing level, nothing is marked as possible.
  if (!GameModules.UnlockSystem.isSystemUnlock(gear.system) || !GameModules.FishingModel.getFishLv()) return false;
  const now = gear.growth();
  const row = gear.grades()?.[now.rank];
  if (!row) return false;
  // Below the full state, one level step must be affordable. In the full state, a next grade must
  // exist and its price be covered, so the last grade gives false once it is full.
  if (!isFull(row, now)) return can(row.levelUpCost);
  return !!gear.grades()?.[now.rank + 1] && can(row.gradeUpCost);
}

export interface GearPage extends GearPageSkin {}
/** Base of the rod and raft pages: selection and upgrades. All rods share one grade, and so do all rafts. */
export abstract class GearPage extends BaseView {
  protected abstract readonly gear: Gear;
  selectId = -1;
  private isFilling = false;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.gearList.itemRenderer = registry.get('SelectItemIcon') as never;
    this._AddEvent(CirculateList.EVENT_SELECT_CHANGED, this.gearList, () => this.choose());
    this._AddClick(this.leftBtn, () => this.gearList.moveLeft());
    this._AddClick(this.rightBtn, () => this.gearList.moveRight());
    const { growing } = this.gear;
    // All three buttons carry the same request id, since level steps and grade steps both go out
    // through gear.raise.
    this._AddStep(this.levelBtn, growing, () => this.raise(false));
    this._AddStep(this.fastBtn, growing, () => this.raise(true));
    this._AddStep(this.gradeBtn, growing, this.raiseGrade);
    this._AddClick(this.buyBtn, this.buy);
    this._AddClick(this.useBtn, () => {
      // Nothing is sent for gear that is already in use.
      if (this.selectId !== this.gear.used()) this.gear.use(this.selectId);
    });
  }

  protected override OnOpen(id?: number): void {
    const { gear } = this;
    // With no id given and nothing in use, the selection is -1, which the entries getter replaces
    // by the first listed piece.
    this.selectId = id ?? (gear.used() || -1);
    for (const event of gear.events) this.observe(event, this.updateViewUI);
    // The list comes first because filling it settles selectId, which updateViewUI needs for the
    // details.
    this.initCirculateList();
    this.updateViewUI();
  }

  protected override playerChanged(): void {
    this.updateViewUI();
  }

  protected override initRuleIcons(): void {
    const Packs = registry.get('FishLimitPackageIconRule');
    // The icon rule is looked up by name and may be absent; the pack button then gets none.
    if (Packs) this.addIconRule(this.packBtn, Packs);
  }

  GetGuideTarget(): Record<number, DisplayObject> {
    return { 1: this.levelBtn };
  }

  // ---- what there is

  private get entries(): Entry[] {
    // Pieces whose conditions are not met are left out altogether, while unowned ones appear as
    // locked.
    const { gear } = this;
    const listed = records(gear.rows()).filter(
      ({ conditions }) => !conditions || GameModules.UnlockSystem.checkConditions(conditions),
    );
    // Reading the entries can change the selection: an id that is not listed gives way to the
    // first listed one, or to -1 if the list is empty.
    if (!listed.some(({ id }) => id === this.selectId)) this.selectId = listed[0]?.id ?? -1;
    return listed.map(({ id }) => ({
      id,
      state: !gear.owns(id) ? 'lock' : id === gear.used() ? 'use' : 'normal',
      select: id === this.selectId,
    }));
  }

  private initCirculateList(): void {
    // The order matters: entries may correct selectId, so it has to be read first. Otherwise the
    // list would scroll to an outdated id.
    const { entries, selectId } = this;
    // Filling the list changes its selection, which must not change `selectId`.
    this.isFilling = true;
    this.gearList.updateData(entries, true, SHOWN);
    this.gearList.scrollTo((entry) => (entry as Entry).id === selectId);
    this.isFilling = false;
  }

  private updateCirculateList(): void {
    const { entries } = this;
    // An equal number of entries is refreshed in place. A different number, for example after a
    // condition is met, needs a new fill and a scroll to the selection.
    if (entries.length === this.gearList.count) this.gearList.refreshByDataList(entries);
    else this.initCirculateList();
  }

  private choose(): void {
    const { id } = (this.gearList.selected?.data ?? {}) as Partial<Entry>;
    // Leaves out an empty selection, a repeat of the current one and the changes caused by filling
    // the list.
    if (!id || id === this.selectId || this.isFilling) return;
    this.selectId = id;
    this.updateViewUI();
  }

  protected updateViewUI(): void {
    const { gear } = this;
    // Without a fishing level the page is left as it is.
    if (!GameModules.FishingModel.getFishLv()) return;
    const now = gear.growth();
    const row = gear.grades()?.[now.rank];
    this.showChosen();
    // A missing grade row skips only the growth part; the chosen piece and the list are still
    // drawn.
    if (row) this.showGrowth(row, gear.grades()?.[now.rank + 1], now);
    this.updateCirculateList();
  }

  private showChosen(): void {
    const { gear, selectId: id } = this;
    const row = gear.rows()?.[id];
    const item = GameModules.Config.AssetsConfig?.[id];
    // Without both table rows, the details of the previous piece stay on screen.
    if (!row || !item) return;
    this.qualityImg.source = `common_bm_quality_${item.quality}`;
    const { x, y, scale } = gear.place;
    Object.assign(this.figure, { x, y, scaleX: scale, scaleY: scale });
    const file = gear.figure(id);
    // The figure is loaded and played only when its file changes, so an ordinary redraw does not
    // restart the animation.
    if (this.figure.res !== file) {
      this.figure.res = file;
      this.figure.play(gear.clip);
    }
    this.nameLab.text = text(item.name);
    QualityUtil.setLabelQualityStyle(this.nameLab, item.quality);
    this.descLab.textFlow = parseMarkup(text(row.desc));
    this.descLab.textColor = id === gear.first() ? SOFT : ORANGE;
    const isOwned = gear.owns(id);
    // Owned gear has no sale, which hides the price and the buy button together.
    const sale = isOwned ? undefined : GameModules.Config.ShopConfig?.[row.shopId];
    // Other kinds of sale keep the buy button but show no price. Only the first cost entry is
    // used.
    const price = sale?.type === Sale.AtOnce ? sale.cost[0] : undefined;
    Util.setIncludeInLayoutVisible(this.priceItem, !!price);
    if (price) this.priceItem.data = priceOf(price);
    Util.setIncludeInLayoutVisible(this.buyBtn, !!sale);
    Util.setIncludeInLayoutVisible(this.useBtn, isOwned && id !== gear.used());
    Util.setIncludeInLayoutVisible(this.usedImg, isOwned && id === gear.used());
  }

  // ---- how it grows

  private showGrowth(row: GearGradeRow, next: GearGradeRow | undefined, now: Growth): void {
    const full = isFull(row, now);
    // Three states: level steps remain, the grade can be raised, or the last grade is full.
    this.currentState = full ? (next ? 'grade' : 'top') : 'level';
    this.rankLab.text = text(RANK, now.rank, now.level);
    // A full grade is drawn as a full bar, whatever the current exp says.
    this.expBar.setProgress(full ? row.exp : now.exp, row.exp);
    Util.setIncludeInLayoutVisible(this.tipLab, !!next && !full);
    // At level 7 of 10 the text names 3 missing levels. At level 10 with exp still missing, it
    // says that the grade can follow once the bar is full.
    this.tipLab.text = text(now.level === row.level ? NEXT_GRADE : NEXT_LEVEL, row.level - now.level);
    // Shows the item that the next step costs. At the top, where no next step exists, it stays
    // with the item for levels.
    this.purse.data = { itemId: (full && next ? row.gradeUpCost : row.levelUpCost).id };
    this.levelCost.data = priceOf(row.levelUpCost);
    this.fastCost.data = priceOf(this.fastPrice(row, now));
    this.gradeCost.data = priceOf(row.gradeUpCost);
    this.gradeList.updateData(this.gradeLines(row, next));
    this.levelList.updateData(this.levelLines(row, next, now.level));
    const isRed = canGrow(this.gear);
    for (const button of [this.levelBtn, this.fastBtn, this.gradeBtn]) UIUtils.ShowRedPoint(button, isRed);
  }

  /** Cost of all missing steps, limited by the player's items. */
  private fastPrice({ exp, levelUpCost: { id, count } }: GearGradeRow, now: Growth): Stack {
    // With 100 exp needed, 40 reached and 2 items per step, 120 are missing. A player with 50
    // items sees 50, and one with none sees 1, because the price never drops below 1.
    const missing = Math.max(0, exp - now.exp) * count;
    return { id, count: Math.max(1, Math.min(missing, GameModules.ItemModel.GetItemCount(id))) };
  }

  private gradeLines({ attrs }: GearGradeRow, next: GearGradeRow | undefined): AttrStepData[] {
    const names = GameModules.Config.FishBaseConfig?.fishAttrName;
    // Only attributes of the current grade are listed. One that the next grade lacks is shown as 0
    // there, and without a next grade the second column says that the highest is reached.
    return keysOf(attrs).map((id) => ({
      id,
      val: 0,
      name: text(names?.[id]?.name ?? 0),
      strVal: `+${shareText(names?.[id]?.type, attrs[id])}`,
      strVal2: next ? `+${shareText(names?.[id]?.type, next.attrs[id] ?? 0)}` : text(HIGHEST),
    }));
  }

  private levelLines(row: GearGradeRow, next: GearGradeRow | undefined, level: number): AttrStepData[] {
    const isLast = level >= row.level;
    const now = givenBy(row, level);
    // Compares with the state after the next step. With 10 levels in a grade, level 9 is compared
    // with level 10, and level 10 with level 1 of the next grade.
    const then = isLast && next ? givenBy(next, 1) : givenBy(row, level + 1);
    // A val2 of -1 marks the end of growth and is used only at the last level of the last grade.
    return keysOf(now).map((id) => ({ id, val: now[id], val2: isLast && !next ? -1 : (then[id] ?? 0) }));
  }

  private get row(): GearGradeRow | undefined {
    return this.gear.grades()?.[this.gear.growth().rank];
  }

  private raise(all: boolean): void {
    const { row } = this;
    // One step must be affordable, even for the fast upgrade; otherwise the player gets the tip
    // and nothing is sent.
    if (!row || !can(row.levelUpCost, true)) return;
    const { id, count } = row.levelUpCost;
    // The lines flash only if the items cover all exp still missing. With 60 missing at 2 items
    // each, 120 are needed; with 50 the request is still sent, but without the flash.
    if (all && can({ id, count: count * (row.exp - this.gear.growth().exp) })) this.flash(this.levelList);
    // The animation starts before the request goes out and does not wait for the answer.
    this.celebrate(all);
    this.gear.raise(all);
  }

  private raiseGrade(): void {
    const { row, gear } = this;
    if (!row) return;
    const { id, count } = row.gradeUpCost;
    // gear.pack goes along with this check so that a player who cannot pay is offered the limited
    // pack of this kind of gear.
    if (!GameModules.ItemModel.checkItemEnough(id, count, true, 1, PACK, gear.pack)) return;
    this.flash(this.levelList);
    this.flash(this.gradeList);
    this.celebrate(true);
    // A grade step uses the same request as a single level step.
    gear.raise(false);
  }

  private celebrate(isBig: boolean): void {
    this.riseEff.res = isBig ? 'sp_ui_shengji_big' : 'sp_ui_shengji';
    void playOnce(this.riseEff);
    void glow(this.barEff);
  }

  /** Plays a light animation on one line after the other. */
  private flash(list: List): void {
    list.children.forEach((line, i) => {
      Tween.get(line, { override: true })
        .set({ alpha: 1 })
        .wait(i * GAP)
        .to({ alpha: 0.2 }, GAP)
        .to({ alpha: 1 }, 2 * GAP);
    });
  }

  // ---- purchase

  private buy(): void {
    const { gear, selectId: id } = this;
    const row = gear.rows()?.[id];
    const sale = GameModules.Config.ShopConfig?.[row?.shopId ?? 0];
    // The selection is checked again at the tap: gear without a table row or a sale, or already
    // owned, is not bought.
    if (!row || !sale || gear.owns(id)) return;
    // Gifts are handled before the sale type, so a gift is never bought directly, even if its row
    // has the type AtOnce. A missing payId counts as 0.
    if (gear.isGift(id, sale.payId ?? 0)) {
      const gifts = registry.get('FishLimitPopupPackageOnLeftIconRule');
      // A gift now on offer opens through its icon rule. If it is not offered, or the rule is
      // absent, the window for the item opens instead.
      if (gifts?.getGiftList().includes(row.shopId)) gifts.tapExecute(row.shopId);
      else openWindow('ItemWayView', id);
    } else if (sale.type === Sale.AtOnce) GameModules.ShopModel.sendBuyItem(row.shopId);
    else if (sale.type === Sale.Special) openWindow('ShopMainWindow', registry.get('ShopSpecialPanel'), row.shopId);
    else if (sale.type === Sale.Card || row.isPrivilege)
      openWindow('SuperGiftMainView', classOf('FishingCard') as never);
  }
}
