/*
 * Draws one building and derives everything that depends on where it stands. createBuilding
 * chooses a skeleton or an image, puts it in a container and calls refreshPos, which works out the
 * covered tiles, the centre, the mirroring, the bounds and the icon positions. The size is known
 * only after loading, so the bounds are then computed again and announced by a message. Icons are
 * not children of the container, so they are moved, hidden and removed through a list.
 */
import { IsoCoordinateUtil } from '../../../battle/map/tiles/IsoCoordinateUtil';
import { dispatch } from '../../../core/bus/MessageCenter';
import { chain } from '../../../core/effects/chain';
import { GameModules } from '../../../core/modules/GameModules';
import type { XY } from '../../../core/random/MathUtils';
import { type DisplayObject, Ease, Event, Group, Image, Rectangle, Tween } from '../../../engine';
import { type SkeletonAnimation, SpineHelper } from '../../../ui/spine';
import { footprint, type HomelandBuildingPos, type Tile } from '../ground';
import { BuildingSubType, BuildingType, HomelandConst } from '../HomelandConst';
import { HomelandMessageDef } from '../HomelandMessageDef';
import type { HomeBuildingRow } from '../tables';
import type { HomelandResBuildingUI } from './HomelandResBuildingUI';

const { SHORT_DIAGONAL: SIZE } = HomelandConst;
/**
 * Applied only to mist pictures. updateBoundBox takes the scale into account, so the bounds grow
 * with the picture.
 */
const MIST_SCALE = 2.35;
/** Height in px of a building above the ground while it is moved. */
const LIFT = 26;

/** A building in the scene, with its picture and the icons above it. */
export class HomelandBuildingHandler {
  private _uid = 0;
  private _data: HomeBuildingRow | null = null;
  /**
   * A dir of 1 or -1 is used directly as the horizontal scale, so -1 mirrors the building.
   */
  private pos: HomelandBuildingPos = { x: 0, y: 0, dir: 1 };
  private art: Image | SkeletonAnimation | null = null;
  /** Covers the building's figure. */
  private frame: Group | null = null;
  private _showObjContainer: Group | null = null;
  private _boundingRect: Rectangle | null = null;
  /** The covered tiles. */
  nowArea: Tile[] = [];
  private readonly _buildingUIList: DisplayObject[] = [];
  centerPoint: XY = { x: 0, y: 0 };
  /** Id of the worker at this building; 0 for none. */
  nowWorkerUid = 0;

  /** `areaLv`: for signposts, the area that they unlock. Returns null for an unknown building. */
  createBuilding(uid: number, id: number, pos: HomelandBuildingPos, mapId = 0, areaLv = 0): Group | null {
    const row = GameModules.Config.HomelandBuildingConfig?.[id];
    if (!row) return null;
    this._uid = uid;
    this._data = row;
    this._showObjContainer = Object.assign(new Group(), { layout: null, touchThrough: true });
    this.art = row.spine ? this.createSpine(row.spine) : this.createPicture(row, mapId, areaLv);
    this._showObjContainer.addChild(this.art);
    // Must follow the assignments above, because refreshPos returns early without data or a
    // container.
    this.refreshPos(pos);
    return this._showObjContainer;
  }

  /** A building whose figure is missing is invisible, but still belongs to the layout. */
  private createSpine(file: string): Image | SkeletonAnimation {
    const spine = SpineHelper.createAsyncSpine(file);
    if (!spine) return new Image();
    Object.assign(spine, { touchEnabled: true, pixelHitTest: true });
    spine.setAnimation(0, 'a_1', true);
    // The building may be destroyed while its figure loads. Comparing with this.art keeps a late
    // result from adding a frame then. The empty second handler prevents an unhandled rejection if
    // loading fails.
    void spine.loadEnsure().then(
      () => this.art === spine && this.measure(spine),
      () => {},
    );
    return spine;
  }

  /** Figures have no size, so a frame takes that of the skeleton. */
  private measure({ skeletonData }: SkeletonAnimation): void {
    // The y axis of the skeleton points up and that of the scene points down, so the top edge lies
    // at -y - height. With y = -10 and height = 110, the frame reaches from -100 to 10.
    const { x, y, width, height } = skeletonData!;
    this.frame = Object.assign(new Group(), { width, height, x, y: -y - height, touchEnabled: false });
    this._showObjContainer?.addChild(this.frame);
    this.updateBoundBox();
  }

