import { registry } from '../core/modules/registry';
import { Util } from '../core/util/Util';
import { platform } from '../launcher/host/platform';

/** Tells the player something that he has to answer, by its one button or its cross. Before the game's windows are there the host says it. */
export function showNotice(text: number | string, onSure: () => void = () => {}): void {
  const words = typeof text === 'number' ? Util.ConvertLanguageToText(text) : text;
  const UserWarn = registry.get('UserWarn');
  const answer = { func: onSure, thisObj: null };
  if (UserWarn) UserWarn.ins().showWarnLabel(words, answer, answer, 'sure', { notClickMask: true });
  else void platform.alert(words).then(onSure);
}
