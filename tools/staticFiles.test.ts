/*
 * Asks the file server for the same four addresses twice, first in a plain folder and then after
 * versions.json has made it a release, and compares the Cache-Control headers. The handler gets
 * bare objects instead of a real request and response, so no port is opened.
 */
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { dirname, join } from 'node:path';
import { expect, test } from 'vitest';
import { staticFiles } from './staticFiles';

test('browsers keep the files of a release whose names contain a checksum, and ask for all others again', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'files-'));
  const write = (file: string, content = '{}'): void => {
    mkdirSync(dirname(join(folder, file)), { recursive: true });
    writeFileSync(join(folder, file), content);
  };
  const [kept, asked] = ['max-age=31536000, immutable', 'no-cache'];
  // The script is kept because of its folder alone. Of the two pictures, only the one that
  // versions.json gives as a value is kept; its key, logo.png, is asked for again.
  const expected: Record<string, string> = {
    '/': asked,
    '/assets/game-Bx12.js': kept,
    '/resource/art/logo_1f2e.png': kept,
    '/resource/art/logo.png': asked,
  };
  for (const url of Object.keys(expected)) write(url === '/' ? 'index.html' : url);
  const rules = async (): Promise<Record<string, unknown>> => {
    // Each round needs a new handler, because staticFiles works out its cache rules once, when it
    // is called.
    const serve = staticFiles(folder);
    const found: Record<string, unknown> = {};
    for (const url of Object.keys(expected)) {
      const headers = new Map<string, unknown>();
      const response = { setHeader: headers.set.bind(headers), end: () => {} };
      await serve({ url, headers: {} } as never, response as never);
      found[url] = headers.get('Cache-Control');
    }
    return found;
  };
  try {
    expect(Object.values(await rules()), 'no release').toEqual([undefined, undefined, undefined, undefined]);
    write('versions.json', JSON.stringify({ 'art/logo.png': 'art/logo_1f2e.png' }));
    expect(await rules()).toEqual(expected);
  } finally {
    rmSync(folder, { recursive: true });
  }
});
