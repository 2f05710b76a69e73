import { type SurvivePhysicsBody, SurviveShapeType } from './SurvivePhysicsBody';
import type { Separate } from './SurvivePhysicsContact';

/** Moves two bodies apart by the given distances, in proportion to their weights. A static body does not move. */
function share(
  axis: 'MoveX' | 'MoveY',
  a: SurvivePhysicsBody,
  b: SurvivePhysicsBody,
  away: number,
  wA: number,
  wB: number,
) {
  const [onA, onB] = [a.m_static ? 0 : wA, b.m_static ? 0 : wB];
  if (!away || !(onA + onB)) return;
  a[axis]((-away * onA) / (onA + onB));
  b[axis]((away * onB) / (onA + onB));
}

/** Boxes only push each other to the sides. */
const boxes: Separate = (a, b) => {
  const weight = (one: SurvivePhysicsBody, other: SurvivePhysicsBody): number =>
    Math.abs(one.m_linearVelocity.x) + (one.m_hitRatio > other.m_hitRatio ? 0 : 1);
  const isRight = a.m_x >= b.m_x;
  const overlap = isRight ? b.upperBound.x - a.lowerBound.x : a.upperBound.x - b.lowerBound.x;
  if (overlap > 0) share('MoveX', a, b, isRight ? -overlap : overlap, weight(a, b), weight(b, a));
};

const circles: Separate = (a, b) => {
  const [dx, dy] = [b.m_x - a.m_x, b.m_y - a.m_y];
  const distance = Math.sqrt(dx * dx + dy * dy);
  const [nx, ny] = distance ? [dx / distance, dy / distance] : [1, 0];
  const reach = a.m_radius + b.m_radius;
  const [vA, vB] = [a.m_linearVelocity, b.m_linearVelocity];
  const [rA, rB] = [a.m_hitRatio, b.m_hitRatio];
  share('MoveX', a, b, reach * nx - dx, Math.abs(vA.x) + rA, Math.abs(vB.x) + rB);
  share('MoveY', a, b, reach * ny - dy, Math.abs(vA.y) + rA, Math.abs(vB.y) + rB);
  const bounce = (a.m_restitution + b.m_restitution) * ((vB.x - vA.x) * nx + (vB.y - vA.y) * ny);
  if (!bounce) return;
  vA.x += bounce * nx;
  vA.y += bounce * ny;
  vB.x -= bounce * nx;
  vB.y -= bounce * ny;
};

/** A box and a circle report their contact but do not push each other. */
const nothing: Separate = () => {};

/** How two bodies are pushed apart, by their shapes. */
export const separations: Separate[][] = [];
separations[SurviveShapeType.Box] = [boxes, nothing];
separations[SurviveShapeType.Circle] = [nothing, circles];
