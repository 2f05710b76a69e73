/*
 * Holds the shared calculations of the island's maps as static methods without state of their own.
 * A position starts as a cell id, becomes a point for the tile radii of the map in question, and
 * for a marching player is interpolated between two buildings by the server's clock. Other methods
 * order objects for drawing, carry a scroll position from one map to another as a fraction, and
 * look up battles, cells, pictures and chat texts. The slider of the small map is kept in local
 * storage under a key for each user.
 */
import { CoordinateUtil, type OddqCoordinate } from '../../battle/map/tiles/CoordinateUtil';
import { type Rows, records } from '../../core/config/rows';
import { chain, scale } from '../../core/effects/chain';
import { GameModules } from '../../core/modules/GameModules';
import type { XY } from '../../core/random/MathUtils';
import { text } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { type Container, type DisplayObject, Ease, escapeMarkup, type Scroller } from '../../engine';
import { LocalStorageUtil } from '../../launcher/app/LocalStorageUtil';
import { GameServer } from '../../net/clock/GameServer';
import { type BuildingAreaType, IslandPlayerState } from './constants';
import { marchedPart } from './march';
import type { BattleInfo, BattleSide, MoveInfo } from './messages';
import type { MapCell } from './tables';
import { cellId, cellOf, footprint } from './territory';

const NEEDS_HELP = 30099118; // 请求支援：{0}
const GAVE_WOOD = 30099210; // 我为灵舟献上了木材，大家一起来吧！
/** `islandBuildId` of a chat line about wood. */
const WOOD = -1;
const FRAME_TIME_MILLI = 17;
const FLAG = 'wdbh_phb_banner_';

/** A player whose position on the map is needed. */
interface Somebody {
  state: IslandPlayerState;
  building: number;
  moveInfo?: MoveInfo | null;
}
interface Movement {
  startTime: number;
  endTime: number;
  srcPoint: XY;
  toPoint: XY;
}
interface View {
  x: number;
  y: number;
}

const cellsOf = (map: Rows<Rows<MapCell>> | undefined): MapCell[] => records(map).flatMap((column) => records(column));
const sliderKey = (): string => `${Util.getUserSerialInfo()}_IslandSmallMapSlider`;
/**
 * A battle counts only until its `endTime`, even if it is still in the list, and a match on either
 * side is enough.
 */
const isFought = (battles: readonly BattleInfo[], isWanted: (side: BattleSide) => boolean): boolean =>
  battles.some(
    ({ left, right, endTime }) => endTime > GameServer.serverTimeMilli && (isWanted(left) || isWanted(right)),
  );

/** The centre of the lower edge of an object. */
const footOf = ({ x, y, width, height }: DisplayObject): XY => ({ x: x + width / 2, y: y + height });

/** Whether the first object covers the second: lower objects cover higher ones, and left ones cover those on their right. */
function covers(a: XY, b: XY): boolean {
  // Feet less than one pixel apart in height count as level, and then x decides. The rule is not
  // transitive: at heights 0, 0.6 and 1.2 each neighbour is level with the next, yet the third
  // covers the first.
  const down = a.y - b.y;
  return Math.abs(down) >= 1 ? down > 0 : a.x - b.x < -1;
}

/** Calculations for the maps of the island. Radii: those of a tile of the map that is drawn. */
export class IslandUtil {
  static readonly FRAME_TIME_MILLI = FRAME_TIME_MILLI;
  static readonly coordinateToUniqueId = cellId;
  static readonly uniqueIdToCoordinate = cellOf;

  static getBuildingPoint(id: number, outerRadius: number, innerRadius: number): XY {
    return CoordinateUtil.oddqToPoint(cellOf(id), outerRadius, innerRadius);
  }

