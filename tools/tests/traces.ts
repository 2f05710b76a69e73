// Runs before each test file. Shows the source files in error messages, instead of the bundle. Node's own `--enable-source-maps` reads the
// source map of the whole game for each test file, even if nothing fails.

import { existsSync, readFileSync } from 'node:fs';
import { SourceMap } from 'node:module';
import { dirname, join } from 'node:path';

const maps = new Map<string, SourceMap | undefined>();

function mapOf(bundle: string): SourceMap | undefined {
  if (!maps.has(bundle)) {
    const file = `${bundle}.map`;
    maps.set(bundle, existsSync(file) ? new SourceMap(JSON.parse(readFileSync(file, 'utf8'))) : undefined);
  }
  return maps.get(bundle);
}

/** "test (file:///…/.cache/tests/src.mjs:1:2345)" → "test (/…/src/core/Rect.ts:12:7)" */
const inSource = (call: string): string =>
  call.replace(
    /(?:file:\/\/)?(\/[^():]*\/\.cache\/tests\/[^():?]+)(?:\?\d+)?:(\d+):(\d+)/,
    (place, bundle, line, column) => {
      const found = mapOf(bundle)?.findEntry(line - 1, column - 1);
      if (!found || !('originalSource' in found)) return place;
      return `${join(dirname(bundle), found.originalSource)}:${found.originalLine + 1}:${found.originalColumn + 1}`;
    },
  );

Error.prepareStackTrace = (error, calls) =>
  [String(error), ...calls.map((call) => `    at ${inSource(String(call))}`)].join('\n');
