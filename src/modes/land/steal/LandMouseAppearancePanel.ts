/*
 * Lets the player preview the mice's costumes and put on one that he owns. Choosing a row stores
 * it and fills the preview, and showState then compares it with the model and the bag. It runs
 * again when the costume or the player changes, so the button follows the server's answer and not
 * the tap.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { records } from '../../../core/config/rows';
import { GameModules } from '../../../core/modules/GameModules';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { text } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { Tween } from '../../../engine';
import { AppInfo } from '../../../launcher/app/AppInfo';
import { FarmItem } from '../rules';
import { wobble } from '../screen/LandBlockItem';
import type { PlantThiefRow } from '../tables';

const TITLE = 30020071; // 外观
enum Area {
  InChina = 1,
  Elsewhere = 2,
}

export interface LandMouseAppearanceItem extends LandMouseAppearanceItemSkin {}
export class LandMouseAppearanceItem extends ItemRenderer<PlantThiefRow> {
  protected override dataChanged(): void {
    this.image.source = this.data.picture;
    this.tagLab.visible = (this.data.isShowTag ?? 0) > 0;
  }
}

export interface LandMouseAppearancePanel extends LandMouseAppearancePanelSkin {}
/** Choice of the mice's costume. */
export class LandMouseAppearancePanel extends BaseEuiView {
  private chosen: PlantThiefRow | undefined;

  protected override initUI(): void {
    this._AddItemClick(this.list, ({ item }: { item: PlantThiefRow }) => this.choose(item));
    // Nothing is changed locally here; the view waits for Land_Rat_Skin_Update.
    this._AddClick(this.useBtn, () => this.chosen && GameModules.LandModel.sendRatSkinChange(this.chosen.id));
  }

  protected override OnOpen(): void {
    this.popAniTarget = this.commonWin;
    this.commonWin.Title = text(TITLE);
    // Area 1 is listed only in China and area 2 only elsewhere; a row with any other value, or
    // none, is listed everywhere.
    const isHere = ({ area }: PlantThiefRow): boolean =>
      area === Area.InChina ? AppInfo.inChina : area === Area.Elsewhere ? !AppInfo.inChina : true;
    const rows = records(GameModules.Config.PlantThiefConfig).filter(isHere);
    this.list.updateData(rows);
    this.list.selectedIndex = 0;
    this.observe(MessageDef.Land_Rat_Skin_Update, this.showState);
    // An empty list leaves no costume chosen, and the use button then sends nothing.
    if (rows[0]) this.choose(rows[0]);
    wobble(this.bigImg);
  }

  protected override playerChanged(): void {
    this.showState();
  }

  private choose(row: PlantThiefRow): void {
    this.chosen = row;
    this.bigImg.source = row.picture;
    // Id 0 is the ordinary look and no item of its own, so it takes the name of the mouse.
    this.nameLab.text = ResDataPath.GetItemNameById(row.id || FarmItem.Mouse);
    this.showState();
  }

  private showState(): void {
    const id = this.chosen?.id ?? 0;
    const isUsed = GameModules.LandModel.getRatSkin() === id;
    // The ordinary look needs no purchase. Exactly one of the three controls below is visible at a
    // time.
    const isOwned = id === 0 || GameModules.ItemModel.GetItemCount(id) > 0;
    this.usedLab.visible = isUsed;
    this.useBtn.visible = !isUsed && isOwned;
    this.wayLab.visible = !isUsed && !isOwned;
  }

  protected override OnClose(): void {
    // Ends the movement that wobble started on opening.
    Tween.removeTweens(this.bigImg);
  }
}
