/*
 * Window for the skins of wings, mounts and companions, with a tab for each unlocked part. A tab
 * sets showType, from which the fashion type follows, and starts with the skin in use; a tap on
 * the list then changes selectId. Both ways lead to refresh, which redraws the list with its
 * details and dresses the figure in the choice as a preview. Nothing is worn until the wear button
 * sends the request, and the observed messages refresh the window afterwards.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameConst } from '../../../core/constants/GameConst';
import { System } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { text } from '../../../core/text/words';
import { UIUtils } from '../../../core/ui/UIUtils';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { type ItemTapEvent, parseMarkup } from '../../../engine';
import { CostType } from '../../../ui/currency/CostItem';
import { ShowDataKey } from '../../../ui/spine';
import { GameUtil } from '../../../ui/values/GameUtil';
import { openWindow } from '../../../ui/windows';
import { wearRow } from '../../looks/tables';
import { AvatarStage } from '../AvatarStage';
import { buy, priceOf, wearEntry } from '../entries';

const TITLE = 30030638; // 更换外观
const NO_SKIN = 30020090; // 不使用外观
const DEFAULT = 30033308; // 不显示

/** The parts of the appearance that have skins, and the systems to which they belong. */
const parts: readonly [part: ShowDataKey, system: System, name: () => string][] = [
  [ShowDataKey.wing, System.Formation, () => say('羽翼')],
  [ShowDataKey.sword, System.Mounts, () => say('坐骑')],
  [ShowDataKey.spirit, System.Spirits, () => say('灵伴')],
];
/**
 * Computed at each call, because systems can be unlocked during play. The tabs and the tap handler
 * both use this order, so a tab's index leads to its part.
 */
const openParts = () => parts.filter(([, system]) => GameModules.UnlockSystem.isSystemUnlock(system));

export interface EquipFashionView extends EquipFashionViewSkin {}
/** Skins for one part of the appearance, to wear or buy. */
export class EquipFashionView extends BaseEuiView {
  /**
   * Only an explicit false suppresses the tip; a missing argument shows it.
   */
  static override openCheck(showTip: unknown = true): boolean {
    return GameModules.UnlockSystem.isSystemUnlockTip(System.Formation, showTip !== false);
  }

  private showType = ShowDataKey.wing;
  /** −1: no skin. 0: default appearance. */
  private selectId = 0;
  private stageOf: AvatarStage | undefined;

  private get type(): number {
    // The enum turns the number of the part back into its name, which is the key of the table of
    // fashion types.
    return GameConst.ShowTypeToFashionType[ShowDataKey[this.showType]];
  }

  protected override initUI(): void {
    const looks = () => GameModules.FashionModel;
    this._AddClick(this.tipsBtn, () => openWindow('ShowTotalAttrView', looks().GetFashionAttrMap(this.type)));
    this._AddClick(this.wearBtn, () => looks().sendChangeFshion(this.selectId, this.type));
    this._AddClick(this.buyBtn, () => buy(this.selectId));
    this._AddItemClick(this.tabs, ({ itemIndex }: ItemTapEvent) => this.selectPart(openParts()[itemIndex][0]));
    this._AddItemClick(this.list, (event) => {
      this.selectId = (event as ItemTapEvent).item.id;
      this.refresh();
    });
  }

  protected override OnOpen(showType = ShowDataKey.wing): void {
    const open = openParts();
    this.tabs.updateData(open.map(([, , name]) => name()));
    // A part that is not unlocked gives −1, so no tab is highlighted.
    this.tabs.selectedIndex = open.findIndex(([part]) => part === showType);
    this.commonWin.Title = text(TITLE);
    // Must exist before selectPart, which ends in showFigure and dresses this stage.
    this.stageOf = new AvatarStage(this.roleGroup);
    for (const event of [MessageDef.Shop_Buy_Item, MessageDef.FASHION_UPDATE, MessageDef.EQUIP_FASHION_CHANGE])
      this.observe(event, this.refresh);
    this.selectPart(showType);
  }

  private selectPart(showType: ShowDataKey): void {
    // Set before the skin is looked up, because the type used there is derived from it.
    this.showType = showType;
    this.selectId = GameModules.FashionModel.GetCurFashionSkin(this.type);
    this.list.scrollV = 0;
    this.refresh();
  }

  protected override OnClose(): void {
    this.stageOf?.close();
  }

  /** Red dots depend on the player's materials, and the list on the day. */
  protected override playerChanged(): void {
    // The figure depends only on the choice and the look, so it is not dressed again here.
    this.showList();
  }

  private refresh(): void {
    this.showList();
    this.showFigure();
  }

  private showList(): void {
    const { FashionModel: looks } = GameModules;
    const { selectId: id, type } = this;
    // The two special choices lead the list, so three skins give five entries.
    const ids = [-1, 0, ...looks.GetFashionList(type)];
    const entries = ids.map((each) => wearEntry(each, type, id));
    // Neither choice can be bought, so a lock would leave them without any button; as "normal"
    // they can be worn.
    for (const entry of entries) if (entry.id <= 0 && entry.state === 'lock') entry.state = 'normal';
    this.list.updateData(entries);
    // If the chosen id is not in the list, the state of the first entry, −1, decides which buttons
    // appear.
    const { state } = entries.find((entry) => entry.id === id) ?? entries[0];
    const price = priceOf(id);
    UIUtils.setIncludeInLayoutVisible(this.wearBtn, state === 'normal');
    UIUtils.setIncludeInLayoutVisible(this.usedLab, state === 'use');
    // Unlike the wear button, these depend only on the price and not on the state.
    for (const part of [this.buyBtn, this.priceItem]) UIUtils.setIncludeInLayoutVisible(part, !!price);
    if (price) this.priceItem.data = { costType: CostType.Prop, costId: price.id, costCount: price.count };
    // Of the ids that are not positive, −1 counts as true and gives "no skin", and 0 gives the
    // default text.
    this.nameLab.text = text(id > 0 ? (GameModules.Config.AssetsConfig?.[id]?.name ?? 0) : id ? NO_SKIN : DEFAULT);
    this.descLab.textFlow = parseMarkup(id > 0 ? text(wearRow(id)?.desc ?? 0) : '');
    this.attrLab.text = id > 0 ? this.attribute : say('没有属性加成');
  }

  /** Skins have a single attribute, a number or a percentage. */
  private get attribute(): string {
    // Takes the last entry, which for numeric keys is the highest: { 2: 50, 7: 300 } gives key 7
    // with 300. Without attributes, key 2 is shown with 0.
    const [key, value] = Object.entries(wearRow(this.selectId)?.attrs ?? {}).at(-1) ?? [2, 0];
    return `${Util.parseAttrName(Number(key))} +${GameUtil.formatAttrValue(key, value)}`;
  }

  private showFigure(): void {
    const { FashionModel: looks } = GameModules;
    const { selectId: id, showType, type } = this;
    // Copied, because the preview replaces one part and must not change the look held by the
    // model.
    const look = { ...looks.GetShowData() };
    // −1 previews the original look of the part. Any other id uses the first appearance of its
    // row, or 0 if there is none.
    look[showType] =
      id === -1 ? looks.FashionIdToShowId(looks.GetOriginalFashion(type), showType) : (wearRow(id)?.appearIds[0] ?? 0);
    this.stageOf!.dress(look);
  }
}
