/*
 * Sends mouse, keyboard and input-method events to the two text fields of `fields.ts` and compares
 * the state that `look` reports. All tests share one page, so texts stay from one test to the
 * next; tests that type end with Enter, and those that change the window restore it. The fields
 * begin at y 100 and 300 and are 60 high, so clicks at 130 and 330 hit their middle. The last
 * tests use the same page for screen density and for files.
 */
import type { Browser, Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { openBrowser } from '../tools/browser';
import { browserModule } from '../tools/browserModule';

let browser: Browser;
let page: Page;

beforeAll(async () => {
  browser = await openBrowser();
  page = await browserModule(browser, 'e2e/typing/fields.ts');
  // `fields.ts` sets `look` in its last statement, after the stage has started, so both fields
  // exist from then on.
  await page.waitForFunction('globalThis.look');
});
afterAll(() => browser.close());

/**
 * Each call also empties the list of changes, so an expectation covers only what happened since
 * the call before.
 */
const look = () => page.evaluate('look()');

test('input methods work in text fields, and taps set the caret', async () => {
  // Playwright's keyboard cannot leave a composition unfinished, so the browser's debugging
  // protocol has to do it.
  const keys = await page.context().newCDPSession(page);
  await page.mouse.click(100, 130);
  await page.keyboard.type('a');
  await keys.send('Input.imeSetComposition', { text: 'nihao', selectionStart: 5, selectionEnd: 5 });
  // The unfinished word is displayed with an underline, but it is not yet part of the field's text
  // and causes no change event.
  expect(await look()).toEqual({
    texts: ['a', ''],
    focused: 0,
    shown: [{ text: 'a' }, { text: 'nihao', style: { underline: true } }],
    changes: ['a'],
  });
  // The final text replaces `nihao` and ends the composition, which gives exactly one change.
  await keys.send('Input.insertText', { text: '你好吗' });
  expect(await look()).toMatchObject({ texts: ['a你好吗', ''], shown: [{ text: 'a你好吗' }], changes: ['a你好吗'] });

  await page.mouse.click(100, 330);
  expect(await look()).toMatchObject({ focused: 1 });
  // Between the second and the third Chinese character.
  await page.mouse.click(60 + 15 + 60, 130);
  // The click was at x 135: the field starts at 60, `a` takes about 15 at size 30, and two Chinese
  // characters take 30 each. The new character therefore lands behind the second one.
  await page.keyboard.type('们');
  await page.keyboard.press('Enter');
  expect(await look()).toMatchObject({ texts: ['a你好们吗', ''], focused: -1 });
});

test('the Enter key that ends a composed word keeps the field focused in Safari, too', async () => {
  await page.mouse.click(100, 330);
  // Safari sends `compositionend` before the `keydown` of the same key press. Only the key code
  // 229 then tells this Enter from one that ends the typing.
  const focused = await page.evaluate(() => {
    const field = document.activeElement!;
    field.dispatchEvent(new CompositionEvent('compositionstart', { data: '' }));
    field.dispatchEvent(new CompositionEvent('compositionupdate', { data: 'hao' }));
    field.dispatchEvent(new CompositionEvent('compositionend', { data: '好' }));
    field.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', keyCode: 229 }));
    return document.activeElement === field;
  });
  expect(focused).toBe(true);
  await page.keyboard.press('Enter');
  expect(await look()).toMatchObject({ focused: -1 });
});

test('an on-screen keyboard keeps the size of the game and scrolls the field into view', async () => {
  const canvas = () => page.locator('canvas').boundingBox();
  const before = await canvas();
  const device = await page.context().newCDPSession(page);
  // Touch makes the difference here: with it, a window that gets lower during typing counts as
  // covered by a keyboard. Without it, the canvas shrinks, as the next test expects.
  await device.send('Emulation.setTouchEmulationEnabled', { enabled: true });
  await page.mouse.click(100, 330);
  // The second field reaches from y 300 to 360, below the 300 pixels that remain, so the canvas
  // must move up while it keeps its size.
  await page.setViewportSize({ width: 720, height: 300 });
  await expect.poll(async () => (await canvas())!.y).toBeLessThan(-30);
  expect(await canvas()).toMatchObject({ width: before!.width, height: before!.height });
  const endOfField = async () => {
    const field = await page.locator('input').boundingBox();
    return field!.y + field!.height;
  };
  // One pixel more than the window's height leaves room for rounding.
  await expect.poll(endOfField).toBeLessThanOrEqual(301);
  await page.keyboard.press('Enter');
  // No keyboard has closed, so the window itself is lower.
  await expect.poll(canvas).toMatchObject({ y: 0, height: 300 });
  await page.setViewportSize({ width: 720, height: 1280 });
  await expect.poll(canvas).toEqual(before);
  await device.send('Emulation.setTouchEmulationEnabled', { enabled: false });
});

test('the game fits into a desktop window that gets lower during typing', async () => {
  const canvas = () => page.locator('canvas').boundingBox();
  await page.mouse.click(100, 130);
  expect(await look()).toMatchObject({ focused: 0 });
  await page.setViewportSize({ width: 720, height: 900 });
  await expect.poll(canvas).toMatchObject({ y: 0, height: 900 });
  expect(await look()).toMatchObject({ focused: 0 });
  await page.setViewportSize({ width: 720, height: 1280 });
  await page.keyboard.press('Enter');
  await expect.poll(canvas).toMatchObject({ y: 0, height: 1280 });
});

test('Tab moves to the next field, and another program does not end the typing', async () => {
  await page.mouse.click(100, 330);
  // The order is circular: Tab leads from the last field to the first, and Shift+Tab leads back
  // from the first to the last.
  await page.keyboard.press('Tab');
  expect(await look()).toMatchObject({ focused: 0 });
  await page.keyboard.press('Shift+Tab');
  // The page loses the focus, but the field remains its active element.
  await page.evaluate(() => {
    document.hasFocus = () => false;
    document.activeElement!.dispatchEvent(new FocusEvent('blur'));
  });
  await page.keyboard.type('码');
  expect(await look()).toMatchObject({ texts: [expect.anything(), '码'], focused: 1 });
  await page.keyboard.press('Enter');
});

test('the game is drawn with the pixels of the screen to which the window moves', async () => {
  const widthOf = () => page.locator('canvas').evaluate((canvas: HTMLCanvasElement) => canvas.width);
  // `canvas.width` counts drawn pixels, not layout pixels, so a density of 2 must double it
  // although the window keeps its size.
  const before = await widthOf();
  const screen = await page.context().newCDPSession(page);
  const size = { width: 720, height: 1280, mobile: false };
  await screen.send('Emulation.setDeviceMetricsOverride', { ...size, deviceScaleFactor: 2 });
  await expect.poll(widthOf).toBe(2 * before);
  await screen.send('Emulation.setDeviceMetricsOverride', { ...size, deviceScaleFactor: 1 });
  await expect.poll(widthOf).toBe(before);
});

test('the player can select a file and receive a download', async () => {
  // The wait for the event starts before the call that causes it. `void` is needed because
  // `evaluate` would otherwise wait for the promise in `chosen`, which settles only after the file
  // is set below.
  const [chooser] = await Promise.all([
    page.waitForEvent('filechooser'),
    page.evaluate(`void (chosen = chooseFile('.json').then((file) => file.text()))`),
  ]);
  await chooser.setFiles({ name: 'map.json', mimeType: 'application/json', buffer: Buffer.from('[1]') });
  expect(await page.evaluate('chosen')).toBe('[1]');
  const [handed] = await Promise.all([
    page.waitForEvent('download'),
    page.evaluate(`saveFile('map.txt', 'data:text/plain,1')`),
  ]);
  expect(handed.suggestedFilename()).toBe('map.txt');
});
