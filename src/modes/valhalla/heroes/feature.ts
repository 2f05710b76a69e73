import { MessageDef } from '../../../core/bus/MessageDef';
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
import { CRYSTALS } from './rules';

const {
  ITEM_UPDATE,
  VALHALLA_CHANGE_PLAN,
  VALHALLA_INFO_UPDATE,
  VALHALLA_READ_RED_UPDATE,
  VALHALLA_SKILL_EQUIP,
  VALHALLA_SLOT_UPDATE,
} = MessageDef;
const TICKETS = [80, 81, 82];
const lineUp = [VALHALLA_INFO_UPDATE, VALHALLA_CHANGE_PLAN, VALHALLA_SLOT_UPDATE];
const had = (items: readonly number[]): string[] => items.map((id) => `${ITEM_UPDATE}${id}`);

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
  red: {
    ValhallaAutoEquip: { when: () => ValhallaPickPanel.checkRedPoint(), after: () => lineUp },
    ValhallaCanStarUp: {
      when: () => ValhallaPickPanel.checkStarUpRedPoint(),
      after: () => [...lineUp, VALHALLA_READ_RED_UPDATE],
    },
    ValhallaCanLevelUp: {
      when: () => ValhallaPickPanel.checkLevelUpRedPoint(),
      after: () => [...lineUp, VALHALLA_READ_RED_UPDATE, ...had(CRYSTALS)],
    },
    ValhallaSkill: {
      when: () => ValhallaSkillSelectPanel.checkRedPoint(),
      after: () => [...lineUp, VALHALLA_SKILL_EQUIP],
    },
    ValhallaUpStar: {
      when: () => ValhallaHeroStarUpView.checkAllStarUpRedPoint(),
      after: () => ValhallaHeroStarUpView.redPointEventList(),
    },
    ValhallaHandBook: {
      when: () => ValhallaHandBookView.checkRedPoint(),
      after: () => ValhallaHandBookView.redPointEventList(),
    },
    ValhallaExchange: {
      when: () => ValhallaExchangeView.checkRedPoint(),
      after: () => ValhallaExchangeView.redPointEventList(),
    },
    ValhallaSummon: {
      when: () => ValhallaSummonPanel.checkRedPoint(),
      after: () => [VALHALLA_INFO_UPDATE, ...had(TICKETS)],
    },
  },
  attributes: { 13: () => GameModules.ValhallaModel.getAttrs() },
  jumps: {
    511: ['ValhallaIMainWin'],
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
