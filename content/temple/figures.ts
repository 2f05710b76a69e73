import { templeRigs } from './rigs';

/** Skeletons referred to by the tables. */
export const figures = Object.keys(templeRigs);
