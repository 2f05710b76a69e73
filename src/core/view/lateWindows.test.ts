/*
 * Checks windows that stay hidden until their pictures have loaded, and what taps do in the
 * meantime. `Image.getAsset` is replaced by a function that stores each request in `arriving`, so
 * a test decides when a picture arrives, while `frame.advance` moves the time. Simulated touches
 * on two buttons of the main layer open `Valley` and `Hill`. What is open and what is seen are
 * measured apart, because a waiting window is already open. The stage and the window manager are
 * shared, so each test starts by closing what the former one has left.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { frame, Group, Image, Rect, Stage, TouchEvent } from '../../engine';
import { ShowAllRootView } from '../../launcher/screen/ShowAllRootView';
import * as core from '..';
import { MessageCenter } from '../bus/MessageCenter';
import { MessageDef } from '../bus/MessageDef';
import { GameModules } from '../modules/GameModules';
import { registry } from '../modules/registry';
import { BaseEuiView } from './BaseEuiView';
import { LayerManager } from './LayerManager';

/** A window with a landscape, and a button on it. */
class Valley extends BaseEuiView {
  static override IS_FULL = true;
  static override WAITS_FOR_PICTURES = true;
  /**
   * `Hill` writes to this array too, because `OnOpen` names `Valley.opened` and not the static
   * field of its own class.
   */
  static opened: (number | undefined)[] = [];
  readonly land = Object.assign(new Image('valley'), { width: 720, height: 1280 });
  readonly icon = Object.assign(new Image('icon'), { width: 40, height: 40 });
  protected override initUI(): void {
    this.addChild(this.land);
    this.addChild(this.icon);
  }
  protected override OnOpen(page?: number): void {
    Valley.opened.push(page);
  }
}
class Hill extends Valley {}
class Notice extends BaseEuiView {
  protected override initUI(): void {
    this.addChild(button(600));
  }
}

/** A small button at this height of the screen. */
function button(y: number, act = () => {}): Rect {
  const part = Object.assign(new Rect(), { width: 100, height: 60, x: 300, y, touchEnabled: true });
  part.addEventListener(TouchEvent.TAP, act);
  return part;
}

const guide = { setEntering: vi.fn() };
registry.add({ ...core, Valley, Hill, Notice });
const stage = new Stage();
stage.addChild(new ShowAllRootView());
GameModules.initModule();
Object.assign(GameModules, { GuideUtil: guide });
LayerManager.Init();
const views = GameModules.ViewManager;
const screen = LayerManager.UI_Main.addChild(Object.assign(new Group(), { width: 720, height: 1280 }));
screen.addChild(button(100, () => views.open(Valley)));
screen.addChild(button(300, () => views.open(Hill)));
const announced: unknown[] = [];
MessageCenter.ins().addListener(MessageDef.ANY_VIEW_OPEN, (type: unknown) => announced.push(type), stage);

/** Pictures that are still loading → function that lets them arrive. */
const arriving = new Map<string, () => void>();
// Nothing arrives by itself. A later request for the same name replaces the stored function, so if
// two windows ask for "valley", the test can serve only the one that asked last.
Image.getAsset = (name, done) => arriving.set(name, () => done(null));

const tapAt = (y: number): void => {
  stage.touches.begin(1, 350, y + 30);
  stage.touches.end(1, 350, y + 30);
};
/**
 * Both lists follow the fixed order of the types, not the order on the screen. Which window lies
 * on top has to be asked with `isAbove`.
 */
const seen = () => [Valley, Hill, Notice].filter((type) => views.getView(type)?.visible).map(({ name }) => name);
const isOpen = () => [Valley, Hill, Notice].filter((type) => views.isShow(type)).map(({ name }) => name);

beforeEach(() => {
  views.closeAllPopUp();
  // The closing animations have to end before the records are emptied, or their effects would
  // count for the next test.
  frame.advance(600);
  arriving.clear();
  announced.length = Valley.opened.length = 0;
});

