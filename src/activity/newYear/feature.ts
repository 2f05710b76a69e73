/*
 * Registers the fair with its entry icon, red dots and jump targets. The keys under `red` are the
 * node names that the lanterns of the main window bind to, so both must be renamed together.
 */
import { feature } from '../../core/modules/feature';
import { activity, countShopDay } from '../../ui/entries/activity';
import { beastWaits, drawWaits, packWaits, shopWaits, taskWaits } from './dots';
import { FESTIVAL } from './rows';

export const NewYearIconRule = activity({
  type: FESTIVAL,
  window: 'NewYearMainPanel',
  draw(rule, data) {
    rule.setIcon('entry_new_year');
    countShopDay(rule, data);
  },
});

/** The New Year fair, and the beast that is chased away with noise. */
export const newYear = feature({
  red: {
    NewYearPack: packWaits,
    NewYearDraw: drawWaits,
    NewYearTask: taskWaits,
    NewYearShop: shopWaits,
    NewYearMonster: beastWaits,
  },
  jumps: { 4301: ['NewYearPackagePanel'], 4302: ['NewYearDailyTaskPanel'], 4401: ['NewYearDriveAwayPanel'] },
});
