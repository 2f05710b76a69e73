/*
 * Registers the event with its main window, its red point and its jump target. The red point stays
 * off while `AppInfo.ckState` is set.
 */
import { feature } from '../../core/modules/feature';
import { AppInfo } from '../../launcher/app/AppInfo';
import { activity } from '../../ui/entries/activity';
import { waits } from './dots';
import { PASSWORDS } from './rows';

export const SecretTreasureRule = activity({ type: PASSWORDS, window: 'SecretTreasureMainView' });

export const passwords = feature({
  red: {
    SecretTreasure: () => !AppInfo.ckState && waits(),
  },
  jumps: { 3001: ['SecretTreasureMainView'] },
});
