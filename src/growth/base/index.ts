export { MaterialChoice, type MaterialRules } from './choice';
export { type Decompose, DecomposeBox, DecomposePanel } from './DecomposePanel';
export { GrowthModel } from './GrowthModel';
export { GalleryDecompose, GalleryWish } from './gallery';
export { type Wish, WishPanel } from './WishPanel';
