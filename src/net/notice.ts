import { registry } from '../core/modules/registry';
import { text, type Wording } from '../core/text/words';
import { platform } from '../launcher/host/platform';

/**
 * Tells the player that his session has ended or could not start. Uses a dialog of the host while the game's windows are not available yet.
 */
export function showNotice(says: Wording, next?: () => void): void {
  const words = text(says);
  const SessionNotice = registry.get('SessionNotice');
  if (SessionNotice) SessionNotice.tell(words, next);
  else void platform.alert(words).finally(next);
}
