import { text } from '../../core/text/words';
import { AppInfo } from '../../launcher/app/AppInfo';

const [YUAN, DOLLARS] = [30020235, 30020236];

/** What was paid: in yuan, and elsewhere in hundredths of a dollar. */
export const money = (value: number): string =>
  AppInfo.inChina ? `${value}${text(YUAN)}` : `${value / 100}${text(DOLLARS)}`;
