/*
 * Shows the selected soul in two groups: a normal one with its present or maximum values, and a
 * wash one that sets the soul against a pending wash result. refresh chooses the group by
 * isWashState, and updateWashUI chooses between soul and result by isWashCompare. Taps send
 * requests through the model and the answers come back as messages; washed then keeps the earlier
 * attributes as the start of the bar animation. Washing, keeping and opening the automatic mode
 * pass through askFirst, which guards against taps and answers that come at the wrong moment. The
 * state of automatic washing lives in the model, and showAuto only mirrors it.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { Item } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { say } from '../../core/text/say';
import { text, tip } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { BaseView } from '../../core/view/BaseView';
import { type Container, type DisplayObject, Ease, type List, Tween } from '../../engine';
import { RequestId } from '../../net/protocol/messages';
import { CostType } from '../../ui/currency';
import { TableView } from '../../ui/popups';
import { CommonDescPop } from '../../ui/popups/bubbles/CommonDescPop';
import { askInTurn } from '../../ui/popups/warn/questions';
import { playOnce, showStanding } from '../../ui/spine';
import type { Attributes } from '../../ui/values/attributes';
import { GameUtil } from '../../ui/values/GameUtil';
import { QualityUtil } from '../../ui/values/QualityUtil';
import { openWindow, showWayTo } from '../../ui/windows';
import type { WashAttribute } from './cells';
import { PetSoulConst } from './consts';
import { PetSoulInfoWashUseItemPanel } from './PetSoulInfoWashUseItemPanel';
import { PetSoulModel, type WashWarning } from './PetSoulModel';
import { PetSoulSkillHandbookPanel } from './PetSoulSkillHandbookPanel';
import { canSupport, MAIN_MARK, markIn, type PetSoul, type PetSoulRow, type SkillCell, soulRow } from './rules';
import { settingFor } from './stopping';
import { stopsWhen } from './stopText';

enum Text {
  Name = 30108081, // 洗练
  Preview = 30108007, // 满阶预览
  Now = 30108011, // 返回当前
  Awakening = 30108013, // 异化
  Counter = 30108025, // 异化保底
  Hint = 30108026, // 洗练出的结果可以保留，也可以继续洗练
  AboutAwakening = 30108063, // 洗练时有几率异化，提高所有属性的上限。次数达到保底时必定异化
  AboutHighest = 30108169, // 已至最高异化
  AboutSpecial = 30108091, // 异化的宠魂，所有属性的上限更高，并觉醒一个专属技能
  AboutScore = 30108092, // 由洗练得到的各项属性算出，越高越强
  AboutCrit = 30108093, // 星级带来的暴击伤害，无论是否附于灵宠都有效
  NoSupport = 30036197, // 使用辅助道具时不能自动洗练，请先卸下
}

const { CriAttrId } = PetSoulConst;
const SHARED = 17;
/**
 * Stands for no support item. linesOf also uses it as the awakening type of a quality that cannot
 * awaken.
 */
const NONE = -1;
const FRAME = 1000 / 30;
/**
 * Eight frames at 30 per second, about 267 ms.
 */
const MOVE = 8 * FRAME;
/**
 * How far below its resting place washGroup starts when it slides in and ends when it slides out.
 */
const FAR = 820;
/** Time in ms after a new result in which taps are ignored, since they were meant for the previous button. */
const READING = 500;
const MAIN_COLOR = 0xa2741d;
const INK = 0x2f2a24;
const WHITE = 0xffffff;

export interface PetSoulInfoWashPanel extends PetSoulInfoWashPanelSkin {}
/** Shows a soul and washes its values. */
export class PetSoulInfoWashPanel extends BaseView {
  static override NAME = Text.Name;
  /**
   * Soul ids in browsing order, rebuilt by each refresh. changeIdx steps through them.
   */
  private ids: number[] = [];
  private support = NONE;
  private isMaxPreview = false;
  /**
   * True while the wash group shows the pending result rather than the soul itself. updateWashUI
   * clears it when there is no result.
   */
  private isWashCompare = false;
  private isWashState = false;
  /** True for `READING` ms after a new result. */
  private isFresh = false;
  /** Initial values of the bar animation. */
  private aniCacheAttrs: Attributes | null = null;

