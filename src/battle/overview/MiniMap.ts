/*
 * Keeps the player in the middle of a round window by shifting the whole map on each update. The
 * window group is clipped, by a shader or a mask, while the content group moves. Taps are taken by
 * a separate touch group, so the content is closed to touches.
 */
import { UIUtils } from '../../core/ui/UIUtils';
import type { TouchEvent } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { BaseMiniMap, type MapPoint, Team } from './BaseMiniMap';

export interface MiniMap extends Omit<MiniMapSkin, keyof BaseMiniMapSkin> {}
/** The round map in the corner of the screen, with the player in its centre. A tap opens the large map. */
export class MiniMap extends BaseMiniMap {
  private onTap: ((event: TouchEvent) => void) | undefined;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.touchGr.addClickEvent((event: TouchEvent) => this.onTap?.(event));
    const { width, height } = this.mapMask;
    this.mapMask.visible = !AppInfo.params.shaderMask;
    if (AppInfo.params.shaderMask) UIUtils.showCircleMask(this.windowGroup, width / 2, width / 2, height / 2);
    else this.windowGroup.mask = this.mapMask;
  }

  override initMap(
    picture: string,
    width: number,
    height: number,
    ratio: number,
    onTap?: (event: TouchEvent) => void,
  ): void {
    super.initMap(picture, width, height, ratio);
    this.contentGroup.touchEnabled = this.contentGroup.touchChildren = false;
    this.onTap = onTap;
  }

  override update(entries: readonly MapPoint[]): void {
    super.update(entries);
    const own = entries.find(({ team }) => team === Team.Own);
    // Without an entry for the player, the map stays where it was.
    if (!own) return;
    // With a window 120 wide, ratio 0.1 and the player at x 500, the content moves to 60 - 50 =
    // 10, which puts the dot at 60.
    this.contentGroup.x = this.windowGroup.width / 2 - own.pos.x * this.ratio;
    this.contentGroup.y = this.windowGroup.height / 2 - own.pos.y * this.ratio;
  }
}
