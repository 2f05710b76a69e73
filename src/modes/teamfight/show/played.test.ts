/*
 * Plays the team fight mode through a simulated stage, with drags, taps and passing time, against
 * a test server whose answers can be refused. The tests share one session and run in order: the
 * first lesson's flag set by one test is used by the next, and the heroes placed in one are the
 * team that fights in the following ones. Tests therefore reset what they changed, such as the
 * shop level, the lesson flag or the trouble of the server, where later ones would suffer from it.
 * The last two tests need no fight and check single cells against changed table rows.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { type Playing, startPlaying } from '../../../../sandbox/testing/playing';
import { MessageCenter } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { Item } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { frame, TouchEvent } from '../../../engine';
import { SocketClient } from '../../../net/socket/SocketClient';
import { GetRewardView } from '../../../ui/popups/rewards/GetRewardView';
import { WarnWin } from '../../../ui/popups/warn/WarnWin';
import { Result } from '../fight/records';
import { Phase, TeamFightBattleManager } from '../fight/TeamFightBattleManager';
import { TeamFightDataManager } from '../fight/TeamFightDataManager';
import { inOrder } from '../fight/tables';
import { TeamFightEquipItemType } from '../run/rules';
import type { TeamFightHexTileCell } from './board/TeamFightHexTileCell';
import { TeamFightEntityManager } from './figures/TeamFightEntityManager';
import { TeamFightSetHero } from './figures/TeamFightSetHero';
import { type HeroCellData, TeamFightHeroCell } from './icons/TeamFightHeroCell';
import type { TeamFightBattlePanel } from './panel/TeamFightBattlePanel';
import { TeamFightBattleEquipItem } from './popups/TeamFightBattleEquipPanel';
import type { TeamFightBattleHeroInfoPanel } from './popups/TeamFightBattleHeroInfoPanel';

let playing: Playing;
const model = () => GameModules.TeamFightModel;
const battle = () => TeamFightBattleManager.ins();
const panel = () => GameModules.ViewManager.getView(registry.get('TeamFightBattlePanel')!) as TeamFightBattlePanel;
const isOpen = () => GameModules.ViewManager.isShow(registry.get('TeamFightBattlePanel')!);
/**
 * Keeps the order of the records, so a swap shows as two exchanged positions at the same indexes.
 */
const placed = () => TeamFightDataManager.ins().readyRecordDataList.map(({ col, row }) => [col, row]);

const tile = (col: number, row: number): TeamFightHexTileCell => panel().mapScene.mgr.getTile(col, row)!;
/**
 * The position of a tile is given in the coordinates of its parent, so the parent converts it to
 * the global ones that touches use.
 */
const middle = (part: { parent: unknown; x: number; y: number }) =>
  (part.parent as TeamFightHexTileCell).localToGlobal(part.x, part.y);

/** Drags from one position to another. */
async function drag(from: { x: number; y: number }, to: { x: number; y: number }): Promise<void> {
  const { touches } = playing.stage;
  touches.begin(1, from.x, from.y);
  // Five equal moves lead to the target. From x 0 to 100 they are at 20, 40, 60, 80 and 100, so
  // the target has already seen the finger when the touch ends there.
  for (let i = 1; i <= 5; i++) touches.move(1, from.x + ((to.x - from.x) * i) / 5, from.y + ((to.y - from.y) * i) / 5);
  touches.end(1, to.x, to.y);
  await playing.pass(0.1);
}

/**
 * `at` is an index into the list of cards below the board, not the id of a hero. Half of the size
 * is the centre in the card's own coordinates.
 */
const card = (at: number) => {
  const cell = panel().setList.children[at];
  return cell.localToGlobal(cell.width / 2, cell.height / 2);
};

const press = (button: 'readyBtn' | 'skipBtn'): unknown => panel()[button].dispatchEventWith(TouchEvent.TAP);

/**
 * Enters the stage after the last one won. After `teamfight 2` the round stands at stage 1, so
 * this asks for stage 2. The pause between both calls gives the server time to answer before the
 * window opens.
 */
