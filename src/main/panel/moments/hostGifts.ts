import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { system } from '../../../engine';
import { AppInfo } from '../../../launcher/app/AppInfo';
import { platform } from '../../../launcher/host/platform';
import { RuntimeUtil } from '../../../launcher/host/RuntimeUtil';
import { HttpLogic } from '../../../net/http/HttpLogic';

const EXPERIENCE = 3;
const APP_REWARD = -21;

/** Who came from a gift of the host gets it, once he has begun to play. */
export function redeemGiftCode(): void {
  const code = platform.getLaunchOptions?.()?.query?.game_cdkey;
  if (system.runtime !== 'douyin' || !code) return;
  const { playerInfo } = GameModules.PlayerInfoModel;
  const hasPlayed = (playerInfo?.level ?? 0) > 1 || GameModules.ItemModel.GetItemCount(EXPERIENCE) > 0;
  if (hasPlayed) HttpLogic.getInst().ttGiftPack(code);
}

/** Players of the small program who have loaded the app are rewarded once. */
export function claimAppReward(): void {
  if (!RuntimeUtil.isRuntime || AppInfo.FirstName !== 'tt_' || GameModules.ItemModel.GetItemCount(APP_REWARD)) return;
  GameModules.PlayerInfoModel.sendItemReward(APP_REWARD, () =>
    registry.get('TTMini2AppRecord')?.reportInNative('#microgameAppReward'),
  );
}
