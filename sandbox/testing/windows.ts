import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { BaseEuiView } from '../../src/core/view/BaseEuiView';
import * as features from '../../src/features';
import { filesBelow, root } from '../../tools/files';

/** Names of all windows. */
export function allWindows(): string[] {
  // Find abstract classes in the source code, since they cannot be recognised at run time.
  const sources = filesBelow('src', (file) => file.endsWith('.ts')).map((file) =>
    readFileSync(join(root, file), 'utf8'),
  );
  const bases = new Set(sources.flatMap((text) => [...text.matchAll(/abstract class (\w+)/g)].map(([, base]) => base)));
  return Object.entries(features as Record<string, { prototype?: unknown }>)
    .filter(([window, type]) => type.prototype instanceof BaseEuiView && !bases.has(window))
    .map(([window]) => window);
}

/** Tools for developers. */
export const DEVELOPERS = /Editor|Gallery|Test/;
