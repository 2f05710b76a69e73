export { PresetIconRule, presets } from './feature';
export { PresetBattleItem, PresetBattlePanel } from './PresetBattlePanel';
export { PresetEntranceBtn } from './PresetEntranceBtn';
export { PresetMainView, PresetRenameView } from './PresetMainView';
export { PresetModel } from './PresetModel';
export { PresetSwitchPanel } from './PresetSwitchPanel';
