import { taskTexts } from './story';

export const texts = taskTexts;
