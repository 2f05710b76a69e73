/*
 * Moves the rider through the pieces of a level and settles what he touches. In each step the
 * mount supplies the speeds, the position is written to the saved game data, the distances of the
 * active effects run down, and then the end of the level, pipes and props are checked in that
 * order. Effects last for a distance flown, not for a time. A pipe hit may break the pipe, cost
 * health and end the game; `Respawn` or `Reset` makes the rider playable again.
 */
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import type { XY } from '../../core/random/MathUtils';
import { Ease, Tween } from '../../engine';
import { type Box, boxesTouch, boxTouchesCircle, turned } from '../base/shapes';
import { type FlappyManGameData, START } from './data';
import type { FlappyManGameController } from './FlappyManGameController';
import { type FlappyManMount, mountClasses } from './mounts';
import { PIPE_OFFSET_X, pieceOf } from './rules';
import type { FlappyManMountRow } from './tables';

const PROP_RADIUS = 56;
/** In px: size of the rider's view, and maximum distance of pipes that are tested for collisions. */
const VIEW = 160;
/**
 * 272 px to either side. A passed pipe is also scored only within this distance, so one step must
 * not carry the rider further than that.
 */
const NEAR = VIEW + 112;
const AWAY = 1440;

/** Collision shapes of a pipe, relative to its position and the edge of its gap. */
const UP: Box = { x: 0, y: -575, width: 96, height: 1085, rotate: 0 };
const LIP: Box = { x: -6, y: -22, width: 30, height: 28, rotate: 0 };
const DOWN: Box = { x: 5, y: 570, width: 112, height: 1105, rotate: 0 };

/** Moves the rider: gravity, touches, effects of props and hits, and collisions. */
export class FlappyManBirdController {
  static readonly InitPos = START;
  readonly mount: FlappyManMount;
  private readonly row: FlappyManMountRow;
  private readonly base = GameModules.Config.FlappyManBaseConfig!;
  /** Lowest position of the rider. */
  ground = 1280;

  constructor(
    private readonly game: FlappyManGameController,
    private readonly data: FlappyManGameData,
  ) {
    this.row = GameModules.Config.FlappyManMountConfig![data.bird.mountId]!;
    // The row's `control` selects the mount class. `resetMount` passes the same arguments to
    // `Reset`, so both must stay in step.
    this.mount = new mountClasses[this.row.control](this.speed, ...this.row.attrs);
  }

  get speed(): number {
    return this.base.baseSpeed * this.row.speedMultiple;
  }

  // The position is a part of the saved data. At the end of a piece, a tween changes it.
  get x(): number {
    return this.data.birdPos.x;
  }
  set x(x: number) {
    this.data.birdPos.x = x;
  }
  get y(): number {
    return this.data.birdPos.y;
  }
  set y(y: number) {
    this.data.birdPos.y = y;
  }
  get rotation(): number {
    return this.data.birdRotate;
  }
  set rotation(degrees: number) {
    this.data.birdRotate = degrees;
  }
  get scale(): number {
    return this.data.bird.beBigger ? this.data.bird.beBiggerMultiple : 1;
  }
  /** Whether the rider flashes, because an effect ends soon or he was just hit. */
  get isFlashing(): boolean {
    const { bird } = this.data;
    // With a `flashDis` of 500, a remaining distance of 500 flashes, but 501 and 0 do not.
    const ends = (distance: number): boolean => distance > 0 && distance <= this.base.flashDis;
    return bird.isHurt || [bird.ultimateDis, bird.magnetDis, bird.beBiggerDis, bird.beBlurryDis].some(ends);
  }

  // ---- steps