  private createPicture(row: HomeBuildingRow, mapId: number, areaLv: number): Image {
    const mist = GameModules.Config.HomelandBilldboardShowConfig?.[mapId]?.[areaLv];
    // Mist needs both a signpost and an entry for this map and area. In all other cases the row's
    // own icon and anchor are used.
    const isMist = row.subType === BuildingSubType.BILLBOARD && !!mist;
    const [anchorOffsetX, anchorOffsetY] = isMist ? mist.anchor : row.anchor;
    const picture = new Image();
    const scale = isMist ? MIST_SCALE : 1;
    Object.assign(picture, { anchorOffsetX, anchorOffsetY, scaleX: scale, scaleY: scale });
    Object.assign(picture, { touchEnabled: true, pixelHitTest: true });
    // Only images count as not drawn while they load. Skeletons leave this at true, so the
    // manager's isDrawn does not wait for them.
    this.isDrawn = false;
    // Registered before the source is set, so that a picture which completes at once is not
    // missed.
    picture.once(Event.COMPLETE, () => {
      this.isDrawn = true;
      this.updateBoundBox();
    });
    picture.source = isMist ? mist.resource : row.icon;
    return picture;
  }

  destroy(): void {
    // Stops the endless hover of a raised building, which would otherwise go on changing the
    // removed picture.
    if (this.art) Tween.removeTweens(this.art);
    this._showObjContainer?.removeFromParent();
    // From here on getId and getShowHash return 0, so callers that need these values must read
    // them before destroying the handler.
    this._showObjContainer = this.art = this.frame = this._data = this._boundingRect = null;
    this.destroyUI();
  }

  // ---- position

  refreshPos(pos: HomelandBuildingPos): void {
    if (!this._data || !this._showObjContainer) return;
    this.pos = pos;
    // The order matters: the centre is computed from the tiles, and the bounds and icons below are
    // computed from the centre.
    this.nowArea = footprint(this._data, pos);
    this.centerPoint = IsoCoordinateUtil.getRectCenterPoint(this.nowArea, SIZE);
    this._showObjContainer.setPosition(this.centerPoint);
    this._showObjContainer.scaleX = pos.dir;
    this.updateBoundBox();
    this.updateBuildingUI();
    // Only a resource building with a worker reports its move. The point sent lies 120 px left of
    // the centre, so a centre at x = 500 gives 380.
    if (this._data.type === BuildingType.RESOURCE && this.nowWorkerUid)
      dispatch(HomelandMessageDef.HOMELAND_RES_BUILDING_MOVE, this._data.id, {
        ...this.centerPoint,
        x: this.centerPoint.x - 120,
      });
  }

  getNowPos = (): HomelandBuildingPos => this.pos;
  getId = (): number => this._data?.id ?? 0;
  getUid = (): number => this._uid;
  getType = (): BuildingType => this._data?.type ?? BuildingType.NORMAL;
  getSubType = (): number => this._data?.subType ?? 0;
  getPlaceType = (): readonly number[] => this._data?.placeType ?? [];
  /**
   * The manager maps this hash back to the uid. It comes from the art, which takes the touches,
   * and not from the container or the frame.
   */
  getShowHash = (): number => this.art?.hashCode ?? 0;
  getShowObj = (): Group | null => this._showObjContainer;
  /** The object that tutorials highlight. */
  getDisplayObject = (): DisplayObject | null => this.frame ?? this.art;

  // ---- animations

  /** Hides the building while it waits to be reused for another home. */
  showContent(isShown: boolean): void {
    if (this._showObjContainer) this._showObjContainer.visible = isShown;
    // The icons have another parent, so hiding the container does not hide them.
    for (const ui of this._buildingUIList) ui.visible = isShown;
  }

