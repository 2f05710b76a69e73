import type { BattleRaid } from '../../../battle/fight/BattleRaid';
import { DungeonBattleWin } from '../../../battle/fight/windows/DungeonBattleWin';
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { Component } from '../../../engine';
import { GameServer } from '../../../net/clock/GameServer';

const CAN_SKIP = 30060003;

export interface DungeonBossBattlePart extends DungeonBossBattlePartSkin {}
/** When the fight ends by itself, and who has done most. */
export class DungeonBossBattlePart extends Component {}

/** A fight against the leader of the monsters. It is over by itself after a while. */
export class DungeonBossBattleWin extends DungeonBattleWin {
  private readonly part = new DungeonBossBattlePart();
  private isCanAutoSkil = false;

  constructor() {
    super();
    this.skinName = 'DungeonBattleWinSkin';
  }

  protected override initUI(): void {
    super.initUI();
    Object.assign(this.part, { left: 0, right: 0, top: 0, bottom: 0 });
    this.contentGr.addChild(this.part);
  }

  protected override OnOpen(raid: BattleRaid): void {
    super.OnOpen(raid);
    const { part } = this;
    this.isCanAutoSkil = false;
    part.autoSkipCheckBox.selected = true;
    Util.setIncludeInLayoutVisible(part.endTimeGr, true);
    part.skipTips.visible = false;
    part.btnBuff.refresh();
    const allTime = GameModules.Config.DungeonBaseConfig?.autoCloseBattle ?? 0;
    part.autoEndTimeLab.SetCallbackFunc(this.onTimeUp, this);
    part.autoEndTimeLab.SetEndTime(GameServer.serverTime + allTime);
  }

  private onTimeUp(): void {
    const { part } = this;
    this.isCanAutoSkil = true;
    if (part.autoSkipCheckBox.selected) {
      this.raid?.FinishBattle();
      return;
    }
    Util.setIncludeInLayoutVisible(part.endTimeGr, false);
    part.skipTips.visible = true;
    part.skipTips.text = text(CAN_SKIP);
    this.skipGroup.visible = true;
  }

  protected override checkCanSkip(): boolean {
    return this.isCanAutoSkil || super.checkCanSkip();
  }

  protected override OnClose(): void {
    this.part.autoEndTimeLab.Stop();
    super.OnClose();
  }
}
