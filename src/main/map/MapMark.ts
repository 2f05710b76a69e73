import { IdleMapMark } from '../../battle/bubbles/IdleMapMark';
import { GameMap } from '../../battle/map/GameMap';
import type { MapRaid } from '../../battle/map/MapRaid';
import type { XY } from '../../core/random/MathUtils';

const OVER_HEAD = 18;

/** Marks the player's target position or character. */
export class MapMark {
  private readonly mapMark = new IdleMapMark();

  constructor(private readonly raid: MapRaid) {}

  /** Moves the mark to a character or position, or removes it. */
  OnUpdateMapMark(target?: string | XY): void {
    this.Clear();
    const entity = typeof target === 'string' ? this.raid.GetEntity(target) : undefined;
    if (entity) {
      this.mapMark.setPosition({ x: 0, y: entity.headTop - OVER_HEAD });
      entity.addChild(this.mapMark);
    } else if (typeof target === 'object') {
      this.mapMark.setPosition(target);
      GameMap.GetMap().mMapEntityView.AddDrop(this.mapMark);
    } else return;
    this.mapMark.PlayAnimIn();
  }

  /** Removes the mark from a character who leaves the map. */
  leave(handle: string): void {
    if (this.mapMark.parent === this.raid.GetEntity(handle)) this.Clear();
  }

  Clear(): void {
    this.mapMark.Clear();
  }
}
