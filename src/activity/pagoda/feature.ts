import { MessageDef } from '../../core/bus/MessageDef';
import { feature } from '../../core/modules/feature';
import { activity } from '../../ui/entries/activity';
import { ActivityPagodaData, LOOKED } from './ActivityPagodaData';
import { PAGODA, TICKET } from './rows';

const isRed = (): boolean => !!ActivityPagodaData.getActivityData()?.isShowRedPoint();

export const PagodaIconRule = activity({
  type: PAGODA,
  window: 'PagodaMainPanel',
  red: isRed,
  events: ['ITEM_UPDATE 1', 'ITEM_UPDATE 105', 'SAME_LOGIN_RECORD_UPDATE PagodaDraw'],
  draw: (rule) => rule.setIcon('entry_pagoda'),
});

/** A pagoda with five layers, and a box for each draw. */
export const pagoda = feature({
  red: {
    PagodaIcon: {
      when: isRed,
      after: () => [
        MessageDef.ACTIVITY_INFO_UPDATE_TYPE + PAGODA,
        MessageDef.ACTIVITY_INIT_DATA,
        MessageDef.ITEM_UPDATE + TICKET,
        MessageDef.SAME_LOGIN_RECORD_UPDATE + LOOKED,
        MessageDef.Shop_Buy_Item,
      ],
    },
  },
});
