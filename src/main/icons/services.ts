import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { System } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { UserInfo } from '../../core/session/UserInfo';
import { say } from '../../core/text/say';
import { Util } from '../../core/util/Util';
import { system as device } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { platform } from '../../launcher/host/platform';
import { settings } from '../../launcher/settings';
import { type Entry, entry } from '../../ui/entries/entry';
import { Type } from '../../ui/entries/popRules';
import { classOf, inReview, level, opens, seen, unlocked } from '../../ui/entries/questions';
import { openWindow } from '../../ui/windows';

// What the game offers besides playing: news, invitations, gifts of the operator.

const pop = Type();

export const AuctionIconRule = pop(entry({ window: 'AuctionMainWin', shown: () => opens('AuctionMainWin') }));

// ---- gifts

export const CommentGiftIconRule = pop(
  entry({
    window: 'CommentGiftPanel',
    shown: () =>
      AppInfo.params.commentGift !== 0 &&
      unlocked(System.BoxAutomation) &&
      GameModules.PlayerInfoModel.playerInfo?.commentGift === 0,
    red: () => true,
    events: ['COMMENTGIFT_UPDATE', `SYSTEM_UNLOCK_UPDATE ${System.BoxAutomation}`],
  }),
);

export const OldPlayerRewardIconRule = pop(
  entry({
    window: 'OldPlayerRewardPanel',
    shown: () => AppInfo.params.rebateSwitch > 0 && GameModules.TaskModel?.getRebateValue() > 0,
    red: () => true,
    events: ['ACTIVITY_REBATE_UPDATE'],
  }),
);

export const LuckyDogPanelIconRule = pop(
  entry({
    window: 'LuckyDogPanel',
    shown: () => opens('LuckyDogPanel'),
    red: () => true,
    events: ['ITEM_UPDATE -22', 'PLAYER_LEVEL_UPDATE', 'PLAYER_DAY_UPDATE'],
    tap: () => openWindow('LuckyDogPanel', false),
  }),
);

// ---- invitations

const shareable = (): boolean => !!GameModules.InviteModel?.checkServerCanShare();

function inviteRewardWaits(): boolean {
  const { InviteModel } = GameModules;
  if (!InviteModel.inviteData) return false;
  return (
    InviteModel.hasDailyReward() ||
    InviteModel.hasInviteReward() ||
    InviteModel.haveRebateReward() ||
    (InviteModel.IsCanRecieveShareReward() && !!AppInfo.params.shareCfg.totalInvite && shareable())
  );
}

export const InviteRewardIconRule = pop(
  entry({
    window: 'InviteMainPanel',
    shown: () =>
      !inReview() &&
      !AppInfo.params.shareCfg.disable &&
      shareable() &&
      !!platform.share &&
      unlocked(System.Invitations),
    red: inviteRewardWaits,
    events: ['INVITE_DATE_UPDATA', 'Game_Task_Update', 'INVITE_REBATE_DATA_UPDATE'],
    bound() {
      GameModules.InviteModel?.refreshInviteData();
      GameModules.InviteModel?.refreshYouYiJinData();
    },
  }),
);

// ---- the player's telephone

// ---- questions to the player

const ANSWERED = 'QuestionnaireRead';
const questions = () => GameModules.QuestionnaireModel?.getQuestionInfo();

export const QuestionnaireIconRule = pop(
  entry({
    shown: () => ['web', 'wechat'].includes(device.runtime) && questions(),
    red: () => !seen(ANSWERED),
    events: ['RED_POINT_UPDATE', 'QUESTION_UPDATE'],
    tap() {
      const info = questions();
      if (!info) return;
      const link = `${info.url}&sojumpparm=${UserInfo.UserID}_${UserInfo.ServerID}`;
      platform.navigateTo(settings.hostPages.survey, link);
      if (device.runtime === 'web') GameModules.UserTips.showTips(say('想啥呢'));
      GameModules.TemporaryRecordsModel.setLoginRecord(ANSWERED, true);
      MessageCenter.ins().dispatch(MessageDef.RED_POINT_UPDATE);
    },
  }),
);

// ---- the players' page of two hosts

const MOMENTS = 'WXMomentsWin';
const PAGES = ['HomePage', 'Rookie', 'SignIn', 'Task', 'HotPost'];

/** Until the host has said whether the game may see the page, and while there is something new on it. */
function momentsWait(): boolean {
  const allowed: boolean | null = GameModules.WXMomentsModel.wxCircleAuth;
  if (allowed === null) return true;
  if (device.runtime === 'alipay' && GameModules.TemporaryRecordsModel.checkSameDayRecord('Moments')) return true;
  return allowed && PAGES.some((page) => classOf('WXMomentsModel')[`get${page}RedPoint`]());
}

const moments = (host: string, icon?: string): Entry => ({
  window: MOMENTS,
  shown: () => device.runtime === host && opens(MOMENTS),
  red: momentsWait,
  events: [
    'Game_Task_Update',
    'WX_MOMENT_DATA_UPDATE',
    'WX_MOMENT_BANNER_UPDATE',
    'WX_MOMENT_AUTH_UPDATE',
    'WX_MOMENT_HOT_UPDATE',
    'SAME_DAY_RECORD_UPDATE Moments',
  ],
  draw: (rule) => icon && rule.setIcon(icon),
  tap() {
    if (host === 'alipay')
      GameModules.TemporaryRecordsModel.setSameDayRecord('Moments', GameModules.GameServer.serverTimeMilli);
    openWindow(MOMENTS);
  },
});

export const WXMomentsIconRule = pop(
  entry(moments('wechat', 'main_icon_yxq'), {
    // One red dot serves the icons of both hosts.
    checkShowRedPoint: (): boolean => ['wechat', 'alipay'].includes(device.runtime) && opens(MOMENTS) && momentsWait(),
  }),
);
export const WXMoments2IconRule = entry(moments('alipay'));

// ---- small games

/** They glow for beginners until one has looked at them. */
export const InvestGameIconRule = entry(
  {
    window: 'MainInvestGamePanel',
    shown: () => GameModules.InvestGameModel?.getGameList().length,
    red: (): boolean => InvestGameIconRule.IsShowRed && level() < AppInfo.params.subGameRedLv,
    ownRed: true,
    events: ['INVEST_GAME_INFO_UPDATE', 'INVEST_GAME_RED_UPDATE', 'PLAYER_LEVEL_UPDATE'],
    tap(rule) {
      GameModules.SoundManager?.PlayEffect('effect_btn_click_1_mp3');
      openWindow('MainInvestGamePanel', rule && Util.getLocalToGlobal(rule.tar));
    },
  },
  { IsShowRed: true },
);
