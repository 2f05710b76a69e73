import { dailyTexts } from './daily';
import { guideTexts } from './guides';
import { systemTexts, taskTexts } from './story';

export const texts = { ...taskTexts, ...systemTexts, ...dailyTexts, ...guideTexts };
