/*
 * Lets a developer draw a board by tapping corners of a hexagonal grid, and reads or writes it as
 * a table. A tap is snapped to a corner in `onTap`, turned into a change of the `TacticalMap` in
 * `onGridClick`, and drawn by `redraw`, which has to follow each change because the layer keeps no
 * link to the model. What a tap does depends on shared state: the chosen point type, whether
 * connecting is on, and the first end already picked. A press has to come before panning, as it
 * stores the position from which the drag is measured.
 */
import { SheetExportUtil } from '../../../core/text/SheetExportUtil';
import { say } from '../../../core/text/say';
import { tip } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import {
  BitmapData,
  Component,
  chooseFile,
  Group,
  KeyEvent,
  type Label,
  type Shape,
  Texture,
  type ToggleButton,
  type TouchEvent,
  transport,
} from '../../../engine';
import { AppInfo } from '../../../launcher/app/AppInfo';
import { UserWarn } from '../../../ui/popups/warn/UserWarn';
import { drawCombs, drawPoints, drawRectangles } from './drawing';
import { nearestCorner, type Place, type PointRow, PointType, TacticalMap } from './TacticalMap';

/**
 * Zoom factor of one step. From 1, six steps in give 2.99 and the seventh is capped at `maxScale`.
 */
const STEP = 1.2;
/** Maximum distance in px from a corner for a tap. */
const REACH = 20;
/**
 * In the order of the buttons in `pointGroup`: button and type are matched by index alone, so both
 * must change together.
 */
const TYPES = [PointType.Start, PointType.Skill, PointType.Normal, PointType.Punish, PointType.Empty];
/**
 * Field names of `PointRow`, used both as keys and as headings of the exported sheet.
 */
const COLUMNS = ['id', 'x', 'y', 'type', 'name', 'connectedPoints', 'connectedPointsIgnoreEmpty'];

/** Key codes, including those of the number pad. */
const [CLOSER, FARTHER, WHOLE] = [[187, 107], [189, 109], [48]];

const complain = (text: string): void => UserWarn.ins().showWarnLabel(text, null, null, 'sure');

export class ValhallaEditorHexTileCell extends Component {}

/**
 * Merges with the class below, which gives it the types of the skin's parts without declaring
 * fields for them.
 */
export interface ValhallaEditorTactical extends ValhallaEditorTacticalSkin {}
/** Developer tool: editor for boards. */
export class ValhallaEditorTactical extends BaseEuiView {
  private map = new TacticalMap();
  /** 0 for none. */
  private currentPointType = 0;
  private isConnecting = false;
  /**
   * First end of the connection being made; undefined while connecting means that the next tap has
   * to pick it.
   */
  private firstPoint: Place | undefined;
  private mapScale = 1;
  private readonly minScale = 0.5;
  private readonly maxScale = 3;
  /** True while the map is dragged, which does not count as a tap. */
  private isDragging = false;
  /**
   * Stage position of the finger and position of the map container at the last press.
   */
  private dragStart = { x: 0, y: 0, mapX: 0, mapY: 0 };
  private readonly rectangles: Shape = drawRectangles();
  private readonly combs: Shape = drawCombs();
  private readonly pointsLayer = new Group();

  static override openCheck(): boolean {
    return AppInfo.testMode;
  }

  private get pointButtons(): ToggleButton[] {
    return this.pointGroup.children as ToggleButton[];
  }

  protected override initUI(): void {
    // Points are added last so that they lie above both grids.
    for (const layer of [this.combs, this.rectangles, this.pointsLayer]) this.mapGroup.addChild(layer);
    this.mapArea.SetTouchEvent(
      (event) => this.press(event),
      (event) => this.pan(event),
      null,
    );
    this._AddClick(this.mapArea, this.onTap);
    this._AddClick(this.hideBtn, () => this.showMenu(false));
    this._AddClick(this.menuBtn, () => this.showMenu(true));
    this._AddClick(this.rectBtn, () =>
      this.showOrHide(this.rectBtn, this.rectangles, [say('显示矩形'), say('隐藏矩形')]),
    );
    this._AddClick(this.hexBtn, () => this.showOrHide(this.hexBtn, this.combs, [say('显示六边形'), say('隐藏六边形')]));
    this._AddClick(this.bgBtn, () => this.showOrHide(this.bgBtn, this.bgImage));
    this._AddClick(this.pointsBtn, () =>
      this.showOrHide(this.pointsBtn, this.pointGroup, [say('显示点位按钮'), say('隐藏点位按钮')]),
    );
    this._AddClick(this.connectBtn, () => this.connectFrom(undefined, !this.isConnecting));
    this._AddClick(this.exportBtn, this.exportMap);
    this._AddClick(this.importBtn, this.importMap);
    this._AddClick(this.importBgBtn, this.importPicture);
    this._AddClick(this.zoomInBtn, this.zoomIn);
    this._AddClick(this.zoomOutBtn, this.zoomOut);
    this._AddClick(this.closeBtn, this.CloseSelf);
    for (const [i, button] of this.pointButtons.entries()) this._AddClick(button, () => this.choose(TYPES[i]));
    // `showOrHide` reads selected as shown, so these four parts count as visible from the start.
    for (const button of [this.rectBtn, this.hexBtn, this.bgBtn, this.pointsBtn]) button.selected = true;
  }

