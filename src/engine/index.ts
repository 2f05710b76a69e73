export * from './display/Container';
export * from './display/DisplayObject';
export * from './display/geometry';
export * from './display/Stage';
export * from './events';
export * from './frame';
