/*
 * Shows the player's mice with their costume, tiredness, running robberies and the price of the
 * next one. Messages about purchases and robberies redraw the whole through draw, while a change
 * of costume needs only drawMouse. The rows of the list act on their own robbery by calling
 * LandModel directly.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { treeWith } from '../../../core/red/trees';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { say } from '../../../core/text/say';
import { text } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { CostType } from '../../../ui/currency';
import { itemName } from '../../../ui/details';
import { CountDownLabel } from '../../../ui/progress';
import { priceOf } from '../../../ui/trade/buying';
import { CommonBuyItemPanel } from '../../../ui/trade/CommonBuyItemPanel';
import { openWindow } from '../../../ui/windows';
import type { Steal } from '../messages';
import { cropOf, FarmItem } from '../rules';

const TITLE = 30031972; // 灵鼠
const MICE = 30031964; // 灵鼠{0}/{1}
const COLORS = [0xf8d571, 0x83dd6f, 0x84b4ea, 0xeab484];

export interface LandMouseTiredItem extends LandMouseTiredItemSkin {}
/** Description of a level of tiredness. */
export class LandMouseTiredItem extends ItemRenderer<{ langId: number }> {
  protected override dataChanged(): void {
    this.label.text = text(this.data.langId);
    // Colours go by position in the list; a row beyond the fourth takes the first colour.
    this.label.textColor = COLORS[this.itemIndex] ?? COLORS[0];
  }
}

export interface LandMouseStateItem extends LandMouseStateItemSkin {}
/** A running robbery. */
export class LandMouseStateItem extends ItemRenderer<Steal> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    // A robbery is called back by sending 0 mice to the same plot and owner.
    this.recallBtn.addClickEvent(() =>
      GameModules.LandModel.sendPlantRob(this.data.index, 0, this.data.playerinfo.dbid),
    );
    this.goBtn.addClickEvent(() => {
      const { dbid, name } = this.data.playerinfo;
      // The panel closes only in the callback, so it stays open until the visit has been answered.
      GameModules.LandModel.sendPlantDetail(dbid, name, true, () => GameModules.ViewManager.close(LandMousePanel));
    });
  }

  protected override dataChanged(): void {
    // A renderer can be without a row, and the destructuring below would then fail.
    if (!this.data) return;
    const { playerinfo, count, finishtime, ratSkin } = this.data;
    this.nameLab.text = playerinfo.name;
    this.countLab.text = `x${count}`;
    this.time.SetEndMilliTime(finishtime, CountDownLabel.TIMETEXT_TYPE_DDHH_HHMMSS);
    // A crop that is not in the tables gives item id 0.
    this.itemIcon.data = { id: cropOf(GameModules.Config, this.data)?.item ?? 0 };
    this.mouseImg.source = GameModules.Config.PlantThiefConfig?.[ratSkin]?.picture ?? '';
  }
}

export interface LandMousePanel extends LandMousePanelSkin {}
/** The player's mice with their number, tiredness and robberies. */
export class LandMousePanel extends BaseEuiView {
  /**
   * The same id serves as the shop row and as the item to count.
   */
  static readonly ShopId = FarmItem.Mouse;

  private get model() {
    return GameModules.LandModel;
  }

  protected override initUI(): void {
    this._AddClick(this.buyBtn, () => CommonBuyItemPanel.show(LandMousePanel.ShopId));
    this._AddClick(this.skinBtn, () => openWindow('LandMouseAppearancePanel'));
    this.restBtn.label = say('喂{0}', itemName(FarmItem.Cheese));
    // The reply may come after the panel has left the stage, and then nothing is drawn.
    this._AddClick(this.restBtn, () => this.model.sendUseCheese(() => this.stage && this.draw()));
  }

