import { System } from '../../core/ids';
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { AppInfo } from '../../launcher/app/AppInfo';
import { platform } from '../../launcher/host/platform';
import { entry, inReview, redOf, Type, unlocked } from '../../ui/entries';

const model = () => GameModules.InviteModel;

const rewardWaits = (): boolean =>
  model().hasDailyReward() ||
  model().hasInviteReward() ||
  model().haveRebateReward() ||
  (!!AppInfo.params.shareCfg.firstInvite && model().hasFirstReward()) ||
  (!!AppInfo.params.shareCfg.totalInvite && model().IsCanRecieveShareReward());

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
    events: [
      'INVITE_DATE_UPDATA',
      'Game_Task_Update',
      'INVITE_REBATE_DATA_UPDATE',
      `SYSTEM_UNLOCK_UPDATE ${System.Invitations}`,
    ],
    bound() {
      model().refreshInviteData();
      void model().refreshYouYiJinData();
    },
  }),
);

export const invite = feature({ red: { InviteReward: redOf(InviteRewardIconRule) } });
