import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { filesBelow, root } from '../files';

/** Figures and sounds that the code names by itself. The sample world lists only what its tables name. */
export function namedInCode(): { figures: string[]; sounds: string[] } {
  const files = filesBelow('src', (file) => /(?<!\.test)\.ts$/.test(file) && !file.startsWith('src/generated/'));
  const code = files.map((file) => readFileSync(join(root, file), 'utf8')).join('\n');
  const names = (pattern: RegExp) => [...new Set(Array.from(code.matchAll(pattern), ([, name]) => name))];
  return { figures: names(/'(sp_\w*[a-z\d])'/gi), sounds: names(/'([a-z]\w*_mp3)'/gi) };
}
