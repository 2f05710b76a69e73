/*
 * Covers the way from the search for players to the display of the full room. The search asks for
 * a room through `send`; success opens the room window and closes the search, while a refusal
 * permits another request. The room window takes its players from the model, brings the seats in
 * one after the other, and redraws them when another player enters.
 */
import { chain, FRAME, scale } from '../../../core/effects/chain';
import { GameModules } from '../../../core/modules/GameModules';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { Ease, type Label } from '../../../engine';
import { playOnce } from '../../../ui/spine';
import { openWindow } from '../../../ui/windows';
import { MatchingWindow } from '../../base/matching/MatchingWindow';
import { askToLeave } from '../choice/spectators';
import { HorseRaceCreateRoomType, HorseRaceRoomMode, MATCH_MUSIC } from '../consts';
import { HorseRaceMessageDef } from '../events';

export interface HorseRaceMatchingView extends HorseRaceMatchingViewSkin {}
/** Searches for other players. The server answers with a full room. */
export class HorseRaceMatchingView extends MatchingWindow {
  static override IS_FULL = true;
  private type = HorseRaceCreateRoomType.MATCH;
  private multi = 1;
  private mode = HorseRaceRoomMode.NORMAL;
  /**
   * Stays true after a success, so no further request goes out until `OnOpen` resets it.
   */
  private isAsking = false;
  protected override readonly repeats = true;

  protected rules = () => GameModules.Config.HorseRaceBaseConfig;
  protected timeLabel = (): Label => this.matchingSecendLabel;
  protected tipLabel = (): Label => this.tipsLabel;

  protected override OnOpen(type = HorseRaceCreateRoomType.MATCH, multi = 1, mode = HorseRaceRoomMode.NORMAL): void {
    // Comes before `startMatching`: a leftover `isAsking` from an earlier search would make `send`
    // return without a request.
    Object.assign(this, { type, multi, mode, isAsking: false });
    GameModules.SoundManager?.playWindowBgm(this, MATCH_MUSIC);
    this.startMatching();
  }

  /** A second request would open another room, so repeat it only after a refusal. */
  protected send(): void {
    if (this.isAsking) return;
    this.isAsking = true;
    const found = (): void => {
      openWindow('HorseRaceMatchGameView');
      // The answer may arrive after the search window was closed, so it is closed just if it still
      // shows.
      if (this.isShow()) this.CloseSelf();
    };
    const refused = (): void => {
      this.isAsking = false;
    };
    GameModules.HorseRaceModel.sendHorseRaceCreateRoom(this.type, this.multi, this.mode, found, refused);
  }
}

const { cubicOut } = Ease;
/** Distance between two seats in px. */
const PITCH = 164;

export interface HorseRaceMatchGameView extends HorseRaceMatchGameViewSkin {}
/** Shows the players of a full room. The selection of the horses follows automatically. */
export class HorseRaceMatchGameView extends BaseEuiView {
  static override IS_FULL = true;
  static override VIEW_POP_ANIMATION_SHOW = false;

  protected override initUI(): void {
    this._AddClick(this.returnBtn, () => askToLeave(this));
  }

  protected override OnOpen(): void {
    this.observe(HorseRaceMessageDef.HORSE_RACE_ON_ROOM_OTHER_ENTER, () => this.draw());
    GameModules.SoundManager?.playWindowBgm(this, MATCH_MUSIC);
    // Has to run before the animations, because `shown` relies on the visibility that `draw` gives
    // the slots.
    this.draw();
    chain(this.matchSuccessImg, [
      [0, scale(12)],
      [7, scale(0.83), cubicOut],
      [5, scale(1.18)],
      [4, scale(1)],
    ]);
    chain(this.subLineLab, [
      [0, { alpha: 0 }],
      [10, { alpha: 1 }],
    ]);
    for (const [i, slot] of this.shown.entries()) {
      // `i` counts shown slots and not seats, so empty seats leave no gap: with seats 0 and 2
      // taken, the slots end at 0 and 164.
      const y = i * PITCH;
      // Each slot starts 347 px above its place and waits 15 frames longer than the one before.
      // The third one, with `i` = 2, waits 30 frames, falls past its place and settles at 328.
      chain(slot, [
        [0, { alpha: 0, y: y - 347 }],
        [15 * i],
        [2, { alpha: 1, y: y + 95 }],
        [2, { y: y + 112 }],
        [2, { y: y + 50 }],
        [2, { y }],
      ]);
      // Starts one frame after the slot's first fall has ended: frame 33 for the third slot, whose
      // fall takes frames 30 to 32.
      this.AddTimer((15 * i + 3) * FRAME, 1, () => void playOnce(slot.verticalSpine));
    }
  }

  private get slots() {
    return [this.player1, this.player2, this.player3, this.player4];
  }

  private get shown() {
    return this.slots.filter(({ visible }) => visible);
  }

  private draw(): void {
    for (const [seat, slot] of this.slots.entries())
      slot.show(GameModules.HorseRaceModel.getPlayerInfoByIndex(seat), seat);
  }
}
