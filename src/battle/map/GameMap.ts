import { GameModules } from '../../core/modules/GameModules';
import { type Container, Ease, Group, resources, Tween } from '../../engine';
import type { GameMapData } from '../raid/RaidMgr';
import type { MapClouds } from './CloudView';
import { MapGrid } from './MapGrid';
import { MapView } from './MapView';
import { findPath, type GridPoint } from './pathFinding';

/** A map, as its editor saves it. */
export interface MapFile {
  width: number;
  height: number;
  realWidth: number;
  realHeight: number;
  blockw: number;
  blockh: number;
  datas?: number[];
  chunkw?: number;
  scale?: number;
  /** Where creatures are born. */
  animBorns?: { id: number; x: number; y: number }[];
}

export interface SceneRow {
  mapfilename: string;
  mapBgm?: string;
  mapCloud?: MapClouds;
  /** The map in small: for the corner of the screen, and for a window. */
  miniMap?: string;
  bmMap?: string;
  mapName?: number;
  /** The ground of fights on this map. */
  battleName?: string;
}

const RANDOM_TRIES = 6;
const scenes = (): Record<number, SceneRow> =>
  (GameModules.Config as { SceneConfig?: Record<number, SceneRow> }).SceneConfig ?? {};
const maps = (): Record<number, { sceneId?: number }> =>
  (GameModules.Config as { MapConfig?: Record<number, { sceneId?: number }> }).MapConfig ?? {};
const whole = (from: number, to: number): number => Math.floor(from + Math.random() * (to - from + 1));

/** The map that is shown: its ground, its size and the layer that draws it. */
export class GameMap {
  private static readonly mapConfig = new Map<string, MapFile>();
  static readonly grid = new MapGrid();
  static MAX_WIDTH = 0;
  static MAX_HEIGHT = 0;
  static animBorns: NonNullable<MapFile['animBorns']> = [];
  static viewPortWidth = 0;
  static viewPortHeight = 0;
  static fubenID = 0;
  static fbType = 0;
  static mapX = 0;
  static mapY = 0;
  static isFocus = false;
  private static m_Group: Group | undefined;
  private static m_MapLayer: MapView | undefined;

  /** Loads what all maps are like. */
  static async InitMapData(): Promise<void> {
    for (const { mapfilename } of Object.values(scenes())) {
      const name = `${mapfilename}/mdata`;
      if (!resources.has(name)) continue;
      const text = await resources.tryLoad(name);
      if (text) GameMap.mapConfig.set(mapfilename, JSON.parse(text));
      else console.log('地图资源读取异常:', mapfilename);
    }
  }

  /** Shows the map inside a group. */
  static Init(parent: Container): void {
    GameMap.m_Group?.removeFromParent();
    GameMap.viewPortWidth = parent.width;
    GameMap.viewPortHeight = parent.height;
    GameMap.m_Group = new Group();
    GameMap.m_Group.name = 'loot';
    GameMap.m_MapLayer = new MapView();
    GameMap.m_Group.addChild(GameMap.m_MapLayer);
    parent.addChildAt(GameMap.m_Group, 0);
  }

  static GetMap(): MapView {
    return GameMap.m_MapLayer!;
  }

  static parser({ fubenID, fbType, mapX, mapY }: GameMapData): void {
    Object.assign(GameMap, { fubenID, fbType, mapX, mapY });
  }

  /** Takes over the ground of the map that was entered. */
  static UpdateScene(): void {
    const { scene } = GameMap;
    const file = scene && GameMap.mapConfig.get(scene.mapfilename);
    if (!file) {
      console.log('地图资源读取异常:', scene?.mapfilename);
      return;
    }
    GameMap.MAX_WIDTH = file.width;
    GameMap.MAX_HEIGHT = file.height;
    GameMap.animBorns = file.animBorns ?? [];
    GameMap.grid.initGrid(file.realHeight, file.realWidth, file.datas ?? [], file.blockw, file.blockh);
    GameMap.m_MapLayer?.ChangeMap(scene.mapfilename, file, GameMap.mapX, GameMap.mapY, scene.mapCloud);
  }

  static get battleName(): string {
    return GameMap.scene?.battleName ?? 'scene_hall';
  }

  /** What the tables say of the map that is shown. */
  static get scene(): SceneRow | undefined {
    return scenes()[maps()[GameMap.fubenID]?.sceneId ?? GameMap.fubenID];
  }

  // ---- cells

  static PosToCell(x: number, y: number): GridPoint {
    return { X: Math.floor(x / GameMap.grid.mapColPix), Y: Math.floor(y / GameMap.grid.mapRowPix) };
  }

  static CellToPos({ X, Y }: GridPoint): { x: number; y: number } {
    return { x: (X + 0.5) * GameMap.grid.mapColPix, y: (Y + 0.5) * GameMap.grid.mapRowPix };
  }

  static checkWalkable = (X: number, Y: number): boolean => GameMap.grid.isWalkableTile(X, Y);

  /** Whether a figure at a place is half hidden. */
  static checkAlpha(x: number, y: number): boolean {
    const { X, Y } = GameMap.PosToCell(x, y);
    return GameMap.grid.IsHide(X, Y);
  }

  static GetRandomPos(centre: GridPoint, rangeX: number, rangeY: number): GridPoint {
    for (let i = 0; i < RANDOM_TRIES; i++) {
      const X = whole(centre.X - rangeX, centre.X + rangeX);
      const Y = whole(centre.Y - rangeY, centre.Y + rangeY);
      if (GameMap.checkWalkable(X, Y)) return { X, Y };
    }
    return centre;
  }

  /** The turns of the way between two places, the goal first. */
  static getPath(x1: number, y1: number, x2: number, y2: number): GridPoint[] {
    return findPath(GameMap.grid, GameMap.PosToCell(x1, y1), GameMap.PosToCell(x2, y2));
  }

  // ---- the look at it

  static InFocus(): void {
    if (GameMap.isFocus) return;
    GameMap.isFocus = true;
    GameMap.zoom(1.25);
  }

  static OutFocus(): void {
    if (!GameMap.isFocus) return;
    GameMap.isFocus = false;
    GameMap.zoom(1);
  }

  private static zoom(scale: number): void {
    if (!GameMap.m_Group) return;
    const [x, y] = [((1 - scale) * GameMap.viewPortWidth) / 2, ((1 - scale) * GameMap.viewPortHeight) / 2];
    Tween.get(GameMap.m_Group, { override: true }).to({ scaleX: scale, scaleY: scale, x, y }, 1000, Ease.cubicOut);
  }
}
