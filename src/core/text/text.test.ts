/*
 * Checks the text helpers together: placeholders, translation, Chinese numerals, colour markup,
 * sorting and the spreadsheet export. Most cases compare a returned value with a literal. The
 * translation table is the exception, as it is module state that outlives a test, so the test that
 * fills it also empties it.
 */
import { describe, expect, test } from 'vitest';
import { fromBase64 } from '../../engine/bytes/base64';
import { decodeUtf8 } from '../../engine/bytes/utf8';
import { SheetExportUtil } from './SheetExportUtil';
import { SortTools } from './SortTools';
import { StringUtils } from './StringUtils';
import { learnWords, say } from './say';
import { TextFlowUtils } from './TextFlowUtils';
import { withValues } from './words';

// Values are inserted one after another into the same string, so a placeholder inside an earlier
// value is still filled: "{0}{1}" becomes "{1}{1}" and then "zz". A null value leaves its
// placeholder visible. A single array or record supplies its own entries as the values.
test.each([
  [['{0} and {1}', 'a', 'b'], 'a and b'],
  [['{0} and {1}', 'a', null], 'a and {1}'],
  [['{0}{1}', '{1}', 'z'], 'zz'],
  [['{0} costs {0}', '$&'], '$& costs $&'],
  [['hi {name}, {0}', { name: 'x' }], 'hi x, {0}'],
  [['{0}-{1}', [7, 8]], '7-8'],
  [['{0}'], '{0}'],
] as [[string, ...unknown[]], string][])('format %j returns %s', (args, text) => {
  expect(StringUtils.Format(...args)).toBe(text);
});

test('texts in the code are translated for the edition, or shown unchanged', () => {
  learnWords({ '还剩{0}次': '還剩{0}次' });
  expect([say('还剩{0}次', 3), say('领取')]).toEqual(['還剩3次', '领取']);
  // Without this, later calls of `say` would still use the translated table.
  learnWords({});
});

test("values follow an operator's text that has no place for them", () => {
  // The last case passes one empty value. It is appended like any other, which leaves the text as
  // it was.
  expect([withValues('已积攒{0}/{1}次', 2, 5), withValues('已积攒：', 2, 5), withValues('可自动垂钓', '')]).toEqual([
    '已积攒2/5次',
    '已积攒：2/5',
    '可自动垂钓',
  ]);
});

test('the older placeholders omit 0 and empty values', () => {
  expect(StringUtils.FormatS('%d of %s', 0, 'x')).toBe(' of x');
});

// The third column is the result of `numberToChinese`, which stops at 99. For 1001 the digits
// first give "一千零零一", and the repeated zeros are then merged. For 110 and 2000 the zeros at the
// end are dropped.
test.each([
  [10, '十', '十'],
  [19, '十九', '十九'],
  [20, '二十', '二十'],
  [21, '二十一', '二十一'],
  [101, '一百零一', undefined],
  [110, '一百一十', undefined],
  [1001, '一千零一', undefined],
  [2000, '二千', undefined],
  [-3, '零', ''],
])('%i is written as %s', (value, numeral, short) => {
  expect([StringUtils.changeToCN(value), StringUtils.numberToChinese(value)]).toEqual([numeral, short]);
});

test('only texts that consist entirely of Chinese characters return false', () => {
  // The empty text gives true because the pattern needs at least one character.
  expect(['中文', 'abc', '中a', ''].map(StringUtils.isChinese)).toEqual([false, true, true, true]);
});

describe('text with style marks', () => {
  const runs = (text: string) => TextFlowUtils.generateTextFlow(text).map(({ text: t, style }) => [t, style ?? {}]);

  test('is split into plain and styled parts in order', () => {
    // A numeric colour is written in hexadecimal without padding, so 828731 becomes "0xca53b" with
    // five digits.
    expect(StringUtils.addColor('5/10', 828731)).toBe('|C:0xca53b&T:5/10|');
    expect(runs(`有${StringUtils.addColor('红', 0xff0000)}的`)).toEqual([
      ['有', {}],
      ['红', { textColor: 0xff0000 }],
      ['的', {}],
    ]);
    // Numbers are decimal unless they start with "0x", hence 16 for the stroke colour.
    expect(runs('S:30&R:2&K:0x10&T:大')).toEqual([['大', { size: 30, stroke: 2, strokeColor: 16 }]]);
  });

  test('can contain markup, skips text before the first mark, and ignores invalid numbers', () => {
    expect(runs('C:255&T:a<font size="20">b</font>')).toEqual([
      ['a', { textColor: 255 }],
      ['b', { textColor: 255, size: 20 }],
    ]);
    // Text before the first key has no field to belong to, so "xyz" is dropped.
    expect(runs('xyzT:word')).toEqual([['word', {}]]);
    // "red" parses to NaN, and the attribute is omitted while the text stays.
    expect(runs('C:red&T:word')).toEqual([['word', {}]]);
    expect(TextFlowUtils.generateTextFlow('')).toBe(TextFlowUtils.EMPTY_TABLE);
  });

  test('shows the owned and the required amount', () => {
    const colors = (have?: number) =>
      TextFlowUtils.consumeLabel(have, 5).map(({ text, style }) => [text, style?.textColor]);
    expect(colors(4)).toEqual([
      ['4', 0xff0000],
      ['/5', undefined],
    ]);
    expect(colors(5)).toEqual([
      ['5', 0x019704],
      ['/5', undefined],
    ]);
    expect(colors()).toEqual([]);
  });
});

test('records are sorted by the first field that differs', () => {
  const list = [
    { a: 2, b: 9 },
    { a: 1, b: 2 },
    { a: 1, b: 5 },
  ];
  // Order 1 sorts `a` ascending and 0 sorts `b` descending, so the two records with `a` 1 come
  // first, with `b` 5 before 2.
  SortTools.MoreKeysSorter(list, ['a', 'b'], [1, 0]);
  expect(list.map(({ b }) => b)).toEqual([5, 2, 9]);
  SortTools.sortMap(list, 'b', false);
  expect(list.map(({ b }) => b)).toEqual([9, 5, 2]);
});

test('a table of records becomes a spreadsheet in which texts stay texts', () => {
  const sheet = new SheetExportUtil();
  const address = sheet.documentOf({
    tableName: 'A&B',
    headInfo: [
      { key: 'name', label: '名字' },
      { key: 'at', label: 'At' },
    ],
    data: [{ name: '<b>$&</b>', at: { x: 1 } }, {}],
  });
  // Only the part after the data URL prefix is base64.
  const page = decodeUtf8(fromBase64(address.slice(sheet.uri.length)));
  expect(page).toContain('<x:Name>A&amp;B</x:Name>');
  expect(page).toContain(
    '<tr><th>名字</th><th>At</th></tr><tr><td>&lt;b&gt;$&amp;&lt;/b&gt;</td><td>{&quot;x&quot;:1}</td></tr><tr><td></td><td></td></tr>',
  );
});
