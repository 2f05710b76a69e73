import { EntityType } from '../../../battle/entity/BattleEntityData';
import type { MapEntity } from '../../../battle/entity/MapEntity';
import { GameMap } from '../../../battle/map/GameMap';
import type { MapRaid } from '../../../battle/map/MapRaid';
import type { BaseMiniMap, MapPoint, Team } from '../../../battle/overview/BaseMiniMap';
import type { MiniMap } from '../../../battle/overview/MiniMap';
import { MessageCenter } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { text } from '../../../core/text/words';
import type { TouchEvent } from '../../../engine';
import { openWindow } from '../../../ui/windows';
import type { DungeonFloor } from '../tables';

/** So many pictures lie between two looks at where everybody is. */
const MAP_UPDATE_TIME = 10;
/** How large the small map shows the floor. */
const RATIO = 0.0966;
const HUNTED = 'syt_bm_tj';
const BIG_MAP = 'DungeonBigMapView';
const BEASTS = new Set([EntityType.Pet, EntityType.Monster, EntityType.DungeonBoss]);

/** The floor in small: in the corner of the screen, and in a window. */
export class DungeonMaps {
  private miniMap: MiniMap | undefined;
  private _bigMap: BaseMiniMap | undefined;
  private mapUpdateInterval = 0;
  private _isFindingPath = false;

  constructor(private readonly scene: MapRaid) {}

  private get floor(): DungeonFloor | undefined {
    return GameModules.Config.DungeonFloorConfig?.[GameModules.DungeonRaidModel.getCurFloor()];
  }

  private get all(): BaseMiniMap[] {
    return [this.miniMap, this._bigMap].filter((map) => map !== undefined);
  }

  begin(): void {
    MessageCenter.ins().addListener(MessageDef.DUNGEON_MAPVIEW_OPEN, this.getBigMap, this);
    MessageCenter.ins().addListener(MessageDef.DUNGEON_MAPVIEW_CLOSE, this.resetBigMap, this);
  }

  /** The window over the map brings its own small map. */
  setMiniMap(map: MiniMap | undefined): void {
    this.miniMap = map;
    if (!map) return;
    const open = () => registry.has(BIG_MAP) && void openWindow(BIG_MAP);
    map.initMap(this.floor?.miniMapRes ?? '', GameMap.MAX_WIDTH, GameMap.MAX_HEIGHT, RATIO, open);
    map.setName(text(this.floor?.floorName ?? 0));
  }

  private getBigMap(map: BaseMiniMap): void {
    const { bigMapRes = '', mapLabelPosition = [], mapIconPosition = [] } = this.floor ?? {};
    this._bigMap = map;
    const ratio = map.width / GameMap.MAX_WIDTH;
    map.initMap(bigMapRes, GameMap.MAX_WIDTH, GameMap.MAX_HEIGHT, ratio, (event) => this.onClickBigMap(event));
    for (const { text: words, ...place } of mapLabelPosition) map.putLabelOnMap(text(words), place);
    for (const { res, ...place } of mapIconPosition) map.putMonsterHeadIconOnMap(res, place);
    map.update(this.getMapShowData());
    if (this._isFindingPath) this.drawOn(map);
  }

  private resetBigMap(): void {
    this._bigMap = undefined;
  }

  /** A tap on the large map sends the player there. */
  private onClickBigMap({ localX, localY }: TouchEvent): void {
    const ratio = this._bigMap?.ratio ?? 1;
    if (this.scene.OnMapClick(localX / ratio, localY / ratio)) this.drawPath();
  }

  drawPath(): void {
    this._isFindingPath = true;
    for (const map of this.all) this.drawOn(map);
  }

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

  // ---- who is where

  private pointOf(entity: MapEntity): MapPoint {
    const { type, pkValue = 0 } = entity.m_Info;
    const isHunted = pkValue >= (GameModules.Config.DungeonBaseConfig?.sinBoardThreshold ?? Number.POSITIVE_INFINITY);
    const team = entity === this.scene.getMainRole() ? 1 : 2;
    return {
      uid: entity.hashCode,
      team: team as Team,
      type,
      pos: { x: entity.x, y: entity.y },
      ...(isHunted && { showIcon: HUNTED }),
    };
  }

  /** Everybody but beasts. */
  getMapShowData(): MapPoint[] {
    const shown = [...this.scene.mEntityList.values()].filter(
      ({ m_Info, visible }) => visible && !BEASTS.has(m_Info.type),
    );
    return shown.map((entity) => this.pointOf(entity));
  }

  update(): void {
    if (++this.mapUpdateInterval < MAP_UPDATE_TIME) return;
    this.mapUpdateInterval = 0;
    if (!this.all.length) return;
    const points = this.getMapShowData();
    for (const map of this.all) map.update(points);
  }
}
