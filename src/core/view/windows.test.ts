/*
 * Runs the window manager on a stage and checks the life of windows: opening, resuming, closing,
 * queues, dark grounds, covered windows and cloud animations. The small window classes push a word
 * into `steps` at each stage of their life, and `said()` returns these words and empties the list,
 * so a test compares whole sequences. Time moves by `frame.advance`, except where a promise has to
 * be awaited. Modules, registry and queue are shared by all tests; therefore `beforeEach` closes
 * everything and lets the animations end before it empties `steps`, and several tests put back
 * what they have replaced.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import {
  Bitmap,
  type DisplayObject,
  frame,
  Group,
  Image,
  Rect,
  RenderTexture,
  resources,
  Stage,
  Texture,
} from '../../engine';
import { ShowAllRootView } from '../../launcher/screen/ShowAllRootView';
import * as core from '..';
import { MessageCenter } from '../bus/MessageCenter';
import { awaitReply } from '../modules/awaited';
import { GameModules } from '../modules/GameModules';
import { registry } from '../modules/registry';
import { BaseEuiView } from './BaseEuiView';
import { BaseView } from './BaseView';
import { holdScreen } from './holdScreen';
import { LayerManager } from './LayerManager';
import { PopPanelMgr } from './PopPanelMgr';
import { whenShown } from './whenShown';

const steps: string[] = [];

class Page extends BaseView {
  protected override OnClose(): void {
    steps.push('page close');
  }
}
/**
 * The base of most windows here. Arguments are joined with commas, so a call without arguments is
 * recorded as "open " with a space at the end.
 */
class Plain extends BaseEuiView {
  protected override initUI(): void {
    steps.push('initUI');
  }
  protected override OnOpen(...args: unknown[]): void {
    steps.push(`open ${args}`);
  }
  protected override OnResume(...args: unknown[]): void {
    steps.push(`resume ${args}`);
  }
  protected override OnClose(): void {
    steps.push('close');
  }
  protected override OnDestroy(): void {
    steps.push('destroy');
  }
}
class A extends Plain {}
class B extends Plain {
  static override IS_FULL = true;
}
class C extends Plain {}
/** A window whose frame covers it completely, like most windows. */
class Framed extends Plain {
  override mCommonWindowBg = Object.assign(new Group(), { isAdded: true, fillsWindow: true }) as never;
  /**
   * A field of the instance hides the inherited method, so this window closes with the code of
   * `BaseView`.
   */
  override DoClose = BaseView.prototype.DoClose;
}
class D extends Plain {
  static override IS_FULL_DISABLE = true;
}
class Ground extends Plain {
  /**
   * Evaluated while the module loads, before `LayerManager.Init()` runs below. So the layer has to
   * exist before that call.
   */
  static override LAYER_LEVEL = LayerManager.UI_Main;
}
class Main extends Ground {
  static override IS_FULL = true;
}
class Fight extends Main {}
class Empty extends Plain {
  protected override OnOpen(): void {
    // The window closes inside its own opening. The listener for "NEWS" below belongs to a step
    // that normally follows `OnOpen`, so it would stay behind if the manager continued with a
    // closed window.
    this.CloseSelf();
  }
  protected override initRedTarget(): void {
    this.observe('NEWS', () => steps.push('heard'));
  }
}
class Slow extends Plain {
  /**
   * Makes the window wait for `resources.loadGroup`, which the tests of loading windows replace by
   * a promise of their own.
   */
  protected override _resources = ['late_png'];
}
class SlowFull extends Slow {
  static override IS_FULL = true;
}
/** Records each step of its life cycle. */
class Open extends Plain {
  static override openCheck(): boolean {
    steps.push('openCheck');
    return true;
  }
  override setVisible(flag: boolean): void {
    // The word is recorded after the call, so it stands for a change that has really been made.
    super.setVisible(flag);
    steps.push(flag ? 'shown' : 'hidden');
  }
  protected override initUI(): void {
    super.initUI();
    // A nested page that the window opens itself. Its "page close" shows that closing the window
    // also closes the pages in it.
    this.addChild(new Page()).DoOpen();
  }
  override initData = () => void steps.push('initData');
  protected override initRuleIcons = () => void steps.push('icons');
  protected override initRedTarget = () => void steps.push('dots');
}
class Quiet extends B {
  static override BLOCK_MARQUEE = true;
  static override BLOCK_POPUPPACKAGE = true;
}
class Broken extends Plain {
  protected override OnOpen(what: string): void {
    if (what === 'open') throw new Error(what);
  }
  protected override OnClose(): void {
    throw new Error('close');
  }
}
class Unbuilt extends Plain {
  protected override initUI(): void {
    throw new Error('init');
  }
}
class Again extends Plain {
  /**
   * Has to be reset directly after the close that should reopen the window. Otherwise the clean-up
   * before the next test would open it again.
   */
  static wanted = false;
  protected override OnClose(): void {
    super.OnClose();
    if (Again.wanted) views().open(Again, 'again');
  }
}