  protected override initRuleIcons(): void {
    const rules = [
      [this.firstRechargeGroup, 'LandFirstChargeIconRule'],
      [this.limitPackageBtn, 'LandLimitPackageIconRule'],
    ] as const;
    for (const [button, rule] of rules) this.addIconRule(button, registry.get(rule)!);
  }

  protected override initRedTarget(): void {
    this.bindRedNode(treeWith('FarmMouseBuyBtn'), 'FarmMouseBuyBtn', this.buyBtn);
  }

  protected override OnOpen(): void {
    this.popAniTarget = this.commonWin;
    this.commonWin.Title = text(TITLE);
    this.cheeseItem.data = { itemId: FarmItem.Cheese };
    this.cornItem.data = { itemId: FarmItem.Corn };
    this.cheeseCost.data = { costType: CostType.Prop, costId: FarmItem.Cheese, costCount: 1 };
    // The new price is known after the reply, which can follow the mouse.
    for (const event of [MessageDef.Shop_Buy_Item, MessageDef.Land_Rob_Update]) this.observe(event, this.draw);
    this.observe(MessageDef.Land_Rat_Skin_Update, this.drawMouse);
    this.draw();
  }

  protected override playerChanged(): void {
    this.draw();
  }

  private draw(): void {
    const owned = GameModules.ItemModel.GetItemCount(FarmItem.Mouse);
    this.ownLab.text = `x${owned}`;
    this.freeLab.text = text(MICE, this.model.getFreeMouseCount(), owned);
    this.drawMouse();
    this.drawPrice();
    const steals = this.model.getRobList();
    // The owner and the plot together identify a robbery, because either can occur in several
    // rows. Owner 12 and plot 3 give the key "12 3".
    this.list.replaceRows(steals, ({ playerinfo, index }) => `${playerinfo.dbid} ${index}`);
    this.emptyGroup.visible = !steals.length;
    // The costume button appears once the bag holds at least one costume, or while the activity
    // asks for it.
    const hasCostume = Object.keys(GameModules.Config.PlantThiefConfig ?? {}).some(
      (id) => GameModules.ItemModel.GetItemCount(Number(id)) > 0,
    );
    this.skinBtn.visible = hasCostume || !!registry.get('ActivityModel')?.checkShowMouseLinkage();
  }

  private drawMouse(): void {
    const skin = this.model.getRatSkin();
    const row = GameModules.Config.PlantThiefConfig?.[skin];
    const tired = this.model.getMouseTired();
    this.bigImg.source = row?.picture ?? '';
    this.iconImg.source = ResDataPath.GetImgByID(skin || FarmItem.Mouse);
    this.tiredBar.maximum = this.model.getMaxTired();
    this.tiredBar.value = tired;
    // The rows are copied before sorting, because sort works in place and would reorder the shared
    // table.
    const steps = [...(row?.tiredShow ?? [])].sort((a, b) => a.id - b.id);
    // Takes the first step that reaches the current tiredness. With steps 30, 60 and 100, a value
    // of 45 gives step 60, and 120 falls back to the last one.
    this.tiredImg.source = (steps.find(({ id }) => id >= tired) ?? steps.at(-1))?.res ?? '';
    this.tiredList.updateData([...(row?.tiredShow ?? [])]);
  }

  private drawPrice(): void {
    const row = GameModules.Config.ShopConfig?.[LandMousePanel.ShopId];
    const bought = GameModules.RechargeModel.getBuyCount(LandMousePanel.ShopId);
    // A limit of 0 means no limit. With limit 5, the fifth purchase is still offered and the sixth
    // is not.
    const isSold = !!row && !(row.limit > 0 && bought >= row.limit);
    Util.setIncludeInLayoutVisible(this.buyGr, isSold);
    // The price can depend on how many were bought, so it is asked for the next one: after 2
    // purchases, for number 3. Only the first entry of the price is shown.
    const price = isSold && priceOf(row, bought + 1)[0];
    if (price) this.buyCost.data = { costType: CostType.Prop, costId: price.id, costCount: price.count };
  }
}
