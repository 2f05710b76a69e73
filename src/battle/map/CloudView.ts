import { Group, Image, Tween } from '../../engine';
import { GameMap } from './GameMap';

/** The clouds of a scene. */
export interface MapClouds {
  res: string[];
  /** 1 moves right, other values left. */
  moveType: number;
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
  private clouds: MapClouds | undefined;
  private recordTime = 0;

  startPlayEff(clouds: MapClouds | undefined): void {
    this.Clear();
    if (clouds?.res.length) this.clouds = clouds;
  }

  updateTime(elapsed: number): void {
    if (!this.clouds) return;
    this.recordTime += elapsed;
    if (this.recordTime < PERIOD) return;
    this.recordTime -= PERIOD;
    this.launch(this.clouds);
  }

  private launch({ res, moveType }: MapClouds): void {
    const cloud = new Image(res[Math.floor(Math.random() * res.length)]);
    Object.assign(cloud, { scaleX: SCALE, scaleY: SCALE, alpha: 0.7 });
    this.addChild(cloud);
    cloud.validateNow();
    const before = -SCALE * cloud.width;
    const [from, to] = moveType === TO_RIGHT ? [before, GameMap.MAX_WIDTH] : [GameMap.MAX_WIDTH, before];
    cloud.x = from;
    cloud.y = Math.floor(Math.random() * GameMap.MAX_HEIGHT);
    const rise = SLOPE * (to - from);
    const time = Math.round((1000 * Math.hypot(to - from, rise)) / SPEED);
    Tween.get(cloud)
      .to({ x: to, y: cloud.y + rise }, time)
      .call(() => cloud.removeFromParent());
  }

  Clear(): void {
    for (const cloud of this.children) Tween.removeTweens(cloud);
    this.removeChildren();
    this.clouds = undefined;
    this.recordTime = 0;
  }
}
