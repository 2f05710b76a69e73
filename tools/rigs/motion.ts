/*
 * Turns the pose function of a clip into lists of samples, one per joint and channel. Joints are
 * walked parents first, because each frame builds on the frame above it, and joints with sway get
 * their turn from a simulated pendulum. Pendulums carry their state from step to step, so the
 * steps must run one after another. Recordings are cached and shared between callers, who must not
 * change them.
 */
import type { Clip, Figure, Joint, Move, Pose, Sway } from '../../content/rigs/figure';
import { STEP } from './curves';

export type Samples = Record<keyof Move, number[]>;

/** Marks parts whose opacity is not set by the pose. They keep their default. */
export const NATURAL = -1;
/**
 * The keys also decide which channels are recorded.
 */
const REST: Required<Move> = { x: 0, y: 0, turn: 0, wide: 1, high: 1, alpha: NATURAL };
const SWAY: Sway = { stiff: 110, damp: 7, hang: 0.35, air: 12 };
/** Loops run for this time in seconds before they are recorded, until swaying parts move regularly. */
const SETTLE = 4;
/**
 * In radians, about 109 degrees to either side of the parent.
 */
const FURTHEST = 1.9;

/** Rotation and position of a bone in the coordinates of the figure. */
interface Frame {
  a: number;
  b: number;
  c: number;
  d: number;
  x: number;
  y: number;
}

interface Pendulum {
  sway: Sway;
  /** Direction and length at rest. */
  dirX: number;
  dirY: number;
  length: number;
  /**
   * In radians and in the coordinates of the figure, whereas `swing` returns an angle relative to
   * the parent.
   */
  angle: number;
  speed: number;
  x: number;
  y: number;
  speedX: number;
  speedY: number;
  started: boolean;
}

function place(parent: Frame | undefined, joint: Joint, above: Joint | undefined, move: Required<Move>): Frame {
  const radians = (move.turn * Math.PI) / 180;
  const [cos, sin] = [Math.cos(radians), Math.sin(radians)];
  // Joints are given in the coordinates of the figure: y 100 under a parent at y 60 becomes an
  // offset of 40.
  const x = joint.x - (above?.x ?? 0) + move.x;
  const y = joint.y - (above?.y ?? 0) + move.y;
  const own = { a: cos * move.wide, b: sin * move.wide, c: -sin * move.high, d: cos * move.high };
  if (!parent) return { ...own, x, y };
  return {
    a: parent.a * own.a + parent.c * own.b,
    b: parent.b * own.a + parent.d * own.b,
    c: parent.a * own.c + parent.c * own.d,
    d: parent.b * own.c + parent.d * own.d,
    x: parent.a * x + parent.c * y + parent.x,
    y: parent.b * x + parent.d * y + parent.y,
  };
}

const angleOf = (frame: Frame | undefined): number => (frame ? Math.atan2(-frame.c, frame.d) : 0);

function hang(joint: Joint, next: Joint | undefined): Pendulum {
  const [tipX, tipY] = joint.tip ?? (next ? [next.x, next.y] : [joint.x, joint.y + 40]);
  // At least 12, because it is a divisor. If the tip lies on the joint, the direction is 0 and
  // only the spring acts.
  const length = Math.max(12, Math.hypot(tipX - joint.x, tipY - joint.y));
  return {
    sway: { ...SWAY, ...joint.sway },
    dirX: (tipX - joint.x) / length,
    dirY: (tipY - joint.y) / length,
    length,
    angle: 0,
    speed: 0,
    x: 0,
    y: 0,
    speedX: 0,
    speedY: 0,
    started: false,
  };
}

/** 0 for most of the time, rising to 1 at the end. */
function calm(share: number): number {
  const t = Math.max(0, (share - 0.45) / 0.55);
  return t * t * (3 - 2 * t);
}

/** Calculates one step of a pendulum whose upper end moves. Returns its angle relative to the parent, in degrees. */
function swing(p: Pendulum, at: Frame, parent: Frame | undefined, wanted: number, windX: number): number {
  const carried = angleOf(parent);
  const { stiff, damp, hang, air } = p.sway;
  const target = carried * (1 - hang) + wanted;
  // There is no previous position in the first step; measuring from (0, 0) would cause a jolt.
  const speedX = p.started ? (at.x - p.x) / STEP : 0;
  const speedY = p.started ? (at.y - p.y) / STEP : 0;
  // Inertia pushes against the acceleration of the upper end, so `p` must keep the values of the
  // previous step until both pushes are known.
  const pushX = -(speedX - p.speedX) / STEP + air * (windX - speedX);
  const pushY = -(speedY - p.speedY) / STEP - air * speedY;
  if (!p.started) p.angle = target;
  const [cos, sin] = [Math.cos(p.angle), Math.sin(p.angle)];
  // The direction in which the tip moves as the angle grows. For a bone pointing along positive y
  // at angle 0 it is (-1, 0).
  const acrossX = -(sin * p.dirX + cos * p.dirY);
  const acrossY = cos * p.dirX - sin * p.dirY;
  const pull = (pushX * acrossX + pushY * acrossY) / p.length;
  // The capped pull can hold a bone with the default stiffness at most 160 / 110 = 1.45 radians
  // from its target.
  p.speed += (stiff * (target - p.angle) - damp * p.speed + Math.max(-160, Math.min(160, pull))) * STEP;
  p.angle += p.speed * STEP;
  const turn = Math.max(-FURTHEST, Math.min(FURTHEST, p.angle - carried));
  p.angle = carried + turn;
  Object.assign(p, { x: at.x, y: at.y, speedX, speedY, started: true });
  return (turn * 180) / Math.PI;
}

