export * from './build';
export * from './feature';
export * from './log';
export * from './model';
export * from './plant';
export * from './screen';
export * from './steal';
