/*
 * Shared behaviour of the wardrobe pages: a subclass supplies the fashion type and a refresh that
 * fills its list, and this base handles the buttons and the details of the selected item.
 * Everything revolves around selectId, which the subclass sets before it calls showChoice. Wearing
 * and taking off only send a request to the fashion model; the page is redrawn when one of the
 * observed messages arrives.
 */
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { text } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { BaseView } from '../../core/view/BaseView';
import { type Button, type DisplayObject, type Label, type List, parseMarkup, type TabBar } from '../../engine';
import { type CostItem, CostType } from '../../ui/currency/CostItem';
import { CountDownLabel } from '../../ui/progress';
import { wearRow } from '../looks/tables';
import { attributeEntries, buy, priceOf } from './entries';

/** Common parts of the skins. */
export interface WearParts {
  nameLab: Label;
  descLab: Label;
  countLab: Label;
  wearBtn: Button;
  buyBtn: Button;
  /**
   * The optional parts exist only in some skins, so they are checked before use.
   */
  takeOffBtn?: Button;
  priceItem: CostItem;
  usedImg: DisplayObject;
  attrList?: List;
  noAttrLab?: Label;
  timeLab: CountDownLabel;
}

const NO_SKIN = 30020090; // 不使用外观
const NOTHING = 30033308; // 不显示

/** Base of wardrobe pages where one item is selected, then worn, taken off or bought. */
export abstract class WearPanel extends BaseView {
  /**
   * −1 stands for using no skin and 0 for showing nothing; real items have positive ids.
   */
  protected selectId = -1;
  /** Fashion type of the page. */
  protected abstract get type(): number;
  protected abstract refresh(): void;

  /**
   * The cast is not checked at run time: a subclass's skin has to provide all the parts that are
   * not optional under exactly these names.
   */
  private get parts(): WearParts {
    return this as unknown as WearParts;
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    const { wearBtn, buyBtn, takeOffBtn } = this.parts;
    this._AddClick(wearBtn, this.wear);
    this._AddClick(buyBtn, () => buy(this.selectId));
    // Id 0 takes off whatever is worn for this type.
    if (takeOffBtn) this._AddClick(takeOffBtn, () => GameModules.FashionModel.sendChangeFshion(0, this.type));
  }

  protected override OnOpen(..._args: unknown[]): void {
    dispatch(MessageDef.DISGUIS_UPDATE_CURRENCYITEM, []);
    for (const event of [MessageDef.Shop_Buy_Item, MessageDef.FASHION_UPDATE, MessageDef.EQUIP_FASHION_CHANGE])
      this.observe(event, this.refresh);
  }

  /** Red dots depend on the player's materials, and the list on the day. */
  protected override playerChanged(): void {
    this.refresh();
  }

  protected wear(): void {
    GameModules.FashionModel.sendChangeFshion(this.selectId, this.type);
  }

  protected get isOwned(): boolean {
    // "No skin" needs no purchase and counts as owned, while 0 is looked up like an ordinary item.
    return this.selectId === -1 || GameModules.FashionModel.IsFashionActive(this.selectId);
  }

  protected get isWorn(): boolean {
    return GameModules.FashionModel.getListedSkin(this.type) === this.selectId;
  }

  protected get nameOfChoice(): string {
    const { selectId: id } = this;
    if (id > 0) return text(GameModules.Config.AssetsConfig?.[id]?.name ?? 0);
    return text(id === -1 ? NO_SKIN : NOTHING);
  }

  /** Shows the available actions for the selected item. */
  protected showChoice(): void {
    const { selectId: id, isOwned, isWorn } = this;
    const { nameLab, descLab, wearBtn, buyBtn, takeOffBtn, priceItem, usedImg, attrList, noAttrLab, timeLab } =
      this.parts;
    const row = wearRow(id);
    const price = priceOf(id);
    nameLab.text = this.nameOfChoice;
    // The description appears only for items the player does not own yet.
    descLab.textFlow = parseMarkup(!isOwned && row?.desc ? text(row.desc) : '');
    // An owned item that is not worn offers only the wear button. A worn one shows the mark, plus
    // the button to take it off if its id is positive.
    wearBtn.visible = isOwned && !isWorn;
    usedImg.visible = isWorn;
    UIUtils.setIncludeInLayoutVisible(takeOffBtn, isWorn && id > 0);
    // Buying is offered only when the item has a price and the wear button is hidden, so a worn
    // item with a price keeps its buy button.
    for (const part of [buyBtn, priceItem]) UIUtils.setIncludeInLayoutVisible(part, !wearBtn.visible && !!price);
    if (price) priceItem.data = { costType: CostType.Prop, costId: price.id, costCount: price.count };
    const attributes = attributeEntries(row?.attrs);
    if (attrList) attrList.updateData(attributes);
    if (noAttrLab) noAttrLab.visible = !attributes.length;
    const end = GameModules.FashionModel.GetFashionDuration(id);
    // An end of 0 means there is nothing to count down to, so the label stays hidden.
    timeLab.visible = isOwned && end > 0;
    if (timeLab.visible) timeLab.SetEndTime(end, CountDownLabel.TIMETEXT_TYPE_DDHH_HHMMSS);
  }

  /** Shows the tabs of a page. `red` is the function that determines the red dot of each. */
  protected showTabs(list: TabBar, tabs: readonly { name: number; red?: string }[], selected: number): void {
    // biome-ignore lint/suspicious/noExplicitAny: static checks by name
    const wardrobe: any = registry.get('DisguiseMainView');
    // `red` is called by name on the main wardrobe view, so renaming a method there breaks the dot
    // without a type error. If that view is not registered, no dot is shown.
    const entries = tabs.map(({ name, red }) => ({ name, showRed: !!red && !!wardrobe?.[red]() }));
    list.updateData(entries);
    list.selectedIndex = selected;
  }

  protected showCount(owned: number, all: number): void {
    this.parts.countLab.text = `${owned}/${all}`;
  }
}
