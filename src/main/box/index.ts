export { AutoOpenBoxPanel } from './AutoOpenBoxPanel';
export { BoxLayer } from './BoxLayer';
export { BoxLayerModel } from './BoxLayerModel';
export { BoxLevelPanel, BoxLevelUpItem, BoxLevelUpSkipView, BoxLevelUpView, BoxStagePanel } from './BoxLevelUpView';
export { EquipCheckModel } from './EquipCheckModel';
export { OpenBoxAutoSettingModel } from './OpenBoxAutoSettingModel';
export { BossCommingView, SummonMapBossPanel } from './SummonMapBossPanel';
