/*
 * Decides when the invitation icon is shown and when it has a red dot. Both answers are worked out
 * on each call from the invitation model and the operator's settings.
 */
import { System } from '../../core/ids';
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { AppInfo } from '../../launcher/app/AppInfo';
import { platform } from '../../launcher/host/platform';
import { entry, inReview, Type, unlocked } from '../../ui/entries';

const model = () => GameModules.InviteModel;

const rewardWaits = (): boolean =>
  model().hasDailyReward() ||
  model().hasInviteReward() ||
  model().haveRebateReward() ||
  (!!AppInfo.params.shareCfg.firstInvite && model().hasFirstReward()) ||
  model().IsCanRecieveShareReward();

export const InviteRewardIconRule = Type()(
  entry({
    window: 'InviteMainPanel',
    shown: () =>
      !inReview() &&
      !AppInfo.params.shareCfg.disable &&
      model().checkServerCanShare() &&
      !!platform.share &&
      unlocked(System.Invitations),
    red: rewardWaits,
    // Until the first reply arrives, no friends are counted and the rebate list is empty, so
    // neither can raise the dot.
    bound() {
      model().refreshInviteData();
      void model().refreshYouYiJinData();
    },
  }),
);

export const invite = feature({ red: { InviteReward: InviteRewardIconRule.checkShowRedPoint } });
