/*
 * Shows an icon for a questionnaire and takes the player to it. The link is put together at the
 * tap from the questionnaire's address and the player's user and server numbers. The tap itself
 * counts as answering, whether or not the player completes the form.
 */
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { UserInfo } from '../../core/session/UserInfo';
import { say } from '../../core/text/say';
import { tip } from '../../core/text/words';
import { system as device } from '../../engine';
import { platform } from '../../launcher/host/platform';
import { settings } from '../../launcher/settings';
import { entry } from '../../ui/entries/entry';
import { Type } from '../../ui/entries/popRules';
import { seen } from '../../ui/entries/questions';

// Icons for news, invitations and gifts of the operator.

const pop = Type();

const ANSWERED = 'QuestionnaireRead';
const questions = () => GameModules.QuestionnaireModel?.getQuestionInfo();

export const QuestionnaireIconRule = pop(
  entry({
    shown: () => ['web', 'wechat'].includes(device.runtime) && questions(),
    red: () => !seen(ANSWERED),
    tap() {
      const info = questions();
      // The questionnaire may have gone since the icon was drawn. Nothing is recorded then, so the
      // red dot stays.
      if (!info) return;
      // Appended with an ampersand, so the configured address must already contain a query.
      const link = `${info.url}&sojumpparm=${UserInfo.UserID}_${UserInfo.ServerID}`;
      if (device.runtime === 'wechat') platform.navigateTo?.(settings.hostPages.survey, link);
      else tip(say('想啥呢'));
      // Recorded before the event goes out, so that listeners checking the red dot find the new
      // state.
      GameModules.TemporaryRecordsModel.setLoginRecord(ANSWERED, true);
      dispatch(MessageDef.RED_POINT_UPDATE);
    },
  }),
);
