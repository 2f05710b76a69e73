export { ActivitySecretTreasureData } from './ActivitySecretTreasureData';
export * from './digits';
export { passwords, SecretTreasureRule } from './feature';
export { SecretTreasureForecastListCell, SecretTreasureForecastListView } from './SecretTreasureForecastListView';
export { SecretTreasureInputPassword, SecretTreasureNumberKeyboard } from './SecretTreasureInputPassword';
export { SecretTreasureMainView, SecretTreasureTab } from './SecretTreasureMainView';
export { SecretTreasurePasswordItem } from './SecretTreasurePasswordItem';
export { SecretTreasureResultShow } from './SecretTreasureResultShow';
export {
  SecretTreasureRewardCell,
  SecretTreasureRewardTab,
  SecretTreasureRewardView,
} from './SecretTreasureRewardView';
