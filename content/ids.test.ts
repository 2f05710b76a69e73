/*
 * Checks that numbers used in the source code lead to rows of the gathered tables. It scans the
 * TypeScript sources below src with one pattern per table, resolves each matched name through the
 * constants of the same file, and collects the ids without a row.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { System } from '../src/core/ids';
import { gather } from '../tools/build/gather';
import { filesBelow, root } from '../tools/files';

/** Code that names the row of a table, by table. */
const named: Record<string, RegExp> = {
  AdvertisementConfig: /\b(?:showRewardAd\(|checkAd\()(\w+)|\b([A-Z_]*ADVERT)\b/g,
  RuleConfig: /\b(?:WindowHelpId\(|showHelpContent\(|mWindowHelpId = )(\w+)/g,
};
/** Windows that explain themselves, so their help button opens no page. */
const OWN_HELP = /\bOnHelp\(/;

/** The numbers that a file gives names: `const A = 1` and `const [A, B] = [1, 2]`. */
function constantsIn(code: string): [name: string, value: number][] {
  const single = [...code.matchAll(/\bconst (\w+) = ([\d_]+);/g)].map(([, name, value]) => [name, value]);
  const lists = [...code.matchAll(/\bconst \[([\w, ]+)\] = \[([\d_, ]+)\];/g)].flatMap(([, names, values]) =>
    names.split(', ').map((name, i) => [name, values.split(', ')[i]]),
  );
  // Number('50_613') is NaN, so the underscores have to go first.
  return [...single, ...lists].map(([name, value]) => [name, Number(value.replaceAll('_', ''))]);
}

test('adverts, help pages and systems in the code have a row', async () => {
  const { tables } = await gather();
  const files = filesBelow('src', (path) => path.endsWith('.ts') && !path.endsWith('.test.ts'));
  // The values of a numeric enum also contain its names, which the type check drops.
  const missing = Object.values(System).filter((id) => typeof id === 'number' && !(id in tables.SystemConfig));
  const found = new Map<string, number>();
  const unknown: string[] = [];
  for (const file of files) {
    const code = readFileSync(join(root, file), 'utf8');
    const constants = new Map(constantsIn(code));
    for (const [table, pattern] of Object.entries(named)) {
      if (table === 'RuleConfig' && OWN_HELP.test(code)) continue;
      for (const [, ...names] of code.matchAll(pattern)) {
        // A pattern with two alternatives leaves the group of the other one undefined.
        const name = names.find(Boolean)!;
        const id = constants.get(name) ?? Number(name);
        // Names that are neither constants of this file nor digits give NaN and are skipped.
        if (!id) continue;
        found.set(table, (found.get(table) ?? 0) + 1);
        if (!(id in tables[table])) unknown.push(`${file}: ${table} has no row ${id}`);
      }
    }
  }
  // Without this, a pattern that stopped matching would find nothing unknown and pass.
  for (const table of Object.keys(named)) expect(found.get(table), table).toBeGreaterThan(20);
  expect([missing.map((id) => System[id as System]), [...new Set(unknown)]]).toEqual([[], []]);
});
