/*
 * Shows one building of a farm with its effects now and after the next upgrade, and sends the
 * player's requests to upgrade it or to shorten a running upgrade. Opening the window stores the
 * building type, which the handlers and drawing steps read later. A full redraw answers changes to
 * buildings, guild help or the player, and then fills in either the progress of an upgrade or the
 * price of the next one. The clock message redraws just the progress. The buttons change nothing
 * on the screen themselves: they send a request through LandModel, and the window follows the
 * update messages.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { DateUtils } from '../../../core/dates/DateUtils';
import { GameModules } from '../../../core/modules/GameModules';
import { text, tip, withValues } from '../../../core/text/words';
import { CommonUtils } from '../../../core/util/CommonUtils';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { Help } from '../../../guild/support/rules';
import { type CostItemData, CostType } from '../../../ui/currency/CostItem';
import { CountDownLabel } from '../../../ui/progress';
import type { Stack } from '../../../ui/rows';
import { openWindow } from '../../../ui/windows';
import { now } from '../model/LandState';
import { Building, FarmItem, HASTE } from '../rules';
import { buildingLooks } from '../screen/LandMainBuildItem';

const TITLE = 30031942; // 灵田建筑
const LEVEL = 30020021; // {0}级
const TAKES = 30031989; // 升级需要
const NEEDS = 30031941; // 需要{0}达到{1}级
const ADVERTS_LEFT = 30020029; // 今日剩余{0}/{1}
const ADVERT = 5;
const MIDDLE = 136;
const RATE = 2;

/** A price with the number that the player owns. */
const priceTag = ({ id, count }: Stack): CostItemData => ({
  costType: CostType.Prop,
  costId: id,
  costCount: count,
  // The label is a function, so the owned number is read when the label is asked for and not when
  // the tag is built. With 12 owned and a price of 5 it gives 12/5.
  propLabelShow: () => `${CommonUtils.overLength(GameModules.ItemModel.GetItemCount(id))}/${count}`,
});

interface BuildingAttr {
  attrId: number;
  curVal: number;
  nextVal: number;
}

/**
 * Declaration merging gives the class the typed parts of its skin, such as nameLab, without
 * declaring them as fields.
 */
export interface LandBuildLvupAttrItem extends LandBuildLvupAttrItemSkin {}
/** An effect of a building now, and after the next upgrade. */
export class LandBuildLvupAttrItem extends ItemRenderer<BuildingAttr> {
  protected override dataChanged(): void {
    const { attrId, curVal, nextVal } = this.data;
    const row = GameModules.Config.PlantBaseConfig?.buildAttrName[attrId];
    // Rates are stored in hundredths of a percent and rounded down, so 250 is shown as 2%. An
    // attribute without a row in the table falls back to the plain number.
    const shown = (value: number): string => (row?.type === RATE ? `${Math.floor(value / 100)}%` : String(value));
    this.nameLab.text = text(row?.name ?? 0);
    this.valueLab.text = shown(curVal);
    this.nextLab.text = shown(nextVal);
    // A next value of 0 means that there is nothing to compare with, as at the top level, so the
    // arrow and the second number disappear.
    this.arrowImg.visible = this.nextLab.visible = nextVal > 0;
    // NaN releases the constraint, and the label returns to the place that its layout gives it.
    // Both cases are assigned, so a row that receives other data does not keep the old position.
    this.valueLab.horizontalCenter = nextVal > 0 ? Number.NaN : MIDDLE;
  }
}

export interface LandBuildLvupPanel extends LandBuildLvupPanelSkin {}
/** A building, its effects and its next level. */
export class LandBuildLvupPanel extends BaseEuiView {
  /**
   * Replaced in OnOpen before anything is drawn.
   */
  private type = Building.Scarecrow;

  private get model() {
    return GameModules.LandModel;
  }

