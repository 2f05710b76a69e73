/*
 * Draws the entries of drop-down lists. An entry shows one kind of content, chosen in the order
 * str, textFlow, iconSource, and the visibility of label and icon follows that choice. The
 * lockable entry builds on this and also records its lock state, which the list reads when an
 * entry is tapped.
 */
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import type { DisplayObject, TextRun } from '../../../engine';

/** Entry of a drop-down list: a text, marked-up text or a picture. */
export interface PopupEntry {
  str?: string;
  strColor?: number;
  textFlow?: readonly TextRun[];
  iconSource?: string;
  iconScale?: number;
  isRedPoint?: boolean;
  width?: number;
  textSize?: number;
  isActivity?: boolean;
  /** Despite its name, true if the entry is still locked. */
  isUnlock?: boolean;
}

export interface PopupListItem extends PopupListItemSkin {}
export class PopupListItem extends ItemRenderer<PopupEntry> {
  /**
   * Optional skin parts: dataChanged skips them where the skin has none.
   */
  declare point?: DisplayObject;
  declare isActivity?: DisplayObject;

  protected override dataChanged(): void {
    const { data, itemLabel, itemIcon } = this;
    if (!data) return;
    const { str, textFlow, iconSource } = data;
    // An empty str does not count as text, so the entry moves on to textFlow and then to the
    // picture.
    const worded = !!str || !!textFlow;
    if (str) {
      itemLabel.text = str;
      // Only a missing colour becomes white; 0 is kept as black.
      itemLabel.textColor = data.strColor ?? 0xffffff;
    } else if (textFlow) itemLabel.textFlow = textFlow;
    else if (iconSource) {
      itemIcon.source = iconSource;
      if (data.iconScale) itemIcon.scaleX = itemIcon.scaleY = data.iconScale;
    }
    itemLabel.visible = worded;
    itemIcon.visible = !worded && !!iconSource;
    if (this.point) this.point.visible = !!data.isRedPoint;
    if (this.isActivity) this.isActivity.visible = !!data.isActivity;
    // A width or textSize of 0, like a missing one, leaves the present size unchanged.
    if (data.width) this.width = data.width;
    if (data.textSize) itemLabel.size = data.textSize;
  }
}

export class PopupScrollListItem extends PopupListItem {}
export class PopupScrollListItem2 extends PopupListItem {}
export class ClimbingTowerPopupListItem extends PopupListItem {}
export class HorseRaceItemModePopupListItem extends PopupListItem {}

export interface PopupUnlockItem extends PopupUnlockItemSkin {}
/** Entry that can be locked. */
export class PopupUnlockItem extends PopupListItem {
  isLocked = false;

  protected override dataChanged(): void {
    // Has to run first, because it also sets the text colour. The lock colour below then replaces
    // strColor, so entries here are either grey or white.
    super.dataChanged();
    this.isLocked = !!this.data?.isUnlock;
    // The state named unlock is the look of a locked entry, in line with the isUnlock flag.
    this.currentState = this.isLocked ? 'unlock' : '';
    this.lock.visible = this.isLocked;
    this.itemLabel.textColor = this.isLocked ? 0x7f7f7f : 0xffffff;
  }
}