async function meet(): Promise<void> {
  model().sendStartBattle(model().roundInfo!.stage + 1);
  await playing.pass(0.4);
  model().StartBattleLayer();
  await playing.pass(0.5);
}

/** Watches the fight to its end. Returns the duration in seconds. */
async function watch(seconds = 400): Promise<number> {
  let passed = 0;
  // Each turn of the loop lets one second pass, so the counter is the duration. If the limit is
  // reached, the fight is still running and the limit itself is returned, so callers have to check
  // the number.
  for (; battle().phase !== Phase.Over && battle().phase !== Phase.None && passed < seconds; passed++)
    await playing.pass(1, 20);
  return passed;
}

beforeAll(async () => {
  playing = await startPlaying();
  await playing.gm('level 60');
  await playing.gm('teamfight 2');
  // A lower shop level limits the heroes in the fight.
  model().roundInfo!.shopLevel = 1;
  await meet();
});

// The steps are noted before each drag and once at the end. Drops on column 5, the enemy side,
// leave the step as it was, which gives 1, 1 and 2, 2. The four accepted heroes lead from 1 to 5.
test('the first lesson and the countdown wait until all places are taken, not on the enemy side', async () => {
  const { GuideUtil } = GameModules;
  GuideUtil.Init();
  // The player has already bought a better shop, which brings a fourth place.
  Object.assign(model().roundInfo!, { tutorialFight: 0, shopLevel: 2 });
  // Closing and opening again makes the window start with the changed round.
  model().CloseBattleLayer();
  await playing.pass(0.5);
  model().StartBattleLayer();
  await playing.pass(2);
  const start = battle().updateTime;
  const steps: (number | null)[] = [];
  for (const [hero, col] of [
    [0, 5],
    [0, 3],
    [1, 5],
    [1, 1],
    [2, 2],
    [3, 0],
  ]) {
    steps.push(GuideUtil.RunningStep);
    await drag(card(hero), middle(tile(col, 2)));
    await playing.pass(2);
  }
  expect([...steps, GuideUtil.RunningStep]).toEqual([1, 1, 2, 2, 3, 4, 5]);
  // The six drags with their waits take more than 12 seconds, but the clock, in milliseconds, may
  // move by less than 5 seconds.
  expect(battle().updateTime - start).toBeLessThan(5000);
  // The guide would otherwise keep running in each frame and disturb the tests that follow.
  frame.stop(GuideUtil.UpdateTime, GuideUtil);
  GuideUtil.HideGuideHand();
  // Back to the level set at the start, on which the number of places in the later tests depends.
  model().roundInfo!.shopLevel = 1;
});

// The lesson is still active here, because the test before left `tutorialFight` at 0.
test('the first lesson then shows a hero on the bench and a free tile, whatever the player has placed first', async () => {
  model().CloseBattleLayer();
  await playing.pass(0.5);
  model().StartBattleLayer();
  await playing.pass(0.5);
  await drag(card(1), middle(tile(1, 2)));
  // Entries 2 and 4 of the target are the card to take and the tile to drop it on. Card 1 is
  // already placed, so card 0 is expected.
  const { 2: hero, 4: place } = panel().GetGuideTarget();
  expect([hero === panel().setList.children[0], place === tile(3, 2)]).toEqual([true, true]);
});

test('the second lesson waits until the hero it explains is on the board', async () => {
  // The empty replacement records which lesson is requested without running it, so no guide gets
  // in the way of the drags.
  const start = vi.spyOn(GameModules.GuideUtil, 'Start').mockImplementation(() => {});
  model().roundInfo!.tutorialFight = 1;
  model().CloseBattleLayer();
  await playing.pass(0.5);
  model().StartBattleLayer();
  await playing.pass(0.5);
  expect(start).not.toHaveBeenCalled();
  await drag(card(0), middle(tile(3, 0)));
  // Exactly one request, made after the hero was placed and not when the window opened.
  expect(start.mock.calls).toEqual([[11059]]);
  // Dropping a hero on the card list takes him off the board. The next test counts on this empty
  // board.
  await drag(middle(tile(3, 0)), card(1));
  expect(placed()).toEqual([]);
  // Without the flag, later fights open without a lesson.
  delete model().roundInfo!.tutorialFight;
  start.mockRestore();
});

