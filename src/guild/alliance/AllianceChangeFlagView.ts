/*
 * Shows the flags from the guild configuration with a large preview, and sends the chosen one on
 * confirmation. A flag is known by its position in guildIcon, and that number is what the field
 * holds and the model receives. Opening and tapping both go through choose, which keeps field,
 * preview and marking in step.
 */
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import type { ItemTapEvent } from '../../engine';

const TITLE = 30030742; // 修改旗帜

export interface AllianceFlag extends AllianceFlagSkin {}
/** A flag to choose. */
export class AllianceFlag extends ItemRenderer<{ index: number; icon: string; selected: boolean }> {
  protected override dataChanged(): void {
    if (!this.data) return;
    this.flagImg.source = this.data.icon;
    this.currentState = this.data.selected ? 'selected' : 'normol';
  }
}

export interface AllianceChangeFlagView extends AllianceChangeFlagViewSkin {}
/** Lets the leader change the guild's flag. */
export class AllianceChangeFlagView extends BaseEuiView {
  static override NEEDS_GUILD = true;
  private chosen = 0;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.commonWin.Title = text(TITLE);
    this._AddItemClick(this.list, ({ itemIndex }: ItemTapEvent) => this.choose(itemIndex));
    this._AddClick(this.sureBtn, () => {
      GameModules.AllianceModel.sendIcon(this.chosen);
      this.CloseSelf();
    });
  }

  protected override OnOpen(): void {
    // Starts with the guild's present flag, or with the first one while no guild data is loaded.
    this.choose(GameModules.AllianceModel.allianceInfo?.summary.icon ?? 0);
  }

  private choose(chosen: number): void {
    this.chosen = chosen;
    this.flagImg.source = GameModules.AllianceModel.getGuildIconById(chosen);
    const flags = GameModules.Config.GuildBaseConfig?.guildIcon ?? [];
    // All entries are built anew, so that the mark also disappears from the flag chosen before.
    this.list.updateData(flags.map((icon, index) => ({ index, icon, selected: index === chosen })));
  }
}
