/*
 * Reads the lists of tables and columns from `docs/operator.md`, takes them out of the sample
 * tables and checks that the windows and a number of longer actions still work. The lists are
 * parsed while the module loads, and `visited.changeTables` is set at the same time, before a test
 * can start a game. `without` strips the columns and notes in `removed` which names it met, and
 * the first test compares these with the manual. The deeds and fights then play through single
 * features, each with its own random numbers.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import type { Playing } from '../../sandbox/testing/playing';
import { faultsDuring, glanceAtWindows, visited, visits } from '../../sandbox/testing/visits';
import { root } from '../../tools/files';
import { FightType } from '../battle/fight/fightKinds';
import { BattleSettlementView } from '../battle/fight/windows/BattleSettlementView';
import { completeTable } from '../core/forms/complete';
import { Item } from '../core/ids';
import { GameModules } from '../core/modules/GameModules';
import type { WindowClass } from '../core/view/BaseEuiView';
import { PetDetailView } from '../growth/pets/PetDetailView';
import { ClimbingTowerSettlementPanel } from '../modes/climbing/ClimbingTowerSettlementPanel';
import { DungeonMainPanel } from '../modes/dungeon/hud/DungeonMainPanel';
import { HorseRaceSelectHorseView } from '../modes/horseRace/choice/HorseRaceSelectHorseView';
import { HorseRaceMainView } from '../modes/horseRace/lobby/HorseRaceMainView';
import { HorseRaceSelectItemModeView } from '../modes/horseRace/lobby/menus';
import { HorseRaceGameLayer } from '../modes/horseRace/race/HorseRaceGameLayer';
import { LandPlantSelectPanel } from '../modes/land/plant/LandPlantSelectPanel';
import { LandMainPanel } from '../modes/land/screen/LandMainPanel';
import { Result } from '../modes/teamfight/fight/records';
import { Phase, TeamFightBattleManager } from '../modes/teamfight/fight/TeamFightBattleManager';
import { TeamFightDataManager } from '../modes/teamfight/fight/TeamFightDataManager';
import { TeamFightBattlePanel } from '../modes/teamfight/show/panel/TeamFightBattlePanel';
import { ValhallaFormationDispatchView } from '../modes/valhalla/dispatch/ValhallaFormationDispatchView';
import { closeWindow } from '../ui/entries/questions';
import { tap } from '../ui/testStage';
import { isOpen } from '../ui/windows';

// An operator's tables may lack the tables and columns that docs/operator.md lists. Here the client reads the sample tables without them.

const manual = readFileSync(join(root, 'docs/operator.md'), 'utf8');
/**
 * Returns the text between this heading and the next one of the same level. A heading that is
 * missing or spelled differently makes the module fail while it loads, so the titles here and in
 * the manual have to change together.
 */
const section = (title: string): string => manual.split(`\n## ${title}\n`)[1].split('\n## ')[0];
const list = section('Columns of this client');
const missingTables = [...section('Tables of this client').matchAll(/`(\w+Config)`/g)].map(([, table]) => table);
/**
 * Matches table rows whose first cell is a name in backticks, which leaves out the header. The
 * words of the second cell become the column names, so a cell with `a, b` gives `['a', 'b']`.
 */
const columns = [...list.matchAll(/^\| `(\w+)` +\| (.*?) \|/gm)].map(([, table, names]) => ({
  table,
  names: [...names.matchAll(/\w+/g)].map(([name]) => name),
}));

/**
 * The column names that `without` has really found in some table.
 */
const removed = new Set<string>();
/**
 * Copies the value without these names at any depth and leaves the original as it is. With
 * `['cost']`, `{ 5: { id: 5, cost: 3 } }` becomes `{ 5: { id: 5 } }`.
 */
function without(value: unknown, names: readonly string[]): unknown {
  if (Array.isArray(value)) return value.map((each) => without(each, names));
  if (!value || typeof value !== 'object') return value;
  const left = Object.entries(value).filter(([name]) => {
    if (names.includes(name)) removed.add(name);
    return !names.includes(name);
  });
  return Object.fromEntries(left.map(([name, member]) => [name, without(member, names)]));
}

