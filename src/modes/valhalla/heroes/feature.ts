/*
 * Registers the system with the rest of the game: its icon, buttons, red dots, attributes, jumps
 * and guide windows. Nearly everything here is data. The red dots and attributes are functions, so
 * the views and the model are asked when a value is needed, not while this module loads.
 */
import { System } from '../../../core/ids';
import { feature } from '../../../core/modules/feature';
import { GameModules } from '../../../core/modules/GameModules';
import { secondRow, system } from '../../../ui/entries';
import { isOpen, openWindow } from '../../../ui/windows';
import { ValhallaExchangeView } from '../growth/ValhallaExchangeView';
import { ValhallaHandBookView } from '../growth/ValhallaHandBook';
import { ValhallaHeroStarUpView } from '../growth/ValhallaHeroStarUpView';
import { ValhallaPickPanel } from '../lineup/ValhallaPickPanel';
import { ValhallaSkillSelectPanel } from '../lineup/ValhallaSkillSelectPanel';
import { ValhallaSummonPanel } from '../summon/ValhallaSummonPanel';

/**
 * `secondRow` is spread last, so a field of the same name in it would replace `system` or
 * `window`.
 */
export const ValhallaIconRule = system({ system: System.Valhalla, window: 'ValhallaIMainWin', ...secondRow });

export const valhalla = feature({
  system: System.Valhalla,
  growth: { valhallaBtn: { rule: 'ValhallaIconRule', dot: 'Valhalla' } },
  others: {
    valhallaBtn: {
      has: ({ valhalla }) => valhalla,
      window: 'OtherPlayerValhallaDetailPanel',
      args: ({ valhalla, valhallaFormation }) => [valhalla, valhallaFormation],
      missing: () => 30036066, // 对方还没有英灵
    },
  },
  red: {
    ValhallaAutoEquip: () => ValhallaPickPanel.checkRedPoint(),
    ValhallaCanStarUp: () => ValhallaPickPanel.checkStarUpRedPoint(),
    ValhallaCanLevelUp: () => ValhallaPickPanel.checkLevelUpRedPoint(),
    ValhallaSkill: () => ValhallaSkillSelectPanel.checkRedPoint(),
    // Asks the star-up view, whereas `ValhallaCanStarUp` asks the pick panel, so the two dots can
    // differ.
    ValhallaUpStar: () => ValhallaHeroStarUpView.checkAllStarUpRedPoint(),
    ValhallaHandBook: () => ValhallaHandBookView.checkRedPoint(),
    ValhallaExchange: () => ValhallaExchangeView.checkRedPoint(),
    ValhallaSummon: () => ValhallaSummonPanel.checkRedPoint(),
  },
  attributes: { 13: () => GameModules.ValhallaModel.getAttrs() },
  jumps: {
    511: ['ValhallaIMainWin'],
    // An open summon result already satisfies this jump: `||` then skips opening the main window
    // with the summon panel.
    5113: () => isOpen('ValhallaSummonResultView') || openWindow('ValhallaIMainWin', ValhallaSummonPanel),
  },
  guides: {
    511: ['ValhallaIMainWin'],
    5111: ['ValhallaDetailViewNew'],
    5112: ['ValhallaHeroStarUpView'],
    5113: ['ValhallaIMainWin', 'ValhallaSummonPanel'],
    5114: ['ValhallaIMainWin', 'ValhallaSkillSelectPanel'],
    5115: ['ValhallaIMainWin', 'ValhallaPickPanel'],
  },
});
