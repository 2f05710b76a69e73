/*
 * Lets the player raise the level and grade of the wings and choose which ones to equip or buy.
 * Two strands run side by side: choose follows the carousel and shows the wings in its middle,
 * while refresh follows the model's events and shows the progress, which is common to all wings.
 * Each button checks the material before it sends a request through FormationModel. The replies
 * change the model's record, from which the page is then drawn again.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { Item } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { RedTrees } from '../../core/red/trees';
import { text } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { BaseView } from '../../core/view/BaseView';
import type { Button, DisplayObject } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { RequestId } from '../../net/protocol/messages';
import { CostType } from '../../ui/currency/CostItem';
import { CirculateList } from '../../ui/lists';
import { glow, playOver, ShowDataKey, showStanding } from '../../ui/spine';
import { GameUtil } from '../../ui/values/GameUtil';
import { QualityUtil } from '../../ui/values/QualityUtil';
import { openWindow } from '../../ui/windows';
import { FormationItemIcon, stateOf } from './FormationItemIcon';
import { type FormationInfo, type FormationRow, type GradeRow, gradeRow } from './rules';
import { sparkle } from './sparkle';

const PACK = 1;
const SHOWN = 5;
const TITLE = 30032100; // 羽翼
const GRADE = 30032104; // {0}阶{1}级
const LEFT = 30032101; // 本阶还剩{0}级
const EQUIP = 30030038; // 装备
const BUY = 30032110; // 购买
const NOTHING_SPECIAL = 30020067; // 没有特殊属性
const STEP = 150;

const info = (): FormationInfo | null => GameModules.FormationModel.formationInfo;
/**
 * Grade 1 stands in until the player's data is there.
 */
const row = (): GradeRow | undefined => gradeRow(GameModules.Config, info()?.grade ?? 1);
/**
 * Undefined at the highest grade, which is how the page tells that no further grade can be
 * reached.
 */
const nextGrade = () => gradeRow(GameModules.Config, (info()?.grade ?? 1) + 1);

/** Number of feathers to use: up to the next level, limited to those the player has, at least 1. */
function fillCount(): number {
  const { ItemModel: items } = GameModules;
  const { exp = 0, levelUpCost } = row() ?? {};
  if (!levelUpCost) return 1;
  // If a level takes 100 points, 30 are gained and a feather gives 20, the missing 70 need 3.5
  // feathers, rounded up to 4. The fallback of 1 prevents a division by zero for an item without a
  // value.
  const needed = Math.ceil((exp - (info()?.exp ?? 0)) / (items.GetItemParamById(levelUpCost.id) || 1));
  // With 4 needed and 3 owned the result is 3. With none owned it is still 1, so the cost shown
  // never drops to zero.
  return Math.max(1, Math.min(needed, items.GetItemCount(levelUpCost.id)));
}

export interface FormationMainView extends FormationMainViewSkin {}
/** Upgrades and selection of wings. */
export class FormationMainView extends BaseView {
  static override readonly NAME = TITLE;
  private chosen: FormationRow | undefined;

  static checkFormationRedPoint(): boolean {
    const { FormationModel: model, ItemModel: items } = GameModules;
    // A full grade asks for the material of the next grade, and for nothing if there is none,
    // which leaves the red point off. Otherwise a single feather is enough.
    const cost = model.isFull ? nextGrade() && row()?.gradeUpCost : row()?.levelUpCost;
    return !!info() && !!cost && items.checkItemEnough(cost.id, model.isFull ? cost.count : 1, false);
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.formationList.itemRenderer = FormationItemIcon;
    this._AddEvent(CirculateList.EVENT_SELECT_CHANGED, this.formationList, () => this.choose());
    this._AddClick(this.btnLeft, () => this.formationList.moveLeft());
    this._AddClick(this.btnRight, () => this.formationList.moveRight());
    this._AddStep(this.up0, RequestId.formationUpgrade, () => this.levelUp(this.up0, 1));
    // The count is worked out at each tap, as progress and stock change in between.
    this._AddStep(this.up1, RequestId.formationUpgrade, () => this.levelUp(this.up1, fillCount()));
    this._AddStep(this.up2, RequestId.formationUpgradeGrade, this.gradeUp);
    this._AddClick(this.help2, () => openWindow('FormationGradeView'));
    this._AddClick(this.btnFashion, () => openWindow('DisguiseMainView', 1, ShowDataKey.wing));
    this._AddClick(this.change, this.equipOrBuy);
  }

  protected override OnOpen(): void {
    const events = [
      MessageDef.FORMATION_INFO_REFRESH,
      `${MessageDef.ITEM_UPDATE}${Item.Feather}`,
      `${MessageDef.ITEM_UPDATE}${Item.KingFeather}`,
    ];
    for (const event of events) this.observe(event, this.refresh);
    this.btnFashion.visible = !AppInfo.ckState;
    const { entries, formationList } = this;
    formationList.updateData(entries, true, SHOWN);
    // Returns whether the carousel found the wings, which lets the next line fall back to the
    // first entry if none are equipped.
    const select = (id?: number): boolean => formationList.scrollTo((entry) => (entry as { id: number }).id === id);
    if (!select(info()?.equippedId)) select(entries[0]?.id);
    // Called directly as well, so that the first display does not depend on a selection event.
    this.choose();
    this.refresh();
  }

  protected override initRedTarget(): void {
    // One check covers both levels and grades, so both buttons share its node.
    for (const button of [this.up0, this.up2]) this.bindRedNode(RedTrees.YangchengTree, 'FormationUpgrade', button);
    this.bindRedNode(RedTrees.YangchengTree, 'FormationFashion', this.btnFashion);
  }

