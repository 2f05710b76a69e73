import { templeRigs } from './rigs';

/** Named in tables. */
export const figures = Object.keys(templeRigs);
