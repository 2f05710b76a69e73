/*
 * Works out for the event's tabs and windows whether a red dot is due. The draw, score, pack and
 * task checks start from `running`, while exchange and shop start from `known`. Nothing is cached
 * here, so each call reads the activity, item counts and login records again.
 */
import { GameModules } from '../../core/modules/GameModules';
import { AppInfo } from '../../launcher/app/AppInfo';
import { canBuy, hasFreePack } from '../../ui/shop/packs';
import { tasksWait } from '../../ui/tasks/TaskList';
import { BoxState } from '../base/milestones';
import { taskListOf } from '../base/tables';
import { ActivityBoxDrawData } from './ActivityBoxDrawData';
import { type ExchangeRow, TICKET } from './rules';

/** Keys that hide the red dots of visited tabs until the next login. */
export const SEEN = { box: 'BoxDrawBox', exchange: 'BoxDrawChance', shop: 'BoxDrawShop' } as const;

/**
 * True once the tab has been recorded for the current login.
 */
const wasSeen = (tab: keyof typeof SEEN): boolean => !!GameModules.TemporaryRecordsModel.checkLoginRecord(SEEN[tab]);
const holds = (id: number, count = 1): boolean => GameModules.ItemModel.GetItemCount(id) >= count;

/**
 * Still returns an event whose draws are over, so leftover items can raise a dot.
 */
const known = (): ActivityBoxDrawData | null => {
  const data = ActivityBoxDrawData.getActivityData();
  return data?.checkActivityAvailable() ? data : null;
};
const running = (): ActivityBoxDrawData | null => {
  const data = known();
  return data?.hasEnded() ? null : data;
};

export const drawWaits = (): boolean => !!running() && !wasSeen('box') && holds(TICKET);

/**
 * One waiting reward is enough; without a running event the result is false.
 */
export const scoreWaits = (): boolean =>
  !!running()
    ?.getBoxReward()
    .some(({ state }) => state === BoxState.Waiting);

export const packWaits = (): boolean => hasFreePack(running()?.packs ?? []);

export function taskWaits(): boolean {
  const data = running();
  return !!data && tasksWait(taskListOf(data.id));
}

/** Type of a box that players outside mainland China can only view. */
const HOME_ONLY = 301;
export const isViewOnly = ({ type }: ExchangeRow): boolean => !AppInfo.inChina && type === HOME_ONLY;

/**
 * Rows the player can only view are skipped, since a dot for them could not be cleared by an
 * exchange.
 */
export const exchangeWaits = (): boolean =>
  !wasSeen('exchange') && !!known()?.exchanges.some((row) => !isViewOnly(row) && holds(row.cost.id, row.cost.count));

export const goodWaits = (): boolean =>
  !wasSeen('shop') &&
  !!known()?.goods.some((good) => {
    const cost = GameModules.Config.ShopConfig?.[good.shopId]?.cost ?? [];
    return !good.payId && canBuy(good) && GameModules.ItemModel.checkItemsEnough(cost, false);
  });
