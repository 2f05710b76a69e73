/*
 * Lets the player pick a kung-fu type from a list and pay to switch to it. A tap stores the id in
 * `selectId`, and `update` redraws list, price and details from that field, so a new selection has
 * to be followed by `update`. `change` checks the price again and sends the request, whose
 * callback adds the clothes of the new type and closes the window.
 */
import { records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import type { ItemTapEvent } from '../../engine';
import { CostType } from '../../ui/currency/CostItem';
import type { Stack } from '../../ui/rows';

const SCROLL = 11;

export interface ResetKungfuWin extends ResetKungfuWinSkin {}
/** Selection of another kung-fu type. */
export class ResetKungfuWin extends BaseEuiView {
  private selectId = 0;

  protected override initUI(): void {
    this._AddItemClick(this.list, (event) => {
      this.selectId = (event as ItemTapEvent).item.id;
      this.update();
    });
    this._AddClick(this.changeBtn, this.change);
  }

  protected override OnOpen(): void {
    this.selectId = 0;
    this.currencyItem.data = { itemId: SCROLL };
    this.update();
  }

  protected override playerChanged(): void {
    this.update();
  }

  /** The price: a scroll if the player has enough, otherwise jade. */
  private get cost(): Stack | undefined {
    const { kungfuResetCost: scroll, kungfuResetCostDiamond: jade } = GameModules.Config.ConstConfig ?? {};
    return scroll && GameModules.ItemModel.checkItemEnough(scroll.id, scroll.count, false) ? scroll : jade;
  }

  private update(): void {
    const rows = records(GameModules.Config.RoleKungFuConfig).filter((row) => row?.ifShow);
    // The rows are copied so that `isSelect` does not get into the shared config table.
    const entries = rows.map((row) => ({ ...row!, isSelect: row!.id === this.selectId }));
    this.list.updateData(entries);
    const { cost } = this;
    if (cost) this.costItem.data = { costType: CostType.Prop, costId: cost.id, costCount: cost.count };
    const chosen = entries.find(({ isSelect }) => isSelect);
    // The player's present type shows the hint instead of the details. So does the 0 set on
    // opening, as long as no row has that id.
    this.detailGroup.visible = !!chosen && chosen.id !== GameModules.RoleModel.kungfuId;
    this.hintLab.visible = !this.detailGroup.visible;
    this.tagLab.text = chosen?.tags.map((tag) => text(tag)).join(' · ') ?? '';
  }

  private change(): void {
    // Read once, so the stack that is checked is also the one whose id is sent.
    const { cost } = this;
    const { RoleModel: role, FashionModel: looks, ItemModel: items } = GameModules;
    if (cost && !items.checkItemEnough(cost.id, cost.count)) return;
    const done = (): void => {
      // Type and variant are read when the callback runs, not when the request is sent.
      looks.InitShowData(role.kungfuId, role.subJob);
      this.CloseSelf();
    };
    role.sendKungfuSwitch(this.selectId, role.getSelfSex(), done, undefined, cost?.id);
  }
}
