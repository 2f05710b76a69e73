import { readFileSync } from 'node:fs';
import { dirname, join, normalize } from 'node:path';
import { filesBelow, root } from '../files';
import { IMPORT } from '../imports';

/** Modules that start a client. It keeps its state in many places until the process ends. */
const CLIENTS = ['src/ui/testStage.ts', 'sandbox/testing/inProcess.ts'];
/** Folders whose tests start, replace or clear parts of the program that all others use. */
const BASES = /^(src\/(engine|launcher|core|login)|tools\/pack)\//;

/** All tests that start no client, so that they can share a process. Loading the game for each of them takes longer than the tests. */
export function sharedTests(): string[] {
  const files = ['src', 'sandbox', 'tools', 'content'].flatMap((folder) =>
    filesBelow(folder, (file) => file.endsWith('.ts')),
  );
  const importers = new Map<string, string[]>();
  for (const file of files)
    for (const [, path] of readFileSync(join(root, file), 'utf8').matchAll(IMPORT)) {
      const module = normalize(join(dirname(file), path)).replaceAll('\\', '/');
      for (const target of [`${module}.ts`, `${module}/index.ts`])
        importers.set(target, [...(importers.get(target) ?? []), file]);
    }
  const alone = new Set(CLIENTS);
  // The set grows while the loop runs.
  for (const file of alone) for (const importer of importers.get(file) ?? []) alone.add(importer);
  return files.filter((file) => file.endsWith('.test.ts') && !alone.has(file) && !BASES.test(file));
}
