export {
  RealmAttrChangeCell,
  RealmAttrsChange,
  RealmPropCell,
  RealmRouteAttrCell,
  RealmRouteCell,
  RealmTaskCell,
  RealmTaskCell2,
} from './cells';
export { RealmRouteIconRule, realm } from './feature';
export { RealmBreakthroughView } from './RealmBreakthroughView';
export { RealmPropChoosePanel } from './RealmPropChoosePanel';
export { RealmRouteView } from './RealmRouteView';
export { RealmView } from './RealmView';
export { TwoSeriesControl } from './TwoSeriesControl';
