export * from './feature';
export * from './model';
export * from './plant';
export * from './screen';
