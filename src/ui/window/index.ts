export { CommonWindowBg } from './CommonWindowBg';
export { TabView } from './TabView';
export { WindowTabBarItem } from './WindowTabBarItem';
