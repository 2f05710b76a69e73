export { RankBoard } from './RankBoard';
export { RankRewardPage } from './RankRewardPage';
export { ScoreRankItem } from './ScoreRankItem';
