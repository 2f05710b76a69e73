/*
 * Lets the player pick a role from a list, with an animated preview of the current pick. The pick
 * stays in a field of the panel, and both preview and list are redrawn from it after each change.
 * Only the use button writes it to SurviveModel, so cancelling leaves the stored role as it was.
 */
import { records } from '../../../core/config/rows';
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer, type ItemTapEvent } from '../../../engine';
import { CommonDescPop } from '../../../ui/popups/bubbles/CommonDescPop';
import { SpineHelper } from '../../../ui/spine';
import type { SurviveRoleRow } from '../tables';

const ABOUT = 30100016; // 角色只改变外观，选你喜欢的就好。选中的角色会一直跟随你。

export interface SurviveSelectRoleItem extends SurviveSelectRoleItemSkin {}
export class SurviveSelectRoleItem extends ItemRenderer<{ cfg: SurviveRoleRow; isSelected: boolean }> {
  protected override dataChanged(): void {
    const { cfg, isSelected } = this.data;
    this.iconImg.source = cfg.icon;
    this.nameLab.text = text(cfg.name);
    this.selectedImg.visible = isSelected;
  }
}

export interface SurviveSelectRolePanel extends SurviveSelectRolePanelSkin {}
/** Selects the player's role for the next battles. */
export class SurviveSelectRolePanel extends BaseEuiView {
  override mWindowHelpId = ABOUT;
  private _selectRoleId = 0;

  /** Shows a short text beside the button instead of a help page. */
  OnHelp(): boolean {
    CommonDescPop.show({ descText: text(ABOUT), bindNode: this.dialog.helpBtn, maxWidth: 460 });
    return true;
  }

  protected override initUI(): void {
    this._AddItemClick(this.list, ({ item: { cfg } }: ItemTapEvent) => {
      // Another tap on the same role would rebuild the figure and restart its animation.
      if (cfg.id === this._selectRoleId) return;
      this._selectRoleId = cfg.id;
      this.updateUI();
    });
    this._AddClick(this.cancelBtn, this.CloseSelf);
    this._AddClick(this.useBtn, () => {
      GameModules.SurviveModel.selectRoleId = this._selectRoleId;
      this.CloseSelf();
    });
  }

  protected override OnOpen(): void {
    // Starts from the stored role, which drops a pick that was cancelled earlier.
    this._selectRoleId = GameModules.SurviveModel.selectRoleId;
    this.updateUI();
  }

  private updateUI(): void {
    const roles = records(GameModules.Config.SurviveRoleConfig);
    this.spGr.removeChildren();
    // The selected id must have a row in the config, since reading `res` of a missing row throws.
    const figure = SpineHelper.createAsyncSpine(roles.find(({ id }) => id === this._selectRoleId)!.res);
    figure?.setAnimation(0, 'm_stand_1', true);
    if (figure) this.spGr.addChild(figure);
    // The mark is part of each item's data, so moving it takes a new list.
    this.list.updateData(roles.map((cfg) => ({ cfg, isSelected: cfg.id === this._selectRoleId })));
  }
}
