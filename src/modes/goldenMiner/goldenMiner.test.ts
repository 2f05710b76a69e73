/*
 * Checks the formulas for rope, value, target and time directly, then drives the model through
 * runs with a simulated player and server. One player is started before the tests and shared by
 * them, so a test that starts a game also settles or leaves it at the end. Game data is often set
 * by hand, to reach a situation without waiting for the hook.
 */
import { beforeAll, expect, test } from 'vitest';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { GameModules } from '../../core/modules/GameModules';
import { closeWindow } from '../../ui/entries/questions';
import { BlockMasterSettlementPanel } from '../base/miniGames/BlockMasterSettlementPanel';
import { MiniGame } from '../temple/messages';
import { extensionOf, levelRow, mineOf, targetOf, timeOf, worthOf } from './rules';
import { GoldenMinerPorpType as Prop, GoldenMinerMineItemType as Type } from './tables';

let playing: Playing;
/**
 * A function, so that the module is looked up when a test runs and not while the file loads.
 */
const model = () => GameModules.GoldenMinerModel;
const extra = () => playing.me.miniGames.runs[MiniGame.GoldenMiner]?.extra;

beforeAll(async () => {
  playing = await startPlaying();
});

test('the rope extends, returns more slowly with a load, and faster after a bomb', () => {
  const at = (seconds: number, caught?: { distance: number; weight: number; bombed?: number }): number =>
    extensionOf({ seconds, speed: 400, reach: 800, caught });
  // At 400 px/s the rope reaches 800 px after 2 s and returns at 800 px/s, so 0.5 s later 400 px
  // are left.
  expect([at(1), at(2), at(2.5), at(3)]).toEqual([400, 800, 400, 0]);
  // Caught after 300 / 400 = 0.75 s, the load slows the return to 300 px/s, which takes exactly 1
  // s more.
  expect(at(1.75, { distance: 300, weight: 100 })).toBe(0);
  // Until the bomb, 0.5 s at 300 px/s bring in 150 px; the other 150 px at 800 px/s take 0.1875 s.
  expect(at(1.4375, { distance: 300, weight: 100, bombed: 1.25 })).toBe(0);
  const gem = { type: Type.diamond, width: 1, height: 1, worth: 600, weight: 0 };
  expect(worthOf(GameModules.Config, gem, { [Prop.diamondWorth]: 2 })).toBe(900);
});

test('levels without a target and a time can be played; beyond the table, each requires a tenth more additional points', () => {
  // Four items worth 50 make 200, and half of that gives 100 points of growth per level.
  const row = { mines: [{ id: 1 }, { id: 1 }, { id: 1 }, { id: 1 }], score: 0, time: 0 };
  const tables = { GoldenMinerLevelConfig: { 1: row, 2: row }, GoldenMinerMineConfig: { 1: { worth: 50 } } } as never;
  // Levels 3 to 5 lie beyond the two rows and add 100, 110 and 121 points.
  expect([1, 2, 3, 4, 5].map((level) => targetOf(tables, level))).toEqual([100, 200, 300, 410, 531]);
  expect(timeOf(tables, 1)).toBe(60);
});

/** Collects items worth at least `enough` without using the hook. */
function collect(enough: number): void {
  const data = model().GetGameData();
  for (const [index, mine] of data.mineDatas.entries()) {
    const { type } = mineOf(GameModules.Config, data.level, index);
    // Bags are left out because their value is drawn at random.
    if (data.score >= enough || !mine.isVaild || type === Type.pack || type === Type.bomb) continue;
    Object.assign(data, { isOnMine: true, catchIdx: index, hookTime: data.timer, catchTime: data.timer });
    // Puts the throw a minute into the past for this one check; the clock is then set back, so
    // collecting uses up no level time.
    data.timer += 60_000;
    model().checkRopBack();
    data.timer -= 60_000;
  }
}

test('a level leads to the shop and the next level; a lost connection pauses, and a reload resumes at the same point', async () => {
  GameModules.TempleModel.sendMiniGameStart(MiniGame.GoldenMiner, 0, 0, () => model().StartGame());
  await playing.pass(1.2, 30);
  const target = model().getTargetScore(1);
  collect(target);
  const data = model().GetGameData();
  expect(data.score).toBeGreaterThanOrEqual(target);
  model().OnSocketClose();
  expect([model().isPause, model().isPlaying]).toEqual([true, true]);
  closeWindow('SynthTowerPauseView');
  expect(model().isPause).toBe(false);

  const { score } = data;
  playing.server.advance(20_000);
  model().levelOver();
  await playing.pass(3, 30);
  expect([data.state, extra()?.score]).toEqual([2, score]);
  // Known offers at a fixed cost make the score after a purchase predictable.
  data.shopItems = [Prop.bomb, Prop.lucky].map((id) => ({ id, cost: 60, sellOut: false }));
  model().BuyItem(0);
  // The second purchase of the same offer must change nothing: 60 points are paid once and one
  // bomb is held.
  model().BuyItem(0);
  expect([data.score, data.prop[Prop.bomb]]).toEqual([score - 60, 1]);
  model().ExitGame();
  // Resumes in the shop from the locally saved data, from where `nextLevel` can go on.
  model().StartGame(model().ReadLocalGameData()!);
  model().nextLevel();
  model().BuyItem(1);
  expect(model().GetGameData().score, 'the shop is closed').toBe(score - 60);
  model().ExitGame();
  await playing.pass(1, 30);
  model().StartGame(model().ReadLocalGameData()!);
  const now = model().GetGameData();
  expect([now.level, now.state, now.mineDatas.length, extra()?.totalLevel]).toEqual([
    2,
    1,
    levelRow(GameModules.Config, 2).mines.length,
    2,
  ]);
  model().SettleGame();
  await playing.pass(1);
  expect(
    [playing.me.miniGames.best[MiniGame.GoldenMiner], model().isPlaying],
    'purchases do not lower the rank',
  ).toEqual([score, false]);
  const settlement = GameModules.ViewManager.getView(BlockMasterSettlementPanel)!;
  expect([settlement.labDay.text, settlement.labNote.text]).toEqual(['2', `过关得分 ${score}`]);
});

test('a revival returns a bomb whose hook was still on its way back', () => {
  model().StartGame();
  const data = model().GetGameData();
  data.prop[Prop.bomb] = 1;
  // Makes the hook hold the first item, so that there is something to blow up.
  Object.assign(data, { isOnMine: true, catchIdx: 0 });
  expect([model().useBomb(), data.prop[Prop.bomb]]).toEqual([true, 0]);
  model().enterlevel(1, true);
  expect(data.prop[Prop.bomb]).toBe(1);
  model().ExitGame();
});
