export { DoubleTowerBattleControls } from './battle/cards/DoubleTowerBattleControls';
export {
  DoubleTowerBattleHead,
  DoubleTowerBattleHeadBuffItem,
  DoubleTowerEquipIcon,
} from './battle/cards/DoubleTowerBattleHead';
export {
  DoubleTowerBattleHeroTipPanel,
  DoubleTowerHeroSkillCell,
  DoubleTowerTipRow,
} from './battle/cards/DoubleTowerBattleHeroTipPanel';
export { DoubleTowerHeroHeadCell } from './battle/cards/DoubleTowerHeroHeadCell';
export { DoubleTowerCoin, DoubleTowerEquipBalloon } from './battle/cards/gifts';
export {
  DoubleTowerBuffInfoCell,
  DoubleTowerBuffInfoPanel,
  DoubleTowerFormationInfoPanel,
} from './battle/cards/infoPanels';
export { DoubleTowerBattleLayer } from './battle/layer/DoubleTowerBattleLayer';
export { DoubleTowerGMPanel } from './console/DoubleTowerGMPanel';
export { DoubleTowerConst, DoubleTowerSkillConst } from './constants';
export { DoubleTowerModel } from './DoubleTowerModel';
export * from './feature';
export * from './ladder';
export * from './lineup';
export * from './matching';
export { DoubleTowerFloatLabel } from './show/labels';
