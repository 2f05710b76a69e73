/*
 * Turns the ordered list `story` into the chain of main tasks for new players, and defines the
 * systems that this chain opens. Position in the list decides everything that links the rows: the
 * id, the neighbours before and after, and the task that unlocks a feature through `openedBy`.
 * Each row also gets the system it needs from `systemOf`, its destination from `wayOf` and, where
 * a guide is given, the trigger from `startsWith`.
 */
import { herbThings } from '../alchemy/formulas';
import { FINE, HAMMER, IRON } from '../artifacts/things';
import { RESOURCE } from '../curios/shops';
import { gemId } from '../gems/kinds';
import { Item, words } from '../kit';
import { soulId } from '../petSouls/kinds';
import { MATERIAL } from '../petSouls/tables';
import { INCENSES } from '../soulHunt/things';
import { inCalendar } from '../systems';
import { Guides, startsWith } from './guides';
import { TaskKind } from './kinds';
import { systemOf, wayOf } from './places';

/** Better than the artifact that every player gets at first. */
const BETTER_ARTIFACT = 16_521;
/**
 * Item ids that serve as rewards below. They share the reward column with the members of `Item`,
 * so a plain number there is an item, not an amount.
 */
const RICH_GEM_POUCH = 5072;
const BLOOD_CRYSTAL = 28_001;
const HERB_BASKET = 5080;
/**
 * Takes the id of the first herb, so reordering `herbThings` changes which herb the story gives.
 */
const [GRASS] = herbThings.map(({ id }) => id);
const [SEED, CHEESE, MINE_KEY] = [30, 102, 56];

/**
 * `reward` is the item and `count` its amount, while `target` belongs to the kind: a level, a
 * power value or a number of actions. For `PassLevel` it counts levels straight through the
 * chapters, ten to each, so 2-5 is 15 and 5-10 is 50.
 */
type Line = [text: string, kind: TaskKind, target: number, reward: number, count: number, guide?: Guides];

/**
 * The tasks for new players, in order. Each one introduces a feature or lets the player use it. The player must reach the level of a feature
 * before its first task. Features that open on a later day come late enough that most players have them by then.
 */
