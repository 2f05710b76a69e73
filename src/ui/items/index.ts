export { ItemIcon } from './ItemIcon';
export { ItemImage } from './ItemImage';
export { ItemLabel } from './ItemLabel';
export * from './variants';