  private get soul(): PetSoul | null {
    const { PetSoulModel: model } = GameModules;
    return model.getPetSoulData(model.petSoulId);
  }

  private get row(): PetSoulRow | undefined {
    return soulRow(GameModules.Config, GameModules.PetSoulModel.petSoulId);
  }

  private addControls(): void {
    const { PetSoulModel: model } = GameModules;
    this._AddClick(this.maxBtn, () => {
      this.isMaxPreview = !this.isMaxPreview;
      this.refresh();
    });
    this._AddClick(this.leftBtn, () => this.changeIdx(-1));
    this._AddClick(this.rightBtn, () => this.changeIdx(1));
    this._AddClick(this.bookBtn, () => {
      if (this.soul) openWindow(PetSoulSkillHandbookPanel, model.getAttrsByData(this.soul).attrs);
    });
    this._AddClick(this.shareBtn, this.share);
    this._AddClick(this.toWashBtn, () => this.turnTo(true));
    this._AddClick(this.closeWashBtn, () => this.turnTo(false));
    this._AddClick(this.upgradeBtn, () => openWindow('PetSoulInfoUpgradePanel'));
    this._AddClick(this.compareBtn, () => {
      this.isWashCompare = !this.isWashCompare;
      this.updateWashUI(true);
    });
    this._AddClick(this.rangeBtn, this.showRange);
    // The text id comes from a function, so it is chosen at the tap and not when the controls are
    // set up. The awakening help depends on this, since isHighest changes with the soul.
    const explain = (part: DisplayObject, words: () => number): void =>
      this._AddClick(part, () => CommonDescPop.show({ descText: text(words()), bindNode: part }));
    explain(this.specialHelpBtn, () => (this.isHighest ? Text.AboutHighest : Text.AboutAwakening));
    explain(this.scoreGroup, () => Text.AboutScore);
    explain(this.criGroup, () => Text.AboutCrit);
    this._AddClick(this.supportGroup, () =>
      PetSoulInfoWashUseItemPanel.show(model.petSoulId, this.support, (support) => {
        // Receives an item id, or -1 when the item is taken off. Only the support slot and the
        // wash cost depend on it, so a full refresh is not needed.
        this.support = support;
        this.updateSupport();
      }),
    );
    // A result that is being kept needs no warning.
    this._AddStep(this.autoBtn, RequestId.petSoulKeep, () => {
      // A support item blocks automatic washing outright, before any warning about the pending
      // result is asked.
      if (this.support > 0) tip(Text.NoSupport);
      else this.askFirst(model.checkWashWarningTip(model.petSoulId), () => openWindow('PetSoulAutoWashPanel'));
    });
    this._AddClick(this.autoMask, () => model.setAutoWashState(false));
    this._AddStep(this.washBtn, RequestId.petSoulKeep, () =>
      this.askFirst(model.checkWashWarningTip(model.petSoulId), (id) => model.cs_petSoul_wash(id, this.support)),
    );
    this._AddClick(this.keepBtn, () =>
      this.askFirst(model.checkWashSaveWarningTip(model.petSoulId), (id) => model.cs_pet_soul_wash_confirm(id)),
    );
  }

  protected override OnOpen(): void {
    this.addControls();
    this.observe(MessageDef.PET_SOUL_DATA_UPDATE, this.refresh);
    this.observe(MessageDef.PET_SOUL_STAR_UPDATE, this.refresh);
    this.observe(MessageDef.PET_SOUL_WASH_UPDATE, this.washed);
    this.observe(MessageDef.PET_SOUL_AUTO_WASH_STATE_UPDATE, this.showAuto);
    showWayTo(this.shareBtn, 'ShareSelectionView');
    // Puts the view back to the normal group. turnTo leaves washGroup visible and normalGroup
    // transparent, so the flags alone would not be enough.
    this.aniCacheAttrs = null;
    this.isWashState = this.isWashCompare = this.isMaxPreview = this.isFresh = false;
    this.normalGroup.alpha = 1;
    this.normalGroup.visible = true;
    this.washGroup.visible = false;
    this.showSoul();
    this.showAuto();
  }

  protected override OnResume(): void {
    this.showSoul();
  }

  protected override playerChanged(): void {
    // The automatic button depends on an item count, so its visibility is checked again here.
    this.updateAutoState();
  }

