import { soulHuntRigs } from './rigs';

/** Used in tables and code. */
export const figures = Object.keys(soulHuntRigs);
