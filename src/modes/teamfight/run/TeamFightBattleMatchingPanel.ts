import { MessageDef } from '../../../core/bus/MessageDef';
import { chain, FRAME, type Movement, scale } from '../../../core/effects/chain';
import { GameModules } from '../../../core/modules/GameModules';
import { MathUtils } from '../../../core/random/MathUtils';
import { text } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { Ease, Tween } from '../../../engine';
import { playIn } from '../../../ui/spine';
import { openWindow } from '../../../ui/windows';

const SECONDS = 30020047;
const SECOND = 1000;
/** Nobody waits longer. */
const MaxMatchTime = 20;
/** In frames: the button to leave is gone before the question is on its way. */
const SENDS = 17;
const BANNERS = ['dffspp_bm_lh01', 'dffspp_bm_lh02', 'dffspp_bm_lh03', 'dffspp_bm_lh04', 'dffspp_bm_lh05'];
const { quartInOut, sineInOut } = Ease;

/** Size at first, and then sizes and frames, again and again, one row a letter. */
const PULSES: [start: number, ...legs: [size: number, frames: number][]][] = [
  [1.01, [1, 4], [1.05, 12], [1.01, 8]],
  [1.04, [1, 8], [1.05, 12], [1.04, 4]],
  [1.05, [1, 12], [1.05, 12]],
  [1.18, [1, 12], [1.18, 12]],
  [1.13, [1.18, 4], [1, 12], [1.13, 8]],
  [1.05, [1.18, 8], [1, 12], [1.05, 4]],
];

/** One of the tips that pass by while somebody waits. */
export function randomTip(): string {
  const tips = GameModules.Config.TeamFightBaseConfig?.tipsLibrary ?? [];
  return tips.length ? text(tips[MathUtils.limitInteger(0, tips.length - 1)]) : '';
}

export interface TeamFightBattleMatchingPanel extends TeamFightBattleMatchingPanelSkin {}
/** Looks for the opponent of the next stage. */
export class TeamFightBattleMatchingPanel extends BaseEuiView {
  static override VIEW_POP_ANIMATION_SHOW = false;
  private _randomWaitTime = 0;
  private _curWaitTime = 0;
  private _isFisrtMatch = true;

  protected override initUI(): void {
    this._AddClick(this.cancelBtn, this.CloseSelf);
  }

  protected override OnOpen(_type?: number): void {
    const [least, most] = GameModules.Config.TeamFightBaseConfig?.matchingTime ?? [1, 1];
    this.observe(MessageDef.TEAM_FIGHT_MATCHED, () => openWindow('TeamFightBattleMatchedPanel'));
    this.banner.source = BANNERS[MathUtils.limitInteger(0, BANNERS.length - 1)];
    this._randomWaitTime = MathUtils.limitInteger(least, most);
    this._curWaitTime = 0;
    this._isFisrtMatch = this.cancelBtn.visible = true;
    this.tipsLab.text = randomTip();
    this.showTime();
    TimerManager.ins().doTimer(SECOND, 0, this.wait, this);
    this.playAnim();
    GameModules.SoundManager?.PlayEffect('effect_tf_match_mp3');
  }

  private showTime(): void {
    this.timeLab.text = `${this._curWaitTime}${text(SECONDS)}`;
  }

  private wait(): void {
    this._curWaitTime++;
    if (this._curWaitTime >= this._randomWaitTime && this._isFisrtMatch) {
      this._isFisrtMatch = this.cancelBtn.visible = false;
      TimerManager.ins().doTimer(SENDS * FRAME, 1, this.send, this);
    }
    this.showTime();
    if (this._curWaitTime > MaxMatchTime) this.CloseSelf();
  }

  private send(): void {
    const { TeamFightModel: model } = GameModules;
    // Whoever is refused, or hears nothing, can leave and try again.
    if (model.roundInfo) model.sendStartBattle(model.roundInfo.stage + 1, () => this.isShow() && this.CloseSelf());
    else this.CloseSelf();
  }

  private get letters() {
    const { matchLabel_0, matchLabel_1, matchLabel_2, matchLabel_3, matchLabel_4, matchLabel_5 } = this;
    return [matchLabel_0, matchLabel_1, matchLabel_2, matchLabel_3, matchLabel_4, matchLabel_5];
  }

  private playAnim(): void {
    playIn(this.tambourSp);
    for (const [i, letter] of this.letters.entries()) {
      const [start, ...legs] = PULSES[i];
      Object.assign(letter, scale(start));
      const movements = legs.map(
        ([size, frames], leg): Movement => [frames, scale(size), leg ? sineInOut : quartInOut],
      );
      chain(letter, movements, true);
    }
  }

  protected override OnClose(): void {
    TimerManager.ins().removeAll(this);
    for (const letter of this.letters) Tween.removeTweens(letter);
  }
}
