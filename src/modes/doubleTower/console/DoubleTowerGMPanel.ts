/*
 * Opens a text field whose content is run as a command on the current battle. The panel itself
 * only supplies what commands need from the window: creating heroes, showing tips, ending the
 * battle and checking animations. The two callbacks given on opening belong to the opener and may
 * be missing.
 */
import { records } from '../../../core/config/rows';
import { GameModules } from '../../../core/modules/GameModules';
import { tip } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { SpineHelper } from '../../../ui/spine';
import { DoubleTowerBattleLayer } from '../battle/layer/DoubleTowerBattleLayer';
import { seconds } from '../battle/rules';
import { RANKED_BATTLE } from '../constants';
import { runCommand } from './commands';

/**
 * Merges with the class of the same name, which thereby gets the types of the skin's controls
 * without declaring them.
 */
export interface DoubleTowerGMPanel extends DoubleTowerGMPanelSkin {}
/** Console for testers during a battle. */
export class DoubleTowerGMPanel extends BaseEuiView {
  private closed?: () => void;
  private createHero?: (hero: number) => void;

  protected override initUI(): void {
    this._AddClick(this.okBtn, this.run);
    this._AddClick(this.closeBtn, this.CloseSelf);
  }

  protected override OnOpen(closed?: () => void, createHero?: (hero: number) => void): void {
    this.closed = closed;
    this.createHero = createHero;
  }

  protected override OnClose(): void {
    this.closed?.();
  }

  private run(): void {
    const battle = DoubleTowerBattleLayer.Instance?.battle;
    // Without a running battle or with an empty field, the button does nothing.
    if (!battle || !this.commandInput.text) return;
    runCommand(this.commandInput.text, battle, {
      createHero: this.createHero,
      tip,
      // Commands run synchronously, so the promise is dropped on purpose and the bones are
      // reported later in the log.
      testSpines: (bone) => void this.testSpines(bone),
      finish: (result) => {
        const { DoubleTowerModel: model } = GameModules;
        const time = seconds(battle.data.NowFrame);
        // Ranked battles report their result through a different request. The time is converted
        // from frames to seconds first.
        if (model.battleType === RANKED_BATTLE) model.sendRankBattleFinish(result, time);
        else model.sendDoubleTowerBattleFinish(result, time);
        this.CloseSelf();
      },
    });
  }

  /** Lists the heroes whose animation does not have this bone. */
  private async testSpines(bone: string): Promise<void> {
    const ids = records(GameModules.Config.DoubleTowerHeroConfig)
      .map(({ id }) => id)
      .sort((a, b) => a - b);
    for (const id of ids) {
      const spine = SpineHelper.createAsyncSpine(`sp_hk_role_${id}`);
      if (!spine) {
        console.log(`英雄Id：${id} 没有对应spine`);
        return;
      }
      await spine.loadEnsure();
      if (!SpineHelper.getBonePosInNode(spine, bone, this)) console.log(`英雄Id：${id} 没有点：${bone}`);
    }
  }
}
