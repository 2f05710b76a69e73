/*
 * Binds a test rule to a button on an open screen and checks the button's visibility, red dot,
 * effect and countdown. The rule reads its answers from the shared `now`, so a test changes `now`
 * first and then triggers a refresh, through events with `tell` or directly with `update`.
 * `beforeEach` restores `now` and builds a new screen and button.
 */
import { beforeEach, expect, test } from 'vitest';
import { Component, frame, Label } from '../../engine';
import { MessageCenter } from '../bus/MessageCenter';
import { GameModules } from '../modules/GameModules';
import { Refresher } from '../red/Refresher';
import { UIUtils } from '../ui/UIUtils';
import { BaseView } from '../view/BaseView';
import { FrameEffect } from './FrameEffect';
import { type EntryButton, RuleIconBase } from './RuleIconBase';

const now = { shown: true as unknown, red: false, effect: null as string | null, refreshes: 0 };

class Rule extends RuleIconBase {
  override checkShowIcon(): boolean {
    now.refreshes++;
    return now.shown as boolean;
  }
  override checkShowRedPoint(): boolean {
    return now.red;
  }
  override getEffName(): string | null {
    return now.effect;
  }
}

class Screen extends BaseView {
  bind = (button: Component) => this.addIconRule(button, Rule);
}

/**
 * Dispatches all events before the engine advances, so that they can share one refresh.
 */
const tell = (...events: string[]): void => {
  for (const event of events) MessageCenter.ins().dispatch(event);
  frame.advance(20);
};

let screen: Screen;
let button: Component & EntryButton;

beforeEach(() => {
  Refresher.BUDGET = Infinity;
  Object.assign(now, { shown: true, red: false, effect: null, refreshes: 0 });
  screen = new Screen();
  screen.DoOpen();
  button = new Component();
});

test('an icon follows its rule after an event, and several events refresh it once', () => {
  // The dot starts switched on, so its `false` after binding comes from the rule.
  button.redPoint = UIUtils.ShowRedPoint(button, true);
  screen.bind(button);
  expect([button.visible, button.redPoint?.visible]).toEqual([true, false]);
  now.red = true;
  tell('LEVEL', 'TASK');
  // Binding refreshed once, and the two events together once more: 1 + 1 = 2.
  expect([now.refreshes, button.redPoint?.visible]).toEqual([2, true]);
  // Rules of offers return a number. 0 hides the icon.
  now.shown = 0;
  tell('TASK');
  expect([button.visible, button.includeInLayout]).toEqual([false, false]);
  screen.DoClose();
  // This value would show the icon again, so the button stays hidden only if the closed screen
  // ignores `TASK`.
  now.shown = 11000004;
  tell('TASK');
  expect(button.visible).toBe(false);
});

test('an effect removed from an icon is reused when it returns', () => {
  const rule = screen.bind(button);
  const shownEffect = () => button.children.find((child) => child instanceof FrameEffect);
  now.effect = 'glow';
  rule.update();
  const effect = shownEffect();
  expect(effect).toMatchObject({ x: 43, y: 41 });
  now.effect = null;
  rule.update();
  expect(shownEffect()).toBeUndefined();
  now.effect = 'glow';
  rule.update();
  // `toBe` compares identity, so a new effect with the same name would fail.
  expect(shownEffect()).toBe(effect);
});

test("an icon counts down according to the server's clock", () => {
  let time = 1_000_000;
  Object.assign(GameModules, {
    GameServer: {
      get serverTimeMilli() {
        return time;
      },
    },
  });
  const label = Object.assign(new Label(), { name: 'time_txt' });
  button.addChild(label);
  const rule = screen.bind(button);
  const pass = (ms: number): unknown[] => {
    // The clock moves first, so that timers running during `advance` read the new time.
    time += ms;
    frame.advance(ms);
    return [label.visible, label.text];
  };
  rule.setTime(time + 65_000);
  // 65 s minus 5 s leaves one minute. Another 61 s pass the end by 1 s, which hides the label.
  expect(pass(5000)).toEqual([true, '00:01:00']);
  expect(pass(61_000)[0]).toBe(false);
  rule.setTime(time - 1);
  expect(label.visible).toBe(false);
});
