import { beforeAll, expect, test } from 'vitest';
import { startClaiming, tapAfterReply, tapQuickly } from '../../sandbox/testing/taps';
import { allWindows, DEVELOPERS } from '../../sandbox/testing/windows';
import { GameModules } from '../core/modules/GameModules';

// Of quick taps, none may be lost, refused after a success, or paid twice. `WINDOW=MailPanel POINTS=3 PAID=1 ./test src/everyWindow/taps`
// tries all parts of a window, with few points in events and all cards and passes. `WINDOW=1/4` tries a quarter of all windows, which takes
// some minutes.

/** Windows with rows, claims and upgrades, and the parts that are tried. */
const USUAL: [window: string, parts: RegExp][] = [
  ['AlchemyActivityNewMainWin', /Milestone/],
  ['ArtifactOrbIllusPanel', /./],
  ['BackOldRewardFindBackPanel', /buyBtn/],
  ['BoxLevelUpView', /btnBuyExp/],
  ['CuriosLevelUpMainWin', /growBtn/],
  ['DoubleTowerRankRewardsWin', /receiveBtn/],
  ['DungeonTaskMainWin', /btnReceive/],
  ['FishRodMainWin', /levelBtn/],
  ['GrassTasteMainView', /Milestone/],
  ['InviteMainPanel', /./],
  ['OpeningCelebrationMain', /Milestone/],
  ['SpiritMainView', /btnLevelUp/],
  ['TeamFightRankRewardsWin', /receiveBtn/],
  ['TopCombatAchieveView', /claimBtn/],
  ['WeekRewardView', /signBtn/],
];

/**
 * Buttons whose second request must wait or may fail: draws from one of two pools, the choice of one element, works that take hours, and
 * enchantments, which succeed by chance. With all levels reached, the sale of levels does not open.
 */
const EXCEPTIONS =
  /^(SnowmanPool\.drawBtn|ValhallaFormationElementChangeCell\.btnChange|HomelandBuildingDetailView\.levelUpBtn|FormationEnchantView|(\w+PassBuyLvPanel|WarOrderBuyLvView) does not open)/;

const { WINDOW, POINTS = '5000', PAID } = process.env;

function wanted(): typeof USUAL {
  if (!WINDOW) return USUAL;
  const [part, parts] = WINDOW.split('/').map(Number);
  const all = allWindows().filter((name) => !DEVELOPERS.test(name) && !/^Login(\w*UI|Token)/.test(name));
  const names = parts ? all.filter((_name, i) => i % parts === part - 1) : WINDOW.split(',');
  return names.map((name) => [name, /./]);
}

beforeAll(async () => {
  await startClaiming(Number(POINTS), !!PAID);
});

test.each(wanted())('quick taps in %s all count once', async (window, parts) => {
  const { faults, tried } = await tapQuickly(window, parts);
  expect(faults.filter((fault) => !EXCEPTIONS.test(fault))).toEqual([]);
  if (!WINDOW) expect(tried.size, 'nothing could be tapped').toBeGreaterThan(0);
});

/** A fishing rod that lacks one step to the end of its grade. */
function oneStepLeft() {
  const { level, exp } = GameModules.Config.FishRodGradeConfig![1]!;
  return { rodRank: 1, rodLevel: level, rodExp: exp - 1 };
}

// What a reply changes is drawn one frame later.
test.each<[window: string, part: string, request: string, prepare?: Parameters<typeof tapAfterReply>[3]]>([
  ['ArenaChallengeView', 'challengeBtn', 'startFight'],
  ['FishRodMainWin', 'levelBtn', 'rodUp', ({ fishing }) => Object.assign(fishing, oneStepLeft())],
  ['GoldenMinerEntranceView', 'okBtn', 'templeGameStart'],
  ['HomelandTreeBlessPanel', 'freeBlessBtn', 'homePray'],
  ['InvestGameEntranceView', 'startBtn', 'hubGameStart'],
  ['NewYearDrawPanel', 'drawBtn0', 'activityOperate'],
  ['SpiritMainView', 'btnFastUp', 'spiritUpgrade'],
])('a second tap just after the reply sends no second request: %s.%s', async (window, part, request, prepare) => {
  expect(await tapAfterReply(window, part, false, prepare)).toEqual([request]);
  expect(await tapAfterReply(window, part, true, prepare), 'the finger was already down').toEqual([request]);
});