  onUpdate(ms: number): void {
    const { mount, data } = this;
    const seconds = ms / 1000;
    // A mount of type 1 gets one touch at the start of play; the flag is cleared afterwards so
    // that it happens once.
    if (data.isBegin && mount.type === 1) mount.OnTouchBegin(0, true);
    data.isBegin = false;
    const dragged = mount.step(seconds);
    this.x += mount.speed * seconds;
    // y grows downwards, so the upward speed is subtracted: from 600, at 300 px/s for 0.02 s
    // without dragging, the rider gets to 594. He can't rise above 1.
    this.y = Math.max(1, this.y - mount.upSpeed * seconds + dragged);
    if (this.y > this.ground) {
      this.y = this.ground;
      if (mount.type === 2) mount.upSpeed = 0;
    }
    this.rotation = Math.min(90, mount.turn(this.rotation, seconds));
    // Runs before the collisions, so an effect that ends in this step no longer protects the rider
    // in it.
    this.updateStates(mount.speed * seconds);
    this.CheckLevelFinish();
    this.PipeCollision();
    // A hit in `PipeCollision` can end the game, and a dead rider collects nothing.
    if (!this.data.bird.isDead) this.CollectCollection();
  }

  /**
   * Uses up the distance of each active effect. The flag goes off one step after the distance is
   * spent: 5 px left minus a step of 6 gives -1 with the effect still on, and the next step ends
   * it.
   */
  private updateStates(distance: number): void {
    const { bird } = this.data;
    const run = (
      on: 'isUltimate' | 'isMagnet' | 'beBigger' | 'beBlurry' | 'isHurt',
      left: 'ultimateDis' | 'magnetDis' | 'beBiggerDis' | 'beBlurryDis' | 'hurtDis',
    ): void => {
      if (!bird[on]) return;
      if (bird[left] <= 0) bird[on] = false;
      else bird[left] -= distance;
    };
    run('isUltimate', 'ultimateDis');
    run('isMagnet', 'magnetDis');
    run('beBigger', 'beBiggerDis');
    run('beBlurry', 'beBlurryDis');
    run('isHurt', 'hurtDis');
  }

  // ---- states

  AddExtraHealth(count: number): void {
    const { bird } = this.data;
    // With a maximum of 3, a rider with 2 who gains 2 ends at 3.
    if (count) bird.health = Math.min(this.base.maxHealth, bird.health + count);
  }
  /** Starts the state in which the rider breaks pipes instead of being hurt. It ends after `distance` px. */
  AddUltimateState(distance: number): void {
    const { bird } = this.data;
    // The longer distance wins: 800 px left and a new 500 stay 800. The other effects replace what
    // is left.
    if (distance > 0) Object.assign(bird, { isUltimate: true, ultimateDis: Math.max(bird.ultimateDis, distance) });
  }
  AddMagnetState(distance: number, radius: number): void {
    if (distance > 0) Object.assign(this.data.bird, { isMagnet: true, magnetDis: distance, magnetRadius: radius });
  }
  AddBeBiggerState(distance: number, multiple: number): void {
    if (distance > 0)
      Object.assign(this.data.bird, { beBigger: true, beBiggerDis: distance, beBiggerMultiple: multiple });
  }
  AddBeBlurryState(distance: number): void {
    if (distance > 0) Object.assign(this.data.bird, { beBlurry: true, beBlurryDis: distance });
  }
  /** Effects of props by their kind. */
  apply(effects: Readonly<Record<number, number[]>>): void {
    // Effects with a single number leave `second` undefined. Kinds without an entry here are
    // ignored.
    const kinds: Record<number, (first: number, second: number) => void> = {
      1: (count) => this.AddExtraHealth(count),
      2: (distance) => this.AddUltimateState(distance),
      3: (distance, radius) => this.AddMagnetState(distance, radius),
      4: (distance, multiple) => this.AddBeBiggerState(distance, multiple),
      5: (distance) => this.AddBeBlurryState(distance),
    };
    for (const [kind, [first, second]] of Object.entries(effects)) kinds[Number(kind)]?.(first, second);
  }

  // ---- collisions

  GetManCollider(): [rider: Box, mount: Box] {
    // The offsets are scaled before they are turned around the rider's position, so both boxes
    // stay attached to him at any size and angle. For a rider height of 80, the mount's box lies
    // 30 px below that position, or 60 at scale 2, before turning.
    const { x, y, rotation: rotate, scale } = this;
    const [[riderWidth, riderHeight], [mountWidth, mountHeight]] = this.row.collider;
    const box = (dx: number, dy: number, width: number, height: number): Box => ({
      ...turned({ x: x + dx * scale, y: y + dy * scale }, { x, y }, rotate),
      width: width * scale,
      height: height * scale,
      rotate,
    });
    return [box(-10, -10, riderWidth, riderHeight), box(0, riderHeight / 2 - 10, mountWidth, mountHeight)];
  }

