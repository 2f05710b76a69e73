import { GameModules } from '../core/modules/GameModules';
import { Util } from '../core/util/Util';

declare module '../core/config/rows' {
  interface TableColumns {
    login: { ActivityBaseConfig?: { linkage?: object } };
  }
}

/** Whether the start screens use the theme of a collaboration. Players can switch it off. */
export const festive = (): boolean => !!GameModules.Config.ActivityBaseConfig?.linkage && !Util.getSkipIntroSetting();
