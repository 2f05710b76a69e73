import { gearFigures } from './gear';

export const figures = gearFigures;
