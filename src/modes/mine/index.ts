export * from './editor';
export * from './feature';
export { MineModel } from './MineModel';
export { MineAStar, MineAStarNode } from './paths';
export * from './screen';
export * from './windows';
