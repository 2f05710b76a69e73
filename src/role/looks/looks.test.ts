import { beforeAll, expect, test } from 'vitest';
import { startPlaying } from '../../../sandbox/playing';
import { GameModules } from '../../core/modules/GameModules';
import { GameServer } from '../../net/clock/GameServer';
import { ShowDataKey } from '../../ui/spine';
import type { ShowInfo } from './showInfo';
import { looksTables } from './tables';

beforeAll(() => startPlaying());

const looks = () => GameModules.FashionModel;
const info = (change: Partial<ShowInfo>): ShowInfo => ({ ...looks().CreateEmptyShowInfo(1, 0), ...change });

test('a skin covers the artifact, that the equipped weapon, and that the weapon of the first day', () => {
  const weapon = (change: Partial<ShowInfo>) => looks().CreteShowDataByInfo(info(change))[ShowDataKey.wuqi];
  // An equipped weapon of the second place, and another thing that changes the look of the hand.
  const [equipped, artifact, skin] = [80201, 80301, 301004];
  const lookOf = (item: number) => looks().FashionIdToShowId(item, ShowDataKey.wuqi);
  expect(weapon({})).toBe(30401);
  expect(weapon({ equipMap: { 1: equipped } })).toBe(lookOf(equipped));
  expect(weapon({ equipMap: { 1: equipped }, artifactId: artifact })).toBe(lookOf(artifact));
  expect(weapon({ equipMap: { 1: equipped }, artifactId: artifact, fashionMap: { 301: skin } })).toBe(lookOf(skin));
  expect(weapon({ equipMap: { 1: equipped }, fashionMap: { 301: -99 } })).toBe(-1);
  expect(weapon({ equipMap: { 1: equipped }, fashionMap: undefined })).toBe(-1);
  // A plain piece leaves the look as it is.
  expect(weapon({ equipMap: { 1: 80101 } })).toBe(30401);
  expect(new Set([equipped, artifact, skin].map(lookOf)).size).toBe(3);
});

test('a suit is worn when all its pieces are', () => {
  const pieces = looks().CreateSuitFashionData(28102, 0);
  expect(looks().getShowInfoSuit(info({ fashionMap: pieces }))).toEqual({ suitId: 28102, dyeing: 0 });
  expect(looks().getShowInfoSuit(info({ fashionMap: { ...pieces, 301: -1 } })).suitId).toBe(0);
});

test('what ends, ends one second later, and what was worn goes with it', () => {
  const id = 301005;
  const now = GameServer.serverTime;
  const row = looksTables().FashionConfig![id]!;
  row.condition = { 10: 60 };
  looks().initData({ fashion: { 301: id }, activateFashion: [id], fashionData: [] });
  expect(looks().IsFashionActive(id), 'without a record').toBe(false);
  const until = (second: number) =>
    looks().initData({
      fashion: { 301: id },
      activateFashion: [id],
      fashionData: [{ id, limitValues: { 10: second } }],
    });
  until(now);
  expect(looks().IsFashionActive(id)).toBe(true);
  until(now - 1);
  expect(looks().IsFashionActive(id)).toBe(false);
  row.condition = undefined;
});