const story: Line[] = [
  ['打开1个宝箱', TaskKind.OpenBoxes, 1, Item.BoxKey, 5, Guides.FirstBox],
  ['穿上2件装备', TaskKind.WearPieces, 2, Item.Gold, 300],
  ['开箱时再点一次宝箱，加快脚步', TaskKind.MakeHaste, 1, Item.Experience, 40],
  ['打开5个宝箱，可以自动开箱', TaskKind.OpenBoxes, 5, Item.Jade, 20, Guides.Automatic],
  ['宝箱提升至2级', TaskKind.BoxLevel, 2, Item.BoxKey, 10, Guides.BoxLevel],
  ['战力达到2500', TaskKind.Power, 2500, Item.Gold, 500],
  ['闯关：通过1-1', TaskKind.PassLevel, 1, Item.Experience, 60, Guides.Chapters],
  ['召唤1次妖王', TaskKind.SummonBosses, 1, Item.Jade, 50, Guides.Boss],
  ['等级达到3级', TaskKind.Level, 3, Item.BoxKey, 10],
  ['发个表情，和大家打招呼', TaskKind.ShowFeelings, 1, Item.Gold, 500],
  ['穿上8件装备', TaskKind.WearPieces, 8, Item.Jade, 30],
  ['打开15个宝箱', TaskKind.OpenBoxes, 15, Item.Haste, 2],
  ['宝箱提升至3级', TaskKind.BoxLevel, 3, Item.Experience, 150],
  ['闯关：通过1-3', TaskKind.PassLevel, 3, Item.BoxKey, 10],
  ['战力达到5000', TaskKind.Power, 5000, Item.Jade, 50],
  ['宝箱进阶至2阶，一次打开2个', TaskKind.BoxStage, 2, Item.BoxKey, 15],
  ['召唤2次妖王', TaskKind.SummonBosses, 2, Item.Experience, 200],
  ['打开30个宝箱', TaskKind.OpenBoxes, 30, Item.Gold, 2000],
  ['闯关：通过1-5', TaskKind.PassLevel, 5, Item.Haste, 3],
  ['等级达到5级', TaskKind.Level, 5, Item.Jade, 80],
  ['宝箱提升至4级', TaskKind.BoxLevel, 4, Item.BoxKey, 40],
  ['战力达到7500', TaskKind.Power, 7500, Item.Jade, 100],
  ['闯关：击败1-10的镇守妖王', TaskKind.PassLevel, 10, Item.BoxKey, 80],
  // Players receive the materials for an upgrade just before the task that needs them.
  ['宝箱提升至5级', TaskKind.BoxLevel, 5, Item.Feather, 20],
  ['提升1次羽翼', TaskKind.GrowFormation, 1, Item.BoxKey, 40],
  ['突破至炼气中期', TaskKind.Ascend, 1, Item.BoxKey, 40, Guides.Ascent],
  ['闯关：通过2-5', TaskKind.PassLevel, 15, Item.Gold, 3000],
  ['打开50个宝箱', TaskKind.OpenBoxes, 50, Item.Jade, 50],
  ['等级达到7级', TaskKind.Level, 7, Item.PetEgg, 3],
  ['孵化3只灵宠', TaskKind.HatchPets, 3, Item.PetEgg, 5, Guides.Pets],
  ['合成1次灵宠', TaskKind.MergePets, 1, Item.BoxKey, 40, Guides.Merging],
  ['等级达到8级', TaskKind.Level, 8, Item.SpiritDew, 20],
  ['提升1次灵伴', TaskKind.GrowSpirit, 1, Item.BoxKey, 40],
  ['战力达到9000', TaskKind.Power, 9000, Item.Jade, 80],
  ['宝箱进阶至3阶，一次打开3个', TaskKind.BoxStage, 3, Item.BoxKey, 50],
  ['闯关：击败2-10的镇守妖王', TaskKind.PassLevel, 20, Item.BoxKey, 60],
  ['召唤3次妖王', TaskKind.SummonBosses, 3, Item.Haste, 3],
  ['宝箱提升至6级', TaskKind.BoxLevel, 6, Item.Gold, 5000],
  ['等级达到10级', TaskKind.Level, 10, Item.SkillPage, 12],
  ['参悟3次武学', TaskKind.RaiseSkills, 3, Item.BoxKey, 50],
  ['打开100个宝箱', TaskKind.OpenBoxes, 100, Item.Jade, 80],
  ['战力达到12000', TaskKind.Power, 12_000, Item.BoxKey, 60],
  ['闯关：通过3-5', TaskKind.PassLevel, 25, Item.Gold, 5000],
  ['宝箱提升至7级', TaskKind.BoxLevel, 7, Item.BoxKey, 60],
  ['等级达到12级', TaskKind.Level, 12, IRON, 60],
  ['提升3次法宝', TaskKind.RaiseArtifacts, 3, BETTER_ARTIFACT, 1],
  ['战力达到15000', TaskKind.Power, 15_000, Item.Jade, 100],
  ['召唤5次妖王', TaskKind.SummonBosses, 5, Item.BoxKey, 80],
  ['闯关：击败3-10的镇守妖王', TaskKind.PassLevel, 30, Item.Jade, 150],
  ['打开200个宝箱', TaskKind.OpenBoxes, 200, Item.BoxKey, 50],
  ['等级达到15级', TaskKind.Level, 15, Item.BoxKey, 40],
  ['加入一个仙盟', TaskKind.JoinGuild, 1, Item.GuildMerit, 60],
  ['为仙盟捐献1次', TaskKind.GiveToGuild, 1, IRON, 150],
  ['提升10次法宝', TaskKind.RaiseArtifacts, 10, HAMMER, 3],
  ['锻造1次法宝', TaskKind.ForgeArtifacts, 1, FINE, 1],
  ['宝箱进阶至4阶，一次打开4个', TaskKind.BoxStage, 4, Item.BoxKey, 50],
  ['战力达到20000', TaskKind.Power, 20_000, Item.Jade, 150],
  ['闯关：击败4-10的镇守妖王', TaskKind.PassLevel, 40, Item.Jade, 200],
  ['宝箱提升至10级', TaskKind.BoxLevel, 10, Item.BoxKey, 80],
  ['等级达到20级', TaskKind.Level, 20, Item.ElfBell, 10],
  ['拥有5只妖灵', TaskKind.MeetElves, 5, Item.ElfBell, 5],
  ['妖灵升星2次', TaskKind.RaiseElves, 2, Item.BoxKey, 80],
  ['点亮3颗命星', TaskKind.LightTalents, 3, Item.Jade, 100, Guides.Talents],
  ['闯关：通过5-5', TaskKind.PassLevel, 45, Item.Jade, 200],
  ['等级达到22级', TaskKind.Level, 22, Item.BloodEssence, 30],
  ['淬炼3次血脉', TaskKind.RefineBloodlines, 3, BLOOD_CRYSTAL, 3],
  ['钓到5条鱼', TaskKind.CatchFish, 5, RESOURCE, 40, Guides.Fishing],
  ['在淘宝街开1次宝柜', TaskKind.OpenCabinets, 1, Item.FishScale, 100],
  ['等级达到24级', TaskKind.Level, 24, GRASS, 40],
  ['炼制10炉丹药', TaskKind.BrewPills, 10, HERB_BASKET, 5],
  ['等级达到26级', TaskKind.Level, 26, soulId(3, 4), 1],
  ['为灵宠附上宠魂', TaskKind.CarrySouls, 1, Item.PetSoulDew, 20],
  ['洗练3次宠魂', TaskKind.WashSouls, 3, soulId(3, 2), 1],
  ['派遣1次宠魂', TaskKind.SendSouls, 1, MATERIAL + 4, 20],
  ['宠魂升星1次', TaskKind.RaiseSouls, 1, INCENSES[0], 1],
  ['在拾魂林引魄1次', TaskKind.CallSouls, 1, soulId(4, 4), 1],
  ['等级达到30级', TaskKind.Level, 30, Item.CalmIncense, 5],
  // Goals for the days until players can defeat the last boss.
  ['等级达到35级', TaskKind.Level, 35, soulId(3, 3), 1],
  ['宝箱提升至13级', TaskKind.BoxLevel, 13, Item.PetSoulDew, 30],
  ['洗练30次宠魂', TaskKind.WashSouls, 30, soulId(5, 5), 1],
  ['嵌入4枚宝石', TaskKind.SetGems, 4, gemId(1, 1), 9, Guides.Gems],
  ['合成3次宝石', TaskKind.MergeGems, 3, RICH_GEM_POUCH, 2],
  ['闯关：通过5-8', TaskKind.PassLevel, 48, Item.Haste, 5],
  ['等级达到41级', TaskKind.Level, 41, SEED, 3],
  ['在灵田种下3颗灵种', TaskKind.PlantSeeds, 3, CHEESE, 2, Guides.Farm],
  ['派灵鼠去邻居的灵田1次', TaskKind.SendMice, 1, MINE_KEY, 1, Guides.Stealing],
  ['在灵矿挖掘10次', TaskKind.DigInMine, 10, Item.Jade, 200, Guides.Mine],
  ['闯关：击败5-10的镇守妖王', TaskKind.PassLevel, 50, Item.Jade, 500],
];

