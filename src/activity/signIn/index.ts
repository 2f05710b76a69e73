export * from './feature';
export * from './week';