/** As high as its content. */
class Paper extends Plain {
  /**
   * Has no size of its own, so it takes that of its content and stays centred while the content
   * changes.
   */
  readonly sheet = Object.assign(new Group(), { horizontalCenter: 0, verticalCenter: 0 });
  protected override initUI(): void {
    // Only the sheet is scaled by the animation; anything beside it in the window keeps its size.
    this.popAniTarget = this.addChild(this.sheet);
  }
}

class Sheet extends Paper {}

/** Darkens the screen around its frame. */
class Question extends Paper {
  /**
   * Read when the window is built, so it has to be set before the window opens. If false, the
   * sheet is neither added nor made the target of the animation.
   */
  static scalesFrame = true;
  protected override initUI(): void {
    // Lies beside the sheet, not in it, so it does not shrink with the sheet. It lets 1 - 0.6 =
    // 0.4 of the light through.
    this.addChild(Object.assign(new Rect(), { fillAlpha: 0.6, left: 0, right: 0, top: 0, bottom: 0 }));
    if (Question.scalesFrame) super.initUI();
  }
}
class Reward extends Question {
  static override VIEW_POP_ANIMATION_SHOW = false;
}

/** Reads its arguments only when it opens. */
class Reader extends BaseEuiView {
  /**
   * Unlike the windows based on `Plain`, this class has no `OnResume`, so an open window has no
   * method here that could take new arguments.
   */
  static override LAYER_LEVEL = LayerManager.UI_Popup;
  protected override OnOpen(...args: unknown[]): void {
    steps.push(`read ${args}`);
  }
  protected override OnClose(): void {
    steps.push('put away');
  }
}

const views = () => GameModules.ViewManager;
/**
 * Looks at these five types only, and lists them in this order whatever their order on the screen.
 */
const shown = () => [A, B, C, D, SlowFull].filter((type) => views().getView(type)?.visible).map(({ name }) => name);
/**
 * Longer than the 280 ms of an opening or closing animation, so afterwards a window is either
 * complete or gone.
 */
const settle = () => frame.advance(600);

registry.add({
  ...core,
  A,
  B,
  C,
  D,
  Framed,
  Ground,
  Main,
  Fight,
  Empty,
  Slow,
  SlowFull,
  Open,
  Quiet,
  Broken,
  Unbuilt,
  Again,
  Paper,
  Sheet,
  Question,
  Reward,
  Reader,
});
const stage = new Stage();
stage.addChild(new ShowAllRootView());
GameModules.initModule();
LayerManager.Init();

beforeEach(() => {
  views().closeAll();
  // Closing still records steps such as "destroy" when the animation ends. They must come before
  // the list is emptied.
  settle();
  steps.length = 0;
});

/** Recorded steps since the last call. */
const said = () => steps.splice(0).join(', ');

