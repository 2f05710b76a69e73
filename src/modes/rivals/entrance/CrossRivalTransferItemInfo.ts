/*
 * Draws one mark of the transfer map, a core or the flag, with its health, reward, note and time
 * until it returns. The map view calls setData with a complete set of values each time, and what
 * is 0 or empty is hidden. When the countdown ends, the mark changes to its standing picture
 * without waiting for new data.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { Component } from '../../../engine';
import { CountDownLabel } from '../../../ui/progress';
import { hpText } from '../hp';

const POINTS = 30033625; // 点

/** A core or the flag on the transfer map. */
export interface MapMark {
  isCore: boolean;
  /** 0 hides the number. */
  hp: number;
  reward: number;
  desc?: string;
  /** Time in ms at which it appears again; 0 if it is there. */
  timer: number;
  /** Number of flags. */
  coreReward?: number;
}

const show = Util.setIncludeInLayoutVisible;

export interface CrossRivalTransferItemInfo extends CrossRivalTransferItemInfoSkin {}
export class CrossRivalTransferItemInfo extends Component {
  /**
   * Sets or hides each part on every call, so a mark can be reused without traces of its previous
   * state.
   */
  setData({ isCore, hp, reward, desc, timer, coreReward = 0 }: MapMark): void {
    this.showIcon(isCore, timer <= 0);
    show(this.hpLab, hp > 0);
    this.hpLab.text = hpText(hp);
    show(this.rewardLab, reward > 0);
    this.rewardLab.text = reward + text(POINTS);
    show(this.descLab, !!desc);
    this.descLab.text = desc ?? '';
    show(this.timeGroup, timer > 0);
    if (timer > 0) {
      this.timeLab.SetEndTime(timer / 1000, CountDownLabel.TIMETEXT_TYPE_HHMMSS);
      this.timeLab.SetCallbackFunc(() => {
        this.showIcon(isCore, true);
        show(this.timeGroup, false);
      });
    } else this.timeLab.Stop();
    show(this.flagGroup, coreReward > 0);
    const share = GameModules.Config.CrossRivalBaseConfig?.flagRobRate ?? 0;
    // The share is in ten-thousandths and rounded down: 7 flags at 3000 give 2.1, shown as x2.
    this.flagLab.text = `x${Math.floor((coreReward * share) / 10_000)}`;
  }

  private showIcon(isCore: boolean, stands: boolean): void {
    // The suffix 1 stands for an object that is there, 2 for one that has yet to return.
    this.icon.source = `xyzf_icon_${isCore ? 'zhenfa' : 'benyuan'}_${stands ? 1 : 2}`;
  }
}