  protected override OnOpen(): void {
    this.AddEvent(KeyEvent.DOWN, this.onKey, this, this.stage);
    this.showMenu(true);
    this.redraw();
  }

  // ---- the menu

  private showMenu(isShown: boolean): void {
    this.menuGroup.visible = isShown;
    this.menuBtn.visible = !isShown;
  }

  /**
   * Takes the visibility from the button, which must already have its new state. Labels are
   * ordered unselected, selected: index 1 offers to hide what is now shown.
   */
  private showOrHide(button: ToggleButton, part: Shape | Group | ValhallaEditorTactical['bgImage'], labels?: string[]) {
    part.visible = part.includeInLayout = button.selected;
    if (labels) button.label = labels[Number(button.selected)];
  }

  /**
   * Choosing the active type again resets it to 0. No entry of `TYPES` is 0, so the loop then
   * deselects all buttons; otherwise it leaves just the chosen one selected.
   */
  private choose(type: PointType): void {
    this.currentPointType = this.currentPointType === type ? 0 : type;
    for (const [i, button] of this.pointButtons.entries()) button.selected = TYPES[i] === this.currentPointType;
  }

  /**
   * Sets mode, button and first end together, so that no end picked earlier survives a change of
   * mode.
   */
  private connectFrom(point: Place | undefined, isConnecting: boolean): void {
    this.firstPoint = point;
    this.isConnecting = this.connectBtn.selected = isConnecting;
  }

  // ---- the map

  private onKey({ keyCode }: KeyEvent): void {
    if (CLOSER.includes(keyCode)) this.zoomIn();
    else if (FARTHER.includes(keyCode)) this.zoomOut();
    else if (WHOLE.includes(keyCode)) this.zoom(1);
  }

  private zoomIn(): void {
    this.zoom(Math.min(this.maxScale, this.mapScale * STEP));
  }

  private zoomOut(): void {
    this.zoom(Math.max(this.minScale, this.mapScale / STEP));
  }

  /**
   * Applies the scale as given; the limits are kept by `zoomIn` and `zoomOut`.
   */
  private zoom(scale: number): void {
    this.mapScale = scale;
    this.mapContainer.setScale(scale);
  }

  /**
   * Clears the drag flag here and not on release, because `onTap` still needs it after the finger
   * is lifted.
   */
  private press({ stageX, stageY }: TouchEvent): void {
    this.isDragging = false;
    this.dragStart = { x: stageX, y: stageY, mapX: this.mapContainer.x, mapY: this.mapContainer.y };
  }

  private pan({ stageX, stageY }: TouchEvent): void {
    // While connecting, the map stays put and a slight slip of the finger still counts as a tap.
    if (this.isConnecting) return;
    this.isDragging = true;
    const { x, y, mapX, mapY } = this.dragStart;
    // Measured from the press and not added up per event: a map at 0 whose finger went from 100 to
    // 140 stands at 40.
    this.mapContainer.setPosition({ x: mapX + stageX - x, y: mapY + stageY - y });
  }

  private onTap({ stageX, stageY }: TouchEvent): void {
    const { x, y } = this.mapGroup.globalToLocal(stageX, stageY);
    // The reach is in screen pixels but the distance in map units, hence the division: at scale 3
    // a tap must be within 20 / 3 = 6.7 units.
    const place = nearestCorner({ x: Math.round(x), y: Math.round(y) }, REACH / this.mapScale);
    if (place && !this.isDragging) this.onGridClick(place);
  }

