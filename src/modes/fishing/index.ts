export * from './book';
export * from './catches';
export * from './feature';
export * from './gear';
export * from './model';
export * from './scene';
export * from './screen';
