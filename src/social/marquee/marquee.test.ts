/*
 * Tests the marquee and the notices in a running game with simulated time. Most marquee tests feed
 * lines to the model and then look at its queue or at the cells in the window; the notice tests
 * read the labels in the two strips. All tests share one game, so each has to undo its
 * replacements and let its texts run out before the next one begins.
 */
import { beforeAll, beforeEach, expect, test } from 'vitest';
import { announce } from '../../../sandbox/chat';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { dispatch } from '../../core/bus/MessageCenter';
import { Share } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { LayerManager } from '../../core/view/LayerManager';
import { AppInfo } from '../../launcher/app/AppInfo';
import type { ChatData } from '../chat';
import type { MarqueeCell } from './MarqueeCell';
import type { NoticeView } from './NoticeView';

let playing: Playing;
const model = () => GameModules.MarqueeModel;
/**
 * The extra fields come last and override the defaults, which is how a love message gets type 19
 * instead of 2.
 */
const line = (content: string, more: object = {}): ChatData =>
  Object.assign(new (registry.get('ChatData')!)(), { type: 2, textFlow: [{ text: content }], content, ...more });
const love = (content: string) => line(content, { type: 19 });
const waiting = () => model().marqueeData.map(({ content }) => content);
const cells = () => [...model().getMarqueeWin().baseGroup.children] as MarqueeCell[];

beforeAll(async () => {
  playing = await startPlaying();
  // The marquee depends on the main panel being shown, so the tests pretend that it is.
  registry.get('MainPanelHelper')!.isShow = () => true;
});
beforeEach(() => {
  AppInfo.params.marqueeLevel = 0;
  model().clearMarqueeNotice();
});

test('love messages come before news, each kind in order, and delayed news at the end of the queue', async () => {
  // A hidden marquee takes nothing from the queue, so the order of the waiting messages can be
  // examined.
  model().onHideMarqueeView();
  model().addMarquee(line('later', { marqueeDelayTime: 3000 }));
  for (const each of [line('A'), line('B'), love('Q1'), love('Q2')]) model().addMarquee(each);
  expect(waiting()).toEqual(['Q1', 'Q2', 'A', 'B']);
  await playing.pass(3.2);
  expect(waiting()).toEqual(['Q1', 'Q2', 'A', 'B', 'later']);
  for (let i = 0; i < 60; i++) model().addMarquee(line(String(i)));
  // 65 messages were added and 50 remain. The oldest news go first: A, B, later and 0 to 11 are 15
  // messages, so 12 is the first one left behind the two love messages.
  expect([waiting().length, waiting().slice(0, 3)]).toEqual([50, ['Q1', 'Q2', '12']]);
  model().onShowMarqueeView();
});

test('a delayed line appears when its delay has ended', async () => {
  model().addMarquee(line('later', { marqueeDelayTime: 3000 }));
  await playing.pass(2.5);
  expect(cells()).toEqual([]);
  await playing.pass(1);
  expect(cells().map(({ descTxt }) => descTxt.text)).toEqual(['later']);
  // Gives the line time to leave the screen before the next test.
  await playing.pass(15);
});

// The delayed line is accepted while everything is allowed, but falls due after one second, when
// the main screen counts as hidden. It must then be dropped as well, and none of the refused lines
// may use up an id.
test('beginners and players outside of the main screen see no marquee', async () => {
  model().addMarquee(line('later', { marqueeDelayTime: 1000 }));
  const before = model().marqueeID;
  AppInfo.params.marqueeLevel = 99;
  model().addMarquee(line('A'));
  AppInfo.params.marqueeLevel = 0;
  registry.get('MainPanelHelper')!.isShow = () => false;
  model().addMarquee(line('A'));
  await playing.pass(2);
  registry.get('MainPanelHelper')!.isShow = () => true;
  expect(cells()).toEqual([]);
  expect([waiting(), model().marqueeID - before]).toEqual([[], 0]);
});

