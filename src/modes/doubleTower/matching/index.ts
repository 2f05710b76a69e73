export { DoubleTowerBattleMatchedPanel } from './DoubleTowerBattleMatchedPanel';
export { DoubleTowerBattleMatchingPanel } from './DoubleTowerBattleMatchingPanel';
export { DoubleTowerStartBattlePanel, DoubleTowerStartRankBattlePanel } from './starts';
