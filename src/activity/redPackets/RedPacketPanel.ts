/*
 * Shows a daily message with a gift as an envelope that the player taps open. The data class finds
 * the row for the current event day, and checkPop picks one of three windows by its theme. In the
 * window, playAnim brings the envelope in, openAnim unfolds the letter, and put sends the claim
 * and closes. The two variants replace only the picture and parts of the animation, so claiming
 * works the same in all three.
 */
import { DateUtils } from '../../core/dates/DateUtils';
import { dayOfEvent } from '../../core/dates/days';
import { chain, type Movement, scale } from '../../core/effects/chain';
import { GameModules } from '../../core/modules/GameModules';
import { text, tip } from '../../core/text/words';
import { SetClickEffect } from '../../core/ui/feedback';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { Ease, Tween } from '../../engine';
import type { Stack } from '../../ui/rows';
import { openWindow } from '../../ui/windows';
import { BaseActivityData } from '../base';
import { eventView, Guard } from '../base/eventWindow';
import { PACKETS, type PacketRow } from './rules';

/** A message with a gift on certain days. `recordList` contains the claimed ones. */
export class ActivityRedPacketData extends BaseActivityData {
  override activityType = PACKETS;

  getCurDay(): number {
    // The server's clock decides the day, so the device's clock can't shift the gift.
    return dayOfEvent(this.startTime, GameModules.GameServer.serverTimeMilli);
  }

  getDayConfig(): PacketRow | undefined {
    return GameModules.Config.Activity45Config?.[this.id]?.[this.getCurDay()];
  }

  getCurDayReward(): Stack[] {
    return this.getDayConfig()?.rewards ?? [];
  }

  /**
   * Claims are recorded by event day, the same number that put sends.
   */
  isDayGet(): boolean {
    return this.recordList.includes(this.getCurDay());
  }
}
BaseActivityData.Type(PACKETS)(ActivityRedPacketData);

const NOT_RUNNING = 30033713; // 活动未开启
/**
 * Milliseconds for one full turn of the light.
 */
const SPIN = 4667;
const at = (verticalCenter: number) => ({ verticalCenter });
const size = (scaleX: number, scaleY: number) => ({ scaleX, scaleY });

/** Entrance animation of the envelope. */
const popIn: Movement[] = [
  [0, scale(0)],
  [5, scale(1)],
  [3, scale(1.1), Ease.sineInOut],
  [5, scale(0.95), Ease.cubicInOut],
  [3, scale(1)],
];
/** The letter unfolds, while it rises out of the envelope. */
const unfold: Movement[] = [
  [0, size(0, 0)],
  [1, size(0.3, 0.05)],
  [2, size(0.5, 0.2)],
  [2, size(0.65, 0.45)],
  [3, size(0.9, 1.05), Ease.sineIn],
  [4, size(1.1, 1.1), Ease.sineInOut],
  [4, size(1, 1), Ease.sineInOut],
  [3, size(0.97, 1), Ease.sineInOut],
  [3, size(1, 1), Ease.sineInOut],
];
/**
 * Runs together with `unfold`. The first steps have the same lengths, so position and size change
 * in step. The letter is in place after 14 units, while its size settles until 22.
 */
const rise: Movement[] = [
  [0, at(70)],
  [1, at(90)],
  [2, at(230)],
  [2, at(167)],
  [3, at(32), Ease.sineIn],
  [6, at(0), Ease.sineInOut],
];
const hint: Movement[] = [
  [15, scale(1.08), Ease.sineInOut],
  [15, scale(1), Ease.sineInOut],
];

