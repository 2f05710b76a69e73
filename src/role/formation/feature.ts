/*
 * Connects the wings with the shared parts of the game, such as icons, red points, attributes and
 * jumps. The player's own data goes into FormationModel through record, and the callbacks for red
 * points and attributes read it from there when they are called. Those under others instead get
 * the record of the player being looked at.
 */
import { System } from '../../core/ids';
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { formationPicture, system, unlocked } from '../../ui/entries';
import { FormationEnchantView } from './FormationEnchantView';
import { FormationMainView } from './FormationMainView';
import type { FormationInfo } from './rules';

declare module '../../core/modules/feature' {
  interface PlayerRecord {
    formationInfo: FormationInfo;
  }
}

export const FormationIconRule = system(
  {
    system: System.Formation,
    window: 'FormationMainWin',
    draw({ tar }) {
      const info = GameModules.FormationModel.formationInfo;
      // Leaves the icon alone until the data is there and the system is unlocked.
      if (info && unlocked(System.Formation)) formationPicture(tar, info.equippedId);
    },
  },
  { setIcon: formationPicture },
);

export const formation = feature({
  system: System.Formation,
  growth: { formationBtn: { rule: 'FormationIconRule', dot: 'Formation' } },
  others: {
    formationBtn: {
      // Gives false instead of a path if no wings are equipped.
      icon: ({ formation }) => !!formation?.equippedId && ResDataPath.GetImgByID(formation.equippedId),
      scale: 0.75,
      has: ({ formation }) => (formation?.equippedId ?? 0) > 0,
      window: 'OtherPlayerFormationDetailPanel',
      // The detail panel receives that player's wings record as its only argument.
      args: ({ formation }) => [formation],
      missing: () => 30032113, // 对方还没有羽翼
    },
  },
  red: {
    // Wrapped in a function, so the check runs against the current state each time.
    FormationUpgrade: () => FormationMainView.checkFormationRedPoint(),
    FormationEnchant: () => FormationEnchantView.checkShowRedPoint(),
  },
  record: { formationInfo: (info) => GameModules.FormationModel.initData(info) },
  attributes: { 3: () => GameModules.FormationModel.getAttrs() },
  jumps: { 501: ['FormationMainWin'] },
  guides: {
    501: ['FormationMainWin'],
    5011: ['FormationMainWin', 'FormationMainView'],
    5012: ['FormationMainWin', 'FormationEnchantView'],
  },
});