visited.changeTables = (tables) => {
  for (const { table, names } of columns) tables[table] = completeTable(table, without(tables[table], names));
  for (const table of missingTables) {
    // A name that the sample tables do not have stops everything here, so that the manual cannot
    // keep a table that was renamed or dropped.
    if (!tables[table]) throw new Error(`docs/operator.md lists the unknown table ${table}`);
    delete tables[table];
  }
};

/**
 * The open window of this class, with its own type instead of the general one of the view manager.
 */
const view = <View>(type: new () => View): View =>
  GameModules.ViewManager.getView(type as unknown as WindowClass) as View;

test('every window opens without the tables and columns in docs/operator.md', async () => {
  // `removed` is read before any window is opened, so the tables must have been changed by the
  // time this test starts.
  const missing = columns.flatMap(({ names }) => names).filter((name) => !removed.has(name));
  // These names are in the manual but not in the sample tables, in the order of the manual. A
  // misspelled column there would show up as a further name.
  expect(missing, 'The sample tables do not use these.').toEqual(['linkage', 'arenaCost', 'isComplete']);
  expect(removed.size).toBeGreaterThan(30);
  expect(await glanceAtWindows()).toEqual([]);
});

/**
 * Actions that go further than opening a window. Each one gets a running game and checks the
 * outcome itself.
 */
const deeds: Record<string, (game: Playing) => Promise<void>> = {
  async 'a pet is upgraded'({ pass, gm, me }) {
    await gm(`give ${Item.PetFruit} 100000`);
    // `level` is a plain number taken before the tap, so the later comparison does not see the
    // upgrade on both sides.
    const [{ uid, level }] = GameModules.PetModel.petInfo!.pets;
    GameModules.ViewManager.open(PetDetailView, uid);
    await pass(0.5);
    tap(view(PetDetailView).upgradeBtn);
    await pass(0.5);
    expect(me.pets.pets.find((pet) => pet.uid === uid)!.level).toBeGreaterThan(level);
  },
  async 'a seed is planted'({ pass, me }) {
    GameModules.ViewManager.open(LandMainPanel);
    await pass(4);
    tap(view(LandMainPanel).getBlockItem(0).plantBtn);
    await pass(1);
    tap(view(LandPlantSelectPanel).plantBtn);
    await pass(4);
    expect(Object.values(me.land.blocks)[0]).toBeTruthy();
  },
  async 'heroes go on an errand'({ pass, gm, me }) {
    await gm('heroes 40');
    // The windows are closed after each errand, so each position opens its own. It is enough if
    // one errand has members in the end.
    for (const { pos } of me.boards.tasks) {
      GameModules.ViewManager.open(ValhallaFormationDispatchView, pos);
      await pass(0.5);
      tap(view(ValhallaFormationDispatchView).btnAutoSet);
      tap(view(ValhallaFormationDispatchView).btnConfirm);
      await pass(0.6);
      GameModules.ViewManager.closeAll();
    }
    expect(me.boards.tasks.some(({ members }) => members.length)).toBe(true);
  },
  async 'the player changes the floor of the dungeon'({ pass }) {
    const FLOOR = 20_001;
    GameModules.CommonRaidModel.sendEnterDungeonMap(FLOOR);
    await pass(6);
    // The first visit opens a help page when the clouds are gone. No pictures are loaded here, so they wait as long as they can.
    closeWindow('SysHelpContent');
    await pass(1);
    tap(view(DungeonMainPanel).teleportBtn);
    await pass(1);
    expect(isOpen('DungeonTransferView')).toBe(true);
    GameModules.CommonRaidModel.sendEnterCurIdleMap();
    await pass(2);
  },
  async 'a card is played in a horse race'({ pass }) {
    // Lets time pass in single steps until the condition holds, at most 60 times, and fails if it
    // still does not hold then.
    const until = async (isThere: () => boolean) => {
      for (let i = 0; i < 60 && !isThere(); i++) await pass(1);
      expect(isThere()).toBe(true);
    };
    GameModules.ViewManager.open(HorseRaceMainView);
    await pass(1);
    // The main view offers this window only outside the ranked season.
    GameModules.ViewManager.open(HorseRaceSelectItemModeView);
    await pass(1);
    tap(view(HorseRaceSelectItemModeView).normalGp);
    await until(() => isOpen('HorseRaceSelectHorseView'));
    tap(view(HorseRaceSelectHorseView).selectHorse2);
    await until(() => isOpen('HorseRaceGameLayer'));
    const { handPanel, startCDGr } = view(HorseRaceGameLayer);
    // The cards may be dealt before the countdown is over, so both conditions are needed before a
    // card is touched.
    await until(() => handPanel.handComp.handList.length > 0 && !startCDGr.visible);
    const before = GameModules.HorseRaceModel.getHand().length;
    // A point on the first card, 40 px from its left edge, in stage coordinates. The touch there
    // picks the card, and the button then plays it.
    const { x, y } = handPanel.handComp.localToGlobal(handPanel.handComp.handList[0].x + 40, 60);
    const { touches } = handPanel.stage!;
    touches.begin(1, x, y);
    touches.end(1, x, y);
    tap(handPanel.playCardBtn);
    await pass(1);
    expect(GameModules.HorseRaceModel.getHand().length).toBeLessThan(before);
  },
};

