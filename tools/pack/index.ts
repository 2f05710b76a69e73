export { atlasPages } from './atlas';
export { packFiles } from './files';
export { packAtlases, packFonts, packSheets, packSkeletons } from './packs';
export { packResources } from './resources';
export { packTables } from './tables';
