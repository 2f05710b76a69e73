import { GameModules } from '../../core/modules/GameModules';
import { system } from '../../engine';
import { DebugPlatform } from '../../launcher/host/DebugPlatform';
import { platform } from '../../launcher/host/platform';
import { RuntimeUtil } from '../../launcher/host/RuntimeUtil';
import { HttpLogic } from '../../net/http/HttpLogic';
import { MainEx } from '../MainEx';

/** Matches a text that starts like an internet address. */
const ADDRESS = /^[A-Za-z0-9]+\.[A-Za-z0-9]+\.[A-Za-z0-9]+/;

/** Default implementations for functions that the host lacks, using parts of the game. */
export function completePlatform(): void {
  if (platform instanceof DebugPlatform)
    platform.checkUnopenedOrders = async () => void RuntimeUtil.callNativeCmd('checkUnopenedOrders', {});
  platform.msgSecCheck ??= async (text: string): Promise<boolean | string> => {
    if (ADDRESS.test(text)) return false;
    const reply = await HttpLogic.getInst().msgSecCheck(text);
    if (!reply) throw new Error('The account server has not checked the text.');
    // The server may refuse for another reason, such as an expired login.
    return reply.iResult > 0 ? reply.strMsgTxt || false : true;
  };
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
