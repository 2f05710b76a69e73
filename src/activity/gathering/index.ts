export {
  ActivityGatheringTreasuresData,
  GatheringTreasuresTab,
  GatheringTreasuresView,
} from './GatheringTreasuresView';
