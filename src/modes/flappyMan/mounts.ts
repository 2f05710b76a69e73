import { GameModules } from '../../core/modules/GameModules';
import { MathUtils } from '../../core/random/MathUtils';

export enum FlappyManMountType {
  TAP = 1,
  PRESS = 2,
  DRAG = 3,
}

/** Base class of mounts, which react differently to touches. Speeds in px/s; positive is up. */
export class FlappyManMount {
  readonly type: FlappyManMountType = FlappyManMountType.TAP;
  upSpeed = 0;
  /** Rotation of the rider in degrees per second. */
  rotateSpeed = 0;

  constructor(
    public speed = 250,
    public upAccelerate = 700,
    public gravity = 1800,
  ) {}

  Reset(speed: number, upAccelerate: number, gravity: number): void {
    Object.assign(this, { speed, upAccelerate, gravity, upSpeed: 0 });
  }
  Die(): void {
    this.OnTouchEnd();
  }
  OnTouchBegin(_y: number, _isPlaying: boolean): void {}
  OnTouchMove(_y: number): void {}
  OnTouchEnd(): void {}

  /** Called in every step. Returns the distance in px that a finger has moved the rider down. */
  step(seconds: number): number {
    this.upSpeed -= seconds * this.gravity;
    return 0;
  }
  /** Returns the rider's rotation after a step. */
  turn(rotation: number, seconds: number): number {
    return rotation + seconds * this.rotateSpeed;
  }
}

/** Jumps at each tap. The rider turns up quickly and down slowly. */
export class FlappyManTapFlyMount extends FlappyManMount {
  private readonly upRotate = -25;
  private readonly upRotateSpeed = -250;
  private upRotateTime = 0;
  override rotateSpeed = 45;

  override OnTouchBegin(): void {
    this.upSpeed = this.upAccelerate;
    this.upRotateTime = 0.1;
    GameModules.SoundManager?.PlayEffect('effect_temple_yjcf_tap_mp3');
  }
  override turn(rotation: number, seconds: number): number {
    if (this.upRotateTime <= 0) return super.turn(rotation, seconds);
    this.upRotateTime -= seconds;
    return Math.max(this.upRotate, rotation + seconds * this.upRotateSpeed);
  }
}

/** Rises while the screen is pressed. */
export class FlappyManPressMount extends FlappyManMount {
  override readonly type = FlappyManMountType.PRESS;
  private readonly maxUpSpeed = 720;
  private isPressed = false;
  private sound = 0;

  override OnTouchBegin(_y: number, isPlaying: boolean): void {
    if (!isPlaying || this.isPressed) return;
    this.isPressed = true;
    this.sound = GameModules.SoundManager?.PlayLoopEffect('effect_temple_yjcf_press_mp3') ?? 0;
  }
  override OnTouchEnd(): void {
    if (!this.isPressed) return;
    this.isPressed = false;
    GameModules.SoundManager?.StopLoopEffect(this.sound);
  }
  override step(seconds: number): number {
    super.step(seconds);
    if (this.isPressed) this.upSpeed += seconds * this.upAccelerate;
    this.upSpeed = MathUtils.Clamp(this.upSpeed, -this.maxUpSpeed, this.maxUpSpeed);
    return 0;
  }
  override Reset(speed: number, upAccelerate: number, gravity: number): void {
    this.OnTouchEnd();
    super.Reset(speed, upAccelerate, gravity);
  }
}

/** Moves in the opposite direction of the finger. */
export class FlappyManDragMount extends FlappyManMount {
  override readonly type = FlappyManMountType.DRAG;
  private finger: number | undefined;
  private moved = 0;

  override OnTouchBegin(y: number, isPlaying: boolean): void {
    if (isPlaying) this.finger = y;
  }
  override OnTouchMove(y: number): void {
    if (this.finger === undefined) return;
    this.moved -= y - this.finger;
    this.finger = y;
  }
  override OnTouchEnd(): void {
    this.finger = undefined;
    this.moved = 0;
  }
  override step(): number {
    const { moved } = this;
    this.moved = 0;
    return moved;
  }
}

export const mountClasses: Record<number, typeof FlappyManMount> = {
  [FlappyManMountType.TAP]: FlappyManTapFlyMount,
  [FlappyManMountType.PRESS]: FlappyManPressMount,
  [FlappyManMountType.DRAG]: FlappyManDragMount,
};
