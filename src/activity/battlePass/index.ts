export { WarOrderData } from './WarOrderData';
export * from './windows';
