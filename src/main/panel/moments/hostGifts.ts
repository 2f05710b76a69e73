import { Item } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { system } from '../../../engine';
import { AppInfo } from '../../../launcher/app/AppInfo';
import { platform } from '../../../launcher/host/platform';
import { RuntimeUtil } from '../../../launcher/host/RuntimeUtil';
import { HttpLogic } from '../../../net/http/HttpLogic';

const APP_REWARD = -21;

/** Redeems the gift code with which the player opened the game, after he has started to play. */
export function redeemGiftCode(): void {
  const code = platform.getLaunchOptions?.()?.query?.game_cdkey;
  if (system.runtime !== 'douyin' || !code) return;
  const { playerInfo } = GameModules.PlayerInfoModel;
  const hasPlayed = (playerInfo?.level ?? 0) > 1 || GameModules.ItemModel.GetItemCount(Item.Experience) > 0;
  if (hasPlayed) HttpLogic.getInst().ttGiftPack(code);
}

/** Gives a one-time reward to players who moved from the mini program to the app. */
export function claimAppReward(): void {
  if (!RuntimeUtil.isRuntime || AppInfo.FirstName !== 'tt_' || GameModules.ItemModel.GetItemCount(APP_REWARD)) return;
  GameModules.PlayerInfoModel.sendItemReward(APP_REWARD, () =>
    registry.get('TTMini2AppRecord')?.reportInNative('#microgameAppReward'),
  );
}
