/*
 * Defines two icon entries, each with a condition for being shown and an action for a tap. One
 * opens the view that displays a code. The other scans a code, checks its form, asks the player
 * and sends it with the player's session data to the server.
 */
import { UserInfo } from '../../core/session/UserInfo';
import { say } from '../../core/text/say';
import { system as device, fromBase64 } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { platform } from '../../launcher/host/platform';
import { HttpLogic } from '../../net/http/HttpLogic';
import { classOf, entry, inReview } from '../../ui/entries';

// Login on one device by scanning a code shown on another device.

const main = () => classOf('MainEx')!.Instance;

const CODE_BYTES = 24;

const codesOffered = (): boolean => !inReview() && !!AppInfo.params.ttGetScanLoginQR && device.runtime === 'douyin';

/**
 * Sorts out unrelated codes before the player is asked: 24 bytes are 32 base64 characters, and
 * text that cannot be decoded counts as no login code.
 */
function isLoginCode(text: string): boolean {
  try {
    return fromBase64(text).length === CODE_BYTES;
  } catch {
    return false;
  }
}

/** Logs in the device that shows the code, after the player has confirmed: the code could be from a stranger. */
async function scanCode(): Promise<void> {
  const result = (await platform.scanCode())?.result;
  // Without a scan result there is nothing to report, so this ends silently.
  if (!result) return;
  if (!isLoginCode(result)) {
    main().showMsgBox(say('二维码异常'), false);
    return;
  }
  if (!(await main().showMsgBox(say('扫码后，另一台设备将登录你的账号。确定吗？'), true))) return;
  const { openId, UserID: userId, Token: token } = UserInfo;
  const body = { openId, userId, token, result, firstName: AppInfo.FirstName };
  // A failed request becomes an empty string, which leads to the failure message below.
  const answer = await HttpLogic.getInst()
    .requestThirdApi({ func: '/ttQRCodeLogin.do', method: 'POST', resType: 'text', body })
    .catch(() => '');
  main().showMsgBox((answer as unknown) === 'ok' ? say('扫码成功') : say('扫码失败'));
}

export const TTScanCodeIconRule = entry({
  shown: () => codesOffered() && !!UserInfo.isStreamer,
  tap: () => main().ShowScanLoginCodeUI(),
});

export const TTScanLoginIconRule = entry({ shown: codesOffered, tap: () => void scanCode() });
