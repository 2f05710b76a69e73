import { Util } from '../core/util/Util';
import { classOf } from '../ui/windows';

/** Whether the start screens use the theme of a collaboration. Players can switch it off. */
export const festive = (): boolean =>
  !!classOf<{ isLinkageWithoutTime?(): boolean }>('ActivityModel')?.isLinkageWithoutTime?.() &&
  !Util.getSkipIntroSetting();
