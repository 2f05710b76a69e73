/*
 * Checks line breaking, markup parsing and the behaviour of labels, from plain sizes up to taps on
 * links. The line-breaking cases call `flow` directly through a helper, while the label cases read
 * sizes, boxes and events from a real `Label`. The expected numbers rest on the font: at size 20,
 * a Chinese character is 20 wide and a line is 24 high, so a font with other metrics breaks them.
 * The stage is shared by the tests of this file but replaced before each one, so no label outlives
 * its test.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { escapeMarkup, Label, parseMarkup, Stage, TextEvent, type TextRun } from '..';
import { flow } from './flow';
import type { FullStyle } from './style';

let stage: Stage;
beforeEach(() => {
  stage = new Stage();
});
afterEach(() => stage.destroy());

/** In the tests, Chinese characters are as wide as the font size. */
const SIZE = 20;
/**
 * The cast hides the missing fields. `flow` needs only size and font family here, because an
 * absent `bold` or `italic` adds nothing to the font string.
 */
const STYLE = { size: SIZE, fontFamily: 'SimHei' } as FullStyle;
/**
 * Lays out the runs in a line `characters` Chinese characters wide and returns the text of each
 * line. Trailing spaces are trimmed because `flow` keeps those that still fit.
 */
const linesOf = (runs: readonly (string | TextRun)[], characters: number) => {
  const styled = runs
    .map((run) => (typeof run === 'string' ? { text: run } : run) as TextRun)
    .map(({ text, style }) => ({ text, style: { ...STYLE, ...style } }));
  return flow(styled, characters * SIZE).map(({ pieces }) =>
    pieces
      .map(({ text }) => text)
      .join('')
      .trimEnd(),
  );
};

test('lines break between Chinese characters and Latin words, but never before closing punctuation', () => {
  // In the second case, "气，" is one part of width 40. After three characters, 60 + 40 exceeds 80,
  // so both move down together. Spaces that do not fit are dropped, and an empty text still gives
  // one line.
  const cases: [text: string, characters: number, lines: string[]][] = [
    ['今天天气很好', 4, ['今天天气', '很好']],
    ['今天天气，很好', 4, ['今天天', '气，很好']],
    ['他说：「你好」！走', 5, ['他说：「你', '好」！走']],
    ['花费￥100买下', 4, ['花费', '￥100买', '下']],
    ['等等……好吧', 3, ['等', '等……', '好吧']],
    ['you win again', 4, ['you win', 'again']],
    ['得到Lv.10宝剑', 3, ['得到', 'Lv.10', '宝剑']],
    ['一\n\n二三四', 2, ['一', '', '二三', '四']],
    ['一二三四  五', 4, ['一二三四', '五']],
    ['𠮷𠮷𠮷', 2, ['𠮷𠮷', '𠮷']],
    ['', 2, ['']],
  ];
  for (const [text, characters, lines] of cases) expect(linesOf([text], characters), text).toEqual(lines);
  const long = linesOf(['Donaudampfschifffahrt'], 3);
  expect(long.join('')).toBe('Donaudampfschifffahrt');
  // The word is wider than the limit of 60, so it is split by character. The count is only a range
  // because Latin widths depend on the font.
  expect(long.length > 2 && long.length < 7).toBe(true);
});

test('a change of colour does not allow a line break', () => {
  const red = { textColor: 0xff0000 };
  // Parts are found in the joined text of all runs, so "明，" stays together although its two
  // characters have different styles.
  expect(linesOf(['我和', { text: '小明', style: red }, '，走了'], 4)).toEqual(['我和小', '明，走了']);
  expect(linesOf(['一二三', { text: 'Lv', style: red }, '.10'], 5)).toEqual(['一二三', 'Lv.10']);
  expect(linesOf([{ text: '「', style: red }, '一二三」'], 2)).toEqual(['「一', '二', '三」']);
});

