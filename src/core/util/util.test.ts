/*
 * Tests the helpers that are reached through `Util`: texts, times, prices, wide bit operations,
 * copies, user settings, tints, clipboard messages and timers. They read global objects such as
 * the config tables and `AppInfo`, so the hooks fill the tables before each test and afterwards
 * reset the changed fields and the spies. Timed helpers are driven by `frame.advance`, so no test
 * waits for real time.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { frame, Group, Shape, storage } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { platform } from '../../launcher/host/platform';
import { GameModules } from '../modules/GameModules';
import { registry } from '../modules/registry';
import { UserInfo } from '../session/UserInfo';
import { Util } from './Util';

/**
 * The position in the string is the offset of the text id: 零 is 0, 十 is 10, 百 is 11.
 * `numToChinese` calculates its ids in the same way, so the order must not change.
 */
const DIGITS = [...'零一二三四五六七八九十百千万亿'].map((cn, i) => [30090576 + i, { cn }]);

beforeEach(() => {
  Object.assign(GameModules.Config, {
    LanguageConfig: { ...Object.fromEntries(DIGITS), 1: { cn: '{0}级', en: 'Level {0}' }, 2: { en: 'Attack' } },
    AttrConfig: { 5: { name: 1 } },
    PayConfig: { 7: { priceR: 6.48, priceD: 99 } },
  });
});
afterEach(() => {
  Object.assign(AppInfo, { lang: 'cn', testMode: false, inChina: true });
  vi.restoreAllMocks();
});

test('texts use the current language; an unknown id is reported and shown to testers', () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  // Without a value the placeholder stays in the text. Text 2 exists but has no Chinese version,
  // so it gives "" without a warning.
  expect([Util.strformatByLangId(1, 9), Util.strformatByLangId(1), Util.ConvertLanguageToText(2)]).toEqual([
    '9级',
    '{0}级',
    '',
  ]);
  AppInfo.lang = 'en';
  expect(Util.strformatByLangId(1, 9)).toBe('Level 9');
  expect(warn).not.toHaveBeenCalled();
  expect(Util.ConvertLanguageToText(404)).toBe('');
  AppInfo.testMode = true;
  expect(Util.ConvertLanguageToText(404)).toBe('[LANG 404]');
  expect(warn.mock.calls).toEqual([['找不到语言包id 404'], ['找不到语言包id 404']]);
});

test.each([
  [0, '零'],
  [10, '十'],
  [13, '十三'],
  [20, '二十零'],
  [100, '一百'],
  [105, '一百零五'],
  [110, '一百一十'],
  [2003, '二千零三'],
  [-4, '零'],
])('number %i in words', (value, words) => {
  // In 2003 the first zero is followed by another zero and is skipped; the second is followed by 3
  // and is written. The zero at the end of 110 is dropped, but 20 keeps its zero because it is
  // below 100.
  expect(Util.numToChinese(value)).toBe(words);
});

test.each([
  [Util.changTimeShow(3725), '01:02:05'],
  [Util.changTimeShow(360000), '100:00:00'],
  [Util.getDateByTime(new Date(2025, 1, 5, 9, 0, 7).getTime()), '2025-2-5 09:00:07'],
  [Util.toFixed(1.239, 2), 1.23],
  [Util.toFixed(-1.231, 2), -1.24],
  [Util.simplifyString('1234567'), '123456...'],
  [Util.simplifyString('123456'), '123456'],
  [Util.checkStrIsEmptyOrWhitespace('\u3000 \n'), true],
  [Util.normalizeRadian(-0.5), Math.PI - 0.5],
])('%s', (shown, expected) => {
  expect(shown).toBe(expected);
});

test('prices depend on the region, and hosts with their own currency use ten units per yuan', () => {
  // Two items cost 2 * 6.48 = 12.96 yuan, which is 129.6 units. Id 8 has no row and costs 0.
  expect([Util.getPayItemCashText(7), Util.getTTIOSPayItemCash(7, 2), Util.getPayItemCash(8)]).toEqual([
    '￥6.48',
    129.6,
    0,
  ]);
  AppInfo.inChina = false;
  expect(Util.getPayItemCashText(7)).toBe('$0.99');
});

test('flags work in numbers with more than 32 bits', () => {
  const { safeNumberAnd: and, safeNumberLeftShift: left, safeNumberRightShift: right } = Util;
  // In parts of 30 bits, the first number is 5 and 2^15 + 2, the second 4 and 2. The parts in
  // common are 4 and 2, and 2 * 2^30 + 4 = 2147483652.
  expect(and(2 ** 45 + 2 ** 31 + 5, 2 ** 31 + 4)).toBe(2147483652);
  expect([left(5, 44), left(1, 31), right(2 ** 50 + 12345, 33)]).toEqual([87960930222080, 2 ** 31, 131072]);
  expect(Util.safeNumberOr(2 ** 40, 1)).toBe(2 ** 40 + 1);
  expect(Util.safeNumberXor(2 ** 40 + 3, 2 ** 40)).toBe(3);
  expect([Util.splitNumber(0), Util.combineParts([])]).toEqual([[], 0]);
});

