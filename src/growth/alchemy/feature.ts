import { MessageDef } from '../../core/bus/MessageDef';
import { System } from '../../core/ids';
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import type { Button } from '../../engine';
import { system } from '../../ui/entries';
import { ActivityNewAlchemyData } from './events/data';
import { CHESTS } from './events/rows';
import type { AlchemyInfo } from './messages';

declare module '../../core/modules/feature' {
  interface PlayerRecord {
    alchemyInfo: AlchemyInfo;
  }
}

/** As long as there is nothing else behind the door of his land, it leads straight to the cauldron. */
export const AlchemyIconRule = system({
  system: System.Alchemy,
  window: 'AlchemyMainWin',
  draw(rule) {
    rule.setIcon('entry_alchemy_png');
    (rule.tar as unknown as Button).label = say('炼丹');
  },
});

export const alchemy = feature({
  system: System.Alchemy,
  entries: { farmBtn: { rule: 'AlchemyIconRule' } },
  red: {
    ActivityNewAlchemyGenerateBtn: {
      when: () => ActivityNewAlchemyData.checkShowRedPoint(),
      after: () => [
        `${MessageDef.ACTIVITY_INFO_UPDATE_TYPE}${CHESTS}`,
        MessageDef.ACTIVITY_INIT_DATA,
        MessageDef.BAG_UPDATE,
      ],
    },
  },
  record: { alchemyInfo: (info) => GameModules.AlchemyModel.initData(info) },
  jumps: { 202: ['AlchemyMainPanel'], 2021: ['AlchemyMainWin', 'AlchemyFormulaSelectPanel'] },
  guides: {
    202: ['AlchemyMainPanel'],
    2021: ['AlchemyMainWin', 'AlchemyFormulaSelectPanel'],
  },
});