test('a window is built once, resumes when it is opened again, and is destroyed after its closing animation', () => {
  views().open(Open, 1);
  expect(said()).toBe('openCheck, hidden, initUI, initData, open 1, icons, dots, shown');
  views().open(Open, 2);
  expect(said()).toBe('openCheck, resume 2, shown');
  views().close(Open as never);
  expect(views().isShow(Open)).toBe(false);
  expect(said()).toBe('close, page close');
  // The animation lasts 280 ms: after 260 ms the window still exists, after 300 ms it is
  // destroyed. The second argument is the length of each frame.
  frame.advance(260, 20);
  expect(views().getView(Open)).toBeDefined();
  frame.advance(40, 20);
  expect(said()).toBe('destroy');
  expect(views().getView(Open)).toBeUndefined();
});

/** How much of the light behind this part is left at the edge of the screen, from 0 to 1. */
function lightBehind(part: DisplayObject, alpha = part.alpha): number {
  // With a `fillAlpha` of 0.6, a fully visible ground leaves 0.4 of the light, and a half faded
  // one 1 - 0.6 * 0.5 = 0.7.
  if (part instanceof Rect) return 1 - part.fillAlpha * alpha;
  // A group that is scaled down no longer reaches the edge of the screen, so the grounds in it
  // darken nothing there.
  if (!(part instanceof Group) || part.scaleX < 0.99) return 1;
  // Grounds lying above each other multiply: two of 0.6 leave 0.4 * 0.4 = 0.16. The alpha of each
  // parent is passed down to its children.
  return part.children.reduce((light, child) => light * lightBehind(child, alpha * child.alpha), 1);
}
/**
 * The shade that bridges two windows lies in `UI_Marquee`, not among the windows, so both layers
 * count.
 */
const light = () => lightBehind(LayerManager.UI_Popup) * lightBehind(LayerManager.UI_Marquee);

describe.each([true, false])('the dark ground of a closing window (frame scaled alone: %s)', (scalesFrame) => {
  /** Closes the window, then runs what happens after so many ms; at 0, before the next drawing. Returns the light in each frame. */
  function close(events: Record<number, () => void> = {}): number[] {
    views().close(Question);
    // Runs after the current frame has been drawn, but before the first measurement at 20 ms.
    if (events[0]) frame.afterRender(events[0]);
    const seen: number[] = [];
    for (let ms = 20; ms <= 1600; ms += 20) {
      frame.advance(20, 20);
      // Measured before the event of the same moment, so what an event changes shows from the next
      // value on. Index i belongs to (i + 1) * 20 ms.
      seen.push(light());
      events[ms]?.();
    }
    return seen;
  }
  beforeEach(() => {
    Question.scalesFrame = scalesFrame;
  });

  test('disappears together with the window if the tap has asked the server for nothing', () => {
    views().open(Question);
    settle();
    expect(light()).toBeCloseTo(0.4);
    // Index 7 is the light after 160 ms. Without a request no shade may hold the dark any longer
    // than the window itself.
    expect(close()[7]).toBeGreaterThan(0.9);
  });

  test('stays until the reply opens the next window, or for a second', () => {
    views().open(Question);
    settle();
    // Marks a request as sent. Calling the returned function marks its reply as received, which
    // `reply` does just before it opens the next window.
    const answered = awaitReply();
    const reply = () => {
      answered();
      views().open(Reward);
    };
    // The ground alone leaves 0.4. The limit of 0.55 allows small deviations while one ground
    // replaces the other, but no flash.
    expect(Math.max(...close({ 400: reply }))).toBeLessThan(0.55);
    views().close(Reward);
    settle();
    views().open(Question);
    settle();
    // The returned function is dropped, so this request stays unanswered.
    awaitReply();
    const unanswered = close();
    // The first 48 values reach to 960 ms, just within the second for which the shade waits. It
    // then fades in 200 ms, so at 1600 ms the full light is back.
    expect([Math.max(...unanswered.slice(0, 48)) < 0.55, unanswered.at(-1)]).toEqual([true, 1]);
  });

  test('stays between two windows of the queue', () => {
    views().AddQueueOpen(Question);
    views().AddQueueOpen(Reward);
    settle();
    expect(Math.max(...close())).toBeLessThan(0.55);
  });

  test('stays if the same window opens again at once', () => {
    views().open(Question);
    settle();
    // Opening at 0 ms tests the shortest gap, with the old instance still at the start of its
    // closing animation.
    expect(Math.max(...close({ 0: () => void views().open(Question) }))).toBeLessThan(0.55);
  });
});

