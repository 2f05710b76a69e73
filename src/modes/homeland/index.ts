export * from './buildings';
export * from './feature';
export * from './life';
export * from './map';
export * from './model';
export * from './people';
export * from './screen';
