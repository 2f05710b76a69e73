import type { Pose } from '../figure';
import { gaze } from '../moments';
import { personJoints } from './joints';

/** The pose of a standing person. Animations contain only the differences from it. */
export const rest = {
  /** The offset of the hips. */
  x: 0,
  y: 1,
  /** Rotates the whole person around the hips. */
  spin: 0,
  /** −1: mirrored. */
  side: 1,
  /** Below 1: compressed, above 1: stretched, with constant volume. */
  stretch: 1,
  lean: 0,
  nod: 0,
  /** 1: open, 0: closed. */
  eyes: 1,
  nearArm: 6,
  nearElbow: -8,
  farArm: -6,
  farElbow: -10,
  /** Turn of the weapon in the near hand: 0 points ahead, 90 down. */
  blade: 152,
  nearX: -4,
  nearY: 0,
  nearTilt: 0,
  farX: 5,
  farY: 0,
  farTilt: 0,
  /** 1 bends the knee forwards. */
  nearKnee: 1,
  farKnee: 1,
  /** The spread of the robe while sitting. */
  spread: 0,
};

export type PersonStance = typeof rest;

const DEGREES = 180 / Math.PI;
const jointAt = (name: string): { x: number; y: number } => personJoints.find((joint) => joint.name === name)!;
const between = (value: number): number => Math.max(-1, Math.min(1, value));

/** Bends a leg so that the foot is at the right position. */
function leg(name: 'near' | 'far', s: PersonStance): Pose {
  const [hip, knee, ankle] = ['Leg', 'Shin', 'Foot'].map((part) => jointAt(name + part));
  const thigh = knee.y - hip.y;
  const shin = ankle.y - knee.y;
  const x = ankle.x + s[`${name}X`] - hip.x - s.x;
  const y = ankle.y + s[`${name}Y`] - hip.y - s.y;
  const length = Math.min(Math.hypot(x, y), thigh + shin - 0.05);
  const towards = Math.atan2(-x, y) * DEGREES;
  const bend = s[`${name}Knee`];
  const above = Math.acos(between((thigh ** 2 + length ** 2 - shin ** 2) / (2 * thigh * length))) * DEGREES * bend;
  const below = Math.acos(between((shin ** 2 + length ** 2 - thigh ** 2) / (2 * shin * length))) * DEGREES * bend;
  return {
    [`${name}Leg`]: { turn: towards - above },
    [`${name}Shin`]: { turn: above + below },
    [`${name}Foot`]: { turn: s[`${name}Tilt`] - towards - below },
  };
}

/** The rotation of the upper body: forwards with a raised arm, backwards with a drawn back one. */
const twist = (arm: number): number => -15 * Math.sin(((((arm % 360) + 540) % 360) - 180) / DEGREES);

export function poseOf(s: PersonStance): Pose {
  return {
    all: { wide: s.side / Math.sqrt(s.stretch), high: s.stretch },
    hips: { x: s.x, y: s.y, turn: s.spin },
    ...leg('near', s),
    ...leg('far', s),
    chest: { turn: s.lean },
    head: { turn: s.nod - s.lean * 0.7 },
    ...gaze(s.eyes),
    hemBack: { turn: s.spread },
    hemFront: { turn: -s.spread },
    nearArm: { turn: s.nearArm - s.lean * 0.5, x: twist(s.nearArm) },
    nearFore: { turn: s.nearElbow },
    farArm: { turn: s.farArm - s.lean * 0.5, x: twist(s.farArm) * 0.6 },
    farFore: { turn: s.farElbow },
    wuqi_1: { turn: s.blade - s.nearArm - s.nearElbow - s.lean * 0.5 },
    wuqi_4: { turn: s.blade - s.farArm - s.farElbow - s.lean * 0.5 },
  };
}
