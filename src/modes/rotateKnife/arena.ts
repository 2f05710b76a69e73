/*
 * Computes the game of rotating knives without any display. The constructor places fighters, finds
 * and gates; after that, `step` advances everything by a time span and reports what happened
 * through the events. The caller sets the player's direction before a step and may use props
 * between steps. Knives pass through a cycle: a find is picked up and becomes knives in the rings,
 * a collision knocks a knife off, and it flies away as a new find. Positions are in px from the
 * centre of the arena.
 */
import type { XY } from '../../core/random/MathUtils';
import { Attribute } from '../base/Attribute';
import { type KnifeRings, ringSlots } from './rings';
import { type Circle, RotateKnifeUtils as meets, type Rect } from './shapes';

type Range = [least: number, most: number];
/**
 * Distances from a centre on each axis, not coordinates. The side is drawn separately, so [300,
 * 400] stands for -400 to -300 as well as 300 to 400.
 */
interface Area {
  x: Range;
  y: Range;
}
/** Times are in ms, speeds in px/s, spin speeds in degrees/s. */
export interface KnifeBase extends KnifeRings {
  /** Maximum level → id of the player's body in `RotateKnifeMonsterConfig`. */
  playerId: Record<number, number>;
  speedItemTime: number;
  speedItemPercent: number;
  superItemTime: number;
  /** Duration of the protection after a revival or a teleport. */
  replayItemTime: number;
  enemyPos: Area;
  knifePos: Area;
  gatePos: Area;
  groundKnifeRadius: number;
  gateRadius: number;
}
export interface KnifeLevel {
  id: number;
  monsters: number[];
  /** Knives that a find gives → number of such finds. */
  knifeCount: Record<number, number>;
  gateCount: number;
}
interface KnifeMonsterRow {
  id: number;
  radius: number;
  knifeCount: number;
  knifeSpeed: number;
  moveSpeed?: number;
  attackRadius?: number;
  patrolRadius?: number;
  res?: string;
}
/**
 * A row with all columns. Whoever supplies the rows must fill in the optional ones, since a
 * missing speed or radius would turn the calculations into NaN.
 */
export type KnifeMonster = Required<KnifeMonsterRow>;

declare module '../../core/config/rows' {
  interface TableColumns {
    'modes/rotateKnife': {
      RotateKnifeBaseConfig: KnifeBase;
      RotateKnifeLevelConfig: Rows<KnifeLevel>;
      RotateKnifeMonsterConfig: Rows<KnifeMonsterRow>;
    };
  }
}

/**
 * `angle`, `radius` and the owner's position determine x, y and `rotate`. After a change to one of
 * them, `place` must run again.
 */
export interface Knife extends Rect {
  owner: Fighter;
  angle: number;
  radius: number;
}
export interface Fighter extends XY {
  body: KnifeMonster;
  radius: number;
  knives: Knife[];
  /** Direction in which the knives turn. */
  spin: 1 | -1;
  /**
   * Centre of the patrol. It is a separate object, so it does not move with the fighter.
   */
  start: XY;
  /**
   * For an enemy, a zero vector means that the next step chooses a new direction.
   */
  direction: XY;
  /**
   * Once set, it stays set even if the player gets far away; only `calm` resets it.
   */
  isAttacking: boolean;
}
export interface Find extends XY {
  radius: number;
  count: number;
  /**
   * Present while the knife is in the air, when it cannot be picked up. `time` and `length` are in
   * ms.
   */
  flight?: { path: [from: XY, bend: XY, to: XY]; time: number; length: number };
}
export interface Gate extends XY {
  radius: number;
  isOpen: boolean;
}

/** Events sent to the window. */
export interface ArenaEvents {
  taken?(): void;
  clashed?(at: XY): void;
  killed?(enemy: Fighter): void;
  jumped?(): void;
  over?(isWon: boolean): void;
}

/**
 * Size for collisions. The panel draws the knives slightly larger, with 28 × 72 px.
 */
const [KNIFE_WIDTH, KNIFE_HEIGHT] = [20, 64];
/** The arena is a square. */
export const HALF = 1900;
const [FLIGHT_SPEED, FLY]: [number, Range] = [500, [300, 400]];
const GATE_DISTANCE = 400;
const MOST_DRAWS = 10_000;
const PATROL = 0.6;
/** Time in ms after which enemies see twice as far. */
const SIGHT_DOUBLES = 60_000;

const far = (a: XY, b: XY): number => Math.hypot(a.x - b.x, a.y - b.y);
/**
 * Limits a coordinate so that the whole body stays inside. With a radius of 50, the range is -1850
 * to 1850.
 */
const held = (value: number, radius: number): number => Math.max(radius - HALF, Math.min(HALF - radius, value));

/**
 * `held` stops a body exactly at this limit, so equality must count as touching the wall.
 */
