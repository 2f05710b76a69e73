import { join } from 'node:path';
import type { Plugin } from 'vite';
import { root, writeChanged } from '../files';
import { compileSkins, type Themes } from './index';

/** Runs in the page and applies edited skins. */
const CLIENT = `
import { editSkins } from '/src/engine/index.ts';
import { ShowAllRootView } from '/src/launcher/screen/ShowAllRootView.ts';
import.meta.hot.on('skins', (skins) => editSkins(ShowAllRootView.getInstance(), skins));
`;

/** Time in ms without changes after which the skins are compiled. While git changes many files, some are missing. */
const SETTLED = 100;

export function writeThemes({ start, all }: Themes): void {
  writeChanged(join(root, 'resource/default.thm.start.json'), JSON.stringify(start));
  writeChanged(join(root, 'resource/default.thm.json'), JSON.stringify(all));
}

/** A plugin for the development page: saved skins are updated in the running game immediately. */
export function liveSkins(): Plugin {
  let known: Record<string, string> = {};
  const edited = (): Themes['all'] => {
    const themes = compileSkins();
    for (const fault of themes.faults) console.error(fault);
    writeThemes(themes);
    const texts = Object.fromEntries(Object.entries(themes.all).map(([name, skin]) => [name, JSON.stringify(skin)]));
    const changed = Object.entries(themes.all).filter(([name]) => texts[name] !== known[name]);
    known = texts;
    return Object.fromEntries(changed);
  };
  return {
    name: 'live-skins',
    apply: 'serve',
    configureServer({ watcher, ws }) {
      edited();
      const update = (): void => {
        const skins = edited();
        if (Object.keys(skins).length) ws.send('skins', skins);
      };
      let timer: NodeJS.Timeout | undefined;
      watcher.on('all', (_event, file) => {
        if (!file.endsWith('.skin.xml')) return;
        clearTimeout(timer);
        timer = setTimeout(update, SETTLED);
      });
    },
    transformIndexHtml: {
      order: 'pre',
      handler: () => [{ tag: 'script', attrs: { type: 'module' }, children: CLIENT, injectTo: 'body' }],
    },
  };
}
