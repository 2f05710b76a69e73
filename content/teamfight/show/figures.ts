import { teamFightRigs } from './rigs';

/** Used in tables. */
export const figures = Object.keys(teamFightRigs);