const isAtWall = ({ x, y, radius }: Circle): boolean => Math.max(Math.abs(x), Math.abs(y)) >= HALF - radius;

/** Whether the fighter is getting closer to his starting position. */
const isReturning = ({ x, y, start, direction }: Fighter): boolean =>
  direction.x * (start.x - x) + direction.y * (start.y - y) > 0;

/** Outer radius of a fighter's knives. The last knife is in the outermost ring. */
const reachOf = ({ knives }: Fighter): number => (knives.at(-1)?.radius ?? 0) + KNIFE_HEIGHT;

/** Body for a level: the entry with the lowest bound that is not below the level. */
export function bodyFor(playerId: Record<number, number>, level: number): number {
  // Integer keys of an object are listed in ascending order, so `find` meets the lowest suitable
  // bound first. A level above all bounds gets the first entry.
  const bounds = Object.keys(playerId).map(Number);
  return playerId[bounds.find((bound) => bound >= level) ?? bounds[0]];
}

/** The arena with the rules for knives and collisions. */
export class Arena {
  readonly player: Fighter;
  enemies: Fighter[] = [];
  finds: Find[] = [];
  gates: Gate[] = [];
  readonly moveSpeed: Attribute;
  readonly knifeSpeed: Attribute;
  /** Factor for the distance at which enemies attack. It grows with time, so that the last enemies find the player. */
  private sight = 1;
  /** Remaining duration of each effect in ms. */
  readonly left = { speed: 0, super: 0, untouchable: 0 };

  constructor(
    private readonly base: KnifeBase,
    { monsters, knifeCount, gateCount }: KnifeLevel,
    rowOf: (id: number) => KnifeMonster,
    level: number,
    private readonly random: () => number = Math.random,
    private readonly events: ArenaEvents = {},
  ) {
    const body = rowOf(bodyFor(base.playerId, level));
    this.player = this.fighter(body, { x: 0, y: 0 });
    this.moveSpeed = new Attribute(1, body.moveSpeed);
    this.knifeSpeed = new Attribute(2, body.knifeSpeed);
    for (const id of monsters) {
      const row = rowOf(id);
      this.enemies.push(this.fighter(row, this.scatter(base.enemyPos, row.radius)));
    }
    for (const [count, times] of Object.entries(knifeCount))
      for (let i = 0; i < times; i++)
        this.finds.push({
          ...this.scatter(base.knifePos, base.groundKnifeRadius),
          radius: base.groundKnifeRadius,
          count: Number(count),
        });
    for (let i = 0; i < gateCount; i++) this.addGate();
  }

  // ---- setup

  /** A random position within a distance range on each axis. The whole body stays inside the arena. */
  private scatter({ x, y }: Area, radius: number, centre: XY = { x: 0, y: 0 }): XY {
    // Draws twice per axis: first the distance, then the side. The draws 0.5 and 0.2 turn [300,
    // 400] into -350.
    const along = ([least, most]: Range): number =>
      (least + this.random() * (most - least)) * (this.random() < 0.5 ? -1 : 1);
    return { x: held(centre.x + along(x), radius), y: held(centre.y + along(y), radius) };
  }

  private fighter(body: KnifeMonster, at: XY): Fighter {
    const fighter: Fighter = {
      ...at,
      body,
      radius: body.radius,
      knives: [],
      spin: 1,
      start: at,
      direction: { x: 0, y: 0 },
      isAttacking: false,
    };
    // The knives are added afterwards because they need the finished fighter as their owner.
    this.arm(fighter, body.knifeCount);
    return fighter;
  }

  /** Adds knives and rearranges all knives of the fighter. */
  private arm(fighter: Fighter, more: number): void {
    // All knives are replaced by new objects, which also closes the gaps left by lost ones. With 5
    // knives and a find of 3, the slots are computed for 8.
    const slots = ringSlots(this.base, fighter.knives.length + more);
    fighter.knives = slots.map(({ rotate: angle, radius }) => {
      const knife = { owner: fighter, angle, radius, width: KNIFE_WIDTH, height: KNIFE_HEIGHT, x: 0, y: 0, rotate: 0 };
      return this.place(knife);
    });
  }

  private place(knife: Knife): Knife {
    const angle = (knife.angle * Math.PI) / 180;
    // An angle of 0 is straight above the owner and 90 to his right. An owner at (100, 100) with
    // radius 80 and angle 90 has the knife at (180, 100).
    knife.x = knife.owner.x + knife.radius * Math.sin(angle);
    knife.y = knife.owner.y - knife.radius * Math.cos(angle);
    knife.rotate = knife.angle;
    return knife;
  }

