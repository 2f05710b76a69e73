export { atlasPages } from './atlas';
export { drawCostumes } from './costumes';
export { packFiles } from './files';
export { packAtlases, packFonts, packSheets, packSkeletons } from './packs';
export { packResources } from './resources';
export { packTables } from './tables';
