import { feature } from '../../core/modules/feature';
import { ActivationPassPanel } from './ActivationPassPanel';

/** The pass of the points that each day brings. */
export const activation = feature({
  red: {
    ActivationTab: ActivationPassPanel.checkShowRedPoint,
  },
});
