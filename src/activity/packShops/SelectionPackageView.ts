/*
 * Draws a window of packs whose names run downwards, and shakes a jar each time it opens. `draw`
 * passes the pack rows to the list, and each cell adds its strip and vertical name to what the
 * base cell has drawn.
 */
import { chain } from '../../core/effects/chain';
import { PackCell } from '../../ui/shop/PackCell';
import { isFreePack } from '../../ui/shop/packs';
import { eventWindow, Guard } from '../base/eventWindow';
import type { ActivitySelectionPackageData } from './data';
import { SELECTION } from './rules';

export interface SelectionPackageItem extends SelectionPackageItemSkin {}
/** Pack with its name on a vertical bamboo strip. */
export class SelectionPackageItem extends PackCell {
  protected override dataChanged(): void {
    // Has to run first, since the name is read back from the label below.
    super.dataChanged();
    if (!this.data) return;
    this.slipImg.source = isFreePack(this.data) ? 'selection_slip_free' : 'selection_slip';
    // Write the name vertically.
    this.nameLab.text = [...this.nameLab.text].join('\n');
  }
}

export interface SelectionPackageView extends SelectionPackageViewSkin {}
/** Selection of a few special packs. */
export class SelectionPackageView extends eventWindow<ActivitySelectionPackageData>({
  type: SELECTION,
  guard: Guard.Selling,
  events: ['Recharge_Info_Update', 'Shop_Buy_Item'],
}) {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  protected override OnOpen(...args: unknown[]): void {
    super.OnOpen(...args);
    const shake = [8, -8, 8, -8, 6, -6, 3, 0];
    // After a short rest the jar swings to both sides by shrinking angles; the final 0 leaves it
    // upright.
    chain(this.jarImg, [[14], ...shake.map((rotation) => [3, { rotation }] as const)]);
  }

  protected draw(data: ActivitySelectionPackageData): void {
    this.list.replaceRows(data.packs, ({ shopId }) => shopId);
  }
}