  private PipeCollision(): void {
    const { data, game } = this;
    const [rider, mount] = this.GetManCollider();
    for (const [index, pipe] of pieceOf(GameModules.Config, data.level).piece.entries()) {
      const pipeX = pipe.x + PIPE_OFFSET_X;
      if (Math.abs(this.x - pipeX) > NEAR || data.arrivedPipeIndex.includes(index)) continue;
      const [up, lip, down] = game.getPipeColliderData(index);
      // Read before this step's hit, so it tells only whether an earlier step broke the pipe.
      const wasBroken = data.brokenUpPipeIndex.includes(index) || data.brokenDownPipeIndex.includes(index);
      // The lip is tested against the rider alone; the mount may touch it without a hit.
      const hitsUp = boxesTouch(rider, up) || boxesTouch(rider, lip) || boxesTouch(mount, up);
      const hitsDown = boxesTouch(rider, down) || boxesTouch(mount, down);
      // A broken half can't be hit again, while the other half still can. If both are touched at
      // once, the upper one is handled first and the lower one waits for a later step.
      if (hitsUp && !data.brokenUpPipeIndex.includes(index)) this.hit(index, true);
      else if (hitsDown && !data.brokenDownPipeIndex.includes(index)) this.hit(index, false);
      // The second test is not redundant: `Hurt` may just have added this pipe, and a pipe that
      // cost health earns no score.
      if (this.x <= pipeX || data.arrivedPipeIndex.includes(index)) continue;
      game.AddScore(game.level.pipeScore[pipe.type], { x: pipeX, y: pipe.y });
      // For a pipe broken earlier, the centre of the gap is recorded instead of the rider's own
      // height.
      game.RecordPieceOrProp(0, index, wasBroken ? pipe.y : this.y);
      data.arrivedPipeIndex.push(index);
    }
  }

  /**
   * `Hurt` must come last, because it sets `isHurt` and the ultimate state, which would suppress
   * both the break and the stun of this same hit. In the ultimate state the pipe still breaks, but
   * `Hurt` returns at once.
   */
  private hit(index: number, isUpper: boolean): void {
    const { bird } = this.data;
    if (!bird.beBlurry && !bird.isHurt) this.BreakPipe(index, isUpper);
    if (!bird.beBigger && !bird.isUltimate) this.game.view?.showStun();
    this.Hurt(index);
  }

  private BreakPipe(index: number, isUpper: boolean): void {
    this.data[isUpper ? 'brokenUpPipeIndex' : 'brokenDownPipeIndex'].push(index);
    dispatch(MessageDef.FLAPPYMAN_GAME_BROKEN_PIPE, index, isUpper);
  }

  Hurt(index: number): void {
    const { data, base } = this;
    const { bird } = data;
    if (bird.isUltimate || bird.hurtDis > 0) return;
    bird.isHurt = true;
    this.game.view?.showPain();
    // The rider is now protected for `hurtNBDis` px, so touching the next pipe straight away costs
    // no second health point.
    this.AddUltimateState(base.hurtNBDis);
    bird.hurtDis = base.hurtNBDis;
    bird.health--;
    // Marks the pipe as done, which stops further collisions with it and its score.
    data.arrivedPipeIndex.push(index);
    this.game.RecordPieceOrProp(0, index, 0);
    dispatch(MessageDef.FLAPPYMAN_GAME_UI_UPDATE);
    if (bird.health > 0) return;
    this.mount.Die();
    // `Respawn` needs this position to work out how far the protection must reach.
    data.isDeadPipeX = pieceOf(GameModules.Config, data.level).piece[index].x + PIPE_OFFSET_X;
    this.game.GameOver();
  }

