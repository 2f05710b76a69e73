/*
 * Decides when the entry for the phone window shows, when it has a red point and when the window
 * opens by itself; the rule also supplies the BindPhone red point.
 */
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { AppInfo } from '../../launcher/app/AppInfo';
import { entry, level, seen, Type } from '../../ui/entries';
import { openWindow } from '../../ui/windows';

const PHONE_LEVEL = 10;

const phonesWanted = (): boolean => level() >= PHONE_LEVEL && AppInfo.params.iosWXPhoneBind === 1;

export const PhoneBindIconRule = Type()(
  entry(
    {
      window: 'PhoneBindPanel',
      // While FuliModel is missing, the reward counts as not claimed, so the icon can show.
      shown: () => phonesWanted() && !GameModules.FuliModel?.isPhoneBindRewardGet(),
      red: () => !seen('PhoneBind'),
    },
    {
      checkPlayerInfoPanelShow: phonesWanted,
      /** Opens the window automatically when the player has reached a certain level. */
      checkPop(): void {
        if (PhoneBindIconRule.checkShowIcon() && level() >= AppInfo.params.phoneBindPopLv) openWindow('PhoneBindPanel');
      },
    },
  ),
);

export const phoneBinding = feature({ red: { BindPhone: PhoneBindIconRule.checkShowRedPoint } });
