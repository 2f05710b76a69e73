import { DebugPlatform } from '../../launcher/host/DebugPlatform';
import { platform } from '../../launcher/host/platform';
import { RuntimeUtil } from '../../launcher/host/RuntimeUtil';
import { HttpLogic } from '../../net/http/HttpLogic';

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
}
