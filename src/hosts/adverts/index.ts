export { AdBirdRewardView } from './AdBirdRewardView';
export { AdModel } from './AdModel';