test('a label has the size of its text and wraps at its width', () => {
  const label = stage.addChild(new Label('一二三四五六'));
  label.size = SIZE;
  expect([label.width, label.height, label.numLines]).toEqual([120, 24, 1]);
  label.width = 50;
  expect([label.width, label.height, label.numLines]).toEqual([50, 72, 3]);
  label.lineSpacing = 6;
  // Three lines of 24 and two gaps of 6 make 84; there is no spacing after the last line.
  expect(label.height).toBe(84);
  label.textFlow = [{ text: '大', style: { size: 40 } }, { text: '小' }];
  // `NaN` removes the explicit width, so the label is as wide as its text again: 40 + 20.
  label.width = Number.NaN;
  expect([label.width, label.height]).toEqual([60, 48]);
  label.text = '';
  expect([label.width, label.height]).toEqual([0, 0]);
  label.text = 5 as unknown as string;
  expect(label.text).toBe('5');
});

test('text without room ends with an ellipsis; without wrapping, only explicit line breaks count', () => {
  const label = stage.addChild(new Label('一二三四五六七八'));
  Object.assign(label, { size: SIZE, width: 60, maxLines: 2 });
  const shown = () => label.boxesOf(0, 99).map(({ width }) => Math.round(width));
  // Eight characters need three lines, but two are allowed. The second loses its third character
  // to the ellipsis, so 40 + 20 fills the width again.
  expect(shown()).toEqual([60, 60]);
  label.wordWrap = false;
  expect(shown()).toEqual([60]);
  label.maxLines = Number.POSITIVE_INFINITY;
  expect(shown()).toEqual([160]);
  label.text = '一二\n三';
  expect(shown()).toEqual([40, 20]);
});

test('a label shrinks to its maximum width and grows again', () => {
  const label = new Label('一二三四五');
  Object.assign(label, { size: SIZE, scaleMaxWidth: 80 });
  expect([label.scaleX, label.scaleY]).toEqual([0.8, 0.8]);
  label.text = '一二';
  expect(label.scaleX).toBe(1);
  label.text = '一二三四五六';
  // The scale is 80 / 120, rounded to four decimals.
  expect(label.scaleX).toBe(0.6667);
  label.scaleMaxWidth = -5;
  expect([label.scaleX, label.scaleMaxWidth]).toEqual([1, 0]);
});

test('nested markup combines its styles, and invalid markup stays text', () => {
  expect(parseMarkup('a<font color="#ff8000" size=30>b<b>c</b></font>d')).toEqual([
    { text: 'a', style: {} },
    { text: 'b', style: { textColor: 0xff8000, size: 30 } },
    { text: 'c', style: { textColor: 0xff8000, size: 30, bold: true } },
    { text: 'd', style: {} },
  ]);
  expect(parseMarkup("<FONT Color='0x10' strokeColor=#20 stroke='2'>x<br/>y</FONT>").map(({ text }) => text)).toEqual([
    'x',
    '\n',
    'y',
  ]);
  expect(parseMarkup("<font strokeColor=#20 stroke='2'>x")[0].style).toEqual({ strokeColor: 0x20, stroke: 2 });
  // Without "#" or "0x" the colour is read as decimal, and 3969832 is 0x3c9328.
  expect(parseMarkup('<font color=3969832>x')[0].style).toEqual({ textColor: 0x3c9328 });
  expect(parseMarkup("<u><a href='event:player 5'>小明</a></u>")).toEqual([
    { text: '小明', style: { underline: true, href: 'player 5' } },
  ]);
  const plain = (text: string) =>
    parseMarkup(text)
      .map((run) => run.text)
      .join('');
  // A tag that is unknown, incomplete or closes nothing must come back unchanged, character for
  // character.
  for (const text of ['1 < 2 > 0', '<script>alert(1)</script>', '</b>', '<font color="', '<b', '<>', '<3', ''])
    expect(plain(text)).toBe(text);
  // Entities are replaced in a single pass, so the "&amp;" that results from "&amp;amp;" is not
  // decoded again.
  expect(plain('&lt;b&gt; &amp;amp; &unknown;')).toBe('<b> &amp; &unknown;');
  expect(parseMarkup(`<b>${escapeMarkup('<font size=99>"&amp;\'')}</b>`)).toEqual([
    { text: '<font size=99>"&amp;\'', style: { bold: true } },
  ]);
});

