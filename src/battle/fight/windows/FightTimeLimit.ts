import { text } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { Component } from '../../../engine';
import { GameServer } from '../../../net/clock/GameServer';

const CAN_SKIP = 30060003; // 可以跳过

interface Limit {
  seconds: number;
  /** If true, the player cannot choose to watch the fight to its end. */
  isFixed?: boolean;
  end(): void;
  /** Called if the player continues to watch. He can skip the rest from then on. */
  goOn?(): void;
}

export interface FightTimeLimit extends FightTimeLimitSkin {}
/** Shows when a fight will end automatically. */
export class FightTimeLimit extends Component {
  /** True when the time limit is reached. */
  isOver = false;
  private limit: Limit | undefined;

  begin(limit: Limit): void {
    this.limit = limit;
    this.isOver = false;
    this.autoSkipCheckBox.selected = true;
    Util.setIncludeInLayoutVisible(this.autoSkipCheckBox, !limit.isFixed);
    this.endTimeGr.visible = true;
    this.skipTips.visible = false;
    this.autoEndTimeLab.SetCallbackFunc(this.onTimeUp, this);
    this.autoEndTimeLab.SetEndTime(GameServer.serverTime + limit.seconds);
  }

  private onTimeUp(): void {
    this.isOver = true;
    if (this.autoSkipCheckBox.selected) {
      this.limit?.end();
      return;
    }
    this.endTimeGr.visible = false;
    this.skipTips.visible = true;
    this.skipTips.text = text(CAN_SKIP);
    this.limit?.goOn?.();
  }

  stop(): void {
    this.autoEndTimeLab.Stop();
  }
}
