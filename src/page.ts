import { Stage, startPage } from './engine';
import { Main } from './launcher/start/Main';
import { pageGlobals } from './launcher/start/pageGlobals';

const page = globalThis as { __StartLoading?(done: () => void): void; __CannotRun?(): void };
page.__StartLoading ??= (done) => void import('./game').then(done);

const stage = new Stage();
try {
  await startPage(stage, document.querySelector('canvas')!);
} catch (error) {
  page.__CannotRun?.();
  throw error;
}
const main = new Main();
stage.addChild(main);
Object.assign(globalThis, pageGlobals, { Main });
await main.start();
