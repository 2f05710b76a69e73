import { System } from '../../../core/ids';
import { feature } from '../../../core/modules/feature';
import { GameModules } from '../../../core/modules/GameModules';
import { secondRow, system } from '../../../ui/entries';

export const ValhallaIconRule = system({ system: System.Valhalla, window: 'ValhallaIMainWin', ...secondRow });

export const valhalla = feature({
  system: System.Valhalla,
  growth: { valhallaBtn: { rule: 'ValhallaIconRule', dot: 'Valhalla' } },
  others: {
    valhallaBtn: {
      has: ({ valhalla }) => valhalla,
      window: 'OtherPlayerValhallaDetailPanel',
      args: ({ valhalla, valhallaFormation }) => [valhalla, valhallaFormation],
      missing: () => 30036066,
    },
  },
  attributes: { 13: () => GameModules.ValhallaModel.getAttrs() },
});
