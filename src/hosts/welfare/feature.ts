/*
 * Connects the reward icons of the hosts to their rules and registers red dots. Buttons name their
 * rules as strings, while the two red entries pass the check functions of the rule objects
 * directly.
 */
import { feature } from '../../core/modules/feature';
import { entry } from '../../ui/entries/entry';
import { Type } from '../../ui/entries/popRules';
import { opens } from '../../ui/entries/questions';
import { CollectionRewardIconRule } from './entries';

const pop = Type();

export const LuckyDogPanelIconRule = pop(
  entry({
    window: 'LuckyDogPanel',
    shown: () => opens('LuckyDogPanel'),
    // Unlike the guide icons, this dot does not depend on whether the window was opened before.
    red: () => true,
  }),
);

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
  red: {
    LuckyDog: LuckyDogPanelIconRule.checkShowRedPoint,
    CollectionReward: CollectionRewardIconRule.checkShowRedPoint,
  },
});
