import { TouchEvent } from '../../engine';
import { LayerManager } from './LayerManager';

/** Time in ms that every host gets for its answer, for example to load an advert. */
export const HOST_PATIENCE = 10_000;
/** Time in ms between the end of a host's window and its answer. */
const LAST_CHANCE = 2000;

/**
 * Waits for a host that may never answer. When the player touches the game after `HOST_PATIENCE`, no window of the host covers it any more.
 * If no answer follows soon, the promise is rejected, so that the game goes on.
 */
export async function hostAnswer<Answer>(answer: Promise<Answer>): Promise<Answer> {
  const { stage } = LayerManager.UI_Popup;
  const asked = Date.now();
  let timer: ReturnType<typeof setTimeout> | undefined;
  let touched = (): void => {};
  const silence = new Promise<never>((_, reject) => {
    touched = () => {
      if (Date.now() - asked < HOST_PATIENCE) return;
      timer ??= setTimeout(() => reject(new Error('The host does not answer.')), LAST_CHANCE);
    };
  });
  stage?.addEventListener(TouchEvent.BEGIN, touched, undefined, true);
  try {
    return await Promise.race([answer, silence]);
  } finally {
    clearTimeout(timer);
    stage?.removeEventListener(TouchEvent.BEGIN, touched, undefined, true);
  }
}
