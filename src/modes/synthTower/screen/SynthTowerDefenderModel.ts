import { Component, Ease, Tween } from '../../../engine';
import { playOnce } from '../../../ui/spine';
import type { Point } from '../geometry';
import { moveTime } from '../movement';
import type { DefenderRow } from '../tables';

const [WHITE, DARK, SHUT] = [0xffffff, 0x7e8393, 0x6a6a6a];
const { quadIn, quadInOut } = Ease;
const ATTACK_SOUND = 'synthTower_attack_mp3';

export interface SynthTowerDefenderModel extends SynthTowerDefenderModelSkin {}
/** A defender on the board, as large as its cell. */
export class SynthTowerDefenderModel extends Component {
  private interval = 1;
  /** Speed of the game; 0 while it is paused. */
  speed = 1;

  /** Speed of movements on the board. They end even while the game is paused. */
  private get pace(): number {
    return this.speed > 0 ? this.speed : 1;
  }

  show({ res, atkInterval, atkType }: DefenderRow): void {
    this.anim.res = res;
    this.interval = atkType && atkInterval > 0 ? atkInterval : 1;
    this.PlayIdelAnim();
    this.setSpeed(this.speed);
  }

  setSpeed(speed: number): void {
    this.speed = speed;
    this.anim.setTimeScale(speed);
  }

  /** Shows an effect around the defender that lasts for the whole battle. Without `res` it ends. */
  showEffect(res = ''): void {
    this.effectSpine.res = res;
    if (res) this.effectSpine.setAnimation(0, 'a_1', true);
  }

  PlayIdelAnim(): void {
    this.anim.setAnimation(0, 'idel', true);
  }

  /** Defenders that attack more than once a second also play a faster attack animation. */
  PlayAttackAnim(sound: (name: string) => void): void {
    sound(ATTACK_SOUND);
    const { anim } = this;
    anim.setTimeScale(this.speed * Math.max(1, 1 / this.interval));
    const track = anim.setAnimation(0, 'attack');
    void track.waitPlayEnd().then(() => {
      anim.setTimeScale(this.speed);
      this.PlayIdelAnim();
    });
  }

  // ---- movements

  /** Moves to a position. Returns the duration in ms. */
  MoveTo({ x, y }: Point, delay = 0, arrived?: () => void): number {
    const time = moveTime(Math.sqrt((x - this.x) ** 2 + (y - this.y) ** 2)) / this.pace;
    const wait = delay / this.pace;
    const tween = Tween.get(this, { override: true }).wait(wait).to({ x, y }, time, quadIn);
    if (arrived) tween.call(arrived);
    return wait + time;
  }

  /** Falls to a position and bounces. */
  MoveFoward(place: Point, delay: number): number {
    const total = this.MoveTo(place, delay);
    const { pace } = this;
    const wait = delay / pace;
    Tween.get(this.modelLayer, { override: true })
      .wait(wait)
      .to({ scaleX: 0.8, scaleY: 1.2 }, total - wait, quadIn)
      .to({ scaleX: 1.2, scaleY: 0.8 }, 150 / pace, quadInOut)
      .to({ scaleX: 1, scaleY: 1 }, 200 / pace, quadInOut);
    return total;
  }

  private bounce(most: number): void {
    const { pace } = this;
    Tween.get(this.modelLayer, { override: true })
      .set({ scaleX: 0.63, scaleY: 0.63 })
      .to({ scaleX: most, scaleY: most }, 133 / pace, quadInOut)
      .to({ scaleX: 0.81, scaleY: 0.81 }, 133 / pace, quadInOut)
      .to({ scaleX: 1, scaleY: 1 }, 167 / pace, quadInOut);
  }

  OnUpgradeLv(row: DefenderRow): void {
    this.show(row);
    this.bounce(1.25);
    void playOnce(this.upLvVFX);
  }

  SetLightVisible(isVisible: boolean): void {
    this.lightImg.visible = isVisible;
    if (isVisible) this.bounce(1.2);
  }

  /** Darkens defenders without a target during a battle, and pots that cannot be opened. */
  changeDarkness(isDark: boolean, isShut = false): void {
    this.modelLayer.tint = isShut ? SHUT : isDark ? DARK : WHITE;
  }

  /** Shrinks to nothing, then leaves. */
  vanish(ms: number): void {
    Tween.get(this.modelLayer, { override: true })
      .to({ scaleX: 0, scaleY: 0 }, ms, quadIn)
      .call(() => this.removeFromParent());
  }
}
