/*
 * Passes the chapter texts on under the name `texts`.
 */
import { chapterTexts } from './chapters';

export const texts = chapterTexts;
