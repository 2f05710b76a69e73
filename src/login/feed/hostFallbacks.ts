import { GameModules } from '../../core/modules/GameModules';
import { system } from '../../engine';
import { DebugPlatform } from '../../launcher/host/DebugPlatform';
import { platform } from '../../launcher/host/platform';
import { RuntimeUtil } from '../../launcher/host/RuntimeUtil';
import { HttpLogic } from '../../net/http/HttpLogic';
import { MainEx } from '../MainEx';

/** A text that begins like an address. */
const ADDRESS = /^[A-Za-z0-9]+\.[A-Za-z0-9]+\.[A-Za-z0-9]+/;

/** What the game itself does where its host cannot. */
export function completePlatform(): void {
  if (platform instanceof DebugPlatform)
    platform.checkUnopenedOrders = async () => void RuntimeUtil.callNativeCmd('checkUnopenedOrders', {});
  platform.msgSecCheck ??= async (text: string): Promise<boolean> => {
    if (ADDRESS.test(text)) return false;
    const reply = await HttpLogic.getInst().msgSecCheck(text);
    return !!reply && !(reply.iResult > 0);
  };
  if (system.runtime === 'web') tellInTheGame();
}

/** A browser's own dialog stops the whole page and looks like nothing of the game. */
function tellInTheGame(): void {
  const { alert } = platform;
  platform.alert = async (text: string): Promise<void> => {
    if (GameModules.ViewManager) await MainEx.Instance.showMsgBox(text);
    else await alert(text);
  };
}
