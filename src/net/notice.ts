import { registry } from '../core/modules/registry';
import { Util } from '../core/util/Util';
import { platform } from '../launcher/host/platform';

/** Tells the player that his session has ended, or could not begin. Before the game's windows are there the host says it. */
export function showNotice(text: number, next?: () => void): void {
  const words = Util.ConvertLanguageToText(text);
  const SessionNotice = registry.get('SessionNotice');
  if (SessionNotice) SessionNotice.tell(words, next);
  else void platform.alert(words).then(next);
}