export interface RedPacketPanel extends RedPacketPanelSkin {}
/** Envelope that opens with a tap. Closing the window also claims the gift. */
export class RedPacketPanel extends eventView<ActivityRedPacketData>()(BaseEuiView, {
  type: PACKETS,
  guard: Guard.Always,
}) {
  /** Picture of the envelope. */
  protected envelope = 'spring';

  /**
   * True only if today has a row and its gift is unclaimed. The tip appears just for a missing
   * activity, and can be turned off with false, as the automatic checks do.
   */
  static override openCheck(showTip: unknown = true): boolean {
    const data = ActivityRedPacketData.getActivityData();
    if (!data && showTip !== false) tip(NOT_RUNNING);
    return !!data?.getDayConfig() && !data.isDayGet();
  }

  /** Opens the window automatically on the main screen. */
  static checkPop(): void {
    if (!RedPacketPanel.openCheck(false)) return;
    const theme = ActivityRedPacketData.getActivityData()?.getDayConfig()?.theme;
    // A theme other than 1 or 2, or none, leads to the standard envelope.
    openWindow(theme === 1 ? 'RedPacketLinkagePanel' : theme === 2 ? 'RedPacketPanel1' : 'RedPacketPanel');
  }

  protected override initUI(): void {
    this.currentState = this.envelope;
    // The button and the closing area share one handler, so leaving through either doesn't lose
    // the gift.
    this._AddClick(this.receiveBtn, this.put);
    this._AddClick(this.closeGr, this.put);
    for (const part of [this.clickImg, this.openAnimGr]) this._AddClick(part, this.openAnim);
    SetClickEffect(this.clickImg, this.clickImg);
  }

  protected override OnOpen(...args: unknown[]): void {
    super.OnOpen(...args);
    this.playAnim();
  }

  protected draw(data: ActivityRedPacketData): void {
    const row = data.getDayConfig();
    // There may be no message for today, for example when the day changes while the window is
    // open. The last texts then stay.
    if (!row) return;
    this.titleLab.text = text(row.title);
    this.contentLab.text = text(row.text);
    this.senderLab.text = text(row.signature);
    this.timeLab.text = DateUtils.getFormatBySecond(GameModules.GameServer.serverTime, DateUtils.TIME_FORMAT_24);
    this.rewardList.updateData(data.getCurDayReward());
  }

  /** Claims the gift of the day, if available. The reward is shown when its push arrives. */
  private put(): void {
    const { activity } = this;
    // Checked again at the tap, because the gift may have been claimed or the day may have changed
    // since opening. The window closes in either case.
    if (activity && RedPacketPanel.openCheck(false))
      GameModules.ActivityModel.sendActivityOperate(activity.id, 0, activity.getCurDay(), 0);
    this.CloseSelf();
  }

  protected playAnim(): void {
    this.animGr.visible = true;
    // Opening the letter fades the envelope to 0, so a new entrance has to restore it.
    this.animGr.alpha = 1;
    this.showGr.visible = this.closeGr.visible = this.openAnimGr.visible = false;
    this.arrive(() => {
      // The hint appears and pulses only after the entrance has ended.
      this.openAnimGr.visible = true;
      chain(this.openAnimGr, hint, true);
    });
    // The light takes just the first two steps: it grows from 0 to 1 without the bounce.
    chain(this.lightImg, popIn.slice(0, 2));
    Tween.get(this.lightGr, { loop: true, override: true }).to({ rotation: 360 }, SPIN);
  }

  /** Entrance animation of the envelope. */
  protected arrive(done: () => void): void {
    chain(this.animGr, popIn).call(done);
  }

  protected openAnim(): void {
    // Two parts react to the tap, and the letter may already be unfolding. A second start would
    // play it from the beginning.
    if (this.showGr.visible) return;
    this.showGr.visible = true;
    this.openAnimGr.visible = false;
    chain(this.showGr, unfold).call(() => {
      // The closing area appears after the unfolding, so a quick second tap doesn't close the
      // letter at once.
      this.closeGr.visible = true;
    });
    chain(this.riseGr, rise);
    // The envelope waits 13 units and fades during the next 10, when the letter has almost
    // finished rising.
    chain(this.animGr, [[13], [10, { alpha: 0 }, Ease.cubicInOut]]);
  }
}

/** Variant with guest characters, for crossover events. */
export class RedPacketLinkagePanel extends RedPacketPanel {
  protected override envelope = 'feast';

  protected override arrive(done: () => void): void {
    // Invisible at first, as the banner is moved to its starting place during the first 20 units.
    this.bannerImg.alpha = 0;
    chain(this.animGr, [
      [0, { horizontalCenter: -4 }],
      ...popIn,
      [4],
      [20, { horizontalCenter: 108 }, Ease.sineOut],
    ]).call(done);
    // The envelope pops in for 16 units and rests for 4, so the banner begins to appear just as
    // the envelope moves aside. It ends at 45, five units after the envelope.
    chain(this.bannerImg, [
      [20, { horizontalCenter: -176 }],
      [25, { horizontalCenter: -206, alpha: 1 }, Ease.sineOut],
    ]);
  }

  protected override openAnim(): void {
    super.openAnim();
    // The player can tap before the banner has fully appeared. The override stops that entrance,
    // which would otherwise work against the fade.
    Tween.get(this.bannerImg, { override: true }).to({ alpha: 0 }, 333);
  }
}

/** Variant for the game's anniversary, with a falling envelope. */
export class RedPacketPanel1 extends RedPacketPanel {
  protected override envelope = 'sky';

  protected override arrive(done: () => void): void {
    GameModules.SoundManager?.PlayEffect('effect_popup_anniversary');
    // Falls from far above, overshoots to 40, springs back to -50 and comes to rest at 0, while
    // the tilt swings with it and shrinks from -24 to 0. The scale is set directly, because this
    // entrance has no growing step.
    chain(this.animGr, [
      [0, { ...scale(1), verticalCenter: -900, rotation: -24 }],
      [14, { verticalCenter: 40, rotation: 8 }, Ease.cubicIn],
      [6, { verticalCenter: -50, rotation: -4 }, Ease.sineOut],
      [6, { verticalCenter: 0, rotation: 0 }, Ease.sineIn],
    ]).call(done);
  }
}
