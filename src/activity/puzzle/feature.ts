/*
 * Connects the puzzle event to its icon and window, and lets its data decide the red point.
 */
import { feature } from '../../core/modules/feature';
import { activity } from '../../ui/entries/activity';

export const PuzzleIconRule = activity({
  type: 25,
  window: 'PuzzlePanel',
  red: (data) => data.isShowRedPoint(),
});

export const puzzle = feature({
  red: {
    PuzzleIcon: PuzzleIconRule.checkShowRedPoint,
  },
});
