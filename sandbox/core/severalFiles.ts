import { existsSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs';
import { join, relative } from 'node:path';

/** Where a record lies until its step is done. */
export const freshOf = (path: string): string => `${path}.tmp`;

const listIn = (dataDir: string): string => join(dataDir, 'step.json');

/**
 * Puts what a step has written in the place of the old files. Of several it keeps a list meanwhile: a server that ends between two of
 * them puts the others there when it starts again.
 */
export function putInPlace(dataDir: string | undefined, paths: readonly string[], put: () => void): void {
  const list = dataDir && paths.length > 1 ? listIn(dataDir) : undefined;
  if (list) writeFileSync(list, JSON.stringify(paths.map((path) => relative(dataDir!, path))));
  put();
  if (list) rmSync(list);
}

/** The list is whole before the first file is touched: of one that was cut nothing has happened yet. */
function unfinished(list: string): string[] {
  try {
    return JSON.parse(readFileSync(list, 'utf8'));
  } catch {
    return [];
  }
}

/** Finishes the step in which the last server has ended. */
export function finishStep(dataDir: string): void {
  const list = listIn(dataDir);
  if (!existsSync(list)) return;
  for (const path of unfinished(list).map((name) => join(dataDir, name)))
    if (existsSync(freshOf(path))) renameSync(freshOf(path), path);
  rmSync(list);
}
