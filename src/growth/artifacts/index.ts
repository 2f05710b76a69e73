export { ArtifactDecompose } from './ArtifactDecompose';
export { ArtifactForgePanel } from './ArtifactForgePanel';
export { ArtifactHelpContent, ArtifactHelpContentItem } from './ArtifactHelpContent';
export { ArtifactMainWin } from './ArtifactMainWin';
export { ArtifactModel } from './ArtifactModel';
export { ArtifactUpgradePanel } from './ArtifactUpgradePanel';
export { ArtifactAttrItem, ArtifactItemIcon, ArtifactShowComp, ArtifactSkillInfo, ArtifactSkillItem } from './cells';
export { ArtifactIconRule, artifacts } from './feature';
export {
  ArtifactDetailPanel,
  ChatArtifactDetailPanel,
  OtherPlayerArtifactDetailPanel,
} from './OtherPlayerArtifactDetailPanel';
export * from './orbs';
export { ArtifactQuenchPanel } from './quench/ArtifactQuenchPanel';
export { ArtifactQuenchRefreshPanel } from './quench/ArtifactQuenchRefreshPanel';
export { ArtifactQuenchSupport } from './quench/ArtifactQuenchSupport';
export { ArtifactQuenchResultPanel, ArtifactQuenchSkillPreviewPanel } from './quench/preview';
export { ArtifactForgeSkillListShow, ArtifactSelect, ArtifactSelectItem } from './selection';