  static getPosByPlayerInfo({ state, building, moveInfo }: Somebody, outerRadius: number, innerRadius: number): XY {
    // The state decides first: a moving player is placed by his march even if `building` is set. A
    // building of 0 means none and gives the origin.
    if (state === IslandPlayerState.Move) return IslandUtil.getPosByMovePlayerInfo(moveInfo, outerRadius, innerRadius);
    return building ? IslandUtil.getBuildingPoint(building, outerRadius, innerRadius) : { x: 0, y: 0 };
  }

  static getPosByMovePlayerInfo(move: MoveInfo | null | undefined, outerRadius: number, innerRadius: number): XY {
    if (!move) return { x: 0, y: 0 };
    const from = IslandUtil.getBuildingPoint(move.srcBuilding, outerRadius, innerRadius);
    const to = IslandUtil.getBuildingPoint(move.toBuilding, outerRadius, innerRadius);
    return IslandUtil.getPointInterpolate(from, to, marchedPart(move, GameServer.serverTimeMilli));
  }

  static getPointInterpolate(a: XY, b: XY, part: number, point: XY = { x: 0, y: 0 }): XY {
    // The part is clamped, so a clock before the start or after the end leaves the point at one of
    // the two ends. The result is written into `point`, which lets callers move an object in
    // place.
    const done = Math.min(1, Math.max(0, part));
    point.x = a.x + done * (b.x - a.x);
    point.y = a.y + done * (b.y - a.y);
    return point;
  }

  static setObjPosByMoveInfo(
    object: XY | null | undefined,
    movement: Movement | null | undefined,
    time = GameServer.serverTimeMilli,
  ): void {
    if (!object || !movement) return;
    const { startTime, endTime, srcPoint, toPoint } = movement;
    // Writes straight into the object. From 1000 to 5000, at time 2000, the part is 0.25, so a way
    // from x 0 to 400 gives 100. The divisor is at least 1, so equal times do not divide by zero.
    IslandUtil.getPointInterpolate(srcPoint, toPoint, (time - startTime) / Math.max(endTime - startTime, 1), object);
  }

  /** Sorts the objects on the ground by drawing order. Differences below one pixel do not change the order. */
  static updateContainerChildrenRenderLayer(layer: Container): void {
    // The feet are measured once, before the comparisons, and stay fixed during the sort.
    const parts = layer.children.map((part) => ({ part, foot: footOf(part) }));
    let isSorted = false;
    // A bubble sort: each pass compares neighbours only and ends one place earlier than the last.
    // A pass without a swap stops it, so a layer already in order costs one pass. The shrinking
    // bound also guarantees an end where `covers` is not transitive.
    for (let last = parts.length - 1; last > 0 && !isSorted; last--) {
      isSorted = true;
      for (let i = 0; i < last; i++) {
        const [behind, before] = [parts[i], parts[i + 1]];
        if (!covers(behind.foot, before.foot)) continue;
        parts[i] = before;
        parts[i + 1] = behind;
        isSorted = false;
      }
    }
    // `sortChildren` gets the finished places as numbers, because a comparator must be consistent
    // and `covers` is not. Later children are drawn on top.
    const places = new Map(parts.map(({ part }, place) => [part, place]));
    layer.sortChildren((a, b) => places.get(a)! - places.get(b)!);
  }

  /** Scroll position of a map, from 0 to 1. */
  static getViewportScrollScale(scroller?: Scroller | null): View {
    const port = scroller?.viewport;
    if (!port) return { x: 0, y: 0 };
    // The distance that can be scrolled, not the size of the content. With content 3000, port 1000
    // and scroll 500, the fraction is 0.25; content that fits gives 0 instead of a division by
    // zero.
    const [x, y] = [port.contentWidth - port.width, port.contentHeight - port.height];
    return { x: x > 0 ? port.scrollH / x : 0, y: y > 0 ? port.scrollV / y : 0 };
  }

