export * from './feature';
export { TempleBaseDataPart } from './parts/TempleBaseDataPart';
export { TempleMiniGamePartData } from './parts/TempleMiniGamePartData';
export { TempleModel } from './TempleModel';