test('a picture of the former screen takes the touches, and replaces windows that are just closing', () => {
  views().open(A);
  settle();
  const closing = views().getView(A)!;
  views().close(A);
  const stage = LayerManager.UI_Marquee.stage!;
  // `holdScreen` does nothing without a renderer. An empty object is enough, because the drawing
  // itself is replaced two lines below.
  stage.renderer = {} as never;
  const picture = new Texture(null, { x: 0, y: 0, w: 720, h: 1280 });
  const of = vi.spyOn(RenderTexture, 'of').mockReturnValue(picture as RenderTexture);
  const touched = () => stage.touches.targetAt(100, 100);
  const uncover = holdScreen(LayerManager.UI_Marquee);
  // The window was closed without waiting, so it is still shrinking and has to be hidden, or it
  // would move in front of its own picture.
  expect([touched(), closing.visible]).toEqual([expect.any(Bitmap), false]);
  uncover();
  expect(touched()).not.toBeInstanceOf(Bitmap);
  stage.renderer = undefined;
  of.mockRestore();
  settle();
  // Hiding the window must not stop its closing: it still leaves the stage when the animation
  // ends.
  expect(closing.stage).toBeNull();
});

test('a window that opens after another one does not flash before it grows', () => {
  views().AddQueueOpen(Paper);
  views().AddQueueOpen(Sheet);
  settle();
  views().close(Paper);
  // Stops in the very frame in which the queue opens the next window, after at most 400 ms. A
  // later look would miss the flash.
  for (let i = 0; i < 20 && !views().isShow(Sheet); i++) frame.advance(20, 20);
  expect(views().getView(Sheet)!.sheet.alpha).toBe(0);
});

test('opening a window during its closing animation creates a new one with all listeners', () => {
  views().open(A, 1);
  settle();
  views().close(A);
  views().open(A, 2);
  // "destroy" comes at once here instead of after the animation, so the old instance is gone
  // before the new one is built.
  expect(steps).toEqual(['initUI', 'open 1', 'close', 'destroy', 'initUI', 'open 2']);
  settle();
  expect(shown()).toEqual(['A']);
});

test('a window that reads its arguments only when it opens is recreated for different arguments', () => {
  const first = views().open(Reader, 1)!;
  views().open(Reader, 1);
  views().open(Reader);
  // The same arguments, or none, leave the open window as it is. Only the different argument in
  // the next line replaces it.
  expect(said()).toBe('read 1');
  views().open(Reader, 2);
  expect(said()).toBe('put away, read 2');
  // Closing the old instance must not close the new one.
  first.CloseSelf();
  settle();
  expect([views().isShow(Reader), said()]).toEqual([true, '']);
});

test('a window grows around its centre, with the size of what it is filled with after it has opened', () => {
  const { sheet } = views().open(Paper)!;
  // The size without scale, and the centre on the screen. Scaling around the centre changes
  // neither, so the result has to be equal during and after the animation.
  const place = () => {
    const { x, y } = sheet.localToGlobal(sheet.width / 2, sheet.height / 2);
    return [sheet.width, sheet.height, Math.round(x), Math.round(y)];
  };
  sheet.addChild(Object.assign(new Group(), { width: 600, height: 300 }));
  frame.advance(50, 50);
  expect(sheet.scaleX).toBeLessThan(1);
  const opened = place();
  settle();
  // The sheet was empty when it opened and got its 600 x 300 afterwards. Its centre has to be that
  // of the screen: 720 / 2 = 360 and 1280 / 2 = 640.
  expect([opened, place()]).toEqual([[600, 300, 360, 640], opened]);
  // What it shows may be removed before it has disappeared.
  views().close(Paper);
  // An empty sheet would shrink to nothing at once if its size were not fixed while it closes.
  sheet.removeChildren();
  frame.advance(50, 50);
  expect(place()).toEqual(opened);
});

