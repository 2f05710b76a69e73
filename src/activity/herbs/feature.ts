import { MessageDef } from '../../core/bus/MessageDef';
import { feature, type RedCheck } from '../../core/modules/feature';
import { activity } from '../../ui/entries/activity';
import { ActivityGrassTasteData } from './ActivityGrassTasteData';
import { HERBS } from './rules';

const isRed = (): boolean => !!ActivityGrassTasteData.getActivityData()?.hasRed();

export const GrassTasteIconRule = activity({
  type: HERBS,
  window: 'GrassTasteMainView',
  red: isRed,
  events: ['MAINPANEL_CHANGE_BUTTON_GROUP_STATE', 'Recharge_Info_Update'],
  draw: (rule) => rule.setIcon('entry_herbs_png'),
});

const dot: RedCheck = {
  when: isRed,
  after: () => [
    MessageDef.ACTIVITY_INFO_UPDATE_TYPE + HERBS,
    MessageDef.ACTIVITY_INIT_DATA,
    MessageDef.PLAYER_DAY_UPDATE,
    MessageDef.Recharge_Info_Update,
    MessageDef.Shop_Buy_Item,
  ],
};

/** Herbs for alchemists. Their events lead here too. */
export const herbs = feature({ red: { GrassTaste: dot, ActivityNewAlchemyGrassTaste: dot } });
