import { System } from '../../core/ids';
import { feature } from '../../core/modules/feature';
import { system } from '../../ui/entries';

export const FarmIconRule = system({ system: System.LandEntrance, window: 'LandEntrancePanel' });

export const landEntrance = feature({
  system: System.LandEntrance,
  entries: { farmBtn: { rule: 'FarmIconRule', dot: 'Farm' } },
  guides: { 200: ['LandEntrancePanel'] },
});
