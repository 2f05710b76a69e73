import { towerShips } from './ship';

export const figures = Object.keys(towerShips);
