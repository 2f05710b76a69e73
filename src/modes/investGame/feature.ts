/*
 * Puts the hub's icon among the main entries, shown according to the number of games the model
 * offers, with a tap that opens the list of games.
 */
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { AppInfo } from '../../launcher/app/AppInfo';
import { entry } from '../../ui/entries/entry';
import { level } from '../../ui/entries/questions';
import { openWindow } from '../../ui/windows';

/** Highlighted for new players until they have opened it. */
export const InvestGameIconRule = entry(
  {
    window: 'MainInvestGamePanel',
    shown: () => GameModules.InvestGameModel?.getGameList().length,
    // Refers to the constant being defined here, so it can only run after entry() has returned.
    red: (): boolean => InvestGameIconRule.IsShowRed && level() < AppInfo.params.subGameRedLv,
    ownRed: true,
    tap(rule) {
      GameModules.SoundManager?.PlayEffect('effect_btn_click_1_mp3');
      openWindow('MainInvestGamePanel', rule?.tar);
    },
  },
  { IsShowRed: true },
);

export const investGame = feature({
  entries: { groupInvestGame: { rule: 'InvestGameIconRule' } },
});