test('coloured runs are another way to write markup, but not in the words of players', () => {
  expect(parseMarkup('前|C:0xff0000&T:红<b>粗</b>|C:255&S:30&T:蓝|后|')).toEqual([
    { text: '前', style: {} },
    { text: '红', style: { textColor: 0xff0000 } },
    { text: '粗', style: { textColor: 0xff0000, bold: true } },
    { text: '蓝', style: { textColor: 255, size: 30 } },
    { text: '后|', style: {} },
  ]);
  const name = '|C:0xff0000&T:乙|';
  // Escaping also covers "|" and ":", so the name no longer matches a coloured run, and decoding
  // restores it afterwards.
  expect(parseMarkup(`道友${escapeMarkup(name)}来了`)).toEqual([{ text: `道友${name}来了`, style: {} }]);
});

test('reading markup is fast for any text', () => {
  // Processor time, because other programs may slow this one down.
  const started = process.cpuUsage();
  for (const part of ['<font a="1"', ' a="1"', '<a x=', "<a x='", '<b>', '<']) parseMarkup(`<font${part.repeat(3000)}`);
  // `cpuUsage` counts microseconds, so the limit is one second for all six texts.
  expect(process.cpuUsage(started).user).toBeLessThan(1e6);
});

test('a tap on a link sends its data, and a text without links ignores touches', () => {
  const label = stage.addChild(new Label());
  Object.assign(label, { x: 100, y: 100, size: SIZE, width: 80 });
  label.textFlow = parseMarkup("找到<a href='event:map 3'>青云山的</a>入口");
  const links: string[] = [];
  label.addEventListener(TextEvent.LINK, (event: TextEvent) => links.push(event.data));
  const tap = (x: number, y: number) => {
    stage.touches.begin(1, x, y);
    stage.touches.end(1, x, y);
  };
  // Four characters fit in a line, so the link covers the right half of the first line and the
  // left half of the second. The first two taps hit these halves, the last two hit the plain text
  // beside them.
  tap(145, 110);
  tap(105, 130);
  tap(110, 110);
  tap(155, 130);
  expect(links).toEqual(['map 3', 'map 3']);
  expect(stage.hitTest(110, 110)).toBe(label);
  label.text = '没有';
  expect(label.touchEnabled).toBe(false);
});

test('positions in a text and points on its label are converted both ways', () => {
  const label = stage.addChild(new Label('一二三四\n五'));
  Object.assign(label, { size: SIZE, width: 60, textAlign: 'right' });
  const caret = (at: number) => {
    const [{ x, y }] = label.boxesOf(at);
    return [Math.round(x), y];
  };
  // Position 3 lies at a wrap and belongs to the start of the next line, not to the end of the
  // previous one. That line holds one character and is aligned right, so it starts at 60 - 20 =
  // 40.
  expect([0, 2, 3, 4, 5, 6].map(caret)).toEqual([
    [0, 0],
    [40, 0],
    [40, 24],
    [60, 24],
    [40, 48],
    [60, 48],
  ]);
  for (const at of [0, 2, 3, 4, 5, 6]) expect(label.indexAt(caret(at)[0] + 1, caret(at)[1] + 1)).toBe(at);
  expect(label.boxesOf(1, 4).map(({ x, y, width }) => [x, y, width].map(Math.round))).toEqual([
    [20, 0, 40],
    [40, 24, 20],
  ]);
});
