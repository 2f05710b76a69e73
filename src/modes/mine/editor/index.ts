export { MineEditorMgr } from './MineEditorMgr';
export { MineEditorPanel } from './MineEditorPanel';
export {
  MineEditorBaseBlock,
  MineEditorBlock,
  MineEditorBlockGather,
  MineEditorEventBindItem,
  MineEditorEventBindPanel,
} from './views';
