import { text as words } from '../../core/text/words';
import { HttpLogic } from './HttpLogic';

/** Matches a text that starts like an internet address. */
const ADDRESS = /^[A-Za-z0-9]+\.[A-Za-z0-9]+\.[A-Za-z0-9]+/;
const NO_ANSWER = 30030072; // 网络连接失败，请稍后再试

/** Why the last text was refused, for the player. Empty if the reason is the text itself, or if the host has checked it. */
export const refusal = { reason: '' };

/** Lets the account server decide whether players may write this text. Used if the host has no check of its own. */
export async function isTextAllowed(text: string): Promise<boolean> {
  refusal.reason = '';
  if (ADDRESS.test(text)) return false;
  const reply = await HttpLogic.getInst().msgSecCheck(text);
  // The server may refuse for another reason, such as an expired login.
  if (!reply) refusal.reason = words(NO_ANSWER);
  else if (reply.iResult > 0) refusal.reason = reply.strMsgTxt ?? '';
  return !!reply && reply.iResult <= 0;
}
