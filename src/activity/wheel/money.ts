import { text } from '../../core/text/words';
import { AppInfo } from '../../launcher/app/AppInfo';

const [YUAN, DOLLARS] = [30020235, 30020236];

/** Formats an amount: in yuan in mainland China, otherwise in 1/100 dollars. */
export const money = (value: number): string =>
  AppInfo.inChina ? `${value}${text(YUAN)}` : `${value / 100}${text(DOLLARS)}`;