  protected override initUI(): void {
    this._AddClick(this.upgradeBtn, this.upgrade);
    // The handlers read this.type at the time of the tap, so they follow the building for which
    // the window was last opened.
    this._AddClick(this.helpBtn, () => this.model.sendBuildAssist(this.type));
    this._AddClick(this.adBtn, () => {
      // The last two arguments tell the ways to hasten apart: 1 and 0 for an advert, 0 and the
      // number of items in skip().
      const faster = (): void => this.model.sendBuildSpeedup(this.type, 1, 0);
      GameModules.AdModel.showRewardAd(ADVERT, faster, null, false, false);
    });
    this._AddClick(this.skipBtn, this.skip);
  }

  protected override OnOpen(type: Building): void {
    this.popAniTarget = this.commonWin;
    this.commonWin.Title = text(TITLE);
    this.type = type;
    // A look is a tuple whose first two entries are image sources and whose third is the text id
    // of the description.
    [this.image.source, this.boardImg.source] = buildingLooks[type];
    this.descLab.text = text(buildingLooks[type][2]);
    this.observe(MessageDef.Land_Build_Update, this.draw);
    for (const event of [MessageDef.Guild_Add_Record, MessageDef.Guild_Assist_Update]) this.observe(event, this.draw);
    // Time affects just the bar and the price of skipping, so a tick does not rebuild the lists.
    this.observe(MessageDef.Land_Global_Time_Update, this.drawProgress);
    this.draw();
  }

  protected override playerChanged(): void {
    this.draw();
  }

  private draw(): void {
    const { model, type } = this;
    const level = model.getCurBuildLv(type);
    // A missing row for the following level marks the top level. The rest of the method uses next
    // as that flag.
    const [row, next] = [model.getBuildConfig(type, level), model.getBuildConfig(type, level + 1)];
    const isOwn = model.checkIsSelfLand();
    // On another player's farm this is false whatever the model says, which keeps the progress and
    // its buttons away from visitors.
    const isUpgrading = isOwn && model.checkBuildIsUpgrading(type);
    const show = Util.setIncludeInLayoutVisible;
    this.levelLab.text = text(LEVEL, level);
    this.levelLab.horizontalCenter = next ? Number.NaN : 0;
    this.nextLab.text = text(LEVEL, level + 1);
    this.nextLab.visible = this.arrowImg.visible = !!next;
    show(this.topLab, !next);
    show(this.upgradingGr, !!next && isUpgrading);
    show(this.idleGr, !!next && isOwn && !isUpgrading);
    show(this.buttonGr, !!next && isOwn);
    show(this.upgradeBtn, !isUpgrading);
    show(this.skipGr, isUpgrading);
    show(this.adGr, isUpgrading && !!GameModules.AdModel?.hasAdverts());
    this.workSp.visible = !!next && isUpgrading;
    // The union keeps effects that start or end with the next level. With {1: 300} now and {1:
    // 400, 2: 50} next, the ids are 1 and 2, and the second row goes from 0 to 50. Object keys are
    // strings, hence the conversion.
    const ids = [...new Set([...Object.keys(row?.attrs ?? {}), ...Object.keys(next?.attrs ?? {})])].map(Number);
    const attrs = ids.map((attrId) => ({
      attrId,
      curVal: row?.attrs[attrId] ?? 0,
      nextVal: next?.attrs[attrId] ?? 0,
    }));
    // An effect that is 0 on both levels would be an empty row.
    this.attrList.updateData(attrs.filter(({ curVal, nextVal }) => curVal > 0 || nextVal > 0));
    const { AllianceModel: guild } = GameModules;
    // Help can be asked for by a member of a guild, as long as checkHaveAllianceAssist does not
    // already report a request for this building.
    const mayAsk = !!guild?.isHaveAlliance() && !guild.checkHaveAllianceAssist?.(Help.LandBuilding, type);
    show(this.helpBtn, isUpgrading && mayAsk);
    // At the top level and on a foreign farm neither branch applies, because the groups that they
    // fill are hidden.
    if (isUpgrading) this.drawUpgrade();
    else if (next && isOwn) this.drawCosts(level);
  }

