import { chain, scale } from '../../../core/effects/chain';
import { GameModules } from '../../../core/modules/GameModules';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { Ease, type Label } from '../../../engine';
import { openWindow } from '../../../ui/windows';
import { MatchingWindow } from '../../base/matching/MatchingWindow';
import { HorseRaceCreateRoomType, HorseRaceRoomMode } from '../consts';
import { HorseRaceMessageDef } from '../events';

const MUSIC = 'horseRace_revealCard_mp3';

export interface HorseRaceMatchingView extends HorseRaceMatchingViewSkin {}
/** Looks for other riders. The server answers with a room that is full. */
export class HorseRaceMatchingView extends MatchingWindow {
  static override IS_FULL = true;
  private type = HorseRaceCreateRoomType.MATCH;
  private multi = 1;
  private mode = HorseRaceRoomMode.NORMAL;
  private isAsking = false;
  protected override readonly repeats = true;

  protected rules = () => GameModules.Config.HorseRaceBaseConfig;
  protected timeLabel = (): Label => this.matchingSecendLabel;
  protected tipLabel = (): Label => this.tipsLabel;

  protected override OnOpen(type = HorseRaceCreateRoomType.MATCH, multi = 1, mode = HorseRaceRoomMode.NORMAL): void {
    Object.assign(this, { type, multi, mode, isAsking: false });
    GameModules.SoundManager?.PlayBg(MUSIC);
    this.startMatching();
  }

  /** Another request would mean another room: it leaves only after a refusal. */
  protected send(): void {
    if (this.isAsking) return;
    this.isAsking = true;
    const found = (): void => {
      openWindow('HorseRaceMatchGameView');
      if (this.isShow()) this.CloseSelf();
    };
    const refused = (): void => {
      this.isAsking = false;
    };
    GameModules.HorseRaceModel.sendHorseRaceCreateRoom(this.type, this.multi, this.mode, found, refused);
  }

  protected override cancel(): void {
    GameModules.SoundManager?.playMapBgm();
    super.cancel();
  }
}

const { cubicOut } = Ease;

export interface HorseRaceMatchGameView extends HorseRaceMatchGameViewSkin {}
/** All riders are there. The choice of horses follows by itself. */
export class HorseRaceMatchGameView extends BaseEuiView {
  static override IS_FULL = true;
  static override VIEW_POP_ANIMATION_SHOW = false;

  protected override OnOpen(): void {
    this.observe(HorseRaceMessageDef.HORSE_RACE_ON_ROOM_OTHER_ENTER, () => this.draw());
    this.draw();
    chain(this.matchSuccessImg, [
      [0, scale(4)],
      [7, scale(0.83), cubicOut],
      [5, scale(1.18)],
      [4, scale(1)],
    ]);
    for (const [i, slot] of this.slots.entries())
      chain(slot, [
        [0, { alpha: 0, scaleX: 0.7 }],
        [4 + 5 * i],
        [5, { alpha: 1, scaleX: 1.04 }, cubicOut],
        [3, { scaleX: 1 }],
      ]);
  }

  private get slots() {
    return [this.player1, this.player2, this.player3, this.player4];
  }

  private draw(): void {
    for (const [seat, slot] of this.slots.entries())
      slot.show(GameModules.HorseRaceModel.getPlayerInfoByIndex(seat), seat);
  }
}
