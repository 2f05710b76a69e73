import { Item } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { system } from '../../../engine';
import { AppInfo } from '../../../launcher/app/AppInfo';
import { platform } from '../../../launcher/host/platform';
import { RuntimeUtil } from '../../../launcher/host/RuntimeUtil';
import { HttpLogic } from '../../../net/http/HttpLogic';

const APP_REWARD = -21;

/** The gift code with which the player opened the game. Only one host passes such codes. */
const launchCode = (): string | undefined =>
  system.runtime === 'douyin' ? platform.launchOptions?.query?.game_cdkey : undefined;

const isBeginner = (): boolean => (GameModules.PlayerInfoModel.playerInfo?.level ?? 0) <= 1;

/** Redeems the launch code when the main screen opens, if the player has already started to play. */
export function redeemGiftCode(): void {
  const code = launchCode();
  const hasPlayed = !isBeginner() || GameModules.ItemModel.GetItemCount(Item.Experience) > 0;
  if (code && hasPlayed) HttpLogic.getInst().ttGiftPack(code);
}

/** Redeems the launch code for a beginner who wants to open a box but has no keys left. */
export function redeemCodeForKeys(): void {
  const code = launchCode();
  if (code && isBeginner() && !GameModules.ItemModel.GetItemCount(Item.BoxKey)) HttpLogic.getInst().ttGiftPack(code);
}

/** Gives a one-time reward to players who moved from the mini program to the app. */
export function claimAppReward(): void {
  if (!RuntimeUtil.isRuntime || AppInfo.FirstName !== 'tt_' || GameModules.ItemModel.GetItemCount(APP_REWARD)) return;
  GameModules.PlayerInfoModel.sendItemReward(APP_REWARD, () =>
    registry.get('TTMini2AppRecord')?.reportInNative('#microgameAppReward'),
  );
}
