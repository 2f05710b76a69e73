/*
 * Passes the texts of the daily tasks on as `texts`.
 */
import { dailyTexts } from './daily';

export const texts = dailyTexts;
