export { DoubleTowerBattleControls } from './battle/cards/DoubleTowerBattleControls';
export { DoubleTowerBattleLayer } from './battle/layer/DoubleTowerBattleLayer';
export { DoubleTowerConst, DoubleTowerSkillConst } from './constants';
export { DoubleTowerModel } from './DoubleTowerModel';
export * from './feature';
export * from './ladder';
export * from './lineup';
export * from './matching';
export { DoubleTowerFloatLabel } from './show/labels';
