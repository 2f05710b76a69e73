/*
 * Plays one entry into a rival map from the question to the arrival, in a sandboxed game session.
 * The setup fills the map table and hands out five of item 310, and the test then goes through the
 * same windows as a player. Each pause lets windows open and replies arrive before the next step
 * reads them.
 */
import { beforeAll, expect, test } from 'vitest';
import { rivalLands } from '../../../../content/rivals/ground';
import { type Playing, startPlaying } from '../../../../sandbox/testing/playing';
import { GameMap } from '../../../battle/map/GameMap';
import { readMap } from '../../../battle/map/mapFile';
import { GameModules } from '../../../core/modules/GameModules';
import { WarnWin } from '../../../ui/popups/warn/WarnWin';
import { tap } from '../../../ui/testStage';
import { isOpen } from '../../../ui/windows';
import { CrossRivalEntrancePanel } from './CrossRivalEntrancePanel';
import { CrossRivalTransferView } from './CrossRivalTransferView';
import { enterCamp } from './enter';

let playing: Playing;
const event = () => GameModules.CrossRivalModel;

beforeAll(async () => {
  playing = await startPlaying({ level: 45 });
  for (const { file, data } of rivalLands) GameMap.mapConfig.set(file, readMap(JSON.stringify(data)));
  await playing.gm('rivals 2');
  await playing.gm('give 310 5');
  await playing.pass(2);
});

test('a confirmation and a point on the map lead to a rival map, whose price is taken once', async () => {
  const { ViewManager: views, ItemModel: items } = GameModules;
  views.open(CrossRivalEntrancePanel);
  await playing.pass(1);
  const orders = items.GetItemCount(310);
  // The player's own camp takes a path without a price, so the test needs the first camp that is
  // not his.
  const rival = event()
    .getCrossRivalCampList()
    .findIndex(({ camp }) => camp !== event().getCrossRivalCamp());
  enterCamp(event().getCrossRivalCampList()[rival]);
  await playing.pass(0.3);
  tap(views.getView(WarnWin)!.sureBtn);
  await playing.pass(1);
  const map = views.getView(CrossRivalTransferView)!;
  // No point is chosen yet, so this tap must leave the window open.
  tap(map.goBtn);
  expect(isOpen('CrossRivalTransferView')).toBe(true);
  tap(map.mapTouch, { x: 220, y: 60 });
  tap(map.goBtn);
  await playing.pass(3);
  const { x, y } = GameModules.RaidMgr.mCrossRivalRaid!.getMainRole()!;
  expect([Math.abs(x - 2052) < 12, Math.abs(y - 559) < 12, isOpen('CrossRivalTransferView')]).toEqual([
    true,
    true,
    false,
  ]);
  // The button was tapped twice, but only the tap with a chosen point may cost an order.
  expect(items.GetItemCount(310)).toBe(orders - 1);
});