/** Sorts the joints so that parents come before their children. */
export function inOrder(joints: readonly Joint[]): Joint[] {
  const names = new Set<string>();
  const rest = [...joints];
  const order: Joint[] = [];
  while (rest.length) {
    // Takes the first joint whose parent is already placed. If none is left, a parent is missing
    // or the joints form a circle.
    const at = rest.findIndex(({ parent }) => !parent || names.has(parent));
    if (at < 0) throw new Error(`No joint carries ${rest[0].name}`);
    const [joint] = rest.splice(at, 1);
    names.add(joint.name);
    order.push(joint);
  }
  return order;
}

type Recording = Map<string, Samples>;
const recordings = new WeakMap<readonly Joint[], Map<Clip, Recording>>();

/** Records the positions of all bones during a clip, 60 times per second. Figures with the same joints move in the same way. */
export function record(figure: Figure, clip: Clip): Recording {
  const known = recordings.get(figure.joints) ?? new Map<Clip, Recording>();
  recordings.set(figure.joints, known);
  const recording = known.get(clip) ?? play(inOrder(figure.joints), clip);
  known.set(clip, recording);
  return recording;
}

function play(joints: readonly Joint[], clip: Clip): Recording {
  const byName = new Map(joints.map((joint) => [joint.name, joint]));
  const steps = Math.max(1, Math.round(clip.seconds / STEP));
  const pendulums = new Map<string, Pendulum>();
  for (const joint of joints)
    if (joint.sway)
      pendulums.set(
        joint.name,
        hang(
          joint,
          joints.find((j) => j.parent === joint.name),
        ),
      );
  const recorded: Recording = new Map(
    joints.map(({ name }) => [name, { x: [], y: [], turn: [], wide: [], high: [], alpha: [] }]),
  );

  const step = (index: number, keep: boolean): void => {
    // Rounding can make the steps slightly longer than the clip, so the time is capped.
    const time = Math.min(index * STEP, clip.seconds);
    const pose: Pose = clip.pose(time);
    const frames = new Map<string, Frame>();
    // A whole number of gusts fits into the clip, so the wind ends as it began: 0.8 s gives 2
    // gusts, with a strength from 0.65 to 1.35.
    const gust = 1 + 0.35 * Math.sin((time / clip.seconds) * Math.PI * 2 * Math.max(1, Math.round(clip.seconds * 3)));
    for (const joint of joints) {
      const parent = joint.parent === undefined ? undefined : frames.get(joint.parent);
      const above = joint.parent === undefined ? undefined : byName.get(joint.parent);
      const move = { ...REST, ...pose[joint.name] };
      const pendulum = pendulums.get(joint.name);
      if (pendulum) {
        // The position of a joint does not depend on its own turn, so the upper end is known
        // before the pendulum moves.
        const at = place(parent, joint, above, { ...move, turn: 0 });
        move.turn = swing(pendulum, at, parent, (move.turn * Math.PI) / 180, -(clip.wind ?? 0) * gust);
      }
      frames.set(joint.name, place(parent, joint, above, move));
      if (!keep) continue;
      const samples = recorded.get(joint.name)!;
      for (const key in REST) samples[key as keyof Move].push(move[key as keyof Move]);
    }
  };

  // A loop of 1.5 s runs 3 times before recording. Its last step equals step 0 and is left out
  // here.
  if (clip.loop) for (let i = 0; i < Math.max(2, Math.ceil(SETTLE / clip.seconds)) * steps; i++) step(i % steps, false);
  for (let i = 0; i <= steps; i++) step(i, true);
  for (const name of pendulums.keys()) {
    const { turn } = recorded.get(name)!;
    // With a gap of 6 degrees, the middle sample of a loop changes by 3, that of another clip only
    // by about 0.14.
    const gap = turn[steps] - turn[0];
    // Loops return to their start; other clips end in the rest position.
    for (let i = 0; i <= steps; i++) turn[i] -= gap * (clip.loop ? i / steps : calm(i / steps));
  }
  return recorded;
}
