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

let redeemed: string | undefined;

/** The main screen also opens after each lost connection. A used code would only show a message. */
function redeem(): void {
  const code = launchCode();
  if (!code || code === redeemed) return;
  redeemed = code;
  HttpLogic.getInst().ttGiftPack(code);
}

/** Redeems the launch code when the main screen opens, if the player has already started to play. */
export function redeemGiftCode(): void {
  if (!isBeginner() || GameModules.ItemModel.GetItemCount(Item.Experience) > 0) redeem();
}

/** Redeems the launch code for a beginner who wants to open a box but has no keys left. */
export function redeemCodeForKeys(): void {
  if (isBeginner() && !GameModules.ItemModel.GetItemCount(Item.BoxKey)) redeem();
}

/** Gives a one-time reward to players who moved from the mini program to the app. */
export function claimAppReward(): void {
  if (!RuntimeUtil.isRuntime || AppInfo.FirstName !== 'tt_' || GameModules.ItemModel.GetItemCount(APP_REWARD)) return;
  GameModules.PlayerInfoModel.sendItemReward(APP_REWARD, () =>
    registry.get('TTMini2AppRecord')?.reportInNative('#microgameAppReward'),
  );
}
