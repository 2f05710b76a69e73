import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { BaseView } from '../../../core/view/BaseView';
import type { Label } from '../../../engine';
import { ActivityVortexFishData } from '../ActivityVortexFishData';

const LEFT = 30035869; // 剩余{0}次

/** Base of the mini games. `records` of the event has the number of plays left. */
export abstract class GamePage extends BaseView {
  /** Key of the game in `records`. */
  protected abstract game: number;
  declare leftLabel: Label;
  /** Number of plays that the label shows. */
  private shownPlays = 0;

  protected get mActivityData(): ActivityVortexFishData | null {
    return ActivityVortexFishData.getActivityData();
  }

  protected get plays(): number {
    return this.mActivityData?.getRecordsCount(this.game) ?? 0;
  }

  protected override OnOpen(): void {
    this.observe(`${MessageDef.VORTEX_ACTIVITY_GAME_FINISH}${this.game}`, this.finished);
    // A cast can bring another play. A used one disappears at the end of its animation.
    this.observe(`${MessageDef.ACTIVITY_INFO_UPDATE_TYPE}33`, () => this.plays > this.shownPlays && this.showLeft());
  }

  /** The server has ended a play. */
  protected abstract finished(): void;

  protected showLeft(): void {
    this.shownPlays = this.plays;
    this.leftLabel.text = text(LEFT, this.shownPlays);
    if (!this.shownPlays) dispatch(MessageDef.FISH_ACTIVITY_EVENT_END_UPDATE);
  }

  protected sound(name: string): void {
    GameModules.SoundManager?.PlayEffect(`${name}_mp3`);
  }
}
