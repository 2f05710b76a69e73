export { TeamFightHexTileCell, TeamFightHexTileCellMgr } from './board/TeamFightHexTileCell';
export { TeamFightMapScene } from './board/TeamFightMapScene';
export { TeamFightEntityManager } from './figures/TeamFightEntityManager';
export { TeamFightReadyHero } from './figures/TeamFightReadyHero';
export { TeamFightSetHero } from './figures/TeamFightSetHero';
export { TeamFightBaseComponent, TeamFightShowHero } from './figures/TeamFightShowHero';
export { TeamFightFloatLabel, TeamFightFloatLabelAnimator } from './hud/TeamFightFloatLabel';
export {
  TeamFightHeroHpBar,
  TeamFightHeroRaceCell,
  TeamFightHeroShowBuffIcon,
  TeamFightHpBarLine,
} from './hud/TeamFightHeroHpBar';
export { TeamFightRunwayIcon, TeamFightRunwayLayer } from './hud/TeamFightRunwayLayer';
export { TeamFightActionManager } from './steps/TeamFightActionManager';
export { TeamFightEffect2 } from './steps/TeamFightEffect2';
