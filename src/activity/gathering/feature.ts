/*
 * Declares the entry for the event window and passes its red point check to the feature.
 */
import { feature } from '../../core/modules/feature';
import { activity } from '../../ui/entries/activity';

export const GatheringTreasuresIconRule = activity({ type: 20, window: 'GatheringTreasuresView' });

export const gathering = feature({
  red: {
    GatheringTreasuresIconRule: GatheringTreasuresIconRule.checkShowRedPoint,
  },
});
