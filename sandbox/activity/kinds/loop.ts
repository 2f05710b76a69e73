import type { Kind } from '../Kind';

/** Rounds of tasks with a ranking. So far it only sells its gifts. */
export const loop: Kind = { type: 6 };
