/*
 * Lets the player choose one helper item for the next washing and reports the choice through the
 * callback given at opening. A tap in the list changes selected, while used keeps the item that
 * was in use when the window opened; comparing the two decides which button is offered. Taps and
 * changes of the player's data both lead to updateUI, which refreshes list, description and
 * buttons together. Closing the window without either button reports nothing.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { type ItemTapEvent, parseMarkup } from '../../../engine';
import { itemName } from '../../../ui/details';
import { GrowthTile, type TileLook } from '../../../ui/tiles';
import { QualityUtil } from '../../../ui/values/QualityUtil';
import { type HelperRow, valuesOf } from '../boards/rules';

const TITLE = 30036209; // 辅助道具
const UNFIT = 30036195; // 这个道具不适用于当前阵眼的品质
/** When an item is listed: never, if the player has some, or always. */
enum Listed {
  Never = 0,
  WhenOwned = 2,
}

interface Helper {
  id: number;
  count: number;
  isSelected: boolean;
  /** Selected for the next washing. */
  isUsed: boolean;
  lock: boolean;
}

export class ValhallaFormationUseItem extends GrowthTile<Helper> {
  /**
   * Gray covers both obstacles, a missing item and an unfit one, whereas locked is kept for items
   * the player owns. With 3 in stock but no fit a tile is gray and locked; with 0 it is only gray.
   */
  protected override look = ({ id, count, isSelected, isUsed, lock }: Helper): TileLook => ({
    id,
    count,
    selected: isSelected,
    worn: isUsed,
    badge: isUsed ? text(30036033) : '', // 装备
    gray: lock,
    locked: lock && count > 0,
  });
}

/** Called with the selected item. `isUsed`: whether it is used for the next washing. */
type Chosen = (item: number, isUsed: boolean) => void;

export interface ValhallaFormationUseItemPanel extends ValhallaFormationUseItemPanelSkin {}
/** Selection of an optional item for the next washing. */
export class ValhallaFormationUseItemPanel extends BaseEuiView {
  private used = 0;
  private selected = 0;
  private formation = 0;
  private knot = 0;
  private chosen: Chosen | undefined;

  protected override initUI(): void {
    this.commonWin.Title = text(TITLE);
    this._AddItemClick(this.itemList, ({ item }: ItemTapEvent) => {
      this.selected = (item as Helper).id;
      this.updateUI();
    });
    this._AddClick(this.btnConfirm, () => {
      // Without the item in stock nothing is answered and the window stays open. Cancelling needs
      // no stock.
      if (GameModules.ItemModel.checkItemEnough(this.selected, 1)) this.answer(true);
    });
    this._AddClick(this.btnCancel, () => this.answer(false));
  }

  protected override OnOpen(item: number, formation: number, node: number, chosen: Chosen): void {
    // The keys must match the field names, which Object.assign does not check. The item in use
    // starts as the selected one.
    Object.assign(this, { used: item, selected: item, formation, knot: node, chosen });
    this.updateUI();
  }

  protected override playerChanged(): void {
    this.updateUI();
  }

  protected override OnClose(): void {
    this.chosen = undefined;
  }

  private answer(isUsed: boolean): void {
    // The callback runs before closing, because OnClose clears it.
    this.chosen?.(this.selected, isUsed);
    this.CloseSelf();
  }

  private helperOf({ id }: HelperRow): Helper {
    const count = GameModules.ItemModel.GetItemCount(id);
    const lock = !count || !this.fits(id);
    return { id, count, isSelected: id === this.selected, isUsed: id === this.used, lock };
  }

  private fits(item: number): boolean {
    return GameModules.ValhallaFormationModel.checkSelectItem(this.formation, this.knot, item);
  }

  private updateUI(): void {
    const { selected, used } = this;
    // Items listed only when owned disappear once their count is 0. The sort works on the array
    // made by filter, so the order of the config is untouched.
    const rows = valuesOf(GameModules.Config.ValhallaFormationKnotWashPrivilegeConfig)
      .filter(({ showType }) => showType !== Listed.Never)
      .filter(({ id, showType }) => showType !== Listed.WhenOwned || GameModules.ItemModel.GetItemCount(id) > 0)
      .sort((a, b) => a.priority - b.priority);
    this.itemList.updateData(rows.map((row) => this.helperOf(row)));
    const fits = this.fits(selected);
    // While nothing with a row is selected, emptyLab takes the place of the item's details.
    const row = GameModules.Config.AssetsConfig?.[selected];
    Util.setIncludeInLayoutVisible(this.infoGroup, !!row);
    Util.setIncludeInLayoutVisible(this.emptyLab, !row);
    this.nameLab.text = row ? itemName(selected) : '';
    QualityUtil.setLabelQualityStyle(this.nameLab, row?.quality ?? 1);
    this.descLab.textFlow = parseMarkup(row ? text(row.desc) : '');
    // At most one button is offered: with item 7 in use, selecting 9 offers confirming and
    // selecting 7 offers cancelling. An unfit item gets neither, only the tip.
    Util.setIncludeInLayoutVisible(this.btnConfirm, fits && selected !== used);
    Util.setIncludeInLayoutVisible(this.btnCancel, fits && selected === used);
    Util.setIncludeInLayoutVisible(this.labTip, !!selected && !fits);
    this.labTip.text = text(UNFIT);
  }
}
