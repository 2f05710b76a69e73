export { CommonWindowBg } from './CommonWindowBg';
export { CommonWindowBgAni } from './CommonWindowBgAni';
export type { PageClass, SystemPage } from './SystemWindow';
export { pagesByType, SystemWindow, TabPopup } from './SystemWindow';
export { TabView } from './TabView';
export { WindowTabBarItem } from './WindowTabBarItem';