  static setViewportScrollByScale(scroller?: Scroller | null, view?: View | null): void {
    const port = scroller?.viewport;
    if (!port || !view) return;
    // The reverse of `getViewportScrollScale`: 0.25 on content of 1800 in a port of 1000 scrolls
    // to 200. Content smaller than the port stays at 0.
    port.scrollH = Math.max(0, port.contentWidth - port.width) * view.x;
    port.scrollV = Math.max(0, port.contentHeight - port.height) * view.y;
  }

  /** Index of the ship's picture for a level. */
  static getShipShowLv(level: number): number {
    const steps = GameModules.Config.IslandBaseConfig?.shipShowLevel ?? [];
    // The steps must ascend. With [1, 5, 10], level 5 finds step 10 at index 2 and gives 2, level
    // 12 finds none and gives 3, and level 0 is raised from 0 to 1. An empty list gives 1 too.
    const next = steps.findIndex((step) => step > level);
    return Math.max(1, next < 0 ? steps.length : next);
  }

  static monsterIsInbattle(monster: number, battles: readonly BattleInfo[]): boolean {
    return isFought(battles, ({ monsterId }) => monsterId === monster);
  }

  static playerIsInBattle(id: string, battles: readonly BattleInfo[]): boolean {
    return isFought(battles, ({ player }) => player?.dbid === id);
  }

  /** Scales an object up and down. */
  static PlayScaleAnim(object: DisplayObject, frameTime = FRAME_TIME_MILLI): void {
    // Every duration grows in proportion to `frameTime`; at the default of 17, a count of 3
    // becomes 1.53.
    const frames = (count: number): number => (count * frameTime * 30) / 1000;
    // Starts invisible at half size, since the first step of the chain fades it in. The scale then
    // overshoots to 1.25, dips to 0.92 and settles at 1.
    Object.assign(object, { alpha: 0, ...scale(0.5) });
    chain(object, [
      [frames(3), { alpha: 1, ...scale(1.1) }, Ease.sineOut],
      [frames(1), scale(1.2)],
      [frames(7), scale(1.25), Ease.sineOut],
      [frames(5), scale(0.92), Ease.sineOut],
      [frames(5), scale(1)],
    ]);
  }

  static getBuildingAreaPos(anchor: XY, shape: BuildingAreaType, withAnchor: boolean): OddqCoordinate[] {
    const cells = footprint(cellOf(cellId(anchor.x, anchor.y)), shape);
    // Relies on `footprint` listing the anchor's own cell first.
    return withAnchor ? cells : cells.slice(1);
  }

  static traverseMapConfig(visit: (cell: MapCell) => void): void {
    cellsOf(GameModules.Config.IslandMapConfig).forEach(visit);
  }

  static traverseGuideMapConfig(visit: (cell: MapCell & { camp?: number }) => void): void {
    cellsOf(GameModules.Config.IslandTutorialMapConfig).forEach(visit);
  }

  static getFlagImgByCamp(camp: number): string {
    // The picture goes by the colour index of the camp, which need not equal the camp number.
    return FLAG + GameModules.IslandModel.getColorCamp(camp);
  }

  /** Markup of a chat message that the client sends by itself. */
  static getChatStrByBuildId(building: unknown): string {
    if (building === WOOD) return text(GAVE_WOOD);
    // The argument comes unchecked, so anything but a positive number, NaN included, gives an
    // empty text. `WOOD` is negative and must therefore be handled before this line. The
    // building's name is escaped because the result is read as markup.
    if (typeof building !== 'number' || !(building > 0)) return '';
    return text(NEEDS_HELP, escapeMarkup(GameModules.IslandSceneModel.getBuildingUniqName(building)));
  }

  static getIslandSmallMapSliderValue(): number {
    // Without a saved value the slider stands at 100.
    return Number(LocalStorageUtil.getItem(sliderKey()) || 100);
  }

  static saveIslandSmallMapSliderValue(value: number): void {
    void LocalStorageUtil.setItem(sliderKey(), `${value}`);
  }
}