test('heroes can be placed, swapped and removed, up to the allowed number', async () => {
  const most = model().getSetMaxHeroCount(model().getShopLevel());
  // Fills column 3 from row 0 downwards, one hero per row, until the limit of the shop level is
  // reached.
  for (let i = 0; i < most; i++) await drag(card(i), middle(tile(3, i)));
  expect(placed()).toEqual(Array.from({ length: most }, (_, i) => [3, i]));

  // The enemy side and a full board refuse heroes. Dropping on an occupied cell replaces the hero.
  await drag(card(most), middle(tile(5, 1)));
  // This tile is free and on the player's own side, as the end of the test shows, so the refusal
  // comes from the full board alone.
  await drag(card(most), middle(tile(0, 0)));
  expect(placed()).toHaveLength(most);
  // Both heroes stay on the board and exchange tiles. The first record goes from row 0 to row 1
  // and the second from row 1 to row 0.
  await drag(middle(tile(3, 0)), middle(tile(3, 1)));
  expect(placed().slice(0, 2)).toEqual([
    [3, 1],
    [3, 0],
  ]);
  // A free tile simply moves the hero, even while the board is full.
  await drag(middle(tile(3, 0)), middle(tile(1, 4)));
  // Frees one place, so that the drop on (0, 0) that was refused above succeeds below.
  await drag(middle(tile(3, 1)), card(0));
  expect(placed()).not.toContainEqual([3, 1]);
  expect(placed()).toContainEqual([1, 4]);
  // Looks for the first card whose hero is not on the board, since dragging a placed one would not
  // show that the free place can be filled.
  await drag(
    card(panel().setList.children.findIndex((cell) => !(cell as never as { data: { isSet: boolean } }).data.isSet)),
    middle(tile(0, 0)),
  );
  expect(placed()).toHaveLength(most);
});

test('a fight is shown to its end, and the next one starts in the same window with a clean state', async () => {
  press('readyBtn');
  // The second tap imitates an impatient player and must not disturb the start of the fight.
  press('readyBtn');
  await playing.pass(0.4);
  expect(battle().phase).toBe(Phase.Battle);
  battle().gameSpeedRate = 2;
  const before = placed();
  const seconds = await watch();
  // Well below the 400 seconds at which `watch` gives up, so this also proves that the fight has
  // ended.
  expect(seconds).toBeLessThan(200);
  // The server has computed the same result.
  const hasWon = battle().result === Result.Won;
  await playing.pass(2);
  GameModules.ViewManager.closeAll();
  await playing.pass(0.4);
  const { stage, lifeCost } = model().roundInfo!;
  // The round was at stage 1 without lost lives. A win leads to stage 2, a defeat leaves the stage
  // and costs one life.
  expect([stage, lifeCost]).toEqual(hasWon ? [2, 0] : [1, 1]);

  await meet();
  expect([battle().phase, panel().setListGroup.bottom, panel().readyBtn.visible]).toEqual([Phase.Ready, 0, true]);
  // The placement is carried over to the next fight, whether the last one was won or lost.
  expect(placed()).toEqual(before);
  expect(panel().actions.enable).toBe(false);
});

test('a player who leaves during a fight finds it again, and can skip the rest', async () => {
  // The countdown ends while the game asks whether to fight with an incomplete team.
  const [[col, row]] = placed();
  // One hero fewer makes the team incomplete, so the ready button opens a warning instead of
  // starting the fight.
  await drag(middle(tile(col, row)), card(0));
  press('readyBtn');
  await playing.pass(0.4);
  expect(GameModules.ViewManager.isShow(WarnWin)).toBe(true);
  // Puts the clock at the end of the placement time instead of waiting for it.
  battle().updateTime = battle().readyMaxTime;
  await playing.pass(6);
  expect([battle().phase, GameModules.ViewManager.isShow(WarnWin)]).toEqual([Phase.Battle, false]);
  const shown = () => TeamFightDataManager.ins().battle.script.show.flat();
  // The kinds of all steps in order serve as a fingerprint of the fight, to be compared after the
  // return.
  const before = shown().map(({ kind }) => kind);
  GameModules.ViewManager.closeAll();
  await playing.pass(0.2);
  // Upgrades during the fight apply only to the next one.
  const elves = model().roundInfo!.elves!.map(({ id }) => GameModules.ElfModel.getElfDataById(id)!);
  for (const elf of elves) elf.star += 9;
  // Proves that the upgrade reached the data of the model. If the model handed out copies, the
  // comparison below would pass without testing anything.
  expect(GameModules.ElfModel.getElfDataById(elves[0].id)!.star).toBe(elves[0].star);
  model().StartBattleLayer();
  await playing.pass(3);
  expect(battle().phase).toBe(Phase.Battle);
  expect(shown().map(({ kind }) => kind)).toEqual(before);
  press('skipBtn');
  await playing.pass(1);
  // Depending on how far the end has been handled after one second, the fight is over or already
  // cleared away.
  expect([Phase.Over, Phase.None]).toContain(battle().phase);
});

