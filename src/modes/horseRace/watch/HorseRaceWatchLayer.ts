/*
 * Sets up the parts above a race by the viewer's role and the type of the room. The caller of
 * `show` passes its window, which is kept for the return button.
 */
import { GameModules } from '../../../core/modules/GameModules';
import type { BaseEuiView } from '../../../core/view/BaseEuiView';
import { Component } from '../../../engine';
import { askToLeave } from '../choice/spectators';
import { HorseRaceCreateRoomType } from '../consts';

export interface HorseRaceWatchLayer extends HorseRaceWatchLayerSkin {}
/** Layer above a race: cheers, the list of spectators, and the choice of the rider to watch. */
export class HorseRaceWatchLayer extends Component {
  private window: BaseEuiView | null = null;

  protected override childrenCreated(): void {
    super.childrenCreated();
    // Does nothing until `show` has stored a window.
    this.spectorReturnBtn.addClickEvent(() => this.window && askToLeave(this.window));
  }

  show(window: BaseEuiView): void {
    const { isSpector, roomInfo } = GameModules.HorseRaceModel;
    this.window = window;
    this.watchGp.visible = isSpector;
    // Depends on the room type alone, so the list can also appear for someone who is not a
    // spectator.
    this.spectators.visible = roomInfo?.type === HorseRaceCreateRoomType.NORMAL;
    this.spectators.updateUI();
    if (isSpector) this.bottomSpector.showFor({ canSwitch: true, canCheer: true });
  }
}
