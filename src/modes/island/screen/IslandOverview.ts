/*
 * Shows an excerpt of the small map that takes no taps, and frames the area that the large map
 * displays. `open` must come first, because it enters the scene and binds it to the scroller. A
 * call of `follow` then reads the large map's viewport, converts it with RATIO, and derives zoom,
 * scroll position, frame and marker size from it.
 */
import { SceneScroller } from '../../../battle/map/tiles/SceneScroller';
import type { BaseEuiView } from '../../../core/view/BaseEuiView';
import { Component, Rect, Shape } from '../../../engine';
import { IslandConst } from '../IslandConst';
import { IslandMessageDef } from '../IslandMessageDef';
import { IslandHexTileCell } from '../map/IslandHexTileCell';
import { IslandSmallMapScene } from '../smallMap/IslandSmallMapScene';
import { IslandSmallMapTileCell } from '../smallMap/IslandSmallMapTileCell';

/** Scale of the small map compared with the large one. */
const RATIO = IslandSmallMapTileCell.OUTER_RADIUS / IslandHexTileCell.OUTER_RADIUS;
/** Size of the displayed area compared with the screen. */
const VIEWPORT_SCALE = 1.25;
/** Scale of the player's marker on the screen. */
const MARKER = 0.5;
const [SEA, BORDER] = [0x2f87a0, 0xfff8e2];

/** A part of the small map around the current view, which is marked by a frame. */
export class IslandOverview extends Component {
  private readonly sea = this.addChild(new Rect());
  private readonly scene = new IslandSmallMapScene();
  private readonly scroller = this.addChild(new SceneScroller());
  private readonly view = new Shape();

  constructor() {
    super();
    // Taps don't reach the building cells in the scene, so their `onClick` can't move the large
    // map from here.
    this.touchChildren = false;
  }

  open(window: BaseEuiView): void {
    const { width, height } = IslandConst.SMALL_MAP_RECT;
    const { scene, scroller, view } = this;
    const all = { left: 0, right: 0, top: 0, bottom: 0 };
    Object.assign(this.sea, { ...all, fillColor: SEA, fillAlpha: 0.92, strokeWeight: 3, strokeColor: BORDER });
    Object.assign(scroller, all);
    scene.enter(window, false, width, height);
    scene.bgGroup.visible = false;
    scroller.bindScene(scene);
    scroller.addUpdateObjVisibleObserve(IslandMessageDef.UPDATE_SMALL_MAP_GAMEOBJECT_VISIBLE);
    scene.addChild(view);
  }

  follow(map: SceneScroller): void {
    const { scene, scroller, view } = this;
    const { x, y, width, height } = map.getViewportRect();
    const [wide, high] = [width * RATIO, height * RATIO];
    // A viewport without size would lead to a division by zero below.
    if (!wide || !high) return;
    // The tighter side decides. With a component 200 wide and a framed area 100 wide, 200 / 100 /
    // 1.25 gives zoom 1.6, so the frame takes 160 of the 200.
    const zoom = Math.min(this.width / wide, this.height / high) / VIEWPORT_SCALE;
    scroller.zoom = Math.max(zoom, scroller.getDefeutMinScale());
    scroller.setViewportScrollByScale(map.getViewportScrollScale());
    // The frame is drawn inside the zoomed scene, so the line width is divided by the zoom to stay
    // 2 px on the screen: at zoom 0.5 it is 4 units.
    const pen = view.graphics.clear().lineStyle(2 / scroller.zoom, 0xffffff);
    pen.drawRect(x * RATIO, y * RATIO, wide, high);
    scene.myselfObject.scaleX = scene.myselfObject.scaleY = MARKER / scroller.zoom;
  }
}
