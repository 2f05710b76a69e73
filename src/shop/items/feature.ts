/*
 * Connects the bag with the rest of the game: its button, red dot, saved attributes and jump
 * target. The button and the jump both open the bag with 0, which shows all item types.
 */
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { System } from '../../core/ids';
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { system, unlocked } from '../../ui/entries';
import type { Attributes } from '../../ui/values/attributes';
import { openWindow } from '../../ui/windows';

declare module '../../core/modules/feature' {
  interface CommonRecord {
    /** Permanent attributes from used items. */
    other_attr_info: Record<string, Attributes>;
  }
}

export const BagIconRule = system({
  system: System.Bag,
  window: 'BagView',
  shown: () => unlocked(System.Bag),
  red: () => unlocked(System.Bag) && GameModules.ItemModel.bagRedPoint && GameModules.ItemModel.CheckBagViewRed(),
  tap() {
    openWindow('BagView', 0);
    // The dot needs this flag as well as `CheckBagViewRed`, so a tap hides it even if items still
    // ask for attention. Clear it before the dispatch, so that listeners read the new value.
    GameModules.ItemModel.bagRedPoint = false;
    dispatch(MessageDef.BAG_RED_UPDATE);
  },
});

export const bag = feature({
  system: System.Bag,
  entries: { bagBtn: { rule: 'BagIconRule', dot: 'BagView' } },
  red: { BagView: BagIconRule.checkShowRedPoint },
  record: { other_attr_info: (records) => GameModules.ItemModel.initOtherAttrRecords(records) },
  attributes: { 100: () => GameModules.ItemModel.getAttrs() },
  jumps: { 5: () => openWindow('BagView', 0) },
});
