import type { Kind } from '../Kind';

/** What happens on the fishing grounds for a while. So far it only sells its gifts. */
export const vortex: Kind = { type: 33 };
