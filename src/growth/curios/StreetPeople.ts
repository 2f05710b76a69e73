import { MapGrid } from '../../battle/map/MapGrid';
import { GameModules } from '../../core/modules/GameModules';
import { MathUtils } from '../../core/random/MathUtils';
import { text } from '../../core/text/words';
import { TimerManager } from '../../core/timers/TimerManager';
import { AsyncQueue } from '../../core/util/AsyncQueue';
import { Component, Ease, type Group, Tween } from '../../engine';

interface XY {
  x: number;
  y: number;
}

/** A point of a path. More texts are available in front of shops. */
export interface WayPoint {
  point: XY;
  type: 0 | 1;
}

const [WALK, STAND] = ['move', 'stand'];
/** Speed in px per second. */
const PACE = 46;
const TALK = 2600;
/** Distance in px from the street to the ends of the paths. There, speech bubbles are also off the screen. */
const OUTSIDE = 180;

export interface CuriosTaoBaoEntity extends CuriosTaoBaoEntitySkin {}
/** A person walking along the street. */
export class CuriosTaoBaoEntity extends Component {
  // A speech bubble may cover a shop.
  override touchEnabled = false;
  override touchChildren = false;

  constructor(look: string, from: XY) {
    super();
    this.x = from.x;
    this.y = from.y;
    this.figure.res = look;
    this.speech.visible = false;
  }

  /** Performs a queue of steps. */
  setData(steps: AsyncQueue): void {
    steps.play();
  }

  moveEvent({ x, y }: XY, done: () => void): void {
    // All figures face right by default.
    this.figure.scaleX = Math.abs(this.figure.scaleX) * (x < this.x ? -1 : 1);
    this.figure.play(WALK);
    const ms = (Math.hypot(x - this.x, y - this.y) / PACE) * 1000;
    Tween.get(this, { override: true }).to({ x, y }, ms, Ease.linear).call(done);
  }

  speakEvent(words: string, done: () => void): void {
    this.figure.play(STAND);
    this.talkLab.text = words;
    this.speech.visible = true;
    Tween.get(this, { override: true })
      .wait(TALK)
      .call(() => {
        this.speech.visible = false;
        done();
      });
  }

  stopEvent(animation: string, done: () => void): void {
    this.figure.play(animation, 1).add(STAND, 0);
    Tween.get(this, { override: true }).wait(TALK).call(done);
  }

  goAway(): void {
    Tween.removeTweens(this);
    this.removeFromParent();
  }
}

const PAUSE = 2500;

/** Controls the people in the street: they enter on one side, stop, talk, and leave on the other. */
export class CuriosTaoBaoHelp {
  static readonly People_Config = [1, 2, 3, 4, 5, 6].map((number) => `sp_curios_role_0${number}`);
  static readonly Anim_Config = ['stand', 'moxiaba', 'naotou'];
  static readonly MaxCount = 12;
  private readonly people = new Set<CuriosTaoBaoEntity>();

  /** `rows`: layers in which people walk, the farthest first. Each shop is in front of the row behind it. */
  constructor(
    private readonly rows: readonly Group[],
    /** The places in front of the shop doors, one in each row. */
    private readonly doors: readonly XY[],
  ) {}

  onEnter(): void {
    for (let i = 0; i < CuriosTaoBaoHelp.MaxCount / 2; i++) this.come(MathUtils.limitInteger(0, 100) / 100);
    TimerManager.ins().doTimer(PAUSE, 0, this.next, this);
  }

  onExit(): void {
    TimerManager.ins().removeAll(this);
    for (const one of this.people) one.goAway();
    this.people.clear();
  }

  private next(): void {
    if (this.people.size < CuriosTaoBaoHelp.MaxCount) this.come(0);
  }

  /** Adds a person who has already walked a fraction of the path. */
  private come(share: number): void {
    const row = MathUtils.limitInteger(0, this.rows.length - 1);
    const way = this.wayIn(row);
    if (!way.length) return;
    const first = Math.floor(share * (way.length - 1));
    const looks = CuriosTaoBaoHelp.People_Config;
    const one = new CuriosTaoBaoEntity(looks[MathUtils.limitInteger(0, looks.length - 1)], way[first].point);
    this.people.add(one);
    // People who stand lower on the screen are nearer and cover the others. `y` never changes, so sorting once is enough.
    const { children } = this.rows[row];
    this.rows[row].addChildAt(one, children.filter(({ y }) => y <= one.y).length);
    this.randomEvent(one, first + 1, way);
  }

  /** A path past the shop of a row, in either direction. Empty if the map has blocked cells there. */
  private wayIn(row: number): WayPoint[] {
    const { manMap: map } = GameModules.Config.CuriosBaseConfig ?? {};
    if (!map) return [];
    const grid = new MapGrid();
    grid.initGrid(map.realHeight, map.realWidth, map.datas, map.blockw, map.blockh);
    const door = this.doors[row];
    const line = Math.floor(door.y / map.blockh);
    for (let column = 0; column < map.realWidth; column++) if (!grid.isWalkableTile(column, line)) return [];
    const y = (line + MathUtils.limitInteger(0, 100) / 100) * map.blockh;
    const stops = [-OUTSIDE, 140, door.x, 560, map.realWidth * map.blockw + OUTSIDE].sort((a, b) => a - b);
    const way = stops.map((x): WayPoint => ({ point: { x, y }, type: x === door.x ? 1 : 0 }));
    return MathUtils.limitInteger(0, 1) ? way : way.reverse();
  }

  removeEntity(one: CuriosTaoBaoEntity): void {
    this.people.delete(one);
    one.goAway();
  }

  /** Plans random actions along a path. */
  randomEvent(one: CuriosTaoBaoEntity, from: number, way: readonly WayPoint[]): void {
    const { manNormalTalk = [], manSpecialTalk = [] } = GameModules.Config.CuriosBaseConfig ?? {};
    const steps = new AsyncQueue();
    for (const { point, type } of way.slice(from)) {
      steps.push((done) => one.moveEvent(point, done));
      const words = MathUtils.randomArray(type ? manSpecialTalk : manNormalTalk);
      if (words && MathUtils.limitInteger(0, 100) > 75) steps.push((done) => one.speakEvent(text(words), done));
      const pause = MathUtils.randomArray(CuriosTaoBaoHelp.Anim_Config);
      if (pause && MathUtils.limitInteger(0, 100) > 70) steps.push((done) => one.stopEvent(pause, done));
    }
    steps.setComplete(() => this.removeEntity(one));
    one.setData(steps);
  }
}
