export * from './feature';
export * from './model';
