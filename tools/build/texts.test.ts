/*
 * Checks that text ids and texts fit each other, first on small invented tables and code, then on
 * the gathered content and the real sources. The rest covers the notes written after ids and the
 * conversion to traditional characters.
 */
import { expect, it } from 'vitest';
import { withNotes, wrongNotes } from '../textNotes';
import { gather, inTraditional } from './gather';
import { missingIn, missingInCode, missingInTables, nameless } from './texts';

it('finds text ids in tables that have no text', () => {
  const rows = {
    1: { id: 30_000_001, name: 30_000_001 },
    2: { id: 2, name: 30_000_002 },
    3: { id: 3, name: 30_000_009 },
  };
  const texts = { 30000001: '东坡', 30000002: '西坡' };
  // Column `name` has two known ids against one missing, and gaps are reported only where known
  // ids outnumber them. The ids 2 and 3 lie below 1,000,000 and don't count.
  expect(missingInTables({ MeadowConfig: rows }, texts)).toEqual([
    "MeadowConfig.name: there is no text 30000009. Write words('…')",
  ]);
});

it('finds text ids in code that have no text, except numbers that the code adds to', () => {
  const texts = { 30010201: '初期', 30010301: '确定' };
  const source = `
    const STAGES = 30_010_200;
    const CONFIRM = 30010300;
    const ENDED = 999100428;
    show(text(STAGES + stage), 30010200 + stage, text(CONFIRM), text(30010301), 999_999_999);
  `;
  // 30010200 needs no text, because `STAGES + ` adds to its constant. A row of nines is no id.
  expect(missingIn(source, texts)).toEqual([30010300, 999100428]);
});

it('all text ids in tables, code and skins have a text, and no other texts exist', async () => {
  const { tables, texts } = await gather();
  // One joined list, so that a failure shows the problems of all four checks at once.
  expect([
    ...missingInTables(tables, texts),
    ...missingInCode(texts),
    ...nameless(texts),
    ...wrongNotes(texts),
  ]).toEqual([]);
});

it('adds the texts as comments after their ids', () => {
  const texts = { 30000001: '<b>东坡</b>', 30000002: '西坡' };
  const lines = {
    'const EAST = 30000001;': 'const EAST = 30000001; // 东坡',
    'const EAST = 30000001; // 西坡': 'const EAST = 30000001; // 东坡',
    'const EAST = 30000001; // the first hill': 'const EAST = 30000001; // the first hill',
    'show(30000001, 30000002);': 'show(30000001, 30000002); // 东坡 / 西坡',
    'show(30000001, () => {': 'show(30000001, () => {',
    'const OTHER = 30000009;': 'const OTHER = 30000009;',
  };
  expect(withNotes(Object.keys(lines).join('\n'), texts)).toBe(Object.values(lines).join('\n'));
});

it('converts game words to traditional characters, not to terms for computers', () => {
  const pairs = {
    刷新: '刷新',
    远程: '遠程',
    溢出: '溢出',
    服务器: '伺服器',
    钟: '鐘',
    归元后可以: '歸元後可以',
    海里: '海裡',
    逐风发带: '逐風髮帶',
    颁发冠军奖励: '頒發冠軍獎勵',
    孵化3只灵宠: '孵化3隻靈寵',
    满10只能等: '滿10只能等',
    '每放10</font>只纸舟': '每放10</font>隻紙舟',
  };
  // In 满10只能等 the 能 after 只 keeps it from becoming 隻, although a digit stands before it.
  expect(Object.keys(pairs).map(inTraditional())).toEqual(Object.values(pairs));
});
