import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import type { Rows } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import { MathUtils, type XY } from '../../core/random/MathUtils';
import { type Container, type DisplayObject, Ease, Event, frame, Group, Tween } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { isOpen, windowOf } from '../../ui/windows';
import type { GameMapData } from '../raid/RaidMgr';
import { safeAreas } from './Camera';
import type { MapClouds } from './CloudView';
import { Const1, grid, pf } from './ground';
import { MapView } from './MapView';
import { loadMapFiles, type MapFile, type PatrolPath, readMap } from './mapFile';
import type { GridPoint } from './paths/MapCellBase';
import { timePatrol } from './patrol';

declare module '../../core/config/rows' {
  interface TableColumns {
    'battle/map/GameMap': {
      SceneConfig?: Record<number, SceneRow>;
    };
  }
}

export interface SceneRow {
  mapfilename: string;
  mapBgm?: string;
  mapCloud?: MapClouds;
  /** The map in small: for the corner of the screen, and for a window. */
  miniMap?: string;
  bmMap?: string;
  mapName?: number;
  /** Background of fights on this map, and behind the boss that can be summoned. */
  battleName?: string;
  mapBossBg?: string;
}

/** The members of a fight scene that other code uses. */
export interface BattleScene {
  AddDisplayObject(object: DisplayObject, layer: string): void;
}

const RANDOM_TRIES = 6;
/** Default tile size and zoom of maps that do not define them. */
const TILE = 512;
const NEAR = 1.25;
const AWAY = 0.8;
/** Zoom on a point of the map. */
const AT_POINT = 1.2;
/** Distance in px by which a map moves down when it zooms out for a fight. */
const SINK = 180;

const scenes = (): Rows<SceneRow> => GameModules.Config.SceneConfig ?? {};

/** The current map: its terrain, its size and the layer that draws it. There is only one. */
export class GameMap {
  static readonly CRIT_SHAKE = [6, 60, 3];
  /** Marks the city, which is never the current map. */
  static readonly TYPE_ID_CITY = 100101;
  static readonly CELL_SIZE = 64;
  static readonly mapConfig = new Map<string, MapFile>();
  static readonly grid = grid;
  static readonly pf = pf;

  static MAX_WIDTH = 0;
  static MAX_HEIGHT = 0;
  static COL_W = 0;
  static ROW_H = 0;
  static chunkw = TILE;
  static chunkh = TILE;
  static scalechunk = TILE;
  static scale = 0;
  static animBorns: NonNullable<MapFile['animBorns']> = [];
  static mPath: (PatrolPath | null)[] = [];
  static mapCloud: MapClouds | undefined;
  static battleName = '';
  static mapBgm = '';

  /** The current map with the entry position, and the previous one. */
  static fubenID = 0;
  static fbType = 0;
  static mapX = 0;
  static mapY = 0;
  static oldFbId = 0;
  static oldFbType = 0;

  static viewPortWidth = 0;
  static viewPortHeight = 0;
  static isFocus = false;
  static m_Group: Group | undefined;
  private static parent: Container | undefined;
  private static m_MapLayer: MapView | undefined;
  private static m_BattleView: BattleScene | null = null;

  // ---- map data

  /** Loads the ground of all maps. */
  static InitMapData(): Promise<void> {
    return loadMapFiles(scenes(), GameMap.mapConfig, readMap);
  }

  static GetMapConfig(file: string): MapFile | undefined {
    return GameMap.mapConfig.get(file);
  }

  /** Shows the map in a group. */
  static Init(parent: Container): void {
    if (!parent.width || !parent.height) console.warn('地图父节点没有加载完');
    const before = GameMap.m_Group;
    const isSameWindow = before?.parent === parent;
    // The map of the previous call has not arrived yet.
    if (isSameWindow && !GameMap.m_MapLayer?.mapId) return;
    GameMap.parent?.removeEventListener(Event.RESIZE, GameMap.onResize, GameMap);
    GameMap.parent = parent;
    GameMap.viewPortWidth = parent.width || AppInfo.minWidth;
    GameMap.viewPortHeight = parent.height || AppInfo.minHeight;
    GameMap.m_Group = Object.assign(new Group(), { name: 'loot', layout: null });
    GameMap.m_MapLayer = new MapView();
    GameMap.m_Group.addChild(GameMap.m_MapLayer);
    parent.addChildAt(GameMap.m_Group, isSameWindow ? parent.getChildIndex(before) + 1 : 0);
    if (isSameWindow) {
      // The previous map stays visible until the new one is loaded. Otherwise the screen would be black.
      before.touchChildren = false;
      GameMap.m_MapLayer._mapImage.whenShown(() => before.removeFromParent());
    } else before?.removeFromParent();
    parent.addEventListener(Event.RESIZE, GameMap.onResize, GameMap);
    GameMap.isFocus = false;
    frame.afterRender(() => {
      console.log('渲染完');
      GameMap.onResize();
    }, GameMap);
    MessageCenter.ins().addListener(MessageDef.MAP_ROLE_TAKE_ACTION, GameMap.OutFocus, GameMap);
  }

