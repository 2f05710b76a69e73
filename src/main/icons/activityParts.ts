import { CostType } from '../../ui/currency';
import { activity } from '../../ui/entries/activity';
import { entry } from '../../ui/entries/entry';
import { Type } from '../../ui/entries/popRules';
import { type Any, classOf, holds, opens } from '../../ui/entries/questions';
import { openWindow } from '../../ui/windows';

// Activities whose red dots ask more than their windows tell.

const CLAIMABLE = 2;
const TICKET = 1;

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

export const ArtifactForgeUpIconRule = Type()(
  entry({
    window: 'ArtifactForgeUpMain',
    shown: () => classOf('ActivityArtifactForgeUpData')?.getActivityData() && opens('ArtifactForgeUpMain'),
  }),
);
