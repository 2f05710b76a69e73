import { Stage, startPage } from '../../engine';
import { Main } from './Main';
import { pageGlobals } from './pageGlobals';

/** Shows the stage on the page and starts the program. */
export async function launch(): Promise<void> {
  // First of all, so that a host never writes to an `AppInfo` of its own that has already been read.
  Object.assign(globalThis, pageGlobals, { Main });
  const stage = new Stage();
  try {
    await startPage(stage, document.querySelector('canvas')!);
  } catch (error) {
    (globalThis as { __CannotRun?(): void }).__CannotRun?.();
    throw error;
  }
  const main = new Main();
  stage.addChild(main);
  await main.start();
}
