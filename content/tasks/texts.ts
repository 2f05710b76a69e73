import { systemTexts, taskTexts } from './story';

export const texts = { ...taskTexts, ...systemTexts };
