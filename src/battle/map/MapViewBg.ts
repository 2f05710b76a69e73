/*
 * Shows one map picture at a time as tiles around the visible part, and limits how many earlier
 * previews stay loaded. A new picture is set up by initThumbnail, then updateHDMap selects the
 * tiles as the map scrolls.
 */
import type { XY } from '../../core/random/MathUtils';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { resources } from '../../engine';
import { GameMap } from './GameMap';
import { TiledGround } from './TiledGround';

/** Number of previous map pictures kept in memory. */
const REMEMBERED = 3;

/** Background picture of the map. Receives the taps. */
export class MapViewBg extends TiledGround {
  override touchEnabled = true;
  private m_ThumbList: string[] = [];

  initThumbnail(width: number, height: number, mapName: string): void {
    if (this.mapName === mapName) return;
    this.remember(this.mapName);
    const { scale, chunkw, scalechunk } = GameMap;
    // A scale of 50 enlarges the group by 2; zero or none leaves it at 1.
    this.mGroup.scaleX = this.mGroup.scaleY = scale ? 100 / scale : 1;
    this.showMap(mapName, width, height, chunkw, scalechunk);
  }

  private remember(mapName: string): void {
    if (!mapName) return;
    const url = ResDataPath.GetMapPreviewPath(mapName);
    // Latest first, without duplicates: leaving D with [C, B, A] gives [D, C, B], and A is
    // destroyed.
    this.m_ThumbList = [url, ...this.m_ThumbList.filter((other) => other !== url)];
    for (const old of this.m_ThumbList.splice(REMEMBERED)) resources.destroy(old);
  }

  protected override onThumbnail(): void {
    super.onThumbnail();
    // Negated because updateHDMap negates again, so the tiles are redrawn for the last offset.
    this.updateHDMap({ x: -this.lastUpdateX, y: -this.lastUpdateY }, true);
  }

  /** `view` is the position of the map in its window. */
  updateHDMap({ x, y }: XY, force = false): void {
    this.showTiles(-x, -y, GameMap.viewPortWidth, GameMap.viewPortHeight, force);
  }
}
