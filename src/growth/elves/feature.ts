/*
 * Declares how elves plug into the rest of the game: entry icon, view of another player's elf, red
 * dots, attributes, sharing, jumps and guides. Most entries are callbacks, so models and views are
 * consulted when a callback runs and not while this module loads. Windows are mostly named by
 * strings, which have to match the names they are registered under.
 */
import { Share, System } from '../../core/ids';
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { text } from '../../core/text/words';
import { secondRow, system } from '../../ui/entries';
import { QualityUtil } from '../../ui/values/QualityUtil';
import { isOpen, openWindow } from '../../ui/windows';
import { nameOf, sharedElf } from './describe';
import { ElfExclusiveWeaponView } from './detail/ElfExclusiveWeaponView';
import { ElfUpgradesView } from './detail/ElfUpgradesView';
import { ElfHandBookView } from './ElfHandBook';
import { ElfPickPanel } from './ElfPickPanel';
import { type Elf, qualityOf } from './rules';
import { ElfSummonView } from './summon/ElfSummonView';

const NEWS = 30031337; // 展示了一位妖灵
const SHOWS = 30031341; // 展示妖灵：{0}

/**
 * The growth entry below refers to this rule by the string 'ElfIconRule', so the two names have to
 * change together.
 */
export const ElfIconRule = system({ system: System.Elves, window: 'ElfMainView', ...secondRow });

export const elves = feature({
  system: System.Elves,
  growth: { elfBtn: { rule: 'ElfIconRule', dot: 'Elf' } },
  others: {
    elfBtn: {
      has: ({ elf }) => elf,
      window: 'OtherPlayerElfDetailPanel',
      // The window gets the same elf that `has` tests, as its single argument.
      args: ({ elf }) => [elf],
      missing: () => 30095026, // 对方还没有妖灵
    },
  },
  red: {
    ElfPick: () => ElfPickPanel.checkRedPoint(),
    ElfHandbook: () => ElfHandBookView.checkRedPoint(),
    ElfUp: () => ElfUpgradesView.checkRedPoint(),
    ElfExclusiveWeapon: () => ElfExclusiveWeaponView.checkRedPoint(),
    ElfSummon: () => ElfSummonView.checkRedPoint(),
  },
  attributes: { 16: () => GameModules.ElfModel.getAttrs() },
  shares: {
    [Share.Elf]: {
      news: NEWS,
      banner: 'chat_banner_yaoling',
      isItem: true,
      // The elf's name, styled by its quality, fills the {0} of the text. The quality is looked up
      // by id, so the shared data needs no quality of its own.
      describe: ({ id }: Elf) =>
        text(SHOWS, QualityUtil.getQualityFlowStr(nameOf(id), qualityOf(GameModules.Config, id))),
      // The shared elf passes through sharedElf first, so the window gets that result and not the
      // raw data.
      open: (elf: Elf) => openWindow('ElfPickHeroDetailPanel', sharedElf(elf)),
    },
  },
  jumps: {
    514: ['ElfMainView'],
    // While a summon result is open, this jump closes it and opens nothing; otherwise it opens the
    // main window with the summon page. The `!` relies on the result view being registered under
    // this name.
    5144: () =>
      isOpen('ElfSummonResultView')
        ? GameModules.ViewManager.close(registry.get('ElfSummonResultView')!)
        : openWindow('ElfMainView', ElfSummonView),
    5145: (page) => openWindow('ElfExchangeMainView', page),
  },
  guides: {
    514: ['ElfMainView'],
    5141: ['ElfInfoMainView', 'ElfUpgradesView'],
    5143: ['ElfMainView', 'ElfPickPanel'],
    5144: ['ElfMainView', 'ElfSummonView'],
  },
});
