export { CommonWindowBg } from './CommonWindowBg';
export { CommonWindowBgAni } from './CommonWindowBgAni';
export { TabView } from './TabView';
export { WindowTabBarItem } from './WindowTabBarItem';
