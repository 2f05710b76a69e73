export { BaseMiniMap } from './BaseMiniMap';
export { MiniMap } from './MiniMap';
