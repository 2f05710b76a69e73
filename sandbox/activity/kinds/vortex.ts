import type { Kind } from '../Kind';

/** A temporary event in the fishing mode. So far it only sells gifts. */
export const vortex: Kind = { type: 33 };