/** Starts a fight and skips to its result. */
async function fight({ pass }: Playing, type: FightType, enemy = '', result = BattleSettlementView): Promise<void> {
  // The result window differs between fights, so it is a parameter. Its type follows from the
  // default, so another class has to offer what `BattleSettlementView` has.
  GameModules.RaidInfoModel.sendStartFight(type, enemy);
  await pass(3);
  // Fails here if the fight has not started by now.
  GameModules.RaidMgr.mBattleRaid!.FinishBattle();
  await pass(1);
  // Events add rewards, which open above the result of the climbing tower. Above others, they would take the next tap.
  if (type === FightType.Tower) closeWindow('GetRewardView');
  tap(view(result).confirmBtn);
  await pass(1);
  expect(GameModules.RaidMgr.mBattleRaid).toBeUndefined();
}

const fights: typeof deeds = {
  'a fight in the story ends': (game) => fight(game, FightType.Chapter),
  'a fight in the demon tower ends': (game) => fight(game, FightType.DemonBoss),
  'a fight in the climbing tower ends': (game) => fight(game, FightType.Tower, '', ClimbingTowerSettlementPanel),
  async 'a fight in the arena ends'(game) {
    // The opponents have to be requested first, because the fight needs the `dbid` of one of them.
    GameModules.ArenaModel.requestGetChallengeList();
    await game.pass(1);
    await fight(game, FightType.Arena, GameModules.ArenaModel.getChallengeList()[0].dbid);
  },
  async 'elves win a team fight'({ pass, gm }) {
    await gm('teamfight 1');
    GameModules.TeamFightModel.sendStartBattle(1);
    await pass(0.5);
    GameModules.TeamFightModel.StartBattleLayer();
    await pass(0.5);
    const battle = TeamFightBattleManager.ins();
    const most = GameModules.TeamFightModel.getSetMaxHeroCount(GameModules.TeamFightModel.getShopLevel());
    const data = TeamFightDataManager.ins();
    // Takes no more heroes than the shop level allows and gives each its own index. This has to
    // happen before the tap on `readyBtn`, which starts the battle with them.
    for (const [i, { uid }] of data.bagHeroDataList.slice(0, most).entries()) data.changeReady(uid, 3, i);
    tap(view(TeamFightBattlePanel).readyBtn);
    await pass(0.5);
    expect(battle.phase).toBe(Phase.Battle);
    tap(view(TeamFightBattlePanel).skipBtn);
    await pass(1);
    expect([battle.phase, battle.result]).toEqual([Phase.Over, Result.Won]);
  },
};

// Each entry is a pair of name and function, so `%s` shows the name. The name is also the seed,
// which gives an action the same random numbers whichever others run.
test.each(Object.entries({ ...deeds, ...fights }))('without them, %s', async (what, act) => {
  // Otherwise, the random numbers depend on how quickly the game has loaded, and elves sometimes lose.
  visits.sow(what);
  expect(await faultsDuring(act)).toEqual([]);
});