  /** Moves the map with all characters to another group. */
  static moveTo(parent: Container): void {
    GameMap.parent?.removeEventListener(Event.RESIZE, GameMap.onResize, GameMap);
    GameMap.parent = parent;
    if (GameMap.m_Group) parent.addChildAt(GameMap.m_Group, 0);
    parent.addEventListener(Event.RESIZE, GameMap.onResize, GameMap);
    frame.afterRender(() => GameMap.onResize(), GameMap);
  }

  /** Called when the size of the map's window has changed. Keeps the visible section. */
  static onResize(): void {
    const { parent, m_MapLayer } = GameMap;
    if (!parent || !m_MapLayer || !parent.width || !parent.height) return;
    if (parent.width === GameMap.viewPortWidth && parent.height === GameMap.viewPortHeight) return;
    GameMap.viewPortWidth = parent.width;
    GameMap.viewPortHeight = parent.height;
    const role = GameModules.RaidMgr.mMapRaid?.GetLookAtRole();
    if (m_MapLayer.mapId) m_MapLayer.UpdatePos(role?.x ?? GameMap.mapX, role?.y ?? GameMap.mapY, 0, true);
  }

  static GetMap(): MapView {
    return GameMap.m_MapLayer!;
  }

  // ---- change the map

  static parser({ fubenID, fbType, mapX = 0, mapY = 0 }: GameMapData): void {
    const { fubenID: oldFbId, fbType: oldFbType } = GameMap;
    Object.assign(GameMap, { oldFbId, oldFbType, fubenID, fbType, mapX, mapY });
  }

  /** Shows the scene of the current map, if it is not shown already. */
  static UpdateScene(): void {
    const id = GameModules.RaidMgr.GetSceneId();
    const layer = GameMap.m_MapLayer;
    if (!id || layer?.mapId === id) return;
    const scene = scenes()[id];
    const file = scene && GameMap.GetMapConfig(scene.mapfilename);
    if (!file) {
      console.log('地图资源读取异常:', scene?.mapfilename);
      return;
    }
    const { mapCloud, battleName = '', mapBgm = '' } = scene;
    Object.assign(GameMap, { mapCloud, battleName, mapBgm });
    GameMap.parserBytes(file);
    GameMap.calPathTime();
    layer?.ChangeMap(id, scene.mapfilename);
    // If a fight has its own music, the music of the map starts when the fight ends.
    if (!GameModules.RaidMgr.mBattleRaid?.getBgm()) GameModules.SoundManager?.mapLoaded();
  }

  static parserBytes(file: MapFile): void {
    const { width, height, realWidth, realHeight, blockw, blockh, datas = [] } = file;
    const { chunkw = TILE, chunkh = TILE, scalechunk = TILE, scale = 0, animBorns = [], path = [] } = file;
    Object.assign(GameMap, { MAX_WIDTH: width, MAX_HEIGHT: height, COL_W: realWidth, ROW_H: realHeight });
    Object.assign(GameMap, { chunkw, chunkh, scalechunk, scale, animBorns, mPath: path });
    grid.initGrid(realHeight, realWidth, datas, blockw, blockh);
    pf.initFromMap(grid);
  }

  static calPathTime(): void {
    for (const path of GameMap.mPath) if (path) timePatrol(path);
  }

  /** Table row of the displayed map. */
  static get scene(): SceneRow | undefined {
    return scenes()[GameModules.RaidMgr.GetSceneId()];
  }

  // ---- cells

  static PosToCell(x: number, y: number): GridPoint {
    return { X: Const1.PixelToPosx(x), Y: Const1.PixelToPosy(y) };
  }

  static CellToPos(x: number, y: number): XY {
    return { x: Const1.PosToPixelx(x), y: Const1.PosToPixely(y) };
  }

