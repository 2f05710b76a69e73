/*
 * Connects the companions to the rest of the game: the icon rule, the button in another player's
 * details, the red dot, the initial state, the attributes, and jumps and guides 507. The callbacks
 * read the model when called, not while this module loads.
 */
import { System } from '../../core/ids';
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { spiritPicture, system, unlocked } from '../../ui/entries';
import type { SpiritInfo } from './rules';
import { SpiritMainView } from './SpiritMainView';

/**
 * Adds the field to the shared record type, which gives the loader under `record` below its
 * parameter type.
 */
declare module '../../core/modules/feature' {
  interface PlayerRecord {
    spiritInfo: SpiritInfo;
  }
}

export const SpiritIconRule = system(
  {
    system: System.Spirits,
    window: 'SpiritMainView',
    // Draws nothing while there is no state or the system is still locked.
    draw({ tar }) {
      const info = GameModules.SpiritModel.GetInfo();
      if (info && unlocked(System.Spirits)) spiritPicture(tar, info.id);
    },
  },
  { setIcon: spiritPicture },
);

export const spirit = feature({
  system: System.Spirits,
  growth: { spiritBtn: { rule: 'SpiritIconRule', dot: 'Spirit' } },
  others: {
    spiritBtn: {
      icon: ({ spirit }) => !!spirit?.id && ResDataPath.GetImgByID(spirit.id),
      scale: 0.75,
      // Ids of 0 or below, like a missing record, count as having no companion.
      has: ({ spirit }) => (spirit?.id ?? 0) > 0,
      window: 'OtherPlayerSpiritDetailPanel',
      args: ({ spirit }) => [spirit],
      missing: () => 30035502, // 对方还没有灵伴
    },
  },
  red: { Spirit: () => SpiritMainView.checkSpiritRed() },
  record: { spiritInfo: (info) => GameModules.SpiritModel.initData(info) },
  attributes: { 9: () => GameModules.SpiritModel.getAttrs() },
  jumps: { 507: ['SpiritMainView'] },
  guides: { 507: ['SpiritMainView'] },
});
