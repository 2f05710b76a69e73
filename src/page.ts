import { isNetworkError } from './launcher/resources/lostLine';
import { launch } from './launcher/start/launch';

interface Page {
  __StartLoading?(done: () => void): void;
  __LoadAgain?(): void;
  __ImportAgain?(name: string): Promise<Record<string, unknown>> | undefined;
}

const page = globalThis as Page;
let attempts = 0;

page.__StartLoading ??= (done) =>
  void import('./game').then(done, (error) => {
    if (!isNetworkError(error)) throw error;
    console.error(error);
    page.__LoadAgain?.();
  });
// Most browsers never repeat a failed request for a module, but with a query it is another one to them. Its address is in the link with which
// the release preloads it.
page.__ImportAgain = (name) => {
  const link = document.querySelector<HTMLLinkElement>(`link[href*="assets/${name}-"]`);
  return link ? import(/* @vite-ignore */ `${link.href}?${++attempts}`) : undefined;
};
await launch();