  /** Raises the building above the ground, or lowers it. */
  setPickUpAnim(isLifted: boolean): void {
    if (!this.art) return;
    // The hover of an earlier lift would compete with the new tween. Only the scale is reset
    // below, so that lowering starts from the current height.
    Tween.removeTweens(this.art);
    // The local constant keeps the callback below on the same object, even if this.art has been
    // cleared by then.
    const { art } = this;
    Object.assign(art, { scaleX: 1, scaleY: 1 });
    if (!isLifted) {
      Tween.get(art).to({ y: 0 }, 90, Ease.quadIn);
      return;
    }
    Tween.get(art)
      .to({ y: -LIFT, scaleX: 1.06, scaleY: 1.06 }, 150, Ease.backOut)
      .call(() => {
        // Starts only after the lift has finished, and moves the picture between 26 and 31 px
        // above the ground until the tweens are removed.
        Tween.get(art, { loop: true })
          .to({ y: -LIFT - 5 }, 520, Ease.sineInOut)
          .to({ y: -LIFT }, 520, Ease.sineInOut);
      });
  }

  /** Plays the bouncing animation after placing a building. */
  playConfirmAnim(): void {
    if (!this.art) return;
    const both = (scale: number) => ({ scaleX: scale, scaleY: scale });
    // When a building is confirmed, this runs right after setPickUpAnim(false). It replaces that
    // lowering tween, which is why y is set to 0 directly.
    Tween.removeTweens(this.art);
    Object.assign(this.art, { y: 0, ...both(1) });
    chain(this.art, [
      [2, both(0.88)],
      [2, both(0.92)],
      [2, both(1.07)],
      [2, both(1.13)],
      [2, both(1)],
    ]);
  }

  // ---- visibility

  updateBoundBox(): void {
    const shown = this.frame ?? this.art;
    // Without a size there are no bounds to compute. The old box stays and no message is sent.
    if (!shown?.width) return;
    const { width, height, anchorOffsetX, anchorOffsetY, scaleX } = shown;
    const { x, y } = this.centerPoint;
    const size = Math.abs(scaleX);
    const [before, above] = this.frame ? [-shown.x, -shown.y] : [anchorOffsetX, anchorOffsetY];
    // Mirroring swaps the parts left and right of the origin. For a width of 200 with 50 before
    // the origin, the mirrored building has 150 on its left, so with the centre at x = 500 and
    // scale 1 the box starts at 350.
    const left = this.pos.dir === -1 ? width - before : before;
    this._boundingRect ??= new Rectangle();
    this._boundingRect.setTo(x - left * size, y - above * size, width * size, height * size);
    dispatch(HomelandMessageDef.HOMELAND_BUILDING_CHECK, this._uid);
  }

  /** The picture has been loaded, or loading it has failed. */
  isDrawn = true;

  /** Whether the building is in view. */
  isInView = false;
  checkVisibleWithViewportRect(view: Rectangle): boolean {
    // A building whose bounds are not yet known counts as out of view.
    this.isInView = !!this._boundingRect?.intersects(view);
    return this.isInView;
  }

  // ---- icons above the building

  setBuildingUI(ui: DisplayObject): void {
    this._buildingUIList.push(ui);
    this.updateBuildingUI();
  }

  removeBuildingUI(ui: DisplayObject): void {
    const place = this._buildingUIList.indexOf(ui);
    // The check is needed because splice(-1, 1) would remove the last icon in place of an unknown
    // one.
    if (place >= 0) this._buildingUIList.splice(place, 1);
    ui.removeFromParent();
  }

  updateBuildingUI(): void {
    // The horizontal offset is mirrored with the building, the vertical one is not. An offset of
    // [30, -80] with dir -1 puts the icon 30 px left of the centre and 80 px above it.
    const [x, y] = this._data?.uiOffset ?? [0, 0];
    for (const ui of this._buildingUIList)
      ui.setPosition({ x: this.centerPoint.x + x * this.pos.dir, y: this.centerPoint.y + y });
  }

  getBuildingUI = <UI>(type: new () => UI): UI | undefined =>
    this._buildingUIList.find((ui) => ui instanceof type) as UI | undefined;

  /**
   * The class is imported only as a type, so instanceof cannot be used here. The icon is
   * recognised by its updateCount member.
   */
  getResBuildingUI = (): HomelandResBuildingUI | undefined =>
    this._buildingUIList.find((ui) => 'updateCount' in ui) as HomelandResBuildingUI | undefined;

  destroyUI(): void {
    // splice(0) empties the list and returns its former contents, so a reused handler starts
    // without icons.
    for (const ui of this._buildingUIList.splice(0)) ui.removeFromParent();
  }
}
