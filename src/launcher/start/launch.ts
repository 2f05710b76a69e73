import { Stage, startPage } from '../../engine';
import { Main } from './Main';
import { pageGlobals } from './pageGlobals';

/** Shows the stage on the page and starts the program. */
export async function launch(): Promise<void> {
  const stage = new Stage();
  try {
    await startPage(stage, document.querySelector('canvas')!);
  } catch (error) {
    (globalThis as { __CannotRun?(): void }).__CannotRun?.();
    throw error;
  }
  const main = new Main();
  stage.addChild(main);
  Object.assign(globalThis, pageGlobals, { Main });
  await main.start();
}
