/*
 * Ties the BirthdayReward red point to the check of the birthday window.
 */
import { feature } from '../../core/modules/feature';
import { SetBirthdayDateView } from './SetBirthdayDateView';

export const profile = feature({
  red: {
    BirthdayReward: () => SetBirthdayDateView.checkShowRedPoint(),
  },
});
