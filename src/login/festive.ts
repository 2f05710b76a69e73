import { registry } from '../core/modules/registry';
import { Util } from '../core/util/Util';

/** Whether the start screens are dressed for a collaboration. A player who has seen enough of it can skip that. */
export const festive = (): boolean =>
  !!registry.get('ActivityModel')?.isLinkageWithoutTime?.() && !Util.getSkipIntroSetting();
