/*
 * Checks through the fashion model how a look is put together: which weapon shows, when a suit
 * counts, when a costume ends, and how robots and other players are turned into show data. The
 * game is started once, so the tests share one model and one set of config tables. Some write to
 * those tables, and the robot rows stay in place once assigned.
 */
import { beforeAll, expect, test } from 'vitest';
import { startPlaying } from '../../../sandbox/testing/playing';
import { GameModules } from '../../core/modules/GameModules';
import { Util } from '../../core/util/Util';
import { GameServer } from '../../net/clock/GameServer';
import { ShowDataKey } from '../../ui/spine';
import type { ShowInfo } from './showInfo';

beforeAll(() => startPlaying());

const looks = () => GameModules.FashionModel;
/**
 * The change replaces whole fields of the empty info; a given fashionMap is not merged, and an
 * explicit undefined overwrites too.
 */
const info = (change: Partial<ShowInfo>): ShowInfo => ({ ...looks().CreateEmptyShowInfo(1, 0), ...change });

test('a weapon skin has priority over the artifact, then the equipped weapon, then the first weapon', () => {
  const weapon = (change: Partial<ShowInfo>) => looks().CreteShowDataByInfo(info(change))[ShowDataKey.wuqi];
  // A weapon of the second level, an artifact and a skin.
  const [equipped, artifact, skin] = [80201, 80301, 301004];
  // Expected looks come from the model's own mapping, so these checks are about priority, not
  // particular model numbers.
  const lookOf = (item: number) => looks().FashionIdToShowId(item, ShowDataKey.wuqi);
  expect(weapon({})).toBe(30401);
  expect(weapon({ equipMap: { 1: equipped } })).toBe(lookOf(equipped));
  expect(weapon({ equipMap: { 1: equipped }, artifactId: artifact })).toBe(lookOf(artifact));
  expect(weapon({ equipMap: { 1: equipped }, artifactId: artifact, fashionMap: { 301: skin } })).toBe(lookOf(skin));
  expect(weapon({ equipMap: { 1: equipped }, fashionMap: { 301: -99 } })).toBe(-1);
  // Undefined differs from leaving the key out: the result is −1, not the equipped weapon.
  expect(weapon({ equipMap: { 1: equipped }, fashionMap: undefined })).toBe(-1);
  // This weapon has no model, so the first one stays visible.
  expect(weapon({ equipMap: { 1: 80101 } })).toBe(30401);
  // If two of the looks were equal, the checks above could not tell which item had won.
  expect(new Set([equipped, artifact, skin].map(lookOf)).size).toBe(3);
});

test('a suit counts as worn when all its pieces are', () => {
  const pieces = looks().CreateSuitFashionData(28102, 0);
  expect(looks().getShowInfoSuit(info({ fashionMap: pieces }))).toEqual({ suitId: 28102, dyeing: 0 });
  // One missing piece is enough: 301 comes after the spread, so −1 replaces the suit's own entry.
  expect(looks().getShowInfoSuit(info({ fashionMap: { ...pieces, 301: -1 } })).suitId).toBe(0);
});

test('a temporary costume is removed one second after its end', () => {
  const id = 301005;
  const now = GameServer.serverTime;
  const row = GameModules.Config.FashionConfig![id]!;
  // Without a condition, OwnedFashions accepts an owned id even when it has no record, so the end
  // time would not matter.
  row.condition = { 10: 60 };
  looks().initData({ fashion: { 301: id }, activateFashion: [id], fashionData: [] });
  expect(looks().IsFashionActive(id), 'a missing record counts as not owned').toBe(false);
  const until = (second: number) =>
    looks().initData({
      fashion: { 301: id },
      activateFashion: [id],
      fashionData: [{ id, limitValues: { 10: second } }],
    });
  // The limit itself still counts as valid, because the comparison is strict: now > now is false,
  // while now > now − 1 is true.
  until(now);
  expect(looks().IsFashionActive(id)).toBe(true);
  until(now - 1);
  expect(looks().IsFashionActive(id)).toBe(false);
  // The row belongs to the shared config, and an undefined condition reads as none.
  row.condition = undefined;
});

test('robots look as their tables say, and unknown ones are ignored', () => {
  const [robotShow, text] = [[301002, 301004, 302003, 1], 30020104];
  const strength = { robotShow, robotLv: 20, name: text, robotAttrs: { 1: 100 }, fightPet: [5, 6] };
  Object.assign(GameModules.Config, {
    TopCombatRobotConfig: { 7: strength },
    TopCombatConfig: { robotSever: [30020105, text] },
    RobotAppearanceConfig: { 3: { robotShow, name: text, job: 2, subJob: 1, robotHead: 11302 } },
    RobotAttrsConfig: { 7: strength },
  });
  const name = Util.ConvertLanguageToText(text);
  // Both 301002 and 301004 belong to 301, and the later one is expected to stay. The pet is the
  // first of fightPet.
  const common = { dbid: '7', name, level: 20, petId: 5, fashionMap: { 301: 301004, 302: 302003 } };
  const top = looks().CreateTopCombatRobotShowInfo(7)!;
  expect(top).toMatchObject({ ...common, serverName: name, kungfuId: 1, subJob: 0 });
  expect(top.power).toBeGreaterThan(0);
  const other = { ...common, serverName: '', kungfuId: 2, subJob: 1, playerInfo: {} };
  // 7 picks the attributes row and 3 the appearance row, whose robotHead appears under 102.
  expect(looks().CreateCommonRobotShowInfo(7, 3)).toMatchObject({
    ...other,
    fashionMap: { ...common.fashionMap, 102: 11302 },
  });
  expect([looks().CreateTopCombatRobotShowInfo(8), looks().CreateCommonRobotShowInfo(7, 4)]).toEqual([null, null]);
});

test('the details of another player show equipment with a model and his main pet', () => {
  const [plain, seen] = [80101, 80201];
  const who = { dbid: 'a', serverId: 1, serverName: '', name: 'b', level: 3, power: 4, kungfuId: 1, subJob: 0 };
  // The pet in slot −1 is the one expected as petId, although it comes second.
  const pet = [
    { id: 11, slot: 0 },
    { id: 12, slot: -1 },
  ];
  const fashionMap = { 302: 302003 };
  const detail = {
    ...who,
    equip: { 1: { id: seen }, 2: { id: plain + 1 } },
    pet,
    artifact: { 1: { id: 9 } },
    fashionMap,
  };
  const shown = looks().DetailInfoToShowInfo(detail);
  expect(shown).toEqual({
    ...who,
    equipMap: { 1: seen },
    petId: 12,
    artifactId: 9,
    petSoulId: -1,
    fashionMap,
    fate: 0,
  });
  // Equal content would also pass with the same object, so this makes sure the map is a copy.
  expect(shown.fashionMap).not.toBe(fashionMap);
});
