import { feature } from '../../core/modules/feature';
import { SetBirthdayDateView } from './SetBirthdayDateView';

export const profile = feature({
  red: {
    BirthdayReward: {
      when: () => SetBirthdayDateView.checkShowRedPoint(),
      after: () => SetBirthdayDateView.redPointEventList(),
    },
  },
});
