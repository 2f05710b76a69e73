import { MessageCenter } from '../../core/bus/MessageCenter';
import type { ClassName } from '../../core/modules/registry';
import type { XY } from '../../core/random/MathUtils';
import { text } from '../../core/text/words';
import type { TouchEvent } from '../../engine';
import { closeWindow } from '../../ui/entries/questions';
import { openWindow } from '../../ui/windows';
import type { MapEntity } from '../entity/MapEntity';
import { GameMap } from '../map/GameMap';
import type { MapRaid } from '../map/MapRaid';
import { type BaseMiniMap, type MapPoint, Team } from './BaseMiniMap';

/** Options of a scene's mini maps. */
export interface SmallMapsOptions {
  /** Window with the large map. It opens when the small one is tapped, and closes with the scene. */
  window: ClassName;
  /** Events dispatched when the large map opens and closes; see `BigMapView`. */
  events: readonly [opened: string, closed: string];
  /** Scale of the small map, relative to px of the scene. */
  ratio: number;
  /** Number of frames between two updates. */
  pause?: number;
  /** Returns the map pictures. Called whenever a map is opened. */
  pictures(): MapPictures;
  /** Returns how a character is shown, or false to hide it. The user is always `Team.Own`. */
  point(entity: MapEntity, isLarge: boolean): Pick<MapPoint, 'team' | 'showIcon'> | false | undefined;
}

export interface MapPictures {
  small?: string;
  large?: string;
  /** Text id for the name of the area. */
  name?: number;
  /** Labels and icons on the large map, in scene coordinates. */
  labels?: readonly (XY & { text: number })[];
  icons?: readonly (XY & { res: string })[];
}

/** The ground of a scene in small: in a corner of the screen, and in a window where a tap sends the player somewhere. */
export class SmallMaps {
  private small: BaseMiniMap | undefined;
  private large: BaseMiniMap | undefined;
  private skipped = 0;
  /** Whether the player is walking to a position chosen on the map. */
  private _isFindingPath = false;

  constructor(
    private readonly scene: MapRaid,
    private readonly options: SmallMapsOptions,
  ) {}

  private get all(): BaseMiniMap[] {
    return [this.small, this.large].filter((map) => map !== undefined);
  }

  begin(): void {
    const [opened, closed] = this.options.events;
    MessageCenter.ins().addListener(opened, this.getBigMap, this);
    MessageCenter.ins().addListener(closed, this.resetBigMap, this);
  }

  end(): void {
    MessageCenter.ins().removeAll(this);
    if (this.large) closeWindow(this.options.window);
    this.resetBigMap();
  }

  /** Sets the small map. It belongs to a window, which removes it when it closes. */
  setMiniMap(map: BaseMiniMap | undefined): void {
    this.small = map;
    if (!map) return;
    const { window, ratio } = this.options;
    const { small = '', name = 0 } = this.options.pictures();
    map.initMap(small, GameMap.MAX_WIDTH, GameMap.MAX_HEIGHT, ratio, () => openWindow(window));
    map.setName(text(name));
  }

  private getBigMap(map: BaseMiniMap): void {
    const { MAX_WIDTH, MAX_HEIGHT } = GameMap;
    const { large = '', labels = [], icons = [] } = this.options.pictures();
    this.large = map;
    map.initMap(large, MAX_WIDTH, MAX_HEIGHT, map.width / MAX_WIDTH, (event) => this.onClickBigMap(event));
    for (const label of labels) map.putLabelOnMap(text(label.text), label);
    for (const icon of icons) map.putMonsterHeadIconOnMap(icon.res, icon);
    map.update(this.getMapShowData(true));
    if (this._isFindingPath) this.drawOn(map);
  }

  private resetBigMap(): void {
    this.large = undefined;
  }

  private onClickBigMap({ localX, localY }: TouchEvent): void {
    const ratio = this.large?.ratio ?? 1;
    if (this.scene.OnMapClick(localX / ratio, localY / ratio)) this.drawPath();
  }

  // ---- the player's path

  /** Shows the path until the player does something else. */
  drawPath(): void {
    this._isFindingPath = true;
    for (const map of this.all) this.drawOn(map);
  }

  /** Draws the remaining path in walking order. */
  private drawOn(map: BaseMiniMap): void {
    const role = this.scene.getMainRole();
    const team = this.scene.GetMyTeam();
    if (!role || !team) return;
    const turns = team.MAStar ?? (team.MLastNode ? [team.MLastNode] : []);
    map.setFindingPath(role.hashCode, role, turns.map(({ X, Y }) => GameMap.CellToPos(X, Y)).reverse());
  }

  clearPath(): void {
    this._isFindingPath = false;
    for (const map of this.all) map.clearFindingPath();
  }

  // ---- characters

  getMapShowData(isLarge = false): MapPoint[] {
    const own = this.scene.getMainRole();
    return [...this.scene.mEntityList.values()].flatMap((entity) => {
      const look = this.options.point(entity, isLarge);
      if (!look) return [];
      const { hashCode: uid, m_Info, x, y } = entity;
      return [{ uid, type: m_Info.type, pos: { x, y }, ...look, ...(entity === own && { team: Team.Own }) }];
    });
  }

  /** Updates the maps. The scene calls this every frame. */
  update(): void {
    if (++this.skipped < (this.options.pause ?? 1)) return;
    this.skipped = 0;
    this.small?.update(this.getMapShowData());
    this.large?.update(this.getMapShowData(true));
  }
}
