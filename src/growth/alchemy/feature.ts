import { System } from '../../core/ids';
import { type Feature, feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { say } from '../../core/text/say';
import type { Button } from '../../engine';
import { system } from '../../ui/entries';
import { openWindow } from '../../ui/windows';
import { AlchemyFormulaSelectPanel } from './AlchemyFormulaSelectPanel';
import { ActivityNewAlchemyData } from './events/data';
import type { AlchemyInfo } from './messages';

declare module '../../core/modules/feature' {
  interface PlayerRecord {
    alchemyInfo: AlchemyInfo;
  }
}

const LAND = 'LandEntrancePanel';

/** The way to the cauldron as long as the player's land, where it stands, is not built. */
export const AlchemyIconRule = system({
  system: System.Alchemy,
  window: 'AlchemyMainWin',
  draw(rule) {
    rule.setIcon('entry_alchemy_png');
    (rule.tar as unknown as Button).label = say('炼丹');
  },
});

/** Whoever leaves the cauldron stands on his land again. */
function fromLand(open: () => void): void {
  if (registry.has(LAND)) openWindow(LAND);
  open();
}

export const alchemy = feature({
  system: System.Alchemy,
  get entries(): Feature['entries'] {
    return registry.has(LAND) ? {} : { farmBtn: { rule: 'AlchemyIconRule' } };
  },
  red: {
    ActivityNewAlchemyGenerateBtn: () => ActivityNewAlchemyData.checkShowRedPoint(),
  },
  record: { alchemyInfo: (info) => GameModules.AlchemyModel.initData(info) },
  jumps: {
    202: () => fromLand(() => openWindow('AlchemyMainPanel')),
    2021: () => fromLand(() => openWindow('AlchemyMainWin', AlchemyFormulaSelectPanel)),
  },
  guides: {
    202: ['AlchemyMainPanel'],
    2021: ['AlchemyMainWin', 'AlchemyFormulaSelectPanel'],
  },
});
