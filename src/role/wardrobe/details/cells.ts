/*
 * Draws selectable item cells, with picture, quality frame, selection mark and red dot.
 * `dataChanged()` in the base class does the drawing and asks `itemOf`, `isFinest` and `showRed()`
 * for what differs, so the subclasses replace only these.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { UIUtils } from '../../../core/ui/UIUtils';
import { CirculateItemRenderer } from '../../../ui/lists';
import { QualityUtil } from '../../../ui/values/QualityUtil';
import { wearRow } from '../../looks/tables';
import { emptyPicture, iconFor } from '../cells';
import { isFinest, type WearEntry } from '../entries';

type SkinEntry = Pick<WearEntry, 'id' | 'state' | 'select'> & { showRed?: boolean };

export interface SelectItemIcon extends SelectItemIconSkin {}
/** An item that can be selected. `id` is the item id. */
export class SelectItemIcon extends CirculateItemRenderer<SkinEntry> {
  protected override dataChanged(): void {
    const { id, state, select, showRed = false } = this.data;
    // The state's name is also the name of the skin state, so the skin needs `use`, `normal` and
    // `lock`.
    this.currentState = state;
    this.selectImg.visible = select;
    const item = GameModules.Config.AssetsConfig?.[this.itemOf(id)];
    // Ids of 0 and below stand for no item and get a placeholder picture.
    this.icon.source = id > 0 ? iconFor(item?.id ?? id) : emptyPicture(id);
    this.frame.source = QualityUtil.getItemQualityFrameBg(item ? QualityUtil.getQualityBg(item.quality) : 1);
    this.finest.visible = this.isFinest(id);
    this.showRed(showRed);
  }

  /**
   * These are fields, so a subclass replaces them by assignment and can't reach the old ones
   * through `super`.
   */
  protected itemOf = (id: number): number => id;
  protected isFinest = (_id: number): boolean => false;

  protected showRed(isRed: boolean): void {
    UIUtils.ShowRedPoint(this, isRed);
  }
}

/** A fashion of the skin picker. */
export class EquipFashionItem extends SelectItemIcon {
  protected override itemOf = (id: number): number => wearRow(id)?.itemId ?? id;
  protected override isFinest = isFinest;

  protected override showRed(isRed: boolean): void {
    UIUtils.ShowRedPoint(this, isRed, { top: 10, right: 10 });
  }
}

/** Appearance of equipment. */
export class EquipSkinCell extends EquipFashionItem {
  protected override isFinest = (_id: number): boolean => false;
}
