/*
 * Shows one tool of the bar: `setData` binds it to an item id, and `refresh`, `setSelect` and
 * `setAuto` then each update one part of it without touching the others.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { say } from '../../../core/text/say';
import { Component } from '../../../engine';
import { openWindow } from '../../../ui/windows';
import { ENERGY } from '../rules';

export interface MineMainActionItem extends MineMainActionItemSkin {}
/** A tool in the bar. The energy tool also has the button for automatic digging. */
export class MineMainActionItem extends Component {
  private itemId = 0;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.autoBtn.addClickEvent(() => openWindow('MineAutoSettingPanel'), this);
  }

  setData(itemId: number): void {
    this.itemId = itemId;
    this.iconImg.source = ResDataPath.GetImgByID(itemId);
    this.autoBtn.visible = itemId === ENERGY;
    // Gives the button a label at once; the real state follows when the panel calls `setAuto`.
    this.setAuto(false);
    this.refresh();
  }

  refresh(): void {
    const count = GameModules.ItemModel.GetItemCount(this.itemId);
    this.countLab.text = String(count);
    // A tool that has run out stays in the bar at half opacity and can still be selected.
    this.iconImg.alpha = count ? 1 : 0.5;
  }

  setSelect(isSelected: boolean): void {
    this.selectImg.visible = isSelected;
  }

  setAuto(isOn: boolean): void {
    this.autoImg.visible = isOn;
    // During automatic digging, any tap ends it.
    this.autoBtn.label = isOn ? say('停止') : say('自动');
  }
}