test('without the seed of the server the window closes, and nothing is lost', async () => {
  GameModules.ViewManager.closeAll();
  await playing.gm('teamfight 2');
  await meet();
  const [[col, row]] = placed();
  // A position that no earlier test has used, so finding it again cannot be a leftover.
  await drag(middle(tile(col, row)), middle(tile(0, 6)));
  const before = placed();
  expect(before).toContainEqual([0, 6]);
  playing.server.trouble.teamFightSeed = 'refused';
  const lives = model().getSulpHp();
  // Starts the fight directly, without the button and its question about an incomplete team.
  battle().runTurn();
  await playing.pass(1);
  expect([isOpen(), model().getSulpHp()]).toEqual([false, lives]);
  // From here the server answers normally again, and the same stage can be opened with the same
  // placement.
  playing.server.trouble = {};
  model().StartBattleLayer();
  await playing.pass(0.5);
  expect([battle().phase, placed()]).toEqual([Phase.Ready, before]);

  // The placement also survives a lost connection, and rewards wait for the end of the fight.
  playing.server.game.connectionOf(playing.me)!.close();
  await playing.pass(1);
  SocketClient.ins().connect('127.0.0.1:1');
  await playing.pass(2);
  // Requested during placement, the reward window has to stay closed, which the last value below
  // checks.
  GetRewardView.OpenWithItems([{ id: Item.Jade, count: 1 }]);
  await playing.pass(0.5);
  const hasReward = GameModules.ViewManager.isShow(GetRewardView);
  expect([isOpen(), battle().phase, placed(), hasReward]).toEqual([true, Phase.Ready, before, false]);
});

test('the countdown of the placement stands still while the player is away, reads details or learns to place heroes', async () => {
  const bus = MessageCenter.ins();
  GameModules.ViewManager.closeEach((type) => type.name === 'SessionNotice');
  const start = battle().updateTime;
  // The clock counts milliseconds. Rounding to seconds ignores the few frames that run between the
  // interruptions.
  const lasted = () => Math.round((battle().updateTime - start) / 1000);
  bus.dispatchImmediate(MessageDef.APPLICATION_ON_PAUSE);
  await playing.pass(62);
  bus.dispatchImmediate(MessageDef.APPLICATION_ON_RESUME);
  // Browsers draw no frames of a hidden page. The first one after the return covers the whole time.
  frame.advance(70_000, 70_000);
  // Pretends that a lesson about dragging is active, without starting one.
  const teaches = vi.spyOn(GameModules.GuideUtil, 'isDragGuide').mockReturnValue(true);
  await playing.pass(62, 2);
  teaches.mockRestore();
  battle().openEquipPanel(true);
  await playing.pass(62);
  // Three waits of 62 seconds and the long frame of 70 seconds together have added nothing to the
  // clock.
  expect([battle().phase, lasted()]).toEqual([Phase.Ready, 0]);
  GameModules.ViewManager.close(registry.get('TeamFightBattleEquipPanel')!);
  playing.server.game.connectionOf(playing.me)!.close();
  await playing.pass(62);
  SocketClient.ins().connect('127.0.0.1:1');
  await playing.pass(2);
  // After the connection is back the clock runs again, so the 2 seconds since then may count, but
  // not the 62 before.
  expect([battle().phase, lasted() < 5]).toEqual([Phase.Ready, true]);
});

