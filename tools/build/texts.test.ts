import { expect, it } from 'vitest';
import { gather } from './gather';
import { missingInCode, missingInTables, nameless } from './texts';

it('finds texts that tables name and nobody has written', () => {
  const rows = {
    1: { id: 30_000_001, name: 30_000_001 },
    2: { id: 2, name: 30_000_002 },
    3: { id: 3, name: 30_000_009 },
  };
  const texts = { 30000001: '东坡', 30000002: '西坡' };
  expect(missingInTables({ MeadowConfig: rows }, texts)).toEqual([
    "MeadowConfig.name: there is no text 30000009. Write words('…')",
  ]);
});

it('has every text that tables, code and skins name, and no others', async () => {
  const { tables, texts } = await gather();
  expect([...missingInTables(tables, texts), ...missingInCode(texts), ...nameless(texts)]).toEqual([]);
});
