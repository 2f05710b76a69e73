export { ExportIslandMapExcel } from './ExportIslandMapExcel';
export {
  IslandEiditorBuildingCheckBox,
  IslandEiditorCheckBox,
  IslandEiditorHammerCheckBox,
  IslandEiditorTileCheckBox,
} from './IslandEiditorCheckBox';
export { IslandMapEditorPanel } from './IslandMapEditorPanel';
