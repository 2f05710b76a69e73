/*
 * Lists the bag's recipes and marks those that can be made now. The page filters the recipe rows,
 * and the list logic it inherits passes them to the row renderers. Each row listens for the count
 * of its own material, so its numbers and dot follow a change without a refresh of the page. A tap
 * hands the recipe to the compose dialog.
 */
import { MessageCenter } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { text } from '../../../core/text/words';
import { UIUtils } from '../../../core/ui/UIUtils';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { openWindow } from '../../../ui/windows';
import { ENOUGH, SHORT } from '../colors';
import { RECIPES, type RecipeRow } from '../rows';
import { BagComposeView, COST } from './BagComposeView';
import { BagListPage } from './BagListPage';

export interface BagComposeItem extends BagComposeItemSkin {}
/** Row of a recipe: the material, the product, and a red dot if it is possible. */
export class BagComposeItem extends ItemRenderer<RecipeRow> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.itemIcon.blockRedPoint();
    this.addClickEvent(() => openWindow(BagComposeView, this.data));
  }

  protected override dataChanged(): void {
    // Has to come before the check for empty data: a row that gets another recipe, or none, would
    // otherwise still react to the old material.
    MessageCenter.ins().removeAll(this);
    if (!this.data) return;
    const [material] = this.data.cost;
    const [{ id }] = this.data.rewards;
    this.materialIcon.data = { id: material.id, count: material.count, blockClick: true };
    this.itemIcon.data = { id, blockClick: true };
    this.nameLabel.text = ResDataPath.GetItemNameById(id);
    MessageCenter.ins().addListener(`${MessageDef.ITEM_UPDATE}${material.id}`, this.showOwned, this);
    this.showOwned();
  }

  private showOwned(): void {
    const [{ id, count }] = this.data.cost;
    const owned = GameModules.ItemModel.GetItemCount(id);
    this.ownedLabel.text = `${text(COST)}${owned}/${count}`;
    // Exactly enough counts as enough: 5/5 is shown in ENOUGH, 4/5 in SHORT.
    this.ownedLabel.textColor = owned < count ? SHORT : ENOUGH;
    UIUtils.ShowRedPoint(this, GameModules.ItemModel.CheckItemCanCompose(this.data), { top: 5, right: 5 });
  }
}

export interface BagComposePage extends BagComposePageSkin {}
/** Bag page with recipes. */
export class BagComposePage extends BagListPage {
  static override NAME = 30031801; // 合成

  static override RedPointCheck = (): boolean => GameModules.ItemModel.checkBagComposeRed();

  protected records(): RecipeRow[] {
    const recipes = GameModules.ShopModel.getCfgListByTab(RECIPES) as RecipeRow[];
    // Rows read the first cost and the first reward unchecked, so recipes without either must not
    // get through.
    return recipes.filter(
      ({ cost, rewards, showConds }) =>
        cost.length && rewards.length && GameModules.UnlockSystem.checkConditions(showConds),
    );
  }
}
