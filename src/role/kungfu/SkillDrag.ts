/*
 * Implements dragging between skill cells with one shared copy. A touch selects the place and, if
 * it is open, adds stage listeners; the first move shows the copy, and the end restores the cell
 * and reports the drop.
 */
import { type Container, type Stage, TouchEvent } from '../../engine';
import { KungfuSkillCell } from './cells';

/** Lets the player carry a skill to another place. A copy of it follows his finger. */
export class SkillDrag {
  /** The place that is dragged; −1 when none is. */
  private place = -1;
  private readonly copy = new KungfuSkillCell();
  private stage: Stage | null = null;

  constructor(
    private readonly ground: Container,
    private readonly cells: readonly KungfuSkillCell[],
    private readonly choose: (place: number) => void,
    private readonly drop: (from: number, to: number) => void,
  ) {
    // The copy lies under the finger and must not catch the touches itself.
    this.copy.touchEnabled = false;
    cells.forEach((cell, place) => {
      cell.addEventListener(TouchEvent.BEGIN, () => this.begin(place), this);
    });
  }

  private begin(place: number): void {
    // Selection comes before the check, so locked skills can be chosen too. A second finger cannot
    // start another drag.
    this.choose(place);
    if (this.cells[place].isLocked || this.place >= 0) return;
    this.place = place;
    // Kept so that the listeners are removed from the stage they were added to.
    this.stage = this.ground.stage;
    this.stage?.addEventListener(TouchEvent.MOVE, this.move, this);
    this.stage?.addEventListener(TouchEvent.END, this.end, this);
    this.stage?.addEventListener(TouchEvent.CANCEL, this.end, this);
  }

  private move({ stageX, stageY }: TouchEvent): void {
    const cell = this.cells[this.place];
    // A plain tap has no move, so the copy stays off the stage and `end` finds no target.
    if (!this.copy.parent) {
      this.copy.data = cell.data;
      cell.alpha = 0;
      this.ground.addChild(this.copy);
    }
    const { x, y } = this.ground.globalToLocal(stageX, stageY);
    this.copy.x = x - cell.width / 2;
    this.copy.y = y - cell.height / 2;
  }

  /** The first other place that is open and less than a cell away takes the skill. */
  end(): void {
    if (this.place < 0) return;
    const { place: from, copy, cells } = this;
    const isNear = ({ x, y, width }: KungfuSkillCell) => Math.abs(x - copy.x) < width && Math.abs(y - copy.y) < width;
    const to = copy.parent ? cells.findIndex((cell, i) => i !== from && !cell.isLocked && isNear(cell)) : -1;
    cells[from].alpha = 1;
    copy.removeFromParent();
    for (const type of [TouchEvent.MOVE, TouchEvent.END, TouchEvent.CANCEL])
      this.stage?.removeEventListener(type, type === TouchEvent.MOVE ? this.move : this.end, this);
    // Cleared before `drop`, so the callback finds the drag finished.
    this.place = -1;
    if (to >= 0) this.drop(from, to);
  }
}
