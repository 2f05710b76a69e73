export { ActivityPagodaData } from './ActivityPagodaData';
export { PagodaIconRule, pagoda } from './feature';
export { PagodaBoxCell, PagodaLevelItem, PagodaMainPanel } from './PagodaMainPanel';
export {
  PagodaGetRewardPanel,
  PagodaHelpItem,
  PagodaHelpPanel,
  PagodaLayerRewardInfoCell,
  PagodaLayerRewardInfoPanel,
  PagodaRewardItem,
  PagodaRewardItemIcon,
  PagodaShopView,
} from './windows';
