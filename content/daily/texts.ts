/*
 * Adds two fixed guild lines to the texts of the tasks.
 */
import { taskTexts } from './tables';

export const texts = {
  ...taskTexts,
  30030753: '仙盟任务',
  30030757: '仙盟{0}级解锁',
};
