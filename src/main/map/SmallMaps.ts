import { GameMap } from '../../battle/map/GameMap';
import type { BaseMiniMap, MapPoint } from '../../battle/overview/BaseMiniMap';
import type { MiniMap } from '../../battle/overview/MiniMap';
import { registry } from '../../core/modules/registry';
import { Util } from '../../core/util/Util';
import type { TouchEvent } from '../../engine';
import { openWindow } from '../../ui/neighbours';
import type { IdleMapRaid } from './IdleMapRaid';

const MINI_RATIO = 0.196;

/** The home ground in small: in the corner of the main screen, and in a window. */
export class SmallMaps {
  private bigMap: BaseMiniMap | undefined;

  constructor(private readonly raid: IdleMapRaid) {}

  private get miniMap(): MiniMap | undefined {
    const panel = registry.get('MainPanelHelper')?.getView() as { miniMap?: MiniMap } | undefined;
    return panel?.miniMap;
  }

  private get all(): BaseMiniMap[] {
    return [this.miniMap, this.bigMap].filter((map) => map !== undefined);
  }

  showMiniMap(): void {
    const { scene, MAX_WIDTH, MAX_HEIGHT } = GameMap;
    const open = () => void openWindow('MainPanelBigMapView');
    this.miniMap?.initMap(scene?.miniMap ?? '', MAX_WIDTH, MAX_HEIGHT, MINI_RATIO, open);
    this.miniMap?.setName(Util.ConvertLanguageToText(scene?.mapName ?? 0));
  }

  getBigMap(map: BaseMiniMap): void {
    const { scene, MAX_WIDTH, MAX_HEIGHT } = GameMap;
    this.bigMap = map;
    map.initMap(scene?.bmMap ?? '', MAX_WIDTH, MAX_HEIGHT, map.width / MAX_WIDTH, (event) => this.onClickBigMap(event));
  }

  resetBigMap(): void {
    this.bigMap = undefined;
  }

  /** A tap on the big map sends the player there. */
  private onClickBigMap({ localX, localY }: TouchEvent): void {
    const ratio = this.bigMap?.ratio ?? 1;
    const role = this.raid.getMainRole();
    if (!role || !this.raid.OnMapClick(localX / ratio, localY / ratio)) return;
    const way = this.raid.GetMyTeam()?.wayLeft ?? [];
    for (const map of this.all) map.setFindingPath(role.hashCode, role, way);
  }

  clearPath(): void {
    for (const map of this.all) map.clearFindingPath();
  }

  update(points: MapPoint[]): void {
    for (const map of this.all) map.update(points);
  }
}
