export { MineActionManager } from './MineActionManager';
export { MineMainActionItem } from './MineMainActionItem';
export { MineMainBaseBlock } from './MineMainBaseBlock';
export { MineMainPanel } from './MineMainPanel';
export { MinePlayer } from './MinePlayer';
