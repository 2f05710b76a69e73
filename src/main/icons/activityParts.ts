import { GameModules } from '../../core/modules/GameModules';
import { CostType } from '../../ui/currency';
import { activity, shopEnd, timeLeft } from '../../ui/entries/activity';
import { entry } from '../../ui/entries/entry';
import { Type } from '../../ui/entries/popRules';
import {
  type Any,
  activityOf,
  classOf,
  type EventName,
  eventOf,
  holds,
  opens,
  seen,
  table,
} from '../../ui/entries/questions';
import { openWindow } from '../../ui/windows';

// Activities with several red dots of their own, or with more than one activity behind an icon.

const CLAIMABLE = 2;
const DONE = 20;
const TICKET = 1;

const events =
  (...names: EventName[]) =>
  (): string[] =>
    names.map(eventOf);

/** A question that is only asked while the activity runs. */
const asking = (type: number, question: (data: Any) => unknown) => (): boolean => {
  const data = activityOf(type);
  return !!data && !!question(data);
};

/** A draw that needs no diamonds, or a mark that is reached. */
function valhallaWaits(data: Any): boolean {
  const View = classOf('LimitValhallaView');
  const prices: { costType: CostType; costId: number }[] = [false, true].map((ten) => View.getCostData(data, ten));
  return (
    prices.some(
      ({ costType, costId }) => costType === CostType.FREE || (costType === CostType.Prop && costId !== TICKET),
    ) || data.GetMarkDataList().some((mark: Any) => mark.isReach && !mark.isRecevied)
  );
}

export const LimitValhallaIconRule = activity({
  type: 22,
  window: 'LimitValhallaView',
  red: valhallaWaits,
  events: ['ITEM_CHANGE 91'],
});

export const AlchemyActivityNewIconRule = activity({
  type: 37,
  window: 'AlchemyActivityNewShowPanel',
  red(data) {
    const [cost] = data.getBaseConfig().costs;
    const boxes: { score: number }[] = data.getScoreShowDataList();
    return holds(cost.id, cost.count) || boxes.some(({ score }) => data.getRewardBoxState(score) === CLAIMABLE);
  },
  events: ['Alchemy_Activity_New_Update', 'ITEM_UPDATE 154'],
  tap: (data) => data.checkActivityAvailable(true) && openWindow('AlchemyActivityNewShowPanel'),
});

// ---- gardening

const PLANTS = 50;

/** A reward for harvests, or for a level that a bed has reached. */
function harvestWaits(data: Any): boolean {
  const harvested = data.getHarvestLandBlockCount();
  const counts: { count: number }[] = Object.values(data.getRewardConfig());
  if (counts.some(({ count }) => harvested >= count && !data.checkHarvestReceived(count))) return true;
  return Object.entries<object>(data.getLandBlockConfig()).some(([block, levels]) =>
    Object.keys(levels)
      .map(Number)
      .some(
        (level) =>
          level > 0 &&
          level <= data.getLandBlockLv(Number(block)) &&
          !data.checkLandBlockReceived(Number(block), level),
      ),
  );
}

export const PlantRewardIconRule = activity(
  { type: PLANTS, window: 'PlantRewardActivityPanel' },
  {
    checkLandBlockRedPoint: asking(PLANTS, harvestWaits),
    redEventListLandBlockFun: events(
      'PLANT_REWARD_LAND_HARVEST_REWARD_UPDATE',
      'PLANT_REWARD_LAND_BLOCK_REWARD_UPDATE',
      'PLANT_REWARD_LAND_BLOCK_LV_UPDATE',
    ),
    checkTaskRedPoint: asking(PLANTS, (data) =>
      Object.values<Any>(data.getTaskConfig()).some(
        ({ taskId }) => GameModules.TaskModel?.getActivityTaskDataById(data.id, taskId)?.status === DONE,
      ),
    ),
    redEventListTaskFun: events('Game_Task_Update'),
    checkItemRedPoint: asking(PLANTS, () => {
      const { cost } = table('Activity50BaseConfig');
      return !!cost && holds(cost.id, cost.count);
    }),
    redEventItemTaskFun: events('ITEM_UPDATE 218'),
  },
);

// ---- gourds

const GOURDS = 52;
const COIN = 232;
const inGourdTime = (question: (data: Any) => unknown) => asking(GOURDS, (data) => timeLeft(data) && question(data));

const checkGiftRedPoint = inGourdTime(() => classOf('FuluGiftPanel')?.checkShowRedPoint());
const checkItemRedPoint = inGourdTime((data) => holds(data.getPanelConfig()?.consume ?? 0));

/** Until the player has looked at the shop, it glows while he can buy something there. */
const checkShopRedPoint = asking(GOURDS, (data) => {
  const shop = table('ShopConfig');
  const affordable = ({ shopId, limit }: Any): boolean => {
    const row = shop[shopId];
    if (!row || row.name || (limit > 0 && (data.buyRecords[row.id] ?? 0) >= limit)) return false;
    return row.cost.some(({ id, count }: Any) => id === COIN && holds(COIN, count));
  };
  return !seen('FuluShop') && Object.values(table('ActivityShopConfig')[data.id] ?? {}).some(affordable);
});

export const FuluActivityIconRule = activity(
  {
    type: GOURDS,
    window: 'FuluMainPanel',
    shown: (data) => timeLeft(data) || GameModules.GameServer.serverTimeMilli < shopEnd(data),
    red: () => checkGiftRedPoint() || checkItemRedPoint() || checkShopRedPoint(),
    events: [
      'Recharge_Info_Update',
      'Shop_Buy_Item',
      'ITEM_UPDATE 233',
      'ITEM_UPDATE 232',
      'RED_POINT_UPDATE',
      'SAME_LOGIN_RECORD_UPDATE FuluShop',
    ],
    draw(rule, data) {
      if (!timeLeft(data)) rule.countTo(shopEnd(data));
    },
    tap(data) {
      if (data.checkActivityAvailable(true)) openWindow(timeLeft(data) ? 'FuluMainPanel' : 'FuluShopPanel');
    },
  },
  {
    checkGiftRedPoint,
    redEventGift: (): string[] => classOf('FuluGiftPanel')?.redEventListFun() ?? [],
    checkItemRedPoint,
    redEventItem: events('ITEM_UPDATE 233'),
    checkShopRedPoint,
    redEventShop: events('Shop_Buy_Item', 'ITEM_UPDATE 232', 'SAME_LOGIN_RECORD_UPDATE FuluShop'),
  },
);

export const ArtifactForgeUpIconRule = Type()(
  entry({
    window: 'ArtifactForgeUpMain',
    shown: () => classOf('ActivityArtifactForgeUpData')?.getActivityData() && opens('ArtifactForgeUpMain'),
  }),
);
