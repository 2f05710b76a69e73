import { GameModules } from '../../core/modules/GameModules';
import { system } from '../../engine';
import { DebugPlatform } from '../../launcher/host/DebugPlatform';
import { platform } from '../../launcher/host/platform';
import { RuntimeUtil } from '../../launcher/host/RuntimeUtil';
import { isTextAllowed } from '../../net/http/textCheck';
import { MainEx } from '../MainEx';

/** Default implementations for functions that the host lacks, using parts of the game. */
export function completePlatform(): void {
  if (platform instanceof DebugPlatform)
    platform.checkUnopenedOrders = async () => void RuntimeUtil.callNativeCmd('checkUnopenedOrders', {});
  platform.msgSecCheck ??= isTextAllowed;
  if (system.runtime === 'web') tellInTheGame();
}

/** Replaces the browser's dialogs, which block the page and do not fit the design of the game. */
function tellInTheGame(): void {
  const { alert } = platform;
  platform.alert = async (text: string): Promise<void> => {
    if (GameModules.ViewManager) await MainEx.Instance.showMsgBox(text);
    else await alert(text);
  };
}