  protected override OnClose(): void {
    // Running tweens would go on changing these parts after closing, above all the endless
    // rotation of autoRing. The tabs are shown again as well, because turnTo may have hidden them.
    for (const part of [this.normalGroup, this.washGroup, this.autoRing]) Tween.removeTweens(part);
    this.setBottomVis(true);
    GameModules.PetSoulModel.setAutoWashState(false);
  }

  /** Asks for a confirmation if something valuable would be lost, then continues with the same soul. */
  private askFirst(warnings: readonly WashWarning[], then: (id: number) => void): void {
    const { PetSoulModel: model } = GameModules;
    // Ignores the tap while a new result is still fresh, so that it is neither washed away nor
    // kept unseen.
    if (this.isFresh) return;
    const id = model.petSoulId;
    // The pending result is remembered by reference. If another object has taken its place by the
    // time the questions are answered, the answer concerned the old result and is dropped.
    const before = model.getPetSoulCahce(id);
    askInTurn(
      warnings.map(({ type, langId }) => ({ key: type, text: text(langId) })),
      () => {
        // The player may have left, or another result may have arrived.
        if (this.stage && model.petSoulId === id && model.getPetSoulCahce(id) === before) then(id);
      },
    );
  }

  // ---- selected soul

  private showSoul(): void {
    const { soul, support } = this;
    // An item chosen for one soul may not suit the next. It is dropped before refresh, so that the
    // slot and the cost are drawn without it.
    if (support > 0 && soul && !canSupport(GameModules.Config, soul, support)) this.support = NONE;
    showStanding(this.figure, this.row?.appearId);
    this.refresh();
  }

  private changeIdx(by: number): void {
    const { PetSoulModel: model } = GameModules;
    const { length } = this.ids;
    if (!length) return;
    // Wraps at both ends. With 5 souls, index 0 and a step of -1 give (0 - 1 + 5) % 5 = 4, and
    // index 4 with a step of 1 gives 0. Adding length matters because % keeps the sign of a
    // negative number.
    model.petSoulId = this.ids[(this.ids.indexOf(model.petSoulId) + by + length) % length];
    // The remembered attributes belong to the soul just left and would start the next soul's bars
    // at the wrong values.
    this.aniCacheAttrs = null;
    this.showSoul();
  }

  private refresh(): void {
    const { Config, PetSoulModel: model } = GameModules;
    const qualityOf = (id: number): number => soulRow(Config, id)?.quality ?? 0;
    // Higher quality comes first, and equal quality goes by ascending id. Ids 3, 1 and 2 with
    // qualities 5, 4 and 5 become 2, 3, 1. A soul without a config row counts as quality 0.
    this.ids = model
      .getPetSouls()
      .map(({ id }) => id)
      .sort((a, b) => qualityOf(b) - qualityOf(a) || a - b);
    const { soul, row } = this;
    if (!soul || !row) return;
    this.qualityImg.source = ResDataPath.GetQualityIconBg(row.quality);
    // The arrows are hidden during washing, so the player cannot switch souls in the middle of a
    // comparison.
    this.leftBtn.visible = this.rightBtn.visible = this.ids.length > 1 && !this.isWashState;
    if (this.isWashState) this.updateWashUI(false);
    else this.updateNormalUI(soul, row);
    this.updateAutoState();
  }

  // ---- current state

  private updateNormalUI(own: PetSoul, row: PetSoulRow): void {
    const { PetSoulModel: model } = GameModules;
    // The preview replaces the whole soul for the rest of the method, so the name, score, crit,
    // attributes, skills and the check for the upgrade button all follow the previewed star.
    const soul = this.isMaxPreview ? model.getMaxPetSoulDataByData(own) : own;
    this.maxBtn.label = text(this.isMaxPreview ? Text.Now : Text.Preview);
    this.nameItem.init(row.name, row.races, soul.star);
    this.nameItem.nameLab.textColor = WHITE;
    this.scoreItem.show(soul);
    // Read from the upgrade config by quality and star, so washing does not change it. A missing
    // row or attribute gives 0.
    const crit = model.getUpgradeConfig(row.quality, soul.star)?.attrs[CriAttrId] ?? 0;
    this.criLab.text = `${Util.parseAttrName(CriAttrId)}：${GameUtil.formatAttrValue(CriAttrId, crit)}`;
    this.attrList.updateData(this.linesOf(soul));
    fill(this.skillList, model.getSkillDataListByData(soul, false));
    // The button needs the general switch and at least one pill limit at this star. A missing or
    // empty usageLimit has no keys and hides it.
    Util.setIncludeInLayoutVisible(
      this.upgradeBtn,
      PetSoulConst.UpgradeSwitch &&
        Object.keys(model.getUpgradeConfig(row.quality, soul.star)?.usageLimit ?? {}).length > 0,
    );
  }

