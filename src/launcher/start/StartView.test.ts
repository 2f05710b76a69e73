/*
 * Tests the first screen with its compiled skin on one shared stage. `show` writes its values into
 * the global `AppInfo` and creates the view, and `afterEach` undoes both. Pictures never load by
 * themselves: their callbacks are collected in a map, and a test calls them when a picture should
 * arrive. `frame.advance` moves the time of the frames, while `vi.setSystemTime` sets the date.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { compileSkins } from '../../../tools/skins';
import { frame, Image, Stage, storage, Texture, theme } from '../../engine';
import { AppInfo } from '../app/AppInfo';
import { platform } from '../host/platform';
import { ShowAllRootView } from '../screen/ShowAllRootView';
// Registers the components of the first screen.
import './Main';
import { StartView } from './StartView';

theme.add(compileSkins().start);
const stage = new Stage();
// Adapter layers ask for the current root when they are attached, so it is created before any
// view.
stage.addChild(new ShowAllRootView());
const { getAsset } = Image;
const pictures = new Map<string, (texture: Texture) => void>();
/**
 * Copied before any test runs, so that `afterEach` can put back the values that `show` replaced.
 */
const untouched = { ...AppInfo };
let view: StartView;
const repair = vi.fn(async () => {});

function show(info: Partial<typeof AppInfo> = {}): StartView {
  Object.assign(AppInfo, info);
  // Only the latest view is remembered for `afterEach`. A test that calls `show` twice has to
  // remove the first view itself.
  view = new StartView(repair);
  stage.addChild(view);
  return view;
}

beforeEach(() => {
  Image.getAsset = (source, done) => void pictures.set(source, done);
  // Only the date is faked, so timers such as those of `vi.waitFor` keep running.
  vi.useFakeTimers({ toFake: ['Date'] });
  vi.setSystemTime('2026-01-01');
  vi.spyOn(console, 'log').mockImplementation(() => {});
});
afterEach(() => {
  view.removeFromParent();
  Object.assign(AppInfo, untouched);
  Image.getAsset = getAsset;
  storage.clear();
  vi.useRealTimers();
  vi.restoreAllMocks();
});

test('the start screen shows the version and the notices required by the region', () => {
  show({ nativeVersion: 7, beianNumber: '', inChina: false });
  expect(view.verLabel.text).toBe('v109160/7');
  expect([view.adviceGroup.visible, view.beianGroup.visible]).toEqual([false, false]);
  view.removeFromParent();
  show({ nativeVersion: 0, beianNumber: 'ICP 1', inChina: true });
  expect([view.verLabel.text, view.beianLabel.text]).toEqual(['v109160', 'ICP 1']);
  expect([view.adviceGroup.visible, view.beianGroup.visible]).toEqual([true, true]);
});

// The times carry an offset, so the results do not depend on the time zone of the computer. The
// second row is the first moment of the festival, the third is one millisecond past midnight on
// its last date. `nativeBg` has no effect in these rows, because the intro is not skipped.
test.each([
  ['on an ordinary day', '2026-01-01T00:00:00+08:00', { nativeBg: 'own' }, 'login_bg_png'],
  ['from the start of the festival', '2026-03-25T00:00:00+08:00', { nativeBg: 'own' }, 'login_ld_bg_png'],
  ['after the end of the festival', '2026-05-13T00:00:00.001+08:00', {}, 'login_bg_png'],
  ['outside mainland China', '2026-04-01T00:00:00+08:00', { inChina: false }, 'login_bg_png'],
])('the start screen shows the right background %s', (_when, time, info, source) => {
  vi.setSystemTime(time);
  expect(show(info).loadingBGImg.source).toBe(source);
});

test('a player who skips the intro sees the background of the build', () => {
  vi.setSystemTime('2026-04-01');
  storage.setItem('skipIntro', '1');
  expect(show({ nativeBg: 'own' }).loadingBGImg.source).toBe('own');
});

test("the page's cover is removed once, in the frame after the background has loaded", () => {
  const close = vi.spyOn(platform, 'closeSplash').mockImplementation(() => {});
  show();
  // Makes the image request its source, which puts the callback into `pictures`.
  stage.validateNow();
  pictures.get('login_bg_png')!(new Texture(null));
  expect(close).not.toHaveBeenCalled();
  frame.advance(40);
  // A second picture arrives later and must not close the cover again.
  view.loadingBGImg.source = 'other';
  stage.validateNow();
  pictures.get('other')!(new Texture(null));
  frame.advance(40);
  expect(close).toHaveBeenCalledOnce();
});

test('after seven seconds without progress the player can repair the game', async () => {
  const reload = vi.spyOn(platform, 'reload').mockImplementation(() => {});
  show();
  frame.advance(4000);
  // Counts as progress and starts the seven seconds again: the button is still hidden 10900 ms
  // after the start, and appears 7100 ms after this call.
  view.ShowLoadingImg();
  frame.advance(6900);
  expect(view.updateBtn.visible).toBe(false);
  frame.advance(200);
  // The picture turns by one degree every 2 ms, so a full turn takes 720 ms.
  expect([view.updateBtn.visible, view.m_LoadingImg.rotation]).toEqual([true, Math.floor(frame.now() / 2) % 360]);
  view.updateBtn.dispatchEventWith('touchTap');
  // The reload does not follow within the tap itself, so the test waits for it.
  await vi.waitFor(() => expect(reload).toHaveBeenCalledOnce());
  expect(repair).toHaveBeenCalledOnce();
});

test('the repair is not offered in the review version, nor after the start', () => {
  show({ ckState: true });
  frame.advance(7100);
  expect(view.updateBtn.visible).toBe(false);
  view.removeFromParent();
  // `AppInfo` still holds `ckState: true` from the first view. Without the reset, the button would
  // stay hidden for that reason, and the effect of `HideLoadingImg` would not be tested.
  show({ ckState: false });
  view.HideLoadingImg();
  frame.advance(7100);
  expect([view.updateBtn.visible, view.m_LoadingImg.visible]).toEqual([false, false]);
});