test('lines follow each other with a gap, leave at the left edge and are reused', async () => {
  for (const each of ['一', '二']) model().addMarquee(line(each));
  await playing.pass(1);
  expect(cells().map(({ descTxt }) => descTxt.text)).toEqual(['一']);
  // By now the first line has moved far enough for the second to follow on the same height.
  await playing.pass(3);
  const [first, second] = cells();
  expect(second.x - first.x - first.width).toBeGreaterThanOrEqual(80);
  dispatch('HIDE_MARQUEE_VIEW');
  // The window applies the blocked state in its frame callback, so some time must pass before the
  // check.
  await playing.pass(0.2);
  expect(first.parent!.visible).toBe(false);
  dispatch('SHOW_MARQUEE_VIEW');
  await playing.pass(15);
  // A cell without a parent has been taken off the stage by the end of its tween.
  expect([cells(), first.parent]).toEqual([[], null]);
});

test('markup in player names is shown as text', async () => {
  playing.server.step(playing.me.id, (context) => announce(context, 2, '<font size=99>|C:0xff&T:甲|</font>', 6));
  await playing.pass(1);
  const [{ descTxt }] = cells();
  expect(descTxt.text).toContain('<font size=99>|C:0xff&T:甲|</font>');
  // No part of the text may have received a size, which would mean that the tag was interpreted.
  expect(descTxt.textFlow.some(({ style }) => style?.size)).toBe(false);
});

test('the last thirty wishes from the chat are shown again', () => {
  const chat = GameModules.ChatModel;
  const { getChatDateList } = chat;
  const wish = (i: number) => ({ msgType: Share.Firework, content: JSON.stringify([1, i]), time: i });
  // The first tab holds 25 wishes with times from 0, any other tab 20 with times from 100 times
  // its number. The expected result joins tabs 0 and 3: of 45 wishes the first 15 are left out, so
  // the times run from 15 to 319.
  chat.getChatDateList = (tab) => Array.from({ length: tab ? 20 : 25 }, (_, i) => wish(tab * 100 + i));
  model().initLoopDanmaku();
  const times = model().loopTempleFireworkDanmakuData.map(({ time }) => time);
  expect([times.length, times[0], times.at(-1)]).toEqual([30, 15, 319]);
  chat.getChatDateList = getChatDateList;
});

test('in a wide window, a notice stands in the middle of its bar, and a moving one begins at its end', async () => {
  const { Notice } = GameModules;
  const { stage } = playing;
  const { stageHeight } = stage;
  stage.setScreenSize(1366, 650);
  Notice.StaticNotice('停机');
  Notice.Notice('欢迎');
  await playing.pass(0.5);
  const view = LayerManager.UI_Tips.children.find((each) => each instanceof registry.get('NoticeView')!) as NoticeView;
  const [moving, standing] = [view.frame, view.staticFrame].map((bar) => {
    // The label is the child added last; the bar may have other children from its skin.
    const label = bar.children.at(-1)!;
    return { bar: bar.width, start: label.x, middle: label.x + label.width / 2 };
  });
  expect(stage.stageWidth).toBeGreaterThan(2 * standing.bar);
  expect(Math.round(standing.middle)).toBe(standing.bar / 2);
  // In half a second the text moves only about 20 px, so a start at the edge of the much wider
  // stage would still lie outside the bar.
  expect(moving.start).toBeLessThan(moving.bar);
  // Both texts must finish before the screen gets its old size back, so that the next test finds
  // empty strips.
  await playing.pass(60);
  stage.setScreenSize(720, stageHeight);
});

test('notices appear one after the other, and their bar disappears with the last one', async () => {
  const { Notice } = GameModules;
  for (const words of ['停机', '维护']) Notice.StaticNotice(words);
  Notice.Notice('欢迎');
  await playing.pass(1);
  const { frame, staticFrame } = LayerManager.UI_Tips.children.find(
    (each) => each instanceof registry.get('NoticeView')!,
  ) as NoticeView;
  const shown = () => staticFrame.children.flatMap((child) => ('text' in child ? child.text : []));
  expect([shown(), frame.visible]).toEqual([['停机'], true]);
  // Seven seconds after the start, the first text has gone, as it takes 5.43 seconds, and the
  // second is standing.
  await playing.pass(6);
  expect(shown()).toEqual(['维护']);
  await playing.pass(30);
  expect([staticFrame.visible, frame.visible]).toEqual([false, false]);
});
