import type { MapEntity } from '../../battle/entity/MapEntity';
import { GameMap } from '../../battle/map/GameMap';
import type { MapRaid } from '../../battle/map/MapRaid';
import { shade } from '../../battle/map/teams/MoveMember';
import { TimerManager } from '../../core/timers/TimerManager';
import { Container } from '../../engine';

const PERIOD_MS = 250;
/** Distances in px at which a figure covers another one behind it. */
const COVERED = { x: 70, y: 110 };
/** Share of the screen's width from which an object counts as a background. */
const BACKGROUND = 0.6;

/** Keeps the view of the player's own figure and of the buttons clear while others walk around. */
export class Crowd {
  constructor(private readonly raid: MapRaid) {}

  begin(): void {
    TimerManager.ins().doTimer(PERIOD_MS, 0, this.clear, this);
  }

  end(): void {
    TimerManager.ins().removeAll(this);
  }

  clear(): void {
    if (this.raid.IsBackground()) return;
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

  private isNameBelowButton(entity: MapEntity): boolean {
    const { m_Group: map } = GameMap;
    const stage = entity.stage!;
    const name = entity.getNamePart();
    // The texts are centred above the origin of the part.
    return [-0.4, 0, 0.4].some((part) => {
      const { x, y } = name.localToGlobal(name.width * part, -name.height / 2);
      const top = stage.touches.targetAt(x, y);
      // The shade behind a window is no button.
      if (!map || top.width > BACKGROUND * stage.width) return false;
      return !map.contains(top) && !(top instanceof Container && top.contains(map));
    });
  }
}
