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

/** A player who touches nothing for long gets a screen that saves power, if he wants one. */
export function countRest(ms: number): void {
  TapEffectLayer.idleTouchTime += ms;
  const { powerSavingTime = 0 } = GameModules.Config.ConstConfig ?? {};
  const isDue = powerSavingTime > 0 && TapEffectLayer.idleTouchTime >= powerSavingTime * 1000;
  if (isDue && Util.getPowerSavingSetting() > 0 && !isOpen(PANEL)) openWindow(PANEL);
}
