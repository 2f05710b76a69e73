/*
 * Adds the names and descriptions of two pills to the texts of the stages.
 */
import { stageTexts } from './stages';

/**
 * The literal entries follow the spread, so they win when an id occurs twice.
 */
export const texts: Record<number, string> = {
  ...stageTexts,
  91008001: '凝元丹',
  92008001: '突破境界时服用，成功率提高10%',
  91008002: '九转金丹',
  92008002: '突破境界时服用，成功率提高20%',
};
