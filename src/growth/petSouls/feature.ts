/*
 * Registers the souls with the rest of the game: the entry icon, red dots, attributes, chat
 * sharing, jumps and guides. The entries are mainly callbacks and window names, so models are
 * asked when a dot, a link or a total is needed. Numeric keys tie the entries to ids used
 * elsewhere and must not be renumbered on their own.
 */
import { Share, System } from '../../core/ids';
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { system, unlocked } from '../../ui/entries';
import { QualityUtil } from '../../ui/values/QualityUtil';
import { openWindow } from '../../ui/windows';
import { PetSoulModel } from './PetSoulModel';
import { PetSoulSwitchView } from './PetSoulSwitchView';
import { type PetSoul, soulRow } from './rules';

export const PetSoulIconRule = system({
  system: System.PetSouls,
  window: 'PetSoulMainPanel',
  shown: () => unlocked(System.PetSouls),
});

export const petSouls = feature({
  system: System.PetSouls,
  growth: { petSoulBtn: { rule: 'PetSoulIconRule', dot: 'PetSoul' } },
  others: {
    petSoulBtn: {
      // The button for another player's soul depends on that player's data, not on the own model.
      has: ({ petSoul }) => petSoul,
      window: 'OtherPlayerPetSoulDetailPanel',
      args: ({ petSoul }) => [petSoul],
      missing: () => 0,
    },
  },
  red: {
    petSoulHandbook: PetSoulModel.checkShowRedPoint,
    // Wrapped in a function, because the model instance is looked up when the dot is checked.
    petSoulGift: () => GameModules.PetSoulModel.hasGift(),
    PetSwitchPetSoul: () => PetSoulSwitchView.checkPetRedPoint(),
  },
  attributes: { 19: () => GameModules.PetSoulModel.getAttrs() },
  shares: {
    [Share.PetSoul]: {
      news: 30108040, // 展示了一个宠魂
      banner: 'chat_banner_jingpo',
      isItem: true,
      describe({ id }: PetSoul) {
        // A shared soul whose id has no table row gives no description instead of an error.
        const row = soulRow(GameModules.Config, id);
        return row && text(30108039, QualityUtil.getQualityFlowStr(text(row.name), row.quality)); // 展示宠魂：{0}
      },
      open: (soul: PetSoul) => openWindow('PetSoulDetailPanel', soul),
    },
  },
  jumps: {
    // The second argument picks the page: 1 opens washing, 2 opens the star page, in line with
    // guides 2061 and 2062.
    2061: () => openWindow('PetSoulInfoMainWin', 1),
    2062: () => openWindow('PetSoulInfoMainWin', 2),
    2064: ['PetSoulAssignPanel'],
    // Passes on the pet that the model names at the moment of the jump.
    2066: () => openWindow('PetSoulSwitchView', GameModules.PetSoulModel.petForSouls),
  },
  guides: {
    206: ['PetSoulMainPanel'],
    2060: ['PetSoulInfoMainWin'],
    2061: ['PetSoulInfoMainWin', 'PetSoulInfoWashPanel'],
    2062: ['PetSoulInfoMainWin', 'PetSoulInfoStarUpPanel'],
    2063: ['PetSoulInfoStarUpSelectPanel'],
    2064: ['PetSoulAssignPanel'],
    20641: ['PetSoulAssignChoosePanel'],
    50411: ['PetSoulSwitchView'],
  },
});
