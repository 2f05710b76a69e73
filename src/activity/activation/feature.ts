import { feature } from '../../core/modules/feature';
import { ActivationPassPanel } from './ActivationPassPanel';

/** Pass for daily activity points. */
export const activation = feature({
  red: {
    ActivationTab: ActivationPassPanel.checkShowRedPoint,
  },
});
