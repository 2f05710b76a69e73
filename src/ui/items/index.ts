export { ItemIcon } from './ItemIcon';
export * from './variants';