  static CheckBound = (x: number, y: number): boolean => grid.contains(x, y);
  static checkWalkable = (x: number, y: number): boolean => grid.isWalkableTile(x, y);
  /** Whether characters are semi-transparent in this cell. */
  static checkAlpha = (x: number, y: number): boolean => grid.IsHide(x, y);
  static IsSafeArea = (x: number, y: number): boolean => grid.IsSafeArea(x, y);
  static IsPrisonArea = (x: number, y: number): boolean => grid.IsPrisonArea(x, y);
  static getChunkStatus = (x: number, y: number): number => grid.getNode(x, y);
  static getChunkStatusUseRealPos = (x: number, y: number): number =>
    grid.getNode(Const1.PixelToPosx(x), Const1.PixelToPosy(y));
  /** Whether a fight between two cells is possible. */
  static checkSameSide = (x1: number, y1: number, x2: number, y2: number): boolean =>
    grid.getNodeSide(x1, y1) === grid.getNodeSide(x2, y2);

  /** A random free cell near another one; that cell itself if there is none. */
  static GetRandomPos(cx: number, cy: number, rx: number, ry: number, out: XY = { x: 0, y: 0 }): XY {
    const { limitInteger } = MathUtils;
    for (let i = 0; i < RANDOM_TRIES; i++) {
      const [x, y] = [limitInteger(cx - rx, cx + rx), limitInteger(cy - ry, cy + ry)];
      if (GameMap.checkWalkable(x, y)) return Object.assign(out, { x, y });
    }
    return Object.assign(out, { x: cx, y: cy });
  }

  // ---- camera

  /** Zooms in: on the centre of the screen, or on a point of the map, which moves there. */
  static InFocus(point?: XY): void {
    if (GameMap.isFocus) return;
    GameMap.isFocus = true;
    const { m_MapLayer, viewPortWidth: w, viewPortHeight: h } = GameMap;
    if (!point || !m_MapLayer) GameMap.zoom(NEAR, 1000);
    else
      GameMap.zoomInside(AT_POINT, 1000, {
        x: w / 2 - AT_POINT * (m_MapLayer.x + point.x),
        y: h / 2 - AT_POINT * (m_MapLayer.y + point.y),
      });
  }

  static OutFocus(): void {
    if (!GameMap.isFocus) return;
    GameMap.isFocus = false;
    GameMap.zoom(1, 1000);
  }

  /** Zooms out for a fight in front of the map. */
  static playScreenTapAnim(): void {
    const { viewPortWidth: w, viewPortHeight: h } = GameMap;
    GameMap.zoomInside(AWAY, 300, { x: ((1 - AWAY) * w) / 2, y: ((1 - AWAY) * h) / 2 + SINK });
  }

  static playBackScreenTapAnim(): void {
    GameMap.zoom(1, 300);
  }

  /** Zooms and moves the map. Near its edges it moves less, so that nothing outside the map becomes visible. */
  private static zoomInside(scale: number, time: number, wanted: XY): void {
    const { m_MapLayer, viewPortWidth: w, viewPortHeight: h, MAX_WIDTH, MAX_HEIGHT } = GameMap;
    if (!m_MapLayer) return;
    const [above, below] = safeAreas(m_MapLayer);
    const fill = (wanted: number, start: number, size: number, from: number, to: number) =>
      Math.min(from - scale * start, Math.max(wanted, to - scale * (start + size)));
    const x = fill(wanted.x, m_MapLayer.x, MAX_WIDTH, 0, w);
    const y = fill(wanted.y, m_MapLayer.y, MAX_HEIGHT, -above, h + below);
    GameMap.zoom(scale, time, x, y);
  }

  private static zoom(
    scale: number,
    time: number,
    x = ((1 - scale) * GameMap.viewPortWidth) / 2,
    y = ((1 - scale) * GameMap.viewPortHeight) / 2,
  ): void {
    const { m_Group } = GameMap;
    if (m_Group) Tween.get(m_Group, { override: true }).to({ scaleX: scale, scaleY: scale, x, y }, time, Ease.cubicOut);
  }

  // ---- fight in front of the map

  static setBattleWin(view: BattleScene | null): void {
    GameMap.m_BattleView = view;
  }

  static GetBattleView(): BattleScene | null {
    return GameMap.m_BattleView;
  }

  static AddBattleEntity(object: DisplayObject, layer: string): void {
    GameMap.m_BattleView?.AddDisplayObject(object, layer);
  }

  static getBattleSpeed(): number {
    return GameModules.RaidMgr.mBattleRaid?.GetSpeed() ?? 1;
  }

  /** Ends the fight and closes its windows. */
  static onExitBattle(): void {
    const { RaidMgr, ViewManager } = GameModules;
    RaidMgr.ClearBattleRaid();
    if (isOpen('BattleSkillDetail')) ViewManager.close(windowOf('BattleSkillDetail')!);
  }
}
