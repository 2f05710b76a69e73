import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { UserInfo } from '../../core/session/UserInfo';
import { say } from '../../core/text/say';
import { Util } from '../../core/util/Util';
import { system as device } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { platform } from '../../launcher/host/platform';
import { settings } from '../../launcher/settings';
import { entry } from '../../ui/entries/entry';
import { Type } from '../../ui/entries/popRules';
import { level, opens, seen } from '../../ui/entries/questions';
import { openWindow } from '../../ui/windows';

// What the game offers besides playing: news, invitations, gifts of the operator.

const pop = Type();

// ---- gifts

export const OldPlayerRewardIconRule = pop(
  entry({
    window: 'OldPlayerRewardPanel',
    shown: () => AppInfo.params.rebateSwitch > 0 && GameModules.TaskModel?.getRebateValue() > 0,
    red: () => true,
  }),
);

export const LuckyDogPanelIconRule = pop(
  entry({
    window: 'LuckyDogPanel',
    shown: () => opens('LuckyDogPanel'),
    red: () => true,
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

// ---- small games

/** They glow for beginners until one has looked at them. */
export const InvestGameIconRule = entry(
  {
    window: 'MainInvestGamePanel',
    shown: () => GameModules.InvestGameModel?.getGameList().length,
    red: (): boolean => InvestGameIconRule.IsShowRed && level() < AppInfo.params.subGameRedLv,
    ownRed: true,
    tap(rule) {
      GameModules.SoundManager?.PlayEffect('effect_btn_click_1_mp3');
      openWindow('MainInvestGamePanel', rule && Util.getLocalToGlobal(rule.tar));
    },
  },
  { IsShowRed: true },
);
