import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { filesBelow, root } from './files';

// npm run awaited Mail: lists the missing classes with this word in their names, and the code that uses them.

const LIST = 'src/core/modules/awaited.ts';
const word = (process.argv[2] ?? '').toLowerCase();
const names = [...readFileSync(join(root, LIST), 'utf8').matchAll(/'(\w+)'/g)].map(([, name]) => name);
const wanted = names.filter((name) => name.toLowerCase().includes(word));
const texts = filesBelow('src', (file) => /(?<!\.test)\.(ts|xml)$/.test(file) && file !== LIST).map(
  (file) => [file, readFileSync(join(root, file), 'utf8')] as const,
);

for (const name of wanted) {
  const asking = texts.filter(([, text]) => new RegExp(`\\b${name}\\b`).test(text)).map(([file]) => file);
  console.log(`${name}: ${asking.join(', ')}`);
}
if (!wanted.length) console.log(`Nobody waits for a class with "${word}".`);
