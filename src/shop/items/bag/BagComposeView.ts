/*
 * Asks how many times a recipe is to be made and orders that number from the shop. Opening stores
 * the recipe, from which the limit, the cost and the icons are derived. Each change of the number
 * redraws the cost, and a change of the player's items adjusts the limit.
 */
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { text, tip } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ENOUGH, SHORT } from '../colors';
import type { RecipeRow } from '../rows';

const TITLE = 30031812; // 合成
export const COST = 30031803; // 材料
const NOT_ENOUGH = 30031813; // 材料不足

export interface BagComposeView extends BagComposeViewSkin {}
/** Dialog for the number of items to create. */
export class BagComposeView extends BaseEuiView {
  private recipe!: RecipeRow;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.composeBtn, this.compose);
  }

  protected override OnOpen(recipe: RecipeRow): void {
    this.commonWin.Title = text(TITLE);
    // Must be set before the number input gets its data, because `most` and `showCost` read the
    // recipe.
    this.recipe = recipe;
    this.numInput.setNumChangeEvent(() => this.showCost());
    this.numInput.data = { initNum: 1, minNum: 1, maxNum: this.most, isDark: true };
  }

  protected override playerChanged(): void {
    this.numInput.maxNum = this.most;
  }

  private get most(): number {
    const [material] = this.recipe.cost;
    // Never below 1, the minimum of the input. With 5 needed each, 11 owned allow 2; 3 owned give
    // 0 and so 1, which `compose` then refuses.
    return Math.max(1, Math.floor(GameModules.ItemModel.GetItemCount(material.id) / material.count));
  }

  private get needed(): number {
    return this.recipe.cost[0].count * this.numInput.nowNum;
  }

  private get isEnough(): boolean {
    return GameModules.ItemModel.checkItemEnough(this.recipe.cost[0].id, this.needed, false);
  }

  private showCost(): void {
    const [material] = this.recipe.cost;
    const [product] = this.recipe.rewards;
    const owned = GameModules.ItemModel.GetItemCount(material.id);
    this.costLabel.text = `${text(COST)}${owned}/${this.needed}`;
    this.costLabel.textColor = this.isEnough ? ENOUGH : SHORT;
    this.materialIcon.data = { id: material.id, count: this.needed };
    this.productIcon.data = { id: product.id, count: product.count * this.numInput.nowNum };
  }

  private compose(): void {
    if (!this.isEnough) {
      tip(NOT_ENOUGH);
      return;
    }
    // Recipes are shop rows, so making one is a purchase by recipe id. The dialog closes in the
    // callback, not when the request is sent.
    GameModules.ShopModel.sendBuyItem(this.recipe.id, this.numInput.nowNum, true, () => {
      this.CloseSelf();
      dispatch(MessageDef.BAG_UPDATE);
    });
  }
}
