import { GameModules } from '../../core/modules/GameModules';
import { CostType } from '../../ui/currency';
import { activity } from '../../ui/entries/activity';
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

export const ArtifactForgeUpIconRule = Type()(
  entry({
    window: 'ArtifactForgeUpMain',
    shown: () => classOf('ActivityArtifactForgeUpData')?.getActivityData() && opens('ArtifactForgeUpMain'),
  }),
);
