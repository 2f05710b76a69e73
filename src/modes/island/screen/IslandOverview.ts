import { CoordinateUtil } from '../../../battle/map/tiles/CoordinateUtil';
import { MessageCenter } from '../../../core/bus/MessageCenter';
import { GameModules } from '../../../core/modules/GameModules';
import type { XY } from '../../../core/random/MathUtils';
import { TimerManager } from '../../../core/timers/TimerManager';
import { Component, type Rectangle, Shape } from '../../../engine';
import { BuildingType, IslandPlayerState } from '../constants';
import { IslandConst } from '../IslandConst';
import { IslandMessageDef } from '../IslandMessageDef';
import { IslandUtil } from '../IslandUtil';
import { IslandHexTileCell } from '../map/IslandHexTileCell';

const { MAP_RECT } = IslandConst;
const { OUTER_RADIUS, INNER_RADIUS } = IslandHexTileCell;
const [FREE, MINE, WHITE] = [0xb7c8a2, 0xffffff, 0xffffff];
const REDRAW = 600;
const MOVES = 500;

/** A small picture of the whole island: whose ground it is, where the player is, and what the screen shows. */
export class IslandOverview extends Component {
  private readonly land = this.addChild(new Shape());
  private readonly self = this.addChild(new Shape());
  private readonly view = this.addChild(new Shape());

  private get ratio(): number {
    return this.width / MAP_RECT.width;
  }

  override onEnter(): void {
    super.onEnter();
    const { BUILDING_CAMP_CHANGE, ISLAND_INFO_UPDATE, SCENE_OBJECTS_CREATE_COMPLETE } = IslandMessageDef;
    for (const event of [BUILDING_CAMP_CHANGE, ISLAND_INFO_UPDATE, SCENE_OBJECTS_CREATE_COMPLETE])
      MessageCenter.ins().addListener(event, this.redrawSoon, this);
    TimerManager.ins().doTimer(MOVES, 0, this.drawSelf, this);
    this.redrawSoon();
  }

  override onExit(): void {
    super.onExit();
    MessageCenter.ins().removeAll(this);
    TimerManager.ins().removeAll(this);
  }

  /** Several buildings may change at once. */
  private redrawSoon(): void {
    if (!TimerManager.ins().isExists(this.draw, this)) TimerManager.ins().doTimer(REDRAW, 1, this.draw, this);
  }

  private draw(): void {
    const scene = GameModules.IslandSceneModel;
    const pen = this.land.graphics.clear();
    const [outer, inner] = [OUTER_RADIUS * this.ratio, INNER_RADIUS * this.ratio];
    const buildings: (() => void)[] = [];
    IslandUtil.traverseMapConfig(({ x: col, y: row, buildingId }) => {
      const camp = GameModules.IslandModel.getColorCamp(scene.getTileCamp(col, row));
      const { x, y } = CoordinateUtil.oddqToPoint({ col, row }, outer, inner);
      pen.beginFill(IslandConst.IslandCampColor[camp]?.color ?? FREE);
      pen.drawRect(x - 0.8 * outer, y - inner, 1.6 * outer, 2 * inner).endFill();
      const type = buildingId && GameModules.Config.IslandBuildingConfig?.[buildingId]?.type;
      if (!type || type === BuildingType.Obstacle) return;
      const size = type === BuildingType.Camp || type === BuildingType.Abyss ? 2 : 1.1;
      const dark = IslandConst.IslandCampColor[camp]?.strokeColor ?? 0x5d6b52;
      buildings.push(() =>
        pen
          .beginFill(dark)
          .drawCircle(x, y, size * outer)
          .endFill(),
      );
    });
    for (const show of buildings) show();
    this.drawSelf();
  }

  private drawSelf(): void {
    const model = GameModules.IslandModel;
    const pen = this.self.graphics.clear();
    if (model.state === IslandPlayerState.LoseCamp) return;
    const { x, y } = IslandUtil.getPosByPlayerInfo(model, OUTER_RADIUS, INNER_RADIUS);
    pen
      .beginFill(0xd8412f)
      .drawCircle(x * this.ratio, y * this.ratio, 4)
      .endFill();
    pen.lineStyle(1.5, MINE).drawCircle(x * this.ratio, y * this.ratio, 4);
  }

  /** The place on the island at a point of the screen. */
  placeAt(stageX: number, stageY: number): XY {
    const { x, y } = this.globalToLocal(stageX, stageY);
    return { x: x / this.ratio, y: y / this.ratio };
  }

  /** The part of the island that the screen shows. */
  showView({ x, y, width, height }: Rectangle): void {
    const { ratio } = this;
    const pen = this.view.graphics.clear().lineStyle(2, WHITE);
    pen.drawRect(x * ratio, y * ratio, width * ratio, height * ratio);
  }
}
