/*
 * Answers HTTP requests with the files of one folder. The cache rules are fixed when the handler
 * is created, so a folder that becomes a release later needs a new handler. For each request, the
 * address becomes a path, the path is checked, and the file goes out as it is or as a compressed
 * copy from memory. An error on the way, such as a missing file, ends as a 404.
 */
import { readFile, stat } from 'node:fs/promises';
import type { IncomingMessage, ServerResponse } from 'node:http';
import { extname, join, normalize, sep } from 'node:path';
import { promisify } from 'node:util';
import { brotliCompress, constants, gzip } from 'node:zlib';
import { isRelease, namesIn } from './versions';

const TYPES: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript',
  '.css': 'text/css',
  '.json': 'application/json',
  '.png': 'image/png',
  '.mp3': 'audio/mpeg',
  '.wav': 'audio/wav',
};
/** Files that are already compressed. */
const COMPRESSED = /\.(png|mp3)$/;

const quick = { params: { [constants.BROTLI_PARAM_QUALITY]: 5 } };
/**
 * The order is the preference: a browser that accepts both gets br.
 */
const ways: Record<string, (content: Buffer) => Promise<Buffer>> = {
  br: (content) => promisify(brotliCompress)(content, quick),
  gzip: promisify(gzip),
};

/**
 * How long browsers may keep a file of a release: forever if its name contains a checksum, otherwise only until they have asked again. Nothing for
 * other folders.
 */
function cacheRules(folder: string): (path: string) => string {
  if (!isRelease(folder)) return () => '';
  // The separator at the end keeps a sibling such as "assets-old" from matching.
  const scripts = join(folder, 'assets') + sep;
  const named = new Set(Object.values(namesIn(folder)).map((file) => join(folder, 'resource', file)));
  return (path) => (path.startsWith(scripts) || named.has(path) ? 'max-age=31536000, immutable' : 'no-cache');
}

/** Serves the files of a folder, compressed, and nothing outside of it. `at` is the beginning of their addresses. */
export function staticFiles(
  folder: string,
  at = '',
): (asked: IncomingMessage, response: ServerResponse) => Promise<void> {
  // The key joins path and encoding, so a file can have one br and one gzip copy. A changed file
  // replaces its entry.
  const sent = new Map<string, { changed: number; content: Buffer }>();
  const cacheRule = cacheRules(folder);

  async function compressed(path: string, way: string): Promise<Buffer> {
    // The time is read before the content. If the file changes in between, the new content is
    // stored under the old time and simply compressed again at the next request.
    const { mtimeMs: changed } = await stat(path);
    const known = sent.get(path + way);
    if (known?.changed === changed) return known.content;
    const content = await ways[way](await readFile(path));
    sent.set(path + way, { changed, content });
    return content;
  }

  return async ({ url = '/', headers }, response) => {
    try {
      // Decoding can bring back "../" from "..%2F", so the path is checked only after this.
      const pathname = decodeURIComponent(new URL(url, 'http://localhost').pathname);
      const path = normalize(join(folder, pathname.slice(at.length), pathname.endsWith('/') ? 'index.html' : ''));
      // `folder` must be normalized and have no separator at its end, otherwise no path passes.
      if (!path.startsWith(folder + sep)) throw new Error('outside');
      const accepted = String(headers['accept-encoding']).split(/,\s*/);
      const way = COMPRESSED.test(path) ? undefined : Object.keys(ways).find((name) => accepted.includes(name));
      // Reading comes before the first header, so a failure leaves a clean 404.
      const content = await (way ? compressed(path, way) : readFile(path));
      response.setHeader('Content-Type', TYPES[extname(path)] ?? 'application/octet-stream');
      response.setHeader('Content-Length', content.length);
      if (cacheRule(path)) response.setHeader('Cache-Control', cacheRule(path));
      if (way) response.setHeader('Content-Encoding', way);
      response.end(content);
    } catch {
      response.writeHead(404).end();
    }
  };
}
