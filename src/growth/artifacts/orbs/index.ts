export { ArtifactOrbChangePanel } from './ArtifactOrbChangePanel';
export { ArtifactOrbMainPanel, ArtifactOrbMainSubPanel } from './ArtifactOrbMainPanel';
export { ArtifactOrbSummonPanel } from './ArtifactOrbSummonPanel';
export { ArtifactOrbIllusInfoPanel, ArtifactOrbIllusItem, ArtifactOrbIllusPanel } from './book';
export {
  ArtifactOrbFateItem,
  ArtifactOrbInfoAttrItem,
  ArtifactOrbInfoFateItem,
  ArtifactOrbInfoPanel,
  ArtifactOrbItem,
  ArtifactOrbSlotItem,
  OrbDisc,
} from './cells';
export { ArtifactOrbFateTipPanel } from './fate';
export { orbs } from './feature';
export { ArtifactOrbFosterLevelView, ArtifactOrbFosterStarView, ArtifactOrbFosterWin } from './foster';
export {
  ArtifactOrbDecomposePanel,
  ArtifactOrbExchangePanel,
  ArtifactOrbSummonHelpPanel,
  ArtifactOrbSummonHelpRewardItem,
} from './shops';