  private drawUpgrade(): void {
    const { AdModel } = GameModules;
    const left = AdModel.getAdLastCount(ADVERT);
    this.adLab.text = withValues(ADVERTS_LEFT, left, AdModel.getAdMaxCount(ADVERT));
    Util.setGray(this.adBtn, !left);
    // The model gives the end as an absolute time in milliseconds, the unit that now() uses as
    // well.
    this.time.SetEndMilliTime(this.model.getBuildUpgradeTime(this.type), CountDownLabel.TIMETEXT_TYPE_DDHH_HHMMSS);
    this.drawProgress();
  }

  private drawProgress(): void {
    const { model, type } = this;
    const end = model.getBuildUpgradeTime(type);
    // Ticks also arrive while nothing is being upgraded. Once the end has passed, the bar keeps
    // its last value until a full redraw.
    if (end <= now() || !model.checkIsSelfLand()) return;
    // The duration stands in seconds in the row of the level that is being left. The fallback of 1
    // keeps the division below defined if the row is missing.
    const whole = (model.getBuildConfig(type, model.getCurBuildLv(type))?.levelUpTime ?? 1) * 1000;
    // The start is derived from the end, so an upgrade that was shortened jumps ahead on the bar.
    // With 600 seconds in total and 150 left, 450000 of 600000 milliseconds have passed and the
    // bar stands at 75.
    this.bar.value = Math.floor((100 * (now() - (end - whole))) / whole);
    // A period that has begun costs a whole item: 2.1 times HASTE left makes 3.
    const count = Math.ceil((end - now()) / HASTE);
    this.skipCost.data = priceTag({ id: FarmItem.Haste, count });
  }

  private drawCosts(level: number): void {
    const { model, type } = this;
    // Price and duration belong to the current level's row, which describes the step to the next
    // one.
    const { consumes = [], levelUpTime = 0 } = model.getBuildConfig(type, level) ?? {};
    this.timeLab.text = `${text(TAKES)}${DateUtils.format_4(levelUpTime * 1000)}`;
    this.costList.updateData(consumes.map(priceTag));
    const needs = this.needs(level);
    this.needLab.text = needs.join('\n');
    Util.setIncludeInLayoutVisible(this.needLab, needs.length > 0);
    // Unmet levels take the place of the price, so the player sees one obstacle at a time.
    Util.setIncludeInLayoutVisible(this.costList, !needs.length);
    // Grey is just a hint here. The button still has to react, because upgrade() is where a tap is
    // answered with the reason.
    Util.setGray(this.upgradeBtn, !model.checkBuildCanUpgrade(type));
  }

  /** The levels that other buildings must reach before this one can be upgraded. */
  private needs(level: number): string[] {
    const { buildName = [], buildLevelCondition = 0 } = GameModules.Config.PlantBaseConfig ?? {};
    const behind = this.model.getBuildingsBehind(this.type);
    // Others may lag behind the new level by buildLevelCondition at most. For a step from level 3
    // to 4 with a condition of 2, they need 3 - 2 + 1 = 2.
    return behind.map((other) => text(NEEDS, text(buildName[other]), level - buildLevelCondition + 1));
  }

  private upgrade(): void {
    // A tap names just the first building that lags behind, while needLab lists them all. A lack
    // of materials is not checked here, and the request goes out regardless.
    const [need] = this.needs(this.model.getCurBuildLv(this.type));
    if (need) tip(need);
    else this.model.sendBuildUpgrade(this.type);
  }

  private skip(): void {
    const end = this.model.getBuildUpgradeTime(this.type);
    // At least one item is required before the window opens. Without it the player gets a tip
    // instead.
    if (end <= now() || !GameModules.ItemModel.checkItemEnough(FarmItem.Haste, 1)) return;
    // The window takes the end in whole seconds, rounded up so that it does not finish before the
    // upgrade: 10500 milliseconds become 11.
    openWindow('BoxLevelUpSkipView', Math.ceil(end / 1000), (count: number) => {
      // A choice of 0 sends nothing.
      if (count > 0) this.model.sendBuildSpeedup(this.type, 0, count);
    });
  }
}