/**
 * The first task has this id and the others follow without gaps. `openedBy` adds a list index to
 * it, so the first `PassLevel` task, at index 6, gives 10_007, and the first `SummonBosses` task
 * gives 10_008.
 */
const FIRST = 10_001;
const MAIN = 1;

/**
 * A guide plays two parts here. `startsWith` makes it begin with the task, and `wayOf` may use it
 * as the destination of the task's button, but only for kinds without a place of their own.
 * Hatching pets therefore starts guide 1006 while its button opens jump 504, whereas the first box
 * has 1001 both as trigger and as destination.
 */
export const taskRows = Object.fromEntries(
  story.map(([says, activeId, taskValue1, reward, count, guide], i) => {
    // Inserting or removing a line renumbers all tasks after it. The unlock conditions move along,
    // because they search the list, but ids written down elsewhere would not.
    const id = FIRST + i;
    // The neighbours form a chain with 0 at both ends: 10_001 has no predecessor, and 10_002
    // points back to 10_001 and on to 10_003. `undefined` as the second argument of `wayOf`
    // selects the usual place of the kind, where `null` or 0 would suppress it. A missing guide
    // likewise selects the usual one, so a power task still points to `Guides.Power`.
    const row = {
      id,
      type: MAIN,
      textId: words(says),
      activeId,
      taskValue1,
      reward: [{ id: reward, count }],
      preId: i ? id - 1 : 0,
      nextId: i < story.length - 1 ? id + 1 : 0,
      system: systemOf[activeId],
      ...(guide && startsWith(guide)),
      // The chest already has a level, so this task never starts at zero. Its guide must start all the same.
      ...(activeId === TaskKind.BoxLevel && { isGlobal: 1 }),
      ...wayOf(activeId, undefined, guide),
    };
    return [id, row];
  }),
);

