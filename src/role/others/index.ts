export {
  OtherPlayerElfDetailPanel,
  OtherPlayerFormationDetailPanel,
  OtherPlayerSpiritDetailPanel,
  OtherPlayerSwordDetailPanel,
} from './details/companions';
export { OtherPlayerNewFateDetailPanel } from './details/OtherPlayerNewFateDetailPanel';
export {
  OtherPlayerAlchemyDetailPanel,
  OtherPlayerCuriosDetailPanel,
  OtherPlayerFishDetailPanel,
  OtherPlayerGemDetailPanel,
  OtherPlayerValhallaDetailPanel,
} from './details/treasures';
export { OtherPlayerInfoPanel } from './OtherPlayerInfoPanel';
export { OtherPlayerReportPanel } from './OtherPlayerReportPanel';
