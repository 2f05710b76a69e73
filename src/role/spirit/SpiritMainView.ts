/*
 * Shows the companions in a carousel, with buttons to buy, switch and upgrade them. The selection
 * flows from the list through choose() into `shown`, and refresh() draws everything from that row
 * and the model's info. Buttons only send requests; the window changes when the model or the item
 * stock reports an event. The red dot check is static, so it also works while no window is open.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { records } from '../../core/config/rows';
import { System } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { text } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { Util } from '../../core/util/Util';
import { BaseEuiView, WindowHelpId } from '../../core/view/BaseEuiView';
import { type DisplayObject, type ProgressBar, Tween } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { RequestId } from '../../net/protocol/messages';
import { CostType } from '../../ui/currency/CostItem';
import { CirculateList } from '../../ui/lists';
import type { Stack } from '../../ui/rows';
import { playOnce, ShowDataKey, type SkeletonAnimation, showStanding } from '../../ui/spine';
import { addAttributes } from '../../ui/values/attributes';
import { QualityUtil } from '../../ui/values/QualityUtil';
import { openWindow } from '../../ui/windows';
import type { AttrStep } from '../formation/rules';
import { sparkle } from '../formation/sparkle';
import { GROWING, isFull, missingSteps, type SpiritGradeRow, type SpiritInfo, type SpiritRow } from './rules';
import { SpiritItemIcon } from './SpiritItemIcon';

const SYSTEM = System.Spirits;
const [DEW, CRYSTAL] = [60, 61];
const PACK = 8;
const SHOWN = 5;
const TITLE = 30035501; // 灵伴
const RANK = 30020166; // 第{0}阶
const HINT = 30035500; // {0}阶培养进度
const FADE = 200;
/** Delay in ms between the highlights of two attributes. */
const STEP = 100;
/**
 * The item events carry the item id in their name, so the window listens just to its two materials
 * and updates costs and red dots when their stock changes.
 */
const EVENTS = [
  MessageDef.SPIRIT_MAIN_VIEW_UPDATE,
  `${MessageDef.ITEM_UPDATE}${CRYSTAL}`,
  `${MessageDef.ITEM_UPDATE}${DEW}`,
];

const info = (): SpiritInfo | null => GameModules.SpiritModel.GetInfo();
const gradeOf = (rank: number): SpiritGradeRow | undefined => GameModules.Config.SpiritGradeConfig?.[rank];
const costOf = ({ id, count }: Stack) => ({ costType: CostType.Prop, costId: id, costCount: count });

/**
 * Ownership is tested first, so a companion that is not owned is 'lock' even if it is the current
 * one.
 */
function stateOf(id: number): 'use' | 'normal' | 'lock' {
  const { SpiritModel: model } = GameModules;
  if (!model.IsUnlockSpirit(id)) return 'lock';
  return model.GetCurSpirit() === id ? 'use' : 'normal';
}

/** Costs of all missing steps, limited to what the player can pay, at least one. */
function fastCost(row: SpiritGradeRow, own: SpiritInfo): Stack {
  // With a price of 2 and three missing steps, a stock of 5 pays for two steps and gives 4. A
  // stock of 1 pays for none, but the minimum of one step still gives 2, so the button shows a
  // price.
  const { id, count } = row.levelConsume;
  const payable = Math.floor(GameModules.ItemModel.GetItemCount(id) / count);
  return { id, count: count * Math.max(1, Math.min(missingSteps(row, own), payable)) };
}

export interface SpiritMainView extends SpiritMainViewSkin {}
/** Main window of the companions. */
export class SpiritMainView extends BaseEuiView {
  static override IS_FULL = true;
  static override WAITS_FOR_PICTURES = true;
  /**
   * Config row of the selected companion. It is undefined until choose() has found one, and the
   * click handlers and refresh() check for that.
   */
  private shown: SpiritRow | undefined;

  static override openCheck(showTip = true): boolean {
    return GameModules.UnlockSystem.isSystemUnlockTip(SYSTEM, showTip);
  }

  static checkSpiritRed(): boolean {
    const own = info();
    const row = own && gradeOf(own.rank);
    if (!row || !GameModules.UnlockSystem.isSystemUnlock(SYSTEM)) return false;
    // A full rank needs the rank material, but only if a next rank exists. At the top rank the
    // cost is undefined, so the dot stays off.
    const cost = isFull(row, own) ? gradeOf(own.rank + 1) && row.gradeConsume : row.levelConsume;
    return !!cost && GameModules.ItemModel.checkItemEnough(cost.id, cost.count, false);
  }

