import { feature } from '../../core/modules/feature';
import { CollectionRewardIconRule } from './entries';

export const hostRewards = feature({
  entries: {
    ttSideBtn: { rule: 'GuideTTSideIconRule' },
    desktopBtn: { rule: 'GuideDesktopIconRule' },
    ttSignInBtn: { rule: 'GuideTTSignInIconRule' },
    guideZFBSignInBtn: { rule: 'GuideZFBSignInIconRule' },
    pcLoginBtn: { rule: 'PCLoginIconRule' },
    ttDownloadBtn: { rule: 'DownloadGiftPanelIconRule' },
    huaweiShopBtn: { rule: 'HuaweiShopIconRule' },
  },
  red: { CollectionReward: CollectionRewardIconRule.checkShowRedPoint },
});
