export { FishInfoPanel } from './FishInfoPanel';
export { FishPriceGetPanel } from './FishPriceGetPanel';
export { FishShipLogView } from './FishShipLogView';
export { FishHandBookMainView, FishIllusAttrInfo, FishIllusCell, FishIllusPanel } from './handBook';
export { FishDetailOrderCell, FishOrderCell, FishOrderPanel, FishOrderStarItem } from './orders';
export { FishLevelCell, FishLevelPnael, FishLevelTruckCell, FishNewLevelPnael } from './scenes';
export { ChatFishDetailPanel, ChatFishShipLogDetail } from './shared';
