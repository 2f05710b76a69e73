import { registry } from '../core/modules/registry';
import { Util } from '../core/util/Util';
import { platform } from '../launcher/host/platform';

/** Tells the player something that only its one button answers. Before the game's windows are there the host says it. */
export function showNotice(text: number | string, onSure: () => void = () => {}): void {
  const words = typeof text === 'number' ? Util.ConvertLanguageToText(text) : text;
  const UserWarn = registry.get('UserWarn');
  if (UserWarn)
    UserWarn.ins().showWarnLabel(words, { func: onSure, thisObj: null }, null, 'sure', { notClickMask: true });
  else void platform.alert(words).then(onSure);
}