test('a window with a landscape has all its parts at once, and appears when its pictures have arrived', () => {
  const view = views.open(Valley, 2)!;
  expect([view.isInit(), Valley.opened, isOpen(), seen()]).toEqual([true, [2], ['Valley'], []]);
  expect(guide.setEntering).toHaveBeenLastCalledWith(view, true);
  frame.advance(200);
  arriving.get('valley')!();
  frame.advance(50);
  // At 250 ms the landscape is there but the icon is not, so the window is neither seen nor
  // announced, and the main layer is still drawn.
  expect([seen(), announced, LayerManager.UI_Main.alpha]).toEqual([[], [], 1]);
  arriving.get('icon')!();
  frame.advance(50);
  expect([seen(), announced]).toEqual([['Valley'], [Valley]]);
  expect(guide.setEntering).toHaveBeenLastCalledWith(view, false);
  frame.advance(600);
  expect(LayerManager.UI_Main.alpha).toBe(0);
});

test('a window appears at once if its pictures are there, and later without those that do not arrive', () => {
  const { getAsset } = Image;
  Image.getAsset = (_name, done) => done(null);
  views.open(Valley);
  expect(seen()).toEqual(['Valley']);
  Image.getAsset = getAsset;
  views.open(Hill);
  // The landscape arrives at 300 ms and the icon not at all. At 400 ms the window has to be there
  // nevertheless.
  frame.advance(300);
  arriving.get('valley')!();
  frame.advance(100);
  expect(seen(), 'an icon delays a window only a little').toEqual(['Hill']);
  views.closeAllPopUp();
  frame.advance(600);
  views.open(Valley);
  // Without the landscape the wait is longer: still hidden at 700 ms, visible at 900 ms.
  frame.advance(700);
  expect(seen()).toEqual([]);
  frame.advance(200);
  expect(seen()).toEqual(['Valley']);
});

test('a row that throws an error does not keep its window hidden', () => {
  const error = vi.spyOn(console, 'error').mockReturnValue();
  const view = views.open(Valley)!;
  vi.spyOn(view, 'validateNow').mockImplementation(() => {
    throw new Error('a wrong row');
  });
  frame.advance(900);
  expect(seen()).toEqual(['Valley']);
  expect(error).toHaveBeenCalled();
  vi.restoreAllMocks();
});

test('a window that appears late stays below what was opened after it', () => {
  views.open(Valley);
  views.open(Notice);
  expect(seen()).toEqual(['Notice']);
  // This tap hits the button of `Notice`, which does nothing. The waiting `Valley` must not be
  // given up because of it.
  tapAt(600);
  frame.advance(1000);
  expect(seen()).toEqual(['Valley', 'Notice']);
  expect(views.isAbove(Notice, Valley)).toBe(true);
});

test('two quick taps open one window; a tap on another button opens only that one; a closed window stays closed', () => {
  tapAt(100);
  frame.advance(100);
  tapAt(100);
  frame.advance(1000);
  expect([seen(), Valley.opened.length]).toEqual([['Valley'], 1]);
  views.closeAllPopUp();
  frame.advance(600);
  tapAt(100);
  frame.advance(100);
  tapAt(300);
  frame.advance(1000);
  expect([seen(), isOpen()]).toEqual([['Hill'], ['Hill']]);
  views.closeAllPopUp();
  frame.advance(600);
  tapAt(100);
  // Lands at y 930, where no button lies: they reach from 100 to 160 and from 300 to 360.
  tapAt(900);
  expect(isOpen(), 'a tap on the ground is no other wish').toEqual(['Valley']);
  views.close(Valley);
  // The pictures of a window closed while it waited arrive afterwards, and must not bring it back.
  for (const arrive of arriving.values()) arrive();
  frame.advance(1000);
  expect([seen(), isOpen()]).toEqual([[], []]);
});

test('a touch belongs to what the player sees when it begins', () => {
  const arrive = () => {
    for (const done of arriving.values()) done();
  };
  // Two moments are tried. First the pictures arrive just before the finger goes down, but no
  // frame has run since, so the player still sees the button of `Hill`. Then they arrive while the
  // finger is down. Both times the touch has to count for `Hill`, and `Valley` must give way.
  for (const between of [arrive, () => {}]) {
    tapAt(100);
    frame.advance(100);
    between();
    stage.touches.begin(1, 350, 330);
    arrive();
    frame.advance(100);
    stage.touches.end(1, 350, 330);
    expect(isOpen()).toEqual(['Hill']);
    views.closeAllPopUp();
    frame.advance(600);
    arriving.clear();
  }
});
