export { ActivityLimitValhallaData } from './ActivityLimitValhallaData';
export { LimitValhallaIconRule, limitedHeroes } from './feature';
export { LimitValhallaRewardView } from './LimitValhallaRewardView';
export {
  LimitValhallaChanceView,
  LimitValhallaScoreItem,
  LimitValhallaScoreView,
  LimitValhallaSelectItem,
  LimitValhallaSelectView,
  LimitValhallaView,
} from './LimitValhallaView';