  /**
   * Connecting comes before placing, so a chosen type has no effect meanwhile. The first end must
   * hold a point; the second may be any corner, and tapping the first again just drops it.
   * Connecting stays on after a line is made. With neither mode active, tapping a point starts a
   * connection from it.
   */
  private onGridClick(place: Place): void {
    const { firstPoint, map } = this;
    if (this.isConnecting && firstPoint) {
      if (firstPoint.x !== place.x || firstPoint.y !== place.y) map.connect(firstPoint, place);
      this.firstPoint = undefined;
    } else if (this.isConnecting) {
      if (map.pointAt(place)) this.firstPoint = place;
    } else if (this.currentPointType) map.toggle(place, this.currentPointType);
    else if (map.pointAt(place)) this.connectFrom(place, true);
    this.redraw();
  }

  private redraw(): void {
    this.pointsLayer.removeChildren();
    const parts = drawPoints(this.map, this.onPointIdClick, (start, end) => {
      // `connect` removes a line that exists already, so passing its own ends back deletes it.
      this.map.connect(start, end);
      this.redraw();
    });
    for (const part of parts) this.pointsLayer.addChild(part);
  }

  /** Shows the table id of a point. */
  private readonly onPointIdClick = (_label: Label, id: number, _place: Place): void => {
    // Looked up in the rows because a placed point is stored by pixels, while the tip shows table
    // columns and rows.
    const row = this.map.rows().find((point) => point.id === id);
    if (row) tip(`${row.name} ${id}: x ${row.x}, y ${row.y}`);
  };

  // ---- files

  private exportMap(): void {
    const data = this.map.rows();
    new SheetExportUtil().export({
      headInfo: COLUMNS.map((key) => ({ key, label: key })),
      data: data as unknown as Record<string, unknown>[],
      tableName: 'tactical_map',
    });
    console.log(
      [say('点位数据:'), say('编号,X坐标,Y坐标,类型,名称,连接点位,忽略空节点的连接点位'), ...data.map(lineOf)].join(
        '\n',
      ),
    );
    console.log(JSON.stringify({ points: data }, null, 2));
  }

  private async importMap(): Promise<void> {
    const file = await chooseFile('.json');
    const text = await file?.text().catch(() => complain(say('导入失败：无法读取文件')));
    // Undefined if no file was chosen or if reading failed, which `complain` has reported by then.
    // An empty file gives an empty string, goes on and fails in `JSON.parse`.
    if (text === undefined) return;
    try {
      // `load` returns false before it changes anything, so the current board survives a file
      // without a table. After a success the picked end is dropped, since it belonged to the old
      // board.
      if (this.map.load(JSON.parse(text))) {
        this.connectFrom(undefined, false);
        this.redraw();
      } else complain(say('导入失败：未找到配置数据'));
    } catch (error) {
      console.error(error);
      complain(say('导入失败：JSON文件格式错误'));
    }
  }

  private async importPicture(): Promise<void> {
    const file = await chooseFile('image/*');
    const bytes = await file?.arrayBuffer().catch(() => complain(say('导入失败：无法读取文件')));
    if (!bytes) return;
    const address = URL.createObjectURL(new Blob([bytes]));
    try {
      this.showPicture(new Texture(new BitmapData(await transport.image(address))));
    } catch {
      complain(say('导入失败：无法加载图片'));
    } finally {
      // Runs after success and failure alike, but only once the image has been awaited, as the
      // address must stay valid while it loads.
      URL.revokeObjectURL(address);
    }
  }

  private showPicture(texture: Texture): void {
    const { bgImage, mapContainer, bgBtn } = this;
    // The smaller ratio fits the whole picture without distortion: 500 × 200 in 1000 × 800 gives
    // min(2, 4) = 2, so 1000 × 400.
    const scale = Math.min(mapContainer.width / texture.width, mapContainer.height / texture.height);
    bgImage.source = texture;
    bgImage.width = texture.width * scale;
    bgImage.height = texture.height * scale;
    // Shows the new picture even if the background was switched off before.
    bgBtn.selected = true;
    this.showOrHide(bgBtn, bgImage);
  }
}

/**
 * One line of the console table, such as `1,4,12,1,"开始",{[1]=2},{[1]={4}}`. Lists are joined by
 * commas when put into the string; empty points have no second list and end in `{}`.
 */
function lineOf({ id, x, y, type, name, connectedPoints, connectedPointsIgnoreEmpty = {} }: PointRow): string {
  const near = Object.entries(connectedPoints).map(([direction, ids]) => `${direction}=${ids}`);
  const far = Object.entries(connectedPointsIgnoreEmpty).map(([direction, ids]) => `${direction}={${ids}}`);
  return `${id},${x},${y},${type},"${name}",{${near}},{${far}}`;
}
