export * from './battle';
export * from './feature';
export { IslandConst } from './IslandConst';
export { IslandMessageDef } from './IslandMessageDef';
export { IslandUtil } from './IslandUtil';
export * from './map';
export * from './results';
export * from './screen';
export * from './war';
