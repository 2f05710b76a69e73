export { MainPanel } from './MainPanel';
export { MainPanelHelper } from './MainPanelHelper';