test('a fight whose result was refused still exists and can be finished again', async () => {
  battle().runTurn();
  await playing.pass(1);
  playing.server.trouble.teamFightEnd = 'refused';
  // Skipping sends the result, which the server refuses, and the window closes.
  press('skipBtn');
  await playing.pass(1);
  expect(isOpen()).toBe(false);
  playing.server.trouble = {};
  model().StartBattleLayer();
  await playing.pass(1);
  // The fight was not settled, so the return leads into it again and not to the placement.
  expect(battle().phase).toBe(Phase.Battle);
  const { stage, lifeCost } = model().roundInfo!;
  press('skipBtn');
  await playing.pass(1);
  GameModules.ViewManager.closeAll();
  await playing.pass(0.4);
  // A win raises the stage by one and a defeat the lost lives, so the sum grows by exactly one
  // either way. A result that counted twice would give two.
  expect(model().roundInfo!.stage + model().roundInfo!.lifeCost).toBe(stage + lifeCost + 1);
});

test('a hero whose equipment adds races shows them when he enters the fight and in his details', async () => {
  const TOKENS = [159_006, 159_007, 159_008, 159_009, 159_010];
  GameModules.ViewManager.closeAll();
  await playing.gm('teamfight 2');
  // Gives the pack five items at level 1 before the fight is entered.
  model().roundInfo!.pack[2] = TOKENS.map((id) => ({ id, level: 1, exp: 0 }));
  await meet();
  battle().runTurn();
  await playing.pass(4);
  const counts = [...TeamFightEntityManager.ins().heroEntityMap.values()].flatMap((hero) => {
    // Enemies and figures of other kinds yield no entry, so the check covers the player's placed
    // heroes.
    if (!(hero instanceof TeamFightSetHero) || !hero.isSelf) return [];
    const details = GameModules.ViewManager.open(registry.get('TeamFightBattleHeroInfoPanel')!, hero.uid)!;
    return [[hero, details as TeamFightBattleHeroInfoPanel].map(({ exIconList }) => exIconList.dataProvider?.length)];
  });
  // The details also contain the first race and job.
  expect(counts.some(([extra = 0, all]) => extra > 0 && all === extra + 2)).toBe(true);
});

test('equipment whose quality the tables leave out has the usual frame, and heroes have a light of their own', () => {
  const [[id, levels]] = inOrder(GameModules.Config.TeamFightEquipConfig);
  const [[hero]] = inOrder(GameModules.Config.TeamFightHeroConfig);
  // Changes the shared table itself, so the cell meets this value through its normal lookup.
  levels[1]!.quality = 0;
  const cell = new TeamFightHeroCell();
  const lightOf = (data: HeroCellData) => {
    cell.data = { ...data, isShowLightSpine: true };
    return cell.lightSp.res;
  };
  expect(lightOf({ id, type: TeamFightEquipItemType.equip })).toBe('sp_ui_kelingqu');
  // Read before the same cell is given a hero, so it still belongs to the equipment.
  expect(cell.equipFrame.source).toBe('quality_3');
  expect(lightOf({ id: hero, type: TeamFightEquipItemType.hero })).toBe('sp_ui_yaoling_sg_normal');
});

test('the effect of equipment lists the values of all levels and highlights its own', () => {
  const [[id, levels]] = inOrder(GameModules.Config.TeamFightEquipConfig);
  const row = GameModules.Config.TeamFightDataShowConfig![levels[1]!.skill[0]]!;
  // Known values replace those of the table. A rate above 0 adds the percent sign to each of them.
  row.PlHolder = [{ params: [7.5, 20, 30], type: 0, rate: 2 }];
  const item = new TeamFightBattleEquipItem();
  item.data = { id, lv: 2 };
  expect(item.descLab.text).toContain('7.5%/20%/30%');
  // Level 2 selects the second value, and the colour is the one the panel uses for the current
  // level.
  expect(item.descLab.textFlow.find(({ text }) => text === '20%')?.style?.textColor).toBe(0x57d47d);
});