describe('deep copies', () => {
  test('are independent of their source', () => {
    const source = { list: [{ n: 1 }], none: null };
    const copy = Util.deepCopy(source);
    copy.list[0].n = 2;
    expect(source).toEqual({ list: [{ n: 1 }], none: null });
  });

  test('keep a member called "__proto__" as a normal member', () => {
    const copy = Util.deepCopy(JSON.parse('{"__proto__": {"admin": true}}'));
    expect(copy.admin).toBeUndefined();
    // `JSON.stringify` writes own members only, so this proves that the member was copied and not
    // turned into the prototype.
    expect(JSON.stringify(copy)).toBe('{"__proto__":{"admin":true}}');
  });
});

test('the attribute with the lowest id comes first', () => {
  expect([Util.getFirstAttr({ 10: 1, 5: 10, 2: 7 }), Util.getFirstAttr({})]).toEqual([
    { id: 2, num: 7 },
    { id: 0, num: 0 },
  ]);
});

test('an ancestor is found up to ten levels above', () => {
  class Window extends Group {}
  const chain = [new Window(), ...Array.from({ length: 11 }, () => new Group())];
  // `slice(1)` shifts the index by one, so `chain[i]` is the parent of `object`, and `chain[10]`
  // ends up ten levels below the window.
  for (const [i, object] of chain.slice(1).entries()) chain[i].addChild(object);
  expect(Util.GetParentByType(chain[10], Window)).toBe(chain[0]);
  expect(Util.GetParentByType(chain[11], Window)).toBeNull();
});

describe('user settings', () => {
  const SetFrameRate = vi.fn();
  // The key is user id, "-", server id and the name of the setting, without a separator before the
  // name.
  const setting = (text: string) => storage.setItem('10234-17frameRate', text);

  beforeEach(() => {
    UserInfo.UserID = 10234;
    UserInfo.ServerInfo = { serverId: 17, serverName: '', url: '' };
    Object.assign(GameModules, { StageUtils: { SetFrameRate } });
  });
  afterEach(() => Object.assign(AppInfo.params, { lowConsum: undefined }));

  test('are numbers; other values are replaced by the default', () => {
    // This must come before the first call of `setting`, since it expects the default for a
    // missing value.
    expect(Util.getFrameRateSetting()).toBe(60);
    for (const [text, rate] of [
      ['abc', 60],
      ['0', 60],
      ['30', 30],
    ] as const) {
      setting(text);
      expect(Util.getFrameRateSetting()).toBe(rate);
    }
  });

  test.each([
    ['native app with power saving', true, 1, 30],
    ['native app without power saving', true, undefined, 60],
    ['browser', false, 1, 60],
  ])('the initial frame rate: %s', async (_where, native, lowConsum, rate) => {
    const { RuntimeUtil } = await import('../../launcher/host/RuntimeUtil');
    vi.spyOn(RuntimeUtil, 'isRuntime', 'get').mockReturnValue(native);
    Object.assign(AppInfo.params, { lowConsum });
    // `initGameFrameRate` also stores the rate it applies, so each case has to write 30 again.
    setting('30');
    Util.initGameFrameRate();
    // In the browser case the saved 30 may be applied first and then replaced by 60, so the last
    // call is what counts.
    expect(SetFrameRate).toHaveBeenLastCalledWith(rate);
  });
});

test('a tint changes in steps and then calls back', () => {
  const shape = new Shape();
  const done = vi.fn();
  Util.colorTo(shape, 0xb40000, 100, 50, done);
  frame.advance(60, 10);
  expect(shape.tint).toBe(0xffffff);
  frame.advance(40, 10);
  // A third of the way is done: red falls from 255 to 180 and has reached 230 (e6), green and blue
  // fall from 255 to 0 and have reached 170 (aa).
  expect(shape.tint).toBe(0xe6aaaa);
  expect(done).not.toHaveBeenCalled();
  frame.advance(100, 10);
  expect(shape.tint).toBe(0xb40000);
  expect(done).toHaveBeenCalledOnce();
});

test('the player is told whether a text was copied, unless the host reported the failure itself', async () => {
  const [showTipsByLangId, showTips] = [vi.fn(), vi.fn()];
  class UserTips {
    static ins = () => ({ showTipsByLangId, showTips });
  }
  registry.add({ UserTips });
  const copy = vi.spyOn(platform, 'copyToClipboard');
  for (const answer of [Promise.resolve(true), Promise.resolve(false), Promise.reject(new Error('no host'))]) {
    copy.mockReturnValueOnce(answer);
    await Util.copyToClipboard('text');
  }
  // Three answers lead to two messages: the rejected one shows none, and its error must not reach
  // the caller.
  expect(showTipsByLangId.mock.calls).toEqual([[30020054], [30020055]]);
  for (const answer of [true, false]) {
    copy.mockResolvedValueOnce(answer);
    await Util.copyToClipboard('text', 'map copied');
  }
  // The player's own text replaces the message of success but not that of failure. Index 2 follows
  // the two calls from the first loop.
  expect([showTips.mock.calls, showTipsByLangId.mock.calls[2]]).toEqual([[['map copied']], [30020055]]);
});

test('a countdown calls back at each full minute', () => {
  const owner = {};
  const calls = vi.fn();
  Util.setDoTimer(owner, 60_500, calls);
  frame.advance(60_400, 100);
  // The count is saved here, 100 ms before the 60,500 are over, because the mock goes on counting.
  const early = calls.mock.calls.length;
  frame.advance(200, 100);
  expect([early, calls.mock.calls.length]).toEqual([0, 1]);
});