test('a window without content closes while it opens', () => {
  expect(views().open(Empty)).toBeNull();
  settle();
  expect(LayerManager.UI_Popup.numChildren).toBe(0);
  // If the closed window had still registered its listener, "heard" would follow in the list.
  MessageCenter.ins().dispatchImmediate('NEWS');
  expect(said()).toBe('initUI, close, destroy');
});

test('a window that reopens itself while it closes stays open', () => {
  views().open(Again);
  Again.wanted = true;
  views().close(Again);
  Again.wanted = false;
  // The new instance is opened from within `OnClose` of the old one. The old one still has to be
  // destroyed first, and must not take the new one with it.
  expect(said()).toBe('initUI, open , close, destroy, initUI, open again');
  settle();
  expect(views().isShow(Again)).toBe(true);
  expect(LayerManager.UI_Popup.numChildren).toBe(1);
});

test('global changes made by a window are reverted exactly once, also after a lost connection', () => {
  // Two counters and a set. Undoing a change twice would make a counter negative, and doing it
  // twice would leave it above 0.
  const hidden = { marquee: 0, gifts: new Set<unknown>(), sounds: 0 };
  let mainShows = true;
  Object.assign(GameModules, {
    MarqueeModel: { onHideMarqueeView: () => hidden.marquee++, onShowMarqueeView: () => hidden.marquee-- },
    ShopModel: {
      addBlockView: (view: unknown) => hidden.gifts.add(view),
      removeBlockView: (view: unknown) => hidden.gifts.delete(view),
    },
  });
  vi.spyOn(GameModules.SoundManager, 'setSoundEffectMute').mockImplementation((_scene, mute) => {
    hidden.sounds += mute ? 1 : -1;
  });
  registry.add({
    MainPanelHelper: class {
      static isShow = () => mainShows;
      static getView = () => views().getView(Main);
    },
  });
  const now = () => [hidden.marquee, hidden.gifts.size, hidden.sounds];
  for (const end of [() => views().close(Quiet), () => views().closeAll()]) {
    mainShows = true;
    views().open(Quiet);
    // The second opening only resumes the window, so nothing may be counted again.
    views().open(Quiet);
    expect(now()).toEqual([1, 1, 1]);
    // The main screen is gone before the window closes. What was changed at the opening has to be
    // undone all the same.
    mainShows = false;
    end();
    expect(now()).toEqual([0, 0, 0]);
  }
  // The home map is heard below its own screen, but not below a fight.
  mainShows = true;
  views().open(Main);
  expect(now()).toEqual([0, 0, 0]);
  views().open(Fight);
  // Only the sound is muted; the other two changes belong to windows that ask for them, like
  // `Quiet`.
  expect(now()).toEqual([0, 0, 1]);
  for (const type of [Fight, Main]) views().close(type);
  expect(now()).toEqual([0, 0, 0]);
});

test('errors in windows are reported, and the windows can still be closed', () => {
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  expect(views().open(Unbuilt)).toBeNull();
  // The error in `OnOpen` does not make the opening fail: the window is returned and visible. An
  // error in `initUI`, as in the line before, gives null.
  expect(views().open(Broken, 'open')?.visible).toBe(true);
  views().close(Broken);
  settle();
  expect(LayerManager.UI_Popup.numChildren).toBe(0);
  expect(error.mock.calls.flat().map(String)).toEqual(['Error: init', 'Error: open', 'Error: close']);
  error.mockRestore();
});

