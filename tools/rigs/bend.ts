/*
 * Divides a part that hangs on several bones into a grid and gives each corner weights for the
 * bones near it, so that the picture bends with them. The corners are listed once in `knots`, and
 * triangles, vertices and texture coordinates all depend on that order.
 */
import type { Joint } from '../../content/rigs/figure';
import type { Drawn } from './drawing';
import type { Attachment } from './skeletonFile';

/** The side length in px of the squares into which a bending part is divided. */
const CELL = 30;

/** Coordinates are rounded to 1/1000 px. */
export const round = (value: number): number => Math.round(value * 1e3) / 1e3;

/**
 * Measures from a point to the line between a joint and its end. For a line from (0, 0) to (10,
 * 0), the point (14, 3) is nearest to the end, at distance 5. If both ends coincide, it is the
 * distance to the joint.
 */
function distance(joint: Joint, end: readonly [number, number], x: number, y: number): number {
  const [dx, dy] = [end[0] - joint.x, end[1] - joint.y];
  const length = dx * dx + dy * dy;
  const t = length ? Math.max(0, Math.min(1, ((x - joint.x) * dx + (y - joint.y) * dy) / length)) : 0;
  return Math.hypot(x - joint.x - t * dx, y - joint.y - t * dy);
}

/** Creates a mesh for a part. Each of its corners follows the nearest bones. */
export function bend(drawn: Drawn, bones: readonly string[], joints: readonly Joint[], side: number): Attachment {
  const columns = Math.max(1, Math.min(5, Math.round(drawn.width / CELL)));
  const rows = Math.max(1, Math.min(8, Math.round(drawn.height / CELL)));
  // The outline must come first and in sequence, because `hull` only says how many of the first
  // corners belong to it.
  const knots: [number, number][] = [];
  for (let c = 0; c < columns; c++) knots.push([c, 0]);
  for (let r = 0; r < rows; r++) knots.push([columns, r]);
  for (let c = columns; c > 0; c--) knots.push([c, rows]);
  for (let r = rows; r > 0; r--) knots.push([0, r]);
  const hull = knots.length;
  for (let r = 1; r < rows; r++) for (let c = 1; c < columns; c++) knots.push([c, r]);

  const at = (c: number, r: number): number => knots.findIndex((k) => k[0] === c && k[1] === r);
  const triangles: number[] = [];
  for (let r = 0; r < rows; r++)
    for (let c = 0; c < columns; c++) {
      const [a, b, d, e] = [at(c, r), at(c + 1, r), at(c + 1, r + 1), at(c, r + 1)];
      triangles.push(a, b, d, d, e, a);
    }

  const carriers = bones.map((name) => joints.find((joint) => joint.name === name)!);
  const ends = carriers.map((joint) => {
    // Without a tip, a bone ends at the next listed bone attached to it, or is treated as a point.
    const next = carriers.find((other) => other.parent === joint.name);
    return joint.tip ?? (next ? ([next.x, next.y] as const) : ([joint.x, joint.y] as const));
  });
  const vertices = knots.flatMap(([c, r]) => {
    const x = drawn.x + (drawn.width * c) / columns;
    const y = drawn.y + (drawn.height * r) / rows;
    // The distances are measured on the original drawing, which looks right.
    const near = carriers.map((joint, i) => 1 / (distance(joint, ends[i], x * side, y) + 4) ** 4);
    const sum = near.reduce((total, share) => total + share, 0);
    // Weak influences are dropped and the rest is scaled up to a sum of 1. At distances 0 and 6
    // the shares are 1/4⁴ and 1/10⁴, or 97.5% and 2.5%, so only the first bone stays, with weight
    // 1.
    const kept = near.map((share, i) => ({ i, share: share / sum })).filter(({ share }) => share > 0.04);
    const whole = kept.reduce((total, { share }) => total + share, 0);
    // The layout that writeAttachment expects: the number of bones, then index, x, y and weight
    // for each. Indexes are one higher than in `joints`, because assemble puts the root bone
    // first.
    return [
      kept.length,
      ...kept.flatMap(({ i, share }) => [
        joints.indexOf(carriers[i]) + 1,
        round(x - carriers[i].x * side),
        round(carriers[i].y - y),
        round(share / whole),
      ]),
    ];
  });
  const uvs = knots.flatMap(([c, r]) => [round(c / columns), round(r / rows)]);
  return { type: 'mesh', uvs, triangles, vertices, hull };
}
