/*
 * Connects the mails to the main screen: the button takes its rule by the name `MailIconRule`, and
 * its dot by the key `Mail` under `red`, so these strings have to match.
 */
import { System } from '../../core/ids';
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { AppInfo } from '../../launcher/app/AppInfo';
import { inReview, unlocked } from '../../ui/entries/questions';
import { system } from '../../ui/entries/system';
import { MailModel } from './MailModel';

export const MailIconRule = system({
  system: System.Mail,
  window: 'MailPanel',
  // Evaluated at each call, so the icon can appear or vanish during a session.
  shown: () => !inReview(),
  draw() {
    if (unlocked(System.Mail) && !AppInfo.params.nativeInfoTrigger)
      void GameModules.PlayerInfoModel.syncNativeUserInfoIfNeed();
  },
});

export const mail = feature({
  system: System.Mail,
  entries: { mailBtn: { rule: 'MailIconRule', dot: 'Mail' } },
  red: { Mail: MailModel.checkMailRedPoint },
});
