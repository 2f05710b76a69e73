export { TeamFightHexTileCell, TeamFightHexTileCellMgr } from './board/TeamFightHexTileCell';
export { TeamFightMapScene } from './board/TeamFightMapScene';
export { TeamFightEntityManager } from './figures/TeamFightEntityManager';
export { TeamFightReadyHero } from './figures/TeamFightReadyHero';
export { TeamFightSetHero } from './figures/TeamFightSetHero';
export { TeamFightBaseComponent, TeamFightShowHero } from './figures/TeamFightShowHero';
export { TeamFightBattleCountdownPanel } from './hud/TeamFightBattleCountdownPanel';
export { TeamFightFloatLabel, TeamFightFloatLabelAnimator } from './hud/TeamFightFloatLabel';
export {
  TeamFightHeroHpBar,
  TeamFightHeroRaceCell,
  TeamFightHeroShowBuffIcon,
  TeamFightHpBarLine,
} from './hud/TeamFightHeroHpBar';
export { TeamFightoccupationCount } from './hud/TeamFightoccupationCount';
export { TeamFightRunwayIcon, TeamFightRunwayLayer } from './hud/TeamFightRunwayLayer';
export { TeamFightHeroCell, TeamFightStageItem1, TeamFightStageItem2 } from './icons/TeamFightHeroCell';
export {
  TeamFightBagPanelElfHeroIcon,
  TeamFightBagPanelHeroCell,
  TeamFightBagPanelStateType,
  TeamFightBattlePanelHeroCell,
  TeamFightHeroIcon,
  TeamFightRaceTipElfHeroIcon,
} from './icons/TeamFightHeroIcon';
export { TeamFightBattleHead } from './panel/TeamFightBattleHead';
export { TeamFightBattlePanel } from './panel/TeamFightBattlePanel';
export {
  TeamFightBattleEquipItem,
  TeamFightBattleEquipPanel,
  TeamFightBattleEquipPanel2,
} from './popups/TeamFightBattleEquipPanel';
export { TeamFightBattleHeroInfoPanel } from './popups/TeamFightBattleHeroInfoPanel';
export { TeamFightRaceTip } from './popups/TeamFightRaceTip';
export { TeamFightActionManager } from './steps/TeamFightActionManager';
export { TeamFightEffect2 } from './steps/TeamFightEffect2';
export { TeamFightGmManager } from './TeamFightGmManager';
