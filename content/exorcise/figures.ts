/*
 * Lists the figure resource of each enemy row, by ascending id.
 */
import { tables } from './tables';

export const figures = Object.values(tables.ExorciseEnemyConfig).map(({ res }) => res);
