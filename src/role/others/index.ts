export {
  OtherPlayerElfDetailPanel,
  OtherPlayerFormationDetailPanel,
  OtherPlayerSpiritDetailPanel,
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