  /** Attributes and awakening of a soul. `from`: initial values of the bar animation. */
  private linesOf(soul: PetSoul, from?: Attributes, isValAni = false): WashAttribute[] {
    const { PetSoulModel: model, Config } = GameModules;
    const { row } = this;
    const all = model.getAttrsByData(soul);
    // The soul's own values, which a result line carries as keptValue beside the new ones. Without
    // from they are not used.
    const kept = from && this.soul ? model.getAttrsByData(this.soul).attrs : {};
    const lines = Object.entries(all.attrs).flatMap(([id, value]): WashAttribute[] => {
      const attribute = Config.AttrConfig?.[id];
      // An attribute without a config row has no name or icon, so its line is left out.
      if (!attribute) return [];
      const isMain = !!row?.mainAttr.includes(Number(id));
      const mark = markIn(all, id);
      // With from, value is where the bar starts and nextValue where it ends: 40 before and 55 in
      // the result give value 40 and nextValue 55. An attribute missing from from starts at 0. A
      // mark found by markIn wins over the main mark, which appears only outside washing.
      return [
        {
          id: Number(id),
          icon: attribute.icon,
          name: text(attribute.name),
          nameLabColor: isMain ? MAIN_COLOR : INK,
          value: from ? (from[id] ?? 0) : value,
          maxValue: all.maxAttrs[id],
          markType: mark || (isMain && !from && !this.isWashState ? MAIN_MARK : 0),
          descText: text(attribute.desc),
          ...(from && { nextValue: value, isValAni, keptValue: kept[id] ?? 0 }),
        },
      ];
    });
    // Awakening is appended as a last line without an id or value. NONE tells a quality that has
    // no awakening apart from a soul whose special is still 0.
    const special = {
      icon: 'jingpo_bm_biaoqian_yi',
      name: text(Text.Awakening),
      nameLabColor: INK,
      spType: model.getMaxSpecial(row?.quality ?? 0) > 0 ? soul.special : NONE,
      descText: text(Text.AboutSpecial),
    };
    return [...lines, special];
  }

  // ---- while it is washed

  private turnTo(isWashing: boolean): void {
    // Entering also asks for the comparison. The refresh below withdraws that again through
    // updateWashUI if no result is pending.
    this.isWashState = this.isWashCompare = isWashing;
    const { normalGroup, washGroup } = this;
    // After a quick second tap, the old tweens would compete with the new ones, and a pending hide
    // call could make the group that is being shown disappear.
    for (const part of [normalGroup, washGroup]) Tween.removeTweens(part);
    // Both groups take part in the move, so both must be visible. The one that leaves is hidden by
    // its tween's final call.
    normalGroup.visible = washGroup.visible = true;
    this.setBottomVis(!isWashing);
    this.refresh();
    const hide = (part: Container) => () => {
      part.visible = false;
    };
    if (isWashing) {
      Tween.get(normalGroup).to({ alpha: 0 }, MOVE).call(hide(normalGroup));
      washGroup.bottom = -FAR;
      Tween.get(washGroup).to({ bottom: 0 }, MOVE, Ease.quadOut);
    } else {
      Tween.get(normalGroup).to({ alpha: 1 }, MOVE);
      Tween.get(washGroup).to({ bottom: -FAR }, MOVE, Ease.quadOut).call(hide(washGroup));
    }
  }

  private get isHighest(): boolean {
    // Also true for a quality whose maximum is 0, since 0 >= 0.
    return (this.soul?.special ?? 0) >= GameModules.PetSoulModel.getMaxSpecial(this.row?.quality ?? 0);
  }

