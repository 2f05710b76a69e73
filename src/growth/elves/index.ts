export { ElfHeroCell, ElfHeroIcon, ElfKindTile, ElfLoctionItem } from './cells';
export { ElfExclusiveWeaponView } from './detail/ElfExclusiveWeaponView';
export { ElfInfoMainView } from './detail/ElfInfoMainView';
export { ElfPatternCell, ElfSkillSlot } from './detail/ElfPatternCell';
export { ElfUpgradesView } from './detail/ElfUpgradesView';
export { ElfHandBookHeroIcon, ElfHandBookView, ElfPickHeroDetailPanel } from './ElfHandBook';
export { ElfMainView } from './ElfMainView';
export { ElfModel } from './ElfModel';
export { ElfPickPanel, ElfPickSlotItem } from './ElfPickPanel';
export { ElfDecomposePanel, ElfExchangeMainView, ElfExchangePanel } from './exchange/ElfExchange';
export { ElfIconRule, elves } from './feature';
export { ElfSortSelectType } from './filter';
export {
  ElfFighterBox,
  TeamFighInfoAttrItem,
  TeamFightHeroInfoSkillItem,
  TeamFightOccupationItem,
} from './heroInfo/ElfFighterBox';
export { TeamFightHeroInfoPanel } from './heroInfo/TeamFightHeroInfoPanel';
export { ElfRoundLabItem, ElfRoundPlanItem, ElfRoundPlanPanel } from './lineup/ElfRoundPlanPanel';
export { ElfSortSelectItem, ElfSortSelectLayer, ElfSortSelectPanel } from './lineup/ElfSortSelectPanel';
export { ElfAllUpgradesShow, ElfUpgradesResultView } from './Showcases';
export { ElfFirstObtainingPanel } from './summon/ElfFirstObtainingPanel';
export { ElfSummonRateShow, ElfSummonRateShowCell, ElfSummonRateTab } from './summon/ElfSummonRateShow';
export { ElfSummonCell, ElfSummonResultView } from './summon/ElfSummonResultView';
export { ElfSummonView } from './summon/ElfSummonView';
