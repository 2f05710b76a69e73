export { DoubleTowerBattleControls } from './battle/cards/DoubleTowerBattleControls';
export { DoubleTowerBattleLayer } from './battle/layer/DoubleTowerBattleLayer';
export { DoubleTowerConst, DoubleTowerSkillConst } from './constants';
export * from './feature';
export { DoubleTowerFloatLabel } from './show/labels';
