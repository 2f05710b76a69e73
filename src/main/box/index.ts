export { AutoOpenBoxPanel } from './automation/AutoOpenBoxPanel';
export { EquipCheckModel } from './automation/EquipCheckModel';
export { OpenBoxAutoSettingModel } from './automation/OpenBoxAutoSettingModel';
export { BoxLayer } from './BoxLayer';
export { BoxLayerModel } from './BoxLayerModel';
export { BossCommingView, SummonMapBossPanel } from './boss/SummonMapBossPanel';
export {
  BoxLevelPanel,
  BoxLevelUpItem,
  BoxLevelUpSkipView,
  BoxLevelUpView,
  BoxStagePanel,
} from './growth/BoxLevelUpView';
