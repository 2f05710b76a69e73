/*
 * Draws a die as an SVG string without a 3D library. The wanted face is turned upwards by
 * expressing each face's vectors in a frame built from that face, and turned then applies yaw,
 * pitch and roll. The faces that look at the viewer become one silhouette with flat plates and
 * pips on top; z is simply dropped, so there is no perspective.
 */
import { circle, path } from '../art/draw';
import { INK, mix } from '../rigs/ink';

type Vector = readonly [x: number, y: number, z: number];

export interface DieLook {
  stone: string;
  shadow: string;
  edge: string;
  pips: string;
}

export const jadeDie: DieLook = { stone: '#fdfcf3', shadow: '#9fc4b4', edge: '#ffffff', pips: '#2f5a58' };
export const wishDie: DieLook = { stone: '#ffdf87', shadow: '#b9701f', edge: '#fff4cf', pips: '#7a3d12' };

const RED = '#d6402f';
const [UP, FRONT, RIGHT]: Vector[] = [
  [0, 1, 0],
  [0, 0, 1],
  [1, 0, 0],
];
const minus = ([x, y, z]: Vector): Vector => [-x, -y, -z];
const dot = (a: Vector, b: Vector): number => a[0] * b[0] + a[1] * b[1] + a[2] * b[2];
const cross = (a: Vector, b: Vector): Vector => [
  a[1] * b[2] - a[2] * b[1],
  a[2] * b[0] - a[0] * b[2],
  a[0] * b[1] - a[1] * b[0],
];

/** The direction of each face and of its side. Opposite faces add up to seven. */
const faces: Record<number, readonly [normal: Vector, side: Vector]> = {
  1: [UP, RIGHT],
  2: [FRONT, RIGHT],
  3: [RIGHT, UP],
  4: [minus(RIGHT), UP],
  5: [minus(FRONT), RIGHT],
  6: [minus(UP), RIGHT],
};

const FAR = 0.5;
/**
 * The first two corners must stay a diagonal pair, since faces 2 and 3 take them with slice(0, 2).
 */
const corners = [
  [-FAR, -FAR],
  [FAR, FAR],
  [-FAR, FAR],
  [FAR, -FAR],
];
const pips: Record<number, number[][]> = {
  1: [[0, 0]],
  2: corners.slice(0, 2),
  3: [[0, 0], ...corners.slice(0, 2)],
  4: corners,
  5: [[0, 0], ...corners],
  6: [...corners, [-FAR, 0], [FAR, 0]],
};

const radians = (degrees: number): number => (degrees * Math.PI) / 180;

/** Rotates a vector around the vertical axis, then towards the viewer, then around the line of sight. */
function turned([x, y, z]: Vector, yaw: number, pitch: number, roll: number): Vector {
  const [a, b, c] = [yaw, pitch, roll].map(radians);
  const [x1, z1] = [x * Math.cos(a) + z * Math.sin(a), z * Math.cos(a) - x * Math.sin(a)];
  const [y2, z2] = [y * Math.cos(b) - z1 * Math.sin(b), y * Math.sin(b) + z1 * Math.cos(b)];
  return [x1 * Math.cos(c) - y2 * Math.sin(c), x1 * Math.sin(c) + y2 * Math.cos(c), z2];
}

const LIGHT: Vector = [-0.35, 0.75, 0.56];

/** A die with the given face on top, centred at 0, 0. `half` is half of its side length. */
export function die(top: number, look: DieLook, half: number, yaw = 32, pitch = 52, roll = 0): string {
  // The side of the top face serves as front, so it has to be perpendicular to the normal. A top
  // outside 1 to 6 has no entry, and the destructuring throws.
  const [up, front] = faces[top];
  const right = cross(up, front);
  const seen = Object.entries(faces).flatMap(([face, [normal, side]]) => {
    const place = (v: Vector): Vector => turned([dot(v, right), dot(v, up), dot(v, front)], yaw, pitch, roll);
    const [n, u, v] = [normal, side, cross(normal, side)].map(place);
    // z points to the viewer, so faces seen edge-on or from behind drop out. At the default angles
    // the top has z = sin 52° ≈ 0.79 and stays, as do two sides.
    return n[2] > 0.02 ? [{ face: Number(face), n, u, v }] : [];
  });
  const at = (x: number, y: number): string => `${(x * half).toFixed(2)} ${(-y * half).toFixed(2)}`;
  const outline = seen
    .map(({ n, u, v }) => {
      const points = [
        [-1, -1],
        [1, -1],
        [1, 1],
        [-1, 1],
      ].map(([s, t]) => at(n[0] + s * u[0] + t * v[0], n[1] + s * u[1] + t * v[1]));
      return `M${points.join(' L')} Z`;
    })
    .join(' ');
  const plates = seen.map(({ face, n, u, v }) => {
    const bright = Math.max(0, dot(n, LIGHT));
    // The 0.25 keeps unlit faces off the pure shadow colour. At the default angles the top gets
    // 0.25 + 0.85 × 0.90 ≈ 1.02, capped at 1.
    const fill = mix(look.shadow, look.stone, Math.min(1, 0.25 + 0.85 * bright));
    // Maps face coordinates s, t to n + s·u + t·v with y flipped for SVG, so plate and pips are
    // laid out on a flat square from -1 to 1 and foreshortened together.
    const matrix = [u[0], -u[1], v[0], -v[1], n[0], -n[1]].map((value) => (value * half).toFixed(3));
    const marks = pips[face].map(([s, t]) => {
      const isRed = face === 1 || face === 4;
      return circle(s, t, face === 1 ? 0.34 : 0.19, { fill: isRed ? RED : look.pips });
    });
    return `<g transform="matrix(${matrix.join(' ')})"><rect x="-0.93" y="-0.93" width="1.86" height="1.86" rx="0.3" fill="${fill}"/>${marks.join('')}</g>`;
  });
  return (
    path(outline, { fill: INK, stroke: INK, strokeWidth: half * 0.26, strokeLinejoin: 'round' }) +
    path(outline, { fill: look.edge, stroke: look.edge, strokeWidth: half * 0.08, strokeLinejoin: 'round' }) +
    plates.join('')
  );
}
