/*
 * Tests number labels, countdowns, progress bars, milestones and flying coins on one shared stage.
 * Time moves when a test calls `frame.advance`, so animations can be checked at a chosen moment.
 * `show` puts an object on the stage and records it, and the hook after each test removes what was
 * recorded. Tests that change sizes or data later call `validateNow` themselves before they read
 * the layout.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { texts as common } from '../../../content/core/texts';
import { texts } from '../../../content/ui/texts';
import { LayerManager } from '../../core/view/LayerManager';
import { type DisplayObject, frame, type Stage } from '../../engine';
import * as features from '../../features';
import { GameServer } from '../../net/clock/GameServer';
import { startUi } from '../testStage';
import { CommonProgressBar, CommonProgressBar2 } from './bars';
import { CountDownLabel, CountDownLabel2 } from './CountDownLabel';
import { GoldFlyEff, GoldFlyEffItem } from './GoldFlyEff';
import { AutoIncrementNormalLabel } from './numberLabels';
import { ProgressBarNode, type ProgressBarNodeItem } from './ProgressBarNode';

/**
 * Merges the texts of both content files by id and wraps each as `{ cn: text }`. If an id occurs
 * in both, the one from `texts` wins because it is spread last.
 */
const stage: Stage = startUi(features, {
  LanguageConfig: Object.fromEntries(Object.entries({ ...common, ...texts }).map(([id, cn]) => [id, { cn }])),
});
let shown: DisplayObject[] = [];
function show<T extends DisplayObject>(object: T): T {
  shown.push(stage.addChild(object));
  // Runs the pending layout now, so that the caller can read positions and sizes directly.
  stage.validateNow();
  return object;
}
beforeEach(() => {
  shown = [];
});
// Also runs after a failed test, so its objects do not stay on the stage for the next one.
afterEach(() => {
  for (const object of shown) object.removeFromParent();
});

describe('a countdown', () => {
  const { TIMETEXT_TYPE_DDHH_HHMMSS: LONG, TIMETEXT_TYPE_TEST_DDHH: DAYS } = CountDownLabel;
  const { TIMETEXT_TYPE_HHMMSS: HOURS, TIMETEXT_TYPE_MMSS: MINUTES, TIMETEXT_TYPE_ONLYSS: SECONDS } = CountDownLabel;

  // The last two columns are the texts of `CountDownLabel` and `CountDownLabel2`. They differ, for
  // example, at 23 hours in the long format: the first already shows days, the second still the
  // full time.
  test.each([
    [MINUTES, 3599, '59:59', '59:59'],
    [MINUTES, 7200, '120:00', '120:00'],
    [HOURS, 65, '0:01:05', '0:01:05'],
    [SECONDS, 75, '75', '75s'],
    [LONG, 22 * 3600, '22:00:00', '22:00:00'],
    [LONG, 23 * 3600, '0天23时', '23:00:00'],
    [LONG, 90_061, '1天1时', '1天1时'],
    [DAYS, 3600, '60:00', '0天1时'],
  ])('in format %i shows %i seconds as %s', (type, seconds, one, two) => {
    const labels = [new CountDownLabel(), new CountDownLabel2()];
    // Sets the format directly and asks for the text, so no end time or stage is needed.
    expect(labels.map((label) => Object.assign(label, { mType: type })._GetTimeText(seconds))).toEqual([one, two]);
  });

  test('updates every second, and calls back once at the end, also if the callback is set later', () => {
    const label = show(new CountDownLabel());
    const done = vi.fn();
    label.SetTextFormat('还剩 {0}');
    label.SetEndMilliTime(GameServer.serverTimeMilli + 1500);
    // The remaining 1.5 seconds are rounded up. After another 600 ms, 900 ms are left and shown as
    // 1.
    expect(label.text).toBe('还剩 00:02');
    frame.advance(600);
    expect(label.text).toBe('还剩 00:01');
    label.SetCallbackFunc(done);
    frame.advance(2000);
    expect([label.text, done.mock.calls.length]).toEqual(['还剩 00:00', 1]);
    // The end has already passed when the callback is set; the call then comes with the next
    // frames.
    label.SetEndMilliTime(GameServer.serverTimeMilli - 5000);
    label.SetCallbackFunc(done);
    frame.advance(50);
    expect(done).toHaveBeenCalledTimes(2);
    label.SetEndMilliTime(GameServer.serverTimeMilli - 5000);
    label.SetCallbackFunc(done);
    // Moving the end before a frame has run cancels the call that was due. It comes after the new
    // 500 ms instead.
    label.SetEndMilliTime(GameServer.serverTimeMilli + 500);
    frame.advance(50);
    expect(done).toHaveBeenCalledTimes(2);
    frame.advance(500);
    expect(done).toHaveBeenCalledTimes(3);
  });

  test('pauses off the stage, is correct when it returns, and keeps its text when it is stopped', () => {
    const label = show(new CountDownLabel());
    const done = vi.fn();
    label.SetCallbackFunc(done);
    label.SetEndMilliTime(GameServer.serverTimeMilli + 60_000);
    label.removeFromParent();
    frame.advance(50_000, 1000);
    // Off the stage the text stands still, but the end time stays the same: back after 50 of 60
    // seconds, the label shows 10.
    expect(label.text).toBe('01:00');
    show(label);
    expect(label.text).toBe('00:10');
    label.Stop();
    label.text = '已结束';
    // Goes past the 10 seconds that were left, so a countdown still running would replace the text
    // and call `done`.
    frame.advance(20_000, 1000);
    expect([label.text, done.mock.calls.length]).toEqual(['已结束', 0]);
  });
});