  private updateWashUI(isValAni: boolean): void {
    const { PetSoulModel: model } = GameModules;
    const { soul, row } = this;
    if (!soul || !row) return;
    const result = model.getPetSoulCahce(soul.id);
    // This can only clear the flag. Once the result has been kept or is gone, the view falls back
    // to the current values by itself.
    this.isWashCompare &&= !!result;
    const shown = this.isWashCompare && result ? model.getDataByCache(result) : soul;
    // Undefined makes linesOf draw plain values. In a comparison the bars start at the attributes
    // from before the last wash, or at the soul's own if none are remembered, as after switching
    // souls.
    const from = this.isWashCompare ? (this.aniCacheAttrs ?? model.getAttrsByData(soul).attrs) : undefined;
    this.nameItem.init(row.name, row.races, soul.star);
    this.nameItem.nameLab.textColor = WHITE;
    this.scoreItem.show(soul);
    this.washScoreItem.show(shown);
    // Scores of 1200 for the result and 1150 for the soul give 50 and an upward arrow, while 1100
    // gives -50 and a downward one. While the current values are shown, both sides are the same
    // soul, so the difference is 0 and the arrow is hidden.
    const more = model.getScoreByData(shown) - model.getScoreByData(soul);
    Util.setIncludeInLayoutVisible(this.scoreArrow, more !== 0);
    this.scoreArrow.source = more > 0 ? 'arrow_up_png' : 'arrow_down_png';
    this.sideLab.text = this.isWashCompare ? say('洗练结果') : say('当前');
    this.compareBtn.label = this.isWashCompare ? say('看当前') : say('看结果');
    this.compareBtn.visible = !!result;
    this.washAttrList.updateData(this.linesOf(shown, from, isValAni));
    fill(
      this.washSkillList,
      model.getSkillDataListByData(shown, true).map((cell) => ({ ...cell, isLight: true })),
    );
    this.showCounter(soul, row.quality);
    this.washTipLab.text = text(Text.Hint);
    // Depends on the result and not on isWashCompare, so a result can be kept even while the
    // current values are on display.
    Util.setIncludeInLayoutVisible(this.keepBtn, !!result);
    this.updateSupport();
  }

  private showCounter({ special, wash }: PetSoul, quality: number): void {
    const highest = GameModules.PetSoulModel.getMaxSpecial(quality);
    Util.setIncludeInLayoutVisible(this.specialGroup, highest > 0);
    // The guarantee is looked up by the level the soul has now. With a guarantee of 10, 12 washes
    // are shown as 10/10. At the highest level there is nothing left to count and dashes take the
    // place of the numbers.
    const most = GameModules.Config.PetSoulSpecialConfig?.[special]?.hardGuaranteed ?? 0;
    this.specialLab.text = text(Text.Counter) + (special < highest ? `${Math.min(wash, most)}/${most}` : '--/--');
  }

  private updateSupport(): void {
    const { support } = this;
    const isUsed = support > 0;
    this.supportFrame.source = isUsed
      ? QualityUtil.getItemQualityFrameBg(QualityUtil.getItemQualityById(support))
      : 'common_frame_0';
    this.supportIcon.source = isUsed ? ResDataPath.GetImgByID(support) : '';
    this.supportAdd.visible = !isUsed;
    this.supportLab.text = isUsed ? ResDataPath.GetItemNameById(support) : say('辅助道具');
    const { PetSoulModel: model } = GameModules;
    // The support item is passed to the cost calculation, so the cost list has to be rebuilt
    // whenever the item changes.
    const costs = model.getWashCost(model.petSoulId, support, false);
    this.costList.updateData(costs.map(({ id, count }) => ({ costType: CostType.Prop, costId: id, costCount: count })));
  }

  private washed(id: number, before: Attributes | null): void {
    // A message about another soul must not start an animation or a comparison on the selected
    // one.
    if (id !== GameModules.PetSoulModel.petSoulId) return;
    this.aniCacheAttrs = before;
    this.isWashCompare = this.isFresh = true;
    // Restarts the pause, so that the timer of an earlier result cannot end it too soon. Results
    // at 0 and 300 ms lift the block at 800 ms, not at 500.
    this.RemoveTimer(this.read);
    this.AddTimer(READING, 1, this.read);
    if (!this.isWashState) {
      this.refresh();
      return;
    }
    this.updateWashUI(true);
    void playOnce(this.washSp);
    GameModules.SoundManager?.PlayEffect('effect_homeland_pray_mp3');
  }

