import { soulHuntRigs } from './rigs';

/** Tables and code name them. */
export const figures = Object.keys(soulHuntRigs);