test('queued windows open one after the other, also after one that closes immediately', () => {
  const queue = PopPanelMgr.ins();
  // For `Empty`, `open` returns null because the window has already closed. The name is returned
  // instead, so the queue is not told that nothing was opened, as it is by "none".
  const opens = (type: new () => Plain) => () => views().open(type) ?? type.name;
  queue.Add('Empty', opens(Empty), 2);
  queue.Add('B', opens(B), 2);
  queue.Add('C', opens(C), 3);
  queue.Add('none', () => null, 1);
  queue.Add('A', opens(A), 1);
  // `Empty` opened and closed as soon as it was added, so `B` could follow at once. The others
  // wait: of these, "none" and `A` with 1 come before `C` with 3, though `C` was added earlier.
  expect(shown()).toEqual(['B']);
  views().close(B);
  settle();
  expect(shown()).toEqual(['A']);
  views().close(A);
  settle();
  expect(shown()).toEqual(['C']);
});

test('queued windows wait while the player is busy', () => {
  const queue = PopPanelMgr.ins();
  let isBusy = true;
  queue.isBusy = () => isBusy;
  queue.Add('A', () => views().open(A));
  frame.advance(2000);
  expect(shown()).toEqual([]);
  isBusy = false;
  frame.advance(600);
  expect(shown()).toEqual(['A']);
  // The queue is shared by all tests and would stay blocked or keep this function.
  queue.isBusy = () => false;
});

test.each<[reply: string, after: number, opens: boolean, appears: number]>([
  ['opens a window', 400, true, 1500],
  ['is a refusal', 400, false, 400],
  ['never comes', Number.POSITIVE_INFINITY, false, 3000],
])('the next queued window waits if the tap has sent a request whose reply %s', (_reply, after, opens, appears) => {
  const queue = PopPanelMgr.ins();
  // As on the main screen, where a closing pop-up delays only other windows.
  queue.isBusy = (_turn, follows) =>
    LayerManager.UI_Popup.children.some((view) => !follows || !views().isClosing(view));
  // `A` opens at once and `C` waits. With `follows` set, a pop-up that is closing does not count
  // as busy, so nothing but the expected reply can hold `C` back.
  for (const type of [A, C]) queue.Add(type.name, () => views().open(type));
  settle();
  views().close(A);
  // The request is sent after the window has closed, as some windows do.
  const answered = awaitReply(false);
  let seen = 0;
  // Ends when `C` is seen. If it does not appear within 4 s, `seen` stays 0 and the check below
  // fails.
  for (let ms = 0; ms < 4000 && !seen; ms += 20) {
    if (ms === after) {
      answered();
      if (opens) views().open(B);
    }
    // In the first case `B` has been open since 400 ms, so `C` may not come before this moment. In
    // the second case `C` should have ended the loop long before.
    if (ms === 1500) views().close(B);
    frame.advance(20, 20);
    if (shown().includes('C')) seen = ms;
  }
  // It looks twice a second whether the player is free.
  expect([seen >= appears, seen <= appears + 600]).toEqual([true, true]);
  queue.isBusy = () => false;
});

