/*
 * Builds a flat order from a pay table row and the player's session, and reads the number of items
 * back from it. The order has no separate field for the count, only prices multiplied by it, so
 * `countOf` divides by the unit price of the same row: 18 / 6 gives 3 items.
 */
import { Item } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { UserInfo } from '../../core/session/UserInfo';
import { text } from '../../core/text/words';
import { AppInfo } from '../../launcher/app/AppInfo';
import { GameUtil } from '../../ui/values/GameUtil';
import { payRow } from '../shop/tables';

/** Order data for the account server and the host. */
export type OrderRequest = NonNullable<ReturnType<typeof orderRequest>>;

export function orderRequest(rechargeId: number, infullType: number, count = 1) {
  const row = payRow(rechargeId);
  if (!row) {
    console.log('not found pay id', rechargeId);
    return undefined;
  }
  const { ActorModel: actor, PlayerInfoModel: player, ItemModel: items } = GameModules;
  const subject = GameUtil.getPayItemCashByLangStr(rechargeId, count);
  // Rounds to cents, because a product of fractions may carry a binary error: 0.1 * 3 is
  // 0.30000000000000004 and becomes 0.3. `Number` turns the text of `toFixed` back into a number.
  const [priceD, priceR] = [row.priceD, row.priceR].map((price) => Number((price * count).toFixed(2)));
  return {
    uid: UserInfo.openId,
    userRoleId: actor.actorID,
    userRoleName: player.playerInfo?.name ?? '',
    roleCreateTime: actor.mCreateTime,
    userServer: UserInfo.ServerID,
    serverName: UserInfo.ServerName,
    userLevel: player.playerInfo?.level ?? 1,
    userGuild: 0,
    subject,
    desc: subject,
    nameCN: text(row.name),
    rechargeId,
    goodsId: rechargeId,
    priceD,
    priceR,
    priceNT: (row.priceNT ?? 0) * count,
    userYbCount: items.GetItemCount(Item.Jade),
    infullType,
    moneyType: AppInfo.inChina ? 'CNY' : 'USD',
    amount: AppInfo.inChina ? priceR : priceD,
    userId: UserInfo.UserID,
  };
}

/** Number of items in an order. */
export const countOf = ({ rechargeId, priceR }: OrderRequest): number =>
  Math.max(1, Math.round(priceR / (payRow(rechargeId)?.priceR || priceR || 1)));
