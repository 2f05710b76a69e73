/*
 * Pauses the battle while its window is open and shows the player's skills, level and wave.
 * Opening sets the shared manager's `isPauseGame` and fills the list once, which is enough because
 * the battle does not advance meanwhile. Closing clears the flag, so continuing needs nothing but
 * `CloseSelf`. In test mode the window also accepts typed commands.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer, type ItemTapEvent } from '../../../engine';
import { CommonDescPop } from '../../../ui/popups/bubbles/CommonDescPop';
import { SurviveBattleManager } from '../SurviveBattleManager';
import { runTestCommand } from './testConsole';

const [PAUSED, STAGE, LEVEL] = [30080200, 30100009, 30020021]; // 暂停 / 当前波数： / {0}级

export interface SurvivePauseSkillItem extends SurviveCultivationItemSkin {}
/** A skill that the player has. */
export class SurvivePauseSkillItem extends ItemRenderer<{ id: number; lv: number }> {
  constructor() {
    super();
    this.skinName = 'SurviveCultivationItemSkin';
  }

  protected override dataChanged(): void {
    const { id, lv } = this.data;
    this.imgSelect.visible = false;
    this.txtlev.text = text(LEVEL, lv);
    const row = GameModules.Config.SurviveSkillConfig?.[id];
    // Without a configuration row, or with another battle type, the cell sets only the level.
    if (!row || SurviveBattleManager.ins().battleType !== 1) return;
    this.imgIcon.source = row.icon;
    this.txtName.text = text(row.name);
  }
}

export interface SurviveBattlePausePanel extends SurviveBattlePausePanelSkin {}
/** The battle is paused. Shows the player's skills. */
export class SurviveBattlePausePanel extends BaseEuiView {
  private readonly manager = SurviveBattleManager.ins();

  protected override initUI(): void {
    this._AddClick(this.continueBtn, this.CloseSelf);
    this._AddClick(this.exitBtn, this.quit);
    this._AddItemClick(this.list, ({ item: skill, itemRenderer: cell }: ItemTapEvent) => {
      CommonDescPop.show({
        titleText: text(GameModules.Config.SurviveSkillConfig![skill.id]!.name),
        descText: GameModules.SurviveModel.getSkillDescWithLv(skill.id, skill.lv),
        bindNode: cell,
        maxWidth: 460,
      });
    });
    this.testGr.visible = GameModules.SurviveModel.isTest;
    this._AddClick(this.testBtn, () => runTestCommand(this.testInput.text, () => this.CloseSelf()));
  }

  protected override OnOpen(): void {
    this.manager.isPauseGame = true;
    this.commonBg.Title = text(PAUSED);
    this.updateUI();
  }

  private updateUI(): void {
    // Without a player the list is empty. The filter below also leaves out skills whose
    // `openScene` is negative.
    const skills = [...(this.manager.entityLayer.getPlayer()?.activeSkills.values() ?? [])];
    this.list.updateData(
      skills
        .filter(({ skillConfig }) => skillConfig.openScene >= 0)
        .map(({ skillConfig, lv }) => ({ id: skillConfig.id, lv })),
    );
    this.txtLev.text = text(LEVEL, this.manager.getPlayerLev());
    this.txtCurStage.text = text(STAGE) + this.manager.getCurrentWaveInfo();
  }

  /** Ends the battle with the points so far. */
  private quit(): void {
    // The battle is finished while it is still paused; closing the window then lifts the pause
    // through `OnClose`.
    this.manager.battleFinish(false, true);
    this.CloseSelf();
  }

  protected override OnClose(): void {
    // Runs however the window is closed, also when the battle panel closes it together with
    // itself.
    this.manager.isPauseGame = false;
  }
}