describe('a window whose resources are still loading', () => {
  let arrive: () => void;
  beforeEach(() => {
    // The function passed to a promise runs at once, so `arrive` is set before a test begins.
    const waiting = new Promise<void>((resolve) => {
      arrive = resolve;
    });
    // Holds for one call. A test that opens the window twice still has a single load to wait for.
    vi.spyOn(resources, 'loadGroup').mockReturnValueOnce(waiting);
  });

  test('uses only the arguments of the last request', async () => {
    views().open(Slow, 1);
    views().open(Slow, 2);
    arrive();
    // The window is built in a later step of the promise, not inside `arrive()`.
    await vi.waitFor(() => expect(steps).toEqual(['initUI', 'open 2']));
  });

  test('makes room for the next pop-up when it is closed before it appears', () => {
    const next = vi.fn();
    PopPanelMgr.ins().Add('Slow', () => views().open(Slow));
    PopPanelMgr.ins().Add('Next', next);
    expect(next).not.toHaveBeenCalled();
    views().close(Slow as never);
    // Checked without moving the time: closing the loading window has to start the next entry
    // immediately.
    expect(next).toHaveBeenCalledOnce();
  });

  test('never appears after it was closed', async () => {
    views().open(Slow, 1);
    views().close(Slow as never);
    arrive();
    // Real time, so that a late continuation of the promise would get its chance. There is no
    // "initUI", so the window was not even built.
    await new Promise((done) => setTimeout(done, 20));
    expect(steps).toEqual(['destroy']);
    expect(LayerManager.UI_Popup.numChildren).toBe(0);
  });

  test('covers the other windows only after it has appeared', async () => {
    views().open(A);
    views().open(SlowFull);
    settle();
    // The loading window already counts as visible although nothing of it is built. Hiding `A` now
    // would leave the player with an empty screen.
    expect([shown(), LayerManager.UI_Main.alpha]).toEqual([['A', 'SlowFull'], 1]);
    arrive();
    await vi.waitFor(() => expect(shown()).toEqual(['SlowFull']));
    settle();
    expect(LayerManager.UI_Main.alpha).toBe(0);
  });
});

test('some guide windows only show a text', () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const showTipsByLangId = vi.fn();
  Object.assign(GameModules, { UserTips: { showTipsByLangId } });
  // Four cases: a text, a text with a value, a known guide with text id 0 that shows nothing and
  // gives no warning, and an unknown guide.
  for (const index of [70010, 70040, 1028, 5]) views().Guide(index, 'x');
  expect(showTipsByLangId.mock.calls).toEqual([[30032702], [30032704, 'x']]);
  expect(warn).toHaveBeenCalledExactlyOnceWith('not def goto index => ', 5);
  warn.mockRestore();
});

test('the background behind the main layer is dark while a window lies there', () => {
  const dark = () => GameModules.ViewManagerImpl.GetComBg().visible;
  views().open(A);
  expect(dark()).toBe(false);
  views().open(Ground);
  expect(dark()).toBe(true);
  views().close(Ground);
  expect(dark()).toBe(false);
});

test('a scene change does not wait for a cloud animation that cannot be loaded', () => {
  const step = (name: string) => () => steps.push(name);
  // The second round proves that the first one has left no state behind. The second `hideCloud` of
  // a round finds no clouds any more, so its function is not called.
  for (const _ of [1, 2]) {
    views().showCloud(step('covered'));
    views().hideCloud(step('gone'));
    views().hideCloud(step('never'));
  }
  expect(said()).toBe('covered, gone, covered, gone');
});

test('two scene changes at the same time share one cloud animation, and both take place', async () => {
  const step = (name: string) => () => steps.push(name);
  let close = (): void => {};
  const clouds = Object.assign(new Group(), {
    loaded: true,
    // Each animation ends when the test calls `close`, which belongs to the animation started
    // last.
    setAnimation: () => ({ waitPlayEnd: () => new Promise<void>((done) => (close = done)) }),
  });
  const { get } = registry;
  const helper = { createAsyncSpine: () => clouds };
  // Replaces one entry only; other names go to the original function, which needs the registry as
  // `this`.
  registry.get = ((name: string) => (name === 'SpineHelper' ? helper : get.call(registry, name as never))) as never;
  // Waits until the promise steps that are already due have run.
  const passed = () => new Promise((done) => setImmediate(done));
  views().showCloud(step('first'));
  views().showCloud(step('while they close'));
  expect(said()).toBe('');
  close();
  await passed();
  // The screen is already covered, so this function runs directly, without another animation.
  views().showCloud(step('while they cover'));
  expect(said()).toBe('first, while they close, while they cover');
  views().hideCloud(step('gone'));
  // Gives the manager time to start the opening animation. Before that, `close` could still be the
  // function of the finished one, whose second call has no effect.
  await passed();
  close();
  await passed();
  expect([said(), clouds.parent]).toEqual(['gone', null]);
  // The pictures of the clouds never arrive.
  clouds.loaded = false;
  views().showCloud(step('without clouds'));
  // The pictures are waited for, but not for ever: after 4.1 s the scene change has to take place
  // without them.
  frame.advance(4100);
  await passed();
  views().hideCloud(step('gone'));
  await passed();
  expect([said(), clouds.parent]).toEqual(['without clouds, gone', null]);
  registry.get = get;
});

