/*
 * Offers two ways into an unranked race: a search for players, or a room for friends. The search
 * window opens at once and sends its own request, whereas the window of a friend room opens
 * through `entered`, after the request has succeeded.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { tip } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { openWindow } from '../../../ui/windows';
import { HorseRaceCreateRoomType, HorseRaceRoomMode } from '../consts';

const SIX_DIGITS = 20075033; // 请输入六位房间号

export interface HorseRaceSelectItemModeView extends HorseRaceSelectItemModeViewSkin {}
/** Choice between casual races with and without effect cards. */
export class HorseRaceSelectItemModeView extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    // Builds the handler for one mode. The stake is fixed at 1 here.
    const look = (mode: HorseRaceRoomMode) => () => {
      openWindow('HorseRaceMatchingView', HorseRaceCreateRoomType.MATCH, 1, mode);
      this.CloseSelf();
    };
    this._AddClick(this.normalGp, look(HorseRaceRoomMode.NORMAL));
    this._AddClick(this.itemGp, look(HorseRaceRoomMode.ITEM));
  }
}

export interface HorseRaceSelectModeView extends HorseRaceSelectModeViewSkin {}
/** Opens a room for friends, or enters one by its number. */
export class HorseRaceSelectModeView extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.createGp, this.create);
    this._AddClick(this.enterGp, this.enter);
  }

  /**
   * An arrow function keeps `this` when the model calls it later. The player may have closed the
   * menu by then, hence the check.
   */
  private readonly entered = (): void => {
    openWindow('HorseRaceFriendMatchView');
    if (this.isShow()) this.CloseSelf();
  };

  private create(): void {
    const { NORMAL } = HorseRaceCreateRoomType;
    GameModules.HorseRaceModel.sendHorseRaceCreateRoom(NORMAL, 0, HorseRaceRoomMode.NORMAL, this.entered);
  }

  private enter(): void {
    const number = this.roomIdInput.text.trim();
    // Exactly six digits pass, so 12345 gets the tip. `Number` drops leading zeros: 012345 is sent
    // as 12345.
    if (/^\d{6}$/.test(number)) GameModules.HorseRaceModel.sendHorseRaceEnterRoom(Number(number), this.entered);
    else tip(SIX_DIGITS);
  }
}