  protected override initRuleIcons(): void {
    this.addIconRule(this.limitPackageBtn, registry.get('FormationLimitPackageIconRule')!);
  }

  private get entries(): { id: number; state: string }[] {
    // States are computed anew on each access; refresh relies on this to show a purchase or change
    // of equipment.
    return GameModules.FormationModel.getFormationList().map(({ id }) => ({ id, state: stateOf(id) }));
  }

  // ---- selection

  private choose(): void {
    const id = (this.formationList.selected?.data as { id: number } | undefined)?.id;
    this.chosen = GameModules.Config.FormationConfig?.[id ?? 0];
    if (this.chosen) showStanding(this.wings, this.chosen.appearId);
    this.showChosen();
  }

  /**
   * Separate from choose, so that refresh can update name, state and price without starting the
   * standing figure again.
   */
  private showChosen(): void {
    const { chosen } = this;
    if (!chosen) return;
    const { FormationModel: model } = GameModules;
    const item = GameModules.Config.AssetsConfig?.[chosen.id];
    this.nameLab.text = text(chosen.name);
    QualityUtil.setLabelQualityStyle(this.nameLab, item?.quality ?? 1);
    const special = model.getSpAttrs(chosen.id);
    this.specialLab.text = special
      ? `${Util.parseAttrName(special.id)} +${GameUtil.formatAttrValue(special.id, special.val, 1)}`
      : text(NOTHING_SPECIAL);
    const state = stateOf(chosen.id);
    this.usedImg.visible = state === 'use';
    // Only missing wings get a price. Owned ones therefore show the button as "equip", missing
    // ones with a price as "buy", and equipped ones or those without a price hide it.
    const price = state === 'unlock' ? model.priceOf(chosen) : undefined;
    this.change.visible = state === 'normal' || !!price;
    this.change.label = text(price ? BUY : EQUIP);
    // Leaving the layout too frees the space of the hidden price.
    this.priceItem.visible = this.priceItem.includeInLayout = !!price;
    if (price) this.priceItem.data = { costType: CostType.Prop, costId: price.id, costCount: price.count };
  }

  private equipOrBuy(): void {
    const { FormationModel: model } = GameModules;
    const { chosen } = this;
    if (!chosen) return;
    // The model signals no change after a purchase, so the page has to refresh itself here.
    const done = () => this.refresh();
    if (model.isHaveFormation(chosen.id)) model.sendFormationEquip(chosen.id, done);
    else if (chosen.shopItemId > 0) model.sendBuyFormation(chosen.shopItemId, done);
  }

  // ---- upgrades

  private refresh(): void {
    const [own, grade] = [info(), row()];
    // Until both the data and its row are there, the page stays as it is.
    if (!own || !grade) return;
    const { FormationModel: model } = GameModules;
    const { isFull } = model;
    this.gradeLab.text = text(GRADE, own.grade, own.level);
    // The row holds the number of levels in the grade: at level 7 of 10, 3 are left. At 10 the
    // label is empty.
    const left = grade.level - own.level;
    this.leftLab.text = left > 0 ? text(LEFT, left) : '';
    this.expBar.setProgress(own.exp, grade.exp);
    this.baseList.updateData(model.getBaseAttr());
    this.gradeList.updateData(model.getGradeAttr());
    // A full grade without a successor is the end; a full grade with one offers the step up, and
    // anything else offers levels.
    const isTop = isFull && !nextGrade();
    this.currentState = isTop ? 'top' : isFull ? 'grade' : 'level';
    const cost = (part: { data: object }, id: number, costCount: number) => {
      part.data = { costType: CostType.Prop, costId: id, costCount };
    };
    cost(this.cost0, grade.levelUpCost.id, 1);
    // Uses the same calculation as the tap on up1, so the cost shown is the number sent.
    cost(this.cost1, grade.levelUpCost.id, fillCount());
    cost(this.cost2, grade.gradeUpCost.id, grade.gradeUpCost.count);
    this.purse.data = { itemId: isFull ? Item.KingFeather : Item.Feather };
    // Equipment or ownership may have changed, so the carousel gets new states before the details
    // of the chosen wings are drawn.
    this.formationList.refreshByDataList(this.entries);
    this.showChosen();
  }

  private levelUp(button: Button, count: number): void {
    const { id } = row()?.levelUpCost ?? {};
    // Checking for one feather is enough, because fillCount asks for no more than the player owns
    // once there is at least one.
    if (!id || !GameModules.ItemModel.checkItemEnough(id, 1)) return;
    GameModules.FormationModel.sendFormationUpgrade(count, (up) => {
      void playOver(button, 'sp_ui_anniu_flash');
      void glow(this.barEff);
      // Attributes sparkle only for a gained level; feathers that merely fill the bar do not
      // trigger it.
      if (up) sparkle(this.baseList, STEP);
    });
  }

  private gradeUp(): void {
    const { id, count } = row()?.gradeUpCost ?? {};
    // The test for a next grade keeps a request from going out at the highest one.
    if (!id || !count || !nextGrade() || !GameModules.ItemModel.checkItemEnough(id, count, true, 1, PACK)) return;
    GameModules.FormationModel.sendFormationUpgradeGrade(() => {
      void playOver(this.up2, 'sp_ui_anniu_flash');
      sparkle(this.baseList, STEP);
    });
  }

  GetGuideTarget(): Record<number, DisplayObject> {
    return { 1: this.up0 };
  }
}
