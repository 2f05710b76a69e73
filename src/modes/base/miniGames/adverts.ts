import { GameConst } from '../../../core/constants/GameConst';
import { AppInfo } from '../../../launcher/app/AppInfo';

/** One host's reviewers must see mini games without rewarded adverts. */
export const noAdverts = (): boolean => !!AppInfo.ckState && AppInfo.AgentID === GameConst.HUAWEI_AGENT_ID;
