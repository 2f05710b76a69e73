export { ActivityLuckytableData } from './ActivityLuckytableData';
export { LuckyTurntableIconRule, wheel } from './feature';
export { LuckyTurntableTipsView } from './LuckyTurntableTipsView';
export { LuckyTurntableCell, LuckyTurntableView } from './LuckyTurntableView';
