/*
 * Lets single clouds drift diagonally across the map. `updateTime` adds up the elapsed ms and
 * launches a random picture whenever a minute is full, so the first cloud comes after one minute.
 * Each cloud removes itself at the end of its path, and new settings clear all clouds and restart
 * the count.
 */
import { Group, Image, Tween } from '../../engine';
import { GameMap } from './GameMap';

/** The clouds of a scene. */
export interface MapClouds {
  /** Pictures. Without them the scene has no clouds. */
  res?: string[];
  /** 1 moves right, other values left. */
  moveType?: number;
}

const PERIOD = 60_000;
const SCALE = 3;
const SLOPE = -0.6;
/** Speed in px per second. */
const SPEED = 40;
const TO_RIGHT = 1;

/** Clouds that move across the map, one per minute. */
export class CloudView extends Group {
  override touchEnabled = false;
  override touchChildren = false;
  private clouds: MapClouds = {};
  private recordTime = 0;

  startPlayEff(clouds: MapClouds | undefined): void {
    this.Clear();
    if (clouds) this.clouds = clouds;
  }

  updateTime(elapsed: number): void {
    const { res = [], moveType } = this.clouds;
    if (!res.length) return;
    this.recordTime += elapsed;
    if (this.recordTime < PERIOD) return;
    // Keeps the remainder, so that late frames do not add up: 60,016 ms leaves 16.
    this.recordTime -= PERIOD;
    this.launch(res, moveType === TO_RIGHT);
  }

  private launch(res: readonly string[], toRight: boolean): void {
    const cloud = new Image(res[Math.floor(Math.random() * res.length)]);
    Object.assign(cloud, { scaleX: SCALE, scaleY: SCALE, alpha: 0.7 });
    this.addChild(cloud);
    cloud.validateNow();
    const before = -SCALE * cloud.width;
    const [from, to] = toRight ? [before, GameMap.MAX_WIDTH] : [GameMap.MAX_WIDTH, before];
    cloud.x = from;
    cloud.y = Math.floor(Math.random() * GameMap.MAX_HEIGHT);
    // Clouds moving right rise, and those moving left sink. A path of 3000 px to the right rises
    // by 1800 px.
    const rise = SLOPE * (to - from);
    const time = Math.round((1000 * Math.hypot(to - from, rise)) / SPEED);
    Tween.get(cloud)
      .to({ x: to, y: cloud.y + rise }, time)
      .call(() => cloud.removeFromParent());
  }

  Clear(): void {
    // Stops the movements first, since removing a cloud from the group does not end its tween.
    for (const cloud of this.children) Tween.removeTweens(cloud);
    this.removeChildren();
    this.clouds = {};
    this.recordTime = 0;
  }
}