  private addGate(): void {
    const { gatePos, gateRadius } = this.base;
    let at = this.scatter(gatePos, gateRadius);
    // The limit guarantees an end when there is no room for another gate; the last position drawn
    // is then used despite the distance.
    for (let draw = 1; draw < MOST_DRAWS && this.gates.some((gate) => far(gate, at) < GATE_DISTANCE); draw++)
      at = this.scatter(gatePos, gateRadius);
    this.gates.push({ ...at, radius: gateRadius, isOpen: true });
  }

  // ---- a step

  get isUntouchable(): boolean {
    return this.left.untouchable > 0;
  }

  step(ms: number): void {
    this.sight += ms / SIGHT_DOUBLES;
    // The effects are counted down before the movement, so a speed-up that runs out in this step
    // no longer applies to it.
    this.countDown(ms);
    const seconds = ms / 1000;
    this.move(this.player, this.moveSpeed.currentValue, this.knifeSpeed.currentValue, seconds);
    for (const enemy of this.enemies) {
      // The player has already moved, so attackers aim at his new position.
      this.decide(enemy);
      const { moveSpeed, knifeSpeed } = enemy.body;
      this.move(enemy, enemy.isAttacking ? moveSpeed : PATROL * moveSpeed, knifeSpeed, seconds);
    }
    for (const find of this.finds) fly(find, ms);
    // Gates come before the hits, so the protection after a jump already counts in this step.
    this.useGate();
    this.pickUp();
    // Hits on the player are checked first: if both sides hit each other in the same step, the
    // player loses and the enemy stays.
    if (!this.isUntouchable && this.enemies.some((enemy) => this.cuts(enemy, this.player))) {
      this.events.over?.(false);
      return;
    }
    for (const enemy of [...this.enemies]) if (this.cuts(this.player, enemy)) this.kill(enemy);
    // Enemies killed in this step are no longer in the list, so their knives do not collide.
    for (const enemy of this.enemies) this.clash(enemy);
    if (!this.enemies.length) this.events.over?.(true);
  }

  private countDown(ms: number): void {
    const { left } = this;
    const wasFast = left.speed > 0;
    for (const name of ['speed', 'super', 'untouchable'] as const) left[name] = Math.max(0, left[name] - ms);
    // Takes the addition back only in the step in which the time runs out.
    if (wasFast && !left.speed) for (const value of [this.moveSpeed, this.knifeSpeed]) value.setAddition(0, 0);
  }

  private move(fighter: Fighter, speed: number, spin: number, seconds: number): void {
    const { direction, radius } = fighter;
    fighter.x = held(fighter.x + direction.x * speed * seconds, radius);
    fighter.y = held(fighter.y + direction.y * speed * seconds, radius);
    for (const knife of fighter.knives) {
      // The angle may exceed 360 or become negative, which sine and cosine tolerate.
      knife.angle += fighter.spin * spin * seconds;
      this.place(knife);
    }
  }

  private decide(enemy: Fighter): void {
    const { player } = this;
    const { attackRadius, patrolRadius } = enemy.body;
    // The protection also keeps enemies from starting an attack.
    if (!enemy.isAttacking && !this.isUntouchable && far(enemy, player) <= attackRadius * this.sight)
      enemy.isAttacking = true;
    if (enemy.isAttacking) {
      // The 1 avoids a division by zero when both are at the same point; the direction is then
      // zero.
      const way = far(enemy, player) || 1;
      enemy.direction = { x: (player.x - enemy.x) / way, y: (player.y - enemy.y) / way };
    } else if (!(enemy.direction.x || enemy.direction.y)) {
      const angle = this.random() * 2 * Math.PI;
      enemy.direction = { x: Math.cos(angle), y: Math.sin(angle) };
    } else if (isAtWall(enemy) || (far(enemy, enemy.start) >= patrolRadius && !isReturning(enemy))) {
      // Return to the starting position with a slight random deviation.
      const home = Math.atan2(enemy.start.y - enemy.y, enemy.start.x - enemy.x) + (this.random() - 0.5) * 1.6;
      // The deviation is at most 0.8 rad, about 46 degrees, so the new direction still leads
      // closer to the start. `isReturning` then holds, which prevents another turn at each step
      // beyond the patrol radius.
      enemy.direction = { x: Math.cos(home), y: Math.sin(home) };
    }
  }

  private cuts(owner: Fighter, victim: Fighter): boolean {
    // The cheap comparison of distances comes first and spares the exact test for distant
    // fighters. An owner without knives cannot hit.
    return (
      far(owner, victim) <= reachOf(owner) + victim.radius &&
      owner.knives.some((knife) => meets.checkRectCircleCollision(knife, victim))
    );
  }

  // ---- gates and items

