/*
 * Starts fishing, digging and box opening in one simulated game, then checks that their results
 * stay silent while another feature is open and appear once the player visits the matching screen.
 * The two tests share `playing` and `opened` and depend on their order: the first leaves results
 * unseen, and the second collects them. A listener on view openings fills `opened`, which is
 * replaced by a new list before each measurement.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { maps } from '../content/main/maps';
import type { Context } from '../sandbox/core/Context';
import { countOf, give, take } from '../sandbox/items/counts';
import { type Playing, startPlaying } from '../sandbox/testing/playing';
import { GameMap } from './battle/map/GameMap';
import { MessageCenter } from './core/bus/MessageCenter';
import { MessageDef } from './core/bus/MessageDef';
import { Item } from './core/ids';
import { GameModules } from './core/modules/GameModules';
import { registry } from './core/modules/registry';
import type { WindowClass } from './core/view/BaseEuiView';
import { LayerManager } from './core/view/LayerManager';
import { resources } from './engine';
import * as features from './features';
import { LoopState } from './main/box/states';
import { farmTip } from './main/panel/entries/entryTips';
import { ENERGY as FISHING } from './modes/fishing/model/AutoFishing';
import { ENERGY as DIGGING } from './modes/mine/rules';

// A player has started everything that runs by itself, and then opens another feature.

let playing: Playing;
/** Windows that opened above the main screen. */
let opened: string[] = [];
const { OpenBoxAutoSettingModel: automation, HomelandMapPanel, LandMainPanel, MineMainPanel } = features;
const views = () => GameModules.ViewManager;
const fishing = () => GameModules.FishingModel;

const allKeys = (context: Context) => [{ id: Item.BoxKey, count: countOf(context, Item.BoxKey) }];

beforeAll(async () => {
  playing = await startPlaying({ level: 45 });
  // The map comes from the imported data through these two mocks. They are removed again once the
  // map is initialised, so that later resource calls behave normally.
  vi.spyOn(resources, 'has').mockReturnValue(true);
  vi.spyOn(resources, 'load').mockResolvedValue(JSON.stringify(maps[0].data) as never);
  await GameMap.InitMapData();
  vi.restoreAllMocks();
  views().open(features.MainPanel);
  await playing.pass(3);
  views().closeAllPopUp();
  // Reads the variable `opened` at each call, so windows still land in the current list after a
  // test has assigned a new array.
  const note = (type: WindowClass) => type.LAYER_LEVEL === LayerManager.UI_Popup && opened.push(registry.nameOf(type));
  MessageCenter.ins().addListener(MessageDef.ANY_VIEW_OPEN, note, opened);
  playing.server.step(playing.me.id, (context) => {
    // Leaves 8 keys: from a stock of 50, 42 are taken. The box opening thus has work for a while
    // but can run out.
    take(context, [{ id: Item.BoxKey, count: countOf(context, Item.BoxKey) - 8 }]);
    give(context, [
      { id: DIGGING, count: 60 },
      { id: FISHING, count: 300 },
    ]);
  });
  await playing.pass(1);
});

test('automatic actions open nothing over another feature; their entrance reports them', async () => {
  GameModules.MineModel.sendStartLevel();
  fishing().sendEnterFishMap();
  await playing.pass(5);
  expect(fishing().startAutoFish()).toBe(true);
  fishing().isAutoFish = true;
  GameModules.MineModel.setAutoDig(true);
  views().closeAllPopUp();
  automation.isOpen = true;
  GameModules.BoxLayerModel.changeState(LoopState.Find);
  views().open(features.PetMainView);
  await playing.pass(3);

  // Windows opened while the actions were being started do not count.
  opened = [];
  // A set keeps its texts in the order in which they first appeared, so the comparison at the end
  // checks the order of the tips too.
  const seen = new Set<unknown>();
  for (let minutes = 0; minutes < 4; minutes++) {
    await playing.pass(60, 5);
    seen.add(farmTip.text());
    // Opened boxes can contain new keys.
    if (minutes === 1) playing.server.step(playing.me.id, (context) => take(context, allKeys(context)));
  }
  // The upgrade ends shortly after the server's present time, so it completes during the next
  // pass, while the pet view is still open.
  playing.server.step(playing.me.id, (context) => {
    const [building] = context.player.home.collects;
    building.upgradeTime = context.now + 1000;
    context.push('homeCollects', { collects: [building] });
    context.push('landRobResult', { dbid: 'neighbour', index: 1, rewards: [{ id: Item.Gold, count: 5 }] });
  });
  await playing.pass(4);
  seen.add(farmTip.text());
  expect(opened).toEqual([]);
  // Both were switched on above, so false here means that they ended by themselves.
  expect([automation.isOpen, GameModules.MineModel.getAutoDig()]).toEqual([false, false]);
  expect([...seen]).toEqual(['钓到鱼了', '挖掘完成', '灵鼠归来']);
});

test('the player sees the results when he returns', async () => {
  const visit = async (type: WindowClass): Promise<string[]> => {
    // Popups of the previous visit are closed and one pass runs before the list is replaced, so
    // what is returned stems from this visit. Earlier results stay intact because a new array is
    // assigned instead of emptying the old one.
    views().closeAllPopUp();
    await playing.pass(1);
    opened = [];
    if (type === features.FishMainPanel) registry.get('FishIconRule')!.tapExecute();
    else views().open(type);
    await playing.pass(2);
    return opened;
  };
  // Other popups may open as well; the check asks just for the one that shows the result.
  expect(await visit(LandMainPanel)).toContain('LandStealSettlementPanel');
  expect(await visit(HomelandMapPanel)).toContain('HomelandBuildingLvUpView');
  expect(await visit(MineMainPanel)).toContain('GetRewardView');
  expect(await visit(features.FishMainPanel)).toContain('FishRewardPanel');
});
