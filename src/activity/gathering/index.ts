export * from './feature';
export {
  ActivityGatheringTreasuresData,
  GatheringTreasuresTab,
  GatheringTreasuresView,
} from './GatheringTreasuresView';
