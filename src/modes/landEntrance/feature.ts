import { System } from '../../core/ids';
import { feature } from '../../core/modules/feature';
import { system, unlocked } from '../../ui/entries';

export const FarmIconRule = system({ system: System.LandEntrance, window: 'LandEntrancePanel' });

export const landEntrance = feature({
  system: System.LandEntrance,
  entries: { farmBtn: { rule: 'FarmIconRule', dot: 'Farm' } },
  /** Some places behind the entrance open earlier than the entrance itself. */
  red: { Farm: { icon: { checkShowIcon: () => unlocked(System.LandEntrance) } } },
  guides: { 200: ['LandEntrancePanel'] },
});
