import { Util } from '../core/util/Util';
import { classOf } from '../ui/windows';

/** Whether the start screens are dressed for a collaboration. A player who has seen enough of it can skip that. */
export const festive = (): boolean =>
  !!classOf<{ isLinkageWithoutTime?(): boolean }>('ActivityModel')?.isLinkageWithoutTime?.() &&
  !Util.getSkipIntroSetting();
