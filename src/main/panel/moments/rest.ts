import { GameModules } from '../../../core/modules/GameModules';
import { Util } from '../../../core/util/Util';
import { TapEffectLayer } from '../../../core/view/LayerManager';
import { isOpen, openWindow } from '../../../ui/windows';

declare module '../../../core/config/rows' {
  interface TableColumns {
    'main/panel/moments/rest': {
      ConstConfig?: { powerSavingTime?: number };
    };
  }
}

const PANEL = 'PowerSavingModePanel';

/** After a long time without touches, opens the power saving screen if the player has enabled it. */
export function countRest(ms: number): void {
  TapEffectLayer.idleTouchTime += ms;
  const { powerSavingTime = 0 } = GameModules.Config.ConstConfig ?? {};
  const isDue = powerSavingTime > 0 && TapEffectLayer.idleTouchTime >= powerSavingTime * 1000;
  if (isDue && Util.getPowerSavingSetting() > 0 && !isOpen(PANEL)) openWindow(PANEL);
}
