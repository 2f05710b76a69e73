export { TopArenaPackView, TopArenaShopView, TopArenaTaskView } from './shops';
export { TopArenaCelebrateShow } from './TopArenaCelebrateShow';
export { TopArenaFundView } from './TopArenaFundView';
export { TopArenaRankMainWin, TopArenaRankPanel, TopArenaRankRewardPanel } from './TopArenaRankMainWin';
