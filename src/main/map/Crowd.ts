import type { MapEntity } from '../../battle/entity/MapEntity';
import { GameMap } from '../../battle/map/GameMap';
import type { MapRaid } from '../../battle/map/MapRaid';
import { shade } from '../../battle/map/teams/MoveMember';
import { TimerManager } from '../../core/timers/TimerManager';
import { Button, Container, type DisplayObject, Rectangle } from '../../engine';

const PERIOD_MS = 250;
/** Buttons rarely move, and looking for them takes as long as drawing a frame. */
const BUTTONS_PERIOD_MS = 1000;
/** Distances in px at which a figure covers another one behind it. */
const COVERED = { x: 70, y: 110 };
/** Share of the screen's width from which an object that takes taps counts as a background. */
const BACKGROUND = 0.6;

/** Keeps the view of the player's own figure and of the buttons clear while others walk around. */
export class Crowd {
  /** Areas on the stage. */
  private buttons: Rectangle[] = [];

  constructor(private readonly raid: MapRaid) {}

  begin(): void {
    TimerManager.ins().doTimer(PERIOD_MS, 0, this.clear, this);
    TimerManager.ins().doTimer(BUTTONS_PERIOD_MS, 0, this.findButtons, this);
  }

  end(): void {
    TimerManager.ins().removeAll(this);
  }

  clear(): void {
    if (this.raid.IsBackground()) return;
    if (!this.buttons.length) this.findButtons();
    const own = this.raid.getMainRole();
    for (const entity of this.raid.mEntityList.values()) {
      if (!own || entity === own || !entity.visible || !entity.stage) continue;
      entity.showName(!this.isNameBelowButton(entity));
      if (entity.m_Info.type !== own.m_Info.type) continue;
      const [right, down] = [entity.x - own.x, entity.y - own.y];
      entity.isInTheWay = down > 0 && down < COVERED.y && Math.abs(right) < COVERED.x;
      shade(entity);
    }
  }

  private findButtons(): void {
    this.buttons = [];
    const { stage } = GameMap.m_Group ?? {};
    if (stage && !this.raid.IsBackground()) this.addButtons(stage, BACKGROUND * stage.width);
  }

  private addButtons(part: DisplayObject, maxWidth: number): void {
    if (!part.visible || part === GameMap.m_Group) return;
    // Cells of a list leave their taps to the list.
    const isButton = part instanceof Button || part.answersTaps || 'itemIndex' in part;
    if (isButton && part.width < maxWidth) this.buttons.push(areaOf(part, 0, 0, part.width, part.height));
    else if (part instanceof Container) for (const inner of part.children) this.addButtons(inner, maxWidth);
  }

  private isNameBelowButton(entity: MapEntity): boolean {
    const name = entity.getNamePart();
    // The texts are centred above the origin of the part.
    const area = areaOf(name, -name.width / 2, -name.height, name.width, name.height);
    return this.buttons.some((button) => button.intersects(area));
  }
}

function areaOf(part: DisplayObject, left: number, top: number, width: number, height: number): Rectangle {
  const { x, y } = part.localToGlobal(left, top);
  const end = part.localToGlobal(left + width, top + height);
  return new Rectangle(x, y, end.x - x, end.y - y);
}
