/*
 * Supplies made-up opening arguments for the bench windows, so that they can be shown without a
 * fight having been run.
 */
import type { Samples } from '../../../core/view/samples';

const [SPROUT, BLADE] = [156_103, 159_001];
const deeds = [{ id: SPROUT, damage: 900, restore: 0, getDamage: 300 }];
const things = [{ id: BLADE, lv: 1 }];
const trial = {
  result: 0,
  seed: 7,
  selfRecordList: deeds,
  otherRecordList: deeds,
  selfEquipDataList: things,
  otherEquipDataList: [],
};

export const samples: Samples = {
  // The panel is closed with the developer tools.
  TeamFightTestBattlePanel: { end() {} },
  TeamFightTestHeroSelectPanel: () => [() => {}],
  // Passes a copy, because the equipment window edits its entries in place and the other samples
  // share this object.
  TeamFightTestEquipPanel: () => [[{ ...things[0] }]],
  TeamFightTestResultPanel: () => [[trial]],
  TeamFightTestStatementPanel: () => [0, deeds, deeds, things, []],
};
