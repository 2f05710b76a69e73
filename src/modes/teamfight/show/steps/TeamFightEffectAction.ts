/*
 * Plays the effect of a skill by laying out flights and moving their sprites over time. onInit()
 * looks up the effect's row, works out start, ends and durations with timesOf(), and borrows one
 * sprite per flight. An animation that stays in place plays once and is given back when it ends,
 * independently of the action's length. A moving effect loops, is repositioned on each update and
 * is given back in onFinish().
 */
import { GameModules } from '../../../../core/modules/GameModules';
import { MathUtils, type XY } from '../../../../core/random/MathUtils';
import { Bezier } from '../../../../core/util/Bezier';
import type { StepOf } from '../../fight/steps';
import type { EffectRow } from '../../fight/tables';
import { getRealPos } from '../board/places';
import type { Ground } from './Ground';
import { ActionState, TeamFightBaseShowAction } from './TeamFightBaseShowAction';
import type { TeamFightEffect2 } from './TeamFightEffect2';

enum Way {
  Stays = 0,
  Straight = 1,
  Curve = 2,
}

const EACH = 2;
const ABOVE = 1;
/** Minimum and maximum bend in px of a curve whose ends are in line. */
const [LEAST_BEND, MOST_BEND] = [30, 100];

/** A moving effect. */
interface Flight {
  sprite: TeamFightEffect2;
  end: XY;
  time: number;
  /** Control point of the curve. */
  over: XY;
}

/** Total duration, and duration of each flight. Delayed flights end later. */
export function timesOf(
  { time = 0, speed = 0, delayTime = 0, move }: Pick<EffectRow, 'time' | 'speed' | 'delayTime' | 'move'>,
  from: XY,
  ends: readonly XY[],
): { length: number; ways: number[] } {
  // Each target after the first starts delayTime later, so three targets with a delay of 100 add
  // 200 in total.
  const delays = delayTime * Math.max(0, ends.length - 1);
  // A fixed time includes the delays: 600 with three targets and a delay of 100 leaves 400 for
  // each moving flight. At least 1 remains if the delays use it all up.
  if (time > 0) return { length: time, ways: ends.map(() => (move ? Math.max(1, time - delays) : time)) };
  if (speed <= 0) return { length: 0, ways: ends.map(() => 0) };
  // The speed is in px per second: a distance of 250 at speed 500 takes 500 ms.
  const ways = ends.map(({ x, y }) => (Math.hypot(x - from.x, y - from.y) / speed) * 1000);
  return { length: Math.max(0, ...ways) + delays, ways };
}

/** Uses normal random numbers, not those of the fight, since it affects only the display. */
function bend(a: number, b: number): number {
  // Ends that differ on this axis get a control point between them. Equal ones, say both 100, get
  // 0 to 70 or 130 to 200, as the curve would otherwise be a straight line.
  if (a !== b) return MathUtils.limit(Math.min(a, b), Math.max(a, b));
  return a + MathUtils.limit(LEAST_BEND, MOST_BEND) * MathUtils.GetRandomSign();
}

/** Effect of a skill: in place, on a hero or as a projectile. */
export class TeamFightEffectAction extends TeamFightBaseShowAction {
  private row: EffectRow | undefined;
  private from: XY = { x: 0, y: 0 };
  private flights: Flight[] = [];
  private length = 0;

  constructor(
    private readonly ground: Ground,
    private readonly step: StepOf<'Effect'>,
  ) {
    super();
  }

  protected override onInit(): void {
    const { effect, caster, targets, cell } = this.step;
    const row = GameModules.Config.TeamFightEffectConfig?.[effect];
    this.row = row;
    if (!row) {
      console.error(`缺少特效配置${effect}`);
      return;
    }
    const { heroes, scene } = this.ground;
    const parent = row.layer === ABOVE ? scene.effGroup_Up : scene.effGroup_Down;
    this.from = getRealPos(caster.pos, row.pos);
    const ends =
      row.count === EACH
        ? targets.map(({ pos }) => getRealPos(pos, row.targetPos))
        : [cell ? getRealPos(cell, 0) : this.from];
    const { length, ways } = timesOf(row, this.from, ends);
    this.length = length;
    this.flights = ends.map((end, i) => ({
      sprite: heroes.getEffect(row, parent),
      end,
      time: ways[i],
      over: { x: bend(this.from.x, end.x), y: bend(this.from.y, end.y) },
    }));
    for (const flight of this.flights) this.place(flight, row);
  }

  private place({ sprite, end }: Flight, { move, pos, targetPos }: EffectRow): void {
    const { from } = this;
    if (move === Way.Stays) {
      // The caster's place wins over the target's; with neither set, the sprite's position is left
      // as it is.
      Object.assign(sprite, pos ? from : targetPos ? end : {});
      sprite.playSpineAni(false, () => this.ground.heroes.putEffect(sprite));
      return;
    }
    Object.assign(sprite, from);
    // The picture points right.
    if (from.x >= end.x) sprite.scaleX = -Math.abs(sprite.scaleX);
    this.turn(sprite, end.x - from.x, end.y - from.y);
    sprite.playSpineAni(true);
  }

  /** Rotates the effect towards its direction of flight. */
  private turn(sprite: TeamFightEffect2, x: number, y: number): void {
    if (this.row?.isRotate || (!x && !y)) return;
    // A mirrored picture points left, so both parts of the direction change sign: straight left,
    // -100 and 0, gives an angle of 0 instead of 180.
    const side = Math.sign(sprite.scaleX);
    sprite.rotation = MathUtils.getAngle(Math.atan2(y * side, x * side));
  }

  protected override onUpdate(): ActionState {
    const { row, length, _updateTime: now } = this;
    if (!row) return ActionState.GivenUp;
    if (row.move !== Way.Stays) for (const [i, flight] of this.flights.entries()) this.fly(flight, i, row);
    return now < length ? ActionState.Running : ActionState.Finished;
  }

  private fly({ sprite, end, time, over }: Flight, i: number, { move, delayTime = 0 }: EffectRow): void {
    const { from, length, _updateTime: now } = this;
    const begins = delayTime * i;
    // The last flight ends with the action and each earlier one delayTime sooner. A short flight
    // that arrives before this waits at its end.
    const ends = length - delayTime * (this.flights.length - i - 1);
    sprite.visible = now >= begins && now <= ends;
    if (!sprite.visible) return;
    const share = Math.max(0, Math.min(1, (now - begins) / Math.max(1, time)));
    if (move === Way.Straight) {
      MathUtils.Lerp(from.x, from.y, end.x, end.y, share, sprite);
      return;
    }
    // The previous position is read before the sprite moves, since the difference between the two
    // gives the direction along the curve.
    const { x, y } = sprite;
    Bezier.PointOnQuadraticBezier([from, over, end], share, sprite);
    this.turn(sprite, sprite.x - x, sprite.y - y);
  }

  protected override onFinish(): void {
    if (this.row?.move !== Way.Stays) for (const { sprite } of this.flights) this.ground.heroes.putEffect(sprite);
  }
}
