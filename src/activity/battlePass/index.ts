export * from './feature';
export { HeadlineSuit } from './HeadlineSuit';
export { WarOrderData } from './WarOrderData';
export * from './windows';