/**
 * A comparison that goes into `cond`. `BOX_LEVEL` has the same number but goes into `type`, so the
 * two are not interchangeable.
 */
const AT_LEAST = 4;
/**
 * Kinds of measure for conditions, which are numbered apart from `TaskKind`: the level is 3 here
 * but 6 there.
 */
const [LEVEL, BOX_LEVEL] = [3, 4];
/**
 * With this type, the value of a condition is a task id. A kind passed to `openedBy` must occur in
 * `story`: for an absent one, `findIndex` returns -1 and the value would be 10_000, before the
 * first task. Later tasks of the same kind have no influence, since the search stops at the first.
 */
const REACHED_TASK = 2;

/** The condition that unlocks a feature: the first task about it. */
const openedBy = (kind: TaskKind) => [
  { type: REACHED_TASK, value: FIRST + story.findIndex((line) => line[1] === kind), cond: AT_LEAST },
];

/** System id → name, picture for its announcement, and conditions. */
const systems: Record<number, [name: string, icon?: string, conditions?: object[], listed?: object]> = {
  107: ['自动开箱'],
  112: ['宝箱阶段', undefined, [{ type: BOX_LEVEL, value: 2, cond: AT_LEAST }]],
  113: ['战斗加速', undefined, [{ type: LEVEL, value: 5, cond: AT_LEAST }]],
  // A guide introduces these two, so they are not announced as well.
  115: ['召唤妖王', undefined, openedBy(TaskKind.SummonBosses), inCalendar(2, 'dungeon', Item.Jade, 20)],
  301: ['闯关', undefined, openedBy(TaskKind.PassLevel), inCalendar(1, 'meadow', Item.BoxKey, 5)],
};

/**
 * A system without conditions gets an empty list, as automatic opening does. The optional last
 * part comes from `inCalendar` and adds order, banner and rewards; where it is absent, the spread
 * adds nothing. The orders 1 and 2 used here continue with 3 in the daily tasks, so a new calendar
 * entry has to fit into that shared sequence.
 */
export const systemRows = Object.fromEntries(
  Object.entries(systems).map(([key, [name, icon, conditions = [], listed]]) => {
    // Object keys arrive as strings, but the row needs a numeric id.
    const id = Number(key);
    return [id, { id, name: words(name), icon, conditions, ...listed }];
  }),
);
