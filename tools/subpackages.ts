import { copyFileSync } from 'node:fs';
import { join } from 'node:path';
import { build } from 'rolldown';
import { root } from './files';

/** Pictures of buttons that WeChat draws. It looks for them in the main package. */
const BUTTONS = ['ui_yxqz_btn.png', 'ui_yxq_btn_djjr.png'];

/**
 * Writes the scripts for hosts that load the game as a subpackage, as CommonJS modules. `launcher.js` belongs to the main package, and the
 * folder `mainjs` is the subpackage: `game.js` with the login, which later loads `features.js`. `lists` are the files of the resource lists.
 */
export async function writeSubpackages(folder: string, lists: Record<string, string>, openToTools: boolean) {
  const findsLists = `globalThis.hashed_default_json = ${JSON.stringify(lists)};`;
  await build({
    cwd: root,
    platform: 'browser',
    input: { launcher: 'src/packaged.ts', 'mainjs/game': 'src/game.ts' },
    transform: {
      target: 'es2022',
      define: {
        'globalThis.OPEN_TO_TOOLS': String(openToTools),
        'import.meta': '{}',
        // Libraries use these names of a web page, which other hosts lack.
        window: 'globalThis',
        self: 'globalThis',
        'window.location.protocol': '""',
      },
    },
    output: {
      dir: folder,
      format: 'cjs',
      minify: true,
      // Not minified, so that the names can be updated.
      postBanner: ({ name }) => (name === 'launcher' ? findsLists : ''),
      chunkFileNames: ({ name }) => (name === 'features' ? 'mainjs/features.js' : '[name].js'),
    },
  });
  for (const file of BUTTONS) copyFileSync(join(root, 'resource/art', file), join(folder, file));
}
