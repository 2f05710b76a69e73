import { MessageDef } from '../../core/bus/MessageDef';
import { feature } from '../../core/modules/feature';
import { AppInfo } from '../../launcher/app/AppInfo';
import { activity } from '../../ui/entries/activity';
import { waits } from './dots';
import { PASSWORDS } from './rows';

export const SecretTreasureRule = activity({ type: PASSWORDS, window: 'SecretTreasureMainView' });

export const passwords = feature({
  red: {
    SecretTreasure: {
      when: () => !AppInfo.ckState && waits(),
      after: () => [
        MessageDef.ACTIVITY_INFO_UPDATE_TYPE + PASSWORDS,
        MessageDef.ACTIVITY_INIT_DATA,
        MessageDef.PLAYER_DAY_UPDATE,
        MessageDef.PLAYER_LEVEL_UPDATE,
        MessageDef.Game_Task_Update,
      ],
    },
  },
  jumps: { 3001: ['SecretTreasureMainView'] },
});
