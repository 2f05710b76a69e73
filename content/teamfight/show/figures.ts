import { teamFightRigs } from './rigs';

/** Tables name them. */
export const figures = Object.keys(teamFightRigs);