  protected override initUI(): void {
    const { SpiritModel: model, ItemModel: items } = GameModules;
    this.spiritList.itemRenderer = SpiritItemIcon;
    this._AddEvent(CirculateList.EVENT_SELECT_CHANGED, this.spiritList, () => this.choose());
    this._AddClick(this.btnLeft, () => this.spiritList.moveLeft());
    this._AddClick(this.btnRight, () => this.spiritList.moveRight());
    // Builds the handler for both upgrade buttons. The cost is looked up at each click, because it
    // depends on the present rank. Even the fast upgrade checks only the price of a single step,
    // as it goes as far as the stock allows.
    const grow = (all: boolean) => () => {
      const cost = gradeOf(info()!.rank)!.levelConsume;
      if (items.checkItemEnough(cost.id, cost.count)) model.SendUpgrade(all);
    };
    this._AddStep(this.btnLevelUp, RequestId.spiritUpgrade, grow(false));
    this._AddStep(this.btnFastUp, RequestId.spiritUpgrade, grow(true));
    this._AddStep(this.btnGradeUp, RequestId.spiritUpgrade, () => {
      // A rank-up uses the same request as a single step; only the material checked beforehand
      // differs.
      const cost = gradeOf(info()!.rank)!.gradeConsume;
      if (items.checkItemEnough(cost.id, cost.count, true, 1, PACK)) model.SendUpgrade(false);
    });
    // Both handlers read `shown` at the click, so they act on the companion selected then, not on
    // the one selected when the window opened.
    this._AddClick(this.btnBuy, () => this.shown && GameModules.ShopModel?.sendBuyItem(this.shown.shopItemId, 1));
    this._AddClick(this.btnChange, () => this.shown && model.SendSwitch(this.shown.id));
    this._AddClick(this.btnFashion, () => openWindow('DisguiseMainView', 1, ShowDataKey.spirit));
  }

  protected override OnOpen(): void {
    this.commonWin.Title = text(TITLE);
    this.btnFashion.visible = !AppInfo.ckState;
    for (const event of [...EVENTS, MessageDef.Shop_Buy_Item]) this.observe(event, this.refresh);
    this.observe(MessageDef.SPIRIT_MAIN_VIEW_PLAY_EFF, this.playEffects);
    // The list comes first, because choose() reads its selected entry, and refresh() does nothing
    // before `shown` is set.
    this.fillList(GameModules.SpiritModel.GetCurSpirit());
    this.choose();
    this.refresh();
  }

  protected override playerChanged(): void {
    this.refresh();
  }

  protected override initRuleIcons(): void {
    this.addIconRule(this.limitPackageBtn, registry.get('SpiritsLimitPackageIconRule')!);
  }

  private get entries(): { id: number; state: string; select: boolean }[] {
    // Companions with showType 0 are never listed, those with showType 2 only once they are owned,
    // and the others also while locked.
    return records(GameModules.Config.SpiritConfig)
      .map((row) => row!)
      .map(({ id, showType }) => ({ id, state: stateOf(id), select: id === this.shown?.id, showType }))
      .filter(({ state, showType }) => showType !== 0 && !(showType === 2 && state === 'lock'));
  }

  /** Fills the list and selects a companion, or the first one if this one is not listed. */
  private fillList(chosen: number): void {
    const { entries, spiritList } = this;
    spiritList.updateData(entries, true, SHOWN);
    // Returns whether an entry was found. If the wanted id is not listed, for example -1 while
    // there is no companion, the first entry is selected; in an empty list nothing is.
    const select = (id?: number): boolean => spiritList.scrollTo((entry) => (entry as { id: number }).id === id);
    if (!select(chosen)) select(entries[0]?.id);
  }

  private choose(): void {
    const id = (this.spiritList.selected?.data as { id: number } | undefined)?.id;
    this.shown = GameModules.Config.SpiritConfig?.[id ?? 0];
    if (!this.shown) return;
    showStanding(this.spirit, this.shown.appearId);
    this.refresh();
  }

