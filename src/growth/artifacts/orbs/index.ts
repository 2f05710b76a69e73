export { ArtifactOrbChangePanel } from './ArtifactOrbChangePanel';
export { ArtifactOrbMainPanel, ArtifactOrbMainSubPanel } from './ArtifactOrbMainPanel';
export { ArtifactOrbSummonPanel } from './ArtifactOrbSummonPanel';
export {
  ArtifactOrbIllusInfoAttrItem,
  ArtifactOrbIllusInfoPanel,
  ArtifactOrbIllusItem,
  ArtifactOrbIllusPanel,
} from './book';
export {
  ArtifactOrbFateItem,
  ArtifactOrbInfoAttrItem,
  ArtifactOrbInfoFateItem,
  ArtifactOrbInfoPanel,
  ArtifactOrbItem,
  ArtifactOrbSlotItem,
  OrbBreath,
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
export { ArtifactOrbSummonQualitySlotItem, ArtifactOrbSummonShowPanel, ArtifactOrbSummonSlotItem } from './summoned';
