import { GameModules } from '../../../core/modules/GameModules';
import { platform } from '../../../launcher/host/platform';
import { RuntimeUtil } from '../../../launcher/host/RuntimeUtil';
import { settings } from '../../../launcher/settings';

const TOLD = 'FirstRecharge';
/** Offer → the beginning of the host's code for it. */
const CODES: readonly (readonly [offer: number, code: string])[] = [
  [11000014, 'ZGM_SDS992_'],
  [11000004, 'LGP_VCV751_'],
  [11000006, 'UHP_CDC829_'],
  [11000005, 'AZY_WSM617_'],
];

/** Reports the unbought offers to the host, once per login. Returns false if already reported. */
export function reportExit(offers: readonly number[]): boolean {
  const { TemporaryRecordsModel: records, RechargeModel: recharge } = GameModules;
  if (!records || records.checkLoginRecord(TOLD)) return false;
  const report = (params: object): void => platform.onGameEvent(RuntimeUtil.EVENT_FIRST_RECHARGE_EXIT, params);
  if (!recharge.getTotalRecharge()) report({ type: 'first_charge_coupon' });
  for (const [offer, code] of CODES)
    if (offers.includes(offer))
      report({ type: 'action_code_report', params: { actionCode: code + settings.meituanCampaign } });
  records.setLoginRecord(TOLD, true);
  return true;
}
