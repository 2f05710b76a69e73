/*
 * Shows the rewards of automatic throws as a scrolling row of cells that add up equal items.
 * `take` books a reward at once and lets its icon fly to the cell; the list is redrawn when the
 * icon lands. `reset` must run before the first `take` to create the empty cells.
 */
import { chain, FRAME } from '../../core/effects/chain';
import { FlyIconAnimHelper } from '../../core/effects/FlyIconAnimHelper';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { Component, type DisplayObject, Ease } from '../../engine';
import type { Stack } from '../../ui/rows';

interface Cell extends Stack {
  /** Plays the animation of an increase. */
  showRewardAni: boolean;
}

/** Number and width of the initial cells, all of them visible. */
const [CELLS, WIDTH, SEEN] = [7, 90, 630];
const FLYING = 60;
const [ms50, second60] = [50 / FRAME, 1 / 2];
const sized = (scale: number) => ({ scaleX: scale, scaleY: scale });

export interface KnifeRewardItemIcon extends KnifeRewardItemIconSkin {}
export class KnifeRewardItemIcon extends ItemRenderer<Cell> {
  protected override dataChanged(): void {
    const { id, count, showRewardAni } = this.data;
    this.itemIcon.visible = count > 0;
    if (count <= 0) return;
    this.itemIcon.data = { id, count, countAlwaysShow: true };
    if (!showRewardAni) return;
    // The flag lives in the cell data, so without clearing it each later redraw would repeat the
    // animation.
    this.data.showRewardAni = false;
    Object.assign(this.itemIcon, { alpha: 0, ...sized(0.5) });
    chain(this.itemIcon, [
      [ms50, { alpha: 1, ...sized(1.2) }, Ease.sineOut],
      [second60, sized(1.4)],
      [7 * second60, sized(1.47), Ease.sineOut],
      [5 * second60, sized(0.88), Ease.sineOut],
      [5 * second60, sized(1)],
    ]);
  }
}

export interface KnifeRewardStrip extends KnifeRewardStripSkin {}
/** Collects the rewards of automatic throws. */
export class KnifeRewardStrip extends Component {
  private cells: Cell[] = [];
  /** Rewards whose animation is running. Cleared by a reset. */
  private readonly flying = new Set<object>();

  reset(): void {
    // Icons still in the air find their entry gone when they land and do not redraw the new cells.
    this.flying.clear();
    this.cells = Array.from({ length: CELLS }, () => ({ id: 0, count: 0, showRewardAni: false }));
    this.itemList.updateData([...this.cells]);
    this.itemScroller.stopAnimation();
    this.itemList.scrollH = 0;
  }

  take({ id, count }: Stack, from: DisplayObject): void {
    // Cells fill from the left without gaps, so an item already present is found before the first
    // empty cell. With A and B stored, another A goes to 0 and C to 2; an eighth kind is appended.
    let at = this.cells.findIndex((cell) => !cell.count || cell.id === id);
    if (at < 0) at = this.cells.push({ id, count: 0, showRewardAni: false }) - 1;
    const cell = this.cells[at];
    // Indexes of the first and last cell in view, including partly visible ones: scrolled by 0
    // they are 0 and 6, by 45 they are 0 and 7.
    const [first, last] = [this.itemList.scrollH, this.itemList.scrollH + SEEN - 1].map((x) => Math.floor(x / WIDTH));
    const isSeen = first <= at && at <= last;
    // The sum is updated before the flight, so rewards of the same item that overlap in the air
    // are all counted.
    Object.assign(cell, { id, count: cell.count + count, showRewardAni: isSeen });
    const flight = {};
    this.flying.add(flight);
    // For a cell out of view the icon flies to the edge on that side.
    const place =
      at < first ? this.leftEdge : at > last ? this.rightEdge : (this.itemList.children[at] ?? this.rightEdge);
    const icon = {
      iconName: ResDataPath.GetImgByID(id),
      num: count,
      stack: Math.min(count, 10),
      width: FLYING,
      height: FLYING,
    };
    FlyIconAnimHelper.onePosToOtherPos(from, place, icon, null, () => {
      if (this.flying.delete(flight)) this.itemList.updateData([...this.cells]);
    });
  }
}
