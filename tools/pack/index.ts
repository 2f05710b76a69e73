export { atlasPages } from './atlas';
export { packAtlases, packFonts, packSheets, packSkeletons } from './packs';
export { packResources } from './resources';
export { packTables } from './tables';
