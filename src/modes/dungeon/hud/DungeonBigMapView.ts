/*
 * Fills the large map window with the events and name of the shown floor and, while the player has
 * a box of his own, adds the bar of that box.
 */
import { BigMapView } from '../../../battle/overview/BigMapView';
import { text } from '../../../core/text/words';
import type { DungeonMapRaid } from '../map/DungeonMapRaid';
import { BIG_MAP_EVENTS, shownFloor } from '../map/DungeonMaps';
import { dungeonScene } from '../scene';

/** Large map of the floor. */
export class DungeonBigMapView extends BigMapView {
  protected override readonly events = BIG_MAP_EVENTS;
  protected override title = () => text(shownFloor()?.floorName ?? 0);

  protected override OnOpen(): void {
    super.OnOpen();
    this.showDigging();
  }

  /** Shows the progress of digging above the large map. */
  private showDigging(): void {
    const box = (dungeonScene() as DungeonMapRaid | undefined)?.ownBox;
    // Also ends here when no dungeon scene exists.
    if (!box) return;
    const bar = Object.assign(box.GetBar(), { horizontalCenter: 0, bottom: 36 });
    this.commonWin.addChild(bar);
    // Set after attaching, from the time currently stored in the box.
    box.ResetBarValue(bar, box.mBox.time);
  }
}
