import type { BattleRaid } from '../../../battle/fight/BattleRaid';
import { DungeonBattleWin } from '../../../battle/fight/windows/DungeonBattleWin';
import { FightTimeLimit } from '../../../battle/fight/windows/FightTimeLimit';
import { GameModules } from '../../../core/modules/GameModules';
import { openRivalChat } from '../hud/chat';

/** A fight in front of the rivals' map. It closes after a few seconds, because the event continues. */
export class CrossRivalBattleWin extends DungeonBattleWin {
  private readonly timeLimit = new FightTimeLimit();

  protected override initUI(): void {
    super.initUI();
    Object.assign(this.timeLimit, { horizontalCenter: 0, bottom: 130 });
    this.contentGr.addChild(this.timeLimit);
  }

  protected override OnOpen(raid: BattleRaid): void {
    super.OnOpen(raid);
    // The speed of these fights is fixed.
    this.setSpeedVis(false);
    this.timeLimit.begin({
      seconds: GameModules.Config.CrossRivalBaseConfig?.autoCloseBattle ?? 0,
      isFixed: true,
      end: () => this.raid?.FinishBattle(),
    });
  }

  protected override checkCanSkip(): boolean {
    return this.timeLimit.isOver || super.checkCanSkip();
  }

  protected override onCheckClick(): void {
    openRivalChat();
  }

  protected override OnClose(): void {
    this.timeLimit.stop();
    super.OnClose();
  }
}