// Percentages keep two decimals, and 1 is already a whole number, not 100%.
test.each([
  [0.5, '50%'],
  [0.12345, '12.35%'],
  [1, '1'],
  [2.5, '3'],
])('the number %f is shown as %s', (value, expected) => {
  const label = new AutoIncrementNormalLabel();
  label.num = value;
  expect(label.text).toBe(expected);
});

test('an animated number ends at the value set last', () => {
  const label = show(new AutoIncrementNormalLabel());
  label.playNumAni(100);
  // Still within the first 250 ms, in which a growing number is enlarged.
  frame.advance(100);
  expect(label.scaleX).toBeGreaterThan(1);
  // Replaces the running animation midway. The scale must be reset too, as the removed tween can
  // no longer shrink the label.
  label.playNumAni(0);
  frame.advance(1000);
  expect([label.num, label.scaleX]).toEqual([0, 1]);
});

test('an animated whole number never appears as a percentage', () => {
  const label = show(new AutoIncrementNormalLabel());
  label.custom = '{0}/20';
  const texts: string[] = [];
  for (const target of [20, 0]) {
    label.playNumAni(target);
    // 40 frames of 16 ms make 640 ms, enough for the roll of 500 ms. The text is read after each
    // frame because a wrong percentage would show just briefly.
    for (let i = 0; i < 40; i++) {
      frame.advance(16);
      texts.push(label.text);
    }
  }
  expect(texts.filter((text) => text.includes('%'))).toEqual([]);
  // Proves that the number really ran to its target, without which the check above would mean
  // little.
  expect(texts).toContain('20/20');
});

test('a progress bar shows its first value at once and animates later ones', () => {
  const bar = show(new CommonProgressBar());
  bar.isPlayNumAni = true;
  bar.iValue = 30;
  expect(bar.proLab!.text).toBe('30/100');
  bar.iValue = 80;
  // The new value waits for the first frame of the animation.
  expect(bar.proLab!.text).toBe('30/100');
  frame.advance(600);
  expect([bar.proLab!.text, bar.value]).toEqual(['80/100', 80]);
  bar.maximum = 200;
  // The same value again rewrites the text with the new maximum; there is nothing to animate.
  bar.iValue = 80;
  expect(bar.proLab!.text).toBe('80/200');
  bar.maximum = 0;
  bar.isPlayNumAni = false;
  bar.iValue = 7;
  expect(bar.proLab!.text).toBe('7/∞');
});

test('a bar with a gain fills both parts, also if its width is set later', () => {
  const bar = new CommonProgressBar2();
  bar.iValue = 30;
  bar.iValue2 = 50;
  bar.width = 506;
  show(bar);
  // The fills have 500 of the 506 to use: 30% is 150 and 50% is 250.
  expect([bar.proLab!.text, bar.thumb1!.width, bar.thumb2!.width]).toEqual(['30(+50)/100', 150, 250]);
  // Without a maximum, a value of 0 leaves its fill empty, while the gain of 50 fills the whole
  // width.
  bar.maximum = 0;
  bar.iValue = 0;
  stage.validateNow();
  expect([bar.thumb1!.width, bar.thumb2!.width]).toEqual([0, 500]);
});

test('milestones are equally spaced and follow the value', () => {
  const bar = new ProgressBarNode();
  bar.width = 400;
  show(bar);
  const nodes = () => [...bar.nodeGroup.children] as ProgressBarNodeItem[];
  const looks = { progressBarSkin: 'NodeBarSkin', nodeSkin: 'NodeSkin' };
  bar.data = { nodeNum: 5, initValue: 50, isHideHead: true, ...looks };
  stage.validateNow();
  // Five milestones have four gaps, each 100 wide. The maximum defaults to 100, so the value 50
  // meets the third one exactly.
  expect(nodes().map(({ x }) => x)).toEqual([0, 100, 200, 300, 400]);
  expect(nodes().map(({ currentState }) => currentState)).toEqual(['done', 'done', 'active', 'inactive', 'inactive']);
  expect(nodes()[0].visible).toBe(false);
  // The new data replaces the five milestones by four, at 0, 3.33, 6.67 and 10.
  bar.data = { nodeNum: 4, maximun: 10, ...looks };
  bar.value = 10;
  expect(nodes().map(({ currentState }) => currentState)).toEqual(['done', 'done', 'done', 'active']);
});

test('a coin jumps up and flies along its curve', () => {
  const coin = new GoldFlyEffItem();
  coin.Init('coin', [0, 0], [300, 400], [100, 50], [0.25, 0.55], 1, 1);
  // `Update` adds up the times it is given and returns false once the flight is over, with the
  // coin exactly on its target.
  expect(coin.Update(590)).toBe(true);
  expect(coin.Update(250)).toBe(true);
  expect([coin.mItem.x, coin.mItem.y]).toEqual([expect.closeTo(172.5), expect.closeTo(136.25)]);
  expect(coin.Update(250)).toBe(false);
  expect([coin.mItem.x, coin.mItem.y]).toEqual([300, 400]);
});

test('a burst animates all its coins and removes them', () => {
  const layer = LayerManager.UI_Tips;
  // Counts relative to this number, as the shared layer may already hold other objects.
  const before = layer.numChildren;
  const coins = new GoldFlyEff();
  coins.Play({ left: 0, right: 50, top: 0, bottom: 50 }, 300, 300);
  frame.advance(650);
  expect(layer.numChildren - before).toBe(10);
  frame.advance(2000);
  expect(layer.numChildren).toBe(before);
});
