import { MapEntityStatus } from '../../../battle/entity/MapEntityStatus';
import { MathUtils, type XY } from '../../../core/random/MathUtils';
import { WALK_SPEED } from '../constants';
import type { CrossRivalMapEntity } from '../figures/CrossRivalMapEntity';
import type { CrossRivalEntityData } from '../room/CrossRivalEntityData';
import type { CrossRivalGameMap } from './CrossRivalGameMap';
import { Walk } from './walk';

/** Moves a character on the map. */
export class CrossRivalMoveTeam {
  protected readonly walk = new Walk();
  protected entity: CrossRivalMapEntity | undefined;
  private map: CrossRivalGameMap | undefined;
  /** Called once when the current walk has ended. */
  private onArrive: (() => void) | undefined;

  Init(entity: CrossRivalMapEntity, map: CrossRivalGameMap): void {
    this.entity = entity;
    this.map = map;
  }

  GetMapEntity = (): CrossRivalMapEntity | undefined => this.entity;
  GetInfo = (): CrossRivalEntityData | undefined => this.entity?.m_Info;

  get isMoving(): boolean {
    return this.walk.isMoving;
  }

  /** The rest of the current path, starting with its end. */
  get way(): readonly XY[] {
    return this.walk.rest;
  }

  /**
   * Walks to a position, until `stop` px before it. Returns the path, starting with its end, or undefined if no walk is necessary or
   * possible. `onArrive` is always called.
   */
  MoveTo(x: number, y: number, stop: number, onArrive?: () => void): XY[] | undefined {
    const { entity, map } = this;
    if (!entity || !map) return undefined;
    this.onArrive = onArrive;
    const way = map.pf.find(entity.m_Info.radius, entity, { x, y }, stop > 0).slice(0, -1);
    return way.length && this.follow(way, stop) ? way : undefined;
  }

  /** Walks along a path, given with its end first. */
  OtherMoveTo(way: readonly XY[]): void {
    this.onArrive = undefined;
    this.follow(way, 0);
  }

  private follow(way: readonly XY[], stop: number): boolean {
    const { entity } = this;
    return !!entity && this.walk.along(entity, way, WALK_SPEED * entity.m_Info.mSpeedBuff, stop);
  }

  /** Moves to a position immediately, and optionally continues along a path. */
  FlyTo(x: number, y: number, way: readonly XY[] = []): void {
    this.StopMove();
    this.entity?.SetPos(x, y);
    if (way.length) this.OtherMoveTo(way);
  }

  StopMove(): void {
    this.onArrive = undefined;
    this.walk.stop();
  }

  Update(elapsed: number): void {
    const { entity, walk } = this;
    if (!entity) return;
    if (walk.isMoving) entity.SetPos(...walk.update(elapsed));
    if (walk.isMoving) return;
    const { onArrive } = this;
    this.onArrive = undefined;
    onArrive?.();
  }

  Dispose(): void {
    this.StopMove();
    this.entity = undefined;
  }
}

/** Maximum distance in px between a robot and its home point, on each axis. */
const RANGE = 50;

/** Walks around near a position. */
export class CrossRivalRobotMoveTeam extends CrossRivalMoveTeam {
  private home: XY = { x: 0, y: 0 };

  override Init(entity: CrossRivalMapEntity, map: CrossRivalGameMap): void {
    super.Init(entity, map);
    this.home = { x: entity.x, y: entity.y };
  }

  override Update(elapsed: number): void {
    if (this.GetInfo()?.status !== MapEntityStatus.None) return;
    super.Update(elapsed);
    if (!this.isMoving) this.OtherMoveTo([this.randomPos()]);
  }

  randomPos(): XY {
    const near = (value: number): number => value + MathUtils.limit(-RANGE, RANGE);
    return { x: near(this.home.x), y: near(this.home.y) };
  }
}