  private useGate(): void {
    const gate = this.gates.find((one) => one.isOpen && meets.checkCircleCircleCollision(one, this.player));
    if (!gate) return;
    // Closes the gate just entered and opens all the others, including those closed by an earlier
    // jump.
    for (const one of this.gates) one.isOpen = one !== gate;
    const others = this.gates.filter(({ isOpen }) => isOpen);
    if (!others.length) return;
    const target = others[Math.floor(this.random() * others.length)];
    this.calm();
    Object.assign(this.player, { x: target.x, y: target.y });
    // The movement of this step is over, so the knives must be brought along here.
    for (const knife of this.player.knives) this.place(knife);
    // Otherwise the player, who stands in this gate, would jump again at the next step. After a
    // jump from A to B, only C of three gates is open.
    target.isOpen = false;
    this.left.untouchable += this.base.replayItemTime;
    this.events.jumped?.();
  }

  /** Stops all enemies from attacking. */
  private calm(): void {
    for (const enemy of this.enemies) Object.assign(enemy, { isAttacking: false, direction: { x: 0, y: 0 } });
  }

  private pickUp(): void {
    // At most one find is picked up per step.
    const find = this.finds.find((one) => !one.flight && meets.checkCircleCircleCollision(one, this.player));
    if (!find) return;
    this.finds = this.finds.filter((one) => one !== find);
    this.arm(this.player, find.count);
    this.events.taken?.();
  }

  // ---- fights

  private kill(enemy: Fighter): void {
    this.enemies = this.enemies.filter((one) => one !== enemy);
    this.events.killed?.(enemy);
  }

  private clash(enemy: Fighter): void {
    const { player } = this;
    if (far(player, enemy) > reachOf(player) + reachOf(enemy)) return;
    for (const theirs of [...enemy.knives]) {
      // The player's list is read again for each enemy knife, so a knife that has just fallen
      // cannot collide twice. Rectangles of 20 × 64 px have a diagonal of about 67 px, so the
      // limit of 84 skips no collision.
      const ours = player.knives.find(
        (knife) => far(knife, theirs) <= KNIFE_HEIGHT + KNIFE_WIDTH && meets.checkRectRectCollision(knife, theirs),
      );
      if (!ours) continue;
      // Each collision reverses both fighters, so two in one step cancel each other out.
      player.spin = player.spin === 1 ? -1 : 1;
      enemy.spin = enemy.spin === 1 ? -1 : 1;
      // An unbreakable knife stays and can knock off several others in the same step.
      if (!this.left.super) this.drop(ours);
      this.drop(theirs);
      this.events.clashed?.({ x: (ours.x + theirs.x) / 2, y: (ours.y + theirs.y) / 2 });
    }
  }

  /** The knife flies away and becomes an item where it lands. */
  private drop(knife: Knife): void {
    const { owner } = knife;
    // The order is kept, so the last knife is still in the outermost ring, as `reachOf` requires.
    owner.knives = owner.knives.filter((one) => one !== knife);
    const radius = this.base.groundKnifeRadius;
    const from = { x: knife.x, y: knife.y };
    const to = this.scatter({ x: FLY, y: FLY }, radius, from);
    // Picks a value between both ends. If they are equal, for example at a wall, it deviates by 30
    // to 100 px so that the path is still curved.
    const between = (a: number, b: number): number =>
      a === b ? a + (30 + this.random() * 70) * (this.random() < 0.5 ? 1 : -1) : a + this.random() * (b - a);
    const bend = { x: between(from.x, to.x), y: between(from.y, to.y) };
    // A distance of 500 px at 500 px/s takes 1000 ms.
    const flight: Find['flight'] = { path: [from, bend, to], time: 0, length: (far(from, to) / FLIGHT_SPEED) * 1000 };
    this.finds.push({ ...from, radius, count: 1, flight });
  }

  // ---- props

  speedUp(): void {
    // A second use during the effect prolongs the time but does not raise the speed further.
    if (!this.left.speed)
      for (const value of [this.moveSpeed, this.knifeSpeed]) value.setAddition(this.base.speedItemPercent, 0);
    this.left.speed += this.base.speedItemTime;
  }

  strengthen(): void {
    this.left.super += this.base.superItemTime;
  }

  revive(): void {
    // Attackers would otherwise keep following the player during the protection and hit him when
    // it ends.
    this.calm();
    this.left.untouchable += this.base.replayItemTime;
  }
}

function fly(find: Find, ms: number): void {
  const { flight } = find;
  if (!flight) return;
  flight.time += ms;
  const t = Math.min(1, flight.time / flight.length);
  const [from, bend, to] = flight.path;
  // A quadratic Bézier curve. Halfway, the position consists of a quarter of the start, half of
  // the bend and a quarter of the end.
  const at = (axis: 'x' | 'y'): number => (1 - t) ** 2 * from[axis] + 2 * t * (1 - t) * bend[axis] + t ** 2 * to[axis];
  find.x = at('x');
  find.y = at('y');
  // From now on, the knife can be picked up, even in the same step.
  if (t === 1) find.flight = undefined;
}
