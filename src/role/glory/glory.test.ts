/*
 * Plays against a sandbox server and checks the honours from the push to the lines and windows.
 * All tests share one session and run in order, so honours pushed and config rows changed in one
 * remain for the next.
 */
import { beforeAll, expect, test } from 'vitest';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { FightType } from '../../battle/fight/fightKinds';
import { records } from '../../core/config/rows';
import { System } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import type { ItemRenderer } from '../../engine';
import { isOpen, openWindow } from '../../ui/windows';
import type { Glory } from './GloryModel';
import { achievementsOf, type GloryLine, totalsOf } from './modes';
import { GloryRewardPop } from './windows';

let playing: Playing;
// One session for the whole file.
beforeAll(async () => {
  playing = await startPlaying();
});

/**
 * Sends through the server, so the model's own handlers take part, then lets time pass for the
 * push to arrive.
 */
const push = async (name: 'gloryTotal' | 'gloryAchievement', glories: Glory[]) => {
  playing.server.step(playing.me.id, (context) => context.push(name, { glories }));
  await playing.pass(0.3);
};

// Ends the fight directly instead of playing it, then checks both totals of the mode and the best
// result stored on the server.
test('chapter fights are counted, and the highest stage is stored', async () => {
  GameModules.RaidInfoModel.sendStartFight(FightType.Chapter);
  await playing.pass(1);
  GameModules.RaidMgr.mBattleRaid?.FinishBattle();
  await playing.pass(1);
  expect(totalsOf(System.Chapters).map(({ value }) => value)).toEqual(['1', '1']);
  expect(playing.me.glory.best).toEqual({ 3015: 1 });
  openWindow('GloryMainPanel');
  await playing.pass(1);
  expect(isOpen('GloryRewardPop'), 'new honours are presented in their window').toBe(true);
});

test('an honour with a known id is replaced, and a new one is added', async () => {
  const { GloryModel: glory } = GameModules;
  await push('gloryTotal', [{ id: 3010, record: 3 }]);
  // 3010 is known and must change from 3 to 4 without a second entry; 3011 is new and must be
  // added.
  await push('gloryTotal', [
    { id: 3010, record: 4 },
    { id: 3011, record: 1 },
  ]);
  // 3012 was not pushed, so the lookup gives null and its record undefined.
  expect([3010, 3011, 3012].map((id) => glory.getTotalGloryById(id)?.record)).toEqual([4, 1, undefined]);
  expect(totalsOf(301).map(({ value }) => value)).toEqual(['4', '1']);
  // Id 1 is in neither table, so three notices must give two lines.
  const pop = GameModules.ViewManager.open(
    GloryRewardPop,
    [3010, 3015, 1].map((id) => ({ id, record: 5 })),
  )!;
  await playing.pass(0.5);
  // Names read mode·honour; only the part for the mode is compared.
  const shown = (pop.list.children as ItemRenderer<GloryLine>[]).map(({ data }) => [
    data.name.split('·')[0],
    data.value,
  ]);
  expect(shown, 'the window shows new totals and best results').toEqual([
    ['闯关', '5'],
    ['闯关', '5'],
  ]);
});

test('an achievement shows the icon and the text of its value', async () => {
  const row = records(GameModules.Config.GloryAchievementConfig).find(({ funcType }) => funcType === System.TeamFight)!;
  // Changes the loaded config row itself, so achievementsOf finds it under mode 321, whose rank
  // names come from TeamFightScoreConfig.
  Object.assign(row, { funcType: 321, subType: 3, info: { a: [1, 5], b: [6, -1] } });
  (GameModules.Config as unknown as Record<string, object>).TeamFightScoreConfig = { 7: { name: 30099189 } };
  // No result has been pushed yet, so the default icon and "--" appear.
  expect(achievementsOf(321)[0]).toMatchObject({ icon: row.defaultIcon, value: '--' });
  await push('gloryAchievement', [{ id: row.gloryID, record: 7 }]);
  // 7 is outside 1 to 5 but fits from 6 upwards, where −1 leaves the end open; hence picture b.
  expect(achievementsOf(321)[0]).toMatchObject({ icon: 'b', value: '第{0}名' });
  // Mode 400 has no table of ranks, though the row still asks for a rank name.
  row.funcType = 400;
  expect(achievementsOf(400)[0].value, 'modes without ranks show no value').toBe('--');
});
