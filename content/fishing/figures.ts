/*
 * Joins the names of the gear skeletons with `LOG_DONE`.
 */
import { LOG_DONE } from './book';
import { gearFigures } from './gear';

export const figures = [...gearFigures, LOG_DONE];
