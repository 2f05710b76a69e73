/*
 * Follows the ways from tasks to the places where they can be done: first from the strip on the
 * main screen, then from the button in a row of a task list. `follow` serves both tests; it goes
 * home, runs the tap it is given and compares the place with the entry for the kind of task. The
 * tests share a player who starts at level 1 and is only ever raised, so their order matters. They
 * also share `known`, so a way that the story has covered is not repeated for other tasks.
 */
import { beforeAll, expect, test } from 'vitest';
import { TaskKind } from '../../content/tasks/kinds';
import { systemOf } from '../../content/tasks/places';
import { partsIn } from '../../sandbox/testing/robot/screen';
import { records } from '../core/config/rows';
import { Measure } from '../core/ids';
import { GameModules } from '../core/modules/GameModules';
import { text } from '../core/text/words';
import { LayerManager } from '../core/view/LayerManager';
import { ACTIVITY_TASK_MARK, type TaskRow as Row, TaskType } from '../shop/tasks/rules';
import { MainTaskLayer } from '../ui/tasks/MainTaskLayer';
import { TaskStatus } from '../ui/tasks/rules';
import { TaskRow } from '../ui/tasks/TaskRow';
import { Pathfinder } from './Pathfinder';

/**
 * On the main screen there is no window to name, so `Pathfinder.place` tells at which part the
 * hand points.
 */
const CHEST = 'hand at BoxLayer.touchGroup1';
const BOX_LEVEL = 'hand at BoxLayer.boxLv';
/** These tasks are only listed in the mode in which they are done, and have no button. */
const THERE = 'no button';

/** The place where each kind of task can be done. */
const places: Partial<Record<string, string | string[]>> = {
  // One task introduces the automatic mode.
  OpenBoxes: [CHEST, 'hand at BoxLayer.autoBtn'],
  WearPieces: CHEST,
  SellPieces: CHEST,
  MakeHaste: CHEST,
  Level: CHEST,
  // From the fourth realm on, pets add more power than equipment.
  Power: [CHEST, 'hand at RoleButtonGroup.petBtn'],
  BoxLevel: BOX_LEVEL,
  BoxStage: BOX_LEVEL,
  ShowFeelings: 'hand at MainPanel.emojiBtn',
  PassLevel: 'LevelChallengePanel',
  Fight: 'LevelChallengePanel',
  SummonBosses: 'SummonMapBossPanel',
  FightInArena: 'ArenaRankView',
  ClimbLadder: 'TopCombatMainView',
  GrowFormation: 'FormationMainWin / FormationMainView',
  GrowSpirit: 'SpiritMainView',
  Ascend: 'RealmView',
  RaiseSkills: 'RoleMainWin / RoleInfoPanel',
  HatchPets: 'PetMainView',
  MergePets: 'PetMainView',
  CarrySouls: 'PetSoulSwitchView',
  WashSouls: 'PetSoulInfoMainWin / PetSoulInfoWashPanel',
  SendSouls: 'PetSoulAssignPanel',
  RaiseSouls: 'PetSoulInfoMainWin / PetSoulInfoStarUpPanel',
  CallSouls: 'DungeonPetSoulMutlMainPanel',
  RefineBloodlines: 'BloodlineMainWin / BloodlineRefiningPanel',
  BrewPills: 'AlchemyMainWin / AlchemyFormulaSelectPanel',
  MeetElves: 'ElfMainView / ElfSummonView',
  RaiseElves: 'ElfMainView / ElfPickPanel',
  RaiseArtifacts: 'ArtifactMainWin / ArtifactUpgradePanel',
  ForgeArtifacts: 'ArtifactMainWin / ArtifactForgePanel',
  LightTalents: 'FateNewTalentPanel',
  SetGems: 'FateGemPanel',
  MergeGems: 'FateGemComposeMainWin / FateGemComposePanel',
  CatchFish: 'FishMainPanel',
  CastLines: 'FishMainPanel',
  OpenCabinets: 'CuriosMainWin / CuriosTaoBaoView',
  SummonHeroes: 'ValhallaIMainWin / ValhallaSummonPanel',
  PlantSeeds: 'LandMainPanel',
  SendMice: 'LandStealPanel',
  DigInMine: 'MineMainPanel',
  MakeMooncakes: 'MooncakeMakingPanel',
  Pay: 'ShopMainWindow / ShopGoodsPanel',
  JoinGuild: 'AllianceApplyForView',
  GiveToGuild: 'AllianceDonateView',
  BlessGuild: 'AllianceBlessPanel',
  HelpMembers: 'AllianceAssistPanel',
  HuntWithGuild: 'AllianceHuntingMainWin / AllianceHuntingPanel',
  CheerHunters: 'AllianceHuntingMainWin / AllianceHuntingPanel',
  TalkInGuild: 'ChatPanel',
  FightForPlaces: THERE,
  BackPlayers: THERE,
  WinRaces: THERE,
  HonourChampion: THERE,
  WinTeamFights: THERE,
  EndTeamRuns: THERE,
  BuyForTeam: THERE,
  RideRankedRaces: THERE,
  LeadRankedRaces: THERE,
  WinRankedRaces: THERE,
  CircleLikes: THERE,
  CircleComments: THERE,
  CircleOfficialLikes: THERE,
  CircleOfficialComments: THERE,
  CirclePosts: THERE,
};

