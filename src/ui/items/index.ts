export { ItemIcon } from './ItemIcon';
export { ItemImage } from './ItemImage';
export * from './variants';
