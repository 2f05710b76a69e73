/*
 * Lets the player pick the incense used for summoning and writes the choice into the wood scene as
 * `useItemId`. The rows come from the main panel's `local_config`, and the details beside them
 * follow the list's selection through `updateUseItem`. Nothing is stored until `choose` runs,
 * which then announces the change so that the main panel can redraw its button.
 */
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { text } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import { BaseEuiView, WindowHelpId } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { type DisplayObject, parseMarkup } from '../../../engine';
import { QualityUtil } from '../../../ui/values/QualityUtil';
import { openWindow } from '../../../ui/windows';
import { DungeonPetSoulMutlMainPanel } from './DungeonPetSoulMutlMainPanel';
import { type Incense, woodScene } from './wood';

const TITLE = 30037034; // 选择引魄香
const HELP = 151;
const [SOME, NONE] = [0x488c56, 0xd42549];

export interface DungeonPetSoulMutlCatchItem extends DungeonPetSoulMutlCatchItemSkin {}
/** An incense that can be selected. */
export class DungeonPetSoulMutlCatchItem extends ItemRenderer<Incense> {
  protected override dataChanged(): void {
    const { itemId, icon, name1, name2 } = this.data;
    const count = GameModules.ItemModel.GetItemCount(itemId);
    this.bg.source = icon;
    this.nameImg1.source = name1;
    this.nameImg2.source = name2;
    this.itemImg.source = ResDataPath.GetImgByID(itemId);
    this.countLab.text = String(count);
    this.countLab.textColor = count > 0 ? SOME : NONE;
  }
}

export interface DungeonPetSoulChangePanel extends DungeonPetSoulChangePanelSkin {}
/** Selection of the incense. */
export class DungeonPetSoulChangePanel extends BaseEuiView {
  protected override initUI(): void {
    this.commonWin.Title = text(TITLE);
    // `updateUseItem` and `choose` read `selectedItem` without a check, so a row has to stay
    // selected.
    this.itemList.requireSelection = true;
    this._AddClick(this.useBtn, () => this.choose());
    this._AddClick(this.btnCompose, () => openWindow('DungeonPetSoulComposeMainView'));
    // Deferred, because `updateUseItem` reads the selection from the list and not from the tap,
    // and the list must have applied the tap first.
    this._AddItemClick(this.itemList, () => TimerManager.ins().doNext(this.updateUseItem, this));
  }

  protected override OnOpen(): void {
    for (const { itemId } of this.getListData()) this.observe(`${MessageDef.ITEM_CHANGE}${itemId}`, this.updateContent);
    // Gives -1 if there is no scene or its incense is not listed; `Math.max` below then turns that
    // into the first row.
    const used = this.getListData().findIndex(({ itemId }) => itemId === woodScene()?.useItemId);
    this.itemList.updateData(this.getListData());
    this.itemList.selectedIndex = Math.max(0, used);
    this.updateUseItem();
  }

  GetGuideTarget(): Record<number, DisplayObject> {
    return { 1: this.btnCompose };
  }

  getListData(): Incense[] {
    return Object.values(DungeonPetSoulMutlMainPanel.local_config);
  }

  private updateContent(): void {
    // The index is kept across the update and set again, so a change in item counts does not move
    // the player's choice.
    const chosen = this.itemList.selectedIndex;
    this.itemList.updateData(this.getListData());
    this.itemList.selectedIndex = chosen;
    this.updateUseItem();
  }

  private updateUseItem(): void {
    const { itemId } = this.itemList.selectedItem as Incense;
    // An item without a configuration row falls back to quality 1 and text 0.
    const { quality = 1, desc = 0 } = GameModules.Config.AssetsConfig?.[itemId] ?? {};
    this.nameLab.text = ResDataPath.GetItemNameById(itemId);
    QualityUtil.setLabelQualityStyle(this.nameLab, quality);
    this.descLab.textFlow = parseMarkup(text(desc));
    this.itemIcon.data = { id: itemId };
  }

  private choose(): void {
    // The choice must be stored before the message goes out, since the main panel reads
    // `useItemId` when it handles it. Without a scene nothing is stored, but the window still
    // closes.
    const scene = woodScene();
    if (scene) scene.useItemId = (this.itemList.selectedItem as Incense).itemId;
    dispatch(MessageDef.PET_SOUL_SUMMON_USE_ITEM_UPDATE);
    this.CloseSelf();
  }
}
WindowHelpId(HELP)(DungeonPetSoulChangePanel);
