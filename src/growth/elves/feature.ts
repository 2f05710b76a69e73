import { MessageDef } from '../../core/bus/MessageDef';
import { Share, System } from '../../core/ids';
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { text } from '../../core/text/words';
import { secondRow, system } from '../../ui/entries';
import { QualityUtil } from '../../ui/values/QualityUtil';
import { isOpen, openWindow } from '../../ui/windows';
import { nameOf } from './describe';
import { ElfExclusiveWeaponView } from './detail/ElfExclusiveWeaponView';
import { ElfUpgradesView } from './detail/ElfUpgradesView';
import { ElfHandBookView } from './ElfHandBook';
import { ElfPickPanel } from './ElfPickPanel';
import { CALL, type Elf, qualityOf } from './rules';
import { ElfSummonView } from './summon/ElfSummonView';

const [NEWS, SHOWS] = [30031337, 30031341];
const { ELF_DATA_UPDATA, ELF_PICK_PANEL_UPDATE, ELF_SUMMON_CALLBACK, ELF_UP_UPDATA, RED_POINT_UPDATE } = MessageDef;
const changes = () => [ELF_DATA_UPDATA, ELF_PICK_PANEL_UPDATE, ELF_UP_UPDATA, ELF_SUMMON_CALLBACK, RED_POINT_UPDATE];

export const ElfIconRule = system({ system: System.Elves, window: 'ElfMainView', ...secondRow });

export const elves = feature({
  system: System.Elves,
  growth: { elfBtn: { rule: 'ElfIconRule', dot: 'Elf' } },
  others: {
    elfBtn: {
      has: ({ elf }) => elf,
      window: 'OtherPlayerElfDetailPanel',
      args: ({ elf }) => [elf],
      missing: () => 30095026,
    },
  },
  red: {
    ElfPick: { when: () => ElfPickPanel.checkRedPoint(), after: changes },
    ElfHandbook: { when: () => ElfHandBookView.checkRedPoint(), after: changes },
    ElfUp: { when: () => ElfUpgradesView.checkRedPoint(), after: () => [...changes(), MessageDef.BAG_UPDATE] },
    ElfExclusiveWeapon: { when: () => ElfExclusiveWeaponView.checkRedPoint(), after: changes },
    ElfSummon: {
      when: () => ElfSummonView.checkRedPoint(),
      after: () => [...changes(), `${MessageDef.ITEM_UPDATE}${CALL}`],
    },
  },
  attributes: { 16: () => GameModules.ElfModel.getAttrs() },
  shares: {
    [Share.Elf]: {
      news: NEWS,
      banner: 'chat_banner_yaoling',
      describe: ({ id }: Elf) =>
        text(SHOWS, QualityUtil.getQualityFlowStr(nameOf(id), qualityOf(GameModules.Config, id))),
      open: (elf: Elf) => openWindow('ElfPickHeroDetailPanel', elf),
    },
  },
  jumps: {
    514: ['ElfMainView'],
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
