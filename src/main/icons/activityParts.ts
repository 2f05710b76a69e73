/*
 * Declares two rules that ask several sources: one lights its dot for a cost the player can pay or
 * a score box ready to claim, the other needs both activity data and an open window.
 */
import { activity } from '../../ui/entries/activity';
import { entry } from '../../ui/entries/entry';
import { Type } from '../../ui/entries/popRules';
import { classOf, holds, opens } from '../../ui/entries/questions';
import { openWindow } from '../../ui/windows';

// Activities whose red dots ask more than their windows tell.

const CLAIMABLE = 2;

export const AlchemyActivityNewIconRule = activity({
  type: 37,
  window: 'AlchemyActivityNewShowPanel',
  red(data) {
    // Reads the first cost without a check, so the list must not be empty.
    const [cost] = data.getBaseConfig().costs;
    const boxes: { score: number }[] = data.getScoreShowDataList();
    return holds(cost.id, cost.count) || boxes.some(({ score }) => data.getRewardBoxState(score) === CLAIMABLE);
  },
  tap: (data) => data.checkActivityAvailable(true) && openWindow('AlchemyActivityNewShowPanel'),
});

export const ArtifactForgeUpIconRule = Type()(
  entry({
    window: 'ArtifactForgeUpMain',
    shown: () => classOf('ActivityArtifactForgeUpData')?.getActivityData() && opens('ArtifactForgeUpMain'),
  }),
);
