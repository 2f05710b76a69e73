import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import * as engine from '../src/engine';
import { filesBelow, root } from './files';

test("the engine's documentation lists all exports, and no unknown names", () => {
  const page = readFileSync(join(root, 'docs/engine.md'), 'utf8');
  const named = new Set(page.match(/\w+/g));
  expect(Object.keys(engine).filter((name) => !named.has(name))).toEqual([]);

  const sources = ['src/engine', 'src/ui/spine'].flatMap((folder) =>
    filesBelow(folder, (file) => file.endsWith('.ts')),
  );
  const known = new Set(sources.flatMap((file) => readFileSync(join(root, file), 'utf8').match(/\w+/g) ?? []));
  const prose = page.replace(/```[^`]+```/g, '');
  const words = [...prose.matchAll(/`([^`]+)`/g)].flatMap(
    ([, code]) => code.replace(/'[^']*'/g, '').match(/[a-z]\w+/gi) ?? [],
  );
  expect(words.filter((word) => !known.has(word))).toEqual([]);
});