let me: Pathfinder;
beforeAll(async () => {
  // `rise` cannot lower a level, so the player has to start at the bottom and grow with the tasks.
  me = await Pathfinder.begin(1);
});

const rows = (): Row[] => records(GameModules.Config.TaskConfig);
/**
 * The highest level among the conditions counts: 10 and 25 give 25. Other kinds of conditions are
 * ignored. The 1 in front is the result when there are none, where `Math.max` alone would give
 * minus infinity.
 */
const levelOf = (conditions: readonly { type: number; value: number }[] = []): number =>
  Math.max(1, ...conditions.filter(({ type }) => type === Measure.Level).map(({ value }) => value));

/** Ways that were followed already: tasks of one kind usually share theirs. */
const known = new Set<string>();
/**
 * Asking also remembers: the first call for a way returns true, and later ones return false. Call
 * it just once per row, directly before the way is followed. `add` returns the set itself, which
 * always counts as true.
 */
const isNew = ({ activeId, guide, guideValue }: Row): boolean => {
  const way = `${activeId} ${guide} ${guideValue}`;
  return !known.has(way) && !!known.add(way);
};

/** Follows a task's way, and returns an error if it cannot be done there. */
async function follow(row: Row, go: () => Promise<unknown>): Promise<string[]> {
  await me.goHome();
  const kind = TaskKind[row.activeId];
  // Only `false` means that there was no button. A plain tap resolves to undefined and goes on to
  // `arrive`. If a kind marked `THERE` does have a button, `arrive` waits in vain for that name
  // and returns the real place, which is then reported.
  const found = (await go()) === false ? THERE : await me.arrive(places[kind]);
  // `flat` lets a single place and a list be checked alike. A kind without an entry gives a list
  // with only undefined in it, so it is reported with the place that was found.
  return [places[kind]].flat().includes(found) ? [] : [`${kind}, "${text(row.textId)}": ${found}`];
}

test('each task of the story leads to the place where it can be done', async () => {
  const faults: string[] = [];
  const story = rows().filter(({ type }) => type === TaskType.Main);
  for (const [i, row] of story.entries()) {
    if (isNew(row)) {
      // The index runs over all tasks of the story, including those whose way is known. The third
      // one is therefore `story 3` even if the second was skipped.
      await me.playing.gm(`story ${i + 1}`);
      await me.playing.pass(0.5);
      const strip = partsIn(me.playing.stage).find((one) => one instanceof MainTaskLayer)!;
      faults.push(...(await follow(row, () => me.tap(strip.taskGr))));
    }
    // The player joins only after the way has been followed, because this task expects
    // `AllianceApplyForView`, while later ones expect windows such as `AllianceDonateView`. This
    // line and the next also run for skipped tasks, so he still has the guild and the level when
    // the story goes on.
    if (row.activeId === TaskKind.JoinGuild) await me.playing.gm('guild Ash');
    if (row.activeId === TaskKind.Level) await me.rise(row.taskValue1);
  }
  expect(faults).toEqual([]);
});

test('the button of each other task does so, too, at the lowest level at which players have the task', async () => {
  const { ActivityConfig, SystemConfig, TaskConfig } = GameModules.Config;
  const faults: string[] = [];
  // A row as in all lists of tasks.
  const cell = LayerManager.UI_Popup.parent!.addChild(new TaskRow());
  // One row is reused for all tasks. It is visible only for the tap and hidden again before the
  // place is read.
  const go = async (row: Row) => {
    cell.visible = true;
    // Shows the task as running with no progress, the state in which the row has to offer the way.
    // The rest of the data only completes what a row expects.
    cell.data = { ...row, rewards: [], maxValue: row.taskValue1, status: TaskStatus.Running, progress: 0, claim() {} };
    // Read after the data is set, since it depends on the task. The result tells `follow` whether
    // to expect a place or `THERE`.
    const hasButton = cell.goBtn.visible;
    if (hasButton) await me.tap(cell.goBtn);
    cell.visible = false;
    return hasButton;
  };
  const press = async (row: Row) => isNew(row) && faults.push(...(await follow(row, () => go(row))));
  const daily = rows().filter(({ type }) => type > TaskType.Main && type !== TaskType.Homeland);
  for (const row of daily) {
    // The level comes from the system to which this kind of task belongs. If there is no such
    // system or it has no conditions, `levelOf` gives 1 and nothing changes.
    await me.rise(levelOf(SystemConfig?.[systemOf[row.activeId as TaskKind] ?? 0]?.conditions));
    await press(row);
  }
  for (const { id, conditions } of records(ActivityConfig)) {
    await me.rise(levelOf(conditions));
    // Each event is started before its tasks are read, because they come from the player's own
    // state and not from a table.
    await me.celebrate([id]);
    // The tasks of an event are stored under its id combined with the mark. An event without tasks
    // has no entry there and is passed over.
    for (const task of me.playing.me.tasks[id | ACTIVITY_TASK_MARK] ?? []) await press(TaskConfig![task.id]!);
  }
  expect(faults).toEqual([]);
});
