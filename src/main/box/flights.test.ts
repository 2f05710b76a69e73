/*
 * Plays a box opening against a test server and checks when rewards reach the counters, whether a
 * window or flying icons present them, and that waiting equipment is announced. One session serves
 * the whole file, so the player's items, the popup layer and several spies carry over from test to
 * test. The order inside a reward test matters: open, prepare, ask for the reward, interrupt, then
 * compare.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { FlyIconAnimHelper } from '../../core/effects/FlyIconAnimHelper';
import { Item } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { Util } from '../../core/util/Util';
import { LayerManager } from '../../core/view/LayerManager';
import { Group } from '../../engine';
import { RequestId } from '../../net/protocol/messages';
import { OpenBoxAutoSettingModel as automation } from './automation/OpenBoxAutoSettingModel';
import { BoxLayer } from './BoxLayer';
import { showRewards } from './flights';

let playing: Playing;

beforeAll(async () => {
  playing = await startPlaying();
  const [role, bar] = [new Group(), new Group()];
  for (const part of [role, bar]) playing.stage.addChild(part);
  // Gives the flight a start and an end on the stage. Without either of them no icon would fly,
  // and the counters would be released at once.
  vi.spyOn(registry.get('MainPanelHelper')!, 'getView').mockReturnValue({ getFlyIconTarget: () => bar } as never);
  vi.spyOn(GameModules.RaidMgr, 'mMapRaid', 'get').mockReturnValue({ getMainRole: () => role } as never);
});
// Removes the cover of an earlier test, which would suppress the next flight.
beforeEach(() => LayerManager.UI_Popup.removeChildren());

const nothing = () => {};
const cover = () => void LayerManager.UI_Popup.addChild(new Group());
const cut = () => {
  playing.server.game.connectionOf(playing.me)!.close();
  return playing.pass(0.4);
};

// The last column tells whether the counter is already right shortly after the event, without
// waiting for the icons.
test.each<[string, before: () => void, during: () => unknown, counted: boolean]>([
  ['at the end of their animation', nothing, nothing, false],
  ['immediately if a window covers the animation', cover, nothing, true],
  ['when the main screen is closed', nothing, () => new BoxLayer().onExit(), true],
  ['when the connection is lost', nothing, cut, true],
])('rewards of a box are added to the counters %s', async (_when, before, during, counted) => {
  const { BoxLayerModel: model, ItemModel: items } = GameModules;
  // Difference between what the server has given and what the client counts.
  const missing = () => playing.me.items[Item.Experience] - items.GetItemCount(Item.Experience);
  model.Rpc(RequestId.openBox, { index: -1, speedUp: false, count: 1, pos: { x: 0, y: 0 } });
  await playing.pass(0.4);
  before();
  model.sendBoxReward(nothing);
  await playing.pass(0.4);
  await during();
  await playing.pass(0.1);
  // The box brings 12 experience. While its icons fly, floor(log2(13)) = 3 of them, the client is
  // still 12 behind; an interruption has to make that 0.
  expect(missing()).toBe(counted ? 0 : 12);
  await playing.pass(2);
  // However the flight ended, nothing may be lost or counted twice.
  expect(missing()).toBe(0);
});

// An automatic opening falls back to flying icons only if a window is already open. Silent mode
// does so in any case.
test.each([
  ['silent', false, 0, false],
  ['silent', true, 0, false],
  ['normal', false, 1, true],
  ['normal', true, 0, true],
  ['normal', true, 1, false],
])('in %s mode (automatic: %s, open windows: %i) a window shows the items: %s', (mode, isAutomatic, open, isShown) => {
  vi.spyOn(automation, 'isOpen', 'get').mockReturnValue(isAutomatic);
  vi.spyOn(GameModules.ViewManager, 'currOpenNumByLayer').mockReturnValue(open);
  const window = vi.spyOn(registry.get('GetRewardView')!, 'Open').mockReturnValue();
  const flight = vi.spyOn(FlyIconAnimHelper, 'flyToBagAnim').mockReturnValue();
  automation.autoConfig.isSilentMode = mode === 'silent';
  const bonus = { 3: { items: [{ id: Item.Jade, count: 7 }] } };
  showRewards({ items: [{ id: Item.Experience, count: 1 }], extraReward: bonus });
  expect([window, flight].map(({ mock }) => mock.calls.length)).toEqual(isShown ? [1, 0] : [0, 1]);
  // Experience is missing from the list, as it flies to its own bar. The bonus remains separate
  // for the window, while the icons get it as a plain list marked with isEx.
  if (isShown) expect(window).toHaveBeenCalledWith({ items: [], extraReward: bonus });
  else expect(flight.mock.calls[0][0]).toEqual([{ ...bonus[3].items[0], isEx: true }]);
  // Spying again on a method that is still spied on would continue the old list of calls and spoil
  // the counts of the next row.
  for (const spy of [window, flight]) spy.mockRestore();
});

test('equipment that waits since the last login is announced on the chest', () => {
  vi.spyOn(automation, 'isOpen', 'get').mockReturnValue(false);
  vi.spyOn(GameModules.BoxLayerModel.loop, 'waitingPieces', 'get').mockReturnValue(1);
  const bounce = vi.spyOn(Util, 'playBubbleTipAnim');
  // Created after the spies, because the layer has to find the waiting piece when it enters the
  // stage.
  const layer = new BoxLayer();
  playing.stage.addChild(layer);
  expect(bounce).toHaveBeenCalledWith(layer.equipListTip);
  layer.removeFromParent();
});
