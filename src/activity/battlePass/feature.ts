import { feature } from '../../core/modules/feature';
import { activity } from '../../ui/entries/activity';
import { BATTLE_PASS } from './rules';
import { WarOrderData } from './WarOrderData';

export const WarOrderIconRule = activity({
  type: BATTLE_PASS,
  window: 'WarOrderMainView',
  red: (data: WarOrderData) => data.CheckRedPoint(),
  events: ['Game_Task_Update'],
});

export const battlePass = feature({
  red: {
    WarOrder: {
      when: () => WarOrderData.getActivityData()?.CheckRedPoint(),
      after: () => [`ACTIVITY_INFO_UPDATE_TYPE${BATTLE_PASS}`, 'ACTIVITY_INIT_DATA', 'Game_Task_Update'],
    },
  },
});
