export * from './buildings';
export * from './draw';
export * from './feature';
export * from './life';
export * from './map';
export * from './model';
export * from './people';
export * from './screen';