  private refresh(): void {
    const { shown } = this;
    const own = info();
    const row = own && gradeOf(own.rank);
    if (!shown || !row) return;
    const listed = this.entries;
    // With an unchanged number of entries the list is refreshed in place. When the number differs,
    // for example after a companion with showType 2 was unlocked, the list is built anew and the
    // shown companion selected again.
    if (listed.length === this.spiritList.count) this.spiritList.refreshByDataList(listed);
    else this.fillList(shown.id);
    this.showSpirit(shown, own);
    this.rankLab.text = text(RANK, own.rank);
    this.hintLab.text = text(HINT, own.rank);
    // Adds the player's progress within the rank to the fixed attributes of the rank. The spread
    // passes a copy, so the shared config row stays as it is.
    const base = addAttributes({ ...row.fullAttrs }, own.attrs);
    this.baseList.updateData(Object.entries(base).map(([id, val]) => ({ id: Number(id), val })));
    // Bars, name labels and GROWING are matched by position, so the skin must hold them in the
    // same order and number.
    this.bars.forEach((bar, i) => {
      const id = GROWING[i];
      (this.barNames.children[i] as unknown as { text: string }).text = Util.parseAttrName(id);
      bar.setProgress(own.attrs[id] ?? 0, row.addAttrs[id] ?? 0);
    });
    const full = isFull(row, own);
    // 'level' lasts until all steps of the rank are done. Then comes 'grade' if there is a next
    // rank, otherwise 'top'. The purse below switches to the rank material at the same moment.
    this.currentState = full ? (gradeOf(own.rank + 1) ? 'grade' : 'top') : 'level';
    this.levelCost.data = costOf(row.levelConsume);
    this.fastCost.data = costOf(fastCost(row, own));
    this.gradeCost.data = costOf(row.gradeConsume);
    this.purse.data = { itemId: full ? CRYSTAL : DEW };
    const isRed = SpiritMainView.checkSpiritRed();
    for (const button of [this.btnLevelUp, this.btnFastUp, this.btnGradeUp]) UIUtils.ShowRedPoint(button, isRed);
  }

  private get bars(): ProgressBar[] {
    return this.barGroup.children as ProgressBar[];
  }

  private showSpirit({ id, attrs, gradeAttrs, shopItemId }: SpiritRow, { rank }: SpiritInfo): void {
    const item = GameModules.Config.AssetsConfig?.[id];
    this.nameLab.text = text(item?.name ?? 0);
    QualityUtil.setLabelQualityStyle(this.nameLab, item?.quality ?? 1);
    const isTop = !gradeOf(rank + 1);
    // Merges the keys of both tables, so an attribute that only grows with the rank is listed too.
    // Rank 1 gives the plain value: with attrs 10 and gradeAttrs 2, rank 3 gives 10 + 2 * 2 = 14
    // and a next value of 16. At the top rank the next value is -1.
    const special = Object.keys({ ...attrs, ...gradeAttrs }).map((key): AttrStep => {
      const val = (attrs[key] ?? 0) + (gradeAttrs[key] ?? 0) * (rank - 1);
      return { id: Number(key), val, val2: isTop ? -1 : val + (gradeAttrs[key] ?? 0) };
    });
    this.specialList.updateData(special);
    const state = stateOf(id);
    const price = GameModules.Config.ShopConfig?.[shopItemId]?.cost[0];
    // Only a locked companion with a shop price can be bought; without a shop row the group stays
    // hidden.
    this.buyGroup.visible = state === 'lock' && !!price;
    if (price) this.priceItem.data = costOf(price);
    this.btnChange.visible = state === 'normal';
    this.usedImg.visible = state === 'use';
  }

  // ---- effects

  private playEffects(before: SpiritInfo, reply: Pick<SpiritInfo, 'rank' | 'attrs'>, isBig: boolean): void {
    play(this.upEff, isBig ? 'sp_ui_shengji_big' : 'sp_ui_shengji');
    sparkle(this.baseList, STEP);
    // The special attributes depend on the rank alone, so they light up only when it has changed.
    if (before.rank !== reply.rank) sparkle(this.specialList, STEP);
    GROWING.forEach((id, i) => {
      // Compares the state before the upgrade with the reply, so only the bars whose value has
      // changed blink.
      if (before.attrs[id] === reply.attrs[id]) return;
      const bar = this.bars[i];
      Tween.get(bar, { override: true })
        .to({ alpha: 0.4 }, FADE / 2)
        .to({ alpha: 1 }, FADE);
    });
    GameModules.SoundManager?.PlayEffect('common_levelup_1_mp3');
  }

  GetGuideTarget(): Record<number, DisplayObject> {
    return { 1: this.btnLevelUp };
  }
}
// Applies the decorator as a plain function call, once when the module loads.
WindowHelpId(20)(SpiritMainView);

function play(figure: SkeletonAnimation, res: string): void {
  // The resource has to be set before the start, as playOnce receives nothing but the figure. Its
  // result is not awaited, so the other effects start at once.
  figure.res = res;
  void playOnce(figure);
}
