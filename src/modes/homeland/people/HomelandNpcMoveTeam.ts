/*
 * Runs a small state machine for a character in a home: it stands for a while, walks to a random
 * path tile and stands again. `Update` counts the pause down and starts the walk, and the callback
 * of the walk starts the next pause. A gesture can interrupt a pause, which then continues.
 * Without a tile manager no destination is found, so `setTileMgr` belongs before `startState`.
 */
import type { MapEntity } from '../../../battle/entity/MapEntity';
import type { GridPoint } from '../../../battle/map/paths/MapCellBase';
import { MoveTeam } from '../../../battle/map/teams/MoveTeam';
import { IsoCoordinateUtil, StaggeredCoordinate } from '../../../battle/map/tiles/IsoCoordinateUtil';
import { MathUtils } from '../../../core/random/MathUtils';
import { HomelandConst, HomelandNpcType, HomelandTileDataIndex } from '../HomelandConst';
import type { HomelandIsoTileMgr } from '../map/HomelandIsoTileMgr';

export enum NpcState {
  IDLE = 0,
  MOVE = 1,
  ACTION = 2,
}

const { SHORT_DIAGONAL: SIZE } = HomelandConst;
const PATH = 3;
/** Probability of a gesture in each frame while the character stands. */
const GESTURE = 0.001;
const SPEED = 0.45;

/** Converts between tiles and pixels. */
const toPixel = (x: number, y: number) => IsoCoordinateUtil.staToPoint(new StaggeredCoordinate(x, y), SIZE);
const toTile = (x: number, y: number) => {
  const { col, row } = IsoCoordinateUtil.pointToSta({ x, y }, SIZE);
  return { x: col, y: row };
};

/** A character who walks along the paths of a home, with pauses and gestures. */
export class HomelandNpcMoveTeam extends MoveTeam {
  type = HomelandNpcType.Npc;
  protected _tileMgr: HomelandIsoTileMgr | null = null;
  protected state = NpcState.IDLE;
  private stateBefore = NpcState.IDLE;
  private _nowDestination: { col: number; row: number } | null = null;
  /** Remaining pause in ms. */
  private wait = 0;
  private performances = 0;
  animConfig: readonly string[] = ['moxiaba', 'naotou'];

  setTileMgr(tileMgr: HomelandIsoTileMgr): void {
    this._tileMgr = tileMgr;
  }

  startState(): void {
    // A short random pause keeps characters created together from setting off together. If 0 is
    // drawn, `switchState` replaces it with a normal pause.
    this.wait = MathUtils.limitInteger(0, 1500);
    this.switchState(NpcState.IDLE);
  }

  /**
   * The state is stored before `walk`, because `walk` may switch back to IDLE at once when there
   * is no way. The inner call then has the last word.
   */
  switchState(state: NpcState): void {
    this.stateBefore = this.state;
    this.state = state;
    if (state === NpcState.MOVE) this.walk();
    // Keeps a pause that a gesture interrupted: with 1800 ms left, the character stands for
    // another 1800 ms afterwards. A new pause is drawn only when nothing is left.
    if (state === NpcState.IDLE) this.wait ||= this.getIdleDelay();
  }

  revertToPreviousState(): void {
    // ACTION also leads to IDLE, so a gesture can never return to itself.
    this.switchState(this.stateBefore === NpcState.MOVE ? NpcState.MOVE : NpcState.IDLE);
  }

  getIdleDelay = (): number => MathUtils.limitInteger(2000, 5000);
  /**
   * At 60 updates per second this is one gesture in about 17 seconds of standing.
   */
  shouldPerformAction = (): boolean => Math.random() < GESTURE;

  chooseDestination(): void {
    this._nowDestination = this._tileMgr?.randomPointByType(HomelandTileDataIndex.TYPE, PATH) ?? null;
  }

  private walk(): void {
    this.chooseDestination();
    const goal = this._nowDestination;
    const rest = () => this.switchState(NpcState.IDLE);
    const way = goal && this.MoveTo(MoveTeam.NONE_ORDER_2, goal.col, goal.row, 0, false, SPEED, false, rest);
    // Without a way no callback would come, and the character would stay in MOVE for good.
    if (!way?.length) rest();
  }

  /** Walks along the paths to a tile, or straight to a position in px. */
  override MoveTo(
    order: number,
    x: number,
    y: number,
    offset = 0,
    isDirect = false,
    speed = 1,
    isStraight = false,
    callback?: () => void,
  ): GridPoint[] | undefined {
    const { leader } = this;
    // Direct and straight moves skip the path search, and their coordinates go to the base class
    // unchanged. Otherwise `x` and `y` are a tile.
    if (!leader || isDirect || isStraight)
      return super.MoveTo(order, x, y, offset, isDirect, speed, isStraight, callback);
    const from = toTile(leader.mTarget.x, leader.mTarget.y);
    const path = this._tileMgr?.findPath(from.x, from.y, x, y);
    if (!path?.length) return undefined;
    this.endPathNode = path[0];
    this.take(order, callback);
    // The leader gets a copy, so that the returned path keeps its length, which `walk` checks.
    leader.MoveToByAStar([...path], offset, speed, leader.moveClip, toPixel, toTile);
    return path;
  }

  override Update(elapsed: number): number {
    if (this.state === NpcState.IDLE) {
      this.wait -= elapsed;
      if (this.wait <= 0) {
        // Removes the overshoot. With 10 ms left and a step of 16 ms the pause is -6, which `||=`
        // would keep, and the next pause would end at once.
        this.wait = 0;
        this.switchState(NpcState.MOVE);
      } else if (this.shouldPerformAction()) this.gesture();
    }
    return super.Update(elapsed);
  }

  private gesture(): void {
    const name = MathUtils.randomArray([...this.animConfig]);
    // Checked before the state changes, because without an entity or a name no animation would end
    // and lead back out of ACTION.
    if (!this.GetMapEntity() || !name) return;
    this.switchState(NpcState.ACTION);
    this.perform(name, () => {
      this.leader?.stand();
      this.revertToPreviousState();
    });
  }

  /** Plays an animation once. `done` does not run if another one has started meanwhile. */
  protected perform(name: string, done: () => void): void {
    // The first animation gets 1. If a second one starts, the counter is 2, and the late end of
    // the first no longer matches.
    const turn = ++this.performances;
    this.GetMapEntity()?.UpdateActionName(name, false, () => turn === this.performances && done());
  }

  /** Moves the character to a position immediately. */
  FlyTo(x: number, y: number): void {
    // Stops first, so that a walk in progress does not carry the character away from the new
    // position.
    this.StopMove();
    this.leader?.SetPos(x, y);
  }

  protected entity = (): MapEntity | undefined => this.GetMapEntity();
}