  private read(): void {
    this.isFresh = false;
  }

  private showRange(): void {
    const { PetSoulModel: model, Config } = GameModules;
    const { soul, row } = this;
    if (!soul || !row) return;
    const own = model.getAttrsByData(soul);
    let [most, least] = [own.maxAttrs, own.minAttrs];
    const highest = model.getMaxSpecial(row.quality);
    if (highest > 0) {
      // A level that can drop takes its lower end from one level below; otherwise the upper end
      // comes from one level above, capped at the highest. At level 1 of 3, the comparison is with
      // level 0 if it can drop and with level 2 if not. At the highest level without a drop, the
      // soul is compared with itself and the range stays its own.
      const drops = (Config.PetSoulSpecialConfig?.[soul.special]?.drop ?? 0) > 0;
      const special = Math.min(highest, soul.special + (drops ? -1 : 1));
      // A copy with only the level replaced lets the model work out that level's limits without
      // touching the soul.
      const other = model.getAttrsByData({ ...soul, special });
      if (drops) least = other.minAttrs;
      else most = other.maxAttrs;
    }
    const written = (id: string, value = 0) => GameUtil.formatAttrValue(id, value);
    openWindow(TableView, {
      title: say('洗练范围'),
      heads: [say('属性'), say('可能的数值')],
      rows: Object.keys(most).map((id) => ({
        icon: Config.AttrConfig?.[id]?.icon ?? '',
        cells: [Util.parseAttrName(Number(id)), `${written(id, least[id])} - ${written(id, most[id])}`],
      })),
    });
  }

  // ---- automatic washing

  private updateAutoState(): void {
    const { autoRefining = 0, autoRefiningQuality = 0 } = GameModules.Config.PetSoulBaseConfig ?? {};
    // Needs both the quality and enough of the item. Without the base config both thresholds are
    // 0.
    this.autoBtn.visible =
      (this.row?.quality ?? 0) >= autoRefiningQuality &&
      GameModules.ItemModel.checkItemEnough(Item.PetSoulDew, autoRefining, false);
  }

  private showAuto(): void {
    const { IsAutoWash } = PetSoulModel;
    this.autoMask.visible = IsAutoWash;
    Util.setIncludeInLayoutVisible(this.actionGroup, !IsAutoWash);
    Util.setIncludeInLayoutVisible(this.autoGroup, IsAutoWash);
    // The rotation loops without end, so the old one is removed before a new one may start.
    // Otherwise each further state message would add another.
    Tween.removeTweens(this.autoRing);
    if (IsAutoWash) {
      const { PetSoulModel: model } = GameModules;
      const canAwaken = model.getMaxSpecial(this.row?.quality ?? 0) > 0;
      this.autoLab.text = stopsWhen(settingFor(GameModules.Config, model.petSoulId, model.autoWashSetting!), canAwaken);
      // Automatic results are shown in the wash group, so it is opened if the player is still in
      // the normal one.
      if (!this.isWashState) this.turnTo(true);
    }
    if (IsAutoWash) Tween.get(this.autoRing, { loop: true }).set({ rotation: 0 }).to({ rotation: 360 }, 6000);
    else if (this.soul) this.updateAutoState();
  }

  private share(): void {
    const id = GameModules.PetSoulModel.petSoulId;
    openWindow('ShareSelectionView', (channel: number) => GameModules.ShareModel?.sendShareData(SHARED, [id], channel));
  }

  private setBottomVis(isVisible: boolean): void {
    // The tabs belong to the window and not to this view, so the wish goes out as an event with
    // the visibility as its data.
    this.dispatchEventWith(BOTTOM, true, isVisible);
  }

  GetGuideTarget(): Record<number, DisplayObject> {
    return { 1: this.toWashBtn };
  }
}

/** Event that shows or hides the window's tabs. */
export const BOTTOM = 'petSoulBottom';

/**
 * Lets both skill lists accept only SkillCell rows. As a const below the class, it can be used by
 * methods because they run after the module has loaded.
 */
const fill = (list: List, cells: readonly SkillCell[]): void => {
  list.updateData(cells);
};