  private CollectCollection(): void {
    const { data, game } = this;
    const [rider, mount] = this.GetManCollider();
    const [[width]] = this.row.collider;
    for (const [index, prop] of pieceOf(GameModules.Config, data.level).prop.entries()) {
      const place: XY = { x: prop.x + PIPE_OFFSET_X, y: prop.y };
      // `collections` runs parallel to the piece's props, by index. Only props too far ahead are
      // skipped here; those behind the rider still go through the shape test.
      if (data.collections[index].beCollected || place.x - this.x > width) continue;
      const circle = { ...place, radius: PROP_RADIUS };
      if (!boxTouchesCircle(rider, circle) && !boxTouchesCircle(mount, circle)) continue;
      game.BeCollectedItemByIdx(index);
      dispatch(MessageDef.FLAPPYMAN_GAME_GET_PROP, index);
    }
  }

  // ---- end and new beginning

  /** After the last pipe and prop, lets the rider fly off the screen. */
  CheckLevelFinish(): void {
    const { piece, prop } = pieceOf(GameModules.Config, this.data.level);
    // Takes the last entry of each list, which must therefore be the one furthest to the right. An
    // empty list counts as 0.
    const end = Math.max(piece.at(-1)?.x ?? 0, prop.at(-1)?.x ?? 0) + PIPE_OFFSET_X + this.base.endDis;
    if (this.x < end || this.game.gamePhase !== 1) return;
    // Leaving phase 1 keeps the next step from starting the flight again.
    this.game.gamePhase = 3;
    this.mount.Die();
    const { x } = this;
    // The tween writes through the accessors into the saved position. Both targets count from the
    // x at the start, so the second stretch covers 1340 px.
    Tween.get(this as FlappyManBirdController, { override: true })
      .to({ x: x + 100, y: this.ground / 2, rotation: 0 }, 1000, Ease.quadInOut)
      .call(() => GameModules.SoundManager?.PlayEffect('effect_temple_yjcf_tap_mp3'))
      .to({ x: x + AWAY }, 1000, Ease.quintIn)
      .call(() => this.game.LevelFinish());
  }

  private resetMount(): void {
    // An end flight still running would go on moving the rider and finally call `LevelFinish`.
    Tween.removeTweens(this);
    this.mount.Reset(this.speed, ...this.row.attrs);
    this.data.bird.isDead = false;
  }

  /** Continues at the same position. The rider is protected until he has passed the pipe that he hit. */
  Respawn(): void {
    const { data, base } = this;
    this.resetMount();
    Object.assign(data.bird, { isHurt: false, hurtDis: 0, health: 1 });
    this.y = START.y;
    this.rotation = 0;
    this.game.RecordRevive(data.isDeadPipeX);
    // With a `respawnNBDis` of 600, the pipe at 5000 and the rider at 4900, the protection lasts
    // 700 px, that is until 600 px behind the pipe. Blurry keeps pipes whole, and ultimate
    // prevents the loss of health.
    const safe = base.respawnNBDis + data.isDeadPipeX - this.x;
    this.AddUltimateState(safe);
    this.AddBeBlurryState(safe);
  }

  /** Resets the rider for a new level. */
  Reset(): void {
    this.resetMount();
  }

  /**
   * Unlike `EixtGame`, this also marks the rider as dead, which `resetMount` undoes.
   */
  GameOver(): void {
    Tween.removeTweens(this);
    this.data.bird.isDead = true;
    this.mount.Die();
  }

  EixtGame(): void {
    Tween.removeTweens(this);
    this.mount.Die();
  }
}

/** Returns the collision shapes of a pipe with the centre of its gap at this point. */
export function pipeBodies(x: number, y: number, gap: number): [up: Box, lip: Box, down: Box] {
  const at = (body: Box, dy: number): Box => ({ ...body, x: x + body.x, y: y + body.y + dy });
  // Each half moves away by half the gap. For y 600 and a gap of 300, the three shapes get y -125,
  // 428 and 1320.
  return [at(UP, -gap / 2), at(LIP, -gap / 2), at(DOWN, gap / 2)];
}
