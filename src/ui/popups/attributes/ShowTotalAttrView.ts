/*
 * Shows the player's attributes with their totals, grouped by category and laid out in pairs.
 * `OnOpen` builds the groups through `GetAttrList`, each group item cuts its attributes into rows
 * with `ToItemList`, and each row passes its one or two attributes to an inner list. The info
 * button opens the window with the explanations.
 */
import { records } from '../../../core/config/rows';
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import type { Attributes } from '../../values/GameUtil';
import { openWindow } from '../../windows';
import type { AttrItemData } from '../cells/AttrItem';

/** Attributes of one category. */
export interface AttrGroup {
  type: number;
  attrs: AttrItemData[];
}

/** A row with one or two attributes. */
export interface AttrRowData {
  attrs: AttrItemData[];
  isLight: boolean;
  state: string;
}

export interface ShowTotalAttrView extends ShowTotalAttrViewSkin {}

/** Shows all attributes with their totals. */
export class ShowTotalAttrView extends BaseEuiView {
  /** The attributes of a category that the player has already unlocked. */
  static GetAttrList(values: Attributes, category: number): AttrItemData[] {
    // An attribute must be marked for display, belong to the category and meet its unlock
    // conditions, if it has any. Attributes missing from `values` are still listed, with 0.
    // Sorting works on the array made by the filters, so the source order stays as it is.
    return records(GameModules.Config.AttrConfig)
      .filter((row) => row !== undefined)
      .filter(({ ifShow, type }) => ifShow === 1 && type === category)
      .filter(({ conditions }) => !conditions?.length || GameModules.UnlockSystem.checkConditions(conditions))
      .sort((a, b) => a.priority - b.priority)
      .map(({ id }) => ({ id, val: values[id] ?? 0, isAdd: true, size: 20, isLight: true, canClick: true }));
  }

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.infoBtn, () => openWindow('HeroInfoAttrDetailView'));
  }

  protected override OnOpen(values: Attributes = {}, withSecond = false): void {
    const of = (category: number) => ShowTotalAttrView.GetAttrList(values, category);
    // Category 2 has no group of its own: its attributes follow those of category 1 if
    // `withSecond` is set, and are left out otherwise.
    const groups: AttrGroup[] = [
      { type: 1, attrs: [...of(1), ...(withSecond ? of(2) : [])] },
      ...[3, 4, 5].map((type) => ({ type, attrs: of(type) })),
    ];
    // Drops empty categories, so that no title stands alone.
    this.list.updateData(groups.filter(({ attrs }) => attrs.length));
  }
}

export interface ShowTotalAttrGroupItem extends ShowTotalAttrGroupItemSkin {}

/** A category with its title. */
export class ShowTotalAttrGroupItem extends ItemRenderer<AttrGroup> {
  /**
   * Needs an entry for each group type made in `OnOpen`. 2 is absent because its attributes appear
   * under the title of 1.
   */
  static readonly TITLE_LANG: Record<number, number> = { 1: 30020059, 3: 30020060, 4: 30020061, 5: 30020062 }; // 基础属性 / 战斗属性 / 抗性属性 / 特殊属性

  protected override dataChanged(): void {
    const { type, attrs } = this.data;
    this.titleLabel.text = text(ShowTotalAttrGroupItem.TITLE_LANG[type]);
    this.list.updateData(ShowTotalAttrItem.ToItemList(attrs, 'normal'));
  }
}

export interface ShowTotalAttrItem extends ShowTotalAttrItemSkin {}
export class ShowTotalAttrItem extends ItemRenderer<AttrRowData> {
  static ToItemList(attrs: readonly AttrItemData[], state: string): AttrRowData[] {
    // Five attributes give ceil(5 / 2) = 3 rows with the indexes 0–1, 2–3 and 4. Rows 0 and 2 are
    // light.
    return Array.from({ length: Math.ceil(attrs.length / 2) }, (_, k) => ({
      attrs: attrs.slice(2 * k, 2 * k + 2),
      isLight: k % 2 === 0,
      state,
    }));
  }

  protected override dataChanged(): void {
    const { attrs, isLight, state } = this.data;
    // An empty state also means "normal".
    this.currentState = state || 'normal';
    this.bg.visible = isLight;
    this.list.updateData(attrs);
  }
}
