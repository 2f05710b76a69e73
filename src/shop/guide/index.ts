export { GuideHand } from './GuideHand';
export { GuideMask } from './GuideMask';
export { GuideUtil } from './GuideUtil';
export { GuideViewTable } from './GuideViewTable';
