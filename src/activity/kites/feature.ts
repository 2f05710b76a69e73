/*
 * Connects the festival to the rest of the game through its entry icon, red points and a jump. The
 * keys under `red` are the names that the pages and the task button use, so they must change
 * together.
 */
import { feature } from '../../core/modules/feature';
import { activity } from '../../ui/entries/activity';
import { KiteGiftDailyTask } from './KiteGiftDailyTask';
import { KiteGiftShop } from './KiteGiftMain';
import { KiteGiftTask } from './KiteGiftTask';
import { KITES } from './rules';

export const KiteGiftIconRule = activity({
  type: KITES,
  window: 'KiteGiftMain',
  draw: (rule) => rule.setIcon('entry_kite_png'),
});

/** Kites in spring. */
export const kites = feature({
  red: {
    KiteGiftTask: KiteGiftTask.checkShowRedPoint,
    KiteGiftDailyTask: KiteGiftDailyTask.checkShowRedPoint,
    KiteGiftShop: KiteGiftShop.checkShowRedPoint,
  },
  jumps: { 2601: ['KiteGiftMain'] },
});
