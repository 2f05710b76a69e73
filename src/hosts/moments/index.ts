export { moments, WXMoments2IconRule, WXMomentsIconRule } from './feature';
export * from './rewardPages';
export { WXMomentsHomePagePanel, WXMomentsHomePageTab } from './WXMomentsHomePagePanel';
export { WXMomentsHotPostsCell, WXMomentsHotPostsPanel } from './WXMomentsHotPostsPanel';
export { WXMomentsModel } from './WXMomentsModel';
export { WXMomentsWin } from './WXMomentsWin';