test('clouds open above the picture of the new place, or after some seconds if it does not arrive', () => {
  const { getAsset } = Image;
  const arrive: (() => void)[] = [];
  Image.getAsset = (_name, done) => arrive.push(() => done(null));
  const ground = new Image('lake');
  const open = () => whenShown(ground, () => steps.push('open'));
  open();
  expect(said()).toBe('');
  arrive[0]();
  open();
  // The first "open" comes from the arrival, the second directly from the call, because the
  // picture is already shown.
  expect(said()).toBe('open, open');
  ground.source = 'sea';
  open();
  frame.advance(4100);
  // This picture arrives after the 4 s have run out and the function has been called. It must not
  // be called a second time.
  arrive[1]();
  expect(said()).toBe('open');
  Image.getAsset = getAsset;
});

test('returning to a window closes the pop-ups above it, unless one of them covers the whole screen', () => {
  const open = () => [A, B, C, SlowFull].filter((type) => views().isShow(type)).map(({ name }) => name);
  for (const type of [A, B, C]) views().open(type);
  views().uncover(A);
  // `B` covers the whole screen above `A`, so nothing is closed. Uncovering `B` closes just the
  // pop-up `C` above it.
  expect(open()).toEqual(['A', 'B', 'C']);
  views().uncover(B);
  expect(open()).toEqual(['A', 'B']);
  // `C` is no longer open, so there is nothing to return to and the others stay.
  views().uncover(C);
  expect(open()).toEqual(['A', 'B']);
  for (const type of [C, B]) views().open(type);
  expect(open()).toEqual(['A', 'B', 'C']);
  views().jump(() => views().open(B));
  expect(open()).toEqual(['A', 'B']);
});

test('windows below a full-screen window pause from the end of its opening animation until it closes', () => {
  const resting = () => [LayerManager.UI_Main, views().getView(A)!].map(({ covered }) => covered);
  views().open(A);
  views().open(Framed);
  // Still within the opening animation of 280 ms, while the windows below can be seen around the
  // growing one.
  frame.advance(200);
  expect(resting()).toEqual([false, false]);
  settle();
  expect(resting()).toEqual([true, true]);
  views().close(Framed);
  // Checked without waiting: what lies below has to run again from the start of the closing
  // animation.
  expect(resting()).toEqual([false, false]);
  expect(shown()).toEqual(['A']);
});

test('windows covered by a full-screen window are not drawn until it closes', () => {
  for (const type of [A, B, C]) views().open(type);
  settle();
  // `A` lies below the full-screen `B` and is hidden; `C` was opened above it and stays.
  expect(shown()).toEqual(['B', 'C']);
  expect(LayerManager.UI_Main.alpha).toBe(0);
  views().open(D);
  settle();
  expect(shown()).toEqual(['D']);
  // `D` switches the layer off completely, whereas below `B` the test only expects an alpha of 0.
  expect(LayerManager.UI_Main.visible).toBe(false);
  views().close(D as never);
  settle();
  // Closing `D` brings back what `B` allows, not everything: `A` stays hidden until `B` closes as
  // well.
  expect(shown()).toEqual(['B', 'C']);
  views().close(B as never);
  settle();
  expect(shown()).toEqual(['A', 'C']);
  expect(LayerManager.UI_Main).toMatchObject({ visible: true, alpha: 1 });
});
