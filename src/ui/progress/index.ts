export { CommonProgressBar, CommonProgressBar2 } from './bars';
export { EffectBtn, LongAutoBtn } from './buttons';
export { CountDownLabel, CountDownLabel2 } from './CountDownLabel';
export { GoldFlyEff, GoldFlyEffItem } from './GoldFlyEff';
export { HpCircleBar } from './HpCircleBar';
export { MilestoneBar, MilestoneBox } from './MilestoneBar';
export { AutoIncrementLabel, AutoIncrementNormalLabel } from './numberLabels';
export { ProgressBarNode, ProgressBarNodeItem } from './ProgressBarNode';
export { TrackRow, TrackSideItem } from './TrackRow';
