/*
 * Runs the window of a boss fight, which adds a panel with a buff button and a countdown to the
 * ordinary dungeon battle window. Opening starts the countdown, its end finishes the fight, and
 * closing stops it.
 */
import type { BattleRaid } from '../../../battle/fight/BattleRaid';
import { DungeonBattleWin } from '../../../battle/fight/windows/DungeonBattleWin';
import { GameModules } from '../../../core/modules/GameModules';
import { Component } from '../../../engine';

export interface DungeonBossBattlePart extends DungeonBossBattlePartSkin {}
/** Countdown and damage ranking. */
export class DungeonBossBattlePart extends Component {}

/** Fight against the floor boss, with a time limit. */
export class DungeonBossBattleWin extends DungeonBattleWin {
  private readonly part = new DungeonBossBattlePart();

  protected override initUI(): void {
    super.initUI();
    // The panel is stretched over the whole content group, so its empty areas must let touches
    // through to the controls below.
    Object.assign(this.part, { left: 0, right: 0, top: 0, bottom: 0, touchThrough: true });
    this.contentGr.addChild(this.part);
  }

  protected override OnOpen(raid: BattleRaid): void {
    super.OnOpen(raid);
    const { part } = this;
    part.btnBuff.refresh();
    part.timeLimit.begin({
      seconds: GameModules.Config.DungeonBaseConfig?.autoCloseBattle ?? 0,
      // The raid may already be gone when the countdown ends, hence the optional call.
      end: () => this.raid?.FinishBattle(),
      goOn: () => {
        this.skipGroup.visible = true;
      },
    });
  }

  protected override checkCanSkip(): boolean {
    // Once the time is over, skipping is allowed whatever the base rules say.
    return this.part.timeLimit.isOver || super.checkCanSkip();
  }

  protected override OnClose(): void {
    // A countdown left running could call `end` after the window has closed.
    this.part.timeLimit.stop();
    super.OnClose();
  }
}
