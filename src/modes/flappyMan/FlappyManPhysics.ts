/*
 * Gathers the collision tests for the base shapes and a vector normalization in one object without
 * state.
 */
import { MathUtils, type XY } from '../../core/random/MathUtils';
import { boxesTouch, boxTouchesCircle, circlesTouch } from '../base/shapes';

export const FlappyManPhysics = {
  normalize: ({ x, y }: XY): XY => MathUtils.Normalize(x, y, { x: 0, y: 0 }),
  CheckCircleCircleCollision: circlesTouch,
  CheckRectCircleCollision: boxTouchesCircle,
  CheckRectRectCollision: boxesTouch,
};
