export { valhallaLinks } from './feature';
export { LinkPicker, ValhallaFormationComposeItemIcon } from './LinkPicker';
export { ValhallaFormationComposeAutoView } from './ValhallaFormationComposeAutoView';
export { ValhallaFormationComposeMainView } from './ValhallaFormationComposeMainView';
export { ValhallaFormationComposeItem, ValhallaFormationComposePanel } from './ValhallaFormationComposePanel';
export { ValhallaFormationTransformItem, ValhallaFormationTransformPanel } from './ValhallaFormationTransformPanel';
export { ValhallaFormationTransformWishView } from './ValhallaFormationTransformWishView';
