import { GameConst } from '../../../core/constants/GameConst';
import { GameModules } from '../../../core/modules/GameModules';
import { AppInfo } from '../../../launcher/app/AppInfo';

/** Whether mini games must not offer adverts: the host has none, or its reviewers must not see any. */
export const noAdverts = (): boolean =>
  !GameModules.AdModel?.hasAdverts() || (!!AppInfo.ckState && AppInfo.AgentID === GameConst.HUAWEI_AGENT_ID);
