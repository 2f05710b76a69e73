import { platform } from '../../launcher/host/platform';
import { extension } from '../../launcher/pageTools/extension';
import { registry } from '../modules/registry';
import { convertPoint } from '../random/MathUtils';
import { TimerManager } from '../timers/TimerManager';
import * as animations from './animations';
import * as language from './language';
import * as objects from './objects';
import * as plainTexts from './plainTexts';
import * as prices from './prices';
import * as records from './records';
import * as userSettings from './userSettings';
import * as wideBits from './wideBits';

const COPIED = 30020054; // 已复制
const NOT_COPIED = 30020055; // 复制失败，请手动复制

/** Copies a text to the clipboard and tells the player whether it worked. `success` is the message if it did. */
async function copyToClipboard(text: string, success?: string): Promise<void> {
  let copied: unknown;
  try {
    copied = await platform.copyToClipboard(text);
  } catch {
    return;
  }
  const tips = registry.get('UserTips')?.ins();
  if (copied && success) tips?.showTips(success);
  else tips?.showTipsByLangId(copied ? COPIED : NOT_COPIED);
}

/** Calls back every `period` ms. */
function setDoTimer(owner: object, period: number, callback: () => void): void {
  const step = 1000 * Math.min(period, 60_000);
  if (step <= 0) return;
  const next = (): void => {
    callback();
    TimerManager.ins().removeAll(owner);
    setDoTimer(owner, period, callback);
  };
  TimerManager.ins().doTimer(period % step || step, 1, next, owner);
}

/** Small helper functions for the whole game. */
export const Util = {
  ...language,
  ...plainTexts,
  ...prices,
  ...records,
  ...wideBits,
  ...objects,
  ...animations,
  ...userSettings,
  convertPoint,
  copyToClipboard,
  extension,
  setDoTimer,
};
