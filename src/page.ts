import { launch } from './launcher/start/launch';

const page = globalThis as { __StartLoading?(done: () => void): void };
page.__StartLoading ??= (done) => void import('./game').then(done);
await launch();
