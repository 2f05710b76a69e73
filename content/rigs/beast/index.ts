/*
 * Assembles a beast figure: parts are drawn from the given looks, while joints and clips are built
 * once and shared by all beasts.
 */
import type { Figure } from '../figure';
import { hooksFor } from '../hooks';
import { type BeastLooks, beastParts } from './art';
import { beastClips, beastJoints } from './motion';

export type { BeastLooks } from './art';

const hooks = hooksFor(150, 150);
const joints = [...hooks, ...beastJoints];

/**
 * A size of 0.92 gives a fine value of 1.15; from 1.8 upwards it stays at 2.25, and without a size
 * both remain undefined.
 */
export const beast = (looks: BeastLooks): Figure => ({
  joints,
  parts: beastParts(looks),
  clips: beastClips,
  size: looks.size,
  fine: looks.size && 1.25 * Math.min(1.8, looks.size),
  hooks: [...hooks.map(({ name }) => name), 'center'],
});
