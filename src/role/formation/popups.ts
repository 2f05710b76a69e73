/*
 * Shows the wings' progress in a grade window, offers a menu, and lets the player choose, equip or
 * buy wings. All three windows read FormationModel again whenever they draw; the only state kept
 * here is the selected id in the selection window. Until the model has its info, grade 1 and level
 * 1 stand in. The menu closes itself and opens the upgrade or the selection window. In the
 * selection window, a message sets the selected id and one refresh redraws everything from it.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { System } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { CostType } from '../../ui/currency/CostItem';
import { percent } from '../../ui/values/percent';
import { openWindow } from '../../ui/windows';
import { stateOf } from './FormationItemIcon';
import { gradeRow } from './rules';

const WINGS = 30032100; // 羽翼
const GRADE_TITLE = 30020068; // 羽翼品阶
const GRADE = 30032104; // {0}阶{1}级
const LEFT = 30032102; // 再升{0}级即可提升品阶
const RANK = 30030032; // 阶
const LEVEL = 30030033; // 级
const LEFT_BEFORE = 30030034; // 再升
const LEFT_AFTER = 30030035; // 级即可提升品阶
const LABELS = { normal: 30030038, use: 30030042, unlock: 30030049 }; // 装备 / 使用中 / 购买

/**
 * Levels between the current one and the last of the grade: level 7 in a grade of 10 gives 3.
 * Without a row for the grade the result is negative, so callers check leadsOn before they show
 * it.
 */
const levelsLeft = (): number => {
  const { grade = 1, level = 1 } = GameModules.FormationModel.formationInfo ?? {};
  return (gradeRow(GameModules.Config, grade)?.level ?? 0) - level;
};
/** Whether more levels lead to another grade. */
const leadsOn = (): boolean => {
  const { grade = 1 } = GameModules.FormationModel.formationInfo ?? {};
  // Both parts are needed: in the top grade there are levels left but no grade to reach, and at
  // the last level the text would announce 0 levels.
  return !!gradeRow(GameModules.Config, grade + 1) && levelsLeft() > 0;
};

export interface FormationGradeView extends FormationGradeViewSkin {}
/** Attributes of each grade. */
export class FormationGradeView extends BaseEuiView {
  protected override OnOpen(): void {
    const { FormationModel: model } = GameModules;
    const { grade = 1, level = 1 } = model.formationInfo ?? {};
    this.commonWin.Title = text(GRADE_TITLE);
    this.gradeLab.text = text(GRADE, grade, level);
    this.leftLab.text = leadsOn() ? text(LEFT, levelsLeft()) : '';
    const special = model.getSpAttrs();
    // The attribute row and the empty label exclude each other. Each also leaves the layout when
    // hidden, so that it takes no space.
    this.specialRow.visible = this.specialRow.includeInLayout = !!special;
    this.emptyLab.visible = this.emptyLab.includeInLayout = !special;
    if (special) this.specialRow.data = special;
    this.list.updateData(model.getGradeAttr());
  }
}

export interface FormationInfoView extends FormationInfoViewSkin {}
/** Menu: upgrade the wings or select others. */
export class FormationInfoView extends BaseEuiView {
  static override openCheck(showTip: unknown = true): boolean {
    // Only an explicit false suppresses the hint; a missing argument or any other value shows it.
    return GameModules.UnlockSystem.isSystemUnlockTip(System.Formation, showTip !== false);
  }

  protected override initUI(): void {
    // Builds a click handler that closes the menu before it opens the named window.
    const leaveTo = (name: string) => () => {
      this.CloseSelf();
      openWindow(name);
    };
    this._AddClick(this.upLv, leaveTo('FormationMainWin'));
    this._AddClick(this.change, leaveTo('FormationChangeView'));
  }

  protected override OnOpen(): void {
    this.commonWin.Title = text(WINGS);
  }
}

export interface FormationChangeView extends FormationChangeViewSkin {}
/** Selection of wings. */
export class FormationChangeView extends BaseEuiView {
  private selected = 0;

  protected override initUI(): void {
    this._AddClick(this.changeBtn, this.change);
  }

  protected override OnOpen(): void {
    this.commonWin.Title = text(WINGS);
    // Each opening starts from the equipped wings, so a selection left from last time is dropped.
    // 0 means that none are selected.
    this.selected = GameModules.FormationModel.formationInfo?.equippedId ?? 0;
    this.observe(MessageDef.FORMATION_INFO_REFRESH, this.refresh);
    // The id must be stored before the refresh, which reads it for the icon, price and button.
    this.observe(MessageDef.FORMATION_CHANGE_SELECT, (id: number) => {
      this.selected = id;
      this.refresh();
    });
    this.refresh();
  }

  private refresh(): void {
    const { FormationModel: model } = GameModules;
    const { grade = 1, level = 1 } = model.formationInfo ?? {};
    // The state is worked out anew for each row on every refresh, so equipping or buying shows in
    // the whole list and not just in the details.
    const list = model.formationListSort(model.getFormationList()).map(({ id }) => ({ id, state: stateOf(id) }));
    this.list.updateData(list);
    const item = GameModules.Config.AssetsConfig?.[this.selected];
    this.icon.source = item?.icon ?? '';
    this.nameLab.text = text(item?.name ?? 0);
    this.levelLab.text = `${grade}${text(RANK)}${level}${text(LEVEL)}`;
    this.leftLab.text = leadsOn() ? `${text(LEFT_BEFORE)}${levelsLeft()}${text(LEFT_AFTER)}` : '';
    const special = model.getSpAttrs(this.selected);
    // A second value of −1 means that no further grade exists, so the arrow is left out. A base of
    // 100 with 20 per grade gives 140 → 160 at grade 3, and 140 alone if grade 3 is the last.
    this.specialLab.text = special
      ? `${Util.parseAttrName(special.id)} ${percent(special.val)}${special.val2 === -1 ? '' : ` → ${percent(special.val2)}`}`
      : '';
    const state = stateOf(this.selected);
    const wings = GameModules.Config.FormationConfig?.[this.selected];
    // Only wings that are not owned have a price; for all others it stays undefined, which also
    // hides the price item below.
    const price = state === 'unlock' && wings ? model.priceOf(wings) : undefined;
    this.changeBtn.label = text(LABELS[state]);
    // Owned wings can be equipped and priced ones bought. Wings in use, or not owned and without a
    // price, leave the button disabled.
    this.changeBtn.enabled = state === 'normal' || !!price;
    UIUtils.setIncludeInLayoutVisible(this.priceItem, !!price);
    if (price) this.priceItem.data = { costType: CostType.Prop, costId: price.id, costCount: price.count };
  }

  private change(): void {
    const { FormationModel: model } = GameModules;
    const { shopItemId = 0 } = GameModules.Config.FormationConfig?.[this.selected] ?? {};
    // Ownership decides first, so owned wings are equipped even if the shop sells them. Without a
    // positive shop id a click does nothing. The purchase gets a refresh as its callback, which
    // updates price and label.
    if (model.isHaveFormation(this.selected)) model.sendFormationEquip(this.selected);
    else if (shopItemId > 0) model.sendBuyFormation(shopItemId, () => this.refresh());
  }
}
