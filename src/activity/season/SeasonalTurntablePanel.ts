/*
 * Shows the wheel of qualities and turns it to an angle that is fixed before the animation starts.
 * OnOpen lays out the sectors, reads the quality from the activity data, derives the resting angle
 * from it and chains the spin. When the spin has ended, or shortly after a tap has jumped to the
 * same angle, choose opens the window with the rewards and closes this one.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { chain, scale } from '../../core/effects/chain';
import { DisplayUtils } from '../../core/effects/DisplayUtils';
import { GameModules } from '../../core/modules/GameModules';
import { Component, Ease, Tween } from '../../engine';
import { openWindow } from '../../ui/windows';
import { eventWindow } from '../base/eventWindow';
import { ActivitySeasonalLuckDrawData } from './ActivitySeasonalLuckDrawData';
import { CLOSED } from './lists';
import { DRAW } from './rows';
import { restOf } from './rules';
import { SeasonalTurntableRewardsPanel } from './SeasonalTurntableRewardsPanel';

const [RADIUS, NAMES] = [260, 170];
/** Duration in frames of the rotation, and of the pause afterwards. */
const [SPIN, REST] = [120, 12];

export interface SeasonalTurntableRateCell extends SeasonalTurntableRateCellSkin {}
/** Sector of a quality on the wheel, starting at 3 o'clock. */
export class SeasonalTurntableRateCell extends Component {
  show(disc: string, name: string, angle: number): void {
    this.rateImg.source = disc;
    this.qualityNameImg.source = name;
    const wedge = DisplayUtils.drawCir(null, RADIUS, angle);
    this.rootGr.addChild(wedge);
    // The wedge cuts the picture down to its sector, so the same picture serves for whatever
    // percentage the quality has.
    this.rateImg.mask = wedge;
    // Half the angle, in radians. A sector of 90 degrees has its middle at 45, which puts the name
    // about 120 to the right and 120 down; rotated by 135 degrees, its top points outwards.
    const middle = (angle * Math.PI) / 360;
    this.qualityNameGr.x = NAMES * Math.cos(middle);
    this.qualityNameGr.y = NAMES * Math.sin(middle);
    this.qualityNameGr.rotation = angle / 2 + 90;
  }
}

export interface SeasonalTurntablePanel extends SeasonalTurntablePanelSkin {}
/** Wheel of qualities. The server determines where it stops; a tap skips the animation. */
export class SeasonalTurntablePanel extends eventWindow<ActivitySeasonalLuckDrawData>({ type: DRAW, tip: CLOSED }) {
  static override openCheck = (showTip: unknown = true): boolean =>
    super.openCheck(showTip) && ActivitySeasonalLuckDrawData.canChoose();

  /**
   * Resting angle in degrees, kept so that stop can jump to where the spin would have ended.
   */
  private rest = 0;

  protected override initUI(): void {
    this._AddClick(this.skipRect, this.stop);
  }

  protected override OnOpen(): void {
    super.OnOpen();
    const { activity } = this;
    if (!activity) return;
    this.observe(MessageDef.ACTIVITY_SEASONAL_SELECT_REWARD_UPDATE, this.CloseSelf);
    this.showParts(activity);
    const chances = activity.getBaseConfig()?.highRewardWeight ?? {};
    this.rest = restOf(chances, activity.getToBeSelectedRewardsQuality(), Math.random());
    // Three or four full turns. With three turns and a rest of 50 the target is 1130 degrees,
    // which looks the same as the 50 that stop sets.
    const turns = 3 + Math.floor(Math.random() * 2);
    this.rateGr.rotation = 0;
    this.animGr.setScale(0.18);
    chain(this.animGr, [
      [4, scale(1.02), Ease.cubicOut],
      [4, scale(0.99), Ease.cubicOut],
      [5, scale(1)],
    ]);
    // The first 13 frames wait until animGr has grown to full size, which takes 4 + 4 + 5 frames.
    chain(this.rateGr, [[13], [SPIN, { rotation: turns * 360 + this.rest }, Ease.quartOut], [REST]]).call(() =>
      this.choose(),
    );
    chain(
      this.pointGr,
      [2, 0, -2, 0].map((rotation) => [1, { rotation }, Ease.cubicOut] as const),
      true,
    );
    this.AddTimer(2500, 1, this.calm);
  }

  protected override OnClose(): void {
    // Otherwise the chain on rateGr could still reach choose after closing and open the rewards
    // unasked.
    for (const part of [this.animGr, this.rateGr, this.pointGr]) Tween.removeTweens(part);
  }

  /**
   * Left empty because OnOpen lays out the wheel once; new sectors would disturb a running spin.
   */
  protected draw(): void {}

  private showParts(data: ActivitySeasonalLuckDrawData): void {
    const looks = GameModules.Config.Activity46ShowConfig;
    this.rateGr.removeChildren();
    let from = 0;
    for (const [quality, percent] of data.getWheel()) {
      const part = new SeasonalTurntableRateCell();
      // One percent is 3.6 degrees. Shares of 25 and 35 give sectors of 90 and 126 degrees, which
      // start at 0 and 90; the next one starts at 216.
      const angle = percent * 3.6;
      this.rateGr.addChild(part);
      part.show(looks?.[quality]?.turntableBgImg ?? '', looks?.[quality]?.turntableNameImg ?? '', angle);
      part.rotation = from;
      from += angle;
    }
  }

  private calm = (): void => {
    Tween.removeTweens(this.pointGr);
    this.pointGr.rotation = 0;
  };

  private stop = (): void => {
    this.calm();
    this.animGr.setScale(1);
    Tween.removeTweens(this.animGr);
    this.rateGr.rotation = this.rest;
    chain(this.rateGr, [[REST]]).call(() => this.choose());
  };

  private choose(): void {
    openWindow(SeasonalTurntableRewardsPanel);
    this.CloseSelf();
  }
}
