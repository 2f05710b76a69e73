import { text } from '../../core/text/words';
import { AppInfo } from '../../launcher/app/AppInfo';

const YUAN = 30020235; // 元
const DOLLARS = 30020236; // 美元

/** Formats an amount: in yuan in mainland China, otherwise in 1/100 dollars. */
export const money = (value: number): string =>
  AppInfo.inChina ? `${value}${text(YUAN)}` : `${value / 100}${text(DOLLARS)}`;
