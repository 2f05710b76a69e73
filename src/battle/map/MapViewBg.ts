import type { XY } from '../../core/random/MathUtils';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { TimerManager } from '../../core/timers/TimerManager';
import { Event, resources } from '../../engine';
import { GameMap } from './GameMap';
import { TiledGround } from './TiledGround';

/** Number of previous map pictures kept in memory. */
const REMEMBERED = 3;
/** Maximum waiting time for the picture of a map in ms. */
const PATIENCE = 4000;

/** Background picture of the map. Receives the taps. */
export class MapViewBg extends TiledGround {
  override touchEnabled = true;
  private m_ThumbList: string[] = [];

  initThumbnail(width: number, height: number, mapName: string): void {
    if (this.mapName === mapName) return;
    this.remember(this.mapName);
    const { scale, chunkw, scalechunk } = GameMap;
    this.mGroup.scaleX = this.mGroup.scaleY = scale ? 100 / scale : 1;
    this.showMap(mapName, width, height, chunkw, scalechunk);
  }

  private remember(mapName: string): void {
    if (!mapName) return;
    const url = ResDataPath.GetMapPreviewPath(mapName);
    this.m_ThumbList = [url, ...this.m_ThumbList.filter((other) => other !== url)];
    for (const old of this.m_ThumbList.splice(REMEMBERED)) resources.destroy(old);
  }

  /** Calls `done` when the picture of the current map is visible. Until then, the previous map is shown. */
  whenShown(done: () => void): void {
    if (this.isThumbnailComplete) {
      done();
      return;
    }
    const shown = (): void => {
      this.thumbnail.removeEventListener(Event.COMPLETE, shown, this);
      TimerManager.ins().remove(shown, this);
      done();
    };
    this.thumbnail.addEventListener(Event.COMPLETE, shown, this);
    TimerManager.ins().doTimer(PATIENCE, 1, shown, this);
  }

  protected override onThumbnail(): void {
    super.onThumbnail();
    this.updateHDMap({ x: -this.lastUpdateX, y: -this.lastUpdateY }, true);
  }

  /** `view` is the position of the map in its window. */
  updateHDMap({ x, y }: XY, force = false): void {
    this.showTiles(-x, -y, GameMap.viewPortWidth, GameMap.viewPortHeight, force);
  }
}
